// The points that live events give for something, each with its icon and amount.
#pragma once
#include "events/screens/points/BaseCyclingEventPointsDisplay.h"
#include "ui/tween/TweenCollection.h"

class ItemAmountDisplay;

namespace View {

class CyclingEventPointsDisplay : public BaseCyclingEventPointsDisplay {
public:
    // Events that give nothing are left out; without any other the display hides.
    void Initialize(Entries entries, DisplayProperties newProperties);
    // Counts the shown event up to its new amount. No tween when the new entries lack that event.
    RunningTween UpdateAmount(Entries newAmounts, float animationTime,
                              std::optional<DisplayProperties> newProperties = {}, Callback onComplete = {});

private:
    friend struct Describe<CyclingEventPointsDisplay>;

    void SetupForItemAmount(CollectionPointsDisplayData const& entry) override;
    SceneObject* GetImage() const override;

    Ref<ItemAmountDisplay> itemAmountDisplay;
};

}
