// The signed-in player's belongings: everything that is granted, spent or asked for goes through here. The quantities
// themselves stand in PlayerItemStore; this adds what a change brings with it, such as a new level, a line in the log
// and an event on the bus. There is one, Quizora::User, made anew when the player's data loads.
#pragma once
#include "core/time/DateTime.h"
#include "engine/frame/Event.h"
#include "lobby/stages/records/Level.h"
#include "rewards/GrantedRewards.h"
#include "rewards/TransactionData.h"

namespace Model {

// What travels with EventKeys::InventoryChanged.
struct InventoryChangedData {
    std::string ItemReference;
    std::int64_t QuantityBefore = 0;
    std::int64_t QuantityAfter = 0;
};

class User {
public:
    static constexpr char const* START_DATE_KEY = "created_at";
    static constexpr char const* INITIAL_VALUES_SET = "initial_values_set";
    static constexpr char const* STORED_LEVEL_KEY = "level";
    static constexpr char const* STORED_XP_PERCENT_KEY = "xp_percent";
    static constexpr char const* PENDING_RETROACTIVE_LEVELS_KEY = "pending_retroactive_levels";
    static constexpr char const* HIGHEST_LEVEL_REWARD_GRANTED_KEY = "highest_level_reward_granted";

    // Item, change, quantity before, and why.
    using ItemUpdate = Event<std::string const&, std::int64_t, std::int64_t, TransactionData const&>;

    // Gives a new player the first stock, and follows a level curve that has changed. The listener hears of both.
    explicit User(ItemUpdate::Listener itemUpdated = {});

    std::int64_t ItemCount(std::string const& itemReference) const;
    // Power-ups of all kinds together.
    int LifelineCount() const;
    // Raised for every change that comes with transaction data.
    ItemUpdate OnItemUpdate;

    // Each entry is replaced by its alternate when the player can't earn more of it.
    GrantedRewards Grant(std::vector<ItemAmountWithData> const& rewards, TransactionData& data);
    GrantedRewards Grant(ItemAmountWithData const& stated, TransactionData& data, bool activeEventsOnly);
    GrantedRewards Grant(ItemsToGrant const& items, TransactionData& data);
    // Grants the item as it is. Without transaction data nothing is logged.
    GrantedRewards UnsafeGrant(std::string const& itemReference, TransactionData* data, std::int64_t quantity,
                               bool activeEventsOnly);

    bool CanAfford(std::string const& itemReference, std::int64_t quantity) const;
    bool CanAfford(ItemAmount const& price) const { return CanAfford(price.ItemReference, price.Amount); }
    bool CanAfford(ItemAmounts const& price) const;
    // False, and nothing is taken, when the player has too little.
    bool Consume(std::string const& itemReference, TransactionData const* data, std::int64_t quantity);
    bool Consume(ItemAmounts const& price, TransactionData const& data);
    // Only logs the use of an item that costs nothing this time.
    bool ConsumeFreeItem(std::string const& itemReference, TransactionData& data);

    int Level = 1;
    std::int64_t TotalXp() const;
    LevelStore::XpPair XpForCurrentLevel() const { return LevelStore::GetXpPair(TotalXp(), Level); }
    static int GetLevelForXpAmount(std::int64_t totalXp) { return LevelStore::GetLevel(totalXp); }
    void UpdateCurrentLevel(std::int64_t totalXp) { Level = GetLevelForXpAmount(totalXp); }
    // The XP at which a player stands so far in a level. The highest one has no end to measure by.
    std::int64_t CalculateXPForLevel(int level, float progress) const;
    // Levels that a new curve gave, whose rewards the lobby still has to hand over.
    std::optional<int> PendingRetroactiveLevels() const;
    std::optional<GrantedRewards> GrantAndClearPendingRetroactiveLevelRewards();

    // Experts who have got enough cards for their next level since the player last looked at them.
    int UpgradeableExperts = 0;
    void ClearUpgradeableExperts() { UpgradeableExperts = 0; }

    static bool FirstTimePlaying();
    DateTime InstallDate() const;
    static std::optional<DateTime> StoredInstallDate();
    int DaysSinceInstall() const;

private:
    void SetDefaultValues();
    void StoreInitialDataForChooseCategories();
    void CatchUpWithExperts();

    void OnXpGrant(std::int64_t newTotal, std::string const& source);
    void StoreXPData() const;
    void RecordRewardsGrantedUpToLevel(int level) const;
    void MigrateLevelProgressionIfCurveChanged();
    void UpdateXpToMaintainStoredLevelAndProgression(int storedLevel, float storedProgress) const;
    void PrepareRetroactiveLevelUpData(int storedLevel, int newLevel) const;
};

}
