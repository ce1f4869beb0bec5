// How the crowd has voted: one bar for each answer, the highest in its own colour.
#pragma once
#include "engine/values/Color.h"
#include "match/questions/records/Question.h"
#include "ui/dialogs/GenericModal.h"

class QuestionTimeLeft;
class QuestionTimer;

class AskCrowdModal : public GenericModal {
public:
    // One share from 0 to 1 for each answer.
    void Initialize(std::vector<float> const& shares, std::vector<Model::Answer> const& answers,
                    Ref<QuestionTimer const> const& timer);

private:
    friend struct Describe<AskCrowdModal>;

    void ShowShare(std::size_t place, float share);

    Color barColor;
    Color barColorMax;
    std::vector<Ref<SceneObject>> columns;
    std::vector<Ref<Image>> barImages;
    std::vector<Ref<Text>> percentageText;
    std::vector<Ref<Text>> answerTexts;
    Ref<QuestionTimeLeft> clock;
};
