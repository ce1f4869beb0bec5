/*
 * Holds the table that tells, for each listed type of item, how a grant is carried out: by opening
 * it or by redeeming it. Most entries hand over to the feature that owns the item.
 */
#include "player/GrantRules.h"

#include "core/numbers/Numbers.h"
#include "events/EventService.h"
#include "events/giftboxes/GiftBoxGrants.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "shop/vip/VIPHelper.h"

namespace {

// The points go to the events, so no rewards come back. The grant itself is changed: it receives
// the quantity from before.
GrantedRewards GiveToEvent(Model::User& user, Model::ItemGrant& points) {
    points.QuantityBefore = EventService::GrantCollectionPoints(user, points.Reference, Clamped<int>(points.Quantity),
                                                                points.ActiveEventsOnly);
    return {};
}

}

std::map<Model::Item::Types, Model::GrantRule>& Model::GrantRules() {
    // Built on the first call and then shared. Callers get a reference they can write to, so a
    // changed rule holds for everyone afterwards.
    static std::map<Item::Types, GrantRule> rules{
        {Item::Types::CollectionPoint, {.Open = GiveToEvent}},
        {Item::Types::GiftBox, {.Open = GiftBoxGrants::OpenBoxes}},
        {Item::Types::RandomCard, {.Redeem = GiftBoxGrants::RedeemRandomCards}},
        {Item::Types::VIPProduct,
         {.Redeem = [](User&, auto const& reward, auto&) { return VIPHelper::RedeemReward(reward); }}},
        {Item::Types::Expert, PlayerExpertStore::CardGrantRule()},
        {Item::Types::Cosmetic, EquippedItems::CosmeticGrantRule()},
    };
    return rules;
}
