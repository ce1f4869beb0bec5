// What travels on the bus when a capsule machine asks for one of its dialogs. Discounts are fractions: 0.25 is a
// quarter off.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "events/capsules/VedodovurMachineViewModel.h"

namespace Utilities {
class MultiPrefabInstantiator;
}

struct VedodovurDiscountSpinCelebrateDiscountModalData {
    float DiscountPercent = 0;
    Ref<Utilities::MultiPrefabInstantiator> DestinationDiscountTagInstantiator; // where the tag flies to
    bool ShowBetScalingContent = false;
    Callback OnComplete; // when the tag has arrived, and the machine shows the new price
};

// One of the three is called.
struct VedodovurDiscountSpinForfeitDiscountModalData {
    float DiscountPercent = 0;
    Callback OnLeaveAction;
    Callback OnStayAction;
    Callback OnCloseAction;
};

struct VedodovurInfoModalData {
    std::string MachineOrEventName;
    VedodovurMachineViewModel DisplayedViewData;
};

namespace EventKeys {
inline constexpr EventKey<VedodovurInfoModalData> ShowVedodovurInfoModal{"ShowVedodovurInfoModal"};
inline constexpr EventKey<VedodovurDiscountSpinCelebrateDiscountModalData> ShowVedodovurCelebrateDiscountModal{
    "ShowVedodovurCelebrateDiscountModal"};
inline constexpr EventKey<VedodovurDiscountSpinForfeitDiscountModalData> ShowVedodovurForfeitDiscountModal{
    "ShowVedodovurForfeitDiscountModal"};
}
