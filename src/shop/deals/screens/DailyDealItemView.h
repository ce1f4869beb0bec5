// One daily deal: on sale, sold out, or a place that opens at a later level.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "engine/assets/AssetTable.h"
#include "rewards/records/ItemAmountWithData.h"
#include "shop/records/HighlightedPurchase.h"

class Image;
class JButton;
class LabelBadge;
class PurchasePrice;
class Text;
namespace Utilities {
class PrefabInstantiator;
}

namespace View {

class ExpertProgressBar;

class DailyDealItemView : public EventListeningBehaviour {
public:
    // A place may lack the deal, and a deal the place.
    void Initialize(HighlightedPurchaseStore::Row deal, HighlightedPurchaseSlotStore::Row const& slot, int slotIndex);

private:
    // The description lists private members, so it needs access to them.
    friend struct Describe<DailyDealItemView>;

    void InitializePurchase();
    void InitializeLockedState(HighlightedPurchaseSlotStore::Row const& slot);
    // Called at setup and after each successful purchase; it needs a deal.
    void ShowState();
    void UpdateLabel();
    void OnStoreButtonClick() const;

    // Both tables are read with the same key, so a look needs an entry in each.
    std::shared_ptr<SpriteDictionary const> sheets;
    std::shared_ptr<ColorDictionary const> colours;
    // Exactly one of unlockedPanel and lockedPanel is active after Initialize. The sold-out panel
    // is switched separately.
    Ref<SceneObject> unlockedPanel;
    Ref<SceneObject> soldOutPanel;
    Ref<SceneObject> lockedPanel;
    Ref<SceneObject> lockedContent;
    Ref<Text> lockedMessage;
    Ref<JButton> button;
    Ref<Image> background;
    Ref<Image> flashlight;
    Ref<Utilities::PrefabInstantiator> outputIcon;
    Ref<LabelBadge> cardLabelBadge;
    Ref<ExpertProgressBar> expertProgressBar;
    Ref<Text> outputItemName;
    Ref<Text> outputItemNameSoldOut;
    Ref<Text> outputAmountText;
    Ref<PurchasePrice> costText;

    // Null for a place without a deal. The listeners and the button are set up only when it is
    // there.
    HighlightedPurchaseStore::Row deal;
    // Set by InitializePurchase before UpdateLabel or a click reads it.
    Model::ItemAmount output;
    // Counted from 0, and sent along with the purchase request.
    int slotIndex = 0;
};

}
