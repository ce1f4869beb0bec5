// One gift box on sale for gems. A tap opens its preview.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "events/giftboxes/records/GiftBox.h"
#include "ui/instantiators/PrefabInstantiator.h"

class JButton;
class Text;

class GachaMenuItem : public EventListeningBehaviour {
public:
    void Initialize(GiftBoxStore::Row box);
    void AddScaleForScalingGOs(float growth);
    // The best box of the shop, which the tutorial gives away.
    void SetAsLastItem();
    void SetTutorialState();

    void OnEnable() override { SetTutorialState(); }

private:
    friend struct Describe<GachaMenuItem>;

    void UpdateEventBonusBadge();
    void UpdateVipBadge();

    Ref<Utilities::PrefabInstantiator> giftBoxInstantiator;
    std::vector<Ref<JButton>> purchaseInfoButtons;
    Ref<Text> costText;
    Ref<Text> boxNameText;
    Ref<Text> boxInfoText;
    Ref<Text> cardsCountText;
    Ref<Text> vipBonusAmountText;
    Ref<SceneObject> vipSection;
    Ref<SceneObject> bonusBadge;
    std::vector<Ref<SceneObject>> scalingGOs;
    std::vector<Ref<SceneObject>> bestQualityDisplayGOs;

    GiftBoxStore::Row giftBox;
    bool isLastItem = false;
};
