// What is reported of the dialogs and buttons around the lobby.
#pragma once
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {

void CosmeticItemReceivedModalAppear(std::string const& item, std::string const& slot);
void CosmeticItemReceivedModalDismiss(std::string const& item, std::string const& slot, std::string const& userAction);
// Report the opening before CustomizeMenuDismiss, which takes its location from this call.
void CustomizeMenuAppear(std::string const& location);
// The number of changes is the only thing to pass; 0 is a valid count.
void CustomizeMenuDismiss(int changes);
void PlayerProfileAppear(std::string const& source, std::string const& location);
void ExpertHelp(std::string const& source);

void MailboxButton(int unseenCount);
void InboxPopupModalButtonClick(std::string const& action, std::string const& messageId);
void QuitModalAppear(std::string const& location);
void QuitModalConfirm(std::string const& location);
void QuitModalCancel(std::string const& location);
// False is reported as "cancel", with the language key sent all the same.
void LanguageModalDismiss(std::string const& langKey, bool confirmed);

void GiftboxUpgradeModalAppear(std::string const& giftboxReference, EventData::Text const& boxId);
// The optional texts can be given without a value. For betScaleIndex an empty text counts as none.
// Five of them in a row have the same type, so the compiler won't notice two that are swapped.
void GiftBoxBonusCardAppear(std::string const& boxReference, std::string const& boxSource,
                            EventData::Text const& matchId, EventData::Text const& boxId,
                            EventData::Text const& location, EventData::Text const& eventEarnedFromClass,
                            EventData::Text const& eventEarnedFromReference, EventData::Text const& betScaleIndex);
}
