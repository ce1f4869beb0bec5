// Keeps leagues and scoreboards up to date while the player is in the lobby, and shows how a season has ended.
#include "lobby/screens/LobbyController.h"

#include "app/Quizora.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/flow/keys/LeagueKeys.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "events/giftboxes/screens/opening/BoxOpenView.h"
#include "events/guests/ExpertEventLeaderboardService.h"
#include "events/leagues/LeaderboardHelper.h"
#include "events/leagues/LeagueSeason.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/leagues/ScorePosts.h"
#include "events/leagues/screens/LeagueSeasonResultsFlow.h"
#include "lobby/screens/home/HomeView.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/User.h"
#include "services/authentication/QzoAuthService.h"
#include "services/social/FriendManager.h"
#include "ui/ScreenKit.h"

// Sets up the listeners and then makes a first update. If the player is not signed in yet, that
// update does nothing, and a later change of the server time tries again. LeaguesUpdated starts
// the wait for the season's end, and LeagueSeasonRollover brings its result.
void LobbyController::ListenForLeagues() {
    Listen(EventKeys::ShowLeaderboards, [this](Callback const& onClose) { Home().ShowLeaderboardsView(onClose); });
    Listen(EventKeys::LeagueSeasonRollover,
           [this](LeaguesHelper::SeasonResult const& result) { OnLeagueSeasonRollover(result); });
    Listen(EventKeys::LeaguesUpdated, [this] { StartCheckingForLeagueSeasonRollover(); });
    // The event also comes when server time is lost, so its presence is checked before anything is
    // fetched.
    Listen(UtilitiesEventKeys::ServerTimeStateChange, [this](TimeSpan) {
        if (QzoSystemTime::HasServerTime()) UpdateLeaderboards();
    });
    Listen(EventKeys::ExpertEventLeaderboardUpdated, ExpertEventLeaderboardService::RecordUserSawLastKnownRank);
    // The friends are reset before they are loaded again, so that those from before the change of
    // sign-in are not kept.
    Listen(EventKeys::AuthUpdate, [this] {
        FriendManager::Reset();
        UpdateFriendsAndLeaderboards();
    });
    UpdateLeaderboards();
}

// Without a running event, the reward of the last one may be due.
static void UpdateExpertEventLeaderboard() {
    auto const running =
        EventService::GetAllActiveCampaignCollectionEventsOfType(Model::CollectionEvent::Types::Expert);
    // If several expert events are running, the first one counts.
    ExpertEventLeaderboardService::UpdateLeaderboard(running.empty() ? "" : running.front()->Reference());
}

// May be called repeatedly, on entering and with each change of the server time. The fetches are
// repeated, the timer is not.
void LobbyController::UpdateLeaderboards() {
    if (!AuthTokenInfo::IsAuthenticated()) return;
    UpdateFriendsAndLeaderboards();
    // CheckForRewards is handed over as a callback, to follow the delivery of scores still waiting
    // to be posted.
    ScorePosts::DeliverLate(LeaderboardHelper::CheckForRewards);
    LeaguesHelper::UpdateLeagues();
    UpdateExpertEventLeaderboard();
    // Without this check, each further call would start another periodic timer.
    if (leaderboardUpdates) return;
    leaderboardUpdates =
        Waiting::Every(*this, SettingsStore::GetInt(Model::Settings::LOBBY_LEADERBOARD_UPDATE_PERIOD_SECONDS), [] {
            // The player may have signed out since the timer began, so each round asks again.
            // Friends and scoreboards are not part of the periodic update.
            if (!AuthTokenInfo::IsAuthenticated()) return;
            LeaguesHelper::UpdateLeagues();
            UpdateExpertEventLeaderboard();
        });
}

void LobbyController::UpdateFriendsAndLeaderboards() {
    // Checked here as well, because AuthUpdate calls this method directly and not through the
    // server time listener.
    if (!QzoSystemTime::HasServerTime()) return;
    LeaderboardHelper::UpdateTopPrizeWinners();
    if (!QzoAuthService::Instance().IsFullyAuthValidated(AuthProvidersHolder::Facebook()))
        return LeaderboardHelper::UpdateLeaderboardScores();
    auto const update = LeaderboardHelper::UpdateLeaderboardScores;
    // The same function serves as all three callbacks, so the scores are updated whichever way the
    // loading of friends turns out.
    FriendManager::LoadFacebookFriendsIfAvailable(update, update, update);
}

// The end of the season that was fetched last is awaited, second by second.
void LobbyController::StartCheckingForLeagueSeasonRollover() {
    // The handle allows one pending check at a time, however often LeaguesUpdated arrives.
    if (!checkingForLeagueSeasonRollover)
        checkingForLeagueSeasonRollover = Waiting::After(*this, 1, [this] { CheckLeagueSeasonRollover(); });
}

void LobbyController::CheckLeagueSeasonRollover() {
    // Cleared first, since StartCheckingForLeagueSeasonRollover does nothing while the handle is
    // set. Without this, the checks would stop after the first.
    checkingForLeagueSeasonRollover = {};
    auto const* standings = LeaguesHelper::CachedLeagueData();
    // Missing standings count as a season still running. With an end at 12:00:00, the check at
    // 11:59:59 waits another second, and the one at 12:00:00 fetches the leagues. A signed-out
    // player also ends the waiting; LeaguesUpdated starts it again.
    bool const running = !standings || QzoSystemTime::Now() < standings->SeasonEndTime;
    running&& AuthTokenInfo::IsAuthenticated() ? StartCheckingForLeagueSeasonRollover()
                                               : LeaguesHelper::UpdateLeagues();
}

// On the page of the leagues the result comes at once, elsewhere with the next greetings.
void LobbyController::OnLeagueSeasonRollover(LeaguesHelper::SeasonResult const& result) {
    // An open dialog, an active tutorial or a gift box being opened is not interrupted; the result
    // is then not shown from here.
    if (Modals().NumberOfModalsOnStack() > 0 || FTUEManager::IsActive() || FindView<BoxOpenView>()->IsActive()) return;
    // Who waits for the page to close now waits for the results.
    if (auto const onClosed = homePanel->CloseLeaderboardsViewIfActive())
        LeagueSeasonResultsFlow::Begin(result, *onClosed);
}
