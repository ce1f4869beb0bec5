/*
 * Puts the grind banner into a modal that closes by its buttons, or by itself once box rewards are
 * collected.
 */
#include "events/giftboxes/screens/dialogs/GiftBoxGrindInfoModal.h"

#include "core/flow/keys/RewardKeys.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/screens/banners/GiftBoxGrindBanner.h"
#include "ui/ScreenKit.h"

template <> struct Describe<GiftBoxGrindInfoModal> {
    using Self = GiftBoxGrindInfoModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "GiftBoxGrindInfoModal";
    static constexpr FieldList fields{
        Member<&Self::banner>,
    };
};
template struct Registered<GiftBoxGrindInfoModal>;

void GiftBoxGrindInfoModal::Initialize() {
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    banner->Initialize(false, true);
    // The payload is ignored, so the collection of any box counts. The test keeps an inactive
    // modal from being dismissed again.
    Listen(EventKeys::GiftBoxCollectRewards, [this](BoxOpenViewData const&) {
        if (Owner().ActiveSelf()) Dismiss();
    });
}
