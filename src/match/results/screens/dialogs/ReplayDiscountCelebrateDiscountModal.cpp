/*
 * Shows the discount on its tag, then plays a sound and starts the tag's pulse once the modal is
 * fully on screen. Each way of closing it runs the same completion callback.
 */
#include "match/results/screens/dialogs/ReplayDiscountCelebrateDiscountModal.h"

#include "match/results/screens/dialogs/DiscountTag.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<ReplayDiscountCelebrateDiscountModal> {
    using Self = ReplayDiscountCelebrateDiscountModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "ReplayDiscountCelebrateDiscountModal";
    static constexpr FieldList fields{
        Member<&Self::okayButton>,
        Member<&Self::discountTag>,
    };
};
template struct Registered<ReplayDiscountCelebrateDiscountModal>;

void ReplayDiscountCelebrateDiscountModal::Initialize(Data const& data) {
    discountTag->Initialize(data.DiscountPercent);
    // The callback is copied out of data, which is only a reference and need not outlive this
    // call.
    Callback const close = [this, onComplete = data.OnComplete] { Dismiss(onComplete); };
    okayButton->SetAction(close);
    SetCloseAndBackButtonAction(close);
}

void ReplayDiscountCelebrateDiscountModal::OnShowComplete() {
    SoundManager::PlaySound("unlock");
    // Started here rather than in Initialize, so that the pulse does not begin before the modal
    // has finished appearing.
    discountTag->StartIdleAnimation();
}
