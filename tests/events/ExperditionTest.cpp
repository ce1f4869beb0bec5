// Experts on missions: tickets send them, gems hurry them, and each mission pays once.
#include "events/EndedEventRewards.h"
#include "events/EventKinds.h"
#include "events/EventService.h"
#include "events/experditions/ExperditionLogicInstance.h"
#include "events/experditions/ExperditionMissionFactory.h"
#include "events/experditions/ExperditionsMissionAssigner.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/stages/records/Stage.h"
#include "tests/data/LoadedGame.h"

#include <gmock/gmock.h>

using namespace std::chrono_literals;

namespace {

// Three short missions for one expert and a long one for two, over three days. On the last one matches are cheap.
constexpr char const* journey = R"({
    "dynamic_event": [{"reference": "cheap", "type": "DiscountDays", "affects_all_campaign_stages": true,
        "start_time": "2027-03-03T00:00:00Z", "end_time": "2027-03-04T00:00:00Z",
        "discount_days_stage_cost": [{"stage_reference": [{"specific_stage": "stage_01"}], "percentage_discount_amount": 0.5}]}],
    "collection_event": [{"reference": "trek", "type": "Experdition", "collection_point": "treasure_point",
        "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T20:00:00Z", "affects_all_campaign_stages": true}],
    "experdition": [{"reference": "set", "num_missions": 4, "mission_pool_reference": "pool"}],
    "experdition_event": [{"reference": "trek", "collection_event": "trek", "experdition_data": "set"}],
    "experdition_mission": [
        {"reference": "short", "mission_pool_reference": "pool", "rarity": "None", "mission_categories_pool_reference": "easy",
         "min_constraint": 3, "max_constraint": 3, "weight": 1, "minutes_sped_up_per_hard_currency_cost": 30},
        {"reference": "long", "mission_pool_reference": "pool", "rarity": "None", "mission_categories_pool_reference": "hard", "min_constraint": 1,
         "max_constraint": 1, "weight": 1}],
    "experdition_mission_category": [
        {"reference": "easy", "mission_categories_pool_reference": "easy", "subject": "Science", "experdition_mission_reward_pool_reference": "gems",
         "duration_minutes": 60, "num_experts_required": 1, "ticket_cost": 5, "weight": 1},
        {"reference": "hard", "mission_categories_pool_reference": "hard", "subject": "Science", "experdition_mission_reward_pool_reference": "coins",
         "duration_minutes": 2880, "num_experts_required": 2, "ticket_cost": 5, "weight": 1}],
    "experdition_mission_reward": [{"reference": "gems", "experdition_mission_reward_pool_reference": "gems",
        "non_scaled_reward": {"item": "hard_currency", "base_amount": 7}, "weight": 1},
        {"reference": "coins", "experdition_mission_reward_pool_reference": "coins",
        "soft_currency_reward_as_multiple_of_h_u_s_cost": 4, "weight": 1}]})";

// Shared start of the tests below: a loaded game, up to two experts the player owns, and 12
// tickets. The helpers ask for the event and the missions anew on each call, so what a test sees
// after a restart comes from what was kept, not from an object still held.
struct ExperditionTest : testing::Test {
    using Experts = ExperditionLogicInstance::Experts;

