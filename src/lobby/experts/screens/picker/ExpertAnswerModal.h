// What the expert who was asked has to say: the right answer, one or two wrong ones, or an apology. The clock of the
// question runs on beside him.
#pragma once
#include "engine/graphics/Image.h"
#include "match/powerups/PowerUpUse.h"
#include "match/questions/records/Question.h"
#include "match/screens/question/QuestionTimer.h"
#include "ui/dialogs/GenericModal.h"

class ExpertMenuItem;
class QuestionTimeLeft;

class ExpertAnswerModal : public GenericModal {
public:
    struct Data {
        std::shared_ptr<Model::PlayerExpert> Expert;
        std::vector<int> Weights; // the places of the answers that he speaks of
        Game::PowerUps::ExpertResponseType ExpertResponseType{};
        std::vector<Model::Answer> Answers; // all that the question offers
        Ref<QuestionTimer const> Timer;
    };

    void Initialize(Data const& data);

private:
    friend struct Describe<ExpertAnswerModal>;

    void Say(std::string_view textKey, Data const& data, Color const& color);

    Ref<Text> expertNameText;
    Ref<Text> bodyText;
    Ref<ExpertMenuItem> card;
    Ref<QuestionTimeLeft> clock;
    std::vector<Ref<SceneObject>> answers; // the place of each that he speaks of
    std::vector<Ref<Text>> letters;        // each stands on a disc, its parent
    std::vector<Ref<Text>> answerTexts;
    Color correctOptionColor;
    Color incorrectOptionColor;
};
