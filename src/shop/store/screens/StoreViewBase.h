// One view of the lobby's shop: its sections, one below the other.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "shop/store/StoreSectionData.h"

#include <optional>

class JButton;
class ScrollList;

class StoreViewBase : public EventListeningBehaviour {
public:
    virtual void Initialize(Model::ShopPlacements placement);
    void SetVisible(bool visible);
    void OnShow(bool openedFromNavigationBar);
    // When it is next shown; to the top for what has no section.
    void ScrollToItem(std::string const& itemName);

    void UpdateOffers();
    void DisableAdsBanner();

private:
    friend struct Describe<StoreViewBase>;

    Ref<ScrollList> scrollList;
    std::vector<StoreSectionData> storeItems;
    std::optional<int> sectionToScrollTo;
};

template <> struct Describe<StoreViewBase> {
    static constexpr std::string_view name = "StoreViewBase";
    static constexpr FieldList fields{
        Member<&StoreViewBase::scrollList>,
    };
};

// A shorter shop, with a way to the full one.
class StreamlinedStoreView : public StoreViewBase {
public:
    void Initialize(Model::ShopPlacements placement) override;

private:
    friend struct Describe<StreamlinedStoreView>;

    Ref<JButton> moreOffersButton;
};
