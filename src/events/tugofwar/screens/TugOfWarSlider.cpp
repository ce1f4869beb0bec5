/*
 * Shows the share of the player's team as the position of a slider between the icons of both
 * teams. Initialize puts the slider in the middle, applies the scores if there are any, and runs
 * the same update again at each event of the board. SetValue turns a changed share into a sound
 * and a tween.
 */
#include "events/tugofwar/screens/TugOfWarSlider.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "core/scene/ImageElementExtensions.h"
#include "engine/controls/Slider.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/tugofwar/TugOfWar.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<TugOfWarSlider> {
    using Self = TugOfWarSlider;
    static constexpr std::string_view name = "TugOfWarSlider";
    static constexpr FieldList fields{Member<&Self::slider>, Member<&Self::teamIcons>, Member<&Self::opponentIcons>};
};
template struct Registered<TugOfWarSlider>;

void TugOfWarSlider::Initialize(std::shared_ptr<LiveCollectionEvent> const& event) {
    ImageExtensions::SetSpriteHideIfNull(teamIcons, event->Icon());
    ImageExtensions::SetSpriteHideIfNull(opponentIcons, event->GetAsset<Sprite>(TugOfWar::OtherTeam(*event)));
    auto const update = [this, event] {
        if (TugOfWar::VsBoardScore(*event)) SetValue(TugOfWar::CurrentTeamPercentage(*event));
    };
    slider->Owner().SetActive(false);
    // A tween left from an earlier Initialize would otherwise go on moving the slider after the
    // reset.
    pull.Cancel();
    pulledTo = 0.5f;
    slider->SetValue(pulledTo);
    update();
    Listen(EventKeys::TugOfWarVsBoardUpdate, update);
}

void TugOfWarSlider::SetValue(float shareOfTeam) {
    slider->Owner().SetActive(true);
    // Compares with the last target, not with where the slider is now, so a repeated share neither
    // restarts the tween nor plays the sound. As the target begins at 0.5, an even score shows the
    // rope without moving it.
    if (std::exchange(pulledTo, shareOfTeam) == shareOfTeam) return;
    pull.Cancel();
    SoundManager::PlaySound("rope-pull");
    // The rope creaks before it gives way; by then the page stands still.
    pull = TweenHelper::TweenSlider(*slider, slider->Value(), shareOfTeam, 0.9f)->SetEase(Ease::OutBack).SetDelay(0.3f);
}
