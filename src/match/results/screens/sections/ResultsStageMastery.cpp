/*
 * Turns the prize of a match into star progress on a stage and plays it level by level. The
 * winnings are taken off the stored total to find where the bar stood before; the way from there
 * to the total is then cut into one fill per level, all worked out while queueing. When the queue
 * runs, a full bar flashes its star before the next level is shown, and the last star leads to the
 * mastered state instead of another bar. The steps share the sequence and a time factor, which is
 * set before the levels are queued.
 */
#include "match/results/screens/sections/ResultsStageMastery.h"

#include "data/settings/ABTests.h"
#include "lobby/stages/PlayerStageDataManager.h"
#include "match/MatchReports.h"
#include "ui/ScreenKit.h"
#include "ui/progress/ProgressBar.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenAnimator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<ResultsStageMastery> {
    static constexpr std::string_view name = "ResultsStageMastery";
    static constexpr FieldList fields{
        Member<&ResultsStageMastery::stageMasteryPopup>,
        Member<&ResultsStageMastery::stageMasteryProgressBar>,
        Member<&ResultsStageMastery::stageMasteryStars>,
        Member<&ResultsStageMastery::stageMasterySliderSection>,
        Member<&ResultsStageMastery::stageMasteryMasteredText>,
        Member<&ResultsStageMastery::animatedStar>,
        Member<&ResultsStageMastery::topSection>,
    };
};
template struct Registered<ResultsStageMastery>;

void ResultsStageMastery::QueueStageMasteryAnim(ResultsSequence& itsSequence, Model::Stage const& stage, int won) {
    if (!ABTests::IsActive(ABTests::STAGE_MASTERY) || !stage.IsCampaignStage) return;
    std::int64_t const total = PlayerStageDataManager::GetCashTotalForStage(stage.Reference);
    // The stored total counts as already including the prize: a total of 1200 with 300 won starts
    // the bar from 900. The floor of 0 covers a prize larger than the total.
    std::int64_t const before = std::max<std::int64_t>(total - won, 0);
    auto const progress = stage.GetStageMasteryProgress(before);
    if (!progress) return;

    sequence = itsSequence;
    int const stars = stage.GetMasteryStarsForStage(before);
    stageMasteryProgressBar->SetParticlesActive(false);
    // Filled in before the popup enters, so that it comes in with the old progress and not with
    // whatever it held before.
    ShowProgress(*progress, stars);
    sequence->Queue.Enqueue([this](Callback resume) { Enter(resume); });
    // All stars were there before this match, so there is nothing to fill. The empty callback
    // makes the change at once, ahead of the queued entrance.
    if (stars == stage.GetMaxMasteryLevelForStage()) return SetStageMaster({});
    QueueLevels(stage, before, total);
}

void ResultsStageMastery::Enter(Callback onComplete) {
    stageMasteryPopup->SetActive(true);
    // Both animations start together, but the queue waits for the second one alone. The top
    // section is switched off once its own exit has ended.
    sequence->Transitioner().PlayAnimationByName("top_section_exit", [top = topSection] { top->SetActive(false); });
    sequence->Transitioner().PlayAnimationByName("stage_mastery_enter", std::move(onComplete));
}

