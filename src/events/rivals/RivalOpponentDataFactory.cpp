/*
 * Builds an opponent in two steps. MakeNameless settles the target score, the level and the times
 * without waiting for anyone; GetRivalEventOpponent then fetches a profile and adds id, name and
 * photo before it calls back. The level is drawn early because league tier, hat, frame and XP are
 * derived from it.
 */
#include "events/rivals/RivalOpponentDataFactory.h"

#include "core/chance/Random.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/LiveDynamicEvent.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/rivals/RivalAi.h"
#include "events/rivals/RivalEventHelper.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/records/Level.h"
#include "match/versus/PvpData.h"
#include "player/PlayerStats.h"

#include <cmath>

RivalOpponentData RivalOpponentDataFactory::MakeNameless(int targetGames) const {
    using enum Model::EquippableItem::Slots;
    // The same form feeds the target score and is stored below as the player's values at the
    // start, so the two agree.
    Game::RivalAi::PlayerForm const player{userLevel, RivalEventHelper::GetPlayerWinDelta(*rivalEvent),
                                           PlayerStats::GetUserInstance()->AverageCorrectQuestions(),
                                           Model::PvpData::PlayerLifetimeWinRate()};
    int const level = GenerateFakeLevel(userLevel);
    RivalOpponentData opponent;
    opponent.ScaleByMaxBet = ABTests::IsActive(ABTests::BET_SCALING);
    opponent.TargetScore = Game::RivalAi::GenerateTargetScore(targetGames, player, opponent.ScaleByMaxBet);
    if (auto const tier = GenerateFakeLeagueTier(level, userLeagueTierIndex))
        opponent.LeagueTierReference = tier->Reference;
    opponent.Hat = GenerateFakeCosmeticItem(Hat, level);
    opponent.Frame = GenerateFakeCosmeticItem(Frame, level);
    opponent.Xp = opponent.InitialXp = LevelStore::XpRequired(level);
    // The end is counted from this stored moment, not from a second look at the clock, so both lie
    // exactly one match duration apart.
    opponent.RivalryStartTime = QzoSystemTime::Now();
    opponent.RivalryEndTime = opponent.RivalryStartTime + rivalEvent->Row().RivalEventData->MatchDuration();
    opponent.PlayerWinRateAtRivalryStart = player.WinRate;
    opponent.PlayerAvgCorrectQsAtRivalryStart = player.AvgCorrectQuestions;
    opponent.ScoreDistributionSeed = DataStructureTools::GetRandomSeed();
    return opponent;
}

void RivalOpponentDataFactory::GetRivalEventOpponent(int targetGames,
                                                     std::function<void(RivalOpponentData const&)> onComplete) const {
    // The capture runs MakeNameless before the fetch begins, so the rivalry's time already runs
    // while the profile is on its way. The lambda is mutable because it writes the profile into
    // its own copy of the opponent.
    FetchRandomFacebookOpponentData([opponent = MakeNameless(targetGames), onComplete](Profile const& profile) mutable {
        opponent.FacebookId = profile.FacebookId;
        opponent.Name = profile.Name;
        opponent.Photo = profile.Photo;
        onComplete(opponent);
    });
}

int RivalOpponentDataFactory::GenerateFakeLevel(int playerLevel) {
    using Model::Settings;
    float const distance = static_cast<float>(playerLevel) *
                           SettingsStore::GetFloat(Settings::RIVALS_EVENT_FAKE_OPPONENT_MAX_LEVEL_DISTANCE);
    auto const near = [&](float away) { return ToInteger<int>(std::ceil(static_cast<float>(playerLevel) + away)); };
    auto const next =
        StageUnlockHelper::GetNextUnlockedStageByLevel(StageUnlockHelper::GetUserLastUnlockedStage()->UnlockLevel);
    // With a distance setting of 0.25, level 20 gives 15 to 25; a next stage that unlocks at 23
    // cuts the top to 22. When no stage is left to unlock, the top is the level plus the modifier,
    // up to MaxLevel.
    int const highest =
        next ? std::min(next->UnlockLevel - 1, near(distance))
             : std::min(playerLevel + SettingsStore::GetInt(Settings::RIVALS_EVENT_FAKE_OPPONENT_MAX_LEVEL_MODIFIER),
                        LevelStore::MaxLevel());
    // The max calls keep the range valid: clamp needs an upper bound that is not below its lower
    // one.
    int const lowest = std::clamp(near(-distance), 1, std::max(highest, 1));
    return Torvick::Rand().Next(lowest, std::max(highest, lowest) + 1);
}
