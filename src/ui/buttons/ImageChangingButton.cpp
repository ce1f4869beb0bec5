#include "ui/buttons/ImageChangingButton.h"

#include "engine/assets/Registered.h"

template <> struct Describe<ImageChangingBehaviour> {
    static constexpr std::string_view name = "ImageChangingBehaviour";
    static constexpr FieldList fields{Field{"imageToChange", &ImageChangingBehaviour::imageToChange},
                                      Field{"originalImage", &ImageChangingBehaviour::originalImage},
                                      Field{"swappedImage", &ImageChangingBehaviour::swappedImage}};
};
template struct Registered<ImageChangingBehaviour>;

template <> struct Describe<ImageChangingButton> {
    static constexpr std::string_view name = "ImageChangingButton";
    static constexpr FieldList fields{Field{"imageChangingBehaviour", &ImageChangingButton::imageChangingBehaviour}};
};
template struct Registered<ImageChangingButton>;

void ImageChangingButton::Show(bool held) {
    held ? imageChangingBehaviour->SwapImage() : imageChangingBehaviour->ResetImage();
}
