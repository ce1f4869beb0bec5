// The player has hit every target. The dialog says what comes next.
#pragma once
#include "events/blaster/TargetBlasterPayloads.h"
#include "ui/dialogs/GenericModal.h"

class TargetBlasterCompleteModal : public GenericModal {
public:
    using Data = TargetBlasterCompleteModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<TargetBlasterCompleteModal>;
    Ref<Text> mainText;
};
