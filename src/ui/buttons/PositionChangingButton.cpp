/*
 * Puts an image at the place of one of two marker objects, chosen by the held state that
 * PressStateButton passes to Show.
 */
#include "ui/buttons/PositionChangingButton.h"

#include "engine/assets/Registered.h"

template <> struct Describe<PositionChangingButton> {
    static constexpr std::string_view name = "PositionChangingButton";
    static constexpr FieldList fields{Member<&PositionChangingButton::imageToChange>,
                                      Member<&PositionChangingButton::positionOnPressed>,
                                      Member<&PositionChangingButton::positionOnRelease>};
};
template struct Registered<PositionChangingButton>;

void PositionChangingButton::Show(bool held) {
    // The marker's position is read at each change, so a marker that has moved counts from the
    // next press or release on.
    imageToChange->Transform().SetPosition((held ? positionOnPressed : positionOnRelease)->Transform().Position());
}
