/*
 * Decides by level, cooldown and chance whether a match gets a mini challenge, and draws one by
 * weight. The two halves share PlayerMiniChallengeTracker: a request writes the game count there,
 * and the next decision measures the cooldown from it. The request does not check level or
 * cooldown itself, so the decision has to be asked for first.
 */
#include "lobby/goals/challenges/GameMiniChallengeSelector.h"

#include "core/chance/DataStructureTools.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/goals/challenges/PlayerMiniChallengeTracker.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"
#include "match/records/QuestionTierValues.h"
#include "player/User.h"

#include <cmath>

namespace Model {

// With bet scaling, the distance is counted in bets instead of stages. A missing bet on either
// side counts as 0 steps, which gives the full chance.
static int StepsBelowTheHighest(Stage const& stage, BetScale const* bet) {
    if (ABTests::IsInactive(ABTests::BET_SCALING))
        return StageStore::NumberOfStagesBetweenStages(*StageUnlockHelper::GetUserLastUnlockedStage(), stage);
    auto const highest = BetScaleUnlockPolicy::GetMaxUnlockedBet();
    return bet && highest ? highest->BetIndex - bet->BetIndex : 0;
}

bool GameMiniChallengeSelector::PlayerShouldGetMiniChallengeThisGame(int gamesPlayed, Stage const& stage,
                                                                     BetScale const* bet) const {
    if (ABTests::IsInactive(ABTests::MINI_CHALLENGES)) return false;
    if (user.Level < SettingsStore::GetInt(Model::Settings::MINI_CHALLENGES_LEVEL_REQUIREMENT)) return false;
    // A request at 10 games played stores 11. With a cooldown of 3, the player can get the next
    // one from 14 games on.
    int const gamesSince = gamesPlayed - PlayerMiniChallengeTracker::Instance()->GameCountWhenMiniChallengeLastSelected;
    if (gamesSince < SettingsStore::GetInt(Model::Settings::MINI_CHALLENGES_GLOBAL_COOLDOWN_GAMES)) return false;
    return Torvick::Rand().NextDouble() < ProbabilityOfMiniChallenge(stage, bet);
}

// The chance shrinks by the scaler with each step down: with 0.5 at the top and a scaler of 0.5,
// two steps give 0.125, which a minimum of 0.2 lifts to 0.2. The minimum is tested first, so it
// wins even if it is set above the maximum.
float GameMiniChallengeSelector::ProbabilityOfMiniChallenge(Stage const& stage, BetScale const* bet) {
    float const most = SettingsStore::GetFloat(Model::Settings::MINI_CHALLENGES_HUS_PROBABILITY);
    float const least = SettingsStore::GetFloat(Model::Settings::MINI_CHALLENGES_MIN_PROBABILITY);
    double const scaler = SettingsStore::GetFloat(Model::Settings::MINI_CHALLENGES_NHUS_PROBABILITY_SCALER);
    float const chance = most * static_cast<float>(std::pow(scaler, StepsBelowTheHighest(stage, bet)));
    return chance < least ? least : std::min(chance, most);
}

std::shared_ptr<GameMiniChallenge>
GameMiniChallengeSelector::RequestNewMiniChallenge(int gamesPlayed, std::vector<RewardTier> const& rewardTiers,
                                                   Stage const& stage) {
    OrderedMap<std::string, float> weights;
    for (auto const& row : FilterOutImpossibleMiniChallenges(MiniChallengeStore::All(), rewardTiers, stage))
        if (row->Enabled && row->Weight >= 1) weights.insert_or_assign(row->Reference, static_cast<float>(row->Weight));
    auto const drawn = MiniChallengeStore::Get(DataStructureTools::ChooseByWeight(weights));
    // Written before the draw is looked at, so a draw that found nothing starts the cooldown too.
    PlayerMiniChallengeTracker::Instance()->UpdateGameCountWhenLastMiniChallengeSelected(gamesPlayed + 1);
    return drawn ? std::make_shared<GameMiniChallenge>(drawn) : nullptr;
}

// Works on its own copy of the list. For both types compared with the tier count, the requirement
// is a number of questions: 12 is dropped on a stage with 10 tiers. Types not named here stay in.
GameMiniChallengeSelector::Challenges GameMiniChallengeSelector::FilterOutImpossibleMiniChallenges(
    Challenges challenges, std::vector<RewardTier> const& rewardTiers, Stage const& stage) {
    using enum MiniChallenge::ChallengeType;
    std::erase_if(challenges, [&](auto const& row) {
        if (row->Type == AnswerNQuestionsCorrect || row->Type == WinSoftCurrencyRequiredForQuestion)
            return row->RequirementNumber > stage.QuestionTierValues()->TierCount();
        return row->Type == ReachBox &&
               (row->RequirementReference.empty() ||
                std::ranges::count(rewardTiers, row->RequirementReference, &RewardTier::GiftBoxReference) == 0);
    });
    return challenges;
}

}
