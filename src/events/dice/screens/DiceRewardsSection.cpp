/*
 * Lays a small pool of nodes along a scrolling path, refills them as the window moves, and walks
 * the avatar from point to point. Initialize sets up an event and a starting progress;
 * AnimateToNewProgress then queues a step and a node completion for each point, with a callback
 * and a change of prize where a reward lies. StepTo writes progress only when its tween ends, and
 * the entries queued after it read that value. The event doubles as the switch: once TearDown has
 * dropped it, LateUpdate does nothing and AnimateToNewProgress just calls back.
 */
#include "events/dice/screens/DiceRewardsSection.h"

#include "core/scene/LayoutExtensions.h"
#include "engine/controls/ScrollView.h"
#include "engine/graphics/CanvasGroup.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/animators/GlowBurstEffectAnimator.h"
#include "ui/colours/TintGroup.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<DiceRewardsSection> {
    using Self = DiceRewardsSection;
    static constexpr std::string_view name = "DiceRewardsSection";
    static constexpr FieldList fields{
        Member<&Self::avatar>,    Member<&Self::avatarContainer>, Member<&Self::avatarLight>, Member<&Self::prizeBlurb>,
        Member<&Self::prizeItem>, Member<&Self::prizeCheckmark>,  Member<&Self::prizeTint>,   Member<&Self::prizeBurst>,
        Member<&Self::scroller>,  Member<&Self::nodes>,
    };
};
template struct Registered<DiceRewardsSection>;

// Nodes beyond the window's width. LateUpdate puts half of them before the first visible node; the
// other covers the one that is partly in view at the far end.
static constexpr int spareNodes = 2;

void DiceRewardsSection::Initialize(DiceEventStore::Row shown, int currentProgress, bool scrolling,
                                    PrizeShowcaseTypes type) {
    // Stops a walk that is still under way, which would otherwise write its own progress over the
    // new one.
    TearDown();
    event = std::move(shown);
    progress = currentProgress;
    showcase = type;
    float const window = scroller->Window().Size().x;
    // Progress 0 has a node too, hence the + 1: a last threshold of 30 makes 31 nodes, and 31 *
    // 104 + 2 * 20 = 3264 with the default sizes.
    scroller->Content()->Transform().SetWidth(2 * padding + static_cast<float>(MaxProgress() + 1) * nodeWidth);
    // A window of 1000 with nodes of 104 needs ceil(9.6) + 2 = 12. The cap at the length of the
    // path keeps the upper bound of the clamp in LateUpdate from going below 0.
    int const needed = std::min(spareNodes + static_cast<int>(std::ceil(window / nodeWidth)), MaxProgress() + 1);
    nodes->DestroyAllObjects();
    pool.clear();
    for (int i = 0; i < needed; ++i) pool.emplace_back(*nodes->InstantiateOneOfMany<DiceRewardPathNode>());
    avatar->InitializeForLocalUser();
    avatarContainer->SetAsLastSibling();
    SetScrolling(scrolling);
    MoveTo(static_cast<float>(progress));
    ShowPrize();
    // Fills the pool now instead of in the next frame. New nodes carry the index -1, which matches
    // no point, so each gets set up.
    LateUpdate();
}

void DiceRewardsSection::TearDown() {
    walk.Cancel();
    stride.Cancel();
    event = nullptr;
}

void DiceRewardsSection::SetScrolling(bool on) { scroller->SetHorizontal(on); }
SceneObject& DiceRewardsSection::PrizeShowcaseItem() const { return prizeItem->Owner(); }

// The player stands at a third of the window, as far as the ends of the path allow.
void DiceRewardsSection::MoveTo(float to) {
    float const window = scroller->Window().Size().x;
    // The offset is 0 at the start of the path and this negative number at its end. Content
    // narrower than the window gives 0, which pins it.
    float const last = std::min(window - scroller->Content()->Transform().Size().x, 0.0f);
    scroller->StopMovement();
    // In a window of 900, point 10 has its centre at 20 + 104 * 10.5 = 1112, so the offset is 300
    // - 1112 = -812, if the path is long enough.
    scroller->SetContentOffset({std::clamp(window / 3 - CentreOf(to), last, 0.0f), 0});
    for (auto const& part : {avatarContainer, avatarLight})
        RectTransformExtensions::SetAnchoredPositionX(part->Transform(), CentreOf(to));
}

void DiceRewardsSection::ShowNode(DiceRewardPathNode& view, int index) const {
    Model::DiceEventRewards const* reward = nullptr;
    for (auto const& tier : event->Rewards)
        if (tier.PointsThreshold == index) reward = &tier;
    view.Initialize(*event, index, reward, progress >= index);
    RectTransformExtensions::SetAnchoredPositionX(view.Transform(), CentreOf(static_cast<float>(index)));
}