void ResultsStageMastery::QueueLevels(Model::Stage const& stage, std::int64_t before, std::int64_t total) {
    int const maxStars = stage.GetMaxMasteryLevelForStage();
    // The stars of one match share the time of one, since none of this can be skipped.
    int const starsWon = stage.GetMasteryStarsForStage(total) - stage.GetMasteryStarsForStage(before);
    // Two stars won give 0.5 and so halve the times of fill and flash; the minimum of 1 avoids a
    // division by zero when no star was won.
    timeShare = 1.f / static_cast<float>(std::max(starsWon, 1));
    for (int stars = stage.GetMasteryStarsForStage(before); stars <= stage.GetMasteryStarsForStage(total); ++stars) {
        if (stars == maxStars) return sequence->Queue.Enqueue([this](Callback resume) { SetStageMaster(resume); });

        auto const progress = *stage.GetStageMasteryProgress(before);
        // Take levels of 100 and 200, with 70 before and 150 after. The first pass gets min(80 +
        // 70, 100) = 100, which earns a star and moves `before` to 100. The second gets min(50 +
        // 0, 200) = 50 and earns none.
        auto const target = static_cast<int>(std::min<std::int64_t>(total - before + progress.Gained, progress.Span));
        auto const starEarned = target >= progress.Span ? std::optional(stars) : std::nullopt;
        sequence->QueueAction([=, this] { ShowProgress(progress, stars); });
        sequence->Queue.Enqueue([=, this](Callback resume) { FillBar(target, starEarned, resume); });

        // The reports go out while the steps are being queued, not when the bar reaches these
        // values on screen.
        QuizoraLogger::StageMasteryProgress(stage.Reference, stars + 1, Clamped<int>(total), progress.Span);
        if (starEarned) QuizoraLogger::StageMasteryComplete(stage.Reference, stars + 1, progress.Span);
        before += target - progress.Gained;
    }
}

void ResultsStageMastery::ShowProgress(Model::Stage::MasteryProgress progress, int stars) {
    stageMasteryProgressBar->SetMaxProgress(static_cast<float>(progress.Span));
    stageMasteryProgressBar->SetProgress(static_cast<float>(progress.Gained));
    SetStageMasteryStars(stars);
}

void ResultsStageMastery::SetStageMasteryStars(int count) {
    // A count of 2 lights the stars at 0 and 1 and puts out the rest, so the same call also clears
    // stars left from earlier.
    for (int index = 0; auto const& star : stageMasteryStars) star->SetActive(index++ < count);
}

void ResultsStageMastery::FillBar(int target, std::optional<int> starEarned, Callback onComplete) {
    // Nobody should wait for a bar that stands still.
    float const seconds = static_cast<float>(target) > stageMasteryProgressBar->Progress() ? 2 * timeShare : 0.1f;
    stageMasteryProgressBar->AnimateProgress(static_cast<float>(target), seconds, {}, WhileAlive(*this, [=, this] {
                                                 // With a star earned, the flash takes over the
                                                 // callback and the queue waits for that as well.
                                                 starEarned ? FlashStar(*starEarned, onComplete) : onComplete();
                                             }));
}

void ResultsStageMastery::FlashStar(int index, Callback onComplete) {
    // The index counts from 0, so the star at index 0 means that one star is lit from now on.
    SetStageMasteryStars(index + 1);
    SoundManager::PlaySound(index == 0 ? "goal" : index == 1 ? "goal-higher" : "goal-highest");
    // The number of stars comes from the scene and may be smaller than the index; the animated
    // star then keeps its position.
    if (std::cmp_less(index, stageMasteryStars.size()))
        animatedStar->Transform().SetPosition(stageMasteryStars[index]->Transform().Position());
    animatedStar->Owner().SetActive(true);
    TweenHelper::Alpha(*animatedStar, 0, 1, timeShare)->SetOnComplete(WhileAlive(*this, [=, this] {
        // The fade and this pause add up to 1.75 seconds for a single star, and to half of that
        // when two share the time.
        Waiting::After(*sequence, 0.75f * timeShare, onComplete);
    }));
}

void ResultsStageMastery::SetStageMaster(Callback onComplete) {
    stageMasteryMasteredText->SetActive(true);
    auto const hideBar = [bar = stageMasterySliderSection] { bar->SetActive(false); };
    if (!onComplete) return hideBar();
    // The slider leaves while the mastered text comes in; the queue resumes after the latter.
    sequence->Transitioner().PlayAnimationByName("slider_section_exit", hideBar);
    sequence->Transitioner().PlayAnimationByName("stage_master_enter", std::move(onComplete));
}
