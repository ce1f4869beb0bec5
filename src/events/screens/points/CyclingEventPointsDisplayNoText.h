// The icons of the points that live events give, without amounts.
#pragma once
#include "events/screens/points/BaseCyclingEventPointsDisplay.h"

namespace View {

class ItemDisplay;

class CyclingEventPointsDisplayNoText : public BaseCyclingEventPointsDisplay {
public:
    // Entries go to the base class unfiltered, so those with an amount of zero take their turn
    // too. The false gives up the current index, so new entries don't continue from the old
    // position.
    void Initialize(Entries entries, DisplayProperties newProperties) {
        BaseCyclingEventPointsDisplay::Initialize(std::move(entries), newProperties, false);
    }

private:
    friend struct Describe<CyclingEventPointsDisplayNoText>;

    void SetupForItemAmount(CollectionPointsDisplayData const& entry) override;
    SceneObject* GetImage() const override;

    Ref<ItemDisplay> itemDisplay;
};

}