    // Runs after both members exist, so the game is loaded before anything is granted. The tests
    // count on exactly 12 tickets. With a ticket cost of 5 that pays for two missions and leaves
    // 2.
    ExperditionTest() {
        TransactionData data("test");
        // Limited-time experts are left out, and the size check stops at two, which is as many as
        // the long mission needs.
        for (auto const& expert : ExpertStore::All([](auto const& one) { return !one.IsLimitedTimeExpert(); }))
            if (experts.size() < 2) {
                game.Player().UnsafeGrant(expert->Reference, &data, 1, true);
                // An expert joins the list only when the grant has left a player record. IsAway
                // dereferences that record without a check.
                if (PlayerExpertStore::Get(expert->Reference)) experts.push_back(expert);
            }
        Event()->GrantPoints(12);
    }
    static std::shared_ptr<LiveCollectionEvent> Event() { return EventService::GetCollectionEvent("trek"); }
    // Builds a new instance on each call. Two calls in a row therefore agree only through the
    // stored missions. If no instance can be made, value() throws and the test ends there.
    ExperditionLogicInstance Trek() {
        return ExperditionLogicInstance::CreateLogicInstanceForExperditionEvent(Event(), game.Player()).value();
    }
    // The first mission that takes so many experts.
    std::string Mission(int size, int skipped = 0) {
        // The size is compared first, so skipped counts down only on missions of the wanted size.
        // Mission(1, 1) passes the first one-expert mission while skipped goes from 1 to 0, and
        // returns the second.
        for (auto const& mission : Trek().GetMissions())
            if (mission.NumExpertSlots == size && skipped-- == 0) return mission.PlayerMissionReference;
        // An empty name means that no such mission is on the list. The test of the time limit
        // relies on this.
        return {};
    }
    // Moves the game's clock and then sets the server's time to match. A test that calls game.Pass
    // directly moves the first without the second. The span may be negative, to turn both back.
    void Pass(TimeSpan span) {
        game.Pass(span);
        QzoSystemTime::SetServerTime(game.now);
    }
    std::int64_t Gems() { return game.Player().ItemCount("hard_currency"); }
    // at() throws when the constructor found fewer experts than the index needs, instead of
    // reading past the end.
    bool IsAway(int index) { return PlayerExpertStore::Get(experts.at(index)->Reference)->IsOnMission(); }

    // Declared before the experts, so it is loaded first and torn down last.
    LoadedGame game{journey};
    Experts experts;
};

TEST_F(ExperditionTest, AMissionTakesTicketsAndExpertsAndPaysOnceAlsoAfterARestart) {
    EXPECT_FALSE(ExperditionLogicInstance::HasClaimableMission(*Event()));
    EXPECT_FALSE(EventPlayerExperditionStore::GetSavedExperdition()) << "A question drew missions";
    // Building the instance is what draws the missions: none were saved a line earlier, and now
    // there are the four that num_missions asks for.
    ASSERT_EQ(Trek().GetMissions().size(), 4u);
    // Two different missions for one expert. The second is needed to send the same expert out
    // again while the first is still unclaimed.
    std::string const mission = Mission(1), other = Mission(1, 1);
    EXPECT_FALSE(Trek().CanStartMission(mission, experts)); // one too many
    ASSERT_TRUE(Trek().StartMissionAndConsumeTickets(mission, {experts[0]}, QzoSystemTime::Now()));
    // 12 tickets less the ticket cost of 5.
    EXPECT_EQ(Trek().GetAvailableTickets(), 7);
    EXPECT_TRUE(IsAway(0));
    // The 7 tickets left would pay for it, so the refusal comes from the expert, who is still
    // away.
    EXPECT_FALSE(Trek().CanStartMission(other, {experts[0]}));

    game.Restart();
    // One minute more than the 60 the mission lasts.
    Pass(61min);
    EXPECT_TRUE(Event()->HasClaimableReward(game.Player()));
    // He is back, and leaves again before the first mission is claimed.
    ASSERT_TRUE(Trek().StartMissionAndConsumeTickets(other, {experts[0]}, QzoSystemTime::Now()));
    // Read just before the claim, so that the difference is the reward of this one mission.
    auto const gems = Gems();
    EXPECT_TRUE(Trek().ClaimMissionAndGrantRewards(mission));
    EXPECT_EQ(Gems(), gems + 7);
    // The same expert is on the second mission by now. A claim that freed experts by name alone
    // would bring them home too early.
    EXPECT_TRUE(IsAway(0)) << "Claiming one mission called him back from another";
    // The second claim is refused with a complaint, so the expectation has to be set before the
    // call.
    Complaints::Expect("it is not claimable");
    EXPECT_FALSE(Trek().ClaimMissionAndGrantRewards(mission));
    // The restart shows that the payment and the removal of the mission were both stored, and not
    // just held in memory.
    game.Restart();
    EXPECT_EQ(Gems(), gems + 7);
    // The claimed mission is gone and no new one took its place. The other three stay, among them
    // the one still under way.
    EXPECT_EQ(Trek().GetMissions().size(), 3u);
}

