/*
 * Makes up an opponent from settings, the player's standing and chance. Get draws the level first,
 * because the league tier and the cosmetic items are both limited by it, and returns an opponent
 * that has no name yet. Name and photo come separately, through a callback that receives either a
 * found profile or a guest's name.
 */
#include "match/versus/OpponentDataFactory.h"

#include "core/chance/DataStructureTools.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/SettingsStore.h"
#include "engine/graphics/Sprite.h"
#include "events/leagues/LeaguesHelper.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/stages/records/Level.h"
#include "lobby/stages/records/Stage.h"
#include "services/authentication/GuestNameHelper.h"
#include "services/social/FacebookProfileHelper.h"

#include <cmath>

// Decides in two steps: whether the opponent wears anything in this slot, then which item. The
// chance grows by a fixed amount per level above the slot's minimum: a base of 0.25 and 0.01 per
// level give 0.35 ten levels up.
std::string OpponentDataFactory::GenerateFakeCosmeticItem(Model::EquippableItem::Slots slot, int fakeLevel) {
    using Model::Settings;
    using enum Model::EquippableItem::Slots;
    int const minLevel = SettingsStore::GetInt(slot == Hat     ? Settings::AI_MIN_LEVEL_HAT
                                               : slot == Frame ? Settings::AI_MIN_LEVEL_FRAME
                                                               : Settings::AI_MIN_LEVEL_STAMP);
    if (fakeLevel < minLevel) return "";
    float const chance =
        SettingsStore::GetFloat(Settings::AI_AESTHETIC_CHANCE_BASE) +
        SettingsStore::GetFloat(Settings::AI_AESTHETIC_CHANCE_MOD) * static_cast<float>(fakeLevel - minLevel);
    if (Torvick::Rand().NextDouble() > chance) return "";

    // The weights are relative to the items that pass the filter, so one item's odds rise when
    // others are still out of reach.
    OrderedMap<std::string, float> candidates;
    for (auto const& item : EquippableItemStore::All())
        if (item->Slot == slot && item->MinAILevel <= fakeLevel) candidates[item->Reference] = item->RandomWeight;
    return candidates.empty() ? "" : DataStructureTools::ChooseByWeight(candidates);
}

// Near the player's, among those whose season has come and which the opponent's level allows.
std::shared_ptr<Model::LeagueTier const> OpponentDataFactory::GenerateFakeLeagueTier(int opponentLevel,
                                                                                     int userLeagueTierIndex) {
    auto const feature = FeatureStore::Get(FeatureManager::LEAGUES);
    auto const league = LeaguesHelper::GetActiveLeague();
    // Without an active league or with the feature switched off there is no tier at all, and the
    // avatar then hides it; an opponent merely below the league's entry level gets the default
    // tier instead.
    if (!league || !feature || !feature->Enabled) return nullptr;
    if (opponentLevel < league->MinLevel) return LeaguesHelper::GetDefaultLeagueTier();
    int const levelsPerTier = SettingsStore::GetInt(Model::Settings::PVP_FAKE_OPPONENT_LEAGUE_TIER_MIN_LEVEL_PER_INDEX);
    float const rarity = SettingsStore::GetFloat(Model::Settings::PVP_FAKE_OPPONENT_LEAGUE_TIER_RARITY_REDUCTION);
    OrderedMap<Model::LeagueTier const*, float> candidates;
    // Tier n needs n full seasons since the league began and n steps of level: with entry at 10
    // and 5 levels per tier, tier 2 opens at level 20. The weight is the rarity raised to the
    // distance from the player's tier, so with 0.5 the same tier weighs 1, its neighbours 0.5 and
    // the next ones 0.25.
    for (auto const& tier : league->Tiers)
        if (QzoSystemTime::Now() > league->InitTime + league->SeasonDuration() * tier.Index &&
            opponentLevel >= league->MinLevel + tier.Index * levelsPerTier)
            candidates[&tier] = std::pow(rarity, static_cast<float>(std::abs(tier.Index - userLeagueTierIndex)));
    // The keys point into the league's own list of tiers, so the league has to outlive the choice.
    return candidates.empty() ? nullptr : LeaguesHelper::TierOf(league, DataStructureTools::ChooseByWeight(candidates));
}

void OpponentDataFactory::FetchRandomFacebookOpponentData(std::function<void(Profile const&)> onComplete) {
    // Each of the two callbacks holds its own copy of onComplete, and a failed search still
    // answers, with a guest's name and neither id nor photo.
    FacebookProfileHelper::GetRandomProfileData(
        [onComplete](auto const& found) {
            onComplete({found.FbId, found.Name, Sprite::Whole(found.Avatar)});
        },
        [onComplete] { onComplete({.Name = GenerateGuestName("")}); });
}

std::string OpponentDataFactory::GenerateGuestName(std::string const& facebookId) {
    return GuestNameHelper::GetGuestName(facebookId);
}

std::shared_ptr<Game::GameOpponentData> PvPOpponentDataFactory::Get() const {
    using enum Model::EquippableItem::Slots;
    auto opponent = std::make_shared<Game::GameOpponentData>();
    int const level = opponent->Level = GenerateFakeLevel(stage, userLevel);
    opponent->LeagueTier = GenerateFakeLeagueTier(level, userLeagueTierIndex);
    opponent->Hat = GenerateFakeCosmeticItem(Hat, level);
    opponent->Frame = GenerateFakeCosmeticItem(Frame, level);
    opponent->Stamp = GenerateFakeCosmeticItem(Stamp, level);
    return opponent;
}

// Draws evenly between two shares of the player's level: at level 40, ratios of 0.5 and 1.5 give
// 20 to 60, both included.
int PvPOpponentDataFactory::GenerateFakeLevel(Model::Stage const& stage, int userLevel) {
    auto const levelAt = [&](std::string_view ratio) {
        return ToInteger<std::int16_t>(SettingsStore::GetFloat(ratio) * static_cast<float>(userLevel));
    };
    int const low = levelAt(Model::Settings::PVP_FAKE_OPPONENT_MIN_LEVEL_RATIO);
    // Lifts the upper end to the lower one, so that settings in the wrong order still leave a
    // range to draw from.
    int const high = std::max<int>(low, levelAt(Model::Settings::PVP_FAKE_OPPONENT_MAX_LEVEL_RATIO));
    // The cap comes last and therefore wins, even over the stage's unlock level.
    return std::min(std::max({Torvick::Rand().Next(low, high + 1), 1, stage.UnlockLevel}), LevelStore::MaxLevel());
}
