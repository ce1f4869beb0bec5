// An info button whose tap shows a translated tooltip.
#pragma once
#include "engine/objects/Component.h"

#include <string>

template <class T> struct Describe;
class JButton;
class Tooltip;

class TooltipInfoButton : public Component {
public:
    void Initialize();
    void Start() override { Initialize(); }

private:
    friend struct Describe<TooltipInfoButton>;

    Ref<JButton> button;
    Ref<Tooltip> tooltip;
    std::string tooltipTranslationKey;
};
