/*
 * Draws the player's progress through one bucket of reward tiers; nodes are made for the tiers of
 * all buckets, but only those of the current one are placed on the bar. UpdateState redraws from
 * the stored progress, while the animation methods take their numbers from the caller and report
 * back through onComplete. The current bucket's tiers and the bar's maximum together make the
 * scale, so both must belong to the same bucket before points are turned into a bar value. An A/B
 * test decides whether marks show and whether the bar is stretched to fit them.
 */
#include "events/guests/screens/ExpertEventRewardProgressBar.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/scene/ImageElementExtensions.h"
#include "data/settings/ABTests.h"
#include "lobby/experts/ExpertUnlockAnimationData.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/ProgressBar.h"

template <> struct Describe<View::ExpertEvent::ExpertEventRewardProgressBar> {
    using Self = View::ExpertEvent::ExpertEventRewardProgressBar;
    static constexpr std::string_view name = "ExpertEventRewardProgressBar";
    static constexpr FieldList fields{
        Member<&Self::progressBar>,
        Member<&Self::progressBarIcon>,
        Member<&Self::progressBarLayoutRect>,
        Member<&Self::totalRewardProgressText>,
        Member<&Self::finalRewardNodeObject>,
        Member<&Self::finalRewardIconContainer>,
        Member<&Self::finalRewardItemAmountDisplay>,
        Member<&Self::rewardNode>,
    };
};
template struct Registered<View::ExpertEvent::ExpertEventRewardProgressBar>;

