#include "lobby/stages/screens/StageViewEventRibbon.h"

#include "ui/ScreenKit.h"

template <> struct Describe<StageViewEventRibbon> {
    using Self = StageViewEventRibbon;
    static constexpr std::string_view name = "StageViewEventRibbon";
    static constexpr FieldList fields{
        Field{"text", &Self::text},
        Field{"icon", &Self::icon},
        Field{"ribbonBackground", &Self::ribbonBackground},
        Field{"emphasizedColor", &Self::emphasizedColor},
        Field{"defaultColor", &Self::defaultColor},
    };
};
template struct Registered<StageViewEventRibbon>;

void StageViewEventRibbon::InitializeAndShow(Data const& data) {
    Owner().SetActive(true);
    text->SetText(data.Text);
    icon->Owner().SetActive(data.Icon != nullptr);
    icon->SetSprite(data.Icon);
    ribbonBackground->SetTint(data.Appearance == RibbonAppearance::Emphasized ? emphasizedColor : defaultColor);
}

void StageViewEventRibbon::Hide() { Owner().SetActive(false); }
