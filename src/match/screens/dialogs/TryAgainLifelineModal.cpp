/*
 * Offers a second chance after a wrong answer or a timeout: an extra life or a question jump,
 * owned or for gems. Initialize stores the data and opens the decision, UpdateView draws from it
 * and gives each display its actions, and these lead to Use. There the decided flag lets one
 * success or one decline through, while a lack of gems leads to the store and leaves the decision
 * open. Neither gems nor items are taken here; the event carries the decision on.
 */
#include "match/screens/dialogs/TryAgainLifelineModal.h"

#include "app/Quizora.h"
#include "core/flow/keys/MatchKeys.h"
#include "engine/layout/Canvas.h"
#include "match/MatchReports.h"
#include "match/powerups/PowerUpTracker.h"
#include "match/screens/GameSceneTopBarConfigurer.h"
#include "match/screens/dialogs/TryAgainModalPowerupDisplay.h"
#include "player/User.h"
#include "rewards/screens/topbar/TopBar.h"
#include "shop/store/GoToStoreData.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template struct Registered<TryAgainLifelineModal>;

static void AskForGemsToBuy(Model::PowerUp const& powerUp) {
    // Where the store may not be shown, the player gets only the error sound.
    if (!GameSceneTopBarConfigurer::EligibleToShowGemStore()) return SoundManager::PlaySound("error");
    auto const request = std::make_shared<MiniStoreData>(
        ItemStore::HARD_CURRENCY, powerUp.Reference,
        TranslationStore::GetText("store.mini.ingame_out_of_currency_message.lifeline"));
    EventManager::Trigger(EventKeys::GoToStore, {.MiniStoreData = request, .PreferMiniStore = true});
}

void TryAgainLifelineModal::Initialize(Data const& data) {
    ModalData = data;
    decided = false;
    // A free lifeline cannot be declined, so close and back get an empty action.
    SetCloseAndBackButtonAction(data.Free ? Callback() : [this] { Decline(); });
}

// Also on the way back from the store, when there may be more gems.
void TryAgainLifelineModal::UpdateView() {
    constexpr float heightWithoutDecline = 520;
    constexpr float heightOfDecline = 100;
    SetUpPowerupDisplay(*extraLifePowerupDisplay, ModalData.ExtraLifeEnabled, ItemStore::POWERUP_EXTRA_LIFE,
                        EventKeys::QuestionUseExtraLifeLifeline);
    SetUpPowerupDisplay(*jumpQuestionPowerupDisplay, ModalData.JumpQuestionEnabled, ItemStore::POWERUP_JUMP_QUESTION,
                        EventKeys::QuestionUseJumpQuestionLifeline);
    for (auto const& button : closeButtons) button->SetActive(!ModalData.Free);
    // This gives 520 when free and 620 with the room for declining.
    frame->Transform().SetHeight(heightWithoutDecline + (ModalData.Free ? 0 : heightOfDecline));
    UpdateModalText();
}

void TryAgainLifelineModal::SetUpPowerupDisplay(TryAgainModalPowerupDisplay& display, bool enabled,
                                                std::string const& item, UseKey key) {
    using enum PowerupUseData::UseStatuses;
    // A disabled lifeline and one that the store does not know both end as a disabled display.
    auto const powerUp = enabled ? PowerUpStore::Get(item) : nullptr;
    if (!powerUp) return display.Disable();

    // Whether the player can pay is asked again at the tap, since the gems may have changed after
    // the display was set up. Too few give Redirect, which Use turns into a request for the store.
    auto const purchase = [=, this] {
        Use({powerUp, CanPurchase(*powerUp) ? Success : Redirect, PowerupUseData::USE_TYPE_PURCHASE, ModalData.Free},
            key);
    };
    auto const useOwned = [=, this] {
        Use({powerUp, Success, PowerupUseData::USE_TYPE_INVENTORY, ModalData.Free}, key);
    };
    display.InitializeAndEnable(
        {.OwnedPowerup = {item, static_cast<int>(Quizora::User->ItemCount(item))},
         .CostToPurchase = {ItemStore::HARD_CURRENCY, ModalData.PowerUpTracker->CalcInGameCostForPowerup(*powerUp)},
         .Free = ModalData.Free,
         .UserCanAffordToPurchase = CanPurchase(*powerUp),
         .PurchaseButtonAction = purchase,
         .UseOwnedPowerupButtonAction = useOwned});
}

bool TryAgainLifelineModal::CanPurchase(Model::PowerUp const& powerUp) const {
    int const price = ModalData.PowerUpTracker->CalcInGameCostForPowerup(powerUp);
    // With 20 gems and a price of 30 this is false, unless the lifeline is free.
    return ModalData.Free || Quizora::User->CanAfford(ItemStore::HARD_CURRENCY, price);
}

void TryAgainLifelineModal::Use(PowerupUseData const& decision, UseKey key) {
    if (decided) return;
    // Set before the event, so that a listener that leads back here finds the decision made.
    // Redirect leaves it false, and the player can choose again after the store.
    decided = decision.UseStatus == PowerupUseData::UseStatuses::Success;
    EventManager::Trigger(key, decision);
    if (!decided) return AskForGemsToBuy(*decision.Powerup);
    // It leaves first: what follows may put a tutorial step on the stack.
    Dismiss();
    SafeInvoke(ModalData.OnUseCallback, decision);
}

void TryAgainLifelineModal::Decline() {
    // The exchange closes the decision and tells whether it was still open, so a second tap, or
    // one after a use, does nothing.
    if (!std::exchange(decided, true)) Dismiss(ModalData.CancelCallback);
}

void TryAgainLifelineModal::UpdateModalText() {
    titleText->SetText(TitleString());
    infoText->SetText(InfoString());
}

std::string TryAgainLifelineModal::TitleString() const {
    bool const timeout = ModalData.TriggerType == Data::TriggerTypes::Timeout;
    return TranslationStore::GetText(timeout ? "extra_life_modal_timeout_title" : "extra_life_modal_incorrect_title");
}

std::string TryAgainLifelineModal::InfoString() const {
    bool const timeout = ModalData.TriggerType == Data::TriggerTypes::Timeout;
    std::string key = timeout ? "extra_life_modal_timeout_body" : "extra_life_modal_incorrect_body";
    // After a timeout with both enabled the key ends up as
    // extra_life_modal_timeout_body.jump_question_and_extra_life; the extra life alone keeps the
    // plain key.
    if (ModalData.JumpQuestionEnabled)
        key += ModalData.ExtraLifeEnabled ? ".jump_question_and_extra_life" : ".jump_question_only";
    return TranslationStore::GetText(key);
}

void TryAgainLifelineModal::OnShowComplete() {
    // OnHideComplete undoes both the override and the raised canvas, so a change to the top bar
    // here needs its counterpart there.
    GameSceneTopBarConfigurer::OverrideTopBarConfigurationForTryAgainLifelineModal();
    TopBar::BringCanvasFront(Canvas::Of(Owner()));
    QuizoraLogger::ExtraLifeModalAppear(ModalData.QuestionIndex);
}

void TryAgainLifelineModal::OnHideComplete() {
    GameSceneTopBarConfigurer::ReturnToConfigurationForLastViewState();
    TopBar::SendCanvasBack();
}
