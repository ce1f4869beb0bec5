/*
 * Keeps the player's rooms as raw records, in memory and in the database, and builds controllers
 * from them on demand. Load reads the records after the stores that they refer to, and drops those
 * that no longer fit. A controller is a copy, so changes to it last only through Write, which
 * saves the track's progress along with the record. ReopenWhatStillRuns restores periods that were
 * put aside and then reads the stores anew, since their contents in memory are out of date.
 */
#include "lobby/rooms/PlayerLockedStageStore.h"

#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/Chapter.h"
#include "data/local/PlayerData.h"
#include "data/local/Transaction.h"
#include "rewards/tracks/PlayerRewardTrackStore.h"

struct PlayerLockedStageRawData : PlayerRecord<PlayerLockedStageRawData> {
    using PlayerRecord::PlayerRecord;

    std::string CostItemReference;
    int CostAmount = 0;
    std::string RewardTrackReference;
    std::string CurrentStateReference;
    bool ShowedUnlockModalAgain = false;
};

template <> struct Describe<PlayerLockedStageRawData> {
    using Record = PlayerLockedStageRawData;
    static constexpr std::string_view model = Model::PlayerLockedStageStore::MODEL;
    static constexpr FieldList fields{
        Member<&Record::CostItemReference>,      Member<&Record::CostAmount>,
        Member<&Record::RewardTrackReference>,   Member<&Record::CurrentStateReference>,
        Member<&Record::ShowedUnlockModalAgain>,
    };
};

namespace Model {
namespace {

// In the order of the states.
constexpr std::string_view roomStateNames[]{"LockedState", "UnlockedState", "UnlockedWithoutSetUpState",
                                            "CooldownState"};

// "CooldownState" is found at index 3 and becomes the state with that number; an unknown name
// gives nothing, which makes the record unfit to compile.
std::optional<LockedStageController::State> RoomStateNamed(std::string_view name) {
    auto const found = std::ranges::find(roomStateNames, name);
    if (found == std::end(roomStateNames)) return {};
    return static_cast<LockedStageController::State>(found - std::begin(roomStateNames));
}

// Checks what Compile relies on without asking again: the room, a known state name, the track and
// the player's progress on it.
bool CanBeCompiled(PlayerLockedStageRawData const& record) {
    auto const track = RewardTrackStore::Get(record.RewardTrackReference);
    return LockedStageStore::Contains(record.Reference) && RoomStateNamed(record.CurrentStateReference) && track &&
           PlayerRewardTrackStore::Instance().HasPlayerRewardTrack(*track);
}

// Where the clock goes slow, what was put aside may lie ahead.
bool HasBegun(Chapter::Content const& openPeriod) {
    std::string const now = TimeTools::StringFromDate(QzoSystemTime::Now());
    return std::ranges::any_of(openPeriod, [&](auto const& row) {
        Json const* const start = row.second.Find("start_date");
        // The dates are compared as text, which holds as long as both are written in a form that
        // sorts by time. A single row that has started is enough; rows without a start date do not
        // count.
        return start && start->AsText() <= now;
    });
}

LockedStageController Compile(PlayerLockedStageRawData const& record) {
    auto const track = RewardTrackStore::Get(record.RewardTrackReference);
    return {LockedStageStore::Get(record.Reference),
            {record.CostItemReference, record.CostAmount},
            PlayerRewardTrackStore::Instance().GetPlayerRewardTrack(*track),
            RoomStateNamed(record.CurrentStateReference).value(),
            record.ShowedUnlockModalAgain};
}

}

void PlayerLockedStageStore::Load() {
    if (isLoaded) return;
    // Both stores come first because CanBeCompiled asks them, and a record that fails there is
    // deleted from the database.
    LockedStageStore::Load();
    PlayerRewardTrackStore::Instance().Load();
    registry.clear();
    for (auto const& record : PlayerData::ReadAllFromDB<PlayerLockedStageRawData>()) {
        if (CanBeCompiled(*record))
            registry.insert_or_assign(record->Reference, record);
        else
            record->Delete();
    }
    isLoaded = true;
}

void PlayerLockedStageStore::Unload() {
    isLoaded = false;
    registry.clear();
}

std::vector<LockedStageController> PlayerLockedStageStore::All() const {
    std::vector<LockedStageController> controllers;
    // New reference data may have taken a room away since the load.
    for (auto const& [reference, record] : registry)
        if (CanBeCompiled(*record)) controllers.push_back(Compile(*record));
    return controllers;
}

std::vector<LockedStageStore::Row> PlayerLockedStageStore::Unlocked() const {
    std::vector<LockedStageStore::Row> open;
    for (auto const& controller : All())
        if (controller.IsUnlocked()) open.push_back(controller.LockedStage);
    return open;
}

LockedStageController PlayerLockedStageStore::GetPlayerLockedStage(LockedStage const& room) const {
    return Compile(*registry.at(room.Reference));
}

void PlayerLockedStageStore::ReopenWhatStillRuns() {
    // Without the server's time there is nothing to tell a clock that ran ahead from the right
    // one, so the rooms stay as they are.
    if (!QzoSystemTime::HasServerTime()) return;
    bool reopened = false;
    for (auto const& room : All()) {
        if (room.IsUnlocked()) continue;
        auto const period = room.OpenPeriod();
        // Of the periods put aside, this picks the one that ends soonest after now. One that has
        // already ended is not taken up, so a room that closed in due time stays closed.
        auto const end = period.EarliestAfter(QzoSystemTime::Now());
        if (end && HasBegun(period.Read(*end).value())) reopened |= period.TakeUp(*end);
    }
    if (!reopened) return;
    // These stores still hold what they read before the periods were taken up. The tracks are only
    // unloaded here, because Load below reads them again; the criteria need their own Load.
    PlayerRewardTrackStore::Instance().Unload();
    PlayerDynamicCriteriaStore::Instance().Unload();
    PlayerDynamicCriteriaStore::Instance().Load();
    Unload();
    Load();
    // The rooms just reopened are open like the others now, so their period is put aside again
    // from the fresh data.
    for (auto const& room : All())
        if (room.IsUnlocked()) room.PutOpenPeriodAside();
}

void PlayerLockedStageStore::Write(LockedStageController const& controller) {
    auto const record = std::make_shared<PlayerLockedStageRawData>(controller.LockedStage->Reference);
    record->CostItemReference = controller.CostToPlay.ItemReference;
    record->CostAmount = controller.CostToPlay.Amount;
    record->RewardTrackReference = controller.RewardTrack.RewardTrack->Reference;
    record->CurrentStateReference = roomStateNames[static_cast<std::size_t>(controller.CurrentState())];
    record->ShowedUnlockModalAgain = controller.ShowedUnlockModalAgain;

    // The track and the record go into one transaction, so that the progress and the state belong
    // together. The registry follows after the commit, and later reads see the new record.
    Com::Tarv::Sqlite::Transaction transaction;
    PlayerRewardTrackStore::Instance().Write(controller.RewardTrack);
    record->Write();
    transaction.Commit();
    registry.insert_or_assign(record->Reference, record);
}

// Does nothing for a room without a record. The progress on the track is not touched here.
void PlayerLockedStageStore::Delete(LockedStage const& room) {
    if (!HasPlayerLockedStage(room)) return;
    registry.at(room.Reference)->Delete();
    registry.erase(room.Reference);
}

}
