/*
 * Keeps the player's passes in memory by event and in step with the database. Loading joins each
 * stored row with its event and its two tracks; writing takes a pass apart again, points to the
 * track store and the rest to its own row. Callers get copies, so a change counts only once it
 * goes through Write. The methods that deal with past seasons read the table itself, because it
 * can hold rows that memory does not.
 */
#include "events/battlepass/PlayerBattlePassStore.h"

#include "core/collections/ListExtensions.h"
#include "core/time/DateTimeJson.h"
#include "data/local/Chapter.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"
#include "events/battlepass/BattlePassEvents.h"
#include "rewards/tracks/PlayerRewardTrackStore.h"

namespace {

// Inherits the counters, so one assignment carries them all between row and pass. A new counter
// also needs an entry in the field list below.
struct PlayerBattlePassRawData : PlayerRecord<PlayerBattlePassRawData>, Model::PlayerBattlePassCounters {
    using PlayerRecord::PlayerRecord;

    std::string EventReference;
    std::string FreeRewardTrackReference;
    std::string PaidRewardTrackReference;
};

struct HeldBattlePasses {
    // Kept apart from the map, as an empty map is also the proper result for a player without
    // passes.
    bool Loaded = false;
    OrderedMap<std::string, Model::PlayerBattlePass> ByEvent;
};

}

template <> struct Describe<PlayerBattlePassRawData> {
    using Record = PlayerBattlePassRawData;
    static constexpr std::string_view model = "player_battle_pass";
    // An entry with a string is one whose stored name differs from its member, such as
    // last_point_earned_date for LastPointEarnDate.
    static constexpr FieldList fields{
        Member<&Record::EventReference>,
        Member<&Record::FreeRewardTrackReference>,
        Member<&Record::HasUnlockedPaidRewardTrack>,
        Member<&Record::PaidRewardTrackReference>,
        Field{"last_point_earned_date", &Record::LastPointEarnDate},
        Member<&Record::PointsEarnedSinceLimitPeriod>,
        Field{"points_earned_since_perk_modal", &Record::PointsEarnedSincePerkModalPrompt},
        Member<&Record::PerkModalPromptCount>,
        Member<&Record::LastPointLimitModalShownDate>,
        Member<&Record::ConsecutiveDaysOfPointLimitModalsShown>,
        Field{"points_earned_since_extra_point_modal", &Record::PointsEarnedSinceExtraPointModalPrompt},
        Member<&Record::ExtraPointModalPromptCount>,
        Member<&Record::LastExtraBoxSlotModalShownDate>,
        Member<&Record::NumTimesExtraBoxSlotModalShownToday>,
        Member<&Record::NumAttemptsToShowExtraBoxSlotModalToday>,
    };
};

