/*
 * Two displays that fill the hooks of the base class, one through an item display with an amount
 * and one through an icon alone. The base class holds the entries and the index of the shown one
 * and does the turning, and it asks SetupForItemAmount to draw an entry and GetImage for what
 * flashes. The display with amounts can also count the shown entry up or down; the base class
 * takes the new entries only when that count is complete.
 */
#include "events/screens/points/CyclingEventPointsDisplay.h"

#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<View::CyclingEventPointsDisplay> {
    using Self = View::CyclingEventPointsDisplay;
    using Base = View::BaseCyclingEventPointsDisplay;
    static constexpr std::string_view name = "CyclingEventPointsDisplay";
    static constexpr FieldList fields{
        Member<&Self::itemAmountDisplay>,
    };
};
template struct Registered<View::CyclingEventPointsDisplay>;

template <> struct Describe<View::CyclingEventPointsDisplayNoText> {
    using Self = View::CyclingEventPointsDisplayNoText;
    using Base = View::BaseCyclingEventPointsDisplay;
    static constexpr std::string_view name = "CyclingEventPointsDisplayNoText";
    static constexpr FieldList fields{
        Member<&Self::itemDisplay>,
    };
};
template struct Registered<View::CyclingEventPointsDisplayNoText>;

namespace View {

void CyclingEventPointsDisplay::Initialize(Entries entries, DisplayProperties displayProperties) {
    // Amounts of 5, 0 and 3 leave two entries, 5 and 3.
    std::erase_if(entries, [](auto const& entry) { return entry.ItemAmount.Amount <= 0; });
    // Read before the move below, after which the vector no longer tells whether it had entries.
    bool const any = !entries.empty();
    BaseCyclingEventPointsDisplay::Initialize(std::move(entries), displayProperties, false);
    Owner().SetActive(any);
}

RunningTween CyclingEventPointsDisplay::UpdateAmount(Entries const& newAmounts, float animationTime,
                                                     std::optional<DisplayProperties> newProperties,
                                                     Callback onComplete) {
    // Matches by item and not by position. The check for emptiness comes first because
    // CurrentlyDisplayedData throws when there are no entries.
    auto const shown = std::ranges::find_if(newAmounts, [this](auto const& entry) {
        return !PointsDisplayDatas().empty() &&
               entry.ItemAmount.ItemReference == CurrentlyDisplayedData().ItemAmount.ItemReference;
    });
    // The shown item has no new amount, so there is nothing to count: the callback runs at once,
    // the tween is empty, and the old entries stay.
    if (shown == newAmounts.end()) {
        SafeInvoke(onComplete);
        return {};
    }
    // A turn during the count would swap the item under it. The base class still holds the old
    // entries here, so the setup puts the old amount back as the start of the count.
    StopAutoCycling();
    SetupForItemAmount(CurrentlyDisplayedData());
    // The callback outlives this call, so it captures copies of the new entries and properties.
    // Without new properties it keeps those that hold when the count ends, and true keeps the
    // index on the counted entry.
    return itemAmountDisplay->UpdateAmount(shown->ItemAmount.Amount, true, animationTime, WhileAlive(*this, [=, this] {
                                               BaseCyclingEventPointsDisplay::Initialize(
                                                   newAmounts, newProperties.value_or(Properties()), true);
                                               SafeInvoke(onComplete);
                                           }));
}

void CyclingEventPointsDisplay::SetupForItemAmount(CollectionPointsDisplayData const& entry) {
    itemAmountDisplay->Initialize(entry.ItemAmount,
                                  {.HideAmountTextForTypes = {}, .TextFormatter = TextFormatter::Commas});
}

SceneObject* CyclingEventPointsDisplay::GetImage() const { return itemAmountDisplay->InstantiatedIcon(); }

void CyclingEventPointsDisplayNoText::SetupForItemAmount(CollectionPointsDisplayData const& entry) {
    itemDisplay->Initialize(entry.ItemAmount);
}

SceneObject* CyclingEventPointsDisplayNoText::GetImage() const { return itemDisplay->InstantiatedIcon(); }

}
