#include "events/leagues/LeaderboardEntryData.h"

#include "events/leagues/EntityData.h"
#include "events/leagues/LeaderboardService.h"
#include "events/leagues/LeaguesHelper.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "lobby/cosmetics/PlayerProfileViewData.h"
#include "services/authentication/AuthUserData.h"
#include "services/language/records/Translation.h"

using LeaderboardHelper::EntityData;

LeaderboardEntryData LeaderboardEntryData::FromLeaderboardEntity(LeaderboardService::Entity const& entity) {
    bool const isSelf = entity.EntityId == AuthUserData::UserId();
    EntityData const looks = isSelf ? EntityData::SelfData() : EntityData::Parse(entity.Data);
    return {.Entry =
                EntryData{.Type = EntryType::Default,
                          .IsSelf = isSelf,
                          .Name = looks.Name.empty() ? TranslationStore::GetText("default_player_name") : looks.Name,
                          .FbId = looks.FbId,
                          .Score = entity.Score,
                          .Rank = entity.Rank,
                          .DeltaRank = entity.DeltaRank,
                          .EntityId = entity.EntityId,
                          .LeagueTier = LeaguesHelper::GetLeagueTierOrDefaultFromReference(looks.LeagueTier),
                          .Hat = looks.AvatarHat,
                          .Frame = looks.AvatarFrame,
                          .Stamp = looks.ScoreboardStamp,
                          .ShowProfile = true}};
}

LeaderboardEntryData LeaderboardEntryData::FromLeagueDisplayEntry(LeaguesHelper::LeagueDisplayDataEntry const& entry,
                                                                  bool showRewards) {
    using Model::EquippedItems::GetEquippedItemRef;
    return {.Entry = EntryData{
                .Type = EntryType::Leagues,
                .IsSelf = entry.IsSelf,
                .Name = entry.IsSelf ? AuthUserData::UserName() : entry.UserName,
                .FbId = entry.UserFbId,
                .Score = entry.Score,
                .Rank = entry.Rank,
                .DeltaRank = -1,
                .EntityId = entry.EntityId,
                .LeagueTier = entry.Tier,
                .Hat = entry.Hat,
                .Frame = entry.Frame,
                .Stamp = entry.IsSelf ? GetEquippedItemRef(Model::EquippableItem::Slots::Stamp) : entry.Stamp,
                .ShowProfile = showRewards,
                .PossibleRewards = showRewards ? entry.PossibleRewards : std::vector<Model::ItemAmountWithData>()}};
}

LeaderboardEntryData LeaderboardEntryData::FromDividerParams(std::optional<int> numPromote,
                                                             std::optional<int> numDemote,
                                                             LeaguesHelper::Tier promoteToTier,
                                                             LeaguesHelper::Tier demoteToTier,
                                                             std::optional<Model::ItemAmountWithData> reward) {
    return {.Divider = DividerData{numPromote, numDemote, std::move(promoteToTier), std::move(demoteToTier),
                                   std::move(reward)}};
}

View::PlayerProfileViewData LeaderboardEntryData::EntryData::Profile(View::LeaderboardType list) const {
    return {.UserName = Name,
            .FbId = FbId,
            .EntityId = EntityId,
            .LeagueTier = LeagueTier,
            .Hat = Hat,
            .Frame = Frame,
            .Stamp = Stamp,
            .Location = std::string(NameOf(list)),
            .IsSelf = IsSelf};
}
