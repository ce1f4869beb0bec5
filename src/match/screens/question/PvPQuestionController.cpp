/*
 * Adds the race's own steps to a new question: the view is told whether to use the streamlined
 * form, the next gift box is announced, and the tutorial gets its chance last. The milestone is
 * worked out anew for each question from the ladder's tiers.
 */
#include "match/screens/question/PvPQuestionController.h"

#include "app/Quizora.h"
#include "events/battlepass/BattlePassPoints.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "lobby/stages/records/Stage.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/BasePvPMode.h"
#include "match/screens/question/NextMajorMilestoneWidget.h"
#include "match/screens/question/QuestionTimer.h"
#include "match/screens/question/QuestionView.h"
#include "ui/ScreenKit.h"

template <> struct Describe<PvPQuestionController> {
    using Base = QuestionController;
    static constexpr std::string_view name = "PvPQuestionController";
    static constexpr FieldList<> fields{};
};
template struct Registered<PvPQuestionController>;

void PvPQuestionController::UpdateForNewQuestion(bool isViaPowerup) {
    // The cast throws for a mode that is not a BasePvPMode, so this controller must be paired with
    // one.
    auto const& mode = dynamic_cast<Game::BasePvPMode const&>(match->Mode());
    bool const streamlined = mode.StreamlinedMoneyLadderEnabled();
    // The flag holds up to and including the opponent's losing question and is off after it.
    view->UpdateForNewQuestion(isViaPowerup,
                               streamlined && match->Question().Index <= mode.OpponentLosingQuestionIndex());
    if (streamlined) ShowNextMajorMilestone();
    TriggerTutorial();
}

void PvPQuestionController::ShowNextMajorMilestone() {
    Game::IMode const& mode = match->Mode();
    auto const* rung = match->Logic().FindQuestionTierWithSecondHighestGiftBoxReward();
    if (!rung) return;
    // Once the player is past that tier, the last one on the ladder takes its place.
    if (rung->TierIdx < match->Question().Index) rung = &mode.TierInfos().back();
    if (!rung->HasGiftBox()) return;

    std::string const& box = rung->RewardTier->GiftBoxReference;
    int const medals = Model::GiftBoxGrind::ProgressEarnedIfBoxEarned(
        *Quizora::User, box, *mode.Stage(), mode.GiftboxRewardTiers(), mode.SoftCurrencyBet().get());
    // Tiers count from zero: TierIdx 7 is shown as question 8.
    view->NextMajorMilestone().SetNextMilestone(rung->TierIdx + 1, box, mode.Stage()->Reference, medals,
                                                BattlePassPoints::FromStageGiftBox(box, mode.GiftboxRewardTiers()));
}