// A node that has left the window comes in again at its other end.
void DiceRewardsSection::LateUpdate() {
    if (!event || pool.empty()) return;
    int const used = static_cast<int>(pool.size());
    // An offset of -812 gives floor((812 - 20) / 104) = 7 as the first node in view, and the pool
    // then starts at 6.
    int const left = static_cast<int>(std::floor((-scroller->ContentOffset().x - padding) / nodeWidth));
    int const first = std::clamp(left - spareNodes / 2, 0, MaxProgress() + 1 - used);
    // Each index has a fixed slot, index % used. When 12 nodes go from points 0-11 to 1-12, only
    // slot 0 changes, from point 0 to 12; the rest keep their state and any running animation.
    for (int index = first; index < first + used; ++index)
        if (auto const& view = pool[static_cast<std::size_t>(index % used)]; view->Index() != index)
            ShowNode(*view, index);
}

void DiceRewardsSection::ShowPrize() {
    // Without a next tier, or when the final prize is asked for, the last tier is shown.
    auto const* const next = showcase == PrizeShowcaseTypes::NextPrize ? event->GetNextRewardTier(progress) : nullptr;
    auto const& prize = next ? *next : *event->MaxTierReward();
    prizeBlurb->SetText(
        TranslationStore::GetText(next ? "dice_event.roll_modal.next_prize" : "dice_event.roll_modal.final_prize"));
    bool const won = progress >= prize.PointsThreshold;
    prizeTint->UnTint();
    DiceRewardPathNode::ShowPrize(*prizeItem, *event, prize);
    prizeTint->ReinitializeComponents();
    if (won) prizeTint->Tint();
    prizeCheckmark->Owner().SetActive(won);
}

void DiceRewardsSection::AnimateToNewProgress(int delta, TierReached const& onTierReached, Callback const& onComplete) {
    if (!event) return void(SafeInvoke(onComplete));
    // Points past the last threshold are dropped. With no steps left the loop adds nothing, and
    // the queue goes straight to onComplete.
    int const steps = std::min(delta, MaxProgress() - progress);
    walk = ActionQueue(*this);
    for (int step = 1; step <= steps; ++step) {
        int const node = progress + step;
        // The walk slows towards its end: four steps take 0.26, 0.275, 0.4125 and 0.55 s, the
        // first being raised to the minimum. A single step takes 0.55 s.
        float const seconds = std::max(0.26f, 0.55f * static_cast<float>(step) / static_cast<float>(steps));
        walk.Enqueue([=, this](Callback resume) { StepTo(node, seconds, std::move(resume)); });
        // CompleteNode runs when this entry's turn comes, after StepTo has updated progress; what
        // it returns is the length of the pause.
        walk.Enqueue([this](Callback const& resume) { Waiting::After(*this, CompleteNode(), resume); });
        if (!onTierReached || !std::ranges::count(event->Rewards, node, &Model::DiceEventRewards::PointsThreshold))
            continue;
        walk.EnqueueDelay(*this, 0.35f);
        // The [=] copies the function behind the reference, which need not exist any more when the
        // queue gets here.
        walk.Enqueue([=](Callback resume) { onTierReached(node, std::move(resume)); });
        walk.EnqueueDelay(*this, 0.5f);
        walk.Enqueue([this](Callback const& resume) { CelebratePrize(resume); });
    }
    walk.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    walk.Start();
}

void DiceRewardsSection::StepTo(int node, float seconds, Callback onComplete) {
    float const to = static_cast<float>(node);
    stride = Tweens::Value(Owner(), to - 1, to, seconds, [this](float at) { MoveTo(at); });
    stride.AssociatedTween()->SetEase(Ease::InOutSine).SetOnComplete([this, node, onComplete = std::move(onComplete)] {
        progress = node;
        SafeInvoke(onComplete);
    });
}

float DiceRewardsSection::CompleteNode() {
    // The stride has just scrolled the path, so the pool is brought up to date before the search.
    // A node that still isn't found costs no waiting time.
    LateUpdate();
    auto const view = std::ranges::find_if(pool, [&](auto const& shown) { return shown->Index() == progress; });
    return view == pool.end() ? 0 : (*view)->PlayNodeCompletedAnimation();
}

// The prize that was won makes way for the next one in a flash. The last one stays, with a tick.
void DiceRewardsSection::CelebratePrize(Callback const& onComplete) {
    ActionQueue queue(*this);
    // Progress already stands on the tier just reached, so no next tier means that this was the
    // last.
    if (!event->GetNextRewardTier(progress)) {
        queue.EnqueueDelay(*this, 0.08f);
        queue.EnqueueImmediateConsuming([this] {
            prizeCheckmark->Owner().SetActive(true);
            TweenHelper::PopAndFadeInImage(*prizeCheckmark, 1.3f, 0.25f).SetEase(Ease::OutSine);
            prizeTint->Tint(Utilities::TweenParams(0.2f));
        });
        queue.EnqueueDelay(*this, 0.4f);
    }
    // ShowPrize swaps the prize 0.2 s into the burst. After the last tier it sets up the same
    // prize again, ticked and tinted.
    queue.Enqueue([this](Callback const& resume) {
        Waiting::After(*this, 0.2f, [this] { ShowPrize(); });
        prizeBurst->PlayBurstAnimation(resume);
    });
    queue.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    queue.Start();
}
