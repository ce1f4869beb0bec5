// Dice: purchases bring them, and what they roll leads along a path of rewards.
#include "core/chance/Random.h"
#include "events/EndedEventRewards.h"
#include "events/EventService.h"
#include "events/dice/DiceConsumer.h"
#include "events/dice/DiceEventScheduler.h"
#include "events/dice/PlayerDiceEvent.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "shop/purchases/PurchaseGrants.h"
#include "tests/data/LoadedGame.h"

using namespace std::chrono_literals;

namespace {

// The first event ends on March 3 and the next starts on March 4, which leaves a day without dice.
// The first path lists its thresholds out of order on purpose of the check, and its amounts of 1,
// 10 and 100 add up to 111 only if each is paid once. The purchase coins_1 stands in both groups,
// with 2 and with 3 dice.
constexpr char const* twoEvents = R"({
    "dynamic_event": [
        {"reference": "now", "type": "DiceEvent", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z"},
        {"reference": "next", "type": "DiceEvent", "start_time": "2027-03-04T00:00:00Z", "end_time": "2027-03-06T00:00:00Z"}],
    "dice_event": [
        {"reference": "dice_now", "dynamic_event": "now", "dice_event_sources": ["usual"], "roll_to_point_scale": 1, "enabled": true, "rewards": [
            {"points_threshold": 12, "rewards": {"item": "powerup_crowd", "base_amount": 100}},
            {"points_threshold": 1, "rewards": {"item": "powerup_crowd", "base_amount": 1}},
            {"points_threshold": 6, "rewards": {"item": "powerup_crowd", "base_amount": 10}}]},
        {"reference": "dice_next", "dynamic_event": "next", "dice_event_sources": ["usual"], "roll_to_point_scale": 1, "enabled": true, "rewards": [
            {"points_threshold": 5, "rewards": {"item": "powerup_crowd", "base_amount": 1}}]}],
    "dice_event_sources": [
        {"reference": "usual", "segment": {"enabled": true}, "dice_per_purchases": [
            {"affected_purchases": [{"purchases": ["coins_1"]}], "dice_count": 2},
            {"affected_purchases": [{"purchases": ["coins_1", "coins_2"]}], "dice_count": 3}]}]})";

struct DiceEventTest : testing::Test {
    DiceEventTest() {
        // The event has to be set up before dice can lead anywhere. The gems pay for the purchases
        // made in the tests.
        EnterLobby();
        game.Player().UnsafeGrant("hard_currency", nullptr, 10000, true);
    }
    void EnterLobby() {
        // The order matters: events are set up and checked for readiness first, then the ended
        // ones are paid, and last the scheduler may move on to the next path, which it does not do
        // while old dice are unpaid.
        EventService::PerformSetupForEvents();
        EventService::CheckContentReadinessForEvents();
        EndedEventRewards::Claim(game.Player());
        DiceEventScheduler::Schedule(game.Player());
    }
    void Give(int dice) { game.Player().UnsafeGrant("dice_event_die", nullptr, dice, true); }
    std::int64_t Has(char const* item) { return game.Player().ItemCount(item); }
    static int Progress() { return PlayerDiceEventStore::LastRecorded()->RewardClaimProgress; }

    LoadedGame game{twoEvents};
};

TEST_F(DiceEventTest, DiceLeadAlongThePathAndEachRewardIsPaidOnce) {
    EXPECT_TRUE(DiceConsumer::ConsumeAllUserDice(game.Player()).Progressions.empty());
    auto const helpers = Has("powerup_crowd");
    int progress = 0, paid = 0;
    // A die brings at least 1 point, so 12 rounds are enough to finish the path, and the remaining
    // ones show what happens to dice after its end.
    for (int round = 0; round < 20; ++round) {
        Give(1);
        auto const result = DiceConsumer::ConsumeAllUserDice(game.Player());
        EXPECT_EQ(result.StartingProgress, progress);
        // Still the progress before this roll. Once the path is done the die leads to no
        // progression, but it is used up all the same.
        EXPECT_EQ(result.Progressions.size(), progress < 12 ? 1 : 0);
        for (auto const& [roll, made] : result.Progressions) {
            EXPECT_TRUE(roll >= 1 && roll <= 5);
            // The last step is cut to what is missing: at 10 points a roll of 5 makes 2.
            EXPECT_EQ(made, std::min(roll, 12 - progress));
            progress += made;
        }
        paid += static_cast<int>(result.GrantedRewards.size());
        if (round == 1) {
            // At least two points have been made by now, and they have to survive the restart as
            // well as a new visit to the lobby.
            game.Restart();
            EnterLobby();
        }
        EXPECT_EQ(Progress(), progress);
        EXPECT_EQ(Has("dice_event_die"), 0);
    }
    EXPECT_EQ(progress, 12);
    EXPECT_EQ(paid, 3);
    EXPECT_EQ(Has("powerup_crowd"), helpers + 111);
}

