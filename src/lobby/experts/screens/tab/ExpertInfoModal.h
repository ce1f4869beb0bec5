// Explains what experts are for, and how they grow.
#pragma once
#include "ui/dialogs/GenericModal.h"

class ExpertInfoModal : public GenericModal {
public:
    void Initialize(Callback onClose = {});
};
