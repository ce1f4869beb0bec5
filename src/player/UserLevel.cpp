// The level half of the player: it follows from the XP, and a new level curve neither takes levels away nor lets them
// pass without their rewards.
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/numbers/MathTools.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"

namespace Model {
namespace {

// Progress is a fraction of a level, so a stored 0.400 and a present 0.405 count as the same
// place.
constexpr float LEVEL_PROGRESS_PERCENT_TOLERANCE = 0.01f;

int RewardPerLevel() { return SettingsStore::GetInt(Model::Settings::LEVEL_UP_REWARD_HARD_CURRENCY); }

// What can't be read counts as never stored: the level follows from the XP in any case.
template <class T> std::optional<T> StoredNumber(char const* key) {
    return ReadNumber<T>(UserDataStore::GetString(key, ""));
}

float Progress(LevelStore::XpPair pair) { return static_cast<float>(pair.Gained) / static_cast<float>(pair.Span); }

TransactionData LevelUpData(char const* name, std::string const& source, int oldLevel, int newLevel) {
    return TransactionData(name, source, EventData().SetOldLevel(oldLevel).SetNewLevel(newLevel));
}

}

std::int64_t User::TotalXp() const { return ItemCount(ItemStore::XP); }

// The store must already hold the new quantity, because StoreXPData reads the XP from there and
// not from newTotal. Going from level 4 to 6 raises one LevelUp event with 6, then pays two
// rewards, logged as 4 to 5 and 4 to 6.
void User::OnXpGrant(std::int64_t newTotal, std::string const& source) {
    int const oldLevel = Level;
    UpdateCurrentLevel(newTotal);
    StoreXPData();
    if (Level <= oldLevel) return;
    EventManager::Trigger(EventKeys::LevelUp, Level);
    for (int level = oldLevel + 1; level <= Level; ++level) {
        auto data = LevelUpData("player_level_up", source, oldLevel, level);
        data.Data.SetMatchId(std::nullopt); // the logger fills in the match that is on
        UnsafeGrant(ItemStore::HARD_CURRENCY, &data, RewardPerLevel(), true);
    }
    RecordRewardsGrantedUpToLevel(Level);
}

void User::StoreXPData() const {
    UserDataStore::Set(STORED_XP_PERCENT_KEY, Progress(XpForCurrentLevel()));
    UserDataStore::Set(STORED_LEVEL_KEY, Level);
}

// Keeps the higher number, so a curve that lowers the level can't make rewards already paid fall
// due again.
void User::RecordRewardsGrantedUpToLevel(int level) const {
    int const highest = StoredNumber<int>(HIGHEST_LEVEL_REWARD_GRANTED_KEY).value_or(0);
    UserDataStore::Set(HIGHEST_LEVEL_REWARD_GRANTED_KEY, std::max(level, highest));
}

// Level must already follow from the XP under the present curve, since the stored level is
// compared with it. Without a usable stored pair nothing is changed.
void User::MigrateLevelProgressionIfCurveChanged() {
    auto const level = StoredNumber<int>(STORED_LEVEL_KEY);
    auto const progress = StoredNumber<float>(STORED_XP_PERCENT_KEY);
    if (!level || *level < 1 || !progress || !std::isfinite(*progress)) return;
    int const storedLevel = *level;
    float const storedProgress = *progress;
    bool const sameProgress = MathTools::ApproximatelyWithinRange(Progress(XpForCurrentLevel()), storedProgress,
                                                                  LEVEL_PROGRESS_PERCENT_TOLERANCE);
    // Within the same level a different fraction counts in either direction. With the setting off
    // such a player falls through all branches and keeps his XP.
    bool const wouldGain = storedLevel < Level || (storedLevel == Level && !sameProgress);

    if (wouldGain && SettingsStore::GetBool(Model::Settings::LEVEL_CURVE_MAINTAIN_CURRENT_LEVEL_IF_CURVE_CHANGED)) {
        UpdateXpToMaintainStoredLevelAndProgression(storedLevel, storedProgress);
    } else if (Level < storedLevel) {
        // The new curve may be shorter. If 60 was stored, the curve ends at 50 and the XP gives
        // 45, he is lifted to 50; if the XP already gives 50, it stays untouched.
        if (Level != LevelStore::MaxLevel())
            UpdateXpToMaintainStoredLevelAndProgression(std::min(storedLevel, LevelStore::MaxLevel()), storedProgress);
    } else if (storedLevel < Level) {
        PrepareRetroactiveLevelUpData(storedLevel, Level);
    }
    // The XP may have been rewritten above, so Level is worked out again before the pair is stored
    // for the next comparison.
    UpdateCurrentLevel(TotalXp());
    StoreXPData();
}

// With levels that start at 1000 and 1500, a progress of 0.4 gives 1200. At the highest level the
// present XP is kept if it is more than the start.
std::int64_t User::CalculateXPForLevel(int level, float progress) const {
    std::int64_t const start = LevelStore::XpRequired(level);
    if (level >= LevelStore::MaxLevel()) return std::max(start, TotalXp());
    return MathTools::LerpLong(start, LevelStore::XpRequired(level + 1), progress);
}

// Sets the XP itself: this is no grant, and nobody hears of it.
void User::UpdateXpToMaintainStoredLevelAndProgression(int storedLevel, float storedProgress) const {
    PlayerItemStore::SetQuantity(ItemStore::XP, CalculateXPForLevel(storedLevel, storedProgress));
}

void User::PrepareRetroactiveLevelUpData(int storedLevel, int newLevel) const {
    // Levels already paid for are left out: stored 10, highest rewarded 12 and new level 14 leave
    // 2 pending, not 4.
    int const rewarded = std::max(StoredNumber<int>(HIGHEST_LEVEL_REWARD_GRANTED_KEY).value_or(0), storedLevel);
    UserDataStore::Set(PENDING_RETROACTIVE_LEVELS_KEY, std::max(0, newLevel - rewarded));
}

std::optional<int> User::PendingRetroactiveLevels() const {
    int const pending = StoredNumber<int>(PENDING_RETROACTIVE_LEVELS_KEY).value_or(0);
    return pending > 0 ? std::optional(pending) : std::nullopt;
}

std::optional<GrantedRewards> User::GrantAndClearPendingRetroactiveLevelRewards() {
    auto const pending = PendingRetroactiveLevels();
    if (!pending) return std::nullopt;
    // Multiplied in 64 bits and then clamped, so a large reward times many levels can't overflow
    // the int.
    int const amount = Clamped<int>(std::int64_t{RewardPerLevel()} * *pending);
    auto data = LevelUpData("retroactive_level_up", "", Level - *pending, Level);

    // The grant and the cleared count are committed together; apart, an interruption could pay the
    // levels twice or lose them.
    Com::Tarv::Sqlite::Transaction transaction;
    auto granted = Grant(ItemAmountWithData(ItemStore::HARD_CURRENCY, amount), data, true);
    UserDataStore::Set(PENDING_RETROACTIVE_LEVELS_KEY, 0);
    RecordRewardsGrantedUpToLevel(Level);
    transaction.Commit();
    return granted;
}

}
