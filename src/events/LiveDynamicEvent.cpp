/*
 * Looks up what a dynamic event changes in the game: the bonus it pays, the discount it gives on a
 * stage and the colours of its banner. Bonuses live in tables of their own whose rows name the
 * events they serve, so they are searched by `Reference()`, while stage costs sit in the event's
 * own row. Each lookup can come back empty, and callers have to allow for that.
 */
#include "events/LiveDynamicEvent.h"

#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "data/settings/ABTests.h"
#include "events/flash/records/FlashEventBonus.h"
#include "lobby/stages/records/Stage.h"

std::shared_ptr<LiveDynamicEvent> LiveDynamicEvent::Affecting(Model::Stage const& stage, Types type) {
    return ListExtensions::Find(stage.GetAllAffectingDynamicEvents(),
                                [&](auto const& one) { return one->Type() == type; });
}

// The tutorial starts a player's first events only for those who are to have them.
int LiveDynamicEvent::FtueOrder() const {
    bool const left = Type() == Types::EarlyEngagementEvent && ABTests::IsInactive(ABTests::EARLY_ENGAGEMENT_EVENT);
    // With 0 `IsFTUEEvent` is false, so the event no longer counts as one of the tutorial.
    return left ? 0 : Row().FtueOrder;
}

Model::DiscountDaysStageCost const* LiveDynamicEvent::StageCostFor(Model::Stage const& stage) const {
    // The first entry that names the stage wins. The result points into the row's own list, so it
    // must not be kept beyond the row.
    for (auto const& cost : Row().DiscountDaysStageCost)
        for (auto const& reference : cost.StageReference)
            if (auto const named = reference.GetStage(); named && named->Reference == stage.Reference) return &cost;
    return nullptr;
}

std::shared_ptr<Model::FlashEventXpBonus const> LiveDynamicEvent::XpBonus() const {
    return FlashEventXpBonusStore::Find(
        [this](auto const& bonus) { return ListExtensions::Contains(bonus.EventReference, Reference()); });
}

std::shared_ptr<Model::FlashEventSoftCurrencyBonus const> LiveDynamicEvent::SoftCurrencyBonus() const {
    return FlashEventSoftCurrencyBonusStore::Find(
        [this](auto const& bonus) { return ListExtensions::Contains(bonus.EventReference, Reference()); });
}

float LiveDynamicEvent::BonusFraction() const {
    // The kind is tested before the table is searched, so a row of the other table that names this
    // event is ignored. A percentage of 50 gives 0.5; the cast keeps the fraction.
    if (auto const row = Type() == Types::BonusXP ? XpBonus() : nullptr)
        return static_cast<float>(row->BonusPercentage) / 100;
    if (auto const row = Type() == Types::BonusSoftCurrency ? SoftCurrencyBonus() : nullptr)
        return static_cast<float>(row->BonusPercentage) / 100;
    // `exchange` sets the flag and answers its old value, so only the first call reports. The flag
    // belongs to this object: events made anew by a reload report again.
    if (!std::exchange(missingBonusReported, true))
        Com::Tarv::Utilities::Log::Exception("FlashEvent", "No bonus row names the event " + Reference());
    return 0;
}

std::shared_ptr<ColorDictionary const> LiveDynamicEvent::AccentColors() const {
    return ColorDictionary::Find(BundleInfo().AssetBundleName + "/AccentColors");
}
