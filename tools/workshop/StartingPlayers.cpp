/*
 * Turns a player's name into a number of days, visits and matches, then brings the running game
 * there through the guest button, the tutorial's own calls, grants and simulated visits. Live
 * signs in first, since the later steps use Quizora::User and the loaded player data, and it plays
 * the days last, with the tutorial already out of the way. Age and Live read the same History, so
 * the time span a caller gets from Age equals the time by which Live moves the clock. Arrive
 * shares no state with them and only needs a game that can reach its lobby.
 */
#include "tools/workshop/StartingPlayers.h"

#include "app/Quizora.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/SessionData.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/tutorial/FTUEManager.h"
#include "lobby/tutorial/FtueEventScheduler.h"
#include "match/questions/PlayerChooseQuestionCategories.h"
#include "player/User.h"
#include "shop/offers/OfferManager.h"
#include "tools/workshop/Driver.h"
#include "tools/workshop/SimulatedPlayer.h"

namespace {

// Per-day amounts, so totals come from multiplying: a third-day player gets 2 days * 2 visits * 3
// matches = 12 matches and 2 * 300 = 600 coins, a veteran 21 matches, 25200 xp and 31500 coins.
struct History {
    int Days = 0;
    int VisitsADay = 0;
    int MatchesAVisit = 0;
    // Stand for the matches that would take too long to play at every start of a test.
    int XpADay = 0;
    int CoinsADay = 0;
};

// Both new and first-day yield all zeros, so nothing here tells them apart; the difference lies in
// whether Live is called. An unknown name throws instead of passing for a player without history.
History HistoryOf(std::string const& player) {
    if (player == "new" || player == "first-day") return {};
    if (player == "third-day") return {.Days = 2, .VisitsADay = 2, .MatchesAVisit = 3, .CoinsADay = 300};
    if (player == "veteran")
        return {.Days = 21, .VisitsADay = 1, .MatchesAVisit = 1, .XpADay = 1200, .CoinsADay = 1500};
    throw DriveFailure("A player is new, first-day, third-day or veteran, not " + player);
}

// The tap sits inside the awaited condition, because the button may appear only after some frames.
// Once user and data are there, the condition taps nothing more, and nobody may touch
// Quizora::User before this returns.
void SignIn(Driver& game) {
    auto const loaded = [] { return Quizora::User && PlayerDataHelper::AllLoaded(); };
    game.WaitUntil(
        [&] {
            if (!loaded() && game.See().Find("guest")) game.Tap("guest");
            return loaded();
        },
        "the player's data");
}

// The steps are marked between Abort and Initialize, so that the manager initializes with every
// step of the store already complete.
void SkipTutorial() {
    FTUEManager::Abort();
    for (auto const& step : FTUEStore::All()) PlayerAchievementStore::MarkComplete(step->Reference);
    Model::PlayerChooseQuestionCategories::Instance()->DisableChooseCategoriesForPlayer();
    FTUEManager::Initialize();
}

// A count of zero makes no grant, which is how a third-day player, whose XpADay stays 0, gets
// coins but no xp. Quizora::User must exist, so SignIn has to come first.
void Grant(std::string const& item, int count) {
    TransactionData data("debug_grant");
    if (count > 0) Quizora::User->UnsafeGrant(item, &data, count, true);
}

// Without days the loop does nothing, but unlocked features are still marked as introduced and the
// lobby's offers as seen. The seed from the options goes to the simulated player, so the run's
// seed governs his matches as well.
void PlayDays(History const& history, Driver& game) {
    SimulatedPlayer player(SimulatedPlayer::average, game.Options().Seed);
    for (int day = 0; day < history.Days; ++day) {
        Grant("xp", history.XpADay);
        Grant("soft_currency", history.CoinsADay);
        for (int visit = 0; visit < history.VisitsADay; ++visit) {
            player.Visit(history.MatchesAVisit);
            // The visits share the day evenly: two of them move the clock by 12 hours each, one by
            // 24, so a day adds up to 24 hours. With no visits this line isn't reached and nothing
            // is divided by zero.
            game.MoveClock(TimeSpan(24h) / history.VisitsADay);
        }
    }
    // The events of the first days are over after two weeks.
    if (history.Days > 14) FtueEventScheduler::SetAllComplete(true);
    // Comes after the days, because only then are the features unlocked that the matches and the
    // xp have opened.
    for (auto const& feature : FeatureManager::GetUnlockedFeatures())
        FeatureManager::SetAsIntroduced(feature->Reference);
    // Triggers the offers that entering the lobby would, and marks them as seen at once.
    for (auto const& offer : OfferManager::Trigger({Model::OfferGroup::Trigger::EnterLobby})) offer.MarkAsSeen();
}
}

TimeSpan StartingPlayers::Age(std::string const& player) { return HistoryOf(player).Days * 24h; }

void StartingPlayers::Live(std::string const& player, Driver& game) {
    SignIn(game);
    SkipTutorial();
    PlayDays(HistoryOf(player), game);
}

void StartingPlayers::Arrive(Driver& game) {
    game.ReachLobby();
    // No offer opens under the taps of a journey before it starts the game anew.
    SessionData::LTOModalShownAutomatically = true;
}
