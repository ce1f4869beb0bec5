/*
 * Draws one reward tier of a gem rush as a row and plays its claim. Initialize decides from the
 * gems still needed whether the row shows a count or a claim button. A tap does no more than lock
 * the button and call back; AnimateClaim and RewardGrantAnimation are separate steps that the
 * caller starts, and each hands its callback to the tween animator.
 */
#include "events/streaks/gembash/screens/GemBashEventRewardTierEntry.h"

#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<GemBashEventRewardTierEntry> {
    using Self = GemBashEventRewardTierEntry;
    static constexpr std::string_view name = "GemBashEventRewardTierEntry";
    static constexpr FieldList fields{
        Member<&Self::rewardDisplays>,      Member<&Self::highlight>,         Member<&Self::darkOverlay>,
        Member<&Self::tweenAnimator>,       Member<&Self::claimRewardButton>, Member<&Self::gemsNeededCount>,
        Member<&Self::gemsNeededContainer>, Member<&Self::checkMark>,
    };
};
template struct Registered<GemBashEventRewardTierEntry>;

void GemBashEventRewardTierEntry::Initialize(Model::PlayerGemBashEventProgress const& progress, int tier,
                                             Callback onClaimReward) {
    // Zero or less means the tier is reached: 0 shows the highlight and the button, 50 shows the
    // count instead. The tier also indexes RewardTiers below without a check, so it must exist
    // there.
    int const needed = progress.GemsNeeded(tier);
    highlight->SetActive(needed <= 0);
    gemsNeededContainer->SetActive(needed > 0);
    claimRewardButton->SetActive(needed <= 0);
    claimRewardButton->SetAction([this, onClaimReward] {
        // Locked before the callback runs, so that a second tap cannot claim the same tier again.
        claimRewardButton->SetInteractable(false);
        SafeInvoke(onClaimReward);
    });
    gemsNeededCount->SetText(TextFormatter::Cash(std::max(needed, 0), 3, true));
    auto const& rewards = progress.AssociatedGemBashEvent->RewardTiers[tier].Rewards;
    // The row has a fixed set of displays. With 4 displays and 2 rewards, the first two are filled
    // and the others hidden; rewards beyond the last display are not shown.
    for (std::size_t i = 0; i < rewardDisplays.size(); ++i) {
        rewardDisplays[i]->Owner().SetActive(i < rewards.size());
        if (i < rewards.size()) rewardDisplays[i]->Initialize(rewards[i], {.HideAmountTextIfOneOrLess = true});
    }
}

void GemBashEventRewardTierEntry::AnimateClaim(Callback onComplete) {
    claimRewardButton->SetActive(false);
    highlight->SetActive(false);
    darkOverlay->SetActive(true);
    tweenAnimator->PlayAnimationByName("Dim", std::move(onComplete));
}

void GemBashEventRewardTierEntry::RewardGrantAnimation(Callback onComplete) {
    checkMark->SetActive(true);
    tweenAnimator->PlayAnimationByName("ShowRewardCheckmark", std::move(onComplete));
}
