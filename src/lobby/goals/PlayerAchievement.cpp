/*
 * Measures the progress of an achievement against the target of its current tier, and stores the
 * list of targets with the record as text, so that a later change of them can be noticed.
 */
#include "lobby/goals/PlayerAchievement.h"

#include "core/chance/DataStructureTools.h"
#include "core/texts/StringExtensions.h"
#include "lobby/goals/records/Achievement.h"

using Model::PlayerAchievement;

PlayerAchievement::PlayerAchievement(std::string achievement)
    : PlayerRecord(std::move(achievement)) {
    auto const row = AchievementStore::Get(Reference);
    SetProgressRequiredForTier(row ? row->ProgressRequiredForTier : std::vector<int>());
}

int PlayerAchievement::ProgressRequiredForCurTier() const {
    // at() throws for a tier outside the list, and the row must exist: CurTierComplete checks the
    // row before it asks.
    return Achievement()->ProgressRequiredForTier.at(static_cast<std::size_t>(CurTierIndex));
}

bool PlayerAchievement::CurTierComplete() const {
    auto const row = Achievement();
    return row && row->LastTier() >= 0 && Progress >= ProgressRequiredForCurTier();
}

std::vector<int> PlayerAchievement::ProgressRequiredForTier() const {
    std::vector<int> targets;
    if (ProgressRequiredForTierString.empty()) return targets;
    // A part that is no number becomes 0 rather than being dropped, so the later targets keep
    // their tiers.
    for (auto const target : StringExtensions::Split(ProgressRequiredForTierString, ','))
        targets.push_back(ReadNumber<int>(target).value_or(0));
    return targets;
}

void PlayerAchievement::SetProgressRequiredForTier(std::vector<int> const& targets) {
    ProgressRequiredForTierString = DataStructureTools::Join(",", targets);
    Write();
}
