/*
 * Runs the visible changes of a single slot: its gift, the stamp coming down, and gems flying from
 * the slot to the top bar. Both animations take a callback, which lets StampCardController queue
 * them one after another.
 */
#include "shop/stamps/screens/StampCardStampSlot.h"

#include "rewards/screens/items/ItemAmountDisplay.h"
#include "rewards/screens/topbar/TopBar.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<View::StampCardStampSlot> {
    static constexpr std::string_view name = "StampCardStampSlot";
    static constexpr FieldList fields{
        Member<&View::StampCardStampSlot::giftbox>,
        Member<&View::StampCardStampSlot::stamp>,
    };
};
template struct Registered<View::StampCardStampSlot>;

namespace View {

void StampCardStampSlot::EnableGiftbox(Model::ItemAmountWithData const& gift) {
    giftbox->SetActive(true);
    giftbox->Initialize(gift, {.HideAmountTextIfOneOrLess = true});
}

void StampCardStampSlot::DisableGiftbox() { giftbox->SetActive(false); }

void StampCardStampSlot::AnimateStampDown(Callback onComplete) {
    // The stamp must be visible and at four times its size before the tween starts. It then
    // shrinks to normal in 0.35 seconds, gaining speed towards the end.
    SetStamped(true);
    stamp->Transform().SetScale({4, 4});
    // WhileAlive ties the callback to this slot, which may be destroyed while the tween runs.
    Tweens::Scale(*stamp, {1, 1}, 0.35f)->SetEase(Ease::InCubic).SetOnComplete(WhileAlive(*this, [this, onComplete] {
        SoundManager::PlaySound("CollectBank");
        TweenHelper::PopForAttention(Owner(), 1.15f, 0.25f);
        SafeInvoke(onComplete);
    }));
}

void StampCardStampSlot::AnimateHardCurrencyToTopBar(int amount, Callback onComplete) {
    TopBar::ChangeValuesWithFlyingIcons(ItemStore::HARD_CURRENCY, amount, "stamp_card", Owner().Transform(),
                                        std::move(onComplete));
}

}
