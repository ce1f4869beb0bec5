// Tells how stamp cards work.
#pragma once
#include "core/flow/EventKey.h"
#include "ui/dialogs/GenericModal.h"

class StampCardInfoModal : public GenericModal {
public:
    void Initialize();
};

namespace EventKeys {
// Carries no data. StampCardPanel raises it from the card's help button.
inline constexpr EventKey<> ShowStampCardInfoModal{"StampCardInfoModal"};
}
