/*
 * Draws a gift box on a progress view, with a row of icons for grind points and another for battle
 * pass points. Initialize can be called repeatedly and rebuilds both rows. The grind row gives way
 * once the box has had battle pass points, and the bounce methods pass straight through to the
 * animator.
 */
#include "events/giftboxes/screens/ladder/ProgressViewGiftBox.h"

#include "events/giftboxes/screens/Box.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::ProgressViewGiftBox> {
    using Self = View::ProgressViewGiftBox;
    static constexpr std::string_view name = "ProgressViewGiftBox";
    static constexpr FieldList fields{
        Member<&Self::giftBoxGrindProgressIconInstantiator>,
        Member<&Self::battlePassPointsProgressIconInstantiator>,
        Member<&Self::animator>,
        Member<&Self::box>,
        Member<&Self::godRays, Optional>,
    };
};
template struct Registered<View::ProgressViewGiftBox>;

namespace View {

void ProgressViewGiftBox::Initialize(std::string const& giftBoxReference, std::string const& stageReference,
                                     bool showGodRays, bool showAdditionalProgress, int grindPoints,
                                     int battlePassPoints) {
    box->Initialize(giftBoxReference, stageReference);
    // The old icons go first; otherwise a box set to 3 points and later to 2 would show 5.
    giftBoxGrindProgressIconInstantiator->DestroyAllObjects();
    giftBoxGrindProgressIconInstantiator->InstantiateMany(grindPoints);
    battlePassPointsProgressIconInstantiator->DestroyAllObjects();
    battlePassPointsProgressIconInstantiator->InstantiateMany(battlePassPoints);
    // The flag is only ever raised here: after calls with 2 and then 0 battle pass points it is
    // still true, and the grind icons stay hidden. It must be set before
    // SetAdditionaProgressVisible reads it.
    hadBattlePassPoints |= battlePassPoints > 0;
    SetGodRaysActive(showGodRays);
    SetAdditionaProgressVisible(showAdditionalProgress);
    animator->ResetAnimatorState();
}

void ProgressViewGiftBox::SetGodRaysActive(bool on) {
    // The rays are optional in the description, so a box without them ignores the request.
    if (godRays) godRays->SetActive(on);
}

void ProgressViewGiftBox::SetAdditionaProgressVisible(bool visible) {
    battlePassPointsProgressIconInstantiator->Owner().SetActive(visible);
    giftBoxGrindProgressIconInstantiator->Owner().SetActive(visible && !hadBattlePassPoints);
}

// Like the two bounces below, this hands its callback over to the animator and keeps no copy.
void ProgressViewGiftBox::PlayBlueEmphasisBounceAnimation(Callback onComplete) {
    animator->PlayBlueEmphasisBounce(std::move(onComplete));
}

void ProgressViewGiftBox::PlayGoldEmphasisBounceLeftAnimation(Callback onComplete) {
    animator->PlayGoldEmphasisBounceLeft(std::move(onComplete));
}

void ProgressViewGiftBox::PlayGoldEmphasisBounceRightAnimation(Callback onComplete) {
    animator->PlayGoldEmphasisBounceRight(std::move(onComplete));
}

}
