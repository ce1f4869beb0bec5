// The dialogs that are open in a scene, one on top of the other. Opening one hides the one below, which comes back
// when the new one is dismissed.
#pragma once
#include "engine/objects/Component.h"
#include "ui/dialogs/ModalHider.h"

#include <vector>

class GenericModal;

class ModalView : public Component {
public:
    void Open(GenericModal& modal);
    GenericModal* TopModal() const;
    int NumberOfModalsOnStack() const { return static_cast<int>(modals.size()); }

    // Both are false for a dialog that is not on the stack; the first also for one that is not dismissable.
    bool DismissByUserRequest(GenericModal& modal);
    bool ForceClose(GenericModal& modal);
    // From the top down, and none comes back.
    void ForceDismissAll();

    // The dialog stays on the stack.
    void HideTopModalIfOfAMatchingType(ModalTypes const& types);
    void UnhideTopModalIfOfAMatchingType(ModalTypes const& types);

private:
    struct ModalInfoData {
        Ref<GenericModal> Modal;
        bool HidPreviousModal = false;
    };

    std::vector<ModalInfoData>::iterator EntryOf(GenericModal const& modal);
    bool TopIsOneOf(ModalTypes const& types) const;

    std::vector<ModalInfoData> modals;
};
