/*
 * Stores which card the player is on and works out its complete lines. The state lives in one
 * BingoRecord plus a dictionary of completed goals; Load must have run before Write or GoOnWith
 * touches them. Callers get a copy from LastRecorded, change it and hand it back to Write. Cards
 * of other events are kept as chapters, which GoOnWith and PutCardAside swap with the current
 * records.
 */
#include "events/bingo/PlayerBingoGoalEventProgress.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"
#include "core/time/DateTimeJson.h"
#include "data/local/Chapter.h"
#include "data/local/PlayerDataDictionary.h"
#include "data/local/SinglePlayerRecord.h"
#include "data/local/Transaction.h"
#include "events/EventService.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgress.h"

namespace {

struct BingoRecord : SinglePlayerRecord<BingoRecord> {
    BingoRecord()
        : SinglePlayerRecord("player_bingo_goal_event") {}

    std::string BingoGoalEventReference;
    int CurrentCardNumber = 0;
    // Holds RecordedBingoCount, the lines counted at the last claim, and not the lines complete
    // right now.
    int CurrentBingoCount = 0;
    bool EventCompleted = false;
    DateTime EnrollmentTime;
    std::vector<std::string> CompletedGoalReferences; // a record of their own
};

using CompletedGoals = PlayerDataDictionary<std::string>;
// The chapter below builds a record name from this text too, so both have to stay the same for the
// completed goals to move with their card.
constexpr char const* DICTIONARY_REFERENCE = "completed_goal_references";

}

template <> struct Describe<BingoRecord> {
    static constexpr std::string_view model = "player_bingo_goal_event";
    static constexpr FieldList fields{
        Member<&BingoRecord::BingoGoalEventReference>, Member<&BingoRecord::CurrentCardNumber>,
        Member<&BingoRecord::CurrentBingoCount>,       Field{"event_complete", &BingoRecord::EventCompleted},
        Member<&BingoRecord::EnrollmentTime>,
    };
};

namespace Model {

std::vector<PlayerBingoGoalEventProgress::Line> PlayerBingoGoalEventProgress::PlayerBingos() const {
    auto const& card = CurrentBingoCard();
    int const length = card.RowLength;
    std::vector<Line> lines;
    // A line is a first cell and a step through the grid, which is stored row by row. With a
    // length of 5, row 2 covers cells 10 to 14, column 2 covers 2, 7, 12, 17 and 22, and the
    // diagonals cover 0, 6, 12, 18, 24 and 4, 8, 12, 16, 20. One goal that isn't completed makes
    // the line incomplete, and a grid with too few cells makes at() throw.
    auto const add = [&](std::string_view kind, int first, int step) {
        Line line{kind};
        for (int i = 0; i < length; ++i)
            line.Complete &= ListExtensions::Contains(
                CompletedGoalReferences, card.CardGridReference.at(static_cast<std::size_t>(first + i * step)));
        lines.push_back(line);
    };
    for (int row = 0; row < length; ++row) add("row", row * length, 1);
    for (int column = 0; column < length; ++column) add("column", column, length);
    add("diagonal", 0, length + 1);
    add("diagonal", length - 1, length - 1);
    return lines;
}

int PlayerBingoGoalEventProgress::UnrecordedBingoCount() const {
    return static_cast<int>(std::ranges::count(PlayerBingos(), true, &Line::Complete));
}

std::shared_ptr<LiveDynamicEvent> PlayerBingoGoalEventProgress::DynamicEvent() const {
    return EventService::GetDynamicEvent(AssociatedEvent->DynamicEventReference);
}

bool PlayerBingoGoalEventProgress::AssociatedEventIsRunning() const {
    auto const event = DynamicEvent();
    return event && event->IsActive();
}

bool PlayerBingoGoalEventProgress::EnrolledInActiveEvent() const {
    // A new run starts later than the old enrollment: a player enrolled on day 3 belongs to a run
    // that began on day 1, but not to one that begins on day 30. The first test also ensures that
    // the event isn't null.
    return AssociatedEventIsRunning() && DynamicEvent()->StartTime() <= EnrollmentTime;
}

}

