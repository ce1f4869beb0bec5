#include "rewards/mailbox/MailboxMessage.h"

#include "app/player/User.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "rewards/mailbox/MailboxMessageStore.h"

namespace Model {
namespace {

std::shared_ptr<MailboxMessage> NewMessage(char const* type, std::string item, int quantity) {
    auto message = std::make_shared<MailboxMessage>();
    message->Reference = MailboxMessageStore::GetAvailableReference();
    message->ReceivedDate = QzoSystemTime::Now();
    message->MessageType = type;
    message->ItemReference = std::move(item);
    message->Quantity = quantity;
    return message;
}

}

std::shared_ptr<MailboxMessage> MailboxMessage::NewAdminGrantItem(std::string item, int quantity,
                                                                  std::string customMessage) {
    auto message = NewMessage(ADMIN_GRANT, std::move(item), quantity);
    message->BodyText = std::move(customMessage);
    return message;
}

std::shared_ptr<MailboxMessage> MailboxMessage::NewLeaderboardReward(std::string item, int quantity,
                                                                     std::string leaderboard, int rank) {
    auto message = NewMessage(LEADERBOARD, std::move(item), quantity);
    message->SourceName = std::move(leaderboard);
    message->Rank = rank;
    return message;
}

std::shared_ptr<MailboxMessage> MailboxMessage::NewFacebookInviteReward(std::string userName, std::string fbId) {
    auto message = NewMessage(FB_INVITE_REWARD, ItemStore::HARD_CURRENCY,
                              SettingsStore::GetInt(Model::Settings::FACEBOOK_INVITE_REWARD_AMOUNT));
    message->SourceName = std::move(userName);
    message->FbId = std::move(fbId);
    return message;
}

std::shared_ptr<MailboxMessage> MailboxMessage::NewFacebookSignInReward() {
    return NewMessage(FB_SIGN_IN_REWARD, ItemStore::HARD_CURRENCY,
                      SettingsStore::GetInt(Model::Settings::FACEBOOK_SIGN_IN_REWARD_AMOUNT));
}

std::shared_ptr<MailboxMessage> MailboxMessage::NewDiceEventReward(int diceQuantity, std::string sourceName) {
    auto message = NewMessage(DICE_EVENT, ItemStore::DICE, diceQuantity);
    message->SourceName = std::move(sourceName);
    return message;
}

bool MailboxMessage::Validate() const {
    return !CheckExpiry() && (ItemReference.empty() || ItemStore::Contains(ItemReference));
}

GrantedRewards MailboxMessage::Open(User& user) {
    GrantedRewards granted;
    if (Read) return granted;
    Com::Tarv::Sqlite::Transaction transaction;
    if (!ItemReference.empty() && Quantity >= 1) {
        auto data = LoggingData();
        granted = user.Grant(ItemAmountWithData(ItemReference, Quantity), data, true);
    }
    MarkAsReadAndSeen();
    transaction.Commit();
    return granted;
}

void MailboxMessage::MarkAsReadAndSeen() {
    Seen = Read = true;
    Write();
}

TransactionData MailboxMessage::LoggingData() const {
    if (MessageType == LEADERBOARD)
        return TransactionData("leaderboard_reward_receive", SourceName, EventData().SetRank(Rank));
    if (MessageType == ADMIN_GRANT)
        return TransactionData("item_admin_grant", SourceName.empty() ? "community" : SourceName);
    if (MessageType == FB_SIGN_IN_REWARD) return TransactionData("fb_incent_reward_claim", "system");
    if (MessageType == FB_INVITE_REWARD) return TransactionData("fb_reward_receive", "invite_reward");
    if (MessageType == DICE_EVENT) return TransactionData("convert_to_dice", SourceName);
    return {};
}

}
