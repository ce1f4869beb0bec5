// One place for a stamp, with the gift that it brings.
#pragma once
#include "core/Callback.h"
#include "engine/objects/SceneObject.h"
#include "rewards/records/ItemAmountWithData.h"

class ItemAmountDisplay;
class TweenAnimator;

namespace View {

class StampCardStampSlot : public Component {
public:
    void EnableGiftbox(Model::ItemAmountWithData const& gift);
    void DisableGiftbox();
    // Takes effect at once. StampCardView sets the stamps already seen this way, and
    // AnimateStampDown makes the stamp visible with it before shrinking it.
    void SetStamped(bool on) { stamp->SetActive(on); }

    // The callback runs when the stamp has landed.
    void AnimateStampDown(Callback onComplete);
    void AnimateHardCurrencyToTopBar(int amount, Callback onComplete);

private:
    friend struct Describe<StampCardStampSlot>;

    Ref<ItemAmountDisplay> giftbox;
    Ref<SceneObject> stamp;
};

}
