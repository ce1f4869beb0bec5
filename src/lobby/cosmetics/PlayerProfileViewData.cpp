/*
 * Builds the profile data for the player of this device, and updates such data from another
 * player's public records. Own reads the user, the league and the equipped items;
 * ApplyPublicRecords changes XP and statistics together or not at all.
 */
#include "lobby/cosmetics/PlayerProfileViewData.h"

#include "app/Quizora.h"
#include "engine/services/Log.h"
#include "events/leagues/LeaguesHelper.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "player/User.h"
#include "services/authentication/AuthUserData.h"

namespace View {

PlayerProfileViewData PlayerProfileViewData::Own(std::string location) {
    using Model::EquippedItems::GetEquippedItemRef;
    return {.UserName = AuthUserData::UserName(),
            .FbId = "-1",
            .EntityId = "-1",
            .Xp = Quizora::User->TotalXp(),
            .Stats = PlayerStats::GetUserInstance(),
            .LeagueTier = LeaguesHelper::MostRecentTier(),
            .Hat = GetEquippedItemRef(Model::EquippableItem::Slots::Hat),
            .Frame = GetEquippedItemRef(Model::EquippableItem::Slots::Frame),
            .Stamp = GetEquippedItemRef(Model::EquippableItem::Slots::Stamp),
            .Location = std::move(location),
            .IsSelf = true};
}

bool PlayerProfileViewData::ApplyPublicRecords(std::vector<Json> const& records) {
    // Works on copies, so a record that fails halfway leaves the fields as they were.
    std::int64_t xp = Xp;
    auto stats = Stats;
    try {
        for (Json const& record : records) {
            std::string const& key = record["reference"].AsText();
            // Takes what follows the first colon: "a:xp" gives "xp". Without a colon find returns
            // npos, and npos + 1 wraps to 0, so the whole key is kept.
            std::string const reference = key.substr(key.find(':') + 1);
            if (reference == "xp") xp = record["quantity"].AsInteger();
            if (reference == "player_stats")
                stats = std::make_shared<PlayerStats>(JsonValue<PlayerStats>::Read(record));
        }
    } catch (std::exception const& problem) {
        Log::Warning(std::string("A player's public records can't be read: ") + problem.what());
        return false;
    }
    // Negative XP counts as unreadable.
    if (xp < 0) return false;
    Xp = xp;
    Stats = std::move(stats);
    return true;
}

}
