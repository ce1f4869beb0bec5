/*
 * Walks a match up its ladder one question at a time, and works out from the active index and
 * result how far the player has come and whether the match is over. The ladder is the mode's
 * unless the constructor received one. A right answer must stand in ActiveQuestion before
 * NextQuestion moves on.
 */
#include "match/Logic.h"

#include "engine/frame/Guard.h"
#include "match/IMode.h"

namespace Game {

Logic::Logic(IMode& itsMode, std::optional<Ladder> ownLadder)
    : mode(itsMode)
    , overrideTierInfos(std::move(ownLadder)) {
    if (TierInfos().empty()) throw InvalidArgument("A match needs at least one question");
    MoveTo(0);
}

Logic::Ladder const& Logic::TierInfos() const { return overrideTierInfos ? *overrideTierInfos : mode.TierInfos(); }

void Logic::MoveTo(int index) { ActiveQuestion.SetTier(index, TierInfos().at(index)); }

void Logic::NextQuestion() {
    if (HasNextQuestion()) MoveTo(ActiveQuestion.Index + 1);
}

bool Logic::HasNextQuestion() const {
    return ActiveQuestion.ResultCorrect() && ActiveQuestion.Index + 1 < std::ssize(TierInfos());
}

// A miss ends the match, and so does a right answer on the top rung.
bool Logic::GameOver() const { return ActiveQuestion.Result != QuestionResult::None && !HasNextQuestion(); }

void Logic::RefreshActiveQuestion() { MoveTo(ActiveQuestion.Index); }

int Logic::LastCorrectlyAnsweredQuestionIndex() const {
    // Rungs are climbed in order, so the one below the active rung was answered correctly. Without
    // a right answer on rung 0 this gives -1.
    return ActiveQuestion.ResultCorrect() ? ActiveQuestion.Index : ActiveQuestion.Index - 1;
}

int Logic::QuestionIndexOfLastSafeTierReached() const {
    // With safe rungs 4 and 9, a miss on rung 7 starts the search at 6 and ends at 4. It runs down
    // to -1 when no safe rung was reached.
    int index = LastCorrectlyAnsweredQuestionIndex();
    while (index >= 0 && !TierInfos()[index].IsSafe) --index;
    return index;
}

int Logic::MilestoneIndexOfLastSafeTierReached() const {
    int const index = QuestionIndexOfLastSafeTierReached();
    return index < 0 ? -1 : TierInfos()[index].GetMilestoneIndex(TierInfos());
}

int Logic::GetFinalSafeIndex() const {
    return mode.GetFinalSafeIndex(ActiveQuestion, QuestionIndexOfLastSafeTierReached(),
                                  LastCorrectlyAnsweredQuestionIndex());
}

Model::QuestionTierInfo& Logic::LastCompletedTierInfo() {
    return (overrideTierInfos ? *overrideTierInfos : mode.TierInfos()).at(ActiveQuestion.Index);
}

// Counts boxes from the top rung down, and gives null when there are fewer than two. The pointer
// leads into the ladder itself, so it must not be kept while the ladder is rebuilt.
Model::QuestionTierInfo const* Logic::FindQuestionTierWithSecondHighestGiftBoxReward() const {
    int boxes = 0;
    for (auto rung = TierInfos().rbegin(); rung != TierInfos().rend(); ++rung)
        if (rung->HasGiftBox() && ++boxes == 2) return &*rung;
    return nullptr;
}

void Logic::AddSubscribers(LogicSubscribers const& more) {
    subscribers.insert(subscribers.end(), more.begin(), more.end());
}

void Logic::Notify(std::function<void(ILogicSubscriber&)> const& action) const {
    // A hook must not call AddSubscribers from here, since growing the vector would invalidate
    // this loop.
    for (auto const& subscriber : subscribers) Guard("a hook of the match", [&] { action(*subscriber); });
}

}
