/*
 * Switches a pair of icons on or off through two flags; the public methods in the header pass one
 * fixed combination each, and none of them lights both icons.
 */
#include "lobby/experts/screens/cards/ExpertTimerIconDisplay.h"

#include "ui/ScreenKit.h"

template <> struct Describe<ExpertTimerIconDisplay> {
    static constexpr std::string_view name = "ExpertTimerIconDisplay";
    static constexpr FieldList fields{Field{"resting", &ExpertTimerIconDisplay::expertTimerIcon},
                                      Field{"away", &ExpertTimerIconDisplay::experditionsTimerIcon}};
};
template struct Registered<ExpertTimerIconDisplay>;

void ExpertTimerIconDisplay::Show(bool resting, bool away) {
    expertTimerIcon->SetActive(resting);
    experditionsTimerIcon->SetActive(away);
}