// The coins are a multiple of a cost, and the discount day changes costs while the experts are
// away. The amount shown at the start must hold until the claim.
TEST_F(ExperditionTest, AMissionPaysTheCoinsThatItShowedWhenTheExpertsSetOut) {
    std::string const mission = Mission(2);
    // Looks the mission up in a fresh list each time. The result of find is dereferenced
    // unchecked, so the mission has to be on the list at each call, also when it is finished and
    // not yet claimed.
    auto const shown = [&] {
        auto const all = Trek().GetMissions();
        return std::ranges::find(all, mission, &ExperditionMissionViewData::PlayerMissionReference)->Reward.Amount();
    };
    // Taken before the start, at the full stage cost.
    int const promised = shown();
    ASSERT_TRUE(Trek().StartMissionAndConsumeTickets(mission, experts, QzoSystemTime::Now(), true));
    game.Restart();
    // The mission lasts 2880 minutes, which is 48 hours, so it is finished. The discount begins 48
    // hours after the event does, so 49 hours also reach the cheap day, where an amount worked out
    // anew could be lower.
    Pass(49h);
    EXPECT_EQ(shown(), promised);
    auto const coins = game.Player().ItemCount("soft_currency");
    EXPECT_TRUE(Trek().ClaimMissionAndGrantRewards(mission));
    // The list and the payment are checked apart, since showing the right amount does not prove
    // that it is also the one granted.
    EXPECT_EQ(game.Player().ItemCount("soft_currency"), coins + promised);
}

TEST_F(ExperditionTest, GemsHurryAMissionAndAreNotTakenForNothing) {
    std::string const mission = Mission(1);
    ASSERT_TRUE(Trek().StartMissionAndConsumeTickets(mission, {experts[0]}, QzoSystemTime::Now()));
    Pass(25min);
    // A part of a gem's worth costs a whole gem: 35 / 30 is a little over 1 and becomes 2.
    EXPECT_EQ(Trek().HardCurrencyCostToSpeedUpMission(mission), 2); // 35 minutes at 30 a gem
    auto const gems = Gems();
    TransactionData data("test");
    // Takes all the gems away, so that the next call fails for want of them and for no other
    // reason.
    game.Player().Consume("hard_currency", &data, gems);
    EXPECT_FALSE(Trek().CompleteMissionAndConsumeHardCurrency(mission, 2));
    // A failed purchase must leave the mission running.
    EXPECT_TRUE(IsAway(0));
    game.Player().UnsafeGrant("hard_currency", &data, 10, true);
    EXPECT_TRUE(Trek().CompleteMissionAndConsumeHardCurrency(mission, 2));
    // Succeeds again because the mission is already complete, but must not charge again.
    EXPECT_TRUE(Trek().CompleteMissionAndConsumeHardCurrency(mission, 2)); // a second tap
    // 10 gems less 2, taken once. It also shows that hurrying does not pay the reward: with its 7
    // gems there would be 15.
    EXPECT_EQ(Gems(), 8);
    EXPECT_FALSE(IsAway(0));
    // The hurried mission still waits for its claim, like one that ran its full time.
    EXPECT_TRUE(Trek().AnyClaimableMissions());
}

TEST_F(ExperditionTest, WhatCanNotEndInTimeLeavesTheListByTheServersClockOnly) {
    EXPECT_FALSE(Mission(2).empty());
    // The event ends at 20:00 on 3 March, so a mission of 48 hours has to set out by 20:00 on 1
    // March. After these 13 hours that moment is past, while a mission of one hour still fits.
    Pass(13h);
    EXPECT_TRUE(Mission(2).empty());
    EXPECT_FALSE(Mission(1).empty());
    // From here on there is just the device's clock, which can be wrong. Missions must not be
    // dropped on its word.
    QzoSystemTime::RemoveServerTime();
    // Calls game.Pass and not the helper, which would set the server's time again.
    game.Pass(24h * 30);
    EXPECT_FALSE(Trek().GetMissions().empty());
}

