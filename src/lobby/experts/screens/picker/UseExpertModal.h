// The lifeline "ask an expert": all the player's experts, the best for this question first.
#pragma once
#include "match/ActiveQuestion.h"
#include "match/screens/question/QuestionTimer.h"
#include "ui/dialogs/GenericModal.h"

class QuestionTimeLeft;
class ScrollList;
namespace Model {
struct PlayerExpert;
}

struct ExpertWithExpertiseData {
    ExpertWithExpertiseData(std::shared_ptr<Model::PlayerExpert> expert, Model::Question const& question);

    // Those who are ready, then those who surely know, then by their stars.
    bool ComesBefore(ExpertWithExpertiseData const& other) const;

    std::shared_ptr<Model::PlayerExpert> PlayerExpert;
    int StatForSubject = 0;
    bool Guaranteed = false;
    bool Ready = false; // when the list was made: the clock must not move during a sort
};

class UseExpertModal : public GenericModal {
public:
    struct Data {
        Data(std::vector<std::shared_ptr<Model::PlayerExpert>> const& experts, Game::ActiveQuestion question,
             int totalQuestions, std::string stageReference, Ref<QuestionTimer const> timer = {});

        std::vector<ExpertWithExpertiseData> Experts;
        Model::Question::SubjectType Subject;
        Game::ActiveQuestion ActiveQuestion;
        int TotalQuestions;
        std::string StageReference;
        Ref<QuestionTimer const> Timer;
    };

    void Initialize(Data const& shown);
    // Makes the rows ahead of time.
    void PerformOnetimeSetupLogic(std::vector<std::shared_ptr<Model::PlayerExpert>> const& playerExperts);

protected:
    void BeforeShow() override;

private:
    friend struct Describe<UseExpertModal>;

    void LoadExpertsOverNextCoupleFrames();
    void RefreshUseExpertModalItem(int start, int end);

    Ref<ScrollList> scrollList;
    Ref<SceneObject> frame;
    Ref<Text> subjectText;
    Ref<QuestionTimeLeft> clock;
    std::optional<Data> data;
    int filled = 0; // rows that show this question
    bool firstTimeShown = false;
};
