/*
 * Turns the ribbon's object on and fills in words, picture and background tint from one set of
 * data, or turns the object off again. The data is not kept, so each showing must bring all of it.
 */
#include "lobby/stages/screens/StageViewEventRibbon.h"

#include "core/scene/ImageElementExtensions.h"
#include "ui/ScreenKit.h"

template <> struct Describe<StageViewEventRibbon> {
    using Self = StageViewEventRibbon;
    static constexpr std::string_view name = "StageViewEventRibbon";
    static constexpr FieldList fields{
        Member<&Self::text>,
        Member<&Self::icon>,
        Member<&Self::ribbonBackground>,
        Member<&Self::emphasizedColor>,
        Member<&Self::defaultColor>,
    };
};
template struct Registered<StageViewEventRibbon>;

void StageViewEventRibbon::InitializeAndShow(Data const& data) {
    Owner().SetActive(true);
    text->SetText(data.Text);
    ImageExtensions::SetSpriteHideIfNull(*icon, data.Icon);
    // Any appearance other than Emphasized takes the default color.
    ribbonBackground->SetTint(data.Appearance == RibbonAppearance::Emphasized ? emphasizedColor : defaultColor);
}

void StageViewEventRibbon::Hide() { Owner().SetActive(false); }
