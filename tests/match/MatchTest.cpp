/*
 * Plays matches through the fixture and checks what they leave behind, such as coins, gems, gift
 * boxes, prizes, XP and streaks. A typical test prepares settings, level and stock, calls Begin
 * with the number of right answers after which the opponent misses, feeds Play a string of moves
 * and then reads the results or the player's balance. The order matters, because settings and
 * stock must be in place before the code that reads them runs. Other tests need no match and give
 * chosen numbers straight to the rules for prices, expert odds, bets or the opponent's strength.
 */
#include "MatchFixture.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/stages/PlayerStageDataManager.h"
#include "match/BetScaleUnlockPolicy.h"
#include "match/bets/BetScaleLastSelectionTracker.h"
#include "match/bets/HardCurrencyBetLogic.h"
#include "match/powerups/PowerUpNudgingController.h"
#include "match/powerups/PowerUps.h"
#include "match/questions/QuestionStore.h"
#include "match/records/BetScale.h"
#include "match/versus/PvpAi.h"

using namespace testing;
using States = Game::Match::States;

namespace {

class MatchTest : public MatchFixture {
protected:
    // Takes the short name, so "crowd" stands for "powerup_crowd". An empty result means that the
    // power-up was refused; tests check that with EXPECT_FALSE and read a granted outcome with
    // value().
    std::optional<Game::PowerUpOutcome> Use(std::string const& powerUp) {
        return match->UsePowerUp({.Powerup = PowerUpStore::Get("powerup_" + powerUp)});
    }
    // The condition is a plain function pointer, so a lambda passed here must capture nothing.
    // Rungs come back in ladder order, which lets callers compare them with ElementsAre.
    std::vector<int> RungsWhere(bool (*holds)(Model::QuestionTierInfo const&)) const {
        std::vector<int> rungs;
        for (auto const& rung : mode->TierInfos())
            if (holds(rung)) rungs.push_back(rung.TierIdx);
        return rungs;
    }
    // A box won in one match would still fill its cell in the next, so a test that plays several
    // matches and looks only at the first cell has to clear the cells in between.
    static void EmptySlots() {
        for (auto const& cell : GiftBoxCellStore::All()) cell->ForceEmptyCell();
    }
};

// The first stage costs 100, and its rungs pay 20, then 24, then 60, five of each.
TEST_F(MatchTest, EveryEndingPaysWhatTheLadderPromised) {
    using enum ResultTypes;
    struct Ending {
        // Counted in right answers: with 6 the opponent gets rungs 0 to 5 and misses on rung 6.
        // The player ties with six right answers and wins with the seventh.
        int OpponentMisses;
        // Here r is a right answer and w a wrong one. An a ends the climb without the fall to a
        // safe rung that w brings: after twelve right answers it keeps 340 coins, where w keeps
        // 148.
        std::string Moves;
        ResultTypes Result;
        int Coins;
        std::string Box;
        int Prize;
    };
    // Seven right answers pay 5 * 20 + 2 * 24 = 148 coins, twelve pay 100 + 120 + 2 * 60 = 340 and
    // fifteen pay 520. A tie halves the coins, 148 to 74 and 520 to 260, but leaves the prize
    // whole. A miss after twelve falls back to the coins and prize of the safe seventh rung, yet
    // keeps the better box of the rungs above it.
    for (auto const& ending : std::vector<Ending>{
             {7, "rrrw", Lost, 0, "", 0},
             {7, "t", Lost, 0, "", 0},
             {0, "w", Tie, 0, "bronze", 0},
             {7, "rrrrrrrw", Tie, 74, "bronze", 4000},
             {6, "rrrrrrrw", Won, 148, "bronze", 4000},
             {6, "rrrrrrrrrrrrw", Won, 148, "silver", 4000},
             {6, "rrrrrrrrrrrra", Won, 340, "silver", 125'000},
             {6, "rrrrrrrrrrrrrrr", Won, 520, "gold", 1'000'000},
             {14, "rrrrrrrrrrrrrrr", Won, 520, "gold", 1'000'000},
             {never, "rrrrrrrrrrrrrrr", Tie, 260, "gold", 1'000'000},
         }) {
        SCOPED_TRACE(ending.Moves + " against " + std::to_string(ending.OpponentMisses));
        EmptySlots();
        auto const coins = Owned("soft_currency");
        Begin(ending.OpponentMisses, {.Stage = StageStore::GetFirstCampaignStage()});
        Play(ending.Moves);

        ASSERT_EQ(match->State(), States::Over);
        EXPECT_EQ(match->Results()->ResultType, ending.Result);
        EXPECT_EQ(match->Results()->FinalTierCash, ending.Prize);
        // The balance was read before Begin, so the difference contains the entry cost of 100,
        // which a lost match has to pay as well.
        EXPECT_EQ(Owned("soft_currency"), coins - 100 + ending.Coins);
        EXPECT_EQ(GiftBoxCellStore::All().front()->GiftBoxReference, ending.Box);
    }
}

TEST_F(MatchTest, ABetterBoxBringsMoreXpAndALossAtLeastOne) {
    for (auto const& [box, times] :
         {std::pair{"loss", "0"}, {"lowest_box", "1"}, {"middle_box", "2"}, {"top_box", "3"}})
        Set(std::string("pvp_mode_xp_multiplier.") + box, times);
    auto const stage = StageStore::GetFirstCampaignStage();
    // The opponent gets two right, so 0 right answers lose, while 3, 9 and 15 win with the lowest,
    // middle and top box. A climb of fifteen leaves no question to miss, hence no closing w.
    auto const xpFor = [&](int right) {
        Begin(2, {.Stage = stage});
        Play(std::string(right, 'r') + (right < 15 ? "w" : ""));
        return match->Results()->TotalXP();
    };
    Set("pvp_mode_xp_multiplier.feature.unlock_level", "1");
    // The multiplier for a loss is 0 here, so the expected 1 comes from the lower limit and not
    // from the multiplication.
    EXPECT_THAT((std::vector{xpFor(0), xpFor(3), xpFor(9), xpFor(15)}),
                ElementsAre(1, stage->XpReward, 2 * stage->XpReward, 3 * stage->XpReward));
    // An unlock level this high switches the multipliers off, and a loss then earns the plain
    // XpReward of the stage.
    Set("pvp_mode_xp_multiplier.feature.unlock_level", "999");
    EXPECT_EQ(xpFor(0), stage->XpReward);
}

TEST_F(MatchTest, TheClimbBringsSafeRungsAndThreeBoxes) {
    auto const safe = [](Model::QuestionTierInfo const& rung) { return rung.IsSafe; };
    auto const boxed = [](Model::QuestionTierInfo const& rung) { return rung.HasGiftBox(); };
    Begin(6);
    Play("rrrrrr");
    // Six right answers only draw level with an opponent who gets six, so nothing is safe yet. The
    // seventh decides the race and makes its own rung, number 6, the first safe one.
    EXPECT_THAT(RungsWhere(safe), IsEmpty());
    match->NextQuestion();
    EXPECT_FALSE(match->WalkAway()) << "not while the opponent is in the race";
    Play("r");
    EXPECT_THAT(RungsWhere(safe), ElementsAre(6, 14));
    EXPECT_THAT(RungsWhere(boxed), ElementsAre(6, 10, 14));

    // With this setting the middle box rung, 10, becomes safe too, where before it only carried a
    // box.
    Set("ab_test.milestone_silver_box", "1");
    Begin(6);
    Play("rrrrrrr");
    EXPECT_THAT(RungsWhere(safe), ElementsAre(6, 10, 14));

    // The race is decided as late as rung 13, which leaves a single rung above it. The three boxes
    // still need a rung each, so they move together at the top.
    Begin(13);
    Play("rrrrrrrrrrrrrr");
    EXPECT_THAT(RungsWhere(boxed), ElementsAre(12, 13, 14));
}

TEST_F(MatchTest, WhatIsAskedTwiceIsChargedAndPaidOnceAndSurvivesARestart) {
    Begin(2).Charge();
    // A second request for the same charge; the balance checked below contains the entry cost of
    // 100 only once.
    match->Charge();
    Play("rrrw");
    // The match is over, so these calls have to report that they did nothing. A repeated grant
    // that went through would show as a second bronze box in the count below.
    EXPECT_FALSE(match->CompleteQuestion());
    EXPECT_FALSE(match->NextQuestion());
    EXPECT_FALSE(mode->GetGiftboxGranter()->GrantGiftBox(match->Results()->PlayerRewards, 0, ""));
    auto const xp = match->Results()->TotalXP();

    game.Restart();
    // Three right answers against two win 3 * 20 = 60 coins. Reading after the restart shows that
    // the values were saved and not just held by the finished match.
    EXPECT_EQ(Owned("soft_currency"), 10'000 - 100 + 60);
    EXPECT_EQ(Owned("xp"), xp);
    EXPECT_EQ(GiftBoxCellStore::GetCount("bronze"), 1);
    EXPECT_EQ(PlayerStats::GetUserInstance()->GameCount, 11);
    EXPECT_EQ(PlayerStageDataManager::GetCashTotalForStage("stage_01"), 300);
}

TEST_F(MatchTest, AHookThatFailsIsReportedAndTheOthersStillHear) {
    struct Failing : Game::DefaultLogicSubscriber {
        void GameEnd(Game::Logic const&, ResultsData&) override { throw InvalidOperation("out of order"); }
    };
    struct Hearing : Game::DefaultLogicSubscriber {
        void GameEnd(Game::Logic const&, ResultsData& results) override { coins = results.TotalSoftCurrency(); }
        int coins = 0;
    };
    // The exception has to surface as a complaint and must not escape from Play. The expectation
    // stands before the match, since GameEnd runs inside Play.
    Complaints::Expect("out of order");
    auto const hearing = std::make_shared<Hearing>();
    // The failing subscriber is added first, so an exception that broke off the round would leave
    // the coins of the other at their initial 0.
    Begin(0).Logic().AddSubscribers({std::make_shared<Failing>(), hearing});
    Play("rw");
    EXPECT_EQ(hearing->coins, 20);
}

TEST_F(MatchTest, AnAlmostEmptyBankMakesNoMatchAndKeepsTheLadderOfARunningOne) {
    Begin(5);
    // Remembered before the bank is emptied, to show later that the running ladder kept its own
    // question.
    auto const first = mode->TierInfos().front().Question.Reference;
    QuestionStore::ForceAllQuestionsAsNonGlobal();
    // Too few questions are left to fill a ladder, so the factory returns nothing instead of a
    // mode with gaps.
    EXPECT_FALSE(Game::ModeFactory::Get(game.Player(), {.Stage = mode->Stage(), .Source = "carousel"}, 10));

    match->ChooseCategory({Model::Question::SubjectType::History, 3});
    EXPECT_EQ(match->Question().Question.Reference, first);
    match->NextQuestion();
    Own("powerup_question_swap", 1);
    // No replacement can be found, and the swap has to be refused before the stock is touched;
    // otherwise the player would pay for nothing.
    EXPECT_FALSE(Use("question_swap"));
    EXPECT_EQ(Owned("powerup_question_swap"), 1);
}

// Power-ups.

TEST_F(MatchTest, APowerUpComesFromTheStockAndThenCostsMoreGemsEachTime) {
    Own("powerup_fifty_fifty", 1);
    Begin(never);
    // The first use takes the one piece in stock and costs no gems. The next two are bought for 5
    // and 10, so the price rises over the whole match and does not start again with each question.
    std::vector<std::int64_t> paid;
    for (int rung = 0; rung < 3; ++rung) {
        auto const gems = Owned("hard_currency");
        match->NextQuestion();
        auto const removed = Use("fifty_fifty").value().RemovedAnswers;
        EXPECT_THAT(removed, AllOf(SizeIs(2), Not(Contains(match->Question().CorrectAnswerIndex()))));
        // A removed answer is rejected without counting as a miss, which is why the r below can
        // still answer this question.
        EXPECT_FALSE(match->Answer(removed[0]));
        EXPECT_FALSE(Use("fifty_fifty")) << "once a question";
        Play("r");
        paid.push_back(gems - Owned("hard_currency"));
    }
    EXPECT_THAT(paid, ElementsAre(0, 5, 10));

    // The fourth use costs more than the 10 gems just paid, and 14 do not cover it. The refusal
    // must also leave the answers of the question as they were.
    Own("hard_currency", 14);
    match->NextQuestion();
    EXPECT_FALSE(Use("fifty_fifty"));
    EXPECT_THAT(match->Question().DisabledAnswers, IsEmpty());
}

TEST_F(MatchTest, PricesFollowOneKindOfScalingAtMost) {
    // Scaled by rung, rung 2 costs 20 * 1.5 * 1.5 = 45. The stage "dear" adds 2 to the base before
    // scaling: at rung 0 the factor is 1, and 22 becomes 25, the next multiple of five.
    Model::PowerUp const powerUp{.BaseCost = 20,
                                 .ExponentialCostScale = 1.5f,
                                 .ScaleType = Model::PowerUp::CostScaleType::Exponential,
                                 .ImpulseBaseCostModifiersByStage = {{"dear", 2}}};
    auto const price = [&](int rung, std::string stage) {
        return Model::PowerUpTracker([=] { return rung; }, stage).CalcInGameCostForPowerup(powerUp);
    };
    // Scaling by usage is still on until it is set to 0 below. With both kinds on, no factor
    // applies and the price stays at the bare base of 20 + 2, without rounding to fives.
    Set("ab_test.lifeline_cost_by_ladder_tier", "1");
    EXPECT_EQ(price(2, "dear"), 22) << "both kinds cancel each other";
    Set("ab_test.lifeline_cost_by_usage", "0");
    EXPECT_EQ(price(2, "plain"), 45);
    EXPECT_EQ(price(0, "dear"), 25);
}

TEST_F(MatchTest, TheCrowdVotesAHundredTimesForAnswersThatAreLeft) {
    Begin(never).NextQuestion();
    auto const removed = Use("fifty_fifty").value().RemovedAnswers;
    auto const shares = Use("crowd").value().CrowdShares;
    int votes = 0;
    for (float const share : shares) votes += Game::PowerUps::Percent(share);
    EXPECT_EQ(votes, 100);
    // Shares such as 0.29 have no exact float, so a conversion that merely cut off the fraction
    // could lose a vote. The loop therefore tries each whole percentage.
    for (int some = 0; some <= 100; ++some) EXPECT_EQ(Game::PowerUps::Percent(static_cast<float>(some) / 100), some);
    for (int const place : removed) EXPECT_EQ(shares[place], 0);
    EXPECT_EQ(Game::PowerUps::GetAnswerWeights(match->Question(), 1)[match->Question().CorrectAnswerIndex()], 1);
}

TEST_F(MatchTest, AnswersThatAreRuledOutMakeTheCrowdSurer) {
    Begin(never).NextQuestion();
    // Single polls vary, so many are averaged. The question is read anew for each poll, which lets
    // the same lambda serve before and after answers are ruled out.
    auto const rightOf = [&](int polls) {
        float shares = 0;
        for (int poll = 0; poll < polls; ++poll)
            shares += Game::PowerUps::GetAnswerWeights(match->Question(), 0.4f)[match->Question().CorrectAnswerIndex()];
        return shares / static_cast<float>(polls);
    };
    EXPECT_NEAR(rightOf(100), 0.4, 0.03);
    ASSERT_TRUE(Use("fifty_fifty"));
    // At 0.4 the three wrong answers share 0.6, about 0.2 each. With two of them gone, the right
    // one should get about 0.4 / (0.4 + 0.2) = 0.67; if the last wrong answer took the whole 0.6,
    // it would stay at 0.4.
    EXPECT_GT(rightOf(100), 0.55) << "the one wrong answer must not inherit the votes of the other two";
}

TEST_F(MatchTest, AnExpertKnowsLessOnHigherRungsAndNeverRulesOutTheLastWrongAnswer) {
    using namespace Game::PowerUps;
    // The multiplier named max is the smaller one: it applies on the highest rung, and min on the
    // lowest. An expert therefore keeps his full weight on rung 0 and half of it on rung 14.
    for (auto const& [setting, value] : {std::pair{"expert.base_stat", "0.4"},
                                         {"expert.star_value", "0.1"},
                                         {"min_expert_multiplier", "1"},
                                         {"max_expert_multiplier", "0.5"},
                                         {"expert.base_remove_two", "0.05"},
                                         {"expert.base_remove_one", "0.1"},
                                         {"expert_happy_lower_bound", "0.7"},
                                         {"expert_neutral_lower_bound", "0.45"}})
        Set(setting, value);
    struct Case {
        int Stars;
        int Rung;
        std::vector<int> RuledOut;
        std::vector<float> Odds; // right, two fewer, one fewer, no help
        ExpertResponseEmotion Face;
    };
    using enum ExpertResponseEmotion;
    // Two stars give 0.4 + 2 * 0.1 = 0.6 on rung 0 and half of that, 0.3, on rung 14. The odds are
    // filled from the left up to a sum of 1, so on rung 0 only 0.25 of the 0.3 for one fewer fits.
    // With one answer already out, two fewer is impossible and its 0.15 moves to one fewer, making
    // 0.45; with two out, both shares go to no help. Nine stars would give 1.3 and are capped at
    // 1.
    for (auto const& each : std::vector<Case>{{2, 0, {}, {0.6f, 0.15f, 0.25f, 0}, HAPPY},
                                              {2, 14, {}, {0.3f, 0.15f, 0.3f, 0.25f}, NEUTRAL},
                                              {2, 14, {1}, {0.3f, 0, 0.45f, 0.25f}, NEUTRAL},
                                              {2, 14, {1, 2}, {0.3f, 0, 0, 0.7f}, NEUTRAL},
                                              {0, 14, {}, {0.2f, 0.05f, 0.1f, 0.65f}, SAD},
                                              {9, 0, {}, {1, 0, 0, 0}, HAPPY}}) {
        SCOPED_TRACE(PrintToString(each.Odds));
        Game::ActiveQuestion const question{.Index = each.Rung, .DisabledAnswers = each.RuledOut};
        auto const odds = GetExpertResponseChances(each.Stars, question, 15);
        EXPECT_THAT((std::vector{odds.Correct, odds.RemoveTwo, odds.RemoveOne, odds.NoHelp}),
                    Pointwise(FloatNear(1e-5f), each.Odds));
        // The face depends on stars and rung, not on answers already ruled out: the rows with two
        // stars on rung 14 stay NEUTRAL while no help goes from 0.25 to 0.7.
        EXPECT_EQ(odds.Emotion, each.Face);
    }
    // The lowest rung is also the highest here, so there is no distance to scale over, and the
    // full weight of 0.6 must come out.
    EXPECT_FLOAT_EQ(ExpertCorrectWeight(2, 0, 1), 0.6f) << "a match of one question";
}

TEST_F(MatchTest, ASwapBringsAQuestionThatIsNowhereOnTheLadder) {
    Begin(never).NextQuestion();
    ASSERT_TRUE(Use("question_swap"));
    // The comparison includes the rung being played: the ladder keeps its old question there, and
    // the replacement is found only through match->Question().
    for (auto const& rung : mode->TierInfos()) EXPECT_NE(rung.Question.Reference, match->Question().Question.Reference);
    EXPECT_TRUE(QuestionStore::GetQuestion(match->Question().Question.Reference)->Seen);
}

TEST_F(MatchTest, ASecondChanceIsPaidOnceAndRulesOutTheMiss) {
    Set("extra_lives_per_question", "1");
    Set("ab_test.jump_question_lifeline", "0");
    // Two are in stock, so the second refusal below comes from the rule of one life per question
    // and not from an empty stock.
    Own("powerup_extra_life", 2);
    Begin(never).NextQuestion();
    EXPECT_FALSE(Use("extra_life")) << "nothing is missed yet";
    AnswerWrong();
    ASSERT_EQ(match->State(), States::TryAgain);
    EXPECT_THAT(Use("extra_life").value().RemovedAnswers, SizeIs(1));
    EXPECT_FALSE(Use("extra_life"));
    EXPECT_EQ(Owned("powerup_extra_life"), 1);

    // The extra life is used up, so this miss ends the question for good instead of leading to
    // TryAgain.
    AnswerWrong();
    EXPECT_EQ(match->State(), States::Decided);
    EXPECT_FALSE(Use("crowd")) << "the result shows";
}

TEST_F(MatchTest, AJumpCountsAsRightAndAMilestoneKeepsItsRung) {
    ReachLevel(SettingsStore::GetInt("jump_question.unlock_level"));
    // Time runs out on rung 0 and the jump stands in for a right answer. Two more right answers
    // reach rung 2, which the milestone makes safe. Rung 3 is climbed as well, but the miss on
    // rung 4 falls back to the prize of rung 2.
    Begin(0).NextQuestion();
    match->TimeOut();
    ASSERT_TRUE(Use("jump_question"));
    EXPECT_TRUE(match->CompleteQuestion());
    Play("rr");
    EXPECT_EQ(Use("milestone_maker").value().NewSafeRung, 2);
    Play("rw");
    EXPECT_EQ(match->Results()->FinalTierCash, mode->TierInfos()[2].CashAmount);
}

TEST_F(MatchTest, WhoHesitatesIsNudgedToHisBestStockedPowerUpAndThenLeftAloneForThreeQuestions) {
    Own("powerup_crowd", 50);
    Begin(never).NextQuestion();
    // Plays the clock second by second from 0, as the nudges are asked in a running match, and
    // collects the ones that start on the way.
    auto const hesitate = [&](int seconds) {
        std::vector<std::string> nudged;
        for (int second = 0; second <= seconds; ++second)
            for (auto const& nudge : match->Nudges().NudgeEligiblePowerUps(second, match->Question().Index).Start)
                nudged.push_back(nudge.PowerUp->Reference);
        return nudged;
    };
    EXPECT_THAT(hesitate(6), IsEmpty());
    EXPECT_THAT(hesitate(9), ElementsAre("powerup_crowd"));
    // Using a different power-up also ends the hesitation, so the running nudge for the crowd has
    // to be stopped at the next request.
    Use("fifty_fifty");
    EXPECT_THAT(match->Nudges().NudgeEligiblePowerUps(10, 0).Stop, SizeIs(1));

    // The nudge came on question 0. Questions 1 and 2 stay quiet although the player waits just as
    // long, and question 3 may nudge again.
    for (bool const due : {false, false, true}) {
        Play("r");
        match->NextQuestion();
        EXPECT_EQ(hesitate(9).size(), due ? 1u : 0u) << match->Question().Index;
    }
}

TEST_F(MatchTest, ANudgeRuleThatNeverSettlesGoesRoundOnce) {
    auto const rule = std::make_shared<Model::PowerUpNudging>();
    // The rule names only a condition for stopping, so nothing holds back its start, and the first
    // Step already nudges.
    rule->NudgingStopsWhenAnyReference = {"nudge.hesitating"};
    auto& criteria = Model::PlayerDynamicCriteriaStore::Instance();
    Model::PowerUpNudgingController controller(rule, criteria);
    controller.Step();
    EXPECT_TRUE(controller.IsNudging());
    // After 99 seconds the stopping condition holds while starting is still open, so each state
    // leads to the other. Step has to return after one round, with the nudge on again, instead of
    // looking for a state that lasts.
    criteria.SetProgress(Model::DynamicCriteria::FulfillmentType::QuestionTimeSinceStartedSeconds, 99);
    controller.Step();
    EXPECT_TRUE(controller.IsNudging());
}

// Bets.

TEST_F(MatchTest, AGemBetIsPaidInGemsPlaysForBetterBoxesAndIsRemembered) {
    Set("gem_bet_scaling.ftue_enabled", "0");
    auto const rules = HardCurrencyBetLogic::Factory::ConstructForCampaignMode();
    EXPECT_THAT(rules.GetAvailableBetsForStage(*StageStore::GetFirstCampaignStage()).Bets, IsEmpty());

    ReachLevel(20);
    auto const stage = StageUnlockHelper::GetUserLastUnlockedStage();
    auto const bets = rules.GetAvailableBetsForStage(*stage).Bets;
    ASSERT_THAT(bets, SizeIs(Gt(1)));
    // A bet is offered only if its boxes are among those given to the logic, so an unknown name
    // leaves no bet.
    EXPECT_THAT(HardCurrencyBetLogic({"no such box"}).GetAvailableBetsForStage(*stage).Bets, IsEmpty());
    Begin(0, {.HardCurrencyBet = bets.back()}).Charge();
    EXPECT_EQ(Owned("hard_currency"), 1000 - bets.back()->HardCurrencyCost);
    EXPECT_EQ(Owned("soft_currency"), 10'000);
    // One right answer wins against an opponent with none. The bet then replaces the usual box by
    // the first in its own list and pays more coins than the stage gives for one rung.
    Play("rw");
    EXPECT_EQ(match->Results()->PlayerRewards.GiftBoxReference, bets.back()->MatchGiftboxReferences.front());
    EXPECT_GT(match->Results()->TotalSoftCurrency(), stage->SoftCurrencyPayoutForRewardTier(1));

    rules.RecordBetSelected(*stage, bets[1]);
    game.Restart();
    // Set again after the restart, so that the check does not depend on whether settings outlive
    // it.
    Set("gem_bet_scaling.ftue_enabled", "0");
    EXPECT_EQ(rules.GetAvailableBetsForStage(*stage).InitiallySelectedBetIndex, 1);
    // A null bet stands for the choice of coins and wipes the remembered gem bet, so no index is
    // preselected.
    rules.RecordBetSelected(*stage, nullptr);
    EXPECT_EQ(rules.GetAvailableBetsForStage(*stage).InitiallySelectedBetIndex, std::nullopt);
}

TEST_F(MatchTest, AGemBetWhoseRowsOrBoxesAreMissingIsNotOffered) {
    Set("gem_bet_scaling.hus_only", "0");
    ReachLevel(20);
    auto const rules = HardCurrencyBetLogic::Factory::ConstructForCampaignMode();
    // A copy, because its Reference is changed below and the stage in the store must stay as it
    // is.
    Model::Stage stage = *StageUnlockHelper::GetUserLastUnlockedStage();
    auto const cheapest = rules.GetAvailableBetsForStage(stage, true).Bets.at(0);

    auto boxes = cheapest->MatchGiftboxReferences;
    EXPECT_THAT(HardCurrencyBetLogic(boxes).GetAvailableBetsForStage(stage, true).Bets, Not(IsEmpty()));
    // Even the cheapest bet needs its complete list of boxes. One missing box withdraws it, and
    // the selection falls back to the coin bet.
    boxes.pop_back();
    auto const tooFewBoxes = HardCurrencyBetLogic(boxes).GetAvailableBetsForStage(stage, true);
    EXPECT_THAT(tooFewBoxes.Bets, IsEmpty());
    EXPECT_TRUE(tooFewBoxes.InitiallySelectedBetIsSoftCurrency());
    EXPECT_THAT(HardCurrencyBetLogic({}).GetAvailableBetsForStage(stage, true).Bets, IsEmpty());

    stage.Reference = "without_bets";
    EXPECT_THAT(rules.GetAvailableBetsForStage(stage, true).Bets, IsEmpty());
}

TEST_F(MatchTest, ASessionBeginsWithTheCoinBetThatTheSettingNames) {
    ReachLevel(20);
    auto const open = BetScaleUnlockPolicy::GetAllUnlockedBets();
    // With at least four open bets, lowest, second, middle and highest all differ: for four they
    // are places 0, 1, 2 and 3. Some bets must still be locked, or the highest open one could not
    // be told from the last in the store.
    ASSERT_THAT(open, SizeIs(AllOf(Gt(3), Lt(BetScaleStore::Count()))));
    auto const beginsWith = [&](std::string const& position) {
        Set("bet_scaling.new_session_bet_position", position);
        return BetScaleLastSelectionTracker::GetNewSessionDefaultBetScale();
    };
    EXPECT_EQ(beginsWith("Max"), open.back());
    EXPECT_EQ(beginsWith("Mid"), open[open.size() / 2]);
    EXPECT_EQ(beginsWith("Last"), open.front()) << "none was chosen yet";

    BetScaleLastSelectionTracker::SetLastSelectedBetScale(open[1]);
    EXPECT_EQ(beginsWith("Last"), open[1]);
    EXPECT_EQ(beginsWith("Min"), open.front());
    // The names are case-sensitive: "last" is not recognised and gives the highest open bet, not
    // the remembered one.
    EXPECT_EQ(beginsWith("last"), open.back());
}

TEST_F(MatchTest, ACoinBetMultipliesTheFirstStagesCostAndPay) {
    Set("ab_test.bet_scaling", "1");
    ReachLevel(20);
    auto const bet = BetScaleStore::GetByBetIndex(2);
    Begin(4, {.SoftCurrencyBet = bet});
    // Five right answers beat four and pay 5 * 20 = 100 coins before the multiplier, the same
    // number as the entry cost.
    Play("rrrrra");
    EXPECT_EQ(mode->Cost().TotalCost.Amount("soft_currency"), 100 * bet->BetMultiplier);
    EXPECT_EQ(match->Results()->TotalSoftCurrency(), 100 * bet->BetMultiplier);
}

// The opponent.

TEST_F(MatchTest, StreaksAndRatesFollowTheResults) {
    std::vector<int> streaks;
    for (auto const& [opponentMisses, moves] : {std::pair{0, "rw"}, {0, "rw"}, {5, "w"}, {5, "w"}, {0, "w"}}) {
        float const before = Model::PvpData::GetStageWinRate("stage_01");
        Begin(opponentMisses, {.Stage = StageStore::GetFirstCampaignStage()});
        Play(moves);
        streaks.push_back(Model::PvpData::PvpWinLoseStreak());
        // A tie resets the streak to 0 and says nothing about the direction of the win rate, so
        // only wins and losses are compared.
        if (streaks.back() == 0) continue;
        EXPECT_EQ(Model::PvpData::GetStageWinRate("stage_01") > before, streaks.back() > 0);
    }
    EXPECT_THAT(streaks, ElementsAre(1, 2, -1, -2, 0));
}

TEST_F(MatchTest, TheOpponentGoesFurtherAgainstWhoWinsTooOften) {
    Set("ab_test.use_global_rtp_for_pvp_ai", "0");
    Set("pvp.default_average_correct_answers_percent", "0.5");
    Model::PvpData::ResetPvpStats();
    Model::Stage stage = *StageStore::GetFirstCampaignStage();
    // Draws 300 times and returns the lowest and highest count of right answers; the set is
    // sorted, so these are its first and last element.
    auto const range = [&](float winRate, float target) {
        stage.WinRate = target;
        Model::PvpData::SetStageWinRate(stage.Reference, winRate, 1);
        std::set<int> drawn;
        for (int draw = 0; draw < 300; ++draw) drawn.insert(Game::PvpAi::GetNumberOfCorrectAiAnswers(15, stage, stage));
        return std::pair(*drawn.begin(), *drawn.rbegin());
    };
    EXPECT_EQ(range(0.5f, 0.5f), std::pair(3, 7));
    EXPECT_EQ(range(0.625f, 0.5f), std::pair(10, 15));
    // A target of 0 cannot serve as a divisor for the win rate, so the range has to stay the
    // unscaled one.
    EXPECT_EQ(range(0.5f, 0), std::pair(3, 7));

    Set("ab_test.use_global_rtp_for_pvp_ai", "1");
    for (auto const& [returned, answers] : {std::pair{1000.f, std::pair{14, 15}}, {-1000.f, std::pair{0, 0}}}) {
        PlayerStats::GetUserInstance()->GlobalRtp = returned;
        EXPECT_EQ(range(0.5f, 0.5f), answers) << "he may be flawless, but never for certain";
    }

    // Ten answers more for what the matches pay back, and a losing streak that turns the bounds round.
    Set("ab_test.use_global_rtp_for_pvp_ai", "1");
    Set("rtp_modifier", "0.1");
    // The loop above leaves GlobalRtp at -1000, so it lies 1.05 above this target. In steps of 0.1
    // that is ten whole answers: 3 becomes 13, and 7 becomes 17, which is cut to the 15 of the
    // ladder. The extra 0.05 keeps float rounding from making it nine.
    Set("target_stage_rtp", std::to_string(PlayerStats::GetUserInstance()->GlobalRtp - 1.05f));
    EXPECT_EQ(range(0.5f, 0.5f), std::pair(13, 15));
    Set("pvp_ai.winstreak_difficulty_mod", "1");
    Model::PvpData::TestOverridePvpWinLoseStreak(-13);
    // Bounds that have changed places give no range to draw from, so a single value has to come
    // out in all 300 draws.
    EXPECT_EQ(range(0.5f, 0.5f), std::pair(7, 7));
}

}
