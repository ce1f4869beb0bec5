// One of the things that an offer holds, in a light of its own colour.
#pragma once
#include "engine/assets/AssetTable.h"
#include "rewards/records/ItemAmountWithData.h"
#include "rewards/screens/reveal/RewardItemAnimationSequencer.h"

class Image;
class Text;
namespace Utilities {
class MultiPrefabInstantiator;
class PrefabInstantiator;
}

class LTOItem : public Component {
public:
    // All that the purchase gives the player, but for what no offer shows.
    static std::vector<Ref<LTOItem>> ShowAll(Utilities::MultiPrefabInstantiator& place,
                                             Model::Purchase const& purchase);

    // "3K" coins, "x3" of anything else.
    static std::string AmountText(Model::ItemAmountWithData const& entry);

    void Initialize(Model::ItemAmountWithData const& entry);
    Model::ItemAmountWithData const& DisplayedOutput() const { return displayedOutput; }

private:
    friend struct Describe<LTOItem>;

    Ref<Utilities::PrefabInstantiator> itemInstantiator;
    Ref<Text> amountText;
    Ref<Image> movingGlowEffect;
    std::shared_ptr<ColorDictionary const> glowEffectColorsPerItem;
    Model::ItemAmountWithData displayedOutput;
};

// Lets the things fly from where they stand.
class LTOItemRewardAnimationSequencer final : public RewardItemAnimationSequencer<Ref<LTOItem>> {
public:
    using RewardItemAnimationSequencer::RewardItemAnimationSequencer;

protected:
    Model::ItemAmount GetItemAmount(Ref<LTOItem> const& item) const override {
        return item->DisplayedOutput().ItemAmount();
    }
    RectTransform& GetLayoutRect(Ref<LTOItem> const& item) const override { return item->Transform(); }
};
