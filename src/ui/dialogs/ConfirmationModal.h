// The game's message dialog: a title, a text, and where asked for an item's icon and an OK button.
// Every scene has one, so a second message takes the place of the first.
#pragma once
#include "ui/dialogs/ConfirmationModalData.h"
#include "ui/dialogs/GenericModal.h"

class Text;
namespace Utilities {
class PrefabInstantiator;
}

class ConfirmationModal : public GenericModal {
public:
    using Data = ConfirmationModalData;

    void Initialize(Data const& data);

private:
    friend struct Describe<ConfirmationModal>;
    // Supplied by rewards/screens.
    static void PutIconInto(Utilities::PrefabInstantiator& slot, std::string const& itemReference);

    Ref<SceneObject> frame;
    Ref<Utilities::PrefabInstantiator> iconInstantiator;
    Ref<JButton> okButton;
    Ref<JButton> overlayButton;
    Ref<Text> okButtonText;
    Ref<Text> description;
    Ref<Text> title;
};
