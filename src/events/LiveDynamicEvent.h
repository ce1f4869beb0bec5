// A live event that collects no points: a flash bonus, a day of discounts, a game of its own.
#pragma once
#include "events/EventOfRow.h"

namespace Model {
struct FlashEventSoftCurrencyBonus;
struct FlashEventXpBonus;
}

class LiveDynamicEvent : public EventOfRow<Model::DynamicEvent> {
public:
    using EventOfRow::EventOfRow;

    // None when no row names this event.
    std::shared_ptr<Model::FlashEventXpBonus const> XpBonus() const;
    std::shared_ptr<Model::FlashEventSoftCurrencyBonus const> SoftCurrencyBonus() const;
    // The colours of the shared banner: "foreground1", "foreground2" and "background".
    std::shared_ptr<ColorDictionary const> AccentColors() const;

    std::string EventInfoActionButtonLabel() const override {
        return TextOf(Row().EventInfoActionButtonLabelReference);
    }
    bool EventStartingNotificationNeedsEventNameSubbedIn() const override {
        return Row().EventStartingNotificationNeedsEventNameSubbedIn;
    }
    std::string const& EventViewPrefabReference() const override { return Row().EventViewPrefabReference; }
    std::string const& EventInfoPrefabReference() const override { return Row().EventInfoPrefabReference; }
    std::string StageViewInfoPrefabReference() const override { return Row().StageViewInfoPrefabReference; }
};
