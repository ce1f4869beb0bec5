// The points that a match earned in live events. Those of one event after the other fly into its wallet, a label that
// shows for a moment.
#pragma once
#include "events/collection/CollectionEventHelper.h"
#include "match/results/ResultsData.h"
#include "match/results/screens/ResultsSequence.h"
#include "match/results/screens/sections/ResultsAdButton.h"

class LabelBadge;
class NumberSliderAnimator;
namespace View {
class CyclingEventPointsDisplay;
class CyclingEventPointsDisplayNoText;
class OwnedEventPointsLabelAnimator;
}

class ResultsEventPoints : public Component {
public:
    // The points of a room are shown in turn with the others, but have no wallet.
    void Initialize(ResultsSequence& itsSequence, ResultsData const& results,
                    std::optional<Model::ItemAmount> const& roomPoints);
    bool AnyEventPointRewards() const { return !entries.empty(); }
    // Points on their way to that object.
    ResultsSequence::Flight FlightTo(SceneObject& destination, std::int64_t points,
                                     std::shared_ptr<Sprite const> icon) const;

    void QueueEarnedEventPointsAnim();
    void QueueAutoCycling();
    void OfferAd(ResultsAdButton::OnAdViewed onAdViewed);
    void QueueEventPointsAdMultiplierAnim(ResultsData::EventPoints const& bonus);

private:
    friend struct Describe<ResultsEventPoints>;
    void QueueSendAllEventPointsToWalletAnim(ResultsData::EventPoints const& gained);
    void SendShownPointsToWallet(ResultsData::EventPoints const& gained, Callback onComplete);
    void QueueEventPointsAnimForOneEvent(LiveCollectionEvent const& event, int points);
    void QueueExpertLeaderboardRankIfAvailable();

    Ref<View::CyclingEventPointsDisplay> eventPointsReward;
    Ref<Utilities::MultiPrefabInstantiator> eventPointsInstantiator;
    Ref<LabelBadge> ownedEventPointsLabel;
    Ref<View::OwnedEventPointsLabelAnimator> collectionPointsAnimator;
    Ref<SceneObject> expertEventLeaderboardRank;
    Ref<NumberSliderAnimator> expertEventLeaderboardRankNumber;
    Ref<ResultsAdButton> adButton;
    Ref<View::CyclingEventPointsDisplayNoText> adButtonIcon;

    Ref<ResultsSequence> sequence;
    ResultsData::EventPoints nonZeroEventPointRewards;
    std::vector<CollectionPointsDisplayData> entries;
    std::shared_ptr<std::optional<ExpertEventLeaderboardService::RankChangeData>> rankChange;
    SkippableActionQueue oneEvent{*this};
};
