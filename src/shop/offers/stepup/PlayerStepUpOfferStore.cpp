/*
 * Keeps the player's runs in memory, one for each offer, over a table that holds only references
 * and dates. Load first reads the reward tracks and then joins each row with its offer, segment
 * and track. Readers get copies, so a change takes effect only through Write. End puts a run's
 * rows into a chapter named after the offer and filed by end date, and GoOnWith brings back one
 * whose end is still ahead. The rows of a run and its track change together, in one transaction.
 */
#include "shop/offers/stepup/PlayerStepUpOfferStore.h"

#include "core/time/QzoSystemTime.h"
#include "data/local/Chapter.h"
#include "data/local/PlayerData.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"
#include "rewards/tracks/PlayerRewardTrackStore.h"

namespace {

struct PlayerStepUpOfferRawData : PlayerRecord<PlayerStepUpOfferRawData> {
    using PlayerRecord::PlayerRecord;

    std::string OfferReference;
    std::string SegmentReference;
    std::string OfferBeginDate;
    std::string OfferEndDate;
    std::string RewardTrackReference;
};

struct HeldStepUpOffers {
    // Tells a list that was loaded and is empty from one that was never read.
    bool Loaded = false;
    OrderedMap<std::string, Model::PlayerStepUpOffer> Runs;
};

}

template <> struct Describe<PlayerStepUpOfferRawData> {
    using Record = PlayerStepUpOfferRawData;
    static constexpr std::string_view model = "player_step_up_offer";
    static constexpr FieldList fields{
        Member<&Record::OfferReference>, Member<&Record::SegmentReference>,     Member<&Record::OfferBeginDate>,
        Member<&Record::OfferEndDate>,   Member<&Record::RewardTrackReference>,
    };
};

