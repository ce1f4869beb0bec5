/*
 * Draws one rung and moves it between its looks: ahead, safe, current and claimed. Initialize
 * stores the match and the index, through which TierInfo reads the rung's data afresh at each
 * call, so RedrawTier picks up changes in the rules. UpdateTier sets the look for a turn, and
 * PlayMilestoneReachedAnimation folds the rung to swap its background. Both lead to ShowClaimed
 * and ColorTexts, which derive the text colour from what is showing at that moment.
 */
#include "match/screens/ladder/PvPProgressViewTier.h"

#include "data/settings/SettingsStore.h"
#include "events/screens/points/CyclingEventPointsDisplay.h"
#include "match/screens/PointsAtStake.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<PvPProgressViewTier> {
    using Self = PvPProgressViewTier;
    static constexpr std::string_view name = "PvPProgressViewTier";
    static constexpr FieldList fields{
        Field{"aheadSprite", &Self::tierBackgroundSprite},
        Field{"safeSprite", &Self::tierCheckpointBackgroundSprite},
        Member<&Self::aheadTextColor>,
        Member<&Self::currentTextColor>,
        Member<&Self::content>,
        Field{"background", &Self::tierBackgroundImage},
        Field{"claimed", &Self::claimedImage},
        Field{"current", &Self::currentLook},
        Field{"particles", &Self::tierParticleInstantiator},
        Member<&Self::glow>,
        Member<&Self::treasure>,
        Field{"number", &Self::numberText},
        Member<&Self::cashAmount>,
        Member<&Self::rewards>,
        Field{"coins", &Self::softCurrencyRewardText},
        Field{"eventPoints", &Self::cyclingEventPoints},
        Member<&Self::giftBoxHolder>,
    };
};
template struct Registered<PvPProgressViewTier>;

// The match and the index are set before TierInfo is first used, as it reads both. It does not
// check its index, so the mode needs a tier entry for every rung that is built.
void PvPProgressViewTier::Initialize(std::shared_ptr<Game::Match const> ofMatch, int index) {
    match = std::move(ofMatch);
    tierIndex = index;
    numberText->SetText(std::to_string(index + 1));
    cashAmount->SetText(TierInfo().CashAmountText);
    softCurrencyRewardText->SetText(TextFormatter::CashInFull(TierInfo().CumulativeSoftCurrencyAmount));
    RedrawTier(false);
    PopulateCollectionPointReward();
}

void PvPProgressViewTier::RedrawTier(bool ignoreBackgroundUpdate) {
    Model::QuestionTierInfo const& rung = TierInfo();
    // Skipping this part leaves sprite, glow, treasure and text colour as they were; the tags
    // below are set all the same. The top rung gets the checkpoint sprite even when it is not
    // safe, but no glow.
    if (!ignoreBackgroundUpdate) {
        bool const isTop = rung.IsLastQuestion;
        tierBackgroundImage->SetSprite(rung.IsSafe || isTop ? tierCheckpointBackgroundSprite : tierBackgroundSprite);
        glow->SetActive(rung.IsSafe);
        treasure->SetActive(isTop && !rung.HasGiftBox());
        ColorTexts();
    }
    // The tutorial points at the first two.
    int const milestone = rung.RewardTier ? rung.GetMilestoneIndex(match->Mode().TierInfos()) : -1;
    // A rung without a reward tier has milestone -1 and gets neither tag.
    if (milestone == 0) Owner().SetTag("ftue_money_ladder_milestone");
    if (milestone == 1) Owner().SetTag("ftue_money_ladder_second_milestone");
}

void PvPProgressViewTier::PopulateCollectionPointReward() {
    auto points = PointsAtStake(match->Mode(), TierInfo());
    bool const shown = SettingsStore::GetBool(Model::Settings::SHOW_EVENT_POINTS_IN_PROGRESS_VIEW) && !points.empty();
    cyclingEventPoints->Owner().SetActive(shown);
    // Each rung starts cycling a little after the one below: rung 0 with a delay of 0, rung 9 with
    // 0.45.
    float const delay = static_cast<float>(tierIndex) * ICON_CYCLE_ANIMATION_START_DELAY_MULTIPLIER;
    if (shown) cyclingEventPoints->Initialize(std::move(points), {true, delay});
}

