#include "ui/tooltips/TooltipInfoButton.h"

#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/tooltips/Tooltip.h"

template <> struct Describe<TooltipInfoButton> {
    static constexpr std::string_view name = "TooltipInfoButton";
    static constexpr FieldList fields{Field{"button", &TooltipInfoButton::button},
                                      Field{"tooltip", &TooltipInfoButton::tooltip},
                                      Field{"tooltipTranslationKey", &TooltipInfoButton::tooltipTranslationKey}};
};
template struct Registered<TooltipInfoButton>;

void TooltipInfoButton::Initialize() {
    tooltip->SetText(TranslationStore::GetText(tooltipTranslationKey));
    button->SetAction([tooltip = tooltip] { tooltip->Show(); });
}
