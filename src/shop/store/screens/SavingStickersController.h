// The sticker that says by how many percent something is the better buy. Below one percent it is not there.
#pragma once
#include "engine/objects/Component.h"
#include "shop/store/StoreItemHelper.h"

class Text;

namespace View {

class SavingStickersController : public Component {
public:
    void ShowBonusSticker(Model::Purchase const& purchase, StoreItemHelper::SegmentPurchases const& segmentPurchases);
    void ShowBonusSticker(SavingsDiscount savings) { Show("savings_sticker.bonus", savings.BonusPercent); }
    void ShowSavingsSticker(SavingsDiscount savings) { Show("savings_sticker.off", savings.SavedPercent); }
    void ShowOffExclaimedSticker(SavingsDiscount savings) {
        Show("savings_sticker.off_exclaimed", savings.SavedPercent);
    }
    void ShowMoreExclaimedSticker(SavingsDiscount savings) {
        Show("savings_sticker.more_exclaimed", savings.BonusPercent);
    }
    void ShowFreeExclaimedSticker(SavingsDiscount savings) {
        Show("savings_sticker.free_exclaimed", savings.BonusPercent);
    }
    // In the words that the settings choose for offers.
    void ShowOfferSticker(SavingsDiscount savings);
    void Hide();

    void ShowPlusSymbolBeforeAmount() { SetPlusSymbol(true); }
    void HidePlusSymbolBeforeAmount() { SetPlusSymbol(false); }

private:
    friend struct Describe<SavingStickersController>;

    void Show(std::string_view descriptionKey, int percent);
    void SetPlusSymbol(bool on);
    void ShowIfGreaterThanZero();

    Ref<Text> amount;
    Ref<Text> description;
    bool showPlusSymbol = false;
    int currentlyShownAmount = 0;
};

}
