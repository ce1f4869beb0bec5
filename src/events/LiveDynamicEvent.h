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

    // The first of that kind among the events that affect a stage, or none.
    static std::shared_ptr<LiveDynamicEvent> Affecting(Model::Stage const& stage, Types type);

    // None when no row names this event.
    std::shared_ptr<Model::FlashEventXpBonus const> XpBonus() const;
    std::shared_ptr<Model::FlashEventSoftCurrencyBonus const> SoftCurrencyBonus() const;
    // Of whichever of the two its kind pays: 0.5 is half as much again. 0 without a row, which is reported once.
    float BonusFraction() const;
    // What days of discounts take off that stage; none when they leave it out.
    Model::DiscountDaysStageCost const* StageCostFor(Model::Stage const& stage) const;
    // The colours of the shared banner: "foreground1", "foreground2" and "background".
    std::shared_ptr<ColorDictionary const> AccentColors() const;

    std::string EventInfoActionButtonLabel() const override {
        return TextOf(Row().EventInfoActionButtonLabelReference);
    }
    bool EventStartingNotificationNeedsEventNameSubbedIn() const override {
        return Row().EventStartingNotificationNeedsEventNameSubbedIn;
    }
    int FtueOrder() const override;
    std::string const& EventViewPrefabReference() const override { return Row().EventViewPrefabReference; }
    std::string const& EventInfoPrefabReference() const override { return Row().EventInfoPrefabReference; }
    std::string StageViewInfoPrefabReference() const override { return Row().StageViewInfoPrefabReference; }

private:
    mutable bool missingBonusReported = false;
};
