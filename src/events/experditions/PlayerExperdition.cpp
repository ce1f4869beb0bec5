/*
 * Keeps the player's drawn missions in the local database and in a copy in memory. One metadata
 * row holds the event's reference and the number of missions, and each mission has a numbered row
 * of its own. Load fills the copy, GetSavedExperdition hands out a duplicate of it, and a change
 * counts only once WriteExperdition has saved it. The missions' own methods change just the object
 * they are called on.
 */
#include "events/experditions/PlayerExperdition.h"

#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Chapter.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"

using Com::Tarv::Utilities::Log::Exception;
using States = PlayerExperditionMission::MissionStates;

namespace {

constexpr char const* metadataReference = "event_player_experdition_metadata";

std::string RowOf(int index) { return "event_player_experdition_mission_" + NumberText(index); }

// NumMissions decides which numbered rows count; a row beyond it is ignored even if it is still
// there.
struct PlayerExperditionMetadataSaveData : PlayerRecord<PlayerExperditionMetadataSaveData> {
    using PlayerRecord::PlayerRecord;
    std::string ExperditionReference;
    int NumMissions = 0;
};

struct PlayerExperditionMissionSaveData : PlayerRecord<PlayerExperditionMissionSaveData> {
    using PlayerRecord::PlayerRecord;
    std::string constructedMissionReference;
    std::string missionReference;
    std::string missionCategoryReference;
    std::string missionRewardReference;
    int missionStateInt = 0; // from 1 on
    // This and the expert slots stay empty for a mission that nobody has set out on.
    std::optional<std::string> timeStartedString;
    std::optional<std::string> assignedExpertReference1;
    std::optional<std::string> assignedExpertReference2;
    std::optional<std::string> assignedExpertReference3;
    int promisedCoins = 0;

    PlayerExperditionMission Mission() const {
        PlayerExperditionMission mission{constructedMissionReference, missionReference, missionCategoryReference,
                                         missionRewardReference};
        // The saved number is one above the enum's: 1 is Ready, 2 InProgress, 3 Finished. Any
        // other number is read as Ready.
        if (missionStateInt == 2) mission.MissionState = States::InProgress;
        if (missionStateInt == 3) mission.MissionState = States::Finished;
        // If no time comes out of this, a mission under way is not sound, and Load leaves it out.
        if (timeStartedString && !timeStartedString->empty())
            mission.TimeStarted = PastOrNever(ReadStoredDate("PlayerExperdition", *timeStartedString));
        // An expert whose row is gone is skipped and the rest move up: with slot 2 lost, slots 1
        // and 3 become the first and second expert.
        for (auto const& slot : {assignedExpertReference1, assignedExpertReference2, assignedExpertReference3})
            if (auto const expert = slot ? ExpertStore::Get(*slot) : nullptr) mission.AssignedExperts.push_back(expert);
        mission.PromisedCoins = promisedCoins;
        return mission;
    }
};

}

template <> struct Describe<PlayerExperditionMetadataSaveData> {
    using Record = PlayerExperditionMetadataSaveData;
    // GoOnWith passes this name and the one of the mission records to Chapter, so both must stay
    // in step with the saved data.
    static constexpr std::string_view model = "player_experdition_metadata_save_data";
    static constexpr FieldList fields{Member<&Record::ExperditionReference>, Member<&Record::NumMissions>};
};

template <> struct Describe<PlayerExperditionMissionSaveData> {
    using Record = PlayerExperditionMissionSaveData;
    static constexpr std::string_view model = "player_experdition_mission_save_data";
    static constexpr FieldList fields{
        Field{"constructed_mission_reference", &Record::constructedMissionReference},
        Field{"mission_reference", &Record::missionReference},
        Field{"mission_category_reference", &Record::missionCategoryReference},
        Field{"mission_reward_reference", &Record::missionRewardReference},
        Field{"mission_state_int", &Record::missionStateInt},
        Field{"time_started_string", &Record::timeStartedString},
        Field{"assigned_expert_reference_1", &Record::assignedExpertReference1},
        Field{"assigned_expert_reference_2", &Record::assignedExpertReference2},
        Field{"assigned_expert_reference_3", &Record::assignedExpertReference3},
        Field{"promised_coins", &Record::promisedCoins},
    };
};

// One mission.

bool PlayerExperditionMission::IsSound() const {
    return Mission() && MissionCategory() && MissionReward() && (MissionState != States::InProgress || TimeStarted);
}

bool PlayerExperditionMission::IsClaimable() const {
    // IsSound comes first, since without a start time GetMissionEndTime would only report an
    // error. The end itself is not enough: a mission of 30 minutes begun at 10:00 is claimable
    // just after 10:30, not at 10:30 sharp.
    return MissionState == States::InProgress && IsSound() && QzoSystemTime::Now() > GetMissionEndTime();
}

DateTime PlayerExperditionMission::GetMissionEndTime() const {
    if (MissionState == States::InProgress && IsSound()) return *TimeStarted + MissionCategory()->Duration();
    Exception("PlayerExperditionMission",
              "Attempted to call `GetMissionEndTime` on a mission that is not in progress. This is not supported.");
    // The latest possible date, so a caller that compares with it sees a mission that has not
    // ended.
    return DateTime::MaxValue();
}

void PlayerExperditionMission::MarkMissionStarted(DateTime time, std::vector<ExpertStore::Row> experts) {
    // With too many experts the mission stays wholly as it was. The limit matches the three slots
    // of the saved record.
    if (std::ssize(experts) > PlayerExperdition::MAX_ASSIGNED_EXPERTS_PER_MISSION)
        return Exception("PlayerExperditionMission",
                         "Attempted to assign more experts than the maximum of 3. Unable to MarkMissionStarted.");
    MissionState = States::InProgress;
    TimeStarted = time;
    AssignedExperts = std::move(experts);
}

