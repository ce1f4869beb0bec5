// Players who collect much get longer ways with larger rewards. For each kind of collection event the player has a
// tier, which rises and falls with how his events end.
#pragma once
#include "data/local/PlayerData.h"
#include "events/EventFwd.h"
#include "events/collection/records/CollectionEvent.h"

class PlayerStats;

struct PlayerCollectionEventSegmentation : PlayerRecord<PlayerCollectionEventSegmentation> {
    using PlayerRecord::PlayerRecord;

    Model::CollectionEvent::Types EventType = Model::CollectionEvent::Types::None;
    std::string CurrentEventReference; // the event it follows; empty between two
    int TierNumber = 0;
    int CurrentSuccessFailStreak = 0; // events in a row that went well, or badly when it is negative

    bool IsUsedForEvent() const { return !CurrentEventReference.empty(); }
    // None also when the event has left the data.
    std::shared_ptr<LiveCollectionEvent> CurEvent() const;
    bool CurEventIsExpired() const;

    void UpdateSuccessFailStreak(bool success);
    void UpdateToNewStreak(int streak);
    void ClearCurEventReference();
    void UpdateToNewEvent(std::string const& eventReference);
    // The streak starts anew.
    void UpdateToNewTier(int tierNumber);
};

template <> struct Describe<PlayerCollectionEventSegmentation> {
    using Record = PlayerCollectionEventSegmentation;
    static constexpr std::string_view model = "player_collection_event_segmentation";
    static constexpr FieldList fields{
        Field{"type", &Record::EventType},
        Field{"cur_event_ref", &Record::CurrentEventReference},
        Field{"tier_number", &Record::TierNumber},
        Field{"current_success_fail_streak", &Record::CurrentSuccessFailStreak},
    };
};

namespace PlayerCollectionEventSegmentationStore {

using Segmentation = std::shared_ptr<PlayerCollectionEventSegmentation>;

void Load(bool force = false);
void Unload();

std::vector<Segmentation> AllValues();
// None until the player has met an event of that kind.
Segmentation GetPlayerSegmentationForType(Model::CollectionEvent::Types type);
// Places the player; none, and nothing stored, when no segment fits.
Segmentation CreateNewSegmentation(LiveCollectionEvent const& event, PlayerStats const& stats, int startingStreak);

}