namespace View::ExpertEvent {

// The marks, the total text, the final node and the uneven scale hang on this one test, so they
// switch together.
static bool HasMarks() { return ABTests::IsActive(ABTests::MORE_FREQUENT_CHECKPOINTS_EXPERTS); }

void ExpertEventRewardProgressBar::Initialize(std::shared_ptr<LiveCollectionEvent> event,
                                              std::shared_ptr<Sprite const> eventIcon) {
    evnt = std::move(event);
    rewardTiers = ExpertEventHelper::GetScaledRewardTiers(*evnt);
    ImageExtensions::SetSpriteHideIfNull(*progressBarIcon, eventIcon);
    // The nodes are made from rewardTiers, and UpdateState then walks the nodes, so these steps
    // can't change places.
    CreateRewardNodes();
    UpdateState();
}

void ExpertEventRewardProgressBar::CreateRewardNodes() {
    // The references must go together with the objects, or later loops would reach destroyed
    // nodes.
    rewardNode->DestroyAllObjects();
    rewardNodes.clear();
    int const bucket = ExpertEventHelper::GetPlayerCurrentBucket(*evnt);
    int const applied = evnt->Progress()->AppliedProgress;
    for (Tier const& tier : rewardTiers) {
        rewardNodes.emplace_back(*rewardNode->InstantiateOneOfMany<ExpertEventRewardNode>());
        rewardNodes.back()->Initialize(tier, bucket >= tier.Bucket && applied >= tier.BasePoints);
    }
}

void ExpertEventRewardProgressBar::UpdateState() {
    int const bucket = ExpertEventHelper::GetPlayerCurrentBucket(*evnt);
    int const applied = evnt->Progress()->AppliedProgress;
    SetupFinalRewardForBucket(bucket);
    SetupRewardNodesForBucket(bucket);
    // Nodes of other buckets keep the tick they got when they were made; they are hidden at this
    // point.
    for (auto const& node : rewardNodes)
        if (node->RewardBucket() == bucket) node->SetEarned(applied >= node->RewardBasePoints());
    // Comes after SetupRewardNodesForBucket, which fills the tiers read here and in the
    // conversion. A bucket without tiers gives a maximum of 0.
    SetupProgressBar(ListExtensions::Max(currentBucketRewardTiers, &Tier::BasePoints, 0));
    SetRewardProgressTextForCurrentReward();
}

void ExpertEventRewardProgressBar::SetupFinalRewardForBucket(int bucket) {
    auto const tiers = ListExtensions::Filter(rewardTiers, [&](Tier const& tier) { return tier.Bucket == bucket; });
    auto const top = std::ranges::max_element(tiers, {}, &Tier::BasePoints);
    // If the bucket has no tiers the icon is hidden, and the display keeps its former item.
    finalRewardIconContainer->SetActive(top != tiers.end());
    finalRewardNodeObject->SetActive(HasMarks());
    if (top != tiers.end()) finalRewardItemAmountDisplay->Initialize(top->Reward, TextOfReward(*top));
}

void ExpertEventRewardProgressBar::SetupRewardNodesForBucket(int bucket) {
    currentBucketRewardTiers =
        ListExtensions::Filter(rewardTiers, [&](Tier const& tier) { return tier.Bucket == bucket; });
    // The conversion to a bar value walks the tiers upwards and needs them in rising order of
    // points.
    std::ranges::stable_sort(currentBucketRewardTiers, {}, &Tier::BasePoints);
    for (auto const& node : rewardNodes) node->Owner().SetActive(false);

    auto marks = ListExtensions::Filter(rewardNodes, [&](auto const& node) { return node->RewardBucket() == bucket; });
    std::ranges::stable_sort(marks, {}, [](auto const& node) { return node->RewardBasePoints(); });
    RectTransform const& bar = progressBarLayoutRect->Transform();
    float const width = bar.Size().x;
    // Takes the bar's position as its middle. With position 0, width 300 and three nodes, left is
    // -150 and the nodes land at -50, 50 and 150.
    float const left = bar.LocalPosition().x - width / 2;
    for (std::size_t index = 0; index < marks.size(); ++index) {
        RectTransform& mark = marks[index]->Transform();
        mark.SetLocalPosition(
            {left + width * static_cast<float>(index + 1) / static_cast<float>(marks.size()), mark.LocalPosition().y});
        // The last one is the final reward, which has a place of its own; its flight begins here.
        marks[index]->Owner().SetActive(HasMarks() && index + 1 < marks.size());
    }
}

void ExpertEventRewardProgressBar::SetupProgressBar(int maxRewardBasePoints) {
    // The maximum has to be set first, since the conversion and the text both read it back from
    // the bar.
    progressBar->Initialize(static_cast<float>(maxRewardBasePoints));
    progressBar->SetParticlesActive(false);
    auto const applied = static_cast<float>(evnt->Progress()->AppliedProgress);
    UpdateProgressBar(ConvertEventProgressToProgressBarValue(applied), applied);
}

void ExpertEventRewardProgressBar::UpdateProgressBar(float barValue, float eventProgress) {
    // With marks the two numbers differ: the bar takes the stretched value, the text the real
    // points.
    progressBar->SetProgress(barValue);
    progressBar->SetText(
        TextFormatter::CashFraction(std::lround(eventProgress), std::lround(progressBar->MaxProgress())));
}

float ExpertEventRewardProgressBar::RewardTierAsBarProgress(std::size_t index) const {
    // With a maximum of 300 and three tiers the results are 100, 200 and 300. There must be at
    // least one tier, or this divides by zero.
    return progressBar->MaxProgress() * static_cast<float>(index + 1) /
           static_cast<float>(currentBucketRewardTiers.size());
}

float ExpertEventRewardProgressBar::ConvertEventProgressToProgressBarValue(float eventProgress) const {
    // Without marks, points are the bar value. With marks at 10, 50 and 300 points and a maximum
    // of 300, 30 points lie halfway between the first two, whose values are 100 and 200, and so
    // give 150.
    if (!HasMarks() || currentBucketRewardTiers.empty()) return eventProgress;
    float fromPoints = 0;
    float fromValue = 0;
    for (std::size_t index = 0; index < currentBucketRewardTiers.size(); ++index) {
        auto const toPoints = static_cast<float>(currentBucketRewardTiers[index].BasePoints);
        float const toValue = RewardTierAsBarProgress(index);
        // Tiers with equal points can't cause a division by zero here: progress that has passed
        // the first is not below the second either.
        if (eventProgress < toPoints)
            return fromValue + (toValue - fromValue) * (eventProgress - fromPoints) / (toPoints - fromPoints);
        fromPoints = toPoints;
        fromValue = toValue;
    }
    // At the last tier or beyond it, this is the bar's maximum.
    return fromValue;
}

// How many rewards the player has, of all that the event pays.

void ExpertEventRewardProgressBar::SetupRewardProgressText(int collected) {
    totalRewardProgressText->Owner().SetActive(HasMarks());
    if (HasMarks())
        totalRewardProgressText->SetText(TranslationStore::Format("expert_event.total_reward_collected",
                                                                  {collected, static_cast<int>(rewardTiers.size())}));
}

void ExpertEventRewardProgressBar::SetRewardProgressTextForCurrentReward() {
    auto const next = ExpertEventHelper::GetCurrentRewardTier(*evnt);
    // A missing next tier counts as finished, which also keeps the dereference below from meeting
    // an empty value.
    bool const hasAll = ExpertEventHelper::IsPlayerFinishedEvent(*evnt) || !next;
    // The next tier is still to be earned, so it is taken off its own rank: on the way to the
    // fourth reward the text says 3.
    SetupRewardProgressText(hasAll ? static_cast<int>(rewardTiers.size())
                                   : ExpertEventHelper::GetRankOfRewardTierWithinEvent(*evnt, *next) - 1);
}

void ExpertEventRewardProgressBar::SetRewardProgressTextToReward(Tier const& tier, bool isPlayerFinishedEvent) {
    // Here the given tier counts as collected, so nothing is taken off its rank.
    SetupRewardProgressText(isPlayerFinishedEvent ? static_cast<int>(rewardTiers.size())
                                                  : ExpertEventHelper::GetRankOfRewardTierWithinEvent(*evnt, tier));
}

// While points arrive.

void ExpertEventRewardProgressBar::AnimateProgressBarToProgress(int currentEventProgress, int pointsToAdd,
                                                                float animTime, float delay, Callback onComplete) {
    auto const from = static_cast<float>(currentEventProgress);
    auto const to = static_cast<float>(currentEventProgress + pointsToAdd);
    // Only the two ends are converted, and bar and text then run evenly between them. They stay in
    // step with the marks as long as one run keeps between two neighbouring tiers.
    float const fromValue = ConvertEventProgressToProgressBarValue(from);
    float const toValue = ConvertEventProgressToProgressBarValue(to);
    // The particles start at once, even while the tween still waits out its delay.
    progressBar->SetParticlesActive(true);
    Tweens::Value(Owner(), 0, 1, animTime,
                  [=, this](float passed) {
                      UpdateProgressBar(std::lerp(fromValue, toValue, passed), std::lerp(from, to, passed));
                  })
        ->SetDelay(delay)
        .SetOnComplete([this, onComplete = std::move(onComplete)] {
            progressBar->SetParticlesActive(false);
            onComplete();
        });
}

void ExpertEventRewardProgressBar::AnimateRewardForTier(Tier const& tier, GrantedRewards& granted,
                                                        Callback onComplete) {
    // Bucket and points together identify a node, since the points alone may occur in several
    // buckets.
    auto const node = ListExtensions::Find(rewardNodes, [&](auto const& each) {
        return each->RewardBucket() == tier.Bucket && each->RewardBasePoints() == tier.BasePoints;
    });
    // If no node matches, the callback runs at once, so that the caller's sequence does not stop.
    node ? node->AnimateRewardAndSetGranted(granted, std::move(onComplete)) : onComplete();
}

void ExpertEventRewardProgressBar::AnimateNewExpertGrant(Tier const& tier, GrantedRewards& granted,
                                                         Callback onComplete) {
    // The tier must have a reward, as it is read without a check. The grant is recorded before the
    // wait, not when the unlock animation starts.
    granted.RecordAnimated(tier.Reward->ItemReference, tier.Reward->Amount());
    // The lambda owns the item reference and the callback, because the tier is only borrowed and
    // may be gone when the wait ends. The callback is passed on with the event instead of being
    // called here.
    Waiting::After(*this, 0.25f, [reference = tier.Reward->ItemReference, onComplete = std::move(onComplete)] {
        EventManager::Trigger(EventKeys::ShowExpertUnlockAnimation, {PlayerExpertStore::Get(reference), onComplete});
    });
}

void ExpertEventRewardProgressBar::ResetProgressBarForNextTier(int maxRewardBasePoints, int bucket,
                                                               Callback onComplete) {
    // This sets the new maximum but still places the bar by the stored progress and the former
    // bucket's tiers; the zeros that follow replace that value.
    SetupProgressBar(maxRewardBasePoints);
    UpdateProgressBar(0, 0);
    // The nodes may have been ticked by the stored progress when they were made, so the ticks are
    // removed to match the empty bar.
    ResetNodesToUnearnedForBucket(bucket);
    SetupRewardNodesForBucket(bucket);
    SetupFinalRewardForBucket(bucket);
    onComplete();
}

void ExpertEventRewardProgressBar::ResetNodesToUnearnedForBucket(int bucket) {
    for (auto const& node : rewardNodes)
        if (node->RewardBucket() == bucket) node->SetUnearned();
}

}
