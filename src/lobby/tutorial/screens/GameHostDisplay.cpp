/*
 * Shows the host's portrait in the style chosen by the HOST_PORTRAIT test. SetImage hides the
 * picture first, and it reappears only after a sprite is set, so a host or pose that is not
 * handled leaves it hidden.
 */
#include "lobby/tutorial/screens/GameHostDisplay.h"

#include "data/settings/ABTests.h"
#include "ui/ScreenKit.h"

template <> struct Describe<GameHostDisplay> {
    using Self = GameHostDisplay;
    static constexpr std::string_view name = "GameHostDisplay";
    static constexpr FieldList fields{Member<&Self::painterly>, Member<&Self::stylized>, Member<&Self::real>,
                                      Member<&Self::headAndShoulders>};
};
template struct Registered<GameHostDisplay>;

void GameHostDisplay::SetImage(GameHost host, GameHostPose pose) {
    headAndShoulders->Owner().SetActive(false);
    if (host == GameHost::OrwenHalbrecht) SetOrwenHalbrechtPose(pose);
}

void GameHostDisplay::SetOrwenHalbrechtPose(GameHostPose pose) {
    if (pose != GameHostPose::HeadAndShoulders) return;
    switch (ABTestsNonBoolean::GetState(ABTestsNonBoolean::HOST_PORTRAIT)) {
    case ABTestsNonBoolean::HOST_PORTRAIT_STATE_USE_ORWEN_STYLE: headAndShoulders->SetSprite(stylized); break;
    case ABTestsNonBoolean::HOST_PORTRAIT_STATE_USE_ORWEN_REAL: headAndShoulders->SetSprite(real); break;
    // Any other state ends here, also the one in which experts speak.
    default: headAndShoulders->SetSprite(painterly);
    }
    headAndShoulders->Owner().SetActive(true);
}
