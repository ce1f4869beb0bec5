// A picture with two faces, and the button that shows the second one while it is held.
#pragma once
#include "engine/graphics/Image.h"
#include "ui/buttons/PressStateButton.h"

class ImageChangingBehaviour : public Component {
public:
    void SwapImage() { imageToChange->SetSprite(swappedImage); }
    void ResetImage() { imageToChange->SetSprite(originalImage); }

private:
    friend struct Describe<ImageChangingBehaviour>;

    Ref<Image> imageToChange;
    std::shared_ptr<Sprite const> originalImage;
    std::shared_ptr<Sprite const> swappedImage;
};

class ImageChangingButton : public PressStateButton {
private:
    friend struct Describe<ImageChangingButton>;

    void Show(bool held) override;

    Ref<ImageChangingBehaviour> imageChangingBehaviour;
};
