#include "lobby/goals/challenges/GameMiniChallengeSelector.h"

#include "core/chance/DataStructureTools.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/goals/challenges/PlayerMiniChallengeTracker.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"
#include "match/records/QuestionTierValues.h"
#include "player/User.h"

namespace Model {
namespace {

int StepsBelowTheTop(Stage const& stage, BetScale const* bet) {
    if (ABTests::IsInactive(ABTests::BET_SCALING))
        return StageStore::NumberOfStagesBetweenStages(*StageUnlockHelper::GetUserLastUnlockedStage(), stage);
    auto const highest = BetScaleUnlockPolicy::GetMaxUnlockedBet();
    return bet && highest ? highest->BetIndex - bet->BetIndex : 0;
}

}

bool GameMiniChallengeSelector::PlayerShouldGetMiniChallengeThisGame(int gamesPlayed, Stage const& stage,
                                                                     BetScale const* softCurrencyBet) const {
    if (ABTests::IsInactive(ABTests::MINI_CHALLENGES)) return false;
    if (user.Level < SettingsStore::GetInt(Settings::MINI_CHALLENGES_LEVEL_REQUIREMENT)) return false;
    int const gamesSince = gamesPlayed - PlayerMiniChallengeTracker::Instance()->GameCountWhenMiniChallengeLastSelected;
    if (gamesSince < SettingsStore::GetInt(Settings::MINI_CHALLENGES_GLOBAL_COOLDOWN_GAMES)) return false;
    return Torvick::Rand().NextDouble() < static_cast<double>(ProbabilityOfMiniChallenge(stage, softCurrencyBet));
}

float GameMiniChallengeSelector::ProbabilityOfMiniChallenge(Stage const& stage, BetScale const* softCurrencyBet) const {
    float const most = SettingsStore::GetFloat(Settings::MINI_CHALLENGES_HUS_PROBABILITY);
    float const least = SettingsStore::GetFloat(Settings::MINI_CHALLENGES_MIN_PROBABILITY);
    auto const scaler = static_cast<double>(SettingsStore::GetFloat(Settings::MINI_CHALLENGES_NHUS_PROBABILITY_SCALER));
    float const chance = most * static_cast<float>(std::pow(scaler, StepsBelowTheTop(stage, softCurrencyBet)));
    return chance < least ? least : std::min(chance, most);
}

std::shared_ptr<GameMiniChallenge> GameMiniChallengeSelector::RequestNewMiniChallenge(int gamesPlayed,
                                                                                      Boxes const& availableBoxes,
                                                                                      Stage const& stage) const {
    auto const offered =
        MiniChallengeStore::All([](MiniChallenge const& row) { return row.Enabled && row.Weight >= 1; });
    OrderedMap<MiniChallengeStore::Row, float> weights;
    for (auto const& row : FilterOutImpossibleMiniChallenges(offered, availableBoxes, stage))
        weights[row] = static_cast<float>(row->Weight);
    auto const drawn = DataStructureTools::ChooseByWeight(weights);
    PlayerMiniChallengeTracker::Instance()->UpdateGameCountWhenLastMiniChallengeSelected(gamesPlayed + 1);
    return drawn ? std::make_shared<GameMiniChallenge>(drawn) : nullptr;
}

std::vector<MiniChallengeStore::Row>
GameMiniChallengeSelector::FilterOutImpossibleMiniChallenges(std::vector<MiniChallengeStore::Row> challenges,
                                                             Boxes const& availableBoxes, Stage const& stage) {
    int const rungs = stage.QuestionTierValues()->TierCount();
    std::erase_if(challenges, [&](auto const& row) {
        using enum MiniChallenge::ChallengeType;
        if (row->Type == ReachBox) return !ListExtensions::Contains(availableBoxes, row->RequirementReference);
        return (row->Type == AnswerNQuestionsCorrect || row->Type == WinSoftCurrencyRequiredForQuestion) &&
               row->RequirementNumber > rungs;
    });
    return challenges;
}

}