TEST_F(DiceEventTest, APurchaseBringsDiceOrMailsThem) {
    auto const buy = [](char const* purchase, std::optional<std::string> screen) {
        return PurchaseGrants::BuyWithCurrency({.Purchase = PurchaseStore::Get(purchase), .LoggingLocation = screen});
    };
    ASSERT_TRUE(buy("coins_1", "store"));
    EXPECT_EQ(Has("dice_event_die"), 2) << "the first group that lists it counts";
    ASSERT_TRUE(buy("coins_3", "store"));
    EXPECT_EQ(Has("dice_event_die"), 2);
    auto const mails = MailboxMessageStore::AllValid().size();
    // Without a screen the dice are not added to the player's items but arrive as a mail, so the
    // count of dice stays at 2.
    ASSERT_TRUE(buy("coins_2", std::nullopt));
    EXPECT_EQ(Has("dice_event_die"), 2);
    EXPECT_EQ(MailboxMessageStore::AllValid().size(), mails + 1);

    // A hundred dice make at least 100 points, more than the 12 the path needs. From here on the
    // purchase itself succeeds but brings no dice.
    Give(100);
    DiceConsumer::ConsumeAllUserDice(game.Player());
    ASSERT_TRUE(buy("coins_1", "store"));
    EXPECT_EQ(Has("dice_event_die"), 0) << "the path is done";
    // 49 hours after noon of March 1 the event has ended, and the mailed dice no longer count as
    // valid.
    game.Pass(49h);
    EXPECT_EQ(MailboxMessageStore::AllValid().size(), mails) << "of no use any more";
}

TEST_F(DiceEventTest, MailedDiceWaitUntilTheyLeadSomewhere) {
    auto const mails = MailboxMessageStore::AllValid().size();
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewDiceEventReward(3, "10"));
    // Dice from an administrator follow the same rule as those of the event, so the two mails
    // disappear and return together.
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewAdminGrantItem(ItemStore::DICE, 3, ""));
    EXPECT_EQ(MailboxMessageStore::AllValid().size(), mails + 2);
    Give(100);
    DiceConsumer::ConsumeAllUserDice(game.Player());
    EXPECT_EQ(MailboxMessageStore::AllValid().size(), mails) << "the path is done";
    // This is midnight of March 4, when the next event starts, but no visit to the lobby has
    // scheduled its path yet. The mails are merely not valid for now and were not removed, as the
    // last check shows.
    game.Pass(60h);
    EXPECT_EQ(MailboxMessageStore::AllValid().size(), mails) << "the event is over";
    game.Pass(24h);
    EnterLobby();
    EXPECT_EQ(MailboxMessageStore::AllValid().size(), mails + 2) << "the next path";
}

TEST_F(DiceEventTest, DiceStayUntilTheirEventIsOver) {
    Give(3);
    // Two situations in which the scheduler cannot tell that the event is over, first without a
    // server time and then without events that are ready. In both the dice have to stay.
    QzoSystemTime::RemoveServerTime();
    DiceEventScheduler::Schedule(game.Player());
    EXPECT_EQ(Has("dice_event_die"), 3);
    QzoSystemTime::SetServerTime(game.now);
    EventService::Initialize(); // nothing is ready yet
    DiceEventScheduler::Schedule(game.Player());
    EXPECT_EQ(Has("dice_event_die"), 3);
    auto const helpers = Has("powerup_crowd");
    // On March 4 the next event is running, but scheduling alone must not touch the three dice.
    // EnterLobby pays them first; they make at least 3 points, enough for the reward at 1, and the
    // new path then starts at 0.
    game.Pass(72h);
    DiceEventScheduler::Schedule(game.Player());
    EXPECT_EQ(Has("dice_event_die"), 3) << "the next event waits until they are paid";
    EnterLobby();
    EXPECT_EQ(Has("dice_event_die"), 0);
    EXPECT_GT(Has("powerup_crowd"), helpers);
    EXPECT_EQ(PlayerDiceEventStore::LastRecorded()->AssociatedDiceEvent->Reference, "dice_next");
    EXPECT_EQ(Progress(), 0);
}

}
