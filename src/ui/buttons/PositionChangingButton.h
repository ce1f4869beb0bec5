// Moves a picture from one marker to another while it is held.
#pragma once
#include "engine/graphics/Image.h"
#include "ui/buttons/PressStateButton.h"

class PositionChangingButton : public PressStateButton {
private:
    friend struct Describe<PositionChangingButton>;

    void Show(bool held) override;

    Ref<Image> imageToChange;
    Ref<SceneObject> positionOnPressed;
    Ref<SceneObject> positionOnRelease;
};
