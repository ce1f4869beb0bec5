// What a special shop event has added to the purchase just made. The player has it already: closing lets it fly.
#pragma once
#include "events/specialshop/SpecialShopPayloads.h"
#include "ui/dialogs/GenericModal.h"

class Image;
class Text;
namespace Utilities {
class PrefabInstantiator;
}

class PurchaseBonusModal : public GenericModal {
public:
    using Data = PurchaseBonusModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<PurchaseBonusModal>;

    void Show(PurchaseBonus const& bonus) const;

    Ref<SceneObject> softCurrencyDecoration;
    Ref<SceneObject> hardCurrencyDecoration;
    Ref<Image> eventIcon;
    Ref<Utilities::PrefabInstantiator> outputIcon;
    Ref<Text> outputQuantity;
    Ref<Text> percentage;
    Ref<Text> description;
};
