// A tug of war, and who pulls in it. Most of these want one that runs.
#include "core/chance/Random.h"
#include "core/time/TimeTools.h"
#include "debug/commands/CommandTables.h"
#include "debug/commands/EventCommands.h"
#include "events/leagues/EntityData.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/tugofwar/TugOfWar.h"
#include "events/tugofwar/TugOfWarPosts.h"
#include "services/social/FacebookGateway.h"

namespace ConsoleCommands {
namespace {

void Post(LeaderboardService::Leaderboard const& board, std::string const& entity, std::int64_t score,
          std::string const& data = "") {
    LeaderboardService::SendProgress({board}, {.EntityId = entity, .Data = data, .Score = score}, false);
}

std::string MadeUpPlayer(int number) {
    LeaderboardHelper::EntityData player{.Name = "Guest " + NumberText(number),
                                         .FbId = FacebookGateway::GenerateRandomFacebookId()};
    if (auto const league = LeaguesHelper::GetActiveLeague(); league && !league->Tiers.empty())
        player.LeagueTier = league->Tiers[Torvick::Rand().Next(static_cast<int>(league->Tiers.size()))].Reference;
    return player.AsJson();
}

std::shared_ptr<LiveCollectionEvent> Running() {
    auto const running =
        EventService::GetAllActiveCampaignCollectionEventsOfType(Model::CollectionEvent::Types::TugOfWar);
    return running.empty() ? nullptr : running.front();
}

}

// A copy has boards of its own, on which nobody stands yet.
void TOWFake(std::string const& eventToDup, int lengthInMinutes, int fakeEntries) {
    DateTime const now = QzoSystemTime::Now();
    std::string const copy = eventToDup + "FAKE" + NumberText(DateTimeExtensions::SecondsSinceEpoch(now));
    if (!DuplicateCollectionEvent(eventToDup, copy, now, now + std::chrono::minutes(lengthInMinutes))) return;
    auto const event = EventService::GetCollectionEvent(copy);
    if (auto const feature = event->Feature()) EnableFeature(feature->Reference, true);
    for (int i = 0; i < fakeEntries; ++i) {
        Post(TugOfWar::TeamBoard(*event), NumberText(i), i * 100, MadeUpPlayer(i));
        Post(TugOfWar::VsBoard(*event), TugOfWar::Team(*event), i * 100);
    }
}

ConsoleTable TugOfWarCommands() {
    static ConsoleCommand const commands[]{
        {"TOWFake", "eventToDup lengthInMinutes fakeEntries", "Start a fake tug-of-war event", TOWFake},
        {"TOWTeamProgress", "progress otherTeam", "Add progress to one of the tug-of-war teams",
         [](int progress, bool otherTeam) {
             if (auto const event = Running())
                 Post(TugOfWar::VsBoard(*event), otherTeam ? TugOfWar::OtherTeam(*event) : TugOfWar::Team(*event),
                      progress);
         }},
        {"TOWSelfProgress", "progress", "Fake progress from the current user",
         [](int progress) {
             if (auto const event = Running()) TugOfWarPosts::SendProgress(progress, *event);
         }},
        {"TOWNewTeamMateProgress", "progress", "Fake progress from the fake team mate",
         [](int progress) {
             if (auto const event = Running())
                 Post(TugOfWar::TeamBoard(*event),
                      NumberText(DateTimeExtensions::SecondsSinceEpoch(QzoSystemTime::Now())), progress);
         }},
        {"TOWInfo", "", "Display the score for active tug of war teams",
         [] {
             auto const event = Running();
             auto const* board = event ? TugOfWar::VsBoardScore(*event) : nullptr;
             return board ? ToJson(board->TopEntities) : Json();
         }},
    };
    return commands;
}

}
