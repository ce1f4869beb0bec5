// Collection and flash events, from the points of a match to the player's next tier.
#include "data/settings/ABTests.h"
#include "events/EndedEventRewards.h"
#include "events/EventService.h"
#include "events/collection/PlayerCollectionEventSegmentation.h"
#include "events/collection/PlayerCollectionEventSegmentationUpdater.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "events/flash/DiscountDaysEventService.h"
#include "events/flash/FlashEventGameRewardService.h"
#include "events/flash/StageViewDynamicEventRibbonAndDiscountData.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "lobby/stages/records/Stage.h"
#include "match/Match.h"
#include "match/ModeFactory.h"
#include "match/PvPMode.h"
#include "match/results/ResultsData.h"
#include "player/GrantRules.h"
#include "tests/data/LoadedGame.h"

using namespace std::chrono_literals;

namespace {

// Week n runs from the n-th day of March for some hours. The last one offers only the tiers 0 and 5.
std::string Weeks(std::string const& more = "") {
    // The text in `more` is pasted in behind reward_segments, so it has to bring its own leading
    // comma. Doubled braces come out of Format as single ones.
    std::string events;
    for (int week = 1; week <= 7; ++week)
        events +=
            Format(R"({0}{{"reference": "week{1}", "type": "BasicCollection", "collection_point": "treasure_point",
            "start_time": "2027-03-0{1}T00:00:00Z", "end_time": "2027-03-0{1}T20:00:00Z", "affects_all_campaign_stages": true,
            "question_tier_points": [10, 20, 40], "reward_segments": ["low", {2} "top"] {3}})",
                   {week > 1 ? "," : "", week, week < 7 ? R"("middle", "off",)" : "", more});
    // Builds one tier of players. More than 500 points in an event are a success, fewer than 200 a
    // failure, and the tier number doubles as the priority. The path has an empty first step, then
    // 20 gems at 100 points, which may grow when the path repeats, and one powerup_crowd at 250.
    // The flag exists for tier 3, which is in the data but disabled.
    auto const segment = [](char const* reference, int tier, bool enabled) {
        return Format(
            R"({{"reference": "{0}", "tier_number": {1}, "enabled": {2}, "segment": {{"enabled": true, "priority": {1}}},
            "num_collection_points_for_success": 500, "num_collection_points_for_failure": 200, "collection_reward_tiers": [{{}},
            {{"base_points": 100, "reward": {{"item": "hard_currency", "base_amount": 20}}, "allow_reward_scaling": true}},
            {{"base_points": 250, "reward": {{"item": "powerup_crowd", "base_amount": 1}}}}]}})",
            {reference, tier, enabled ? "true" : "false"});
    };
    return R"({"collection_event": [)" + events + R"(], "collection_event_reward_segment": [)" +
           segment("low", 0, true) + "," + segment("middle", 2, true) + "," + segment("off", 3, false) + "," +
           segment("top", 5, true) + "]}";
}

// Looked up anew on each call, so after the clock has moved it gives the event of the new date. It
// needs an active event, because at(0) does not tolerate an empty list.
std::shared_ptr<LiveCollectionEvent> Running() { return EventService::GetActiveCollectionEvents().at(0); }

void EnterLobby() {
    // The result of an ended event moves the tier or its streak here, not when the points are
    // granted. Tests therefore call this once during an event and again after the clock has left
    // it.
    PlayerCollectionEventSegmentationUpdater::UpdatePlayerCollectionEventSegmentations(EventService::GetActiveEvents());
}

auto Tier() {
    // Empty when no tier was assigned, as with the event that has no path further down; the other
    // tests dereference it right after EnterLobby.
    return PlayerCollectionEventSegmentationStore::GetPlayerSegmentationForType(
        LiveCollectionEvent::Types::BasicCollection);
}

