// How a puzzle event works.
#pragma once
#include "core/flow/keys/ShopKeys.h"
#include "ui/dialogs/GenericModal.h"

class SetLTOInfoModal : public GenericModal {
public:
    void Initialize();
};
