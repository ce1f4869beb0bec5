// The event points that a gift box holds, one event after the other.
#pragma once
#include "events/screens/points/BaseCyclingEventPointsDisplay.h"

class Text;

namespace View {

class ItemDisplay;

class GiftboxCyclingEventPointsDisplay : public BaseCyclingEventPointsDisplay {
public:
    // One entry for each of the events, the most important first.
    static Entries EntriesOf(CollectionEvents const& events);
    // The box to compare with is for the display that has a second amount.
    void Initialize(Entries entries, GiftboxDisplayData const& box, GiftboxDisplayData const& boxBefore = {});

protected:
    void SetupForItemAmount(CollectionPointsDisplayData const& entry) override;
    SceneObject* GetImage() const override;

private:
    friend struct Describe<GiftboxCyclingEventPointsDisplay>;

    Ref<ItemDisplay> itemDisplay;
    Ref<Text> amountText;
    Ref<Text> originalAmountText;
    GiftboxDisplayData giftboxData;
    GiftboxDisplayData origGiftboxData;
};

}
