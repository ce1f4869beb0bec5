// Tells how stamp cards work.
#pragma once
#include "ui/dialogs/GenericModal.h"

class StampCardInfoModal : public GenericModal {
public:
    void Initialize();
};