TEST_F(ExperditionTest, AMissionThatCanNotEndInTimeAnyMoreTakesNoTickets) {
    // The name is kept from when the mission could still be started, like a choice on an open
    // page.
    std::string const mission = Mission(2);
    Trek();
    Pass(13h); // the player still chooses
    // The start has to check the time itself, because the mission was on offer when it was chosen.
    EXPECT_FALSE(Trek().StartMissionAndConsumeTickets(mission, experts, QzoSystemTime::Now()));
    // Still the 12 from the constructor: the refusal comes before anything is taken.
    EXPECT_EQ(Trek().GetAvailableTickets(), 12);
    EXPECT_FALSE(IsAway(0));
}

TEST_F(ExperditionTest, WhoSetOutByAClockThatRanAheadIsHomeInTime) {
    std::string const mission = Mission(1);
    // Without the server's time the start is taken from a clock that runs 30 hours ahead.
    QzoSystemTime::RemoveServerTime();
    game.Pass(30h);
    ASSERT_TRUE(Trek().StartMissionAndConsumeTickets(mission, {experts[0]}, QzoSystemTime::Now()));
    // Brings back the server's time and the right hour. The start given above now lies 30 hours in
    // the future, and taken at its word the mission would end in 31 hours.
    Pass(-30h);
    game.Restart();
    Trek();
    // Too early a return would be as wrong as too late a one: the full hour still has to pass.
    EXPECT_FALSE(Trek().AnyClaimableMissions());
    EXPECT_TRUE(IsAway(0));
    // Counted from the corrected time, 61 minutes are enough for the mission of 60.
    Pass(61min);
    EXPECT_TRUE(Trek().AnyClaimableMissions());
    EXPECT_FALSE(IsAway(0));
}

TEST_F(ExperditionTest, WhatIsFinishedIsPaidOnceTheEventIsOver) {
    ASSERT_TRUE(Trek().StartMissionAndConsumeTickets(Mission(1), {experts[0]}, QzoSystemTime::Now()));
    auto const gems = Gems();
    // Goes to one hour before the end. The mission finished long ago, but its reward is not paid
    // out this way while the event runs.
    Pass(Event()->EndTime() - QzoSystemTime::Now() - 1h);
    EXPECT_TRUE(EndedEventRewards::Claim(game.Player()).Events.empty()) << "it still runs";
    // Now it is one hour after the end.
    Pass(2h);
    EXPECT_EQ(EndedEventRewards::Claim(game.Player()).Events.size(), 1u);
    EXPECT_EQ(Gems(), gems + 7);
    // The payment after the end also has to free the expert, since nobody claims the mission by
    // hand any more.
    EXPECT_FALSE(IsAway(0));
    // What was paid has to be stored, or each new start of the game would pay it again.
    game.Restart();
    EXPECT_TRUE(EndedEventRewards::Claim(game.Player()).Events.empty());
    EXPECT_EQ(Gems(), gems + 7);
}