// So many right answers against an opponent who never misses; `meanwhile` happens before the wrong one.
ResultsData Play(int right, Callback const& meanwhile = {}) {
    Game::MatchOrder order{.Stage = StageStore::Get("stage_01"), .Source = "test"};
    // Question indices start at 0, so 14 is the fifteenth question. With fewer than 15 right
    // answers the player is the first to go out, and with 15 the player wins.
    order.OverrideAILosingQuestionIndex = 14;
    Game::Match match(Game::ModeFactory::GetPvPMode(*Quizora::User, order, 20));
    while (match.NextQuestion()) {
        auto const& question = match.Question();
        // Runs when the index equals `right`, so Play(7) runs it before the eighth question is
        // answered, and Play(15) does not run it, having no wrong answer.
        if (question.Index == right) SafeInvoke(meanwhile);
        match.Answer(question.Index < right ? question.CorrectAnswerIndex()
                                            : question.GetWrongAnswerQuestionIndices().front());
        // A wrong answer has to end the match, so whatever could rescue the player is turned down
        // before the question is completed.
        match.DeclineLifelines();
        match.CompleteQuestion();
    }
    match.TransitionToResults();
    // Returned by value, because the match that holds the results ends with this function.
    return *match.Results();
}

TEST(CollectionEventTest, AMatchBringsThePointsOfItsRungsAlsoWhenTheEventEndsInIt) {
    LoadedGame game(Weeks());
    // Kept from before the match: the day starts at noon, nine hours more pass the end at 20:00,
    // and Running would no longer find the event.
    auto const event = Running();
    EXPECT_EQ(Play(0).CollectionEventPoints.at("week1"), 0);
    // The first five questions complete the rung worth 10. The next rung is worth 20 for five
    // questions, so 4 each, and two of them were right: 10 + 2 * 4 = 18. Going over the end of the
    // event costs nothing here.
    EXPECT_EQ(Play(7, [&] { game.Pass(9h); }).CollectionEventPoints.at("week1"), 10 + 2 * 4);
    EXPECT_EQ(event->Progress()->UnAppliedProgress(), 18);
    // Both matches count, the one without points and the one that outlasted the event.
    EXPECT_EQ(event->Progress()->RewardedAdOfferGamesPlayed, 2);
}

TEST(CollectionEventTest, AMarketThatClosesInMidMatchPromisesNoPoints) {
    LoadedGame game(
        R"({"collection_event": [{"reference": "market", "type": "Shop", "collection_point": "shop_event_item",
        "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-01T20:00:00Z", "affects_all_campaign_stages": true,
        "question_tier_points": [10, 20, 40]}]})");
    EXPECT_GT(Play(7).CollectionEventPoints.at("market"), 0);
    // Unlike the collection event above, a shop that closed during the match is missing from the
    // results altogether; an entry of 0 would not pass. The match before it shows that the same
    // answers bring points while the shop is open.
    EXPECT_FALSE(Play(7, [&] { game.Pass(9h); }).CollectionEventPoints.contains("market"));
}

TEST(CollectionEventTest, EachTierPaysOnceAndARepeatingPathCarriesTheRestOver) {
    LoadedGame game(Weeks(R"(, "is_repeatable": true, "max_replay": 1)"));
    auto const gems = game.Player().ItemCount("hard_currency"), crowds = game.Player().ItemCount("powerup_crowd");
    // 120 points pass the tier at 100 but not the one at 250. The restart then checks that the
    // claim was saved: applying again adds nothing.
    Running()->GrantPoints(120);
    EXPECT_TRUE(Running()->HasClaimableReward(game.Player()));
    Running()->ApplyPointsForCycle(game.Player());
    game.Restart();
    EXPECT_EQ(Running()->ApplyPointsForCycle(game.Player()).PtsAdded, 0);

    Running()->GrantPoints(180);
    // 120 points were applied before and 180 are new. The path ends at 250, so 130 of them are
    // added, 50 stay unapplied and the cycle goes up to 1.
    auto const first = Running()->ApplyPointsForCycle(game.Player());
    EXPECT_TRUE(first.ReachedLastTier);
    EXPECT_EQ(std::tie(first.FinalPts, first.PtsAdded, first.UnappliedProgressLeft, first.FinalCycle),
              std::tuple(250, 130, 50, 1));
    game.Restart();
    // The second run costs a quarter more, so its first tier needs 125 points instead of 100. The
    // 50 that were carried over do not lower this number.
    EXPECT_EQ(Running()->PointsRequiredForNextRewardTier(), 125);

    // Far more than the second run can take. The cycle stays at 1 because max_replay is 1, and
    // from then on nothing is left to claim or to announce.
    Running()->GrantPoints(1000);
    EXPECT_EQ(Running()->ApplyPointsForCycle(game.Player()).FinalCycle, 1) << "there is one replay only";
    EXPECT_TRUE(Running()->AreAllRewardsClaimed());
    EXPECT_FALSE(Running()->ShouldShowNotificationBadge(game.Player()));
    // The gems of the second run have grown from 20 to 23. The powerup_crowd has no
    // allow_reward_scaling and stays at one for each run.
    EXPECT_EQ(game.Player().ItemCount("hard_currency"), gems + 20 + 23);
    EXPECT_EQ(game.Player().ItemCount("powerup_crowd"), crowds + 2);
}

