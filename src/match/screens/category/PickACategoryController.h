// Between matchmaking and the ladder, lets the player choose the subject of the first questions. It charges for the
// choice, and ends by raising CategorySelectionComplete.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "match/screens/ISubViewController.h"
#include "match/screens/category/PickACategoryView.h"

class PickACategoryController : public EventListeningBehaviour, public ISubViewController {
public:
    void Initialize(PickACategoryFeatureLogic const& itsLogic, Game::IDecorator const& decorator, int totalQuestions);
    void BeginPickCategoryFlow();

    void Show(std::any const& data) override;
    void Hide() override { view->Hide(); }
    std::string GetLoggingName() const override { return "pick_a_category"; }

private:
    friend struct Describe<PickACategoryController>;
    void OnSubjectButtonTapped(Ref<View::PickACategorySubjectButton> const& button);
    void OnRerollButtonTapped();
    void OnStartMatchButtonTapped();
    void TakeRoll(PickACategoryFeatureLogic::PickACategoryData roll);

    Ref<View::PickACategoryView> view;

    std::optional<PickACategoryFeatureLogic> logic;
    std::optional<PickACategoryFeatureLogic::PickACategoryData> currentData; // none before the roll and after the start
    Ref<View::PickACategorySubjectButton> currentlySelectedSubject;
    int totalNumQuestionsInMatch = 0;
};
