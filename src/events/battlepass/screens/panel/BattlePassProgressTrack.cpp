/*
 * Draws the road from one step to the next, with the points of its step.
 */
#include "events/battlepass/screens/panel/BattlePassProgressTrack.h"

#include "ui/ScreenKit.h"

template <> struct Describe<View::BattlePassProgressTrack> {
    using Self = View::BattlePassProgressTrack;
    static constexpr std::string_view name = "BattlePassProgressTrack";
    static constexpr FieldList fields{Member<&Self::road>, Member<&Self::fillProgress>, Member<&Self::milestoneIndex>};
};
template struct Registered<View::BattlePassProgressTrack>;

namespace View {

void BattlePassProgressTrack::SetMilestoneStartIndex(int points) { milestoneIndex->SetText(NumberText(points)); }

void BattlePassProgressTrack::SetFillPercentage(float percentage) {
    RectTransform& fill = fillProgress->Transform();
    // The fill hangs from the top, where the anchor is 1: a share of 0.25 puts its lower edge at
    // 0.75. Nothing is clamped here, so callers must stay within 0 to 1.
    fill.SetAnchors({fill.AnchorMin().x, 1 - percentage}, fill.AnchorMax());
    fillProgress->SetActive(percentage > 0);
}

void BattlePassProgressTrack::HideRoad() { road->SetActive(false); }

}
