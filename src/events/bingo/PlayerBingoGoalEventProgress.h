// Which bingo card the player fills, and what he has completed on it. There is one record, which the next event takes
// over.
#pragma once
#include "core/time/DateTime.h"
#include "events/EventFwd.h"
#include "events/bingo/records/BingoGoalEvent.h"

namespace Model {

struct PlayerBingoGoalEventProgress {
    struct Line {
        std::string_view Kind; // "row", "column" or "diagonal"
        bool Complete = true;
    };

    BingoGoalEventStore::Row AssociatedEvent;
    DateTime EnrollmentTime;
    int CurrentCardNumber = 0;
    int RecordedBingoCount = 0;                       // lines that were complete when rewards were last claimed
    std::vector<std::string> CompletedGoalReferences; // in the order in which they were completed
    bool EventCompleted = false;                      // the last card has paid

    BingoCards const& CurrentBingoCard() const { return *AssociatedEvent->GetBingoCard(CurrentCardNumber); }
    // The rows, the columns, the diagonal from the top left and the one from the top right.
    std::vector<Line> PlayerBingos() const;
    // All complete lines, also those that are recorded.
    int UnrecordedBingoCount() const;

    std::shared_ptr<LiveDynamicEvent> DynamicEvent() const;
    bool AssociatedEventIsRunning() const;
    // An event that begins once more starts with a new card.
    bool EnrolledInActiveEvent() const;
};

}

namespace PlayerBingoGoalEventProgressStore {

void Load(bool force = false);
void Unload();

// None before the first event, and while the data lacks the event or the card.
std::optional<Model::PlayerBingoGoalEventProgress> LastRecorded();
void Write(Model::PlayerBingoGoalEventProgress const& progress);
// False when he has not taken part in that event before. His card lies before him again then.
bool GoOnWith(std::string const& reference);
// Before its goals are thrown away, since its event is over by the clock.
void PutCardAside();
void MarkEventAsComplete();

}
