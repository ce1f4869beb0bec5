/*
 * Checks what the player object does with items, XP and levels in a loaded game, without a server.
 * Tests grant and spend through the player and compare the counts, the level and the log that the
 * fixture builds from the transaction event. Where it matters what was stored and not just held in
 * memory, they restart the game or build another player from the same data. The event and the
 * grant rules are shared by the whole process, so a test that replaces them has to put them back.
 */
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "data/PlayerDataEvents.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "player/GrantRules.h"
#include "rewards/PlayerItemStore.h"
#include "support/Support.h"
#include "tests/data/LoadedGame.h"

using testing::ElementsAre;

namespace {

class UserTest : public testing::Test {
protected:
    // The game is built before this body runs, so the first stock is not in the log. An entry
    // reads "test: soft_currency 1000+5", with the amount before the change first; a negative
    // change brings its own minus sign.
    UserTest() {
        PlayerDataEvents::Transaction = [this](auto& item, auto change, auto before, auto& why) {
            log.push_back(why.EventName + ": " + item + " " + std::to_string(before) + (change < 0 ? "" : "+") +
                          std::to_string(change));
        };
    }
    // The handler holds a pointer to this fixture and must go before the log does. An empty
    // function would throw when called, so one that does nothing takes its place.
    ~UserTest() {
        PlayerDataEvents::Transaction = [](auto&&...) {};
    }
    std::int64_t Count(char const* item) { return game.Player().ItemCount(item); }
    void GiveXp(std::int64_t xp) {
        TransactionData data("match_end_reward", "match");
        game.Player().UnsafeGrant("xp", &data, xp, true);
    }

