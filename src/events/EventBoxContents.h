// What live events put into a gift box: their points among its cards, and more of some cards.
#pragma once
#include "events/EventFwd.h"
#include "events/records/DynamicEvent.h"
#include "rewards/ItemsToGrant.h"

namespace Model {
struct GiftBoxItem;
struct GiftBoxTypeConstraints;
}

namespace EventService {

void ModifyGiftBoxConstraintsAndItems(std::string const& giftBoxReference,
                                      std::vector<Model::GiftBoxTypeConstraints>& constraints,
                                      std::vector<Model::GiftBoxItem>& items, int boxLevel, int userLevel,
                                      CollectionEvents const& affectingEvents);
std::optional<Model::FlashEventDataBonusDrop> GetBonusDropFor(Model::GiftBox const& box);
std::vector<Model::BonusItemAmount> GetBonusItemsForGiftBox(std::string const& giftBoxReference,
                                                            std::vector<Model::ItemAmountWithData> const& cards);

}
