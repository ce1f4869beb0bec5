// The player's tier in one kind of event, and the streak that may change it. Every change is written at once.
#pragma once
#include "data/local/PlayerData.h"
#include "events/EventFwd.h"
#include "events/records/DynamicEvent.h"

struct PlayerDynamicEventSegmentation : PlayerRecord<PlayerDynamicEventSegmentation> {
    enum class EventResult { Success, Failure, Remain };

    using PlayerRecord::PlayerRecord;

    Model::DynamicEvent::Types EventType = Model::DynamicEvent::Types::None;
    std::string CurrentEventReference; // the event that is judged next; empty: none
    int TierNumber = 0;
    int CurrentSuccessFailStreak = 0; // successes in a row; below zero, failures

    bool IsCurrentStreakSuccess() const { return CurrentSuccessFailStreak >= 0; }
    bool IsUsedForEvent() const { return !CurrentEventReference.empty(); }
    // None also when the event has left the data.
    std::shared_ptr<LiveDynamicEvent> CurEvent() const;
    bool CurEventIsExpired() const;

    void UpdateSuccessFailStreak(EventResult result);
    void UpdateToNewStreak(int streak);
    // The streak begins anew.
    void UpdateToNewTier(int tier);
    void ClearCurEventReference();
    void UpdateToNewEvent(std::string const& eventReference);
};

template <> struct Describe<PlayerDynamicEventSegmentation> {
    using Record = PlayerDynamicEventSegmentation;
    static constexpr std::string_view model = "player_dynamic_event_segmentation";
    static constexpr FieldList fields{
        Field{"type", &Record::EventType},
        Field{"cur_event_ref", &Record::CurrentEventReference},
        Field{"tier_number", &Record::TierNumber},
        Field{"current_success_fail_streak", &Record::CurrentSuccessFailStreak},
    };
};

// One record for each kind.
namespace PlayerDynamicEventSegmentationStore {

using Record = std::shared_ptr<PlayerDynamicEventSegmentation>;

void Load(bool force = false);
void Unload();
std::vector<Record> AllValues();
Record GetPlayerSegmentationForType(Model::DynamicEvent::Types type);
inline bool Contains(Model::DynamicEvent::Types type) { return GetPlayerSegmentationForType(type) != nullptr; }
Record CreateNewSegmentation(LiveDynamicEvent const& event, int tier, int streak);
// From memory only: the stored record comes back with the next load.
void Remove(Model::DynamicEvent::Types type);

}
