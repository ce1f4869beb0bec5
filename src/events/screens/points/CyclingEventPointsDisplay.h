// The points of one live event after the other: with their amounts, or the icons alone.
#pragma once
#include "events/screens/points/BaseCyclingEventPointsDisplay.h"

class ItemAmountDisplay;

namespace View {
class ItemDisplay;

class CyclingEventPointsDisplay : public BaseCyclingEventPointsDisplay {
public:
    // Events without points are left out; when none is left, it hides.
    void Initialize(Entries entries, DisplayProperties displayProperties);
    // Counts the shown entry to its new amount, and then takes all the new entries, which come in the order of the old.
    RunningTween UpdateAmount(Entries const& newAmounts, float animationTime,
                              std::optional<DisplayProperties> newProperties, Callback onComplete);

private:
    friend struct Describe<CyclingEventPointsDisplay>;
    void SetupForItemAmount(CollectionPointsDisplayData const& entry) override;
    SceneObject* GetImage() const override;

    Ref<ItemAmountDisplay> itemAmountDisplay;
};

class CyclingEventPointsDisplayNoText : public BaseCyclingEventPointsDisplay {
public:
    void Initialize(Entries entries, DisplayProperties displayProperties) {
        BaseCyclingEventPointsDisplay::Initialize(std::move(entries), displayProperties, false);
    }

private:
    friend struct Describe<CyclingEventPointsDisplayNoText>;
    void SetupForItemAmount(CollectionPointsDisplayData const& entry) override;
    SceneObject* GetImage() const override;

    Ref<ItemDisplay> itemDisplay;
};

}
