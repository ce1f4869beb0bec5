// Offers the pass that keeps a room open for longer. It closes by itself when the pass is bought or the room has shut.
#pragma once
#include "core/flow/EventKey.h"
#include "engine/assets/AssetTable.h"
#include "lobby/stages/records/LockedStage.h"
#include "ui/dialogs/GenericModal.h"

struct StorePurchaseSuccessData;

class LockedStagePremiumPurchaseModal : public GenericModal {
public:
    // `onClose` runs once, whichever way it closes.
    void Initialize(LockedStageStore::Row const& room, Callback onClose = {});

protected:
    void OnShowComplete() override;

private:
    friend struct Describe<LockedStagePremiumPurchaseModal>;
    void SetDurationIncrease();
    void AttemptMakePurchase() const;
    void OnPurchaseSucceed(StorePurchaseSuccessData const& data);
    void Close();

    std::shared_ptr<SpriteDictionary const> pictures;
    Ref<Image> picture;
    Ref<Text> description;
    Ref<SceneObject> durationSection;
    Ref<Text> durationIncrease;
    Ref<JButton> purchaseButton;

    LockedStageStore::Row lockedStage;
    Callback closeAction;
};

namespace EventKeys {
inline constexpr EventKey<std::shared_ptr<Model::LockedStage const>> ShowLockedStagePremiumPurchaseModal{
    "ShowLockedStagePremiumPurchaseModal"};
}
