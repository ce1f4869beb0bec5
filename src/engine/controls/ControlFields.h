// What templates may say of every control. Descriptions of controls have `using Base = Control;`.
#pragma once
#include "engine/assets/Registered.h"
#include "engine/controls/Control.h"
#include "engine/graphics/Graphic.h"

template <> struct Describe<Control> {
    static constexpr FieldList fields{
        Member<&Control::interactable>,  Member<&Control::keepsLooks>,
        Member<&Control::pressedColor>,  Member<&Control::disabledColor>,
        Member<&Control::pressedSprite>, Member<&Control::disabledSprite>,
        Member<&Control::pressedScale>,  Member<&Control::targetGraphic, Optional>,
    };
};
