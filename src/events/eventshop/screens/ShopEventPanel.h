// The page of an event's shop: shelves full of prizes, and the points to buy them with.
#pragma once
#include "events/screens/page/BasicEventPanel.h"

class ItemAmountDisplay;
class LiveCollectionEvent;
namespace Utilities {
class MultiPrefabInstantiator;
}

class ShopEventPanel : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;

private:
    friend struct Describe<ShopEventPanel>;

    static constexpr float TIME_TO_COUNT = 0.5f;

    void UpdateShop();
    void Stock(int items);
    void UpdateCollectionPointWallet();

    Ref<Utilities::MultiPrefabInstantiator> shopItemInstantiator;
    Ref<Utilities::MultiPrefabInstantiator> shelfInstantiator;
    int shopItemLayoutColumns = 3;
    Ref<ItemAmountDisplay> collectionPointWallet;

    std::shared_ptr<LiveCollectionEvent> event;
};
