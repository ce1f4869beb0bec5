/*
 * Shows one prize slot of the season pass, free or premium. Initialize fills in the item, the
 * background and the button, and leaves the slot without a mark; one of the four state methods
 * then gives it its look. They all go through SetState, which sets the marks, the glow and the
 * dimming anew each time, so nothing of the former state remains and they can follow each other in
 * any order.
 */
#include "events/battlepass/screens/panel/BattlePassProgressTrackReward.h"

#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<View::BattlePassProgressTrackReward> {
    using Self = View::BattlePassProgressTrackReward;
    static constexpr std::string_view name = "BattlePassProgressTrackReward";
    static constexpr FieldList fields{
        Member<&Self::rewardButton>,
        Member<&Self::contents>,
        Member<&Self::dullBackground>,
        Member<&Self::brightBackground>,
        Member<&Self::godray>,
        Member<&Self::disabledOverlay>,
        Member<&Self::notificationsContainer>,
        Member<&Self::attention>,
        Member<&Self::checkmark>,
        Member<&Self::lockIcon>,
        Member<&Self::itemIconContainerNoQuantity>,
        Member<&Self::itemIconContainerWithQuantity>,
        Member<&Self::itemQuantityText>,
    };
};
template struct Registered<View::BattlePassProgressTrackReward>;

namespace View {

void BattlePassProgressTrackReward::Initialize(Model::ItemAmountWithData const& item, bool isPremium,
                                               Callback buttonAction) {
    SetUpItemDisplay(item);
    brightBackground->SetActive(isPremium);
    dullBackground->SetActive(!isPremium);
    // The test has to come before the move, which may leave buttonAction empty. A slot without an
    // action can't be pressed.
    rewardButton->SetInteractable(static_cast<bool>(buttonAction));
    rewardButton->SetAction(std::move(buttonAction));
    SetState(nullptr, false, false);
    Show(true);
}

void BattlePassProgressTrackReward::SetUpItemDisplay(Model::ItemAmountWithData const& item) {
    // A single item gets no number, and its icon goes into the container made for that.
    bool const counted = item.Amount() > 1;
    itemIconContainerWithQuantity->Owner().SetActive(counted);
    itemIconContainerNoQuantity->Owner().SetActive(!counted);
    itemQuantityText->Owner().SetActive(counted);
    if (counted) itemQuantityText->SetText(TextFormatter::Cash(item.Amount()));
    auto& container = counted ? *itemIconContainerWithQuantity : *itemIconContainerNoQuantity;
    ItemIconHelper::Instance().SetIcon(container, item);
}

void BattlePassProgressTrackReward::Show(bool on) {
    contents->SetActive(on);
    notificationsContainer->SetActive(on);
}

void BattlePassProgressTrackReward::SetState(SceneObject* mark, bool glows, bool dimmed) {
    // At most one mark is on, found by its address; with null all three go off.
    for (auto const& one : {attention, checkmark, lockIcon}) one->SetActive(one.Get() == mark);
    for (auto const& light : godray) light->SetActive(glows);
    disabledOverlay->SetActive(dimmed);
}

void BattlePassProgressTrackReward::ShowUnreached() { SetState(nullptr, false, true); }
void BattlePassProgressTrackReward::ShowReadyToClaim() { SetState(attention.Get(), true, false); }
void BattlePassProgressTrackReward::ShowClaimed() { SetState(checkmark.Get(), false, true); }
// Not dimmed, unlike a prize out of reach: the controller gives a locked premium prize a button
// that leads to the purchase.
void BattlePassProgressTrackReward::ShowLockedNotification() { SetState(lockIcon.Get(), false, false); }

}
