#include "tools/workshop/SimulatedPlayer.h"

#include "app/Quizora.h"
#include "events/EventService.h"
#include "lobby/goals/GoalPlacementSchedulers.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/goals/PlayerMetaGoal.h"
#include "services/ads/records/AdPlacement.h"
#include "shop/ads/RewardedAdFacade.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/StageUnlocking.h"
#include "match/Match.h"
#include "match/ModeFactory.h"
#include "player/PlayerStats.h"
#include "player/User.h"

#include <cmath>

// The player keeps the price of so many matches before moving up a stage or spending on an expert.
static constexpr int matchesInReserve = 3;

SimulatedPlayer::SimulatedPlayer(float givenKnowledge, int seed)
    : knowledge(givenKnowledge)
    , random(seed) {}

int SimulatedPlayer::Visit(int matches) {
    int played = 0;
    EnterLobby();
    TendBoxes();
    for (; played < matches; ++played) {
        auto const stage = StageToPlay();
        if (!stage || !Play(stage)) break;
        TendBoxes();
    }
    UpgradeExperts();
    return played;
}

StageStore::Row SimulatedPlayer::StageToPlay() const {
    StageStore::Row chosen;
    for (auto const& stage : StageStore::CampaignStages()) {
        auto const price = std::int64_t{stage->BaseCost.Amount} * (chosen ? matchesInReserve : 1);
        if (stage->UnlockLevel > Quizora::User->Level) break;
        if (!Quizora::User->CanAfford(stage->BaseCost.ItemReference, price)) break;
        chosen = stage;
    }
    return chosen;
}

std::shared_ptr<ResultsData> SimulatedPlayer::Play(StageStore::Row const& stage) {
    auto mode = Game::ModeFactory::Get(*Quizora::User, stage, "lobby", PlayerStats::GetUserInstance()->GameCount);
    if (!mode) return nullptr;
    Game::Match match(std::move(mode));
    while (match.NextQuestion()) {
        FaceQuestion(match);
        match.DeclineLifelines();
        match.CompleteQuestion();
    }
    match.TransitionToResults();
    if (OnMatchOver) OnMatchOver(match);
    EnterLobby();
    return match.Results();
}

// The lobby celebrates the stages that have opened, and hands over their gifts.
void SimulatedPlayer::EnterLobby() {
    auto& user = *Quizora::User;
    if (!StageUnlocking::NoteNewStage(user.Level)) return;
    for (auto const& stage : StageStore::CampaignStages())
        if (stage->UnlockLevel <= user.Level) StageUnlocking::GrantUnlockReward(user, *stage);
    CarouselStageViewHelper::UpdateLastUnlockedStageToHUS(user.Level);
}

// Who doesn't know takes the money if a miss would cost some, or else guesses, with a 50:50 if one is at hand.
void SimulatedPlayer::FaceQuestion(Game::Match& match) {
    constexpr double levelsOfDoubt = 2.5;
    auto const& question = match.Question();
    double const odds = 1 / (1 + std::exp((question.Question.Difficulty - double{knowledge}) / levelsOfDoubt));
    if (random.NextDouble() < odds) return void(match.Answer(question.CorrectAnswerIndex()));

    if (match.Logic().QuestionIndexOfLastSafeTierReached() < question.Index - 1 && match.WalkAway()) return;
    if (Quizora::User->ItemCount(ItemStore::POWERUP_FIFTY_FIFTY) > 0)
        match.UsePowerUp({.Powerup = PowerUpStore::Get(ItemStore::POWERUP_FIFTY_FIFTY)});
    while (!match.Answer(random.Next(static_cast<int>(question.Answers.size())))) {
    }
}

void SimulatedPlayer::TendBoxes() {
    using States = Model::GiftBoxCell::GiftBoxCellStates;
    Model::MoneyPot::ClaimNext(*Quizora::User, "lobby");
    GiftBoxCellStore::Cell quickest;
    for (auto const& cell : GiftBoxCellStore::All()) {
        if (cell->GetBoxCellState() == States::Ready) cell->CollectRewards(*Quizora::User, "lobby");
        if (cell->GetBoxCellState() != States::Locked) continue;
        if (!quickest || cell->OpenTime() < quickest->OpenTime()) quickest = cell;
    }
    if (quickest && !GiftBoxCellStore::HasActiveCell()) quickest->StartOpen();
}

void SimulatedPlayer::ClaimRewards() {
    auto& user = *Quizora::User;
    Model::GoalPlacementSchedulerStore::Update(Model::GoalPlacementSchedulerStore::CoreSchedulers());
    for (auto const& goal : PlayerGoalStore::AllActive())
        if (goal->CanClaimReward()) Utilities::PlayerGoalHelper::ClaimGoal(*goal, user);
    PlayerMetaGoalHelper::ClaimActiveMetaGoal(user);

    EventService::PerformSetupForEvents();
    EventService::CheckContentReadinessForEvents();
    EventService::CheckForEventChanges();
    EventService::CallEventSpecificUpdateLogic();
    for (auto const& event : EventService::GetActiveCollectionEvents()) event->ApplyPointsForCycle(user);
}

bool SimulatedPlayer::WatchAdForCoins() {
    using Services::AdService::AdFacades::RewardedAdFacade;
    for (auto const* place : {"lobby", "mini_store"})
        if (auto const placement = AdPlacementStore::Get(place); placement && placement->IsEligible()) {
            RewardedAdFacade::UpdateRelatedData(*placement);
            RewardedAdFacade::GrantAdSoftCurrency(place);
            return true;
        }
    return false;
}

void SimulatedPlayer::UpgradeExperts() {
    auto& user = *Quizora::User;
    auto const& entry = StageUnlockHelper::GetUserLastUnlockedStage()->BaseCost;
    for (auto const& expert : PlayerExpertStore::All())
        if (expert->CanUpgrade(user) && user.CanAfford(entry.ItemReference, 2 * matchesInReserve * entry.Amount))
            expert->Upgrade(user, "experts");
}
