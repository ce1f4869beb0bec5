// Runs one question at a time: it passes taps, the time-out and power-ups to the match, and has the view show what
// came of them. Each kind of mode derives its own.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "engine/frame/Routine.h"
#include "engine/values/Describe.h"
#include "match/Match.h"
#include "match/screens/ISubViewController.h"

class GameModals;
class QuestionView;
struct LifelineUseData;

class QuestionController : public EventListeningBehaviour, public ISubViewController {
public:
    virtual Game::QuestionControllerType Type() const = 0;
    void Initialize(GameModals& modals, std::shared_ptr<Game::Match> ofMatch);

    void Show(std::any const& data) override;
    void Hide() override;
    std::string GetLoggingName() const override { return "question_view"; }

    // `isViaPowerup`: the question was swapped.
    virtual void UpdateForNewQuestion(bool isViaPowerup) = 0;
    void HandlePowerupUsageRequest(Game::PowerupUseRequest const& request);

protected:
    // The lessons of a new question hold its countdown.
    void TriggerTutorial();
    // For the end of a tutorial step, by which time the question may be decided.
    Callback ResumeTimerAction();

    Ref<QuestionView> view;
    std::shared_ptr<Game::Match> match;

private:
    friend struct Describe<QuestionController>;

    void ListenToQuestion();
    void OnQuestionClick(Model::Answer const& answer);
    void OnTimeOut();
    void OnWalkAway();
    void CloseQuestion();
    Routine RevealAnswer();
    std::string_view SoundOfAnswer() const;

    void ShowTryAgainLifelineModalOrResult();
    void UseExtraLifeLifeline(LifelineUseData const& data);
    void UseLifeline(LifelineUseData const& data);
    void OnCloseTryAgainLifelineModalAfterUse();
    bool TutorialExplainsRetry();
    void ShowQuestionResult();

    void ShowUseExpertModal();
    void UseExpert(Game::PowerUps::ExpertResponse const& response);
    void ShowPowerupEffect(Game::PowerUpOutcome const& outcome);
    void OnQuestionPowerupUsed(Game::PowerUpOutcome const& outcome);
    void StopNudgeInProgressPowerUps();

    Ref<GameModals> gameModals;
};

template <> struct Describe<QuestionController> {
    static constexpr FieldList fields{Member<&QuestionController::view>};
};
