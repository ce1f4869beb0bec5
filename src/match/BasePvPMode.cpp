/*
 * Runs a match that has a versus phase and a climb up a ladder of questions. The constructor
 * collects the events and gift boxes that matter; LoadQuestions then builds the ladder with its
 * prizes and settles where the opponents miss. ChangePhase uses that rung, or the current one
 * after a lost versus, to place safe rungs and boxes when the climb begins. The ladder therefore
 * has to be loaded before the climb.
 */
#include "match/BasePvPMode.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/MatchKeys.h"
#include "core/texts/Language.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/giftboxes/records/GiftBox.h"
#include "events/streaks/GiftboxStreakMatch.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/ActiveQuestion.h"
#include "match/bets/HardCurrencyBet.h"
#include "match/payout/DefaultRewardGranter.h"
#include "match/payout/PvPRewardSupplier.h"
#include "match/records/BetScale.h"
#include "match/records/QuestionTierValues.h"
#include "match/versus/PvpAi.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "shop/vip/VIPBenefitsHelper.h"
#include "ui/format/TextFormatter.h"

namespace Game {
namespace {

// Each of the three boxes needs a rung.
constexpr int boxesOnLadder = 3;

// A text reference wins over the number; a missing or empty one falls back to the cash amount with
// commas.
std::string PrizeText(Model::QuestionTierValues const& prizes, int index) {
    if (index < std::ssize(prizes.CashTextsReference) && !prizes.CashTextsReference[index].empty())
        return Language::Translate(prizes.CashTextsReference[index]);
    return TextFormatter::Commas(prizes.Cash[index]);
}

// The last rung that pays anything, -1 when none does.
int HighestPayingRung(Model::Stage const& stage, int rungs) {
    int highest = -1;
    // Bands that end beyond the ladder are passed over: with ends at 4, 9 and 14 and 12 rungs, the
    // answer is 9.
    for (auto const& band : stage.RewardTiers)
        if (band.QuestionTierIndex < rungs) highest = std::max(highest, band.QuestionTierIndex);
    return highest;
}

bool IsBelowHighestStage(Model::Stage const& stage, Model::User const& user) {
    auto const highest = StageUnlockHelper::GetMaxUnlockedStageByLevel(user.Level);
    // When no highest stage is known, a campaign stage counts as below it.
    return stage.IsCampaignStage && (!highest || highest->Reference != stage.Reference);
}

}

BasePvPMode::BasePvPMode(MatchSetup matchSetup)
    : setup(std::move(matchSetup))
    , rewardGranter(std::make_shared<DefaultRewardGranter>(*this, std::make_unique<PvPRewardSupplier>(*this))) {
    for (auto const& event : setup.ActiveEvents) {
        if (!event->AppliesToStage(*setup.Stage)) continue;
        events.push_back(event);
        ListExtensions::AddIfNotNull(collectionEvents, event->AsCollectionEvent());
    }
    // Boxes that the store doesn't know are left out, so positions in giftBoxes need not match
    // those of the reward tiers.
    for (auto const& rung : setup.RewardTierFactory.GetRewardTiersForClimbPhase())
        if (auto box = GiftBoxStore::Get(rung.GiftBoxReference)) giftBoxes.push_back(std::move(box));
}

LogicSubscribers BasePvPMode::GetLogicSubscribers() { return MakeMatchHooks(*this); }

IGiftboxGranter* BasePvPMode::GetGiftboxGranter() { return rewardGranter.get(); }

// The opponents' rung may depend on the ladder's size, so it is chosen only after the ladder has
// been built.
void BasePvPMode::LoadQuestions(std::optional<CategorySelection> const& selection) {
    if (CreateQuestionTierInfo(selection)) CreateOpponentLosingQuestionIndex();
}

bool BasePvPMode::CreateQuestionTierInfo(std::optional<CategorySelection> const& selection) {
    auto const prizeStage = PrizeStage();
    auto const prizes = prizeStage ? QuestionTierValuesStore::Get(prizeStage->QuestionTierValuesReference) : nullptr;
    // With a coin bet the rewards start from the base stage and are scaled by the bet; the cash
    // prizes still come from the prize stage.
    auto const rewardStage = SoftCurrencyBet() ? Model::BetScale::GetBaseStage() : prizeStage;
    if (!prizes || !rewardStage) return false;

    auto questions = PickQuestions(prizes->TierCount(), selection);
    int const rungs = std::min(static_cast<int>(questions.size()), prizes->TierCount());
    // A ladder that exists already keeps its length, so reloading 15 rungs with 12 questions
    // fails. On a first load, 20 questions and 15 prizes make 15 rungs.
    if (rungs < boxesOnLadder || rungs < std::ssize(ladder)) return false;

    questions.resize(ladder.empty() ? rungs : ladder.size());
    Model::QuestionTierInfo::FillLadder(ladder, std::move(questions));
    for (auto& rung : ladder) {
        rung.CashAmount = prizes->Cash[rung.TierIdx];
        rung.CashAmountText = PrizeText(*prizes, rung.TierIdx);
    }
    SpreadSoftCurrency(*rewardStage);
    SpreadCollectionPoints(*rewardStage);
    return true;
}

// Each band of the stage shares its coins evenly among its rungs. What the ladder adds up to is what it pays: whole
// coins.
void BasePvPMode::SpreadSoftCurrency(Model::Stage const& rewardStage) {
    double const factor = SoftCurrencyBet() ? SoftCurrencyBet()->BetMultiplier : 1;
    auto const gemBet = HardCurrencyBet();
    int sum = 0;
    int first = 0;
    for (int last = 0; last < std::ssize(ladder); ++last) {
        auto const band = std::ranges::find(rewardStage.RewardTiers, last, &Model::RewardTier::QuestionTierIndex);
        // A rung that ends no band is paid once the loop reaches the end of its band. Rungs above
        // the last band are not touched here.
        if (band == rewardStage.RewardTiers.end()) continue;
        // Without bets and with a full share, 100 coins up to rung 1 and 300 up to rung 4 give 50,
        // 50, 100, 100, 100. The divisor for the second band is 4 + 1 - 2 = 3.
        double const share = SoftCurrencyShare() * (factor * band->SoftCurrency) / (last + 1 - first);
        for (; first <= last; ++first) {
            double const amount = share * (gemBet ? gemBet->GetSoftCurrencyMultiplierForQuestionTier(first + 1) : 1);
            ladder[first].SoftCurrencyAmount = RoundToInt(amount);
            // Sums the rounded amounts: three rungs of 33.33 end at 99, not 100.
            ladder[first].CumulativeSoftCurrencyAmount = sum += ladder[first].SoftCurrencyAmount;
        }
    }
}

void BasePvPMode::SpreadCollectionPoints(Model::Stage const& rewardStage) {
    int const payingRungs = HighestPayingRung(rewardStage, static_cast<int>(ladder.size())) + 1;
    for (auto const& event : collectionEvents) {
        auto const values = event->GetCollectionPointValues(*Stage(), Quizora::User->Level, SoftCurrencyBet().get(),
                                                            HardCurrencyBet().get());
        double sum = 0;
        for (int index = 0; index < payingRungs && index < std::ssize(values); ++index) {
            // Here the exact values are summed and rounded afterwards: 1.4 and 1.4 give 1 point
            // each, but 3 in total.
            sum += values[index];
            ladder[index].CollectionPoints[event->Reference()] = {RoundToInt(values[index]), RoundToInt(sum)};
        }
    }
}

// The opponents of the first two matches miss where the tutorial needs it.
void BasePvPMode::CreateOpponentLosingQuestionIndex() {
    // A reference, so the value chosen for an early match stays in the setup and is used again if
    // questions are reloaded.
    auto& fixed = setup.OverrideAILosingQuestionIndex;
    int const games = PlayerStats::GetUserInstance()->GameCount;
    // The setting counts rungs from 1 and the ladder from 0: 8 becomes 7. A setting of 0 becomes
    // -1 and is raised to 0 below.
    if (!fixed && games <= 1)
        fixed = SettingsStore::GetInt(games == 0 ? Model::Settings::FTUE_AI_TARGET_QUESTION_GAME_ONE
                                                 : Model::Settings::FTUE_AI_TARGET_QUESTION_GAME_TWO) -
                1;
    auto const highest = StageUnlockHelper::GetUserLastUnlockedStage();
    opponentLosingQuestionIndex = fixed ? std::max(*fixed, 0)
                                        : PvpAi::GetNumberOfCorrectAiAnswers(static_cast<int>(ladder.size()), *Stage(),
                                                                             highest ? *highest : *Stage());
}

std::optional<Model::Question> BasePvPMode::GetNewQuestion(int difficulty,
                                                           std::vector<Model::Question> const& toAvoid) const {
    return IModeExtensions::PickAnotherQuestion(*this, difficulty, toAvoid);
}

bool BasePvPMode::IsStreakAtStake() const {
    // The streak may be absent, and outside the versus phase it is not at stake.
    return Streak && phase == PvPModePhase::Versus && Streak->IsStreakAtStake();
}

void BasePvPMode::SetResult(MatchResult outcome) {
    // The first outcome stays; later calls change nothing.
    if (result == MatchResult::None) result = outcome;
}

void BasePvPMode::ChangePhase(PvPModePhase newPhase, int currentIndex) {
    // Set before the event, so that listeners read the new phase. The safe rungs and boxes of a
    // climb are placed only afterwards.
    phase = newPhase;
    // A listener that fails must not cost the player the safe rungs.
    Guard("the phase of a match", [] { EventManager::Trigger(EventKeys::PvPPhaseChange); });
    if (phase == PvPModePhase::Climb) PlaceSafeRungsAndBoxes(currentIndex);
}

int BasePvPMode::GetFirstTierGiftBoxRewardIndex(int opponentLosingIndex) const {
    // Leaves two rungs above it for the other boxes: with the top at 14, a miss at 13 puts the
    // first box on 12.
    return std::min(opponentLosingIndex, LastTierGiftBoxRewardIndex() - 2);
}

int BasePvPMode::GetMiddleTierGiftBoxRewardIndex(int opponentLosingIndex) const {
    int const top = LastTierGiftBoxRewardIndex();
    // About halfway up to the top: a miss at 6 with the top at 14 gives 6 + 9 / 2 = 10 in whole
    // numbers. From 13 on it stays at 13, just below the top.
    return opponentLosingIndex >= top - 1 ? top - 1 : opponentLosingIndex + (top - opponentLosingIndex + 1) / 2;
}

void BasePvPMode::PlaceSafeRungsAndBoxes(int currentIndex) {
    int const top = LastTierGiftBoxRewardIndex();
    // After a lost versus the player keeps the rung he stands on. Otherwise the opponents' miss
    // decides, capped at the top box.
    int const safe = result == MatchResult::VersusLoss ? currentIndex : std::min(top, opponentLosingQuestionIndex);
    ladder[safe].IsSafe = ladder[top].IsSafe = true;

    int const middle = GetMiddleTierGiftBoxRewardIndex(safe);
    int const places[boxesOnLadder]{GetFirstTierGiftBoxRewardIndex(safe), middle, top};
    auto const rewards = setup.RewardTierFactory.GetRewardTiersForClimbPhase();
    // There may be fewer rewards than boxes; the remaining places then get none.
    for (int box = 0; box < boxesOnLadder && box < std::ssize(rewards); ++box)
        ladder[places[box]].RewardTier = rewards[box];
    // With safe just below the top, the middle box is on that same rung, and the next assignment
    // could take its safety away.
    if (safe >= top - 1) return;

    ladder[middle].IsSafe =
        ABTests::IsActive(ABTests::MILESTONE_SILVER_BOX) || VIPBenefitsHelper::EligibleForMilestoneAtSilverBox();
    // Recorded whenever the middle rung is safe and has a reward, whichever of the two conditions
    // made it so.
    if (ladder[middle].IsSafe && ladder[middle].RewardTier)
        vipMilestoneBox = ladder[middle].RewardTier->GiftBoxReference;
}

int BasePvPMode::GetFinalSafeIndex(ActiveQuestion const& question, int lastSafeReached, int lastCorrect) const {
    bool const keepsAll = result == MatchResult::VersusTie || question.Result == QuestionResult::WalkAway;
    // After a tie or a walk-away the last correct rung counts; otherwise the player falls back to
    // the last safe one.
    return keepsAll ? lastCorrect : lastSafeReached;
}

bool BasePvPMode::CanUseExtraLifeLifeline(int usesThisQuestion, int usesThisMatch, bool inSafeZone) const {
    using Model::Settings;
    // In the safe zone neither limit is asked.
    return inSafeZone || IModeExtensions::WithinExtraLifeLimits(usesThisQuestion, Settings::EXTRA_LIVES_PER_QUESTION,
                                                                usesThisMatch, Settings::EXTRA_LIVES_PER_GAME);
}

// Each check can refuse by itself, and the safe zone is asked last. The check for a gift box
// counts only during the climb.
bool BasePvPMode::CanUseJumpQuestionLifeline(Model::User const& user, ActiveQuestion const& question,
                                             bool inSafeZone) const {
    using Model::Settings;
    if (!IModeExtensions::JumpQuestionUnlocked(user)) return false;
    if (SettingsStore::GetBool(Settings::JUMP_QUESTION_HUS_ONLY) && IsBelowHighestStage(*Stage(), user)) return false;
    if (!SettingsStore::GetBool(Settings::JUMP_QUESTION_AVAILABLE_ON_GIFTBOX_LADDER_QUESTION) &&
        phase == PvPModePhase::Climb && question.TierInfo->HasGiftBox())
        return false;
    // The setting counts from 1: with 10, the last question that can be jumped has index 9.
    if (question.Index + 1 > SettingsStore::GetInt(Settings::JUMP_QUESTION_CAMPAIGN_LAST_QUESTION_AVAILABLE))
        return false;
    return !inSafeZone || SettingsStore::GetBool(Settings::JUMP_QUESTION_AVAILABLE_DURING_ON_RAILS_FTUE);
}

std::string BasePvPMode::RewardGiftboxReferenceToDisplayOnMatchmaking() const {
    // The first box the store knew, or an empty reference when there was none.
    return giftBoxes.empty() ? "" : giftBoxes.front()->Reference;
}

std::string BasePvPMode::PlayAgainButtonLabel() const { return Language::Translate("play.big"); }

}