namespace PlayerBingoGoalEventProgressStore {

void Load(bool force) {
    if (BingoRecord::Instance() && !force) return;
    BingoGoalEventStore::Load();
    BingoRecord::Load(force);
    auto const stored = CompletedGoals::ReadOrCreate(DICTIONARY_REFERENCE);
    auto& completed = BingoRecord::Instance()->CompletedGoalReferences;
    // A forced load may find goals from before in the list, which would otherwise be there twice.
    completed.clear();
    for (auto const& [position, goal] : *stored) completed.push_back(goal);
}

void Unload() { BingoRecord::Unload(); }

std::optional<Model::PlayerBingoGoalEventProgress> LastRecorded() {
    auto const record = BingoRecord::Instance();
    auto const event = record ? BingoGoalEventStore::Get(record->BingoGoalEventReference) : nullptr;
    // CurrentBingoCard dereferences the card without a check, so progress is handed out only if
    // the card exists.
    if (!event || !event->GetBingoCard(record->CurrentCardNumber)) return std::nullopt;
    return Model::PlayerBingoGoalEventProgress{event,
                                               record->EnrollmentTime,
                                               record->CurrentCardNumber,
                                               record->CurrentBingoCount,
                                               record->CompletedGoalReferences,
                                               record->EventCompleted};
}

void Write(Model::PlayerBingoGoalEventProgress const& progress) {
    auto const record = BingoRecord::Instance();
    record->BingoGoalEventReference = progress.AssociatedEvent->Reference;
    record->CurrentCardNumber = progress.CurrentCardNumber;
    record->CurrentBingoCount = progress.RecordedBingoCount;
    record->EventCompleted = progress.EventCompleted;
    record->EnrollmentTime = progress.EnrollmentTime;
    record->CompletedGoalReferences = progress.CompletedGoalReferences;

    CompletedGoals completed(DICTIONARY_REFERENCE);
    // The dictionary is built anew with the position as key, so three goals get the keys 0, 1 and
    // 2.
    for (auto const& goal : progress.CompletedGoalReferences) completed.Add(NumberText(completed.Count()), goal);
    Com::Tarv::Sqlite::Transaction transaction;
    completed.Write();
    record->Write();
    transaction.Commit();
}

// These three records make up a card and are put aside and taken up as one; leaving one out would
// mix the state of two events.
static Chapter const& CardChapter() {
    static auto const name = [](std::string_view model) { return std::string(model); };
    static Chapter const chapter(
        "bingo", {name(Describe<BingoRecord>::model),
                  name(Describe<CompletedGoals>::model) + PlayerData::MODEL_REFERENCE_SEPARATOR + DICTIONARY_REFERENCE,
                  name(Describe<Model::PlayerBingoGoalEventGoalProgress>::model)});
    return chapter;
}

// Also when the data lacks their event.
static bool HasGoals() { return !PlayerData::ReadAllFromDB<Model::PlayerBingoGoalEventGoalProgress>().empty(); }

// False also when the card of that event is the current one and has goals; nothing is changed
// then, and CreateNewProgressIfNeeded starts a new card.
bool GoOnWith(std::string const& reference) {
    if (HasGoals() && BingoRecord::Instance()->BingoGoalEventReference == reference) return false;
    // The current card goes first, because taking up another one replaces the same records.
    PutCardAside();
    if (!CardChapter().TakeUp(reference)) return false;
    // The database now holds another card, so both stores must be read again even though they are
    // loaded.
    Load(true);
    PlayerBingoGoalEventGoalProgressStore::Load(true);
    return true;
}

void PutCardAside() {
    // Without goals the card has been retired already. Putting it aside again would store a card
    // with no goals under that event.
    if (HasGoals()) CardChapter().PutAside(BingoRecord::Instance()->BingoGoalEventReference);
}

void MarkEventAsComplete() {
    // Throws if there is no recorded card, so this may be called only while one exists.
    auto progress = LastRecorded().value();
    progress.EventCompleted = true;
    Write(progress);
}

}
