// Asks whether the player really wants to leave, above everything else on the screen.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

#include <string>

template <class T> struct Describe;
class JButton;
class ModalContentAnimator;
class Text;

class QuitOverlay : public Component {
public:
    void Initialize(std::string const& contentTranslationKey, std::string location, Callback confirmAction);
    void ShowOverlay();
    void HideOverlay();
    bool IsShowing() const { return isShowing; }

private:
    friend struct Describe<QuitOverlay>;

    std::vector<Ref<JButton>> closeButtons;
    Ref<JButton> okButton;
    Ref<Text> contentDescription;
    Ref<ModalContentAnimator> animator;
    std::string callLocation;
    bool isShowing = false;
};
