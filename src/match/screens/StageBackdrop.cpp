/*
 * Shows the light of a stage on an image, with the sprite that the decorator picks from this
 * component's table.
 */
#include "match/screens/StageBackdrop.h"

#include "match/IMode.h"
#include "ui/ScreenKit.h"

template <> struct Describe<StageBackdrop> {
    static constexpr std::string_view name = "StageBackdrop";
    static constexpr std::tuple fields{Field{"sprites", &StageBackdrop::stageSpriteDictionary},
                                       Field{"image", &StageBackdrop::stageImage}};
};
template struct Registered<StageBackdrop>;

void StageBackdrop::Show(Game::IDecorator const& decorator) {
    auto const picture = decorator.StageBG(*stageSpriteDictionary);
    stageImage->SetSprite(picture);
    // Without a sprite the whole object is switched off, and a later stage that has one switches
    // it on again.
    stageImage->Owner().SetActive(picture != nullptr);
}
