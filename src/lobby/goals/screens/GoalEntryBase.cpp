/*
 * Draws a goal row and leads it from progress to claim. Initialize sets the bar to what was last
 * seen; UpdateProgress moves it to the present value and then refreshes the state. Subclasses
 * decide what is claimable or complete and do the claiming, while the reward display and the
 * closing events are handled here.
 */
#include "lobby/goals/screens/GoalEntryBase.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "lobby/FasterAnimationsSettingsHandler.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/ProgressBar.h"

void GoalEntryBase::Initialize(Data shown) {
    data = std::move(shown);
    animationSpeedMultiplier = FasterAnimationsSettingsHandler().GoalsAnimationSpeed();
    icon->SetSprite(icons->Get(data.IconName));
    nameText->SetText(data.Name);
    description->SetText(data.Description);
    rewardDisplay->Initialize(data.Reward, {.HideAmountTextIfOneOrLess = true});
    claimButton->SetAction([this] { OnClaim(); });
    progressBar->Initialize(static_cast<float>(data.ProgressRequirement));
    progressBar->SetProgress(static_cast<float>(data.ProgressLastSeen));
    // Virtual, so a subclass must have its own fields ready before it calls this method.
    UpdateState();
}

void GoalEntryBase::UpdateProgress(bool animated, Callback onComplete) {
    // The glow and the claim button wait for this, so during an animation they change after the
    // bar has arrived.
    auto const finish = [this, onComplete = std::move(onComplete)] {
        UpdateState();
        SafeInvoke(onComplete);
    };
    auto const progress = static_cast<float>(data.Progress);
    // Recorded before the bar moves: the state refresh at the end needs it, and a cut animation
    // still counts as seen.
    RecordProgressSeen();
    if (animated)
        return progressBar->AnimateProgress(progress, PROGRESS_ANIMATION_TIME * animationSpeedMultiplier, {}, finish);
    progressBar->SetProgress(progress);
    finish();
}

void GoalEntryBase::UpdateState() {
    bool const claimable = GetRewardClaimable();
    // A completed goal keeps glowing after its claim, although its button is off.
    bool const glowing = claimable || GetCompleted();
    progressBar->Owner().SetActive(data.ShowProgressBar);
    claimSection->SetActive(data.ShowRewardSection);
    claimButton->SetActive(claimable);
    disabledClaimButton->SetActive(!claimable);
    infoBackgroundGlowed->SetActive(glowing);
    panelFrameImage->SetSprite(glowing ? panelFrameGlowed : panelFrame);
    rewardBackgroundImage->SetTint(claimable ? rewardBackgroundGlowedColor : rewardBackgroundColor);
}

// Grants without battle pass points, or without an active pass, raise no event.
static void TellWhenSeasonsLimitIsReached(GrantedRewards const& granted) {
    if (granted.GrantedItems.GetTotalAmount(ItemStore::BATTLE_PASS_POINT) == 0) return;
    if (auto const pass = Model::PlayerBattlePassStore::FirstActive())
        EventManager::Trigger(EventKeys::ShowBattlePassLimitReachedModalIfLimitReached, *pass);
}

void GoalEntryBase::OnClaim() {
    // Blocks a second press while the first claim is under way.
    claimButton->SetInteractable(false);
    auto const granted = ClaimRewards();
    // The list may be made anew while the reward is on show.
    auto const onClaimAnimationEnd = [row = Ref(Owner()), granted] {
        if (row) row->SetActive(false);
        EventManager::Trigger(EventKeys::GoalUpdate);
        if (granted) TellWhenSeasonsLimitIsReached(*granted);
    };
    // With nothing to reveal, the closing steps run at once; otherwise they wait until the rewards
    // view closes.
    if (!granted || granted->IsEmpty()) return onClaimAnimationEnd();
    EventManager::Trigger(EventKeys::ShowObtainRewardsView,
                          {.GrantedRewards = *granted,
                           .OnClose = onClaimAnimationEnd,
                           .CurrencyLayoutRect = rewardDisplay->ItemLayoutRect().Owner(),
                           .AnimationSpeedMultiplier = animationSpeedMultiplier});
}
