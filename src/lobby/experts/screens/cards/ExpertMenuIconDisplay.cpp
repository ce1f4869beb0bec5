/*
 * Switches an icon between one expert's card and a general sign, each initializer hiding the other
 * and returning what it shows.
 */
#include "lobby/experts/screens/cards/ExpertMenuIconDisplay.h"

#include "data/settings/ABTests.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ExpertMenuIconDisplay> {
    static constexpr std::string_view name = "ExpertMenuIconDisplay";
    static constexpr FieldList fields{Field{"card", &ExpertMenuIconDisplay::expertMenuItem},
                                      Field{"defaultIcon", &ExpertMenuIconDisplay::expertDefaultIcon}};
};
template struct Registered<ExpertMenuIconDisplay>;

ExpertMenuItem& ExpertMenuIconDisplay::InitializeExpertMenuItemIcon(ExpertOptionsData options,
                                                                    ExpertMenuItem::ExpertRow expert) {
    expertDefaultIcon->SetActive(false);
    // The card's own Refresh switches its object on again, which undoes the hiding done for the
    // default icon.
    expertMenuItem->Initialize(std::move(expert), 0, {}, options);
    return *expertMenuItem;
}

SceneObject& ExpertMenuIconDisplay::InitializeExpertMenuDefaultIcon() {
    expertMenuItem->Owner().SetActive(false);
    expertDefaultIcon->SetActive(true);
    return *expertDefaultIcon;
}

// A null icon, or one without this component, is passed over. Call it after the card is
// initialized, because InitializeExpertMenuItemIcon passes an empty click action and so turns taps
// off again.
void ExpertMenuIconDisplay::LetExpertTellAboutHimself(SceneObject* icon) {
    if (auto* const expert = icon ? icon->Get<ExpertMenuIconDisplay>() : nullptr;
        expert && ABTests::IsActive(ABTests::TAP_EXPERT_VIEW_INFO))
        expert->SetOnClickToTriggerExpertInfo();
}
