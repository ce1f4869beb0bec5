/*
 * Sets the price, questions, lifeline limits and replay of a match played for a target event. A
 * new mode has an empty ladder, which LoadQuestions fills before play. The player's tier is looked
 * up on the event at each call, so lifelines and button label follow his progress. Until
 * UpdateResultsPlayAgainButton has run at the end, EligibleToPlayAgain answers false.
 */
#include "events/blaster/TargetBlasterMode.h"

#include "app/Quizora.h"
#include "data/settings/ABTests.h"
#include "engine/assets/AssetTable.h"
#include "events/LiveDynamicEvent.h"
#include "events/blaster/TargetBlasterHelper.h"
#include "events/flash/DiscountDaysEventService.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/ActiveQuestion.h"
#include "match/BetScaleUnlockPolicy.h"
#include "match/ModeFactory.h"
#include "match/questions/QuestionPicker.h"
#include "player/PlayerStats.h"

namespace Game {
namespace {

class TargetBlasterStageDecorator : public IDecorator {
public:
    TargetBlasterStageDecorator(std::shared_ptr<Model::Stage const> itsStage, std::shared_ptr<LiveDynamicEvent> event)
        : stage(std::move(itsStage))
        , evnt(std::move(event)) {}

    std::string StageTitle() const override { return stage->Name(); }
    std::string GiftBoxTitle() const override { return ABTests::IsActive(ABTests::BET_SCALING) ? "" : StageTitle(); }
    std::shared_ptr<Sprite const> StageBG(SpriteDictionary const&) const override {
        return evnt->GetAsset<Sprite>("GameBG");
    }

private:
    std::shared_ptr<Model::Stage const> stage;
    std::shared_ptr<LiveDynamicEvent> evnt;
};

// Under bet scaling the highest unlocked bet sets the amount. Without the test, or when no bet
// comes back, the last unlocked stage does.
int CostOfBestStage() {
    auto const bet = ABTests::IsActive(ABTests::BET_SCALING) ? BetScaleUnlockPolicy::GetMaxUnlockedBet() : nullptr;
    return bet ? bet->GetCostForCampaignStage() : StageUnlockHelper::GetUserLastUnlockedStage()->BaseCost.Amount;
}

}

// Members are initialised in the order the header declares them. order and targetBlasterEvent have
// to stay ahead of events and decorator, which read them once the parameters have been moved from.
TargetBlasterMode::TargetBlasterMode(MatchOrder matchOrder, int questions, std::shared_ptr<LiveDynamicEvent> event)
    : order(std::move(matchOrder))
    , numQuestions(questions)
    , targetBlasterEvent(std::move(event))
    , events{targetBlasterEvent}
    , decorator(std::make_unique<TargetBlasterStageDecorator>(order.Stage, targetBlasterEvent)) {}

ModeCost TargetBlasterMode::GetCost(Model::Stage const& stage, LiveDynamicEvent const* targetBlasterEvent,
                                    bool freeGame) {
    if (freeGame) return {};
    auto const& base = stage.BaseCost;
    // Without a target event both halves are the plain stage price.
    if (!targetBlasterEvent || !targetBlasterEvent->IsTargetBlasterEvent()) return {base, base};
    // The discount touches the first half only; the second pairs this stage's item with the best
    // stage's amount.
    return {DiscountDaysEventService::GetDiscountedCostIfApplicable(base, stage, 0),
            Model::ItemAmount{base.ItemReference, CostOfBestStage()}};
}

// The ladder. A match with fewer questions than the tier asks for could not be won.

void TargetBlasterMode::LoadQuestions(std::optional<CategorySelection> const&) {
    auto questions = QuestionPicker(numQuestions, false, true).Pick();
    // All or nothing: with 12 asked for and 11 picked, the ladder keeps what it had, which is
    // nothing on a first load. cmp_equal compares the unsigned size with the int without a sign
    // conversion.
    if (std::cmp_equal(questions.size(), numQuestions))
        Model::QuestionTierInfo::FillLadder(ladder, std::move(questions));
}

std::optional<Model::Question> TargetBlasterMode::GetNewQuestion(int difficulty,
                                                                 std::vector<Model::Question> const& toAvoid) const {
    return IModeExtensions::PickAnotherQuestion(*this, difficulty, toAvoid);
}

// The rules.

bool TargetBlasterMode::CanUseExtraLifeLifeline(int usesThisQuestion, int usesThisMatch, bool) const {
    using Model::Settings;
    return IModeExtensions::WithinExtraLifeLimits(usesThisQuestion, Settings::TARGET_BLASTER_EXTRA_LIVES_PER_QUESTION,
                                                  usesThisMatch, Settings::TARGET_BLASTER_EXTRA_LIVES_PER_GAME);
}

bool TargetBlasterMode::CanUseJumpQuestionLifeline(Model::User const& user, ActiveQuestion const& question,
                                                   bool) const {
    // Index counts from 0, the limit from 1. With a limit of 5, index 4 may still be jumped (5 <=
    // 5) and index 5 may not.
    return IModeExtensions::JumpQuestionUnlocked(user) &&
           question.Index + 1 <= TargetBlasterHelper::GetCurrentTier(*targetBlasterEvent).JumpQuestionLastTierAvailable;
}

LogicSubscribers TargetBlasterMode::GetLogicSubscribers() { return MakeMatchHooks(*this); }

// The screens.

ProgressControllerType TargetBlasterMode::ProgressControllerType() const {
    // Game:: is needed because inside the class the bare name means this method, not the type.
    return Game::ProgressControllerType::TargetBlaster;
}

QuestionControllerType TargetBlasterMode::QuestionControllerType() const {
    return Game::QuestionControllerType::TargetBlaster;
}

// Afterwards.

void TargetBlasterMode::UpdateResultsPlayAgainButton(bool enabled, int tier) {
    eligibleToPlayAgain = enabled;
    tierPlayed = tier;
}

bool TargetBlasterMode::EligibleToPlayAgain() { return eligibleToPlayAgain && !order.Stage->EventIsOver(); }

std::string TargetBlasterMode::PlayAgainButtonLabel() const {
    int const current = TargetBlasterHelper::GetCurrentTierIndex(*targetBlasterEvent, false);
    // After a match on tier 3, a current tier of 2 gives "play", 3 gives "replay" and 4 gives
    // "play_next". With no tier recorded it is "play".
    if (!tierPlayed || current < *tierPlayed) return TranslationStore::GetText("target_blaster.play_again_button.play");
    return TranslationStore::GetText(current == *tierPlayed ? "target_blaster.play_again_button.replay"
                                                            : "target_blaster.play_again_button.play_next");
}

std::shared_ptr<IMode> TargetBlasterMode::ConstructReplayMode(float) const {
    // Only stage and source are handed on, so a free game is not repeated as a free one through
    // this order.
    return ModeFactory::Get(*Quizora::User, {.Stage = order.Stage, .Source = "replay"},
                            PlayerStats::GetUserInstance()->GameCount);
}

}
