// Rivalries: what they cost and pay, how the opponent scores, and that each is settled once.
#include "app/RollbackRecovery.h"
#include "data/local/Database.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "events/rivals/PlayerRivalEventProgress.h"
#include "events/rivals/RivalAi.h"
#include "events/rivals/RivalEventHelper.h"
#include "events/rivals/RivalOpponentDataFactory.h"
#include "tests/data/LoadedGame.h"

using namespace RivalEventHelper;
using Outcome = ActiveRivalry::Outcome;

namespace {

// Checks the rules of rivalries on a loaded game with two events, the second beginning the moment
// the first ends. A rivalry goes from bounty selection through Begin, which takes the stake, to a
// running and then a completed state, and Settle pays it and returns to the selection. All tests
// share one progress record, one wallet and a clock moved by Pass, so the order of looking,
// passing time and settling matters.
constexpr char const* twoEvents = R"({"dynamic_event": [
    {"reference": "march", "type": "Rivals", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z",
     "affects_all_campaign_stages": true,
     "rival_event_data": {"matchmaking_end_time": "2027-03-02T18:00:00Z", "match_duration_mins": 180, "bounties": [
         {"bounty_level": 1, "soft_currency_cost": 0.1, "soft_currency_reward_base_value": 0.05, "cost_type": "MultipleOfWalletSize", "target_games": 4},
         {"bounty_level": 2, "soft_currency_cost": 0.2, "cost_type": "MultipleOfWalletSize", "target_games": 8,
          "unscaled_override_reward": {"item": "hard_currency", "base_amount": 3}}]}},
    {"reference": "april", "type": "Rivals", "start_time": "2027-03-03T00:00:00Z", "end_time": "2027-03-05T00:00:00Z",
     "affects_all_campaign_stages": true,
     "rival_event_data": {"matchmaking_end_time": "2027-03-04T18:00:00Z", "match_duration_mins": 180, "bounties": [
         {"bounty_level": 3, "target_games": 4}]}}]})";

