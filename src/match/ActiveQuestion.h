// The rung that is being played: its answers as they are shown, what power-ups did to them, and how it ended. One
// object serves a whole match and moves from rung to rung.
#pragma once
#include "match/QuestionTierInfo.h"

namespace Model {
struct PowerUp;
}

namespace Game {

enum class QuestionResult : std::int32_t { None, TimeOut, Correct, Incorrect, WalkAway };

class ActiveQuestion {
public:
    QuestionResult Result = QuestionResult::None;
    int Index = 0;
    Model::QuestionTierInfo const* TierInfo = nullptr; // in the ladder itself, so it shows what becomes of the rung
    std::vector<Model::Answer> Answers;
    std::vector<int> DisabledAnswers; // places in Answers
    Model::Question Question;         // the rung's own, unless it was swapped
    std::optional<Model::Answer> SelectedAnswer;

    void SetTier(int index, Model::QuestionTierInfo const& tier);
    // Shuffles the answers, and raises QuestionChanged on the bus.
    void SetQuestion(Model::Question question);

    void SetAnswer(Model::Answer const& answer);
    void TimeOut() { Result = QuestionResult::TimeOut; }
    void WalkAway() { Result = QuestionResult::WalkAway; }

    // False for one that is disabled already.
    bool AddDisabledAnswer(int place);
    // Those that were not disabled before.
    std::vector<int> AddDisabledAnswers(std::vector<int> const& places);
    bool IsDisabled(int place) const;

    // The wrong answers that can still be chosen.
    std::vector<int> GetWrongAnswerQuestionIndices() const;
    // -1 and none for a question without one.
    int CorrectAnswerIndex() const;
    std::optional<Model::Answer> CorrectAnswer() const;
    bool ResultCorrect() const { return Result == QuestionResult::Correct; }
    // On the first rungs of a player's first two matches, a second try is free.
    bool InSafeZone() const;
};

}
