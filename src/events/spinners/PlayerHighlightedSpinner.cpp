/*
 * Keeps, for each prize wheel the player has, when its timer started and how many spins he has
 * made since. The raw records are cached for the run and stored in the player's database; callers
 * get values made from them, with ticket source and rewards chosen anew for the player's current
 * stats. Load has to come first, as it fills the cache and the reference stores that the values
 * are built from. Schedule then adds and removes wheels by eligibility, and a spin updates them
 * through UpdatePlayerSpinnersAfterSpin.
 */
#include "events/spinners/PlayerHighlightedSpinner.h"

#include "core/Failures.h"
#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"
#include "player/PlayerStats.h"

namespace Model {

// The stored form of a wheel, with dates as text. Changes reach the database only through Write.
struct PlayerHighlightedSpinnerRawData : PlayerRecord<PlayerHighlightedSpinnerRawData> {
    using PlayerRecord::PlayerRecord;

    std::string HighlightedSpinnerReference;
    int NumSpinsDuringTimer = 0;
    std::string SpinnerStartDate;
    std::string LastFreeSpinDate; // where earlier versions kept the start

    void UpdateAccordingTo(DateTime startDate, int spins) {
        SpinnerStartDate = TimeTools::StringFromDate(startDate);
        NumSpinsDuringTimer = spins;
        Write();
    }
    void MigrateLastFreeSpinToSpinStartDate() {
        // Nothing is written for a record whose old date reads as the default one.
        if (ReadStoredDate("PlayerHighlightedSpinner", LastFreeSpinDate) == DateTime()) return;
        SpinnerStartDate = std::exchange(LastFreeSpinDate, "");
        Write();
    }
    PlayerHighlightedSpinner Value() const {
        return PlayerHighlightedSpinner(HighlightedSpinnerStore::Get(HighlightedSpinnerReference),
                                        PastOrNever(ReadStoredDate("PlayerHighlightedSpinner", SpinnerStartDate)),
                                        NumSpinsDuringTimer);
    }
};

}

template <> struct Describe<Model::PlayerHighlightedSpinnerRawData> {
    using Record = Model::PlayerHighlightedSpinnerRawData;
    static constexpr std::string_view model = "player_highlighted_spinner";
    // The stored names are not always those of the members: SpinnerStartDate is kept as
    // spin_start_date.
    static constexpr FieldList fields{
        Field{"highlighted_spinner", &Record::HighlightedSpinnerReference},
        Member<&Record::NumSpinsDuringTimer>,
        Field{"spin_start_date", &Record::SpinnerStartDate},
        Member<&Record::LastFreeSpinDate>,
    };
};