// The shortest mission takes an hour.
TEST_F(ExperditionTest, TicketsCountAsLongAsSomebodyCanStillSetOut) {
    auto const& stage = *StageStore::Get("stage_01");
    // The player is shown the last moment at which the shortest mission, of 60 minutes, can still
    // be finished in time. With an end at 20:00 that is 19:00.
    EXPECT_EQ(Event()->UserFacingEndTime(), Event()->EndTime() - 1h);
    EXPECT_FALSE(EventPlayerExperditionStore::GetSavedExperdition()) << "A question drew missions";
    EXPECT_TRUE(Event()->AppliesToStage(stage));

    // Half an hour before the end lies between the two: after the shown end, before the real one.
    Pass(Event()->EndTime() - QzoSystemTime::Now() - 30min);
    EXPECT_FALSE(Event()->AppliesToStage(stage));
    EXPECT_TRUE(EventService::GetAllActiveCampaignCollectionEvents().empty()) << "no box needs tickets";
    EXPECT_EQ(Event()->EventInfoAction(), ActionButtonActions::None);
    EXPECT_TRUE(Event()->IsActive()) << "who is away can still be claimed";

    // So the player has nothing more to do there, but only by this clock.
    Trek().EndExperdition();
    EXPECT_FALSE(Event()->IsActive());
    // The player's early end is tied to the time at which it was made. When the clock goes back by
    // a day, the event is open again.
    Pass(-24h);
    EXPECT_TRUE(Event()->IsActive());
}

TEST_F(ExperditionTest, TheCommonestWhoAreGoodEnoughAreProposed) {
    // The mission and the category are passed separately, so the test can pair a mission with a
    // category that its own pool does not hold.
    auto const row = [](char const* reference) { return ExperditionMissionCategoryStore::Get(reference); };
    auto const mission = ExperditionMissionStore::Get("long");
    EXPECT_EQ(ExperditionsMissionAssigner::AssignExperts(*mission, *row("hard"), experts).size(), 2u);
    // One place for two suitable experts. The one named in the last argument gets it, though the
    // other comes first in the list.
    EXPECT_EQ(ExperditionsMissionAssigner::AssignExperts(*mission, *row("easy"), experts, {experts[1]}),
              Experts{experts[1]});
}

// One expert has the stars and another the rarity. With two places they meet both demands
// together, and with one place nobody does.
TEST_F(ExperditionTest, WhereNobodyIsBothWiseAndRareTwoGoTogether) {
    auto const stars = [](auto const& expert) {
        return PlayerExpertStore::Get(expert->Reference)->GetSubjectStat(Model::Question::SubjectType::Science);
    };
    auto const rarity = [](auto const& expert) { return ItemStore::Get(expert->Reference)->Rarity; };
    TransactionData data("test");
    auto const all = ExpertStore::All([](auto const& one) { return !one.IsLimitedTimeExpert(); });
    // All are granted because stars reads the player's own record and dereferences it unchecked.
    for (auto const& expert : all) game.Player().UnsafeGrant(expert->Reference, &data, 1, true);
    // The pair compares rarity first, negated so that the commonest wins, and stars second. The
    // result is the one with the most stars among the commonest.
    auto const wise = std::ranges::max_element(
        all, {}, [&](auto const& expert) { return std::pair(-static_cast<int>(rarity(expert)), stars(expert)); });
    // Somebody rarer but with fewer stars, so that neither of the two could replace the other.
    auto const rare = std::ranges::find_if(
        all, [&](auto const& expert) { return rarity(expert) > rarity(*wise) && stars(expert) < stars(*wise); });
    // Guards the dereferences below. If the experts in the data ever change so that no such pair
    // exists, the test stops here.
    ASSERT_NE(rare, all.end());

    // Copies, so that the changes below do not touch the rows in the stores.
    auto mission = *ExperditionMissionStore::Get("long");
    auto category = *ExperditionMissionCategoryStore::Get("hard");
    // The cast relies on both rarity types using the same numbers. The demand is set to just what
    // the rarer expert has, and the stars to just what the wiser one has.
    mission.Rarity = static_cast<Model::ExperditionMission::Rarities>(rarity(*rare));
    category.StarRating = stars(*wise);
    // The order counts: they go in as rare, wise and must come out as wise, rare.
    EXPECT_EQ(ExperditionsMissionAssigner::AssignExperts(mission, category, {*rare, *wise}), (Experts{*wise, *rare}));
    category.NumExpertsRequired = 1;
    // With nobody who meets both demands the proposal is empty, not the nearest fit.
    EXPECT_EQ(ExperditionsMissionAssigner::AssignExperts(mission, category, {*rare, *wise}), Experts());
}

}
