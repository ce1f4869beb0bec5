// The picture of the piggy bank, by how full it is.
#pragma once
#include "engine/objects/Component.h"
#include "events/piggybank/PiggyBankPayloads.h"

template <class T> struct Describe;
class CanvasGroup;

class PiggyBankIconController : public Component {
public:
    void UpdateIcon(PiggyBankViewState state);
    // Hides all three.
    void ResetIcons();
    // The one that is shown.
    CanvasGroup* PiggyImage() const { return piggyImage.Get(); }

private:
    friend struct Describe<PiggyBankIconController>;

    Ref<CanvasGroup> piggyBankEmpty;
    Ref<CanvasGroup> piggyBankFilled;
    Ref<CanvasGroup> piggyBankOverFull;
    Ref<CanvasGroup> piggyImage;
};
