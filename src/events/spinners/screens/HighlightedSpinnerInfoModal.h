// Explains the prize wheels.
#pragma once
#include "events/spinners/SpinnerPayloads.h"
#include "ui/dialogs/GenericModal.h"

class Text;

class HighlightedSpinnerInfoModal : public GenericModal {
public:
    using Data = HighlightedSpinnerInfoModalData;
    void Initialize(Data const& data);

protected:
    void OnShowComplete() override;

private:
    friend struct Describe<HighlightedSpinnerInfoModal>;

    Ref<JButton> infoButton;
    Ref<Text> line1;
};
