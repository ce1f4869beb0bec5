/*
 * Answers questions about a rivalry from the opponent's stored values: his level from his XP, his
 * tier from the active league, and who is ahead. His progress is computed by RivalAi and only
 * copied in here.
 */
#include "events/rivals/ActiveRivalry.h"

#include "events/leagues/LeaguesHelper.h"
#include "events/rivals/RivalAi.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/stages/records/Level.h"

int RivalOpponentData::Level() const { return LevelStore::GetLevel(Xp); }

bool RivalOpponentData::ShowLeagueTier() const {
    auto const feature = FeatureStore::Get(FeatureManager::LEAGUES);
    return feature && feature->Enabled && LeaguesHelper::GetActiveLeague();
}

std::shared_ptr<Model::LeagueTier const> RivalOpponentData::LeagueTier() const {
    auto const league = LeaguesHelper::GetActiveLeague();
    if (!league) return nullptr;
    auto const tier = std::ranges::find(league->Tiers, LeagueTierReference, &Model::LeagueTier::Reference);
    // A stored reference that the active league doesn't know gives nullptr, just as having no
    // league does.
    return tier == league->Tiers.end() ? nullptr : LeaguesHelper::TierOf(league, &*tier);
}

bool RivalOpponentData::UpdateCurrentScoreAndXp(DateTime now) {
    auto const progress = Game::RivalAi::GetUpdatedProgress(now, *this);
    // RivalAi counts from the start of the rivalry each time, so values are replaced, not added.
    // False tells the caller that nothing needs writing.
    if (progress.Xp == Xp && progress.CurrentScore == CurrentScore) return false;
    Xp = progress.Xp;
    CurrentScore = progress.CurrentScore;
    return true;
}

ActiveRivalry::Outcome ActiveRivalry::GetOutcome() const {
    if (PlayerScore == Opponent.CurrentScore) return Outcome::Tie;
    return PlayerScore > Opponent.CurrentScore ? Outcome::PlayerWon : Outcome::PlayerLost;
}
