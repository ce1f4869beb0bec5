/*
 * Makes the choices of a player and carries them out on the game's own user and stores. Visit
 * collects what is due, then picks a stage and plays it, match after match, and upgrades experts
 * at the end. PlayThrough drives a match from question to question, with FaceQuestion deciding
 * between answer, walking away and guess. Chance comes from the one seeded generator, so an added
 * or dropped draw changes all that follow.
 */
#include "tools/workshop/SimulatedPlayer.h"

#include "app/Quizora.h"
#include "events/EventService.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "events/streaks/firststeps/EarlyEngagementEvents.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/StageUnlocking.h"
#include "match/Match.h"
#include "match/ModeFactory.h"
#include "player/PlayerStats.h"
#include "player/User.h"

#include <cmath>

SimulatedPlayer::SimulatedPlayer(float givenKnowledge, int seed)
    : random(seed)
    , knowledge(givenKnowledge) {}

int SimulatedPlayer::Visit(int matches) {
    int played = 0;
    CelebrateNewStages();
    TendBoxes();
    for (auto const& event : EventService::GetActiveDynamicEvents())
        EarlyEngagementEvents::GrantTierRewards(*event, *Quizora::User);
    for (; played < matches; ++played) {
        // Chosen anew for each match, since coins and level have changed. A match that can't be
        // made ends the visit as well.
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
        // The first stage needs the price of one match, a later one that of three: at 500 coins to
        // enter, the player must own 1500.
        auto const price = std::int64_t{stage->BaseCost.Amount} * (chosen ? matchesInReserve : 1);
        // The search ends at the first stage that is closed or too dear, so it relies on the
        // stages being listed from the lowest up.
        if (stage->UnlockLevel > Quizora::User->Level) break;
        if (!Quizora::User->CanAfford(stage->BaseCost.ItemReference, price)) break;
        chosen = stage;
    }
    return chosen;
}

std::shared_ptr<ResultsData> SimulatedPlayer::Play(StageStore::Row const& stage,
                                                   std::shared_ptr<HardCurrencyBet const> const& bet) {
    auto mode = Game::ModeFactory::Get(*Quizora::User, {.Stage = stage, .Source = "lobby", .HardCurrencyBet = bet},
                                       PlayerStats::GetUserInstance()->GameCount);
    return mode ? PlayThrough(std::move(mode)) : nullptr;
}

std::shared_ptr<ResultsData> SimulatedPlayer::PlayThrough(std::shared_ptr<Game::IMode> mode) {
    Game::Match match(std::move(mode));
    while (match.NextQuestion()) {
        FaceQuestion(match);
        // Noted only after the question was faced; before that, Knows would find it and the player
        // would never miss.
        if (RemembersAnswers) remembered.insert(match.Question().Question.Reference);
        match.DeclineLifelines();
        match.CompleteQuestion();
    }
    match.TransitionToResults();
    if (OnMatchOver) OnMatchOver(match);
    // Comes after OnMatchOver, so that a watcher who compares balances does not find the gifts of
    // a new stage among the winnings.
    CelebrateNewStages();
    return match.Results();
}

// The lobby celebrates the stages that have opened, and hands over their gifts.
void SimulatedPlayer::CelebrateNewStages() {
    auto& user = *Quizora::User;
    if (!StageUnlocking::NoteNewStage(user.Level)) return;
    // Goes through all open stages, not just the newest, so that a leap over several leaves none
    // out.
    for (auto const& stage : StageStore::CampaignStages())
        if (stage->UnlockLevel <= user.Level) StageUnlocking::GrantUnlockReward(user, *stage);
    CarouselStageViewHelper::UpdateLastUnlockedStageToHUS(user.Level);
}

// Who doesn't know takes the money if a miss would cost some, or else guesses, with a 50:50 if one is at hand.
void SimulatedPlayer::FaceQuestion(Game::Match& match) {
    if (Knows(match)) return void(match.Answer(match.Question().CorrectAnswerIndex()));
    // If walking away is refused, he goes on to guess.
    if (MissCostsMoney(match) && match.WalkAway()) return;
    if (Quizora::User->ItemCount(ItemStore::POWERUP_FIFTY_FIFTY) > 0)
        match.UsePowerUp({.Powerup = PowerUpStore::Get(ItemStore::POWERUP_FIFTY_FIFTY)});
    Guess(match);
}

bool SimulatedPlayer::Knows(Game::Match const& match) {
    if (remembered.contains(match.Question().Question.Reference)) return true;
    constexpr double levelsOfDoubt = 2.5;
    double const harderBy = match.Question().Question.Difficulty - double{knowledge};
    // A logistic curve: with knowledge 9, a question of difficulty 9 is known in 50% of cases, one
    // of 14 in about 12%, and one of 4 in about 88%.
    return random.NextDouble() < 1 / (1 + std::exp(harderBy / levelsOfDoubt));
}

bool SimulatedPlayer::MissCostsMoney(Game::Match const& match) {
    // At question index 5, a safe tier at index 4 means nothing to lose, while one at 3 puts money
    // at risk.
    return match.Logic().QuestionIndexOfLastSafeTierReached() < match.Question().Index - 1;
}

// An answer that is ruled out is refused, and another one drawn.
void SimulatedPlayer::Guess(Game::Match& match) {
    // The condition does all the work. The loop ends only when an answer is accepted, so at least
    // one must be left that is not ruled out.
    while (!match.Answer(random.Next(static_cast<int>(match.Question().Answers.size())))) {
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
    // Asked after the pass, when ready boxes have been collected. At most one box is started per
    // call, and of equally quick ones the first found.
    if (quickest && !GiftBoxCellStore::HasActiveCell()) quickest->StartOpen();
}

void SimulatedPlayer::UpgradeExperts() {
    auto& user = *Quizora::User;
    auto const& entry = StageUnlockHelper::GetUserLastUnlockedStage()->BaseCost;
    // At an entry price of 500 the player must hold 3000 coins before the upgrade is paid. This is
    // tested again for each expert, so spending on one can rule out the next.
    for (auto const& expert : PlayerExpertStore::All())
        if (expert->CanUpgrade(user) && user.CanAfford(entry.ItemReference, 2 * matchesInReserve * entry.Amount))
            expert->Upgrade(user, "experts");
}
