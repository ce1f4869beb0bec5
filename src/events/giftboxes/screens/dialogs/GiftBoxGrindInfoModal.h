// Explains the medal meter, and shows how full it is.
#pragma once
#include "core/flow/EventKey.h"
#include "ui/dialogs/GenericModal.h"

namespace View {
class GiftBoxGrindBanner;
}

class GiftBoxGrindInfoModal : public GenericModal {
public:
    void Initialize();

private:
    friend struct Describe<GiftBoxGrindInfoModal>;

    Ref<View::GiftBoxGrindBanner> banner;
};

namespace EventKeys {
inline constexpr EventKey<> ShowGiftBoxGrindInfoModal{"ShowGiftBoxGrindInfoModal"};
}
