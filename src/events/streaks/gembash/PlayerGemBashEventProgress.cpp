/*
 * Keeps the player's progress in a gem rush, in memory and in the local data. The stored form has
 * two parts, a record with event, gems and enrolment time, and a dictionary of claimed tiers; Load
 * joins them into one progress. Readers get a copy of the held one, and Write replaces both parts
 * and then the held one. Begin and DeleteProgress move between rushes, with the chapter looking
 * after the stored data of the one that is left.
 */
#include "events/streaks/gembash/PlayerGemBashEventProgress.h"

#include "core/collections/ListExtensions.h"
#include "core/time/DateTimeJson.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Chapter.h"
#include "data/local/PlayerDataDictionary.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"
#include "events/EventService.h"
#include "events/streaks/gembash/GemBashReports.h"

namespace {

constexpr char const* DATA_REFERENCE = "player_gem_bash_event";
constexpr char const* COLLECTED_REWARDS = "gem_bash_collected_rewards";

struct GemBashRecord : PlayerRecord<GemBashRecord> {
    using PlayerRecord::PlayerRecord;

    std::string EventReference;
    int GemSpendCount = 0;
    DateTime EnrollmentTime;
};

struct HeldGemBash {
    // Tells "not loaded yet" from "loaded, but there is no progress".
    bool Loaded = false;
    std::optional<Model::PlayerGemBashEventProgress> Progress;
};

}

template <> struct Describe<GemBashRecord> {
    static constexpr std::string_view model = DATA_REFERENCE;
    static constexpr FieldList fields{
        Field{"gem_bash_event_reference", &GemBashRecord::EventReference},
        Member<&GemBashRecord::GemSpendCount>,
        Field{"gem_bash_enrollment_time", &GemBashRecord::EnrollmentTime},
    };
};

namespace Model {

std::shared_ptr<LiveDynamicEvent> PlayerGemBashEventProgress::DynamicEvent() const {
    return EventService::GetDynamicEvent(AssociatedGemBashEvent->DynamicEventReference);
}

bool PlayerGemBashEventProgress::EnrolledInActiveEvent() const {
    auto const event = DynamicEvent();
    // Enrolment must not lie before the start: a rush that starts again on day 10 doesn't count a
    // player enrolled on day 3.
    return event && event->IsActive() && event->StartTime() <= EnrollmentTime;
}

std::vector<int> PlayerGemBashEventProgress::UnclaimedTiers() const {
    std::vector<int> tiers;
    for (int tier = 0; tier < std::ssize(RewardTierClaimed); ++tier)
        if (!RewardTierClaimed[tier]) tiers.push_back(tier);
    return tiers;
}

bool PlayerGemBashEventProgress::HasClaimableReward() const {
    return ListExtensions::Exists(UnclaimedTiers(), [this](int tier) { return IsClaimable(tier); });
}

namespace PlayerGemBashEventProgressStore {

static auto& Held() { return RunState<HeldGemBash>(); }

static std::optional<PlayerGemBashEventProgress> ReadProgress() {
    auto const record = PlayerData::Read<GemBashRecord>(DATA_REFERENCE);
    // Without a record, or when the rush it names is no longer in the store, there is no progress.
    auto const event = record ? GemBashEventStore::Get(record->EventReference) : nullptr;
    if (!event) return std::nullopt;
    PlayerGemBashEventProgress progress(event, record->EnrollmentTime);
    progress.GemSpendCount = record->GemSpendCount;
    auto const claimed = PlayerDataDictionary<bool>::ReadOrCreate(COLLECTED_REWARDS);
    // The number of tiers comes from the event, not from the stored flags. A tier without a flag
    // stays unclaimed, and flags beyond the last tier are ignored.
    for (int tier = 0; tier < std::ssize(progress.RewardTierClaimed); ++tier)
        if (auto const* flag = claimed->TryGetValue(NumberText(tier))) progress.RewardTierClaimed[tier] = *flag;
    return progress;
}

void Load(bool force) {
    if (Held().Loaded && !force) return;
    // The rushes have to be there before ReadProgress looks one up by its reference.
    GemBashEventStore::Load();
    // Counts as loaded even when no progress was found, so the next plain Load doesn't read again.
    Held() = {true, ReadProgress()};
}

void Unload() { Held() = {}; }

std::optional<PlayerGemBashEventProgress> LastRecordedProgress() { return Held().Progress; }

void Write(PlayerGemBashEventProgress const& progress) {
    GemBashRecord record(DATA_REFERENCE);
    // This is the row's own reference, by which ReadProgress finds it again, not that of the
    // dynamic event.
    record.EventReference = progress.AssociatedGemBashEvent->Reference;
    record.GemSpendCount = progress.GemSpendCount;
    record.EnrollmentTime = progress.EnrollmentTime;
    PlayerDataDictionary<bool> claimed(COLLECTED_REWARDS);
    // Writes a flag for each tier, false ones too, under the tier's index as text.
    for (int tier = 0; tier < std::ssize(progress.RewardTierClaimed); ++tier)
        claimed.Set(NumberText(tier), progress.RewardTierClaimed[tier]);

    // Both parts are saved in one transaction, so that gems and claimed tiers can't come from
    // different moments. The held copy follows after the commit.
    Com::Tarv::Sqlite::Transaction transaction;
    claimed.Write();
    record.Write();
    transaction.Commit();
    Held().Progress = progress;
}

// Names the two stored parts that make up a rush, so that they are put aside and brought back
// together.
static Chapter const& RushChapter() {
    static Chapter const chapter("gem_rush",
                                 {DATA_REFERENCE, std::string(Describe<PlayerDataDictionary<bool>>::model) +
                                                      PlayerData::MODEL_REFERENCE_SEPARATOR + COLLECTED_REWARDS});
    return chapter;
}

static std::string RecordedEvent() {
    auto const record = PlayerData::Read<GemBashRecord>(DATA_REFERENCE);
    return record ? record->EventReference : "";
}

void Begin(GemBashEventStore::Row const& event) {
    // When Turn says yes, the stored data is read again; it takes force, since a plain Load
    // returns once loaded. Otherwise the player starts with 0 gems, no tier claimed, and enrolment
    // as of now.
    if (RushChapter().Turn(RecordedEvent(), event->Reference)) return Load(true);
    Write(PlayerGemBashEventProgress(event, QzoSystemTime::Now()));
}

void DeleteProgress() {
    // Comes before the deletion, because RecordedEvent reads the very record that is deleted
    // below.
    RushChapter().PutAside(RecordedEvent());
    // The report needs the held progress, so it goes out before that is cleared. It is left out
    // when the event can't be found.
    if (auto const& progress = Held().Progress)
        if (auto const event = progress->DynamicEvent())
            QuizoraLogger::GemBashEventLeftovers(*event, progress->GemSpendCount);
    PlayerData::DeleteAll<GemBashRecord>();
    Held().Progress = std::nullopt;
}

}

}