// A moment before now, so that it can be claimed at once.
void PlayerExperditionMission::MarkMissionComplete() {
    // The extra millisecond is needed because IsClaimable asks for a time later than the end. At
    // 12:00 a mission of 30 minutes gets the start 11:29:59.999 and so the end 11:59:59.999. The
    // state is not touched, so the mission must already be in progress, and its category row must
    // exist.
    TimeStarted = QzoSystemTime::Now() - MissionCategory()->Duration() - std::chrono::milliseconds(1);
}

void PlayerExperditionMission::MarkMissionClaimed() {
    // The experts are let go here, while the mission stays in the list as finished.
    AssignedExperts.clear();
    MissionState = States::Finished;
}

PlayerExperditionMission* PlayerExperdition::GetMissionByReference(std::string_view reference) {
    // The pointer leads into Missions, so it holds only while this object lives and the list isn't
    // changed.
    auto const found = std::ranges::find(Missions, reference, &PlayerExperditionMission::Reference);
    return found == Missions.end() ? nullptr : &*found;
}

// The store.

namespace EventPlayerExperditionStore {
namespace {

struct Saved {
    // Kept apart from the experdition, so that having found nothing is remembered too and isn't
    // read again.
    bool loaded = false;
    std::optional<PlayerExperdition> experdition;
};

}

void Load(bool force) {
    auto& saved = RunState<Saved>();
    if (saved.loaded && !force) return;
    // These must be there before the records are read, for IsSound and the expert slots look their
    // rows up in them.
    ExperditionMissionStore::Load();
    ExperditionMissionCategoryStore::Load();
    ExperditionMissionRewardStore::Load();
    ExpertStore::Load();
    // Drops the old copy first, so each early return below leaves no experdition.
    saved = {.loaded = true};
    auto const metadata = PlayerData::Read<PlayerExperditionMetadataSaveData>(metadataReference);
    // A count of 0 is what ClearSavedExperdition leaves behind.
    if (!metadata || metadata->NumMissions < 1) return;
    PlayerExperdition experdition{metadata->ExperditionReference, {}};
    // A mission without its rows, or its record, is left out.
    for (int index = 0; index < std::min(metadata->NumMissions, 100); ++index)
        if (auto const record = PlayerData::Read<PlayerExperditionMissionSaveData>(RowOf(index)))
            if (auto mission = record->Mission(); mission.IsSound()) experdition.Missions.push_back(std::move(mission));
    // If no mission is sound, the whole experdition counts as not there.
    if (!experdition.Missions.empty()) saved.experdition = std::move(experdition);
}

void Unload() { RunState<Saved>() = {}; }

std::optional<PlayerExperdition> GetSavedExperdition() { return RunState<Saved>().experdition; }

void WriteExperdition(PlayerExperdition const& experdition) {
    // Count and rows are saved together, or a failure between them could leave a count that
    // doesn't fit the rows.
    Com::Tarv::Sqlite::Transaction transaction;
    PlayerExperditionMetadataSaveData metadata(metadataReference);
    metadata.ExperditionReference = experdition.Reference;
    metadata.NumMissions = static_cast<int>(experdition.Missions.size());
    metadata.Write();
    // Rows past the new count are not erased. After five missions, a set of three leaves rows 3
    // and 4 alone, and Load reads only 0 to 2.
    for (int index = 0; index < metadata.NumMissions; ++index) {
        auto const& mission = experdition.Missions[static_cast<std::size_t>(index)];
        // Starts empty, so the slots of experts who were let go stay empty.
        PlayerExperditionMissionSaveData record(RowOf(index));
        record.constructedMissionReference = mission.Reference;
        record.missionReference = mission.MissionReference;
        record.missionCategoryReference = mission.MissionCategoryReference;
        record.missionRewardReference = mission.MissionRewardReference;
        record.missionStateInt = static_cast<int>(mission.MissionState) + 1;
        record.promisedCoins = mission.PromisedCoins;
        if (mission.TimeStarted) record.timeStartedString = TimeTools::StringFromDate(*mission.TimeStarted);
        std::optional<std::string>* const slots[]{&record.assignedExpertReference1, &record.assignedExpertReference2,
                                                  &record.assignedExpertReference3};
        for (std::size_t i = 0; i < std::min(std::size(slots), mission.AssignedExperts.size()); ++i)
            *slots[i] = mission.AssignedExperts[i]->Reference;
        record.Write();
    }
    transaction.Commit();
    // Only after the commit, so that memory never runs ahead of the database when a write throws.
    RunState<Saved>().experdition = experdition;
}

bool GoOnWith(std::string const& reference) {
    Chapter const chapter("expedition", {std::string(Describe<PlayerExperditionMetadataSaveData>::model),
                                         std::string(Describe<PlayerExperditionMissionSaveData>::model)});
    auto const former = PlayerData::Read<PlayerExperditionMetadataSaveData>(metadataReference);
    // On false nothing is loaded, and the copy in memory stays until WriteExperdition or a forced
    // Load replaces it.
    if (!chapter.Turn(former ? former->ExperditionReference : "", reference)) return false;
    // Forced, because the copy in memory is still that of the former event.
    Load(true);
    return GetSavedExperdition().has_value();
}

void ClearSavedExperdition() {
    // Writes an empty reference and a count of 0. The mission rows stay, but Load stops at that
    // count and never reaches them.
    PlayerExperditionMetadataSaveData(metadataReference).Write();
    RunState<Saved>().experdition.reset();
}

}
