#include "events/LiveDynamicEvent.h"

#include "core/collections/ListExtensions.h"
#include "events/flash/records/FlashEventBonus.h"

std::shared_ptr<Model::FlashEventXpBonus const> LiveDynamicEvent::XpBonus() const {
    return FlashEventXpBonusStore::Find(
        [this](auto const& bonus) { return ListExtensions::Contains(bonus.EventReference, Reference()); });
}

std::shared_ptr<Model::FlashEventSoftCurrencyBonus const> LiveDynamicEvent::SoftCurrencyBonus() const {
    return FlashEventSoftCurrencyBonusStore::Find(
        [this](auto const& bonus) { return ListExtensions::Contains(bonus.EventReference, Reference()); });
}

std::shared_ptr<ColorDictionary const> LiveDynamicEvent::AccentColors() const {
    return GetAsset<ColorDictionary>("AccentColors");
}
