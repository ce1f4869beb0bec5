/*
 * Offers to keep a lost streak for hard currency while the ladder shows the loss that threatens.
 * Initialize sets the price and the buttons; a press on the save button then either pays and
 * closes, or opens the small store and leaves this dialog up for another try. While it is shown,
 * the top bar has its own configuration and is brought in front, and hiding undoes both.
 */
#include "events/streaks/screens/GiftBoxStreakSaverModal.h"

#include "app/Quizora.h"
#include "engine/layout/Canvas.h"
#include "events/LiveDynamicEvent.h"
#include "events/streaks/GiftboxStreakMatch.h"
#include "events/streaks/screens/GiftBoxStreakEventLadderController.h"
#include "match/screens/GameSceneTopBarConfigurer.h"
#include "player/User.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "rewards/screens/topbar/TopBar.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "shop/store/GoToStoreData.h"
#include "ui/ScreenKit.h"

template <> struct Describe<GiftBoxStreakSaverModal> {
    using Self = GiftBoxStreakSaverModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "GiftBoxStreakSaverModal";
    static constexpr FieldList fields{
        Member<&Self::giftBoxStreakEventLadderController>,
        Member<&Self::titleText>,
        Member<&Self::saveStreakButton>,
    };
};
template struct Registered<GiftBoxStreakSaverModal>;

void GiftBoxStreakSaverModal::Initialize(Data const& shown) {
    data = shown;
    // Reset here so that a shortage from an earlier showing does not colour the reports of this
    // one.
    hasEnoughWithoutPurchase = true;
    auto const& streak = *data.Streak;
    auto const event = streak.Ladder().DynamicEvent();
    SetCloseAndBackButtonAction([this] { Dismiss(data.OnClose); });
    titleText->SetText(event ? event->Name() : "");
    saveStreakButton->ItemAmountLabel()->Initialize(
        Model::ItemAmount(ItemStore::HARD_CURRENCY, streak.HardCurrencyCostToSaveStreak()));
    saveStreakButton->SetAction([this] { SaveStreak(); });
    // Limits the ladder to one tier on either side of the one held before the game.
    giftBoxStreakEventLadderController->Initialize(streak.Ladder(), streak.InitialTierIndexBeforeGame(),
                                                   {.TiersVisibleOnEachSide = 1});
}

void GiftBoxStreakSaverModal::SaveStreak() {
    if (!data.Streak->CanRevertStreak()) return Dismiss(data.OnClose); // the event has ended meanwhile
    // Checked afresh on every press, because the balance may have grown in the store since the
    // last one.
    bool const affordable =
        Quizora::User->CanAfford(ItemStore::HARD_CURRENCY, data.Streak->HardCurrencyCostToSaveStreak());
    // Never set back to true by a later press. If the first press finds too few gems and the
    // second, after a purchase, finds enough, both are reported with true: the save needed a
    // purchase.
    if (!affordable) hasEnoughWithoutPurchase = false;
    // Reported before the outcome is known, so a press that only leads to the store counts as
    // well.
    QuizoraLogger::GiftBoxStreakEventSaverUse(!hasEnoughWithoutPurchase);
    if (!affordable) return OpenMiniStore();
    // If the save is refused, the dialog stays open and the player can press again or close it.
    if (data.Streak->SaveStreak(*Quizora::User, data.StageReference, data.BetTier)) Dismiss(data.OnClose);
}

void GiftBoxStreakSaverModal::OpenMiniStore() {
    auto const request = std::make_shared<MiniStoreData>(
        ItemStore::HARD_CURRENCY, "giftbox_streak_saver",
        TranslationStore::GetText("store.mini.ingame_out_of_currency_message.gifbox_streak_saver"));
    EventManager::Trigger(EventKeys::GoToStore, {.MiniStoreData = request, .PreferMiniStore = true});
}

void GiftBoxStreakSaverModal::OnShowComplete() {
    giftBoxStreakEventLadderController->PlayCurrentTierLoss();
    GameSceneTopBarConfigurer::OverrideTopBarConfigurationForGiftBoxStreakSaverModal();
    // Needs this dialog's own canvas, as the bar is placed relative to it. OnHideComplete has to
    // send it back, or the bar would stay in front after the dialog is gone.
    TopBar::BringCanvasFront(Canvas::Of(Owner()));
    QuizoraLogger::GiftBoxStreakEventSaverAppear();
}

void GiftBoxStreakSaverModal::OnHideComplete() {
    GameSceneTopBarConfigurer::ReturnToConfigurationForLastViewState();
    TopBar::SendCanvasBack();
}
