/*
 * Mixes live events into gift boxes in two separate ways. Collection events append a constraint
 * and an item per event to the lists the caller passes in, weighted against the box's other
 * contents. The bonus drop works on cards already chosen: the active event's drop is looked up for
 * the box, then matched card by card.
 */
#include "events/EventBoxContents.h"

#include "core/collections/ListExtensions.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "events/giftboxes/records/GiftBox.h"

namespace EventService {

void ModifyGiftBoxConstraintsAndItems(std::string const& giftBoxReference,
                                      std::vector<Model::GiftBoxTypeConstraints>& constraints,
                                      std::vector<Model::GiftBoxItem>& items, int boxLevel, int userLevel,
                                      CollectionEvents const& affectingEvents) {
    // An event without points for this box weighs 0, which keeps it out of the loop below.
    auto const weightOf = [&](auto const& event) {
        auto const* points = event->GetCollectionGiftBoxPointsForReference(giftBoxReference);
        return points ? points->Weight : 0.f;
    };
    float const sum = ListExtensions::Sum(affectingEvents, weightOf);
    // A positive sum also makes the division by it below possible. One active event is enough
    // here; the loop does not ask each event again.
    if (sum <= 0 || std::ranges::none_of(affectingEvents, [](auto const& event) { return event->IsActive(); })) return;
    // Several events may share the weight of the heaviest, so that together they take no more of a box than one.
    bool const share =
        SettingsStore::GetBool(Model::Settings::GIFTBOX_COLLECTION_POINTS_USE_MAX_EVENT_POINT_WEIGHT_INSTEAD_OF_SUM);
    float const heaviest = ListExtensions::Max(affectingEvents, weightOf, 0.f);
    for (auto const& event : affectingEvents) {
        float const weight = weightOf(event);
        if (weight <= 0) continue;
        // Weights 2 and 6 have the sum 8. Shared, they become 6 * 2 / 8 = 1.5 and 6 * 6 / 8 = 4.5,
        // together the heaviest's 6; unshared they stay 2 and 6.
        constraints.push_back({.Min = event->GuaranteesPointsInGiftBox(giftBoxReference) ? 1 : 0,
                               .Max = 1,
                               .Weight = share ? heaviest * weight / sum : weight,
                               .ItemReference = event->CollectionPointReference()});
        items.push_back({.Min = event->MinCollectionPointsFromGiftBox(giftBoxReference, boxLevel, userLevel),
                         .Max = event->MaxCollectionPointsFromGiftBox(giftBoxReference, boxLevel, userLevel),
                         .Weight = 1,
                         .Reward = event->CollectionPointReference()});
    }
}

std::optional<Model::FlashEventDataBonusDrop> GetBonusDropFor(Model::GiftBox const& box) {
    auto const event = GetActiveDynamicEventOfType(Model::DynamicEvent::Types::BonusDrop);
    auto const drop = event ? event->Row().FlashEventDataBonusDrop : std::nullopt;
    return drop && drop->AffectsGiftBox(&box) ? drop : std::nullopt;
}

std::vector<Model::BonusItemAmount> GetBonusItemsForGiftBox(std::string const& giftBoxReference,
                                                            std::vector<Model::ItemAmountWithData> const& cards) {
    auto const box = GiftBoxStore::Get(giftBoxReference);
    auto const drop = box ? GetBonusDropFor(*box) : std::nullopt;
    if (!drop) return {};
    std::vector<Model::BonusItemAmount> bonuses;
    // Each entry gets the same BonusAmount whatever its own amount, so a card listed twice gives
    // two bonuses. Cards unknown to the store are passed over.
    for (auto const& card : cards)
        if (auto const item = ItemStore::Get(card.ItemReference); item && drop->AffectsItem(*item))
            bonuses.push_back(
                {card.ItemReference, drop->BonusAmount, Model::BonusItemReason::DynamicEventBonusDrop, ""});
    return bonuses;
}

}