struct RivalTest : testing::Test {
    RivalTest() {
        EventService::CheckContentReadinessForEvents();
        // Grants the difference, so the wallet holds exactly 50,000 whatever the loaded game
        // started with. The game member is built before this body runs, although it is declared
        // last.
        game.Player().UnsafeGrant("soft_currency", nullptr, 50'000 - Coins(), true);
    }
    std::int64_t Coins() { return game.Player().ItemCount("soft_currency"); }
    LiveDynamicEvent& Event(char const* reference = "march") { return *EventService::GetDynamicEvent(reference); }
    std::vector<GeneratedBounty> Bounties() { return GetBounties(Event(), game.Player().Level, Coins()); }
    // Fixed form and seed make the opponent's course repeatable, and the 3 hours agree with
    // match_duration_mins in the event data.
    static RivalOpponentData Opponent(DateTime start, std::int64_t target) {
        RivalOpponentData opponent;
        opponent.Name = "Ada";
        opponent.TargetScore = target;
        opponent.RivalryStartTime = start;
        opponent.RivalryEndTime = start + 3h;
        opponent.PlayerWinRateAtRivalryStart = 0.5f;
        opponent.PlayerAvgCorrectQsAtRivalryStart = 8;
        opponent.ScoreDistributionSeed = 7;
        return opponent;
    }
    // Bounties are asked for first, which prices them by the present wallet unless prices already
    // stand. The result is false when no rivalry was begun.
    bool Begin(int bounty = 0, std::int64_t target = 5000) {
        return UpdateStateToActiveRivalry(Event(), game.Player(), Bounties().at(bounty), Opponent(game.now, target),
                                          TeamColor::Blue)
            .has_value();
    }
    // True means that something was paid. A loss gives false as well, although it is counted and
    // the state goes back to the selection.
    bool Settle() { return !GrantRewardIfApplicableAndResetStateToBountySelection(Event(), game.Player()).IsEmpty(); }
    // Events have to be made ready again after a restart before Event can find them.
    void ComeBack() {
        game.Restart();
        EventService::CheckContentReadinessForEvents();
    }

    LoadedGame game{twoEvents};
};

TEST_F(RivalTest, ABountyCostsAtLeastAThousandAndPaysMoreThanTwice) {
    Model::RivalEventBounty bounty{.SoftCurrencyCost = 0.1f,
                                   .SoftCurrencyRewardBaseValue = 0.05f,
                                   .CostType = Model::RivalEventBounty::CostTypes::MultipleOfWalletSize};
    // The numbers fit whole thousands rounded down, a cost of at least 1,000, and a reward of
    // twice the cost plus 0.05 of the wallet. For 199,990 the cost is 19,999, cut to 19,000, and
    // the reward 38,000 + 9,999.5, cut to 47,000.
    for (auto const& [wallet, cost, reward] : std::vector<std::array<int, 3>>{
             {50'000, 5'000, 12'000}, {0, 1'000, 2'000}, {9'999, 1'000, 2'000}, {199'990, 19'000, 47'000}}) {
        EXPECT_EQ(bounty.GetScaledCost(1, wallet).Amount, cost) << wallet;
        EXPECT_EQ(bounty.GetReward(1, wallet).Amount(), reward) << wallet;
    }
    bounty.CostType = Model::RivalEventBounty::CostTypes::MultipleOfHUSCost;
    bounty.SoftCurrencyCost = 50;
    // With this cost type the price rises with the first argument even when the wallet is empty.
    EXPECT_GT(bounty.GetScaledCost(30, 0).Amount, bounty.GetScaledCost(10, 0).Amount);
}

TEST_F(RivalTest, ATiePaysHalfRoundedUp) {
    auto const tie = [](char const* item, int amount) {
        return ProcessRewardBasedOnOutcome({item, amount}, Outcome::Tie).Amount();
    };
    EXPECT_EQ(tie("soft_currency", 12'000), 6'000);
    // Coins are rounded up to whole thousands, so 6,500 becomes 7,000, but the 1.5 of the other
    // currency just becomes 2.
    EXPECT_EQ(tie("soft_currency", 13'000), 7'000);
    EXPECT_EQ(tie("hard_currency", 3), 2);
}

TEST_F(RivalTest, TheOpponentReachesHisTargetAndNeverFallsBack) {
    for (int const target : {0, 50, 300, 5'000, 32'000, 400'000}) {
        for (int const seed : {0, 7, 65'535}) {
            auto opponent = Opponent(game.now, target);
            opponent.ScoreDistributionSeed = seed;
            std::int64_t before = 0;
            // 37 looks, from the start to the very end of the 3 hours, each of which must show at
            // least the score before it.
            for (TimeSpan passed{}; passed <= 3h; passed += 5min) {
                auto const now = Game::RivalAi::GetUpdatedProgress(game.now + passed, opponent);
                EXPECT_GE(now.CurrentScore, before);
                before = now.CurrentScore;
            }
            // The end has to hit the target exactly, except that a target as small as 50 yields no
            // points at all.
            EXPECT_EQ(before, target == 50 ? 0 : target) << "seed " << seed;
            // The score follows from the time passed in: asked for the start again, it is 0 even
            // after the end has been computed.
            EXPECT_EQ(Game::RivalAi::GetUpdatedProgress(game.now, opponent).CurrentScore, 0);
        }
    }
}

TEST_F(RivalTest, AnOpponentIsNearThePlayerAndHarderAfterAWin) {
    // The level is drawn at random, hence many draws. Next to a player of level 1 it must not fall
    // to 0.
    for (int i = 0; i < 50; ++i) {
        int const level = RivalOpponentDataFactory::GenerateFakeLevel(1);
        EXPECT_GE(level, 1);
        EXPECT_LE(level, 2);
    }
    // Single targets vary by chance, so averages over 200 of them are compared.
    auto const mean = [](Game::RivalAi::PlayerForm player, bool bet) {
        std::int64_t sum = 0;
        for (int i = 0; i < 200; ++i) sum += Game::RivalAi::GenerateTargetScore(6, player, bet);
        return sum / 200;
    };
    for (bool const bet : {false, true}) {
        // The two forms differ in their second number alone, and the larger one must bring a
        // higher target.
        EXPECT_GT(mean({20, 4, 8, 0.6f}, bet), mean({20, 0, 8, 0.6f}, bet));
        EXPECT_GT(mean({20, 0, 8, 0.6f}, bet), 0);
        EXPECT_EQ(mean({20, 0, 8, 0}, bet), 0);
    }
}

TEST_F(RivalTest, ARivalryIsPaidForAtItsStartAndSettledOnce) {
    ASSERT_TRUE(Begin());
    EXPECT_EQ(Coins(), 45'000);
    EXPECT_FALSE(Begin()) << "one at a time";
    // A tenth of the remaining 45,000 would be 4,500, cut to 4,000. The 5,000 shows that the
    // prices offered before are kept while the rivalry runs.
    EXPECT_EQ(Bounties()[0].Cost.Amount, 5'000) << "prices stay";
    EXPECT_FALSE(Settle()) << "it still runs";

    game.Pass(1h);
    RecordPlayerScore(Event(), 4'000);
    ComeBack();
    // Scores add up across the restart, 4,000 + 2,000 = 6,000, so the first part must have been
    // stored.
    RecordPlayerScore(Event(), 2'000);
    game.Pass(2h);
    // Exactly 3 hours have passed, and the end itself already counts as too late.
    RecordPlayerScore(Event(), 9'000);
    ASSERT_EQ(GetState(Event()), State::CompletedRivalry);
    EXPECT_EQ(GetActiveRivalry(Event())->PlayerScore, 6'000) << "what came too late does not count";
    EXPECT_EQ(GetActiveRivalry(Event())->Opponent.CurrentScore, 5'000);

    EXPECT_TRUE(Settle());
    EXPECT_FALSE(Settle());
    // 45,000 + 12,000: the reward includes the stake, which is not returned on top of it.
    EXPECT_EQ(Coins(), 57'000);
    EXPECT_EQ(GetPlayerWinDelta(Event()), 1);
    ComeBack();
    EXPECT_EQ(GetState(Event()), State::BountySelect);
    // From 57,000 coins the cost is 5,700, cut to 5,000, and the reward 10,000 + 2,850, cut to
    // 12,000, the same as before by rounding.
    EXPECT_EQ(Bounties()[0].Reward.Amount(), 12'000) << "priced anew";
}

TEST_F(RivalTest, ALossPaysNothingAndATieHalf) {
    ASSERT_TRUE(Begin());
    game.Pass(3h);
    EXPECT_FALSE(Settle());
    EXPECT_EQ(Coins(), 45'000);
    EXPECT_EQ(GetPlayerWinDelta(Event()), -1);

    auto const gems = game.Player().ItemCount("hard_currency");
    // Target 0 against a player without points is a tie. The second bounty pays 3 of the hard
    // currency, of which half rounded up is 2, and a tie leaves the win delta where the loss put
    // it.
    ASSERT_TRUE(Begin(1, 0));
    game.Pass(3h);
    EXPECT_TRUE(Settle());
    EXPECT_EQ(game.Player().ItemCount("hard_currency"), gems + 2);
    EXPECT_EQ(GetPlayerWinDelta(Event()), -1);
}

TEST_F(RivalTest, NothingBeginsWithoutTheStakeOrTheEvent) {
    // Called for its effect: it fixes the cost at 5,000 while the wallet is full. Priced at 1,000
    // coins, the bounty would cost 1,000 and Begin could pay it.
    Bounties();
    game.Player().Consume("soft_currency", nullptr, 49'000);
    EXPECT_FALSE(Begin());
    EXPECT_EQ(Coins(), 1'000);
    EXPECT_EQ(GetState(Event()), State::BountySelect);

    game.Player().UnsafeGrant("soft_currency", nullptr, 49'000, true);
    // Matchmaking closes 42 hours into the event, so this first call must leave the event active.
    EndEventOnceMatchmakingIsOver(Event());
    EXPECT_TRUE(Event().IsActive());
    game.Pass(31h);
    EndEventOnceMatchmakingIsOver(Event());
    EXPECT_FALSE(Event().IsActive());
    EXPECT_FALSE(Begin());
    EXPECT_EQ(Coins(), 50'000);
}

TEST_F(RivalTest, AnAbortedSettlementCanBeRepeated) {
    ASSERT_TRUE(Begin(0, 0));
    RecordPlayerScore(Event(), 10);
    game.Pass(3h);
    {
        // Goes out of scope without a commit, which rolls back the payment and the reset made
        // inside it.
        Com::Tarv::Sqlite::Transaction aborted;
        EXPECT_TRUE(Settle());
    }
    Com::Tarv::Sqlite::Database::Flush();
    // The tables are back at the running bet, but objects in memory may still show the settlement;
    // recovery brings them in line before the events are made ready again.
    RollbackRecovery::Run();
    EventService::CheckContentReadinessForEvents();
    EXPECT_EQ(Coins(), 45'000);
    EXPECT_TRUE(Settle());
    // 1 and not 2: the win counted in the aborted attempt has gone with it.
    EXPECT_EQ(GetPlayerWinDelta(Event()), 1);
}

TEST_F(RivalTest, WhoComesBackAfterTheEventIsPaidBeforeTheNextOneBegins) {
    ASSERT_TRUE(Begin(0, 0));
    RecordPlayerScore(Event(), 10);
    EXPECT_FALSE(SettleOnceEventIsOver(game.Player())) << "the event still runs";
    game.Pass(24h * 2);
    ComeBack();
    // The record still holds the rivalry of the first event, yet the second one must not take it
    // for its own.
    EXPECT_EQ(GetState(Event("april")), State::BountySelect);
    auto const settled = SettleOnceEventIsOver(game.Player());
    ASSERT_TRUE(settled);
    EXPECT_EQ(settled->Rivalry.GetOutcome(), Outcome::PlayerWon);
    EXPECT_EQ(Coins(), 57'000);
    EXPECT_FALSE(SettleOnceEventIsOver(game.Player()));
    EXPECT_EQ(GetBounties(Event("april"), 1, Coins()).at(0).BountyLevel, 3);
    // The win belongs to the event it was won in and does not carry over.
    EXPECT_EQ(GetPlayerWinDelta(Event("april")), 0);
}

TEST_F(RivalTest, AClockThatIsSetBackDoesNotTakeTheOpponentsCoinsAway) {
    ASSERT_TRUE(Begin());
    RecordPlayerScore(Event(), 100);
    game.Pass(3h);
    ASSERT_EQ(GetState(Event()), State::CompletedRivalry);
    game.Pass(-3h);
    // Computed from the time alone the opponent would be back at 0, and 100 points would lead. The
    // score reached once has to stand.
    EXPECT_EQ(GetActiveRivalry(Event())->Opponent.CurrentScore, 5'000);
    EXPECT_FALSE(Settle());
    EXPECT_EQ(Coins(), 45'000);
}

TEST_F(RivalTest, WhatAClockThatRanAheadHasEndedGoesOnAlsoAfterALookAtTheNextEvent) {
    // The second round also asks for the next event's bounties, which must not wipe out the
    // rivalry that the clock will bring back.
    for (bool const looks : {false, true}) {
        ASSERT_TRUE(Begin());
        RecordPlayerScore(Event(), 100);
        game.Pass(48h);
        // Unlike Settle this reports a loss too, here 100 points against 5,000.
        EXPECT_TRUE(SettleOnceEventIsOver(game.Player()));
        if (looks) GetBounties(Event("april"), 1, Coins());
        game.Pass(-48h);
        EXPECT_FALSE(SettleOnceEventIsOver(game.Player()));
        // With the clock put right the event is no longer over, so the rivalry goes on with its
        // score as if it had not been settled.
        ASSERT_EQ(GetState(Event()), State::ActiveRivalry);
        EXPECT_EQ(GetActiveRivalry(Event())->PlayerScore, 100);
        game.Pass(3h);
        EXPECT_FALSE(Settle()) << "the opponent has won by now";
        EXPECT_FALSE(SettleOnceEventIsOver(game.Player()));
        EXPECT_EQ(GetState(Event()), State::BountySelect) << "it is over for good";
    }
}

TEST_F(RivalTest, ARivalryWhoseBountyIsGoneIsForgotten) {
    ASSERT_TRUE(Begin());
    // No bounty in the event has level 99, so the rivalry cannot be resolved. It must then count
    // as none, or the player could begin no other.
    Model::PlayerRivalEventProgress::Instance()->CurrentBountyLevel = 99;
    EXPECT_FALSE(GetActiveRivalry(Event()));
    EXPECT_EQ(GetState(Event()), State::BountySelect);
    EXPECT_TRUE(Begin());
}

}
