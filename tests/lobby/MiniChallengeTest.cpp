/*
 * Checks mini challenges from their choice to their payment. Whole matches are played from strings
 * of moves, and the challenge handed to the match is then asked for its progress and compared with
 * the rewards in the results. Other tests go straight to the parts: they record a single action,
 * build modes for a growing number of games, or call the selector and the data of the result
 * dialog. The player's level and settings must be set before a mode is made, as the choice depends
 * on them.
 */
#include "lobby/goals/challenges/GameMiniChallengeSelector.h"
#include "lobby/goals/challenges/MiniChallengeViewData.h"
#include "tests/match/MatchFixture.h"

using Model::GameMiniChallenge;
using Model::GameMiniChallengeSelector;

class MiniChallengeTest : public MatchFixture {};

TEST_F(MiniChallengeTest, IsMetByWhatItAsksAndPaysOnlyThen) {
    struct Case {
        std::string Challenge;
        std::string Moves; // against an opponent who misses the third question
        bool Met;
    };
    // The cases lie on both sides of a requirement. Four right answers are too few for answer_5
    // and six are enough; with rrw both sides miss the third question, while rrrw gets past it and
    // beats the opponent.
    for (auto const& [name, moves, met] : {Case{"answer_5", "rrrrw", false},
                                           {"answer_5", "rrrrrrw", true},
                                           {"beat_opponent", "rrw", false},
                                           {"beat_opponent", "rrrw", true},
                                           {"reach_silver", "rrrrrrw", false},
                                           {"reach_silver", "rrrrrrrrrrw", true},
                                           {"win_coins", "rrrrrw", false},
                                           {"win_coins", "rrrrrrrrrra", true}}) {
        SCOPED_TRACE(name + " " + moves);
        // A new one for each case, since the match writes its progress into the object shared with
        // it.
        auto const challenge = std::make_shared<GameMiniChallenge>(MiniChallengeStore::Get(name));
        Begin(2, {.MiniChallenge = challenge});
        Play(moves);
        auto const progress = challenge->GetProgress(mode->TierInfos());
        EXPECT_EQ(progress.Completed, met);
        // Six right answers where five were asked must not show as more than the maximum.
        EXPECT_LE(progress.CurrentProgress, progress.MaxValue);
        auto const paid = match->Results()->AuxillaryGrantedRewardsNotYetAnimated.AllItemsGranted();
        // Holds in both directions: a challenge that was met pays, and one that was missed pays
        // nothing.
        EXPECT_EQ(paid.Amount(challenge->Reward().ItemReference) > 0, met);
    }
}

// The boxes appear when the opponent is out, and then the silver one stands below the top.
TEST_F(MiniChallengeTest, AGoldBoxWonAgainstAnOpponentWhoNeverMissesCountsAsASilverOne) {
    auto const challenge = std::make_shared<GameMiniChallenge>(MiniChallengeStore::Get("reach_silver"));
    Begin(15, {.MiniChallenge = challenge});
    Play("rrrrrrrrrrrrrrr");
    EXPECT_TRUE(challenge->GetProgress(mode->TierInfos()).Completed);
}

TEST_F(MiniChallengeTest, ARequirementThatCannotBeWorkedOutIsNeverMet) {
    GameMiniChallenge challenge(MiniChallengeStore::Get("win_coins"));
    // The coins are recorded, but without any tiers there is nothing to measure them against, so
    // even 5000 do not meet it.
    challenge.RecordAction(GameMiniChallenge::Action::WinSoftCurrency, {}, {}, 5000);
    EXPECT_FALSE(challenge.GetProgress({}).Completed);
}

TEST_F(MiniChallengeTest, ComesFromItsLevelOnAndRestsBetween) {
    Set("mini_challenges.hus_probability", "1");
    auto const gets = [&](int gamesPlayed) {
        Game::MatchOrder const order{.Stage = StageUnlockHelper::GetUserLastUnlockedStage()};
        return Game::ModeFactory::GetPvPMode(game.Player(), order, gamesPlayed)->GameMiniChallenge() != nullptr;
    };
    ReachLevel(5);
    EXPECT_FALSE(gets(10));
    ReachLevel(6);
    std::string pattern;
    // The challenges come at 10, 14 and 18 games, with three games of rest between them. That 10
    // gets one also shows that the refusal at level 5 started no rest.
    for (int games = 10; games < 19; ++games) pattern += gets(games) ? 'x' : '.';
    EXPECT_EQ(pattern, "x...x...x");
}

TEST_F(MiniChallengeTest, IsRarerOnLowerStagesAndNeverImpossible) {
    ReachLevel(10);
    auto const chance = [](char const* stage) {
        return GameMiniChallengeSelector::ProbabilityOfMiniChallenge(*StageStore::Get(stage), nullptr);
    };
    EXPECT_FLOAT_EQ(chance("stage_04"), 0.4f);
    // 0.4 * 0.49 is 0.196, about half the chance of stage_04.
    EXPECT_FLOAT_EQ(chance("stage_02"), 0.4f * 0.49f);

    // The only tier handed in is silver, so a challenge for gold could not be met and has to drop
    // out.
    auto const possible = GameMiniChallengeSelector::FilterOutImpossibleMiniChallenges(
        {MiniChallengeStore::Get("reach_gold"), MiniChallengeStore::Get("reach_silver")}, {{9, 100, "silver"}},
        *StageStore::Get("stage_01"));
    EXPECT_THAT(possible, testing::ElementsAre(MiniChallengeStore::Get("reach_silver")));
}

TEST_F(MiniChallengeTest, AGrantOfSeveralThingsIsReportedAndStillShownAsASuccess) {
    // Has to precede Create, which complains about the two rewards but must still report a
    // success.
    Complaints::Expect("expected exactly 1 granted reward");
    GameMiniChallenge const challenge(MiniChallengeStore::Get("answer_5"));
    TransactionData data("debug_grant");
    auto granted = game.Player().UnsafeGrant("hard_currency", &data, 1, true);
    granted.Append(game.Player().UnsafeGrant("powerup_crowd", &data, 1, true));

    auto const outcome = MiniChallengeResultsModalData::Create(challenge, {}, granted);
    EXPECT_TRUE(outcome.Granted);
    EXPECT_EQ(outcome.Challenge.Reward.ItemReference, challenge.Reward().ItemReference);
}
