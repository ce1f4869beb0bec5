/*
 * Tints the three layers of a shared banner background, either from three colours or from a
 * dictionary that holds them by name.
 */
#include "events/screens/banners/DynamicEventBannerCommonBackground.h"

#include "ui/ScreenKit.h"

template <> struct Describe<DynamicEventBannerCommonBackground> {
    using Self = DynamicEventBannerCommonBackground;
    static constexpr std::string_view name = "DynamicEventBannerCommonBackground";
    static constexpr FieldList fields{
        Member<&Self::foregroundAccent1>,
        Member<&Self::foregroundAccent2>,
        Member<&Self::backgroundGradient>,
    };
};
template struct Registered<DynamicEventBannerCommonBackground>;

void DynamicEventBannerCommonBackground::SetColor(Color const& accent1, Color const& accent2, Color const& background) {
    foregroundAccent1->SetTint(accent1);
    foregroundAccent2->SetTint(accent2);
    backgroundGradient->SetTint(background);
}

void DynamicEventBannerCommonBackground::SetColor(ColorDictionary const& accentColors) {
    // The order matters: the parameters are all of type Color, so a swap would compile and tint
    // the wrong layer.
    SetColor(accentColors.Get("foreground1"), accentColors.Get("foreground2"), accentColors.Get("background"));
}
