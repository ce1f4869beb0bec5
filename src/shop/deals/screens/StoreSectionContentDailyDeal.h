// Today's deals in the shop, and the places that are still to open. When their time is over, the next ones come.
#pragma once
#include "shop/store/screens/sections/StoreSectionContentBase.h"

#include "core/time/DateTime.h"
#include "engine/values/Describe.h"

class ScrollList;
namespace View {
class SimpleClock;
}

class StoreSectionContentDailyDeal : public StoreSectionContentBase {
public:
    static constexpr int STORE_ITEM_COLUMNS = 3;

    void Initialize(StoreSectionData const& data) override;
    void OnShow() override { RenewDailyDeal(); }
    std::optional<bool> UpdateOffers() override;

private:
    friend struct Describe<StoreSectionContentDailyDeal>;

    void RenewDailyDeal();
    void UpdateDailyDeal();
    void PopulateItemList();
    int PlacesToShow(int deals) const;
    TimeSpan TimerUpdate();

    Ref<ScrollList> itemList;
    Ref<View::SimpleClock> refreshTimer;
    DateTime end;
};
