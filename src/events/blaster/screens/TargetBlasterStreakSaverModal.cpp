/*
 * Offers to pay for keeping the tier after a miss. Initialize sets up the price, the texts and a
 * short piece of the ladder; once the dialog is up, the top bar comes to the front and the miss
 * plays. A tap on the button leads to the store, to a paid save or to a notice that the event is
 * over. Closing hands the results to OnClose, so the caller goes on from there whether or not the
 * player paid.
 */
#include "events/blaster/screens/TargetBlasterStreakSaverModal.h"

#include "app/Quizora.h"
#include "data/settings/ABTests.h"
#include "engine/layout/Canvas.h"
#include "events/LiveDynamicEvent.h"
#include "events/blaster/screens/TargetBlasterTierList.h"
#include "match/screens/GameSceneTopBarConfigurer.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "rewards/screens/topbar/TopBar.h"
#include "shop/store/GoToStoreData.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/ConfirmationModalData.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<TargetBlasterStreakSaverModal> {
    using Base = GenericModal;
    using Self = TargetBlasterStreakSaverModal;
    static constexpr std::string_view name = "TargetBlasterStreakSaverModal";
    static constexpr FieldList fields{Member<&Self::title>, Member<&Self::blurb>, Member<&Self::saveButton>,
                                      Member<&Self::tierList>};
};
template struct Registered<TargetBlasterStreakSaverModal>;

void TargetBlasterStreakSaverModal::Initialize(Data const& shown) {
    data = shown;
    missShown = false;
    auto const& results = data.TargetBlasterResults;
    // Indexes begin at 0: of 5 tiers, the one with index 4 is the top.
    bool const onTopTier = results.OldTierIndex + 1 == results.TotalTiers;
    SetCloseAndBackButtonAction([this] { Close(); });
    title->SetText(data.TargetBlasterEvent->Name());
    blurb->SetText(TranslationStore::GetText(onTopTier ? "target_blaster.streak_saver.main_blurb.final_tier"
                                                       : "target_blaster.streak_saver.main_blurb"));
    auto const cost = TargetBlasterHelper::GetSaveCost(*data.TargetBlasterEvent, results.OldTierIndex);
    saveButton->ItemAmountLabel()->Initialize(
        Model::ItemAmount{TargetBlasterHelper::SAVE_COST_ITEM, Clamped<int>(cost)},
        {.TextFormatter = &TextFormatter::Commas});
    // With the mini store active the button also works for a player who can't pay, since
    // SaveStreak then takes him to the store.
    saveButton->SetInteractable(UserCanAffordToSave() || ABTests::IsActive(ABTests::MINI_STORE));
    saveButton->SetAction([this] { SaveStreak(); });
    // One tier below and one above make three rows at most. On a longer ladder the list then plays
    // the miss without the fall to a lower tier.
    tierList->Initialize(data.TargetBlasterEvent, results, 1, 1);
}

bool TargetBlasterStreakSaverModal::UserCanAffordToSave() const {
    return TargetBlasterHelper::UserCanAffordSaveCost(*Quizora::User, *data.TargetBlasterEvent,
                                                      data.TargetBlasterResults.OldTierIndex);
}

void TargetBlasterStreakSaverModal::OnShowComplete() {
    // Done at every show, as OnHideComplete undoes both steps; the miss itself plays once.
    GameSceneTopBarConfigurer::OverrideTopBarConfigurationForTargetBlasterStreakSaverModal();
    TopBar::BringCanvasFront(Canvas::Of(Owner()));
    if (!std::exchange(missShown, true)) tierList->PlayResultsAnimation();
}

void TargetBlasterStreakSaverModal::OnHideComplete() {
    GameSceneTopBarConfigurer::ReturnToConfigurationForLastViewState();
    TopBar::SendCanvasBack();
}

void TargetBlasterStreakSaverModal::SaveStreak() {
    // Asked again at the tap, because the balance may have changed since Initialize. This path
    // does not dismiss the dialog, so the offer still stands after the store.
    if (!UserCanAffordToSave())
        return EventManager::Trigger(
            EventKeys::GoToStore,
            {.MiniStoreData = std::make_shared<MiniStoreData>(
                 TargetBlasterHelper::SAVE_COST_ITEM, "target_blaster_streak_saver",
                 TranslationStore::GetText("store.mini.ingame_out_of_currency_message.target_blaster_saver")),
             .PreferMiniStore = true});
    // False for a second tap while the dialog leaves, and for an event that has just ended: then nothing was paid.
    bool const saved = TargetBlasterHelper::SaveStreakProgress(data.TargetBlasterResults, *data.TargetBlasterEvent,
                                                               *Quizora::User, *data.Stage);
    // A second tap closes like a successful save. Only an unpaid save of an expired event brings
    // up the notice, and OnClose is handed on to it instead of being called here.
    if (saved || !data.TargetBlasterEvent->IsExpired()) return Close();
    Dismiss(EventManager::Action(
        EventKeys::ShowConfirmationModal,
        ConfirmationModalData::Saying(
            "event_ended", [onClose = data.OnClose, results = data.TargetBlasterResults] { onClose(results); })));
}

void TargetBlasterStreakSaverModal::Close() {
    // The lambda holds copies of callback and results, so it does not need this dialog to be alive
    // when it runs.
    Dismiss([onClose = data.OnClose, results = data.TargetBlasterResults] { onClose(results); });
}
