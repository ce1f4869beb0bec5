// Tells how the ad theatre works.
#pragma once
#include "ui/dialogs/GenericModal.h"

class AdTheatreInfoModal : public GenericModal {
public:
    void Initialize();
};
