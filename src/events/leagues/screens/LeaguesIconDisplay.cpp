/*
 * Puts the icon and name of a tier on its component, falling back to the default tier when none is
 * given.
 */
#include "events/leagues/screens/LeaguesIconDisplay.h"

#include "events/leagues/LeaguesHelper.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::LeaguesIconDisplay> {
    using Self = View::LeaguesIconDisplay;
    static constexpr std::string_view name = "LeaguesIconDisplay";
    static constexpr FieldList fields{Member<&Self::leagueTierIcons>, Member<&Self::leagueTierImage>,
                                      Member<&Self::leagueTierName>};
};
template struct Registered<View::LeaguesIconDisplay>;

void View::LeaguesIconDisplay::Initialize(bool show) {
    // This only hides: with show true the object keeps the state it had.
    if (!show) Owner().SetActive(false);
}

void View::LeaguesIconDisplay::UpdateDisplay(LeaguesHelper::Tier tier) {
    if (!tier) tier = LeaguesHelper::GetDefaultLeagueTier();
    // Without a default tier, icon and name stay as they were.
    if (!tier) return;
    leagueTierImage->SetSprite(leagueTierIcons->Get(tier->IconReference));
    leagueTierName->SetText(tier->Name());
}
