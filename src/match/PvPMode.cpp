/*
 * Prices a campaign match, sets up its replay and picks its questions. All prices run through the
 * static GetCost, which finds the stake, takes off a replay discount and lets a discount event set
 * the first of the two amounts; the other cost methods feed it this match's stage and bets. A
 * replay is not this object started again: ConstructReplayMode sends a new order through
 * ModeFactory.
 */
#include "match/PvPMode.h"

#include "app/Quizora.h"
#include "core/numbers/MathTools.h"
#include "events/flash/DiscountDaysEventService.h"
#include "lobby/stages/records/Stage.h"
#include "match/ModeFactory.h"
#include "match/bets/HardCurrencyBet.h"
#include "match/questions/FtueChooseCategoriesQuestionPicker.h"
#include "match/questions/PlayerChooseQuestionCategories.h"
#include "match/questions/records/FtueQuestions.h"
#include "match/records/BetScale.h"
#include "match/versus/CampaignStageDecorator.h"
#include "player/PlayerStats.h"

namespace Game {
namespace {

// The soft currency bet wins if both are given.
Model::ItemAmount StakeOf(Model::ItemAmount const& baseCost, Model::BetScale const* softCurrencyBet,
                          HardCurrencyBet const* hardCurrencyBet) {
    if (softCurrencyBet) return {ItemStore::SOFT_CURRENCY, softCurrencyBet->GetCostForCampaignStage()};
    if (hardCurrencyBet) return {ItemStore::HARD_CURRENCY, hardCurrencyBet->HardCurrencyCost};
    return baseCost;
}

// The discount is a fraction, so 0.5 halves the stake. Gems are rounded down, with 0.001 allowed
// for float error: 5 gems at 0.5 make 2.5 and cost 2. Other currencies are rounded to an amount
// that reads well as cash.
Model::ItemAmount WithReplayDiscount(Model::ItemAmount const& stake, float discount) {
    float const exact = static_cast<float>(stake.Amount) * (1 - discount);
    if (stake.ItemReference == ItemStore::HARD_CURRENCY)
        return {stake.ItemReference, MathTools::CorrectFloatingPointImprecisionFloor(exact, 0.001f)};
    auto const amount = MathTools::RoundToCashDisplayFriendlyValue((stake * (1 - discount)).Amount, 2);
    return {stake.ItemReference, Clamped<int>(amount)};
}

}

// The base class has already taken over matchSetup when the decorator is made, so stage and bet
// are read through the accessors and not from the moved argument.
PvPMode::PvPMode(MatchSetup matchSetup)
    : BasePvPMode(std::move(matchSetup))
    , decorator(std::make_unique<CampaignStageDecorator>(Stage(), SoftCurrencyBet())) {}

ModeCost PvPMode::GetCost(Model::ItemAmount const& baseCost, Model::Stage const& stage,
                          Model::BetScale const* softCurrencyBet, ::HardCurrencyBet const* hardCurrencyBet,
                          bool freeGame, bool replayGame, float replayDiscount) {
    if (freeGame) return {};
    auto const stake = StakeOf(baseCost, softCurrencyBet, hardCurrencyBet);
    auto const charged = replayGame ? WithReplayDiscount(stake, replayDiscount) : stake;
    // The service gets the full stake and the replay discount side by side, so the discount is not
    // taken off beforehand. For 100 gems replayed at 0.2 it receives 100 and 0.2, while the second
    // amount is 80, the price without the event.
    if (DiscountDaysEventService::DiscountDaysEventActive(stage))
        return {DiscountDaysEventService::GetDiscountedCostIfApplicable(stake, stage, replayGame ? replayDiscount : 0),
                charged};
    return {charged, charged};
}

// An override changes the price of first matches and replays alike, but a bet still takes its
// place.
Model::ItemAmount PvPMode::BaseCost() const { return Stage()->BaseCost; }

ModeCost PvPMode::Cost() const {
    return GetCost(BaseCost(), *Stage(), SoftCurrencyBet().get(), HardCurrencyBet().get(), FreeGame());
}

ModeCost PvPMode::ReplayCost() const {
    return CostOfReplay(SoftCurrencyBet().get(), HardCurrencyBet().get(), ReplayDiscountPercent());
}

// A match that was free is charged when it is replayed, as the free game flag is passed as false.
ModeCost PvPMode::CostOfReplay(Model::BetScale const* softCurrencyBet, ::HardCurrencyBet const* hardCurrencyBet,
                               float replayDiscount) const {
    return GetCost(BaseCost(), *Stage(), softCurrencyBet, hardCurrencyBet, false, true, replayDiscount);
}

int PvPMode::BaseXpReward() const { return SoftCurrencyBet() ? SoftCurrencyBet()->Xp : Stage()->XpReward; }

// The result can be null, for instance when too few questions are left for a ladder. Neither the
// free game flag nor the mini challenge is carried over.
std::shared_ptr<IMode> PvPMode::ConstructReplayMode(float replayDiscount) const {
    return ModeFactory::Get(*Quizora::User,
                            {.Stage = Stage(),
                             .Source = "replay",
                             .SoftCurrencyBet = SoftCurrencyBet(),
                             .HardCurrencyBet = HardCurrencyBet(),
                             .ReplayGame = true,
                             .ReplayDiscount = replayDiscount},
                            PlayerStats::GetUserInstance()->GameCount);
}

std::vector<Model::Question> PvPMode::PickQuestions(int amount,
                                                    std::optional<CategorySelection> const& selection) const {
    // The selection counts only on this path; FTUE questions take their subjects from the player's
    // stored categories.
    if (!FtueChooseCategoriesQuestionStore::EligibleForFtueQuestions())
        return QuestionPicker(amount, true, true, selection).Pick();
    auto const subjects = Model::PlayerChooseQuestionCategories::Instance()->CategoryReferences();
    return FtueChooseCategoriesQuestionPicker(amount, amount, subjects, true, true).Pick();
}

}
