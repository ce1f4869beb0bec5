// The player's progress toward the goals that open rooms and start nudges. A goal is tracked from the moment a feature
// writes a record for it; progress of a kind then reaches every tracked goal of that kind.
#pragma once
#include "core/BasicSingleton.h"
#include "core/collections/OrderedMap.h"
#include "core/time/DateTime.h"
#include "events/records/DynamicCriteria.h"

namespace Model {

// A value: a changed copy counts once it is written to the store.
struct PlayerDynamicCriteria {
    std::shared_ptr<DynamicCriteria const> Criteria;
    DateTime StartDate;
    std::int64_t StoredProgress = 0;
    std::int64_t ProgressObserved = 0; // what the player has been shown
    std::optional<bool> OverrideEnabled;

    std::int64_t ProgressMade() const;
    bool HasFulfilledCriteria() const { return ProgressMade() >= Criteria->Requirement; }
    bool HasUnseenProgress() const { return ProgressMade() != ProgressObserved; }

    bool Enabled() const { return OverrideEnabled.value_or(Criteria->Enabled); }
    bool HasOverriddenEnabled() const { return OverrideEnabled.has_value(); }
    void SetEnabled(bool enabled) { OverrideEnabled = enabled; }
    void UseDefaultEnabled() { OverrideEnabled.reset(); }
};

// Goals that are switched off count for nothing in any of these.
namespace PlayerDynamicCriteriaExtensions {
using Records = std::vector<PlayerDynamicCriteria>;
Records FulfilledCriterias(Records const& records);
Records UnseenCriterias(Records const& records);
bool HasAnyFulfilledCriteria(Records const& records);
bool HasAllFulfilledCriteria(Records const& records);
}

class PlayerDynamicCriteriaStore : public BasicSingleton<PlayerDynamicCriteriaStore> {
public:
    static constexpr std::string_view MODEL = "player_dynamic_criteria";

    void Load();
    void Unload();

    std::vector<PlayerDynamicCriteria> All() const;
    bool HasPlayerDynamicCriteria(DynamicCriteria const& criteria) const;
    // One that is not tracked raises KeyNotFound.
    PlayerDynamicCriteria GetPlayerDynamicCriteria(DynamicCriteria const& criteria) const;

    void SetProgress(DynamicCriteria::FulfillmentType type, int progress);
    void AddProgress(DynamicCriteria::FulfillmentType type, int progress);
    void Write(PlayerDynamicCriteria const& record);
    void Delete(DynamicCriteria const& criteria);

private:
    friend class BasicSingleton<PlayerDynamicCriteriaStore>;
    PlayerDynamicCriteriaStore() = default;

    OrderedMap<std::string, PlayerDynamicCriteria> registry;
    bool isLoaded = false;
};

}
