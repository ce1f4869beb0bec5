// The player's prize wheels: when the current window of each began, and how often he has spun in it. A wheel can be
// spun when its window is over or spins are left in it. A free spin begins the windows of all of them anew, a bought
// one only those of the wheels that cost something.
#pragma once
#include "core/time/DateTime.h"
#include "events/spinners/records/HighlightedSpinner.h"

namespace Model {

// As it stood when it was asked for, with the variants that fitted the player then.
struct PlayerHighlightedSpinner {
    explicit PlayerHighlightedSpinner(HighlightedSpinnerStore::Row spinner, DateTime startDate = {}, int spins = 0);

    HighlightedSpinnerStore::Row Spinner;
    HighlightedSpinnerTicketSourceStore::Row TicketSource;
    HighlightedSpinnerRewardsStore::Row Rewards;
    DateTime SpinnerStartDate; // the beginning of time for one that was never spun
    int NumOfSpinsDuringTimer = 0;

    bool operator==(PlayerHighlightedSpinner const&) const = default;

    DateTime SpinnerRefreshDate() const;
    bool SpinnerCanRefresh() const;
    bool HasSpinsLeft() const;
};

namespace PlayerHighlightedSpinnerStore {

void Load(bool force = false);
void Unload();

std::vector<PlayerHighlightedSpinner> AllPlayerHighlightedSpinners();
bool HasPlayerHighlightedSpinner(HighlightedSpinner const& spinner);
// Only for one that the player has.
PlayerHighlightedSpinner Get(HighlightedSpinner const& spinner);

// Counts start anew where a window is over.
void RefreshNumberOfSpinsIfTimerRefreshed();
void UpdatePlayerSpinnersAfterSpin(PlayerHighlightedSpinner const& spun);
void Write(PlayerHighlightedSpinner const& spinner);
void Delete(HighlightedSpinner const& spinner);

}

// At the lobby's start: the player gets the wheels that are open for him, and loses those that are not.
namespace HighlightedSpinnerScheduler {
void Schedule();
}

}