namespace Model {

// The spinner must not be null. Ticket source and rewards are read through the member, since the
// parameter has been moved from; Spinner therefore has to be declared before them.
PlayerHighlightedSpinner::PlayerHighlightedSpinner(HighlightedSpinnerStore::Row spinner, DateTime startDate, int spins)
    : Spinner(std::move(spinner))
    , TicketSource(Spinner->UserSegmentedTicketSource(*PlayerStats::GetUserInstance()))
    , Rewards(Spinner->UserSegmentedRewards(*PlayerStats::GetUserInstance()))
    , SpinnerStartDate(startDate)
    , NumOfSpinsDuringTimer(spins) {}

DateTime PlayerHighlightedSpinner::SpinnerRefreshDate() const {
    // A start at 10:00 with 24 hours refreshes at 10:00 the next day. Without a ticket source the
    // date is never reached.
    return TicketSource ? SpinnerStartDate + std::chrono::hours(TicketSource->HoursTilRefresh) : DateTime::MaxValue();
}

bool PlayerHighlightedSpinner::SpinnerCanRefresh() const { return QzoSystemTime::Now() >= SpinnerRefreshDate(); }

bool PlayerHighlightedSpinner::HasSpinsLeft() const {
    // A maximum of 0 means no limit. With 3, the counts 0 to 2 leave a spin and 3 does not.
    return Rewards && (Rewards->MaxPurchases == 0 || NumOfSpinsDuringTimer < Rewards->MaxPurchases);
}

namespace PlayerHighlightedSpinnerStore {
namespace {

using Record = std::shared_ptr<PlayerHighlightedSpinnerRawData>;

struct Wheels {
    std::vector<Record> records;
    bool loaded = false;
};
std::vector<Record>& Records() { return RunState<Wheels>().records; }

Record Find(HighlightedSpinner const& spinner) {
    return ListExtensions::Find(
        Records(), [&](Record const& record) { return record->HighlightedSpinnerReference == spinner.Reference; });
}

}

void Load(bool force) {
    auto& wheels = RunState<Wheels>();
    if (wheels.loaded && !force) return;
    // The reference rows come first: the loop below checks each record against them.
    HighlightedSpinnerStore::Load();
    HighlightedSpinnerTicketSourceStore::Load();
    HighlightedSpinnerRewardsStore::Load();
    wheels.records.clear();
    for (auto const& record : PlayerData::ReadAllFromDB<PlayerHighlightedSpinnerRawData>())
        if (HighlightedSpinnerStore::Contains(record->HighlightedSpinnerReference)) {
            record->MigrateLastFreeSpinToSpinStartDate();
            wheels.records.push_back(record);
        } else {
            // A record whose wheel no longer exists is deleted, as Value could not build anything
            // from it.
            record->Delete();
        }
    // Set last, so a load that throws halfway is done again next time.
    wheels.loaded = true;
}

void Unload() { RunState<Wheels>() = {}; }

std::vector<PlayerHighlightedSpinner> AllPlayerHighlightedSpinners() {
    return ListExtensions::Map(Records(), [](Record const& record) { return record->Value(); });
}

bool HasPlayerHighlightedSpinner(HighlightedSpinner const& spinner) { return Find(spinner) != nullptr; }

PlayerHighlightedSpinner Get(HighlightedSpinner const& spinner) {
    if (auto const record = Find(spinner)) return record->Value();
    // Callers that are not sure ask HasPlayerHighlightedSpinner first.
    throw KeyNotFound("The player has no spinner " + spinner.Reference);
}

void RefreshNumberOfSpinsIfTimerRefreshed() {
    if (!QzoSystemTime::HasServerTime()) return; // or who turns the device's clock gets another spin
    // Only the count goes back to 0. The start date stays, so the refresh date remains in the past
    // and the wheel can be spun until the next spin restarts its timer.
    for (auto const& record : Records())
        if (auto const value = record->Value();
            value.NumOfSpinsDuringTimer > 0 && value.SpinnerRefreshDate() < QzoSystemTime::Now())
            record->UpdateAccordingTo(value.SpinnerStartDate, 0);
}

void UpdatePlayerSpinnersAfterSpin(PlayerHighlightedSpinner const& spun) {
    auto const record = Find(*spun.Spinner);
    // Wheels without a limit keep the count at 0.
    bool const counts = spun.Rewards && spun.Rewards->MaxPurchases > 0;
    // Read before Write changes the record: a stored 2 becomes 3, and a wheel without a record
    // takes the count handed in.
    int const spins = record ? record->NumSpinsDuringTimer + 1 : spun.NumOfSpinsDuringTimer;
    Com::Tarv::Sqlite::Transaction transaction;
    Write(PlayerHighlightedSpinner(spun.Spinner, spun.SpinnerStartDate, counts ? spins : 0));
    bool const bought = spun.TicketSource && spun.TicketSource->CanPayToSpin();
    for (auto const& each : Records()) {
        auto const source = each->Value().TicketSource;
        // The wheels share their timer: a spin gives them all its start date. A paid spin leaves
        // out those with free spins, or buying would push the next free spin back.
        if (bought && source && source->HasFreeSpins()) continue;
        // Each wheel keeps its own count. The one just spun has its new count from Write above.
        each->UpdateAccordingTo(spun.SpinnerStartDate, each->NumSpinsDuringTimer);
    }
    transaction.Commit();
}

void Write(PlayerHighlightedSpinner const& spinner) {
    // Updates the wheel's record or creates it, so a wheel has one record at most.
    auto record = Find(*spinner.Spinner);
    if (!record) {
        record = std::make_shared<PlayerHighlightedSpinnerRawData>(spinner.Spinner->Reference);
        record->HighlightedSpinnerReference = spinner.Spinner->Reference;
        Records().push_back(record);
    }
    record->UpdateAccordingTo(spinner.SpinnerStartDate, spinner.NumOfSpinsDuringTimer);
}

void Delete(HighlightedSpinner const& spinner) {
    // Holds a share of the record, so it lives on while it is erased from the cache.
    auto const record = Find(spinner);
    if (!record) return;
    record->Delete();
    std::erase(Records(), record);
}

}

// Losing eligibility drops timer and count, so a wheel that returns later starts afresh. An
// eligible wheel with a record is left alone and its timer runs on.
void HighlightedSpinnerScheduler::Schedule() {
    for (auto const& spinner : HighlightedSpinnerStore::All())
        if (!spinner->IsEligible())
            PlayerHighlightedSpinnerStore::Delete(*spinner);
        else if (!PlayerHighlightedSpinnerStore::HasPlayerHighlightedSpinner(*spinner))
            PlayerHighlightedSpinnerStore::Write(PlayerHighlightedSpinner(spinner));
}

}
