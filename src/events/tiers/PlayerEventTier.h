// The player's tier in one kind of live event, and the streak that may change it. Both families of events keep theirs
// this way, in tables of their own. Every change is written at once.
#pragma once
#include "data/local/RecordList.h"
#include "events/EventFwd.h"

template <class Record, class Event, class Kind> struct PlayerEventTier : PlayerRecord<Record> {
    enum class EventResult { Success, Failure, Remain };

    using PlayerRecord<Record>::PlayerRecord;

    Kind EventType = Kind::None;
    std::string CurrentEventReference; // the event that is judged next; empty between two
    int TierNumber = 0;
    int CurrentSuccessFailStreak = 0; // events in a row that went well, or badly when it is negative

    bool IsUsedForEvent() const { return !CurrentEventReference.empty(); }
    // None also when the event has left the data.
    std::shared_ptr<Event> CurEvent() const;
    bool CurEventIsExpired() const;

    void UpdateSuccessFailStreak(EventResult result);
    void UpdateToNewStreak(int streak);
    // The streak starts anew.
    void UpdateToNewTier(int tierNumber);
    void ClearCurEventReference();
    void UpdateToNewEvent(std::string const& eventReference);
};

template <class Row, class Event, class Kind> struct Describe<PlayerEventTier<Row, Event, Kind>> {
    using Record = PlayerEventTier<Row, Event, Kind>;
    static constexpr FieldList fields{
        Field{"type", &Record::EventType},
        Field{"cur_event_ref", &Record::CurrentEventReference},
        Member<&Record::TierNumber>,
        Member<&Record::CurrentSuccessFailStreak>,
    };
};

// One record for each kind that the player has met.
template <class Record, class Event, class Kind> class PlayerEventTierStore {
public:
    using Segmentation = std::shared_ptr<Record>;

    static void Load(bool force = false);
    static void Unload() { RecordList<Record>::Unload(); }

    static std::vector<Segmentation> AllValues() { return RecordList<Record>::All(); }
    static Segmentation GetPlayerSegmentationForType(Kind type);
    static bool Contains(Kind type) { return GetPlayerSegmentationForType(type) != nullptr; }
    static Segmentation CreateNewSegmentation(Event const& event, int tier, int streak);
    // From memory only: the stored record comes back with the next load.
    static void Remove(Kind type);
};
