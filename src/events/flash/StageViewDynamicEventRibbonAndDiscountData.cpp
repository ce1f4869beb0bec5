/*
 * Builds the ribbons on a stage's card from a list of events. GetDataForEvents passes each event
 * to RibbonOf, which chooses the text by event type. An empty label means that there is nothing to
 * show, and such a ribbon is dropped before colour and icon are filled in. The others keep the
 * order of the events.
 */
#include "events/flash/StageViewDynamicEventRibbonAndDiscountData.h"

#include "core/numbers/MathTools.h"
#include "events/LiveDynamicEvent.h"
#include "lobby/stages/records/Stage.h"
#include "match/IMode.h"
#include "ui/format/TextFormatter.h"

namespace View {
namespace {

using FlashRibbon = StageViewDynamicEventRibbonAndDiscountData;
constexpr float floatError = 0.001f;

FlashRibbon BonusRibbon(LiveDynamicEvent const& event, std::string_view textKey) {
    float const fraction = event.BonusFraction();
    // The label shows a factor, not the bonus alone: a fraction of 0.5 is passed on as 1.5.
    return {.LabelText =
                fraction == 0 ? "" : TranslationStore::Format(textKey, {TextFormatter::Decimal(1 + fraction)})};
}

// The label has the row's percentage; whether it shows is up to what the player really saves.
FlashRibbon DiscountRibbon(LiveDynamicEvent const& event, Model::Stage const& stage, Game::ModeCost const& cost) {
    // References that resolve to no stage are passed over, and a row that names the stage twice
    // still counts once.
    auto const namesStage = [&](Model::DiscountDaysStageCost const& row) {
        return std::ranges::any_of(row.StageReference, [&](auto const& reference) {
            auto const named = reference.GetStage();
            return named && named->Reference == stage.Reference;
        });
    };
    std::string_view const currency =
        cost.TotalCost.Amount(ItemStore::HARD_CURRENCY) > 0 ? ItemStore::HARD_CURRENCY : ItemStore::SOFT_CURRENCY;
    // Exactly one row must name the stage; with none or several there is no ribbon. The price must
    // also have dropped, since rounding up and the cap in GetDiscountedCost can use up a small
    // discount.
    if (std::ranges::count_if(event.Row().DiscountDaysStageCost, namesStage) != 1 ||
        cost.TotalCost.Amount(currency) >= cost.CostWithoutDiscountDaysReduction.Amount(currency))
        return {};
    // Relies on StageCostFor finding the row that was just counted.
    float const fraction = event.StageCostFor(stage)->PercentageDiscountAmount;
    // A decimal fraction is often inexact as a float, so its product with 100 can land just under
    // the whole number; the tolerance is there for that. A fraction of 0.25 gives 25.
    int const percent = MathTools::CorrectFloatingPointImprecisionFloor(fraction * 100, floatError);
    return {.LabelText = TranslationStore::Format("flash_event.discount_days.stage_ribbon", {percent}),
            .SavingsDiscount = SavingsDiscount::FromSavedPercent(fraction)};
}

FlashRibbon RibbonOf(LiveDynamicEvent const& event, Model::Stage const& stage, Game::ModeCost const& cost) {
    using enum LiveDynamicEvent::Types;
    switch (event.Type()) {
    case BonusXP: return BonusRibbon(event, "flash_event.bonus_xp.stage_ribbon");
    case BonusSoftCurrency: return BonusRibbon(event, "flash_event.bonus_soft_currency.stage_ribbon");
    case DiscountDays: return DiscountRibbon(event, stage, cost);
    // Other event types get an empty label, which the caller filters out.
    default: return {};
    }
}

}

std::vector<FlashRibbon> FlashRibbon::GetDataForEvents(DynamicEvents const& events, Model::Stage const& stage,
                                                       Game::ModeCost const& cost, int userLevel) {
    std::vector<FlashRibbon> ribbons;
    for (auto const& event : events) {
        FlashRibbon ribbon = RibbonOf(*event, stage, cost);
        if (ribbon.LabelText.empty()) continue;
        auto const highest = event->HighestUnlockedAffectedStage(userLevel);
        // Stages are compared by reference, not by address. If no affected stage is unlocked at
        // this level, the colour stays ordinary.
        ribbon.UseSpecialColor = highest && highest->Reference == stage.Reference;
        ribbon.EventIconSprite = event->Icon();
        ribbons.push_back(std::move(ribbon));
    }
    return ribbons;
}

}
