/*
 * Reports the dialogs and buttons around the lobby, mostly as UI events whose arguments go into
 * the general slots of EventData. The customize menu is the one with memory: opening it stores the
 * location in the RunState, and closing it reads that location back. The mailbox button goes out
 * as a "button_click", and a bonus card from a gift box as an item transaction.
 */
#include "services/analytics/reports/LobbyReports.h"

#include "engine/frame/RunState.h"
namespace QuizoraLogger {
namespace {

struct CustomizeMenu {
    // Has no value until the menu is reported as opened.
    EventData::Text openedFrom;
};

}

void CosmeticItemReceivedModalAppear(std::string const& item, std::string const& slot) {
    // The item goes into the name slot and its cosmetic slot into the item slot, here and in the
    // dismissal.
    UIEvent("item_acquired_modal_appear", EventData().SetName(item).SetItem(slot));
}

void CosmeticItemReceivedModalDismiss(std::string const& item, std::string const& slot, std::string const& userAction) {
    UIEvent("item_acquired_modal_dismiss", EventData().SetName(item).SetItem(slot).SetStatus(userAction));
}

void CustomizeMenuAppear(std::string const& location) {
    // Kept because the dismissal isn't told the location; without this line the two events
    // couldn't be matched by place.
    RunState<CustomizeMenu>().openedFrom = location;
    UIEvent("customize_menu_appear", EventData().SetLocation(location));
}

void CustomizeMenuDismiss(int changes) {
    // The location is read but not cleared, so another dismissal without a new opening reports the
    // same place again. A count of 0 changes is sent too.
    UIEvent("customize_menu_dismiss",
            EventData().SetLocation(RunState<CustomizeMenu>().openedFrom).SetQuantity(changes));
}

void PlayerProfileAppear(std::string const& source, std::string const& location) {
    UIEvent("profile", EventData().SetSource(source).SetLocation(location));
}

void ExpertHelp(std::string const& source) { UIEvent("expert_help", EventData().SetSource(source)); }

void MailboxButton(int unseenCount) { Send("button_click", "mail", EventData().SetQuantity(unseenCount)); }

void InboxPopupModalButtonClick(std::string const& action, std::string const& messageId) {
    UIEvent("INBOX_POPUP_click", EventData().SetType(action).SetMailType(messageId));
}

void QuitModalAppear(std::string const& location) { UIEvent("exit_modal_appear", EventData().SetLocation(location)); }

// Confirming is the event "exit_modal_click"; cancelling has an event name of its own instead of a
// status.
void QuitModalConfirm(std::string const& location) { UIEvent("exit_modal_click", EventData().SetLocation(location)); }

void QuitModalCancel(std::string const& location) { UIEvent("exit_modal_cancel", EventData().SetLocation(location)); }

void LanguageModalDismiss(std::string const& langKey, bool confirmed) {
    UIEvent("language_modal_dismiss", EventData().SetName(langKey).SetStatus(confirmed ? "confirm" : "cancel"));
}

void GiftboxUpgradeModalAppear(std::string const& giftboxReference, EventData::Text const& boxId) {
    UIEvent("gift_box_upgrade_modal_appear", EventData().SetGiftbox(giftboxReference).SetBoxId(boxId));
}

void GiftBoxBonusCardAppear(std::string const& boxReference, std::string const& boxSource,
                            EventData::Text const& matchId, EventData::Text const& boxId,
                            EventData::Text const& location, EventData::Text const& eventEarnedFromClass,
                            EventData::Text const& eventEarnedFromReference, EventData::Text const& betScaleIndex) {
    EventData facts;
    facts.SetGiftbox(boxReference).SetMatchId(matchId).SetBoxId(boxId).SetLocation(location);
    facts.SetEventClass(eventEarnedFromClass).SetEventReference(eventEarnedFromReference);
    // An index that is missing or empty is left out. The first test also guards the access in the
    // second.
    if (betScaleIndex && !betScaleIndex->empty()) facts.SetStock(betScaleIndex);
    // The source of the box is an argument of the transaction and not one of the facts.
    ItemTransaction("gift_box_reward_receive", "extra_card", 1, 0, boxSource, facts);
}
}