TEST(CollectionEventTest, WhatWasReachedWhenTheEventEndedIsPaidOnceWhereverTheClockGoes) {
    LoadedGame game(Weeks(R"(, "is_repeatable": true)"));
    // The amount at the start is stored in the lambda itself, so each call gives what has been
    // gained since then.
    auto const gems = [&, before = game.Player().ItemCount("hard_currency")] {
        return game.Player().ItemCount("hard_currency") - before;
    };
    EnterLobby();
    // 250 points finish the first run and 130 pass the 125 of the second run's first tier. That
    // makes 20 and 23 gems owed.
    Running()->GrantPoints(250 + 130);
    auto const owed = [&] { return EndedEventRewards::Claim(game.Player()); };
    EXPECT_TRUE(owed().Events.empty()) << "a running event pays on its page";

    game.Pass(24h);
    // The local clock already says that the event is over, but only a server time counts as proof.
    // Without one the rewards stay owed and are not lost, as the next claim shows.
    QzoSystemTime::RemoveServerTime();
    EXPECT_TRUE(owed().Events.empty()) << "nobody knows yet whether it has ended";
    QzoSystemTime::SetServerTime(game.now);
    auto const paid = owed();
    ASSERT_EQ(paid.Events.size(), 1);
    EXPECT_EQ(paid.Events[0]->Reference(), "week1");
    EXPECT_EQ(paid.Granted.AllItemsGranted().Amount("hard_currency"), 20 + 23) << "of two runs of the path";
    game.Restart();
    EXPECT_TRUE(owed().Events.empty());
    EnterLobby();

    // Back into week 1, which is running again for the clock. Its points must count as applied, or
    // the same prizes could be had on the page; going forward once more must not make them owed
    // again either.
    game.Pass(-24h);
    EnterLobby();
    EXPECT_EQ(Running()->ApplyPointsForCycle(game.Player()).PtsAdded, 0);
    game.Pass(48h);
    EXPECT_TRUE(owed().Events.empty());
    EXPECT_EQ(gems(), 20 + 23);
}

TEST(CollectionEventTest, PrizesThatWerePaidDoNotLowerThePlayersResult) {
    // Prizes can be paid on the event's page or after its end by EndedEventRewards, and both ways
    // have to lead to the same tier.
    for (bool const onThePage : {true, false}) {
        LoadedGame game(Weeks(R"(, "is_repeatable": true)"));
        for (int week = 1; week <= 2; ++week) {
            EnterLobby();
            // The second run takes 313 points, a quarter more than 250 and rounded up. The total
            // of 564 is a success, whereas the single point left over would be a failure if paid
            // points were not counted. Two successes lead to tier 2.
            Running()->GrantPoints(250 + 313 + 1); // two runs of the path, and one point of the third
            while (onThePage && Running()->HasReachedNextTier()) Running()->ApplyPointsForCycle(game.Player());
            game.Pass(24h);
            EXPECT_EQ(EndedEventRewards::Claim(game.Player()).Events.empty(), onThePage);
            game.Restart();
        }
        EnterLobby();
        EXPECT_EQ(Tier()->TierNumber, 2);
    }
}

