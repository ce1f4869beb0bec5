// A bubble that lists side by side what several running events give for a stage or a gift box.
#pragma once
#include "events/collection/CollectionEventHelper.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

class MultipleCollectionPointsTooltip : public Component {
public:
    struct Data {
        std::vector<CollectionPointsDisplayData> PointsDisplayDatas;
        std::optional<GiftboxDisplayData> GiftboxData{};
    };

    void Initialize(Data const& data);
    void ToggleVisibility(bool shown) { Owner().SetActive(shown); }

private:
    friend struct Describe<MultipleCollectionPointsTooltip>;

    Ref<Utilities::MultiPrefabInstantiator> itemDisplayInstantiator;
    int maxEventsToDisplay = 3;
};
