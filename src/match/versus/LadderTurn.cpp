/*
 * Works out once, in the constructor, what a completed question did to the match: first the
 * outcome for both sides, then the rung the player stands on, then the boxes. The logic supplies
 * the player's answer and safe rung, the mode supplies the opponent's losing question and the
 * phase. The queries below mostly read the stored result.
 */
#include "match/versus/LadderTurn.h"

#include "data/settings/SettingsStore.h"
#include "match/BasePvPMode.h"
#include "match/Logic.h"

namespace Game {

static QuestionOutcome DetermineQuestionOutcome(ActiveQuestion const& question, BasePvPMode const& mode,
                                                bool samePhase) {
    using enum QuestionOutcome;
    // The opponent answers everything below its losing index: with 4, it is right on questions 0
    // to 3 and wrong on 4.
    bool const opponentIsRight = question.Index < mode.OpponentLosingQuestionIndex();
    if (question.ResultCorrect())
        return opponentIsRight ? BothCorrect : samePhase ? PlayerClimbProgress : OpponentLostPvP;
    if (question.Result == QuestionResult::WalkAway) return WalkAway;
    // The tie is tested before the opponent's answer, so it decides the outcome for any wrong
    // answer of the player.
    if (mode.Result() == BasePvPMode::MatchResult::VersusTie) return BothWrong;
    if (opponentIsRight) return PlayerLostPvP;
    return mode.Result() == BasePvPMode::MatchResult::ClimbLoss ? PlayerLostClimb : None;
}

// NewTier reads Outcome and SafeIndex, so both must stay declared before it. With question 7 and
// safe rung 4, going on leads to 8, walking away leaves 6, and any other end leaves 4.
LadderTurn::LadderTurn(Logic const& logic, BasePvPMode const& mode, bool newPhase, bool gameOver)
    : NewPhase(newPhase)
    , GameOver(gameOver)
    , Index(logic.ActiveQuestion.Index)
    , SafeIndex(logic.QuestionIndexOfLastSafeTierReached())
    , LastCorrectIndex(logic.LastCorrectlyAnsweredQuestionIndex())
    , TopIndex(mode.LastTierGiftBoxRewardIndex())
    , Outcome(DetermineQuestionOutcome(logic.ActiveQuestion, mode, !newPhase))
    , NewTier(!gameOver                              ? Index + 1
              : Outcome == QuestionOutcome::WalkAway ? Index - 1
                                                     : SafeIndex) {
    if (auto const* const middle = logic.FindQuestionTierWithSecondHighestGiftBoxReward()) {
        MiddleBoxIndex = middle->TierIdx;
        if (newPhase && middle->IsSafe) NewMilestoneIndex = MiddleBoxIndex;
    }
    if (mode.Phase() != PvPModePhase::Climb) return;

    auto const boxOn = [&](int rung) {
        // The top rung is tested first, so its box wins if both boxes share a rung.
        if (rung == TopIndex && mode.TierInfos().back().HasGiftBox()) return Box::Top;
        return rung == MiddleBoxIndex ? Box::Middle : Box::None;
    };
    // The question that ended the race does not count as climbed alone; solo progress starts with
    // the one after it.
    bool const climbedAlone = Index > mode.OpponentLosingQuestionIndex() && !newPhase;
    if (climbedAlone && logic.ActiveQuestion.ResultCorrect()) EarnedBox = boxOn(Index);
    if (!gameOver) ReachedBox = boxOn(NewTier);
}

bool LadderTurn::UserProgressesToNextQuestion() const {
    using enum QuestionOutcome;
    return Outcome == BothCorrect || Outcome == PlayerClimbProgress || Outcome == OpponentLostPvP;
}

bool LadderTurn::IsWorthShowing() const {
    return GameOver || Index == MiddleBoxIndex || Outcome == QuestionOutcome::OpponentLostPvP;
}

bool OffersMilestoneMaker(LadderTurn const& turn, BasePvPMode const& mode, int usesThisMatch) {
    if (mode.Phase() != PvPModePhase::Climb &&
        !SettingsStore::GetBool(Model::Settings::ALLOW_MILESTONE_MAKER_DURING_PVP))
        return false;
    int const limit = SettingsStore::GetInt(Model::Settings::NUM_MILESTONE_MAKERS_PER_GAME);
    // A limit of 0 means no limit.
    if (limit != 0 && usesThisMatch >= limit) return false;
    // Right above the safe rung there is nothing gained that is not already secured, so there is
    // nothing to offer.
    return !turn.GameOver && turn.NewTier != turn.SafeIndex + 1;
}

}
