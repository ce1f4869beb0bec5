// A message that waits in the player's mailbox with a reward: a gift of the team, a place on a leaderboard, a friend
// who joined. `View::MailboxMessage` is its entry on the screen.
#pragma once
#include "core/time/DateTimeJson.h"
#include "data/local/PlayerData.h"
#include "rewards/GrantedRewards.h"
#include "rewards/TransactionData.h"

namespace Model {

class User;

struct MailboxMessage : PlayerRecord<MailboxMessage> {
    static constexpr char const* ADMIN_GRANT = "AdminGrantItemMessage";
    static constexpr char const* LEADERBOARD = "LeaderboardRewardMessage";
    static constexpr char const* FB_INVITE_PROMPT = "FacebookInvitePromptMessage";
    static constexpr char const* FB_INVITE_REWARD = "FacebookInviteRewardMessage";
    static constexpr char const* FB_SIGN_IN_PROMPT = "FacebookIncentiveMessage";
    static constexpr char const* FB_SIGN_IN_REWARD = "FacebookSignInRewardMessage";
    static constexpr char const* TUG_OF_WAR = "TugOfWarResultMessage";
    static constexpr char const* DICE_EVENT = "DiceEventRewardMessage";
    static constexpr char const* EXPERT_EVENT_LEADERBOARD = "ExpertEventLeaderboardMessage";

    std::string ItemReference;
    int Quantity = 0;
    int Rank = 0;
    std::string FbId;
    std::string Bucket;
    int BucketSize = 0;
    std::string Segment;
    std::string SourceName;
    std::string BodyText;
    std::string MessageType;
    bool Seen = false;
    bool Read = false;
    DateTime ReceivedDate;

    // New messages take a place in the mailbox, but are only there once they are added to it.
    static std::shared_ptr<MailboxMessage> NewAdminGrantItem(std::string item, int quantity, std::string customMessage);
    static std::shared_ptr<MailboxMessage> NewLeaderboardReward(std::string item, int quantity, std::string leaderboard,
                                                                int rank);
    static std::shared_ptr<MailboxMessage> NewFacebookInviteReward(std::string userName, std::string fbId);
    static std::shared_ptr<MailboxMessage> NewFacebookSignInReward();
    static std::shared_ptr<MailboxMessage> NewDiceEventReward(int diceQuantity, std::string sourceName);
    static std::shared_ptr<MailboxMessage> NewTugOfWarResult(std::string eventReference, int teamRank,
                                                             std::string featureName, int vsRank);
    static std::shared_ptr<MailboxMessage> NewExpertEventLeaderboardReward(std::string eventReference,
                                                                           Model::ItemAmount const& reward, int rank,
                                                                           std::string bucket, int bucketSize,
                                                                           std::string segment);
    // What the mailbox itself offers; never added to it.
    static std::shared_ptr<MailboxMessage> InviteFriendsPrompt();
    static std::shared_ptr<MailboxMessage> NewFacebookIncentive();

    // Seen and read: its place can be taken.
    bool CheckExpiry() const { return Seen && Read; }
    // It belongs in the list now. What only a running event can use waits for it.
    bool Validate() const;
    bool HasReward() const;

    // Hands the reward over, once. None for a prompt: it stays in the list, and whoever shows it starts what it offers.
    std::optional<GrantedRewards> Open(User& user);
    // The same without the dialog that some letters bring along.
    GrantedRewards PayOut(User& user);
    void MarkAsReadAndSeen();

    // The template of its entry in the list.
    std::string TemplateName() const;
    // The words beside the reward when it is opened.
    std::string ItemClaimModalDescription() const;

    TransactionData LoggingData() const;

private:
    bool IsPrompt() const { return MessageType == FB_INVITE_PROMPT || MessageType == FB_SIGN_IN_PROMPT; }
};

}

template <> struct Describe<Model::MailboxMessage> {
    using Message = Model::MailboxMessage;
    static constexpr std::string_view model = "mailbox_message";
    static constexpr FieldList fields{
        Member<&Message::ItemReference>, Member<&Message::Quantity>,
        Member<&Message::Rank>,          Field{"fbId", &Message::FbId},
        Member<&Message::Bucket>,        Member<&Message::BucketSize>,
        Member<&Message::Segment>,       Field{"leaderboard_name", &Message::SourceName},
        Member<&Message::BodyText>,      Member<&Message::MessageType>,
        Member<&Message::Seen>,          Member<&Message::Read>,
        Member<&Message::ReceivedDate>,
    };
};