TEST(CollectionEventTest, AClaimThatFailsHalfWayPaysNothingAndCanBeRepeated) {
    LoadedGame game(Weeks());
    auto const gems = game.Player().ItemCount("hard_currency");
    Running()->GrantPoints(250);
    auto& rules = Model::GrantRules();
    // The rules are shared and reached by reference, so a copy is kept and put back below;
    // otherwise later grants of power-ups would throw as well. EXPECT_THROW lets the test go on
    // after a failure, so the line that restores them is still reached.
    auto const usual = rules;
    rules[Model::Item::Types::PowerUp].Open = [](Model::User&, Model::ItemGrant&) -> GrantedRewards {
        throw InvalidOperation("The second tier fails.");
    };
    EXPECT_THROW(Running()->ApplyPointsForCycle(game.Player()), InvalidOperation);
    rules = usual;

    // The gems of the first tier come before the failing one. After the restart neither they nor
    // any applied points may have been kept, so the second attempt adds all 250 and pays the 20
    // gems once.
    game.Restart();
    EXPECT_EQ(game.Player().ItemCount("hard_currency"), gems);
    EXPECT_EQ(Running()->ApplyPointsForCycle(game.Player()).PtsAdded, 250);
    EXPECT_EQ(game.Player().ItemCount("hard_currency"), gems + 20);
}

TEST(CollectionEventTest, ASpecialRewardThatThePlayerHasAlreadyGivesWayToTheUsualOne) {
    LoadedGame game;
    Model::CollectionEvent event{.Reference = "week", .IsRepeatable = true};
    Model::ItemAmountWithData hat("hat_party", 1);
    hat.AlternateRewardReference = "owned_cosmetic";
    Model::CollectionRewardTier const tier{.Reward = Model::ItemAmountWithData("powerup_crowd", 1),
                                           .RepeatRewardOverrides = {{2, hat}}};
    // The event is captured by reference and the reward is worked out on each call, so later
    // changes to the event or to what the player owns show in the next answer.
    auto const rewardIn = [&](int cycle) { return tier.GetReward(event, cycle)->ItemReference; };
    EXPECT_EQ(rewardIn(1), "powerup_crowd");
    EXPECT_EQ(rewardIn(2), "hat_party");

    TransactionData data("test");
    // Once the hat is owned, the override of cycle 2 falls back to the regular reward of the tier.
    auto const granted = game.Player().Grant(hat, data, true);
    EXPECT_EQ(rewardIn(2), "powerup_crowd");
    Model::CosmeticItemSources::RememberSource(granted.GrantedItems, event.Reference);
    EXPECT_TRUE(tier.IsInterestingSpecialReward(event, 2)) << "one that was won in this event stays listed";
    event.IsRepeatable = false;
    EXPECT_EQ(rewardIn(2), "powerup_crowd");
}

TEST(CollectionEventTest, WithoutAPathThePointsKeepWaiting) {
    LoadedGame game(
        R"({"collection_event": [{"reference": "bare", "type": "BasicCollection", "collection_point": "treasure_point",
        "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-02T00:00:00Z"}]})");
    EnterLobby();
    Running()->GrantPoints(40);
    // This event has no reward_segments, hence no tiers to reach. The points must neither be used
    // up nor count as a finished path, so both claimable and all claimed are false.
    EXPECT_EQ(Running()->ApplyPointsForCycle(game.Player()).PtsAdded, 0);
    EXPECT_EQ(Running()->Progress()->UnAppliedProgress(), 40);
    EXPECT_FALSE(Running()->HasClaimableReward(game.Player()) || Running()->AreAllRewardsClaimed() || Tier());
}

