/*
 * Makes a slot's button ask for the season pass perks window, passing along the pass it was given.
 * Where interactivity is off, the action is still set but the button can't be used.
 */
#include "events/giftboxes/screens/slots/LockedGiftBoxCell.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "events/battlepass/PlayerBattlePass.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<View::LockedGiftBoxCell> {
    static constexpr std::string_view name = "LockedGiftBoxCell";
    static constexpr FieldList fields{Member<&View::LockedGiftBoxCell::button>};
};
template struct Registered<View::LockedGiftBoxCell>;

void View::LockedGiftBoxCell::Initialize(Model::PlayerBattlePass const& pass, bool enableInteractivity) {
    button->SetInteractable(enableInteractivity);
    button->SetAction(EventManager::Action(EventKeys::ShowBattlePassPerksModal, pass));
}
