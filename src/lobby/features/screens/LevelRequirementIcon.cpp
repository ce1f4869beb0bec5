/*
 * Shows the level a feature needs, as a badge that is set once per Initialize call.
 */
#include "lobby/features/screens/LevelRequirementIcon.h"

#include "app/Quizora.h"
#include "player/User.h"
#include "ui/ScreenKit.h"

template <> struct Describe<LevelRequirementIcon> {
    static constexpr std::string_view name = "LevelRequirementIcon";
    static constexpr FieldList fields{Member<&LevelRequirementIcon::text>};
};
template struct Registered<LevelRequirementIcon>;

void LevelRequirementIcon::Initialize(bool show, int requiredLevel) {
    // For a required level of 5 it shows at 4 and hides at 5. The user must exist if `show` is
    // true.
    Owner().SetActive(show && Quizora::User->Level < requiredLevel);
    text->SetText(TranslationStore::Format("level_abbr", {requiredLevel}));
}
