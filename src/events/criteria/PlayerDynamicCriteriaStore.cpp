/*
 * Keeps the player's goal records in memory, keyed by the reference of the goal, and mirrors them
 * in the local database. Load joins each stored row with its goal from the reference data and must
 * run before the lookups can find stored records. Readers get copies, so a change counts once it
 * passes through Write, which saves the row and then replaces the entry in the registry.
 * SetProgress and AddProgress take that same way for the tracked goals of one kind.
 */
#include "events/criteria/PlayerDynamicCriteriaStore.h"

#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/PlayerData.h"
#include "data/local/StoredDate.h"

struct PlayerDynamicCriteriaRawData : PlayerRecord<PlayerDynamicCriteriaRawData> {
    using PlayerRecord::PlayerRecord;

    std::string CriteriaReference;
    std::string StartDate;
    std::int64_t ProgressMade = 0;
    std::int64_t ProgressObserved = 0;
    // Tells whether EnabledValue is the player's own setting or just a copy of the goal's default.
    bool HasOveriddenEnabled = false;
    bool EnabledValue = false;
};

template <> struct Describe<PlayerDynamicCriteriaRawData> {
    using Record = PlayerDynamicCriteriaRawData;
    static constexpr std::string_view model = Model::PlayerDynamicCriteriaStore::MODEL;
    static constexpr FieldList fields{
        Member<&Record::CriteriaReference>,
        Member<&Record::StartDate>,
        Member<&Record::ProgressMade>,
        Member<&Record::ProgressObserved>,
        Field{"has_overriden_enabled", &Record::HasOveriddenEnabled},
        Member<&Record::EnabledValue>,
    };
};

namespace Model {

// Timed goals ignore StoredProgress and count from StartDate at each call: one that started 90
// seconds ago yields 90, with no write in between.
std::int64_t PlayerDynamicCriteria::ProgressMade() const {
    if (Criteria->Type != DynamicCriteria::FulfillmentType::TimeSinceStartedSeconds) return StoredProgress;
    return std::chrono::duration_cast<std::chrono::seconds>(QzoSystemTime::Now() - StartDate).count();
}

namespace PlayerDynamicCriteriaExtensions {

Records FulfilledCriterias(Records const& records) {
    return ListExtensions::Filter(records, [](auto const& one) { return one.Enabled() && one.HasFulfilledCriteria(); });
}

Records UnseenCriterias(Records const& records) {
    return ListExtensions::Filter(records, [](auto const& one) { return one.Enabled() && one.HasUnseenProgress(); });
}

bool HasAnyFulfilledCriteria(Records const& records) { return !FulfilledCriterias(records).empty(); }

// Goals that are switched off don't stand in the way, so an empty list, or one with nothing
// switched on, gives true. HasAnyFulfilledCriteria gives false for the same list.
bool HasAllFulfilledCriteria(Records const& records) {
    return std::ranges::all_of(records, [](auto const& one) { return !one.Enabled() || one.HasFulfilledCriteria(); });
}

}

void PlayerDynamicCriteriaStore::Load() {
    // Repeated calls cost nothing until Unload clears the flag.
    if (isLoaded) return;
    // The goals must be there first, because each row below is looked up among them.
    DynamicCriteriaStore::Load();
    registry.clear();
    for (auto const& stored : PlayerData::ReadAllFromDB<PlayerDynamicCriteriaRawData>()) {
        auto const criteria = DynamicCriteriaStore::Get(stored->CriteriaReference);
        if (!criteria) {
            // A depot without any rows has more likely failed than been emptied on purpose.
            if (DynamicCriteriaStore::Count() > 0) stored->Delete();
            // The row gets no entry in the registry, even when it stays in the database for a
            // later load.
            continue;
        }
        DateTime const written = ReadStoredDate("PlayerDynamicCriteriaStore", stored->StartDate);
        // Never, and a room that has just opened would close.
        DateTime const start = BeginningOrNow(written);
        // Writes only when the date was replaced, so that the next load finds the same start
        // instead of a new one.
        if (start != written) {
            stored->StartDate = TimeTools::StringFromDate(start);
            stored->Write();
        }
        PlayerDynamicCriteria record{criteria, start, stored->ProgressMade, stored->ProgressObserved, std::nullopt};
        // EnabledValue is filled in even without an override. Taking it over without this check
        // would freeze the goal's default as it was at the last write.
        if (stored->HasOveriddenEnabled) record.SetEnabled(stored->EnabledValue);
        registry.insert_or_assign(criteria->Reference, std::move(record));
    }
    // Set last, so a load that broke off midway is done again in full.
    isLoaded = true;
}

void PlayerDynamicCriteriaStore::Unload() {
    isLoaded = false;
    registry.clear();
}

std::vector<PlayerDynamicCriteria> PlayerDynamicCriteriaStore::All() const {
    std::vector<PlayerDynamicCriteria> records;
    for (auto const& [reference, record] : registry) records.push_back(record);
    return records;
}

bool PlayerDynamicCriteriaStore::HasPlayerDynamicCriteria(DynamicCriteria const& criteria) const {
    return registry.contains(criteria.Reference);
}

PlayerDynamicCriteria PlayerDynamicCriteriaStore::GetPlayerDynamicCriteria(DynamicCriteria const& criteria) const {
    return registry.at(criteria.Reference);
}

void PlayerDynamicCriteriaStore::SetProgress(DynamicCriteria::FulfillmentType type, int progress) {
    for (auto& record : All()) {
        // An unchanged value is skipped to spare a database write.
        if (record.Criteria->Type != type || record.StoredProgress == progress) continue;
        record.StoredProgress = progress;
        Write(record);
    }
}

// Adds to what is there: 3 with a progress of 2 becomes 5. Goals that are switched off gather
// progress too. The loop runs over the copies from All, so Write may change the registry
// meanwhile.
void PlayerDynamicCriteriaStore::AddProgress(DynamicCriteria::FulfillmentType type, int progress) {
    for (auto& record : All()) {
        if (record.Criteria->Type != type) continue;
        record.StoredProgress = record.ProgressMade() + progress;
        Write(record);
    }
}

void PlayerDynamicCriteriaStore::Write(PlayerDynamicCriteria const& record) {
    // The reference of the goal is also that of the row, which gives each goal one row and lets
    // Delete find it without a search.
    PlayerDynamicCriteriaRawData stored(record.Criteria->Reference);
    stored.CriteriaReference = stored.Reference;
    stored.StartDate = TimeTools::StringFromDate(record.StartDate);
    stored.ProgressMade = record.ProgressMade();
    stored.ProgressObserved = record.ProgressObserved;
    stored.HasOveriddenEnabled = record.HasOverriddenEnabled();
    stored.EnabledValue = record.Enabled();
    stored.Write();
    registry.insert_or_assign(stored.Reference, record);
}

void PlayerDynamicCriteriaStore::Delete(DynamicCriteria const& criteria) {
    // Deleting a goal that is not tracked does nothing.
    if (!HasPlayerDynamicCriteria(criteria)) return;
    PlayerDynamicCriteriaRawData(criteria.Reference).Delete();
    registry.erase(criteria.Reference);
}

}
