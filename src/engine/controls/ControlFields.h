// What templates may say of every control. Descriptions of controls have `using Base = Control;`.
#pragma once
#include "engine/assets/Registered.h"
#include "engine/controls/Control.h"
#include "engine/graphics/Graphic.h"

template <> struct Describe<Control> {
    static constexpr FieldList fields{
        Field{"interactable", &Control::interactable},   Field{"keepsLooks", &Control::keepsLooks},
        Field{"pressedColor", &Control::pressedColor},   Field{"disabledColor", &Control::disabledColor},
        Field{"pressedSprite", &Control::pressedSprite}, Field{"disabledSprite", &Control::disabledSprite},
        Field{"pressedScale", &Control::pressedScale},
    };
};