    LoadedGame game;
    std::vector<std::string> log;
    TransactionData data{"test", "here"};
};

TEST_F(UserTest, ANewPlayerHasTheFirstStockOnceAndKeepsWhatChanges) {
    EXPECT_EQ(Count("soft_currency"), 1000);
    EXPECT_EQ(Count("xp"), 0);
    EXPECT_EQ(game.Player().Level, 1);
    EXPECT_EQ(game.Player().LifelineCount(), 7);
    // Spends down to zero on purpose: after the restart, an empty stock must not be mistaken for a
    // new player's and filled again.
    EXPECT_TRUE(game.Player().Consume("soft_currency", &data, 1000));
    game.Restart();
    EXPECT_EQ(Count("soft_currency"), 0);
    EXPECT_EQ(Count("hard_currency"), 25);
}

TEST_F(UserTest, GrantsAndSpendsAreLoggedAndNeverGoBelowZero) {
    auto& player = game.Player();
    auto const granted = player.UnsafeGrant("soft_currency", &data, 5, true);
    EXPECT_EQ(granted.AllItemsGranted().Amount("soft_currency"), 5);
    // Without transaction data the grant counts but is not logged. That is why the log jumps from
    // 1000+5 to a spend that starts at 1015.
    player.UnsafeGrant("soft_currency", nullptr, 10, true);
    EXPECT_TRUE(player.UnsafeGrant("no such thing", &data, 5, true).IsEmpty());
    EXPECT_TRUE(player.UnsafeGrant("soft_currency", &data, 0, true).IsEmpty());

    EXPECT_TRUE(player.Consume("no such thing", &data, 0));
    EXPECT_FALSE(player.Consume("soft_currency", &data, -1));
    EXPECT_FALSE(player.Consume("soft_currency", &data, 1016));
    // A price is paid whole or not at all. The 10 coins are there but the 26 hard currency are
    // not, so the coins must stay as well.
    EXPECT_FALSE(player.Consume(Model::ItemAmounts({{"soft_currency", 10}, {"hard_currency", 26}}), data));
    EXPECT_TRUE(player.Consume(Model::ItemAmounts({{"soft_currency", 15}, {"hard_currency", 25}}), data));
    EXPECT_EQ(Count("soft_currency"), 1000);
    EXPECT_EQ(Count("hard_currency"), 0);
    // A free item shows in the log as 0+1, with no entry for its use.
    EXPECT_TRUE(player.ConsumeFreeItem("hard_currency", data));
    EXPECT_THAT(log, ElementsAre("test: soft_currency 1000+5", "test: soft_currency 1015-15",
                                 "test: hard_currency 25-25", "test: hard_currency 0+1"));
}

TEST_F(UserTest, SumsStopAtTheEndOfTheRange) {
    auto constexpr most = std::numeric_limits<std::int64_t>::max();
    // Added to the 1000 coins in stock, this would overflow, which is undefined for signed
    // integers. The sum has to stop at the largest value.
    game.Player().UnsafeGrant("soft_currency", &data, most, true);
    EXPECT_EQ(Count("soft_currency"), most);
    // The same item listed twice adds up to 4,000,000,000, more than an int can hold.
    Model::ItemAmounts const price({{"soft_currency", 2'000'000'000}, {"soft_currency", 2'000'000'000}});
    EXPECT_EQ(price.Amount("soft_currency"), std::numeric_limits<int>::max());
}

// The bonus is granted as a second step under the event name with "_bonus" added, so its entry
// starts at 1100, after the 100 have arrived.
TEST_F(UserTest, BonusesOfABoxAreLoggedApart) {
    data.EventName = "gift_box_reward_receive";
    Model::ItemsToGrant const items({{"soft_currency", 100}}, {{.Item = "soft_currency", .Amount = 25}});
    EXPECT_EQ(items.GetTotalAmount("soft_currency"), 125);
    auto const granted = game.Player().Grant(items, data);
    EXPECT_EQ(granted.AllItemsGranted().Amount("soft_currency"), 125);
    EXPECT_THAT(log, ElementsAre("gift_box_reward_receive: soft_currency 1000+100",
                                 "gift_box_reward_receive_bonus: soft_currency 1100+25"));
}

TEST_F(UserTest, AFeatureSaysWhatItsItemsDo) {
    auto const box = Model::Item::Types::GiftBox;
    // A copy of the rule, put back right after the grant and before the checks, since later tests
    // use the same table.
    auto const usual = Model::GrantRules()[box];
    Model::GrantRules()[box].Open = [](Model::User& player, Model::ItemGrant& grant) {
        GrantedRewards opened;
        TransactionData inside("gift_box_reward_receive", grant.Reference);
        player.UnsafeGrant("hard_currency", &inside, grant.Quantity, true);
        // What the rule returns is what the caller gets to see, so the hard currency has to be
        // reported here as well as granted.
        opened.GiftBoxRewards.AddRewards(grant.Reference, {Model::GrantedItems(Model::ItemAmount{"hard_currency", 2})});
        return opened;
    };
    auto const granted = game.Player().UnsafeGrant("gold", &data, 2, true);
    Model::GrantRules()[box] = usual;
    EXPECT_EQ(Count("gold"), 0);
    EXPECT_EQ(Count("hard_currency"), 27);
    EXPECT_EQ(granted.AllItemsGranted().Amount("hard_currency"), 2);
    // The content is logged before the box, because the box is opened within its own grant. Gold
    // stays at 0, as an opened box is not kept.
    EXPECT_THAT(log, ElementsAre("gift_box_reward_receive: hard_currency 25+2", "test: gold 0+2"));
}

TEST_F(UserTest, XpBelowTheFirstRowIsTheFirstLevel) { EXPECT_EQ(LevelStore::GetLevel(-1), 1); }

TEST_F(UserTest, EveryLevelReachedIsRewardedOnce) {
    int const reward = SettingsStore::GetInt("level_up_reward_hard_currency");
    // One XP short of level 4, so levels 2 and 3 are rewarded in a single grant. The next XP
    // brings the third reward, and the one after it stays within level 4 and brings none.
    GiveXp(LevelStore::XpRequired(4) - 1);
    EXPECT_EQ(game.Player().Level, 3);
    EXPECT_EQ(Count("hard_currency"), 25 + 2 * reward);
    GiveXp(1);
    GiveXp(1);
    EXPECT_EQ(Count("hard_currency"), 25 + 3 * reward);
    EXPECT_EQ(UserDataStore::GetInt("highest_level_reward_granted"), 4);
    game.Restart();
    EXPECT_EQ(game.Player().Level, 4);
    EXPECT_FALSE(game.Player().PendingRetroactiveLevels());
}

// What was stored before the load, and the level and the number of unpaid level rewards the load
// must arrive at.
struct CurveCase {
    char const* story;
    bool keepLevel;
    int storedLevel;
    float storedProgress;
    int level;
    int pending;
};

// The player stands at the start of level 5. What was stored tells what the old curve had made of the same XP.
TEST_F(UserTest, ANewLevelCurveTakesNothingAwayAndOwesTheRewards) {
    for (auto const& [story, keepLevel, storedLevel, storedProgress, level, pending] : {
             CurveCase{"gains two levels", false, 3, 0.5f, 5, 2},
             CurveCase{"is held at the old level", true, 3, 0.5f, 3, 0},
             CurveCase{"would lose two levels", false, 7, 0.5f, 7, 0},
             CurveCase{"stays", true, 5, 0.001f, 5, 0},
             CurveCase{"had more levels than there are now", false, 300, 0.5f, LevelStore::MaxLevel(), 0},
         }) {
        SCOPED_TRACE(story);
        // Decides whether a kinder curve may lift the player: with XP for level 5 and a stored
        // level of 3, the result is 5 when off and 3 when on. A stored 7 stays 7, and a stored 300
        // is cut to the highest level there is.
        SettingsStore::SetBool("level_curve.maintain_current_level_if_curve_changed", keepLevel);
        PlayerItemStore::SetQuantity("xp", LevelStore::XpRequired(5));
        UserDataStore::Set("level", storedLevel);
        UserDataStore::Set("xp_percent", storedProgress);
        // Left over from the case before, it would be counted again here.
        UserDataStore::Delete("pending_retroactive_levels");
        // Building a player is what compares the stored level with the curve, so each case makes
        // its own beside the game's.
        Model::User player;
        EXPECT_EQ(player.Level, level);
        EXPECT_EQ(player.PendingRetroactiveLevels().value_or(0), pending);
        // The outcome is stored too, so that the next load starts from it.
        EXPECT_EQ(UserDataStore::GetInt("level"), level);
        if (!pending) continue;
        auto const before = player.ItemCount("hard_currency");
        player.GrantAndClearPendingRetroactiveLevelRewards();
        int const reward = SettingsStore::GetInt("level_up_reward_hard_currency");
        EXPECT_EQ(player.ItemCount("hard_currency"), before + pending * reward);
        // Levels 4 and 5 have just been paid, and a second call must find nothing owed.
        EXPECT_FALSE(player.GrantAndClearPendingRetroactiveLevelRewards());
    }
}

TEST_F(UserTest, ARolledBackPurchaseLeavesMemoryAsItWas) {
    Complaints::Expect("The shop is closed");
    int updates = 0;
    game.Player().OnItemUpdate.AddForGood([&](auto&&...) { ++updates; });
    // Guard catches the exception and reports it, which is the complaint expected above. By then
    // the outer transaction has been destroyed without a commit and is rolled back.
    Guard("a purchase", [&] {
        Com::Tarv::Sqlite::Transaction purchase;
        game.Player().Consume("soft_currency", &data, 600);
        GiveXp(LevelStore::XpRequired(3));
        {
            // Committing the inner transaction makes nothing final while the outer one is open:
            // the gold must vanish with the rest.
            Com::Tarv::Sqlite::Transaction inner;
            game.Player().UnsafeGrant("gold", &data, 1, true);
            inner.Commit();
        }
        throw InvalidOperation("The shop is closed");
    });
    EXPECT_EQ(Count("soft_currency"), 1000);
    EXPECT_EQ(Count("gold"), 0);
    EXPECT_EQ(Count("xp"), 0);
    EXPECT_EQ(game.Player().Level, 1);
    // The level had no record before the purchase, so the record itself must be gone and not
    // merely say 1.
    EXPECT_FALSE(UserDataStore::Exists("level"));

    // The purchase has raised the count as well. From zero, a single update shows that the
    // listener added before the rollback is still attached, and attached once.
    updates = 0;
    GiveXp(1);
    EXPECT_EQ(updates, 1) << "the player's listeners still hear";
}

TEST_F(UserTest, TheNextPlayerOnThisDeviceStartsAnew) {
    GiveXp(5000);
    PlayerDataHelper::Wipe();
    EXPECT_FALSE(Quizora::User);
    // Setting up the services doesn't create a player by itself. After a wipe, LoadAll has to come
    // first.
    PlayerDataHelper::SetupPlayerDataReliantServices();
    EXPECT_FALSE(Quizora::User);
    PlayerDataHelper::LoadAll();
    PlayerDataHelper::SetupPlayerDataReliantServices();
    EXPECT_EQ(game.Player().Level, 1);
    // The first stock again, without the level rewards that 5000 XP had earned.
    EXPECT_EQ(Count("hard_currency"), 25);
}

}
