/*
 * Runs the two ways out of the results: another match at the shown price, or the lobby. Initialize
 * wires the buttons and keeps the play-again section and the continue button hidden until Show
 * brings in one of them. Both ways do nothing more while a transition is running, and both end in
 * Leave, which lets only the first call through and triggers the destination's event after the
 * exit animation.
 */
#include "match/results/screens/sections/ResultsExits.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/MatchKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "match/results/Replay.h"
#include "match/results/screens/dialogs/DiscountTag.h"
#include "match/results/screens/sections/ResultsViewBetScaler.h"
#include "player/User.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "shop/records/MiniStoreData.h"
#include "shop/store/GoToStoreData.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenAnimator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<ResultsExits> {
    static constexpr std::string_view name = "ResultsExits";
    static constexpr FieldList fields{
        Member<&ResultsExits::playAgainSection>,     Member<&ResultsExits::playAgainButton>,
        Member<&ResultsExits::playAgainCostDisplay>, Member<&ResultsExits::nonDiscountedCostDisplay>,
        Member<&ResultsExits::discountTag>,          Member<&ResultsExits::betScaler>,
        Member<&ResultsExits::homeButton>,           Member<&ResultsExits::continueButton>,
        Member<&ResultsExits::contentContainer>,
    };
};
template struct Registered<ResultsExits>;

void ResultsExits::Initialize(ResultsSequence& itsSequence, std::shared_ptr<Replay> itsReplay,
                              std::shared_ptr<ReplayDiscountDisplayManager> displayManager,
                              std::function<void(Callback)> confirm) {
    sequence = itsSequence;
    replay = std::move(itsReplay);
    replayDisplayManager = std::move(displayManager);
    confirmReturn = std::move(confirm);

    playAgainSection->SetActive(false);
    continueButton->SetActive(false);
    playAgainButton->SetLabel(replay->FinishedMode().PlayAgainButtonLabel());
    playAgainButton->SetAction([this] { PlayAgain(); });
    homeButton->SetAction([this] { ReturnToLobby(); });
    continueButton->SetAction([this] { ReturnToLobby(); });

    discountTag->Owner().SetActive(replay->Discount() > 0);
    discountTag->Initialize(replay->Discount());
    if (ReplayDiscountDiscounter::IsEnabled()) betScaler->Initialize(replay, [this] { UpdateCostInfo(); });
    UpdateCostInfo();
    // A change of the active events works out the cost again, but not once the player is leaving:
    // the shown price would then part from the agreed one.
    Listen(EventKeys::DisplayActiveEventsChanged, [this] {
        if (!leaving) UpdateCostInfo();
    });
}

void ResultsExits::UpdateCostInfo() {
    // PlayAgain tests and agrees on this stored price and doesn't ask for a new one, so it deals
    // with the amount that the player saw.
    shownPrice = replay->Cost();
    playAgainCostDisplay->Initialize(shownPrice, {.TextFormatter = &TextFormatter::CashInFull});
    nonDiscountedCostDisplay->Owner().SetActive(replay->Discount() > 0);
    nonDiscountedCostDisplay->SetText(TextFormatter::CashInFull(replay->CostBeforeDiscount().Amount));
}

void ResultsExits::Show(bool canPlayAgain) {
    playAgainButton->SetLabel(replay->FinishedMode().PlayAgainButtonLabel());
    UpdateCostInfo();
    // Shows one of the two without hiding the other, so it relies on both still being hidden from
    // Initialize.
    SceneObject& shown = canPlayAgain ? *playAgainSection : continueButton->Owner();
    shown.SetActive(true);
    TweenHelper::PopIn(shown, 1.06f, 0.25f);
    if (canPlayAgain && replay->Discount() > 0) discountTag->StartIdleAnimation();
}

void ResultsExits::PlayAgain() {
    if (!Quizora::User->CanAfford(shownPrice)) {
        MiniStoreData::Text message;
        // Only soft currency gets a message of its own; for anything else the text stays as
        // constructed.
        if (shownPrice.ItemReference == ItemStore::SOFT_CURRENCY)
            message = TranslationStore::GetText("store.mini.results_out_of_currency_message.replay");
        return EventManager::Trigger(EventKeys::GoToStore, {.MiniStoreData = std::make_shared<MiniStoreData>(
                                                                shownPrice.ItemReference, "replay", message),
                                                            .PreferMiniStore = true});
    }
    if (sequence->Transitioner().IsAnimating()) return;
    // Price and bets have to be stored before Leave, which sets off the way to the next match.
    replay->AgreedPrice = shownPrice;
    betScaler->RememberBets();
    Leave(EventKeys::PlayAgain);
}

void ResultsExits::ReturnToLobby() {
    if (sequence->Transitioner().IsAnimating()) return;
    // The answer may come when the component is gone, so the callback is bound to its life, and
    // the lambda below takes confirmReturn by copy instead of going through this.
    auto const leave = WhileAlive(*this, [this] { Leave(EventKeys::ReturnToLobby); });
    replayDisplayManager->QueueForfeitDiscountWithClickLogs(
        {}, [confirm = confirmReturn, leave] { confirm(leave); }, {}, replay->FinishedMode().Stage());
}

void ResultsExits::Leave(EventKey<> destination) {
    // Reads the old value and sets the flag in one go: the first call gets false and goes on,
    // while a second tap or the other button gets true and stops here.
    if (std::exchange(leaving, true)) return;
    // The price must not change any more, and no slot or ad may open.
    contentContainer->GetOrAdd<CanvasGroup>().SetBlocksTaps(false);
    SoundManager::PauseMusic();
    // Takes copies and not this. The content is hidden before the event goes out, so it doesn't
    // show up again behind whatever comes next.
    sequence->Transitioner().PlayExitAnimation([content = contentContainer, destination] {
        content->SetActive(false);
        EventManager::Trigger(destination);
    });
}
