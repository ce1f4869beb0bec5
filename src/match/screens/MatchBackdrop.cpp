/*
 * Puts a sprite of the stage on an image, picked by the decorator from the table that this
 * component holds. The showsPlace flag chooses between the picture of the place and its light
 * alone.
 */
#include "match/screens/MatchBackdrop.h"

#include "core/scene/ImageElementExtensions.h"
#include "match/IMode.h"
#include "ui/ScreenKit.h"

template <> struct Describe<MatchBackdrop> {
    static constexpr std::string_view name = "MatchBackdrop";
    static constexpr FieldList fields{Field{"sprites", &MatchBackdrop::stageSpriteDictionary},
                                      Field{"image", &MatchBackdrop::stageImage}, Member<&MatchBackdrop::showsPlace>};
};
template struct Registered<MatchBackdrop>;

void MatchBackdrop::Show(Game::IDecorator const& decorator) {
    // Without a sprite the image is hidden, so nothing of an earlier stage stays behind.
    ImageExtensions::SetSpriteHideIfNull(*stageImage, showsPlace ? decorator.StagePicture(*stageSpriteDictionary)
                                                                 : decorator.StageBG(*stageSpriteDictionary));
}
