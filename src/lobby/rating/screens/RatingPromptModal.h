// Asks the player to rate the game: straight away, or only after he has said that he likes it. Who doesn't is offered
// to write to us instead.
#pragma once
#include "lobby/rating/RatingPromptTrigger.h"
#include "ui/dialogs/GenericModal.h"

// Pass the result of Data::Get to Initialize, which shows the first page. The appearance is
// counted separately, in OnShowComplete.
class RatingPromptModal : public GenericModal {
public:
    using RatingPromptTrigger = Utilities::RatingPrompt::RatingPromptTrigger;
    using ButtonAction = Utilities::RatingPrompt::ButtonAction;
    // None stands for no page: before the first one and after closing. The two AfterFilter states
    // are reached from RatingFilter, by yes and by no.
    enum class State { None, StandaloneRateUs, RatingFilter, AfterFilterRateUs, AfterFilterLeaveFeedback };

    struct Data {
        RatingPromptTrigger Trigger;
        State InitialState = State::StandaloneRateUs;
        Callback OnClose;

        // With the filter the dialog starts at RatingFilter, otherwise at StandaloneRateUs.
        static Data Get(RatingPromptTrigger trigger, bool useRatingFilter, Callback onClose) {
            return {trigger, useRatingFilter ? State::RatingFilter : State::StandaloneRateUs, std::move(onClose)};
        }
    };

    void Initialize(Data const& data);

protected:
    void OnShowComplete() override;

private:
    friend struct Describe<RatingPromptModal>;

    void TransitionToState(State newState);
    void EnterState();
    void ShowPage(std::string const& keyPrefix, SceneObject& graphic);
    void AnswerFilter(ButtonAction answer);
    // Does nothing once the dialog is closed. The continuation is a parameter because
    // LeaveFeedback puts the support form in the place of onCloseComplete.
    void Close(ButtonAction answer, Callback continuation);
    void RateUs();
    void LeaveFeedback();

    Ref<JButton> closeButton;
    Ref<JButton> primaryButton;
    Ref<JButton> secondaryButton;
    Ref<::Animator> pageAnimator;
    Ref<SceneObject> defaultRateUsGraphic;
    Ref<SceneObject> standaloneRateUsTitle;
    Ref<SceneObject> starsGraphic;
    Ref<SceneObject> leaveFeedbackGraphic;
    Ref<Text> line1;
    Ref<Text> line2;
    Color primaryColor;
    Color emphasisColor;

    RatingPromptTrigger trigger;
    // Set before a page is filled, since ShowPage and EnterState read it.
    State state = State::None;
    Callback onCloseComplete;
    // Keeps a repeated OnShowComplete from counting the same showing twice; Initialize clears it.
    bool counted = false;
};
