/*
 * Draws one rung of the ladder from a Data record and plays the changes that happen to it
 * afterwards. Initialize copies the record and sets each graphic to its resting state, leaving the
 * second prize to ShowPremiumSection. The animation methods switch the graphics they need and then
 * start a named animation, handing on the caller's callback so that steps can be chained. They
 * read the stored record but never update it, so a new Initialize puts back whatever its own
 * record says.
 */
#include "events/streaks/screens/GiftBoxStreakRewardTierListEntry.h"

#include "events/streaks/screens/ClaimedPrize.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<GiftBoxStreakRewardTierListEntry> {
    using Self = GiftBoxStreakRewardTierListEntry;
    static constexpr std::string_view name = "GiftBoxStreakRewardTierListEntry";
    static constexpr FieldList fields{
        Member<&Self::frames>,
        Member<&Self::frame>,
        Member<&Self::tierText>,
        Member<&Self::numberOnFrame>,
        Member<&Self::numberElsewhere>,
        Member<&Self::highlight>,
        Member<&Self::darkOverlay>,
        Member<&Self::tierCheckmark>,
        Member<&Self::tierFailedIcon>,
        Member<&Self::mainRewardDisplay>,
        Member<&Self::mainRewardCheckMark>,
        Member<&Self::premiumRewardContainer>,
        Member<&Self::premiumSectionTop3Background>,
        Member<&Self::premiumRewardSectionButton>,
        Member<&Self::premiumRewardDisplay>,
        Member<&Self::premiumRewardCheckMark>,
        Member<&Self::premiumSectionLockedIcon>,
        Member<&Self::avatarAnchor>,
        Member<&Self::tweenAnimator>,
    };
};
template struct Registered<GiftBoxStreakRewardTierListEntry>;

void GiftBoxStreakRewardTierListEntry::Initialize(Data const& shown) {
    data = shown;
    constexpr char const* names[]{"gold", "silver", "bronze"};
    // Counts places down from the summit. With 10 tiers, index 9 gives 0 (gold), index 7 gives 2
    // (bronze) and index 6 gives 3, which has no frame. TierIndex must stay below TierCount, since
    // a negative place would pass the checks below and read before the array.
    int const fromTop = data.TierCount - data.TierIndex - 1;
    frame->Owner().SetActive(fromTop < std::ssize(names));
    if (fromTop < std::ssize(names)) frame->SetSprite(frames->Get(names[fromTop]));
    tierText->SetText(std::to_string(data.TierIndex));
    // The number takes a different tint when it stands on a metal frame than when it stands on the
    // bare row.
    tierText->SetTint(fromTop < std::ssize(names) ? numberOnFrame : numberElsewhere);
    darkOverlay->SetActive(data.ShowTierCompleteGraphic);
    tierCheckmark->SetActive(data.ShowTierCompleteGraphic);
    highlight->SetActive(data.ShowHighlightedBackground);
    tierFailedIcon->SetActive(data.ShowLostOnTierGraphic);
    ShowReward(*mainRewardDisplay, data.MainReward);
    // The claimed flag alone is not enough: without a prize there is nothing to mark.
    mainRewardCheckMark->SetActive(data.MainReward && data.MainRewardClaimed);
    ShowPremiumSection();
}

void GiftBoxStreakRewardTierListEntry::ShowPremiumSection() {
    premiumRewardContainer->SetActive(data.ShowPremiumTrack && data.PremiumReward);
    // Without a second prize, or with the track switched off, the container is hidden and its
    // contents keep their earlier state, action included.
    if (!premiumRewardContainer->ActiveSelf()) return;
    ShowReward(*premiumRewardDisplay, data.PremiumReward);
    // Picks the same three rungs as the framed ones: with 10 tiers, indexes 7, 8 and 9.
    premiumSectionTop3Background->SetActive(data.TierIndex >= data.TierCount - 3);
    premiumSectionLockedIcon->SetActive(data.ShowPremiumTrackLock);
    // The lock wins over the claimed flag, so the two icons are not shown together here.
    premiumRewardCheckMark->SetActive(data.PremiumRewardClaimed && !data.ShowPremiumTrackLock);
    premiumRewardSectionButton->SetAction(data.LockedPremiumRewardTapAction);
    // A tap needs both a visible lock and an action to run. Once the track is unlocked the section
    // is only a display.
    premiumRewardSectionButton->SetInteractable(data.ShowPremiumTrackLock && data.LockedPremiumRewardTapAction);
}

void GiftBoxStreakRewardTierListEntry::ShowReward(ItemAmountDisplay& display,
                                                  std::optional<Model::ItemAmountWithData> const& reward) const {
    // An empty reward hides the display, yet Initialize still receives it, so the display is not
    // left with the previous prize.
    display.Owner().SetActive(reward.has_value());
    display.Initialize(
        reward, {.HideAmountTextIfOneOrLess = true, .ReplaceByAlt = ShowsAlternateOf(reward, data.EventReference)});
}

SceneObject& GiftBoxStreakRewardTierListEntry::RewardLayoutRect(bool premium) const {
    return (premium ? premiumRewardDisplay : mainRewardDisplay)->ItemLayoutRect().Owner();
}

void GiftBoxStreakRewardTierListEntry::AnimateHighlightStatus(bool on, Callback onComplete) {
    if (on) tierFailedIcon->SetActive(false);
    // The highlight is switched on for both directions, because fading it out needs it visible.
    // Only when the animation ends does it take its final state.
    highlight->SetActive(true);
    tweenAnimator->PlayAnimationByName(on ? "Highlight" : "Unhighlight", [this, on, onComplete] {
        highlight->SetActive(on);
        SafeInvoke(onComplete);
    });
}

void GiftBoxStreakRewardTierListEntry::AnimateCompleteStatus(Callback onComplete) {
    highlight->SetActive(false);
    darkOverlay->SetActive(true);
    tierCheckmark->SetActive(true);
    tweenAnimator->PlayAnimationByName("ShowTarget", std::move(onComplete));
}

// Takes back the overlay and checkmark that AnimateCompleteStatus switched on, at once and without
// an animation.
void GiftBoxStreakRewardTierListEntry::ShowIncomplete() {
    darkOverlay->SetActive(false);
    tierCheckmark->SetActive(false);
}

void GiftBoxStreakRewardTierListEntry::AnimateTargetMissed(Callback onComplete) {
    tierFailedIcon->SetActive(true);
    tweenAnimator->PlayAnimationByName("ShowTargetMissed", std::move(onComplete));
}

void GiftBoxStreakRewardTierListEntry::RewardGrantAnimation(Callback onComplete) {
    // Goes by which prizes the rung offers and by the lock, not by the claimed flags, which still
    // describe the state before this grant. The marks are activated first so that the animation
    // has something to show.
    mainRewardCheckMark->SetActive(data.MainReward.has_value());
    premiumRewardCheckMark->SetActive(data.ShowPremiumTrack && !data.ShowPremiumTrackLock);
    tweenAnimator->PlayAnimationByName("ShowRewardCheckmark", std::move(onComplete));
}
