/*
 * Draws an entry as an icon without its amount, by handing the whole item amount to the item
 * display. The base class decides when to draw, and gets the instantiated icon back as the image
 * to flash after a turn.
 */
#include "events/screens/points/CyclingEventPointsDisplayNoText.h"

#include "rewards/screens/items/ItemDisplay.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::CyclingEventPointsDisplayNoText> {
    using Base = View::BaseCyclingEventPointsDisplay;
    static constexpr std::string_view name = "CyclingEventPointsDisplayNoText";
    static constexpr std::tuple fields{
        Field{"itemDisplay", &View::CyclingEventPointsDisplayNoText::itemDisplay},
    };
};
template struct Registered<View::CyclingEventPointsDisplayNoText>;

void View::CyclingEventPointsDisplayNoText::SetupForItemAmount(CollectionPointsDisplayData const& entry) {
    itemDisplay->Initialize(entry.ItemAmount);
}

SceneObject* View::CyclingEventPointsDisplayNoText::GetImage() const { return itemDisplay->InstantiatedIcon(); }
