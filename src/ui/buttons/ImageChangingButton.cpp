/*
 * Swaps the sprite of an image as a button is pressed and released. PressStateButton works out
 * when the state has changed and calls Show, which passes the choice on to an
 * ImageChangingBehaviour. That component holds the image and both sprites, so it can also be
 * switched without the button.
 */
#include "ui/buttons/ImageChangingButton.h"

#include "engine/assets/Registered.h"

template <> struct Describe<ImageChangingBehaviour> {
    static constexpr std::string_view name = "ImageChangingBehaviour";
    static constexpr FieldList fields{Member<&ImageChangingBehaviour::imageToChange>,
                                      Member<&ImageChangingBehaviour::originalImage>,
                                      Member<&ImageChangingBehaviour::swappedImage>};
};
template struct Registered<ImageChangingBehaviour>;

template <> struct Describe<ImageChangingButton> {
    static constexpr std::string_view name = "ImageChangingButton";
    static constexpr FieldList fields{Member<&ImageChangingButton::imageChangingBehaviour>};
};
template struct Registered<ImageChangingButton>;

void ImageChangingButton::Show(bool held) {
    held ? imageChangingBehaviour->SwapImage() : imageChangingBehaviour->ResetImage();
}