void PvPProgressViewTier::RestartCyclingEventPointsFromFirstElement() {
    if (cyclingEventPoints->ActiveAndEnabled()) cyclingEventPoints->RestartAutoCyclingFromFirstElement();
}

void PvPProgressViewTier::UpdateTier(bool isCurrent, bool claimed, bool justClaimed, int tiersLeft) {
    // On ten rungs the last has 0 left and gets "top", the two below it "medium", and the others
    // "small". The particles stay until DisableCurrentTierBlinking removes them.
    if (isCurrent)
        tierParticleInstantiator->InstantiateByDictionary(tiersLeft == 0 ? "top" : tiersLeft <= 2 ? "medium" : "small");
    // The gold of a rung just won stays until the green has covered it.
    currentLook->SetActive(isCurrent || justClaimed);
    // A fade from an earlier turn would go on writing its own alpha over the value set next.
    // FadeClaimed ties its tween to this same owner, so it is found here.
    Tweens::CancelAllOf(claimedImage->Owner());
    // A rung just won starts uncovered, as the fade below brings the green in from 0.
    ShowClaimed(claimed && !justClaimed ? 1 : 0);
    if (!justClaimed) return;
    // The current look has to go before the texts are coloured, since ColorTexts prefers the
    // current colour as long as that look is active.
    FadeClaimed(0, 1, 0.4f)->SetEase(Ease::InOutSine).SetOnComplete([this] {
        currentLook->SetActive(false);
        ColorTexts();
    });
}

void PvPProgressViewTier::DisableCurrentTierBlinking() { tierParticleInstantiator->DestroyObject(); }

void PvPProgressViewTier::ShowClaimed(float share) {
    claimedImage->SetAlpha(share);
    // Rewards dim as the green comes in: fully opaque at share 0, 0.9 at one half, 0.8 once
    // claimed.
    rewards->SetAlpha(std::lerp(1.f, TIER_COMPLETE_ALPHA, share));
    ColorTexts();
}

Ref<Tween> PvPProgressViewTier::FadeClaimed(float from, float to, float seconds) {
    return Tweens::Value(claimedImage->Owner(), from, to, seconds, [this](float share) { ShowClaimed(share); });
}

void PvPProgressViewTier::ColorTexts() {
    // The colour for rungs ahead needs an alpha of exactly 0, so it is given up as soon as any
    // green shows. The current look outranks both other cases.
    bool const plain = tierBackgroundImage->OwnSprite() == tierBackgroundSprite && claimedImage->Tint().a == 0;
    Color const color = currentLook->ActiveSelf() ? currentTextColor : plain ? aheadTextColor : Color();
    for (Text* const text : content->GetAllBelow<Text>(true)) text->SetTint(color);
}

void PvPProgressViewTier::PlayMilestoneReachedAnimation(bool alphaControl, Callback onComplete) {
    ActionQueue queue(*this);
    auto const scale = [&](Vector2 to, float seconds, Ease ease) {
        queue.Enqueue(
            [=, this](Callback resume) { Tweens::Scale(*content, to, seconds)->SetEase(ease).SetOnComplete(resume); });
    };
    scale({1.1f, 1.1f}, 0.4f, Ease::InExpo);
    scale({1.1f, 0}, 0.5f, Ease::InExpo);
    // The rung is folded to height 0 here, so the change of background is not seen. The green is
    // taken off first, or it would cover the new look.
    queue.EnqueueImmediateConsuming([=, this] {
        if (alphaControl) ShowClaimed(0);
        RedrawTier(false);
        SoundManager::PlaySound("safe");
    });
    scale({1.1f, 1.1f}, 0.5f, Ease::OutExpo);
    scale({1, 1}, 0.5f, Ease::InExpo);
    // The callback does not wait for the green to fade back in; it runs when the last scaling
    // ends, 1.9 seconds after the start.
    queue.EnqueueImmediateConsuming([=, this] {
        if (alphaControl) FadeClaimed(0, 1, 0.2f)->SetEase(Ease::InExpo);
        SafeInvoke(onComplete);
    });
    queue.Start();
}