TEST(CollectionEventTest, StreaksOfResultsMoveThePlayerBetweenEnabledTiers) {
    struct Case {
        std::vector<int> Points;
        int Tier, Streak;
    };
    LoadedGame game(Weeks());
    DateTime const start = game.now;
    // Two successes in a row move the player up and two failures down, after which the streak
    // restarts at 0. The limit is strict: 500 is no success and resets the streak, so {501, 500,
    // 501} ends with 1. An event with 0 points leaves the streak alone. Five successes go from 0
    // to 2, then to 5 past the disabled 3, and leave a streak of 1.
    for (Case const& one : std::vector<Case>{{{501, 501}, 2, 0},
                                             {{501, 500, 501}, 0, 1}, // neither a success nor a failure
                                             {{501, 0, 501}, 2, 0},   // an event that was not played
                                             {{501, 501, 501, 501, 501}, 5, 1},
                                             {{501, 501, 199, 199}, 0, 0},
                                             {{501, 501, 0, 0, 0, 199}, 5, 0}}) { // its tier is no longer offered
        // The clock goes back before the restart, so that each case begins in week 1 with an empty
        // save. The longest case has six results and is read in week 7, which does not offer tier
        // 2.
        game.now = start;
        PlayerData::DeleteAll();
        game.Restart();
        for (int const points : one.Points) {
            EnterLobby();
            Running()->GrantPoints(points);
            game.Pass(24h);
        }
        EnterLobby();
        EXPECT_EQ(std::tie(Tier()->TierNumber, Tier()->CurrentSuccessFailStreak), std::tie(one.Tier, one.Streak))
            << testing::PrintToString(one.Points);
    }
}

TEST(CollectionEventTest, ATierLetsGoOfAnEventThatHasLeftTheData) {
    LoadedGame game(Weeks());
    EnterLobby();
    // No event in the data has this name, so its result cannot be judged. The update has to take
    // up week1 and leave the streak of 1 as it is, neither raised nor reset.
    Tier()->CurrentEventReference = "long gone";
    Tier()->UpdateToNewStreak(1);
    EnterLobby();
    EXPECT_EQ(Tier()->CurrentEventReference, "week1");
    EXPECT_EQ(Tier()->CurrentSuccessFailStreak, 1);
}

TEST(DynamicCriteriaTest, AMatchFeedsEveryKindOfGoal) {
    // The first match answers four questions, three right and one wrong, and the second all
    // fifteen. Wrong answers thus count as answered, while the goals for winning see the second
    // match alone. No power-up is used, so that goal stays at 0.
    std::map<std::string, int> const expected{{"AnswerQuestions", 4 + 15},
                                              {"AnswerQuestionsHUS", 4 + 15},
                                              {"CompleteQuestionTier", 15},
                                              {"FinishGame", 2},
                                              {"WinGame", 1},
                                              {"WinHUS", 1},
                                              {"OpponentsBeat", 1},
                                              {"ReachLastQuestion", 1},
                                              {"PowerUpsUsedInASingleQuestion", 0}};
    Json rows = Json::Array();
    for (auto const& [kind, progress] : expected) rows.Add(Json::Object().Set("reference", kind).Set("type", kind));
    LoadedGame game(Json::Object().Set("dynamic_criteria", rows).Write());
    auto& store = Model::PlayerDynamicCriteriaStore::Instance();
    // The records have to exist before the matches, since the loop at the end checks those that
    // are in the store.
    for (auto const& criteria : DynamicCriteriaStore::All()) store.Write({.Criteria = criteria});
    Play(3);
    Play(15);
    for (auto const& record : store.All())
        EXPECT_EQ(record.ProgressMade(), expected.at(record.Criteria->Reference)) << record.Criteria->Reference;
}

