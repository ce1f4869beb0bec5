#include "events/dice/screens/DiceRewardsSection.h"

#include "engine/controls/ScrollView.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<DiceRewardsSection> {
    using Self = DiceRewardsSection;
    static constexpr std::string_view name = "DiceRewardsSection";
    static constexpr FieldList fields{
        Member<&Self::avatar>,    Member<&Self::avatarContainer>, Member<&Self::prizeBlurb>,
        Member<&Self::prizeItem>, Member<&Self::prizeCheckmark>,  Member<&Self::scroller>,
        Member<&Self::nodes>,
    };
};
template struct Registered<DiceRewardsSection>;

static constexpr int spareNodes = 2;

void DiceRewardsSection::Initialize(DiceEventStore::Row shown, int currentProgress, bool scrolling,
                                    PrizeShowcaseTypes type) {
    event = std::move(shown);
    progress = currentProgress;
    showcase = type;
    float const window = scroller->Window().Size().x;
    scroller->Content()->Transform().SetWidth(2 * padding + static_cast<float>(MaxProgress() + 1) * nodeWidth);
    int const needed = std::min(spareNodes + static_cast<int>(std::ceil(window / nodeWidth)), MaxProgress() + 1);
    nodes->DestroyAllObjects();
    pool.clear();
    for (int i = 0; i < needed; ++i) pool.emplace_back(*nodes->InstantiateOneOfMany<DiceRewardPathNode>());
    avatar->InitializeForLocalUser();
    avatarContainer->SetAsLastSibling();
    SetScrolling(scrolling);
    MoveTo(static_cast<float>(progress));
    ShowPrize();
    LateUpdate();
}

void DiceRewardsSection::SetScrolling(bool on) { scroller->SetHorizontal(on); }
SceneObject& DiceRewardsSection::PrizeShowcaseItem() const { return prizeItem->Owner(); }

// The player stands at a third of the window, as far as the ends of the path allow.
void DiceRewardsSection::MoveTo(float to) {
    float const window = scroller->Window().Size().x;
    float const last = std::min(window - scroller->Content()->Transform().Size().x, 0.0f);
    scroller->StopMovement();
    scroller->SetContentOffset({std::clamp(window / 3 - CentreOf(to), last, 0.0f), 0});
    auto& place = avatarContainer->Transform();
    place.SetAnchoredPosition({CentreOf(to), place.AnchoredPosition().y});
}

void DiceRewardsSection::ShowNode(DiceRewardPathNode& view, int index) const {
    Model::DiceEventRewards const* reward = nullptr;
    for (auto const& tier : event->Rewards)
        if (tier.PointsThreshold == index) reward = &tier;
    view.Initialize(index, MaxProgress(), reward, progress >= index);
    auto& place = view.Transform();
    place.SetAnchoredPosition({CentreOf(static_cast<float>(index)), place.AnchoredPosition().y});
}

// A node that has left the window comes in again at its other end.
void DiceRewardsSection::LateUpdate() {
    if (!event || pool.empty()) return;
    int const used = static_cast<int>(pool.size());
    int const left = static_cast<int>(std::floor((-scroller->ContentOffset().x - padding) / nodeWidth));
    int const first = std::clamp(left - spareNodes / 2, 0, MaxProgress() + 1 - used);
    for (int index = first; index < first + used; ++index)
        if (auto const& view = pool[static_cast<std::size_t>(index % used)]; view->Index() != index)
            ShowNode(*view, index);
}

void DiceRewardsSection::ShowPrize() {
    auto const* const next = showcase == PrizeShowcaseTypes::NextPrize ? event->GetNextRewardTier(progress) : nullptr;
    auto const& prize = next ? *next : *event->MaxTierReward();
    prizeBlurb->SetText(
        TranslationStore::GetText(next ? "dice_event.roll_modal.next_prize" : "dice_event.roll_modal.final_prize"));
    prizeItem->Initialize(prize.Rewards, {.HideAmountTextIfOneOrLess = true});
    prizeCheckmark->SetActive(progress >= prize.PointsThreshold);
}

void DiceRewardsSection::AnimateToNewProgress(int delta, TierReached const& onTierReached, Callback const& onComplete) {
    if (!event) return void(SafeInvoke(onComplete));
    Step(progress, std::min(progress + delta, MaxProgress()), onTierReached, onComplete);
}

void DiceRewardsSection::Step(int start, int end, TierReached const& onTierReached, Callback const& onComplete) {
    if (!event || progress >= end) return void(SafeInvoke(onComplete));
    float const from = static_cast<float>(progress);
    float const fraction = (from + 1 - static_cast<float>(start)) / static_cast<float>(end - start);
    Tweens::Value(Owner(), from, from + 1, std::max(0.26f, fraction * 0.55f), [this](float at) { MoveTo(at); })
        ->SetEase(Ease::InOutSine)
        .SetOnComplete([=, this] {
            ++progress;
            Arrive(onTierReached, [=, this] { Step(start, end, onTierReached, onComplete); });
        });
}

void DiceRewardsSection::Arrive(TierReached const& onTierReached, Callback const& onComplete) {
    if (!event) return void(SafeInvoke(onComplete));
    LateUpdate();
    float seconds = 0;
    for (auto const& view : pool)
        if (view->Index() == progress) seconds = view->PlayNodeCompletedAnimation();
    bool const reached = std::ranges::count(event->Rewards, progress, &Model::DiceEventRewards::PointsThreshold) > 0;
    ActionQueue queue(*this);
    queue.EnqueueDelay(*this, seconds);
    if (reached && onTierReached) {
        queue.EnqueueDelay(*this, 0.35f);
        queue.Enqueue([onTierReached, tier = progress](Callback resume) { onTierReached(tier, std::move(resume)); });
        queue.EnqueueDelay(*this, 0.5f);
        queue.EnqueueImmediateConsuming([this] {
            if (!event) return;
            ShowPrize();
            TweenHelper::PopForAttention(prizeItem->Owner(), 1.15f, 0.3f);
        });
    }
    queue.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    queue.Start();
}
