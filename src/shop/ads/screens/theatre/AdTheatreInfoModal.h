// Tells how the ad theatre works.
#pragma once
#include "core/flow/EventKey.h"
#include "ui/dialogs/GenericModal.h"

class AdTheatreInfoModal : public GenericModal {
public:
    void Initialize();
};

namespace EventKeys {
inline constexpr EventKey<> ShowAdTheatreInfoModal{"ShowAdTheatreInfoModal"};
}