TEST(FlashEventTest, DiscountsRoundUpButNeverPastTheExactOrTheFullPrice) {
    struct Case {
        int Base;
        float Fraction;
        int Fixed, Resolution, Threshold;
        float Replay;
        int Cost;
    };
    // Rounding up to the resolution starts at the threshold: 1000 less 33% is 670 and becomes 700,
    // while 400 is below 500 and is not raised to 300. The fixed part comes off as well and stops
    // at 0: 25 - 30 gives 0. The replay discount adds to the first, 25% + 10% making 650. An exact
    // 60 must not slip to 70, and 103.95 would become 110 but stops at the full price of 105.
    for (Case const one : std::vector<Case>{{1000, 0.25f, 0, 50, 500, 0, 750},
                                            {1000, 0.33f, 0, 50, 500, 0, 700},
                                            {400, 0.33f, 0, 50, 500, 0, 267},
                                            {50, 0.5f, 30, 10, 100, 0, 0},
                                            {1000, 0.25f, 0, 50, 500, 0.1f, 650},
                                            {100, 0.4f, 0, 10, 100, 0, 60},
                                            {105, 0.01f, 0, 10, 100, 0, 105},
                                            {1000, 0.25f, 1, 0, 500, 0, 749}})
        EXPECT_EQ(DiscountDaysEventService::GetDiscountedCost({"soft_currency", one.Base},
                                                              {{}, one.Fraction, one.Fixed}, one.Resolution,
                                                              one.Threshold, one.Replay)
                      .Amount,
                  one.Cost);
    // With resolution 0 there are no steps and gems lose their fraction: 15 less 30% is 10.5 and
    // costs 10, 3 gives 2.1 and costs 2.
    for (auto const& [gems, cost] : {std::pair{30, 21}, {15, 10}, {10, 7}, {3, 2}})
        EXPECT_EQ(DiscountDaysEventService::GetDiscountedCost({"hard_currency", gems}, {{}, 0.3f, 0}, 0, 20, 0).Amount,
                  cost);
}

TEST(FlashEventTest, RunningEventsChangeWhatAStageCostsAndPaysAndSaySo) {
    std::string const running =
        R"("start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-02T00:00:00Z", "affects_all_campaign_stages": true)";
    LoadedGame game(R"({"dynamic_event": [{"reference": "xp", "type": "BonusXP", )" + running +
                    R"(}, {"reference": "coins", "type": "BonusSoftCurrency", )" + running +
                    R"(}, {"reference": "cheap", "type": "DiscountDays", )" + running +
                    R"(, "discount_days_stage_cost": [
                        {"stage_reference": [{"specific_stage": "stage_01"}], "percentage_discount_amount": 0.53}]}],
        "flash_event_xp_bonus": [{"reference": "half", "bonus_percentage": 50, "event": ["xp"]}],
        "flash_event_soft_currency_bonus": [{"reference": "tenth", "bonus_percentage": 10, "event": ["coins"]}]})");
    using namespace Game::FlashEventGameRewardService;
    auto const stage = StageStore::Get("stage_01");
    // Halves go different ways: 50% of 1 XP is paid as 1, while 10% of 5 coins is paid as 0. For
    // 1234 coins the bonus of 123.4 becomes 123.
    EXPECT_EQ(GetBonusXpFromFlashEvent(*stage, 1)->Amount, 1);
    EXPECT_EQ(GetBonusSoftCurrencyFromFlashEvent(*stage, 1234)->Amount, 123);
    EXPECT_EQ(GetBonusSoftCurrencyFromFlashEvent(*stage, 5)->Amount, 0);
    auto const paid = Play(3).PlayerRewards.Amounts;
    EXPECT_EQ(paid.GetTotalAmountOfItemDueToBonus("xp"), paid.GetBaseAmount("xp") / 2);

    // The discount event affects all stages, but its cost list names stage_01 alone, so stage_02
    // keeps its base cost.
    auto const costOf = [](Model::Stage const& one) { return Game::PvPMode::GetCost(one.BaseCost, one, nullptr); };
    EXPECT_EQ(costOf(*stage).TotalCost.Amount("soft_currency"), 50);
    EXPECT_EQ(costOf(*StageStore::Get("stage_02")).TotalCost.Amount("soft_currency"),
              StageStore::Get("stage_02")->BaseCost.Amount);
    auto const ribbons = View::StageViewDynamicEventRibbonAndDiscountData::GetDataForEvents(
        stage->GetAllAffectingDynamicEvents(), *stage, costOf(*stage), 1);
    // Bonuses are shown as a factor, so 50% more reads 1.5×, and the discount as the percentage
    // from the data. The order of the ribbons is left open.
    EXPECT_THAT(ListExtensions::Map(ribbons, [](auto const& ribbon) { return ribbon.LabelText; }),
                testing::UnorderedElementsAre("1.5× XP", "1.1× coins", "53% off"));
}

}
