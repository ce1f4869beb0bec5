// Tugs of war.
#include "core/chance/Random.h"
#include "core/time/TimeTools.h"
#include "debug/commands/CommandTables.h"
#include "debug/commands/EventCommands.h"
#include "events/leagues/EntityData.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/tugofwar/TugOfWar.h"
#include "services/social/FacebookGateway.h"

namespace ConsoleCommands {
namespace {

using Event = std::shared_ptr<LiveCollectionEvent>;
using LeaderboardService::Leaderboard;

// Serves as the ending of a copy's name and as the id of a new team mate. Two calls within the
// same second give the same text.
std::string SecondsNow() { return NumberText(DateTimeExtensions::SecondsSinceEpoch(QzoSystemTime::Now())); }

// With several active tugs of war only the first in the service's list is used, by every command
// that goes through here. Null means that none is active.
Event RunningTugOfWar() {
    auto const running =
        EventService::GetAllActiveCampaignCollectionEventsOfType(Model::CollectionEvent::Types::TugOfWar);
    return running.empty() ? nullptr : running.front();
}

// Runs the action only while there is an active event; otherwise the command ends without a
// message. The local shared pointer keeps the event alive until the action returns.
template <class Action> void InTugOfWar(Action action) {
    if (auto const event = RunningTugOfWar()) action(*event);
}

// SendProgress takes a list of boards, so the single one is wrapped in braces. The data is left
// out where only a score matters.
void Send(Leaderboard const& board, std::string const& entity, std::int64_t score, std::string const& data = "") {
    LeaderboardService::SendProgress({board}, {.EntityId = entity, .Data = data, .Score = score}, false);
}

// The teams of a copy begin with nothing but these players.
void FillBoards(LiveCollectionEvent const& event, int fakeEntries) {
    // There may be no active league. The guests then have no tier and carry empty text in its
    // place.
    auto const league = LeaguesHelper::GetActiveLeague();
    // Zero or a negative number of entries sends nothing. With 3, the guests score 0, 100 and 200.
    for (int i = 0; i < fakeEntries; ++i) {
        auto const* const tier =
            league ? league->GetTierByIndex(Torvick::Rand().Next(static_cast<int>(league->Tiers.size()))) : nullptr;
        LeaderboardHelper::EntityData const guest{.Name = "Guest " + NumberText(i),
                                                  .FbId = FacebookGateway::GenerateRandomFacebookId(),
                                                  .LeagueTier = tier ? tier->Reference : ""};
        // Each guest has an id of its own on the team board, its number.
        Send(TugOfWar::TeamBoard(event), NumberText(i), i * 100, guest.AsJson());
        // The same score goes to the versus board, but under the one id of the player's team, not
        // the guest's.
        Send(TugOfWar::VsBoard(event), TugOfWar::Team(event), i * 100);
    }
}

// As they were fetched last; newer ones are on their way.
Json Scores() {
    auto teams = Json::Object();
    auto const event = RunningTugOfWar();
    if (!event) return teams;
    TugOfWar::GetScores(*event, {});
    // Null when no scores are held for the event yet, which leaves the object empty. Running the
    // command again once the fetch has ended can then show them.
    if (auto const* const scores = TugOfWar::VsBoardScore(*event))
        for (auto const& team : scores->TopEntities) teams.Set(team.EntityId, team.Score);
    return teams;
}

}

// Stands outside the unnamed namespace, so code in other files can call it as well as the table.
void TOWFake(std::string const& eventToDup, int lengthInMinutes, int fakeEntries) {
    // The seconds at the end allow the same event to be copied again later: "Tug" becomes
    // "TugFAKE" followed by the present count of seconds.
    std::string const copy = eventToDup + "FAKE" + SecondsNow();
    // One reading of the clock serves for both the start and the end, so the copy lasts exactly
    // the minutes asked for.
    DateTime const now = QzoSystemTime::Now();
    if (!DuplicateCollectionEvent(eventToDup, copy, now, now + std::chrono::minutes(lengthInMinutes)))
        throw KeyNotFound("There is no collection event " + eventToDup);
    // The copy can be looked up only after the duplication has succeeded. From here on the work is
    // done on the copy, and the boards of the original event aren't filled.
    auto const event = EventService::GetCollectionEvent(copy);
    EnableFeatureOf(*event);
    FillBoards(*event, fakeEntries);
}

ConsoleTable TugOfWarCommands() {
    static ConsoleCommand const commands[]{
        {"TOWFake", "eventToDup lengthInMinutes fakeEntries", "Start a fake tug-of-war event", TOWFake},
        {"TOWTeamProgress", "progress otherTeam", "Add progress to one of the tug-of-war teams",
         [](int progress, bool otherTeam) {
             InTugOfWar([&](LiveCollectionEvent& event) {
                 // Both teams are entries of the same versus board, so the flag changes only the
                 // id under which the score is sent.
                 Send(TugOfWar::VsBoard(event), otherTeam ? TugOfWar::OtherTeam(event) : TugOfWar::Team(event),
                      progress);
             });
         }},
        {"TOWSelfProgress", "progress", "Fake progress from the current user",
         [](int progress) {
             // Takes TugOfWar's own way of sending the player's progress instead of Send, so no
             // board or id is chosen here.
             InTugOfWar([&](LiveCollectionEvent& event) { TugOfWar::SendProgress(progress, event); });
         }},
        {"TOWNewTeamMateProgress", "progress", "Fake progress from the fake team mate",
         [](int progress) {
             // The seconds serve as the id, so each call brings in another team mate, unless two
             // fall within one second. Such an id is also far from the small numbers that
             // FillBoards gives its guests.
             InTugOfWar([&](LiveCollectionEvent& event) { Send(TugOfWar::TeamBoard(event), SecondsNow(), progress); });
         }},
        {"TOWInfo", "", "Display the score for active tug of war teams", Scores},
    };
    return commands;
}

}
