/*
 * Draws the ladder of tiers and animates the step between two of them. Initialize paints the
 * ladder as it was before the step, and BeforeShow plays the change on top of it, so Initialize
 * has to come first. The line that moves belongs to the upper of the two tiers, while the icon
 * that pops is that of the tier the player is in now.
 */
#include "events/leagues/screens/LeaguesAllTiersModal.h"

#include "ui/ScreenKit.h"
#include "ui/tween/TweenCollection.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<LeaguesTierIconsWithLines> {
    using Self = LeaguesTierIconsWithLines;
    static constexpr std::string_view name = "LeaguesTierIconsWithLines";
    static constexpr FieldList fields{
        Member<&Self::tierColorDisabled>, Member<&Self::tierIcon>, Member<&Self::disabledLines>,
        Member<&Self::enabledLines>,      Member<&Self::godRay>,
    };
};
template struct Registered<LeaguesTierIconsWithLines>;

template <> struct Describe<LeaguesAllTiersModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "LeaguesAllTiersModal";
    static constexpr FieldList fields{Member<&LeaguesAllTiersModal::tierList>};
};
template struct Registered<LeaguesAllTiersModal>;

template <> struct Describe<LeaguesInfoModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "LeaguesInfoModal";
    static constexpr FieldList<> fields{};
};
template struct Registered<LeaguesInfoModal>;

void LeaguesTierIconsWithLines::UpdateTier(bool reached) {
    tierIcon->SetTint(reached ? Color{1, 1, 1, 1} : tierColorDisabled);
    enabledLines->SetActive(reached);
    disabledLines->SetActive(!reached);
    godRay->SetActive(false);
}

void LeaguesTierIconsWithLines::AnimateLines(bool promotion, float animationTime, float delay) {
    // On a promotion the icon stays dim until AnimateIconActivation lights it; on a demotion this
    // is the tier being left, and it stays dim.
    tierIcon->SetTint(tierColorDisabled);
    godRay->SetActive(false);
    enabledLines->SetActive(true);
    // Both sets are on, so that the disabled line shows where the enabled one is scaled away.
    disabledLines->SetActive(true);

    std::vector<LineAnimInfo> segments;
    float whole = 0;
    for (std::size_t i = 0; i < enabledLines->ChildCount(); ++i) {
        SceneObject& segment = enabledLines->Child(i);
        Vector2 const size = segment.Transform().SizeDelta();
        // The longer side tells the direction of a segment. Only that axis is scaled, so the line
        // keeps its thickness.
        bool const horizontal = size.x > size.y;
        segments.push_back({segment, horizontal, horizontal ? size.x : size.y});
        whole += segments.back().Length;
        float const from = promotion ? 0.f : 1.f;
        segment.Transform().SetScale(horizontal ? Vector2{from, 1} : Vector2{1, from});
    }
    if (!promotion) std::ranges::reverse(segments);
    float const to = promotion ? 1.f : 0.f;
    for (auto const& [segment, horizontal, length] : segments) {
        // Time is shared out by length, so the line moves at an even speed. Lengths 100, 50 and 50
        // in 1 s after a delay of 0.5 s take 0.5, 0.25 and 0.25 s and start at 0.5, 1 and 1.25 s.
        float const time = length / whole * animationTime;
        Tweens::Scale(*segment, horizontal ? Vector2{to, 1} : Vector2{1, to}, time)->SetDelay(delay);
        delay += time;
    }
}

void LeaguesTierIconsWithLines::AnimateIconActivation(float popTime, float delay) {
    Waiting::After(*this, delay, [this, popTime] {
        TweenHelper::ImageColor(*tierIcon, {1, 1, 1, 1}, popTime);
        TweenHelper::PopForAttention(tierIcon->Owner(), POP_SCALE, popTime);
        // With a popTime of 0.15 s the ray appears 0.3 s after the pop began.
        Waiting::After(*this, 2 * popTime, [this] { godRay->SetActive(true); });
    });
}

LeaguesTierIconsWithLines& LeaguesAllTiersModal::Tier(int index) const {
    // With 10 tiers, index 12 gives the last and -1 the first. The list must hold at least one
    // tier.
    return *tierList[static_cast<std::size_t>(std::clamp<int>(index, 0, static_cast<int>(tierList.size()) - 1))];
}

void LeaguesAllTiersModal::Initialize(Data const& data) {
    SetCloseAndBackButtonAction([this, onClose = data.CloseAction] { Dismiss(onClose); });
    previousTier = data.PreviousTier;
    currentTier = data.CurrentTier;
    for (int i = 0; i < std::ssize(tierList); ++i) Tier(i).UpdateTier(i <= previousTier);
}

void LeaguesAllTiersModal::BeforeShow() {
    // When it comes back from below another dialog, the step has been made.
    int const from = std::exchange(previousTier, currentTier);
    if (from == currentTier) return Tier(currentTier).AnimateIconActivation(POP_ANIM_TIME, POP_ANIM_DELAY);
    bool const promotion = from < currentTier;
    // From 3 to 4 the line of tier 4 fills; from 4 to 3 the same line empties.
    Tier(promotion ? currentTier : from).AnimateLines(promotion, FILL_ANIM_TIME, ANIM_DELAY);
    // The pop waits 0.5 + 1 = 1.5 s, until the line is done.
    Tier(currentTier).AnimateIconActivation(POP_ANIM_TIME, ANIM_DELAY + FILL_ANIM_TIME);
}
