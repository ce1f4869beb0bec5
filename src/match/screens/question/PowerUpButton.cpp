/*
 * Turns the player's stock, gems and experts into one of four states, and derives from that state
 * whether the button answers taps and how it looks. UpdateQuantityAndEnabled works the state out
 * anew; a tap then either requests the power-up or queues the store. A nudge runs beside this as
 * an endless tween, and its rule travels with the use request. Initialize must come first, as the
 * update reads the tracker.
 */
#include "match/screens/question/PowerUpButton.h"

#include "core/flow/keys/MatchKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "data/settings/ABTests.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "match/powerups/PowerUpTracker.h"
#include "match/powerups/PowerUpUse.h"
#include "player/User.h"
#include "shop/records/MiniStoreData.h"
#include "ui/ScreenKit.h"

#include <numbers>

template <> struct Describe<View::PowerUpButton> {
    using Self = View::PowerUpButton;
    static constexpr std::string_view name = "PowerUpButton";
    static constexpr FieldList fields{
        Member<&Self::disabledBackgroundColor>,
        Member<&Self::enabledBackgroundColor>,
        Member<&Self::disabledIconColor>,
        Member<&Self::enabledIconColor>,
        Member<&Self::tooDearColor>,
        Member<&Self::buttons>,
        Member<&Self::powerupReference>,
        Member<&Self::iconBackground>,
        Member<&Self::iconsToChangeColour>,
        Member<&Self::quantityContainers>,
        Member<&Self::quantityText>,
        Member<&Self::costObject, Optional>,
        Member<&Self::costText, Optional>,
        Member<&Self::nudgeMagnitudeDegrees>,
        Member<&Self::nudgePeriodSeconds>,
    };
};
template struct Registered<View::PowerUpButton>;

namespace View {

void PowerUpButton::Initialize(Model::User const& user, Model::PowerUpTracker const& tracker) {
    powerUpTracker = &tracker;
    for (auto const& button : buttons) button->SetAction([this] { OnPowerUpButtonTapped(); });
    UpdateQuantityAndEnabled(user, false, true);
}

bool PowerUpButton::IsExpert() const { return powerupReference == ItemStore::POWERUP_EXPERT_ITEM; }

bool PowerUpButton::EligibleToQueueMiniStore() const {
    return ABTests::IsActive(ABTests::MINI_STORE) && PowerUp()->IsItem;
}

void PowerUpButton::UpdateQuantityAndEnabled(Model::User const& user, bool justUsed, bool resetUsed) {
    auto const powerUp = PowerUp();
    // Only the expert power-up depends on having an expert who is free to help; the others pass.
    bool const canUse = !IsExpert() || PlayerExpertStore::Find(&Model::PlayerExpert::CanUseForPowerUp);
    int const cost = powerUpTracker->CalcInGameCostForPowerup(*powerUp);
    std::int64_t const quantity = powerUp->IsItem ? user.ItemCount(powerupReference) : 0;
    // One in stock is enough, whatever the price. With none in stock and a cost of 30, a player
    // with 50 gems can afford it. A power-up that is not an item counts as out of reach.
    bool const canAfford = powerUp->IsItem && (quantity > 0 || user.CanAfford(ItemStore::HARD_CURRENCY, cost));
    // The mark survives updates that pass false for both flags, and justUsed wins over resetUsed.
    // It is set before SetQuantity, which reads it to hide the cost.
    hasBeenUsed = justUsed || (hasBeenUsed && !resetUsed);

    SetQuantity(quantity, cost, canAfford, canUse);
    // The first match wins: a used power-up stays used even when the player could pay for another.
    SetState(hasBeenUsed ? State::HasBeenUsed
             : !canUse   ? State::CantUse
             : canAfford ? State::Usable
                         : State::CantAfford);
}

void PowerUpButton::ForceSetHasBeenUsedState() {
    hasBeenUsed = true;
    // The quantities are not refreshed on this path, so the cost is hidden by hand.
    if (costObject) costObject->SetActive(false);
    SetState(State::HasBeenUsed);
}

void PowerUpButton::SetQuantity(std::int64_t quantity, int cost, bool canAfford, bool canUse) {
    for (auto const& text : quantityText) text->SetText(std::to_string(quantity));
    for (auto const& container : quantityContainers) container->SetActive(quantity > 0);
    if (!costObject) return;
    // The price shows only when there is none in stock to spend first.
    costObject->SetActive(canUse && quantity < 1 && !hasBeenUsed);
    costText->SetText(std::to_string(cost));
    costText->SetTint(canAfford ? Color() : tooDearColor);
}

void PowerUpButton::SetState(State to) {
    state = to;
    if (state == State::HasBeenUsed) StopNudge();
    // Taps and looks are set apart: a power-up the player can't afford looks disabled, yet may
    // still take a tap that leads to the store.
    SetInteractable(AnswersTaps());
    DisplayAsInteractable(state == State::Usable);
}

// Experts who all rest can still be looked at.
bool PowerUpButton::AnswersTaps() const {
    if (state == State::CantAfford) return EligibleToQueueMiniStore();
    if (state == State::CantUse) return IsExpert() && !PlayerExpertStore::All().empty();
    return state == State::Usable;
}

void PowerUpButton::SetInteractable(bool on) {
    for (auto const& button : buttons) button->SetInteractable(on);
}

void PowerUpButton::DisplayAsInteractable(bool on) {
    iconBackground->SetTint(on ? enabledBackgroundColor : disabledBackgroundColor);
    for (auto const& icon : iconsToChangeColour) icon->SetTint(on ? enabledIconColor : disabledIconColor);
}

void PowerUpButton::OnPowerUpButtonTapped() {
    if (!AnswersTaps()) return;
    if (state != State::CantAfford)
        return EventManager::Trigger(EventKeys::PowerupUseRequested, {.Powerup = PowerUp(), .Nudge = nudgeReason});
    auto const message = TranslationStore::GetText("store.mini.ingame_out_of_currency_message.lifeline");
    EventManager::Trigger(
        EventKeys::QueueShowMiniStore,
        std::make_shared<MiniStoreData>(ItemStore::HARD_CURRENCY, powerupReference, message, powerupReference));
}

void PowerUpButton::StartNudge(std::shared_ptr<Model::PowerUpNudging const> rule) {
    // Runs before the check, so a used button also loses any nudge it still had.
    StopNudge();
    if (hasBeenUsed) return;
    nudgeInProgress = Tweens::Value(Owner(), 0.f, 1.f, nudgePeriodSeconds, [this](float progress) { Nudge(progress); });
    nudgeInProgress->Repeat(-1);
    nudgeReason = std::move(rule);
}

// Two swings to either side, then as long a rest.
void PowerUpButton::Nudge(float progress) {
    // Over the first half of the period the angle runs from 0 to 4 pi, which is two full waves. At
    // progress 0.0625 the sine is 1 and the button leans the full 7.5 degrees by default; at 0.125
    // it is upright again, and from 0.5 on it rests.
    float const swing = progress <= 0.5f ? std::sin(2 * progress * std::numbers::pi_v<float> * 4) : 0;
    Transform().SetRotation(nudgeMagnitudeDegrees * swing);
}

void PowerUpButton::StopNudge() {
    if (nudgeInProgress) Tweens::Cancel(nudgeInProgress->Id());
    nudgeInProgress = nullptr;
    nudgeReason = nullptr;
    // A cancelled tween can stop in mid-swing, so the button is set upright.
    Transform().SetRotation(0);
}

}
