// Spreads the questions of a match over the fifteen levels. Scaled, it drops the hardest levels for a player who
// seldom comes far, and the easiest for one who does.
#pragma once
#include "match/questions/records/Question.h"

class QuestionsDifficultiesCalculator {
public:
    // How many questions each level gets; place 0 stays empty.
    using Quotas = std::array<int, Model::Question::MAX_DIFFICULTY + 1>;

    QuestionsDifficultiesCalculator(int questions, bool scale);
    Quotas GetQuestionsAtDifficulty() const;

private:
    void ScaleQuestionDifficulties();
    int UnscaledLevel(int index) const;
    int ScaledLevel(int index) const;

    int totalQuestions;
    bool scaleDifficulty;
    int scaledMinDifficulty = Model::Question::MIN_DIFFICULTY;
    int scaledMaxDifficulty = Model::Question::MAX_DIFFICULTY;
};
