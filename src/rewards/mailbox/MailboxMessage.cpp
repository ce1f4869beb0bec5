/*
 * Builds the letters of the mailbox, decides whether they belong in the list, and pays out what
 * they bring. The factory functions fill one record with type-dependent fields, and `MessageType`
 * then steers checking, paying, describing and logging. Opening runs from `Validate` through the
 * grant to `MarkAsReadAndSeen`, after which the letter is expired and its place can be reused.
 * Prompts and tug of war results leave that path early, since the first bring nothing themselves
 * and the second have a dialog of their own.
 */
#include "rewards/mailbox/MailboxMessage.h"

#include "core/flow/EventManager.h"
#include "core/numbers/Numbers.h"
#include "core/texts/Format.h"
#include "core/texts/Language.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "events/battlepass/BattlePassPoints.h"
#include "events/collection/records/CollectionEvent.h"
#include "events/dice/PlayerDiceEvent.h"
#include "events/tugofwar/TugOfWarRewards.h"
#include "player/User.h"
#include "rewards/ItemNames.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "ui/format/TextFormatter.h"

namespace Model {
namespace {

// Serves twice: as the body text stored when the letter is made, and as the description put
// together again when it is claimed.
std::string LeaderboardText(int rank) {
    return Format(Language::Translate("mailbox.expert_event.leaderboard_reward.body"), {rank});
}

// Tells whether the item can be spent or counted at this moment. `Validate` uses it to hold a
// letter back while its event is not running, so the answer may change between two calls.
bool HasUseNow(std::string const& item) {
    if (item == ItemStore::DICE) {
        auto const player = PlayerDiceEventStore::Running();
        return player && !player->IsAtMaxProgress(); // at the end of the path dice lead nowhere
    }
    // Battle pass points have their own test, so they are settled before the general rule for
    // collection points.
    if (item == ItemStore::BATTLE_PASS_POINT) return BattlePassPoints::AreCollected(item);
    // An item that is no collection point passes on the first half; a collection point needs an
    // event that collects it.
    return ItemStore::TypeOf(item) != Item::Types::CollectionPoint || EventService::IsCollecting(item);
}

// Picks the place but does not reserve it: two letters made before either is added can get the
// same `Reference`, and adding the second then displaces the first. Add each one before making the
// next. `Seen` and `Read` keep their default of false.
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

// With an empty `customMessage` the entry on the screen words its text from the item and the
// quantity instead.
std::shared_ptr<MailboxMessage> MailboxMessage::NewAdminGrantItem(std::string item, int quantity,
                                                                  std::string customMessage) {
    auto message = NewMessage(ADMIN_GRANT, std::move(item), quantity);
    message->BodyText = std::move(customMessage);
    return message;
}

// The leaderboard's name and the rank are kept for `LoggingData`, which reports them as source and
// fact of the grant.
std::shared_ptr<MailboxMessage> MailboxMessage::NewLeaderboardReward(std::string item, int quantity,
                                                                     std::string leaderboard, int rank) {
    auto message = NewMessage(LEADERBOARD, std::move(item), quantity);
    message->SourceName = std::move(leaderboard);
    message->Rank = rank;
    return message;
}

// The amount is read from the settings now and stored, so a later change of the setting leaves
// this letter as it is. `userName` may be empty: the entry can look it up by `fbId`.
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

// The event says what the result is worth, so these fields hold other things than their names tell.
std::shared_ptr<MailboxMessage> MailboxMessage::NewTugOfWarResult(std::string eventReference, int teamRank,
                                                                  std::string featureName, int vsRank) {
    // A team rank of 2 is stored as a `Quantity` of 2, and the item is really an event.
    // `Validate`, `HasReward`, `Open` and `PayOut` therefore test the type before they read these
    // fields as item and amount.
    auto message = NewMessage(TUG_OF_WAR, std::move(eventReference), teamRank);
    message->SourceName = std::move(featureName);
    message->Rank = vsRank;
    return message;
}

std::shared_ptr<MailboxMessage> MailboxMessage::NewExpertEventLeaderboardReward(std::string eventReference,
                                                                                Model::ItemAmount const& reward,
                                                                                int rank, std::string bucket,
                                                                                int bucketSize, std::string segment) {
    // `SourceName` carries the event's reference here, by which `LoggingData` finds the event
    // again.
    auto message = NewMessage(EXPERT_EVENT_LEADERBOARD, reward.ItemReference, reward.Amount);
    message->BodyText = LeaderboardText(rank);
    message->SourceName = std::move(eventReference);
    message->Rank = rank;
    message->Bucket = std::move(bucket);
    message->BucketSize = bucketSize;
    message->Segment = std::move(segment);
    return message;
}

// Shows the same setting that `NewFacebookInviteReward` pays, so offer and reward agree while the
// setting stays unchanged.
std::shared_ptr<MailboxMessage> MailboxMessage::InviteFriendsPrompt() {
    return NewMessage(FB_INVITE_PROMPT, ItemStore::HARD_CURRENCY,
                      SettingsStore::GetInt(Model::Settings::FACEBOOK_INVITE_REWARD_AMOUNT));
}

std::shared_ptr<MailboxMessage> MailboxMessage::NewFacebookIncentive() {
    return NewMessage(FB_SIGN_IN_PROMPT, ItemStore::HARD_CURRENCY,
                      SettingsStore::GetInt(Model::Settings::FACEBOOK_SIGN_IN_REWARD_AMOUNT));
}

// An expired letter fails first, whatever it brings. A tug of war result needs its event to be
// known still and to be of that type, because its reference names no item.
bool MailboxMessage::Validate() const {
    if (CheckExpiry()) return false;
    if (MessageType == TUG_OF_WAR) {
        auto const event = CollectionEventStore::Get(ItemReference);
        return event && event->Type == CollectionEvent::Types::TugOfWar;
    }
    // A letter without an item is mere text and passes. One whose item the store doesn't know
    // stays off the list.
    return ItemReference.empty() || (ItemStore::Contains(ItemReference) && HasUseNow(ItemReference));
}

// Asks what the letter is worth, not whether it can be paid now: neither `Read` nor a waiting
// event counts. An item with a quantity of 0 is no reward.
bool MailboxMessage::HasReward() const {
    if (MessageType != TUG_OF_WAR) return !ItemReference.empty() && Quantity >= 1;
    auto const result = TugOfWarRewards::GetRewardData(*this);
    return result && (result->UserReward || result->TeamReward);
}

// For a letter that must give up its place. `Open` would merely raise the dialog for a tug of war
// result, so that one is granted directly. The rest go through `Open` with its checks, so a letter
// still waiting for its event yields nothing here.
GrantedRewards MailboxMessage::PayOut(User& user) {
    if (MessageType != TUG_OF_WAR) return Open(user).value_or(GrantedRewards());
    auto const result = TugOfWarRewards::GetRewardData(*this);
    return result ? result->Grant(user) : GrantedRewards();
}

// The caller must tell two kinds of nothing apart: no value means a prompt to be followed, while
// empty rewards mean a letter that was handled without anything to show.
std::optional<GrantedRewards> MailboxMessage::Open(User& user) {
    if (IsPrompt()) return std::nullopt;
    GrantedRewards granted;
    if (Read || !Validate()) return granted; // its event may have ended since it was listed
    if (MessageType == TUG_OF_WAR) {
        // Its dialog hands the reward over, and marks the message then.
        if (auto const result = TugOfWarRewards::GetRewardData(*this))
            EventManager::Trigger(EventKeys::OnTugOfWarRewardsGranted, *result);
        return granted;
    }
    // Grant and read mark share one transaction, so the database doesn't keep a payment without
    // its mark, or a mark without its payment.
    Com::Tarv::Sqlite::Transaction transaction;
    if (!ItemReference.empty() && Quantity >= 1) {
        auto data = LoggingData();
        // These points are booked by `BattlePassPoints` and not by the user's grant, so the result
        // is put together by hand. Without it, 50 points would arrive but the claim dialog would
        // have nothing to show.
        if (BattlePassPoints::AreCollected(ItemReference)) {
            BattlePassPoints::Add(ItemReference, Quantity, BattlePassPoints::Source::Debug, "mailbox");
            granted = GrantedRewards(ItemAmounts({ItemReference, Quantity}));
        } else {
            granted = user.Grant(ItemAmountWithData(ItemReference, Quantity), data, true);
        }
    }
    // Stands outside the condition, so that a letter of mere text leaves the list as well.
    MarkAsReadAndSeen();
    transaction.Commit();
    return granted;
}

// Both flags are needed: together they make `CheckExpiry` true, which takes the letter off the
// list.
void MailboxMessage::MarkAsReadAndSeen() {
    Seen = Read = true;
    Write();
}

// Prompts and friend rewards share one template. For the others the type is itself the template's
// name, so renaming a type constant also changes which template is looked up, besides what stored
// letters are compared with.
std::string MailboxMessage::TemplateName() const {
    bool const isAboutFriends = IsPrompt() || MessageType == FB_INVITE_REWARD || MessageType == FB_SIGN_IN_REWARD;
    return isAboutFriends ? "FacebookMessage" : MessageType;
}

// The order matters: VIP time is recognised by its item and so wins over the type of letter. What
// no special case catches is worded from quantity and item name, with an empty name for an unknown
// item.
std::string MailboxMessage::ItemClaimModalDescription() const {
    if (ItemReference == ItemStore::VIP_PRODUCT) return Language::Translate("mailbox.admin_message_body.vip_time");
    if (MessageType == DICE_EVENT) return Language::Translate("dice_event.mailbox_message.description");
    if (MessageType == EXPERT_EVENT_LEADERBOARD) return LeaderboardText(Rank);
    auto const item = ItemStore::Get(ItemReference);
    return Format(Language::Translate("mailbox.admin_message_body"),
                  {TextFormatter::Commas(Quantity), item ? ItemNameHelper::GetItemNameInSentence(*item) : ""});
}

// Types without a case here, such as tug of war results and prompts, give empty data.
TransactionData MailboxMessage::LoggingData() const {
    if (MessageType == LEADERBOARD)
        return TransactionData("leaderboard_reward_receive", SourceName, EventData().SetRank(Rank));
    // `NewAdminGrantItem` leaves `SourceName` empty, so its letters are logged with "community"
    // unless a source is set afterwards.
    if (MessageType == ADMIN_GRANT)
        return TransactionData("item_admin_grant", SourceName.empty() ? "community" : SourceName);
    if (MessageType == FB_SIGN_IN_REWARD) return TransactionData("fb_incent_reward_claim", "system");
    if (MessageType == FB_INVITE_REWARD) return TransactionData("fb_reward_receive", "invite_reward");
    if (MessageType == DICE_EVENT) {
        auto const event = EventService::GetMostRecentDynamicEventOfType(DynamicEvent::Types::DiceEvent);
        return TransactionData("convert_to_dice", SourceName,
                               event ? EventData().SetEventReference(event->Reference()) : EventData());
    }
    if (MessageType != EXPERT_EVENT_LEADERBOARD) return {};
    // The event may be gone by the time the letter is opened. The reward is logged all the same,
    // with "removed" for both reference and class.
    auto const event = EventService::GetCollectionEvent(SourceName);
    return TransactionData("leaderboard_reward_receive", event ? event->GetLoggingReference() : "removed",
                           EventData()
                               .SetEventClass(event ? event->GetLoggingClass() : "removed")
                               .SetRank(Rank)
                               .SetPlacement(Bucket)
                               .SetStock(NumberText(BucketSize))
                               .SetSegment(Segment));
}

}
