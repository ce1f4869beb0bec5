#include "ui/buttons/PositionChangingButton.h"

#include "engine/assets/Registered.h"

template <> struct Describe<PositionChangingButton> {
    static constexpr std::string_view name = "PositionChangingButton";
    static constexpr FieldList fields{Field{"imageToChange", &PositionChangingButton::imageToChange},
                                      Field{"positionOnPressed", &PositionChangingButton::positionOnPressed},
                                      Field{"positionOnRelease", &PositionChangingButton::positionOnRelease}};
};
template struct Registered<PositionChangingButton>;

void PositionChangingButton::Show(bool held) {
    imageToChange->Transform().SetPosition((held ? positionOnPressed : positionOnRelease)->Transform().Position());
}
