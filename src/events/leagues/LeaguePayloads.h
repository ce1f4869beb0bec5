// What the dialogs of the leagues are opened with.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "events/leagues/LeagueSeason.h"

#include <algorithm>

struct LeagueRankChangeModalData {
    LeaguesHelper::LeagueDisplayData LeagueData;
    bool IsFinalResult = false; // of a season, rather than a change after a match
    Callback CloseAction;
};

struct LeaguesAllTiersModalData {
    // The ladder moves by one step at most. Without a previous tier it only shows where the player is.
    LeaguesAllTiersModalData(int currentTier, int previousTier, Callback closeAction)
        : CurrentTier(currentTier)
        , PreviousTier(previousTier < 0 ? currentTier : std::clamp(previousTier, currentTier - 1, currentTier + 1))
        , CloseAction(std::move(closeAction)) {}

    int CurrentTier;
    int PreviousTier;
    Callback CloseAction;
};

struct LeagueSaverModalData {
    LeaguesHelper::SeasonResult RolloverData;
    Model::ItemAmount SaverCost;
    Callback OnPurchaseAction;
    Callback OnCloseAction;
};

struct LeagueSeasonResultsModalData {
    LeaguesHelper::SeasonResult RolloverData;
    Callback CloseAction;
};

namespace EventKeys {

inline constexpr EventKey<LeagueRankChangeModalData> ShowLeagueRankChangeModal{"ShowLeagueRankChangeModal"};
inline constexpr EventKey<LeaguesAllTiersModalData> ShowLeaguesAllTiersModal{"ShowLeaguesAllTiersModal"};
inline constexpr EventKey<LeagueSaverModalData> ShowLeagueSaverModal{"ShowLeagueSaverModal"};
inline constexpr EventKey<> DismissLeagueSaverModal{"DismissLeagueSaverModal"};
inline constexpr EventKey<LeagueSeasonResultsModalData> ShowLeagueSeasonResultsModal{"ShowLeagueSeasonResultsModal"};
inline constexpr EventKey<> ShowLeaguesInfoModal{"ShowLeaguesInfoModal"};
}
