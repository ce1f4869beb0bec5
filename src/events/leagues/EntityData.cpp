#include "events/leagues/EntityData.h"

#include "core/collections/JsonPayload.h"
#include "events/leagues/LeaguesHelper.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "services/authentication/GuestNameHelper.h"
#include "services/authentication/QzoAuthService.h"
#include "services/language/records/Translation.h"

namespace LeaderboardHelper {

EntityData EntityData::SelfData() {
    using Model::EquippedItems::GetEquippedItemRef;
    auto const tier = LeaguesHelper::MostRecentTier();
    return {.Name = AuthUserData::UserName(),
            .FbId = QzoAuthService::Instance().GetCredential(AuthProvidersHolder::Facebook()),
            .LeagueTier = tier ? tier->Reference : "",
            .AvatarHat = GetEquippedItemRef(Model::EquippableItem::Slots::Hat),
            .AvatarFrame = GetEquippedItemRef(Model::EquippableItem::Slots::Frame),
            .ScoreboardStamp = GetEquippedItemRef(Model::EquippableItem::Slots::Stamp)};
}

EntityData EntityData::DefaultData() { return {.Name = TranslationStore::GetText("default_player_name")}; }

EntityData EntityData::Parse(std::string_view json) {
    if (json.empty()) return {};
    auto data = JsonPayload::ParseAnswer<EntityData>("league", json).value_or(EntityData());
    data.Name = GuestNameHelper::InPlayersLanguage(data.Name);
    return data;
}

std::string EntityData::AsJson() const { return ToJson(*this).Write(); }

std::shared_ptr<Model::LeagueTier const> EntityData::GetLeagueTier() const {
    auto const league = LeaguesHelper::GetActiveLeague();
    return LeaguesHelper::TierOf(league, league ? league->GetTierByReference(LeagueTier) : nullptr);
}

}
