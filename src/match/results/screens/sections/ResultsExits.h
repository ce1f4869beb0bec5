// The two ways on from the results: "Play again" with its price, discount and bets, and home.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "match/results/discount/ReplayDiscountDisplayManager.h"
#include "match/results/screens/ResultsSequence.h"

class ItemAmountDisplay;
class Replay;
class ReplayDiscountTag;
class ResultsViewBetScaler;
class Text;

class ResultsExits : public EventListeningBehaviour {
public:
    void Initialize(ResultsSequence& itsSequence, std::shared_ptr<Replay> itsReplay,
                    std::shared_ptr<ReplayDiscountDisplayManager> displayManager,
                    std::function<void(Callback)> confirm);
    // Call it once, after Initialize: true brings in the play-again section, false the continue
    // button.
    void Show(bool canPlayAgain);

private:
    friend struct Describe<ResultsExits>;
    void UpdateCostInfo();
    void PlayAgain();
    void ReturnToLobby();
    void Leave(EventKey<> destination);

    Ref<SceneObject> playAgainSection;
    Ref<JButton> playAgainButton;
    Ref<ItemAmountDisplay> playAgainCostDisplay;
    Ref<Text> nonDiscountedCostDisplay;
    Ref<ReplayDiscountTag> discountTag;
    Ref<ResultsViewBetScaler> betScaler;
    Ref<JButton> homeButton;
    Ref<JButton> continueButton; // the way home when there is no other
    Ref<SceneObject> contentContainer;

    Ref<ResultsSequence> sequence;
    std::shared_ptr<Replay> replay;
    // The price last put on display. UpdateCostInfo is its only writer.
    Model::ItemAmount shownPrice;
    std::shared_ptr<ReplayDiscountDisplayManager> replayDisplayManager;
    // Is handed the callback that leaves for the lobby; until it calls that, the player stays on
    // the results.
    std::function<void(Callback)> confirmReturn;
    // Set by Leave and never reset, so an instance can be left only once. From then on, changes of
    // the active events no longer touch the price.
    bool leaving = false;
};