namespace Model::PlayerBattlePassStore {

static auto& HeldPasses() { return RunState<HeldBattlePasses>().ByEvent; }

// The track and event stores must be loaded before, or the row would be passed over as if its data
// were lacking.
static void ReadPass(PlayerBattlePassRawData const& record) {
    auto const& tracks = PlayerRewardTrackStore::Instance();
    auto const event = BattlePassEventStore::Get(record.EventReference);
    auto const free = RewardTrackStore::Get(record.FreeRewardTrackReference);
    auto const paid = RewardTrackStore::Get(record.PaidRewardTrackReference);
    if (!event || !free || !paid || !tracks.HasPlayerRewardTrack(*free) || !tracks.HasPlayerRewardTrack(*paid)) return;
    // The braces fill the base first, taking only the counters out of the record, then the members
    // in the order of their declaration; moving those members means changing this line.
    HeldPasses().insert_or_assign(event->Reference, PlayerBattlePass{record, event, tracks.GetPlayerRewardTrack(*free),
                                                                     tracks.GetPlayerRewardTrack(*paid)});
}

void Load(bool force) {
    if (RunState<HeldBattlePasses>().Loaded && !force) return;
    PlayerRewardTrackStore::Instance().Load();
    BattlePassEventStore::Load();
    // Emptied first, so that a forced load does not keep passes whose rows are gone.
    HeldPasses() = {};
    for (auto const& record : PlayerData::ReadAllFromDB<PlayerBattlePassRawData>()) ReadPass(*record);
    RunState<HeldBattlePasses>().Loaded = true;
}

void Unload() { RunState<HeldBattlePasses>() = {}; }

std::vector<PlayerBattlePass> All() {
    std::vector<PlayerBattlePass> passes;
    for (auto const& entry : HeldPasses()) passes.push_back(entry.second);
    return passes;
}

bool HasPlayerBattlePass(BattlePassEvent const& pass) { return HeldPasses().contains(pass.Reference); }
PlayerBattlePass GetPlayerBattlePass(BattlePassEvent const& pass) { return HeldPasses().at(pass.Reference); }

std::optional<PlayerBattlePass> Find(BattlePassEvent const& pass) {
    auto const* held = HeldPasses().get_if(pass.Reference);
    return held ? std::optional(*held) : std::nullopt;
}

std::optional<PlayerBattlePass> FirstActive() {
    for (auto const& entry : HeldPasses())
        if (entry.second.IsActive()) return entry.second;
    return std::nullopt;
}

std::vector<PlayerBattlePass> WhereActiveAndUsesItemAsPoints(std::string_view itemReference) {
    return ListExtensions::Filter(All(), [&](PlayerBattlePass const& pass) {
        return pass.BattlePassEvent->ItemToCollectReference == itemReference && pass.IsActive();
    });
}

void Write(PlayerBattlePass const& pass) {
    // Both tracks and the pass are stored together or not at all, so the row never stands beside
    // points of another state.
    Com::Tarv::Sqlite::Transaction transaction;
    PlayerRewardTrackStore::Instance().Write(pass.FreeRewardTrack);
    PlayerRewardTrackStore::Instance().Write(pass.PaidRewardTrack);
    PlayerBattlePassRawData record(pass.BattlePassEvent->Reference);
    // The cast limits the copy to the counters; the references are set one by one below.
    static_cast<PlayerBattlePassCounters&>(record) = pass;
    record.EventReference = record.Reference;
    record.FreeRewardTrackReference = pass.FreeRewardTrack.RewardTrack->Reference;
    record.PaidRewardTrackReference = pass.PaidRewardTrack.RewardTrack->Reference;
    record.Write();
    transaction.Commit();
    // Only after the commit: if a write throws, the map still holds the old pass.
    HeldPasses().insert_or_assign(record.Reference, pass);
}

// Reaches only passes held in memory, as it needs their tracks; rows that could not be joined are
// left to DeleteEnded.
void Delete(BattlePassEvent const& pass) {
    auto const held = Find(pass);
    if (!held) return;
    Com::Tarv::Sqlite::Transaction transaction;
    PlayerBattlePassRawData(pass.Reference).Delete();
    PlayerRewardTrackStore::Instance().Delete(*held->FreeRewardTrack.RewardTrack);
    PlayerRewardTrackStore::Instance().Delete(*held->PaidRewardTrack.RewardTrack);
    transaction.Commit();
    HeldPasses().erase(pass.Reference);
}

std::string LastSeason() {
    auto const records = PlayerData::ReadAllFromDB<PlayerBattlePassRawData>();
    return records.empty() ? "" : records.back()->Reference;
}

// The tracks are those that the last season used, and all its successors do.
static Chapter SeasonChapter() {
    // Names the pass table, then one key for each track of each row: a single pass gives three
    // entries, two passes give five, with keys repeated where they share tracks.
    std::vector<std::string> rows{std::string(Describe<PlayerBattlePassRawData>::model)};
    for (auto const& record : PlayerData::ReadAllFromDB<PlayerBattlePassRawData>())
        for (auto const& track : {record->FreeRewardTrackReference, record->PaidRewardTrackReference})
            rows.push_back(PlayerRewardTrackStore::KeyOf(track));
    return Chapter("season_pass", rows);
}

// Turning the chapter changes rows beneath both stores, so what they hold is stale afterwards. The
// track store has to be unloaded first, because Load passes no force on to it. The result is true
// only if the new season's row could be joined with its event and tracks.
bool GoOnWith(BattlePassEvent const& pass) {
    if (!SeasonChapter().Turn(LastSeason(), pass.Reference)) return false;
    PlayerRewardTrackStore::Instance().Unload();
    Load(true);
    return HasPlayerBattlePass(pass);
}

// Removes the rows of the passes only and leaves the tracks alone, unlike Delete, since another
// season may be using them. Each row goes by itself, without a common transaction.
void DeleteEnded() {
    for (auto const& record : PlayerData::ReadAllFromDB<PlayerBattlePassRawData>()) {
        auto const event = BattlePassEventStore::Get(record->Reference);
        if (event && BattlePassEvents::IsWithinDates(*event)) continue;
        record->Delete();
        HeldPasses().erase(record->Reference);
    }
}

}
