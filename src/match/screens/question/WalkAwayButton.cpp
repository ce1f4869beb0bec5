/*
 * Treats several buttons, icons and amounts as one control, so that the variants in the scene stay
 * in step. A tap just sends an event on the bus; ending the match is left to whoever listens.
 */
#include "match/screens/question/WalkAwayButton.h"

#include "core/flow/keys/MatchKeys.h"
#include "data/settings/SettingsStore.h"
#include "engine/services/Preferences.h"
#include "services/language/LocaleManager.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::WalkAwayButton> {
    using Self = View::WalkAwayButton;
    static constexpr std::string_view name = "WalkAwayButton";
    static constexpr FieldList fields{
        Field{"buttons", &Self::buttonComponents},
        Field{"icons", &Self::iconToChangeColour},
        Member<&Self::disabledIconColor>,
        Member<&Self::enabledIconColor>,
        Member<&Self::rewardAmounts>,
        Member<&Self::getTexts>,
    };
};
template struct Registered<View::WalkAwayButton>;

namespace View {

void WalkAwayButton::Start() {
    for (auto const& button : buttonComponents) button->SetAction(EventManager::Action(EventKeys::QuestionWalkAway));
}

void WalkAwayButton::OnEnable() {
    // Counted anew whenever the object is enabled, so the hint disappears after enough presses.
    // With a setting of 3 it shows for counts 0 to 2, and a setting of 0 turns it off. For the
    // language key "de" it stays hidden at any count.
    bool const isNew = Preferences::GetInt("game.walk_away_times_pressed") <
                       SettingsStore::GetInt(Model::Settings::WALK_AWAY_GET_TEXT_TIMES);
    for (auto const& text : getTexts) text->SetActive(isNew && LocaleManager::LangKey() != "de");
}

void WalkAwayButton::SetRewardAmountText(std::string_view text) {
    for (auto const& amount : rewardAmounts) amount->SetText(text);
}

void WalkAwayButton::SetInteractable(bool interactable) {
    for (auto const& button : buttonComponents) button->SetInteractable(interactable);
    for (auto const& icon : iconToChangeColour) icon->SetTint(interactable ? enabledIconColor : disabledIconColor);
}

}
