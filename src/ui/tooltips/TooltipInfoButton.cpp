/*
 * Connects a button with a tooltip: the text is translated once at start, and each tap only shows
 * it.
 */
#include "ui/tooltips/TooltipInfoButton.h"

#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/tooltips/Tooltip.h"

template <> struct Describe<TooltipInfoButton> {
    static constexpr std::string_view name = "TooltipInfoButton";
    static constexpr FieldList fields{Member<&TooltipInfoButton::button>, Member<&TooltipInfoButton::tooltip>,
                                      Member<&TooltipInfoButton::tooltipTranslationKey>};
};
template struct Registered<TooltipInfoButton>;

void TooltipInfoButton::Initialize() {
    tooltip->SetText(TranslationStore::GetText(tooltipTranslationKey));
    // The action holds its own reference to the tooltip, so it does not depend on this component.
    button->SetAction([tooltip = tooltip] { tooltip->Show(); });
}