namespace Model::PlayerStepUpOfferStore {

static auto& HeldRuns() { return RunState<HeldStepUpOffers>().Runs; }

static DateTime DateOf(std::string const& text) { return ReadStoredDate("PlayerStepUpOfferStore", text); }

// One whose rows aren't in the data waits in the table until they are back, or until another run takes its place.
static void ReadRun(PlayerStepUpOfferRawData const& record) {
    auto const& tracks = PlayerRewardTrackStore::Instance();
    auto const offer = StepUpOfferStore::Get(record.OfferReference);
    auto const segment = StepUpOfferSegmentStore::Get(record.SegmentReference);
    auto const track = RewardTrackStore::Get(record.RewardTrackReference);
    if (!offer || !segment || !track || !tracks.HasPlayerRewardTrack(*track)) return;
    HeldRuns().insert_or_assign(offer->Reference,
                                PlayerStepUpOffer{offer, segment, DateOf(record.OfferBeginDate),
                                                  DateOf(record.OfferEndDate), tracks.GetPlayerRewardTrack(*track)});
}

void Load(bool force) {
    if (RunState<HeldStepUpOffers>().Loaded && !force) return;
    // Starting from an empty map makes a forced load drop the runs whose rows are gone.
    RunState<HeldStepUpOffers>() = {true, {}};
    // ReadRun asks this store for the player's track, so it must be filled first.
    PlayerRewardTrackStore::Instance().Load();
    for (auto const& record : PlayerData::ReadAllFromDB<PlayerStepUpOfferRawData>()) ReadRun(*record);
}

void Unload() { RunState<HeldStepUpOffers>() = {}; }

std::vector<PlayerStepUpOffer> All() {
    std::vector<PlayerStepUpOffer> runs;
    for (auto const& entry : HeldRuns()) runs.push_back(entry.second);
    return runs;
}

std::optional<PlayerStepUpOffer> Get(StepUpOffer const& offer) {
    auto const* const run = HeldRuns().get_if(offer.Reference);
    return run ? std::optional(*run) : std::nullopt;
}

std::optional<PlayerStepUpOffer> FirstActive() {
    // All returns copies in the map's order, so the first match wins if several runs are open.
    for (auto const& run : All())
        if (!run.HasExpired(QzoSystemTime::Now()) && !run.IsFinished()) return run;
    return std::nullopt;
}

void Write(PlayerStepUpOffer const& run) {
    // The offer's reference serves as the row's own, which leaves room for one run per offer.
    PlayerStepUpOfferRawData record(run.StepUpOffer->Reference);
    record.OfferReference = run.StepUpOffer->Reference;
    record.SegmentReference = run.Segment->Reference;
    record.OfferBeginDate = TimeTools::StringFromDate(run.OfferBeginDate);
    record.OfferEndDate = TimeTools::StringFromDate(run.OfferEndDate);
    record.RewardTrackReference = run.RewardTrack.RewardTrack->Reference;

    // The run's row and its track belong together: without the track ReadRun would skip the run,
    // and with an old one it would bring back old progress.
    Com::Tarv::Sqlite::Transaction transaction;
    PlayerRewardTrackStore::Instance().Write(run.RewardTrack);
    record.Write();
    HeldRuns().insert_or_assign(record.Reference, run);
    transaction.Commit();
}

// By the moment of its end.
static Chapter RunOf(std::string const& offer, std::vector<std::string> rows = {}) {
    // The name alone is enough to look up and take up what was put aside, as GoOnWith does; rows
    // are needed only for putting aside.
    return {"step_up_offer_" + offer, std::move(rows)};
}

static void PutAside(std::string const& offer, std::string const& track, DateTime end) {
    // Both rows go into the same chapter. The first key is put together here from model name,
    // separator and reference, so it must match the way PlayerData names its rows.
    RunOf(offer,
          {std::string(Describe<PlayerStepUpOfferRawData>::model) + PlayerData::MODEL_REFERENCE_SEPARATOR + offer,
           PlayerRewardTrackStore::KeyOf(track)})
        .PutAside(TimeTools::StringFromDate(end));
}

void End(PlayerStepUpOffer const& run) {
    Com::Tarv::Sqlite::Transaction transaction;
    // The rows are put aside while they still exist; Delete then removes them inside this outer
    // transaction.
    PutAside(run.StepUpOffer->Reference, run.RewardTrack.RewardTrack->Reference, run.OfferEndDate);
    Delete(run);
    transaction.Commit();
}

// One that the data lacks makes room: both may use the same track.
static void PutAsideWhatIsNotHeld() {
    Com::Tarv::Sqlite::Transaction transaction;
    for (auto const& record : PlayerData::ReadAllFromDB<PlayerStepUpOfferRawData>()) {
        // A row that Load skipped is still in the table but not among the held runs. Only such
        // rows are moved.
        if (HeldRuns().contains(record->Reference)) continue;
        PutAside(record->Reference, record->RewardTrackReference, DateOf(record->OfferEndDate));
        record->Delete();
    }
    transaction.Commit();
}

bool GoOnWith(StepUpOffer const& offer) {
    PutAsideWhatIsNotHeld();
    auto const former = RunOf(offer.Reference);
    // Chapters are filed by end date, so this finds the nearest end that is still ahead. If there
    // is none, or it can't be taken up, Begin goes on to write a new run.
    auto const end = former.EarliestAfter(QzoSystemTime::Now());
    if (!end || !former.TakeUp(*end)) return false;
    // The rows have changed beneath both stores, so the tracks are unloaded before the forced load
    // reads everything again.
    PlayerRewardTrackStore::Instance().Unload();
    Load(true);
    // ReadRun may still skip the run that came back, so the answer comes from what is held.
    return Get(offer).has_value();
}

void Delete(PlayerStepUpOffer const& run) {
    std::string const offer = run.StepUpOffer->Reference;
    // Without this check, a run that isn't held could delete a track that another run is using.
    if (!HeldRuns().contains(offer)) return;
    Com::Tarv::Sqlite::Transaction transaction;
    PlayerStepUpOfferRawData(offer).Delete();
    PlayerRewardTrackStore::Instance().Delete(*run.RewardTrack.RewardTrack);
    HeldRuns().erase(offer);
    transaction.Commit();
}

}
