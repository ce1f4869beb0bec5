// Explains what experts are for, and how they grow.
#pragma once
#include "core/flow/EventKey.h"
#include "ui/dialogs/GenericModal.h"

class ExpertInfoModal : public GenericModal {
public:
    void Initialize(Callback onClose = {});
};

namespace EventKeys {
inline constexpr EventKey<Callback> ShowExpertInfoModal{"ShowExpertInfoModal"};
}
