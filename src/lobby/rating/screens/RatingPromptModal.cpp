/*
 * Runs the rating dialog as a small state machine. Initialize stores the caller's data and enters
 * the first page; EnterState reports the page, fills it through ShowPage and gives its buttons
 * their actions. An answer on the filter page leads to a second page, while the other ways out go
 * through Close, which reports the answer, dismisses the dialog and runs a continuation. The
 * shared state field tells Close which page to report and tells a delayed page change whether it
 * is still wanted.
 */
#include "lobby/rating/screens/RatingPromptModal.h"

#include "core/web/BrowserPage.h"
#include "data/settings/SettingsStore.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/rating/RatingPromptRuleSet.h"
#include "lobby/rating/RatingPromptTracker.h"
#include "lobby/rating/RatingReports.h"
#include "lobby/support/SupportModalData.h"
#include "ui/ScreenKit.h"

template <> struct Describe<RatingPromptModal> {
    using Base = GenericModal;
    using Modal = RatingPromptModal;
    static constexpr std::string_view name = "RatingPromptModal";
    // A member pointer works only for fields named here, so a new scene reference or colour has to
    // be added by hand.
    static constexpr FieldList fields{
        Member<&Modal::closeButton>,  Member<&Modal::primaryButton>,        Member<&Modal::secondaryButton>,
        Member<&Modal::pageAnimator>, Member<&Modal::defaultRateUsGraphic>, Member<&Modal::standaloneRateUsTitle>,
        Member<&Modal::starsGraphic>, Member<&Modal::leaveFeedbackGraphic>, Member<&Modal::line1>,
        Member<&Modal::line2>,        Member<&Modal::primaryColor>,         Member<&Modal::emphasisColor>,
    };
};
// Has to stay below the specialisation of Describe, which must be declared before anything
// instantiates it.
template struct Registered<RatingPromptModal>;

namespace {
// Replaces the label and action that the button had on the page before. Call it after ShowPage,
// which hides the secondary button again.
void OfferAnswer(JButton& button, std::string const& labelKey, Callback action) {
    button.SetActive(true);
    button.SetLabel(TranslationStore::GetText(labelKey));
    button.SetAction(std::move(action));
}
}

// Resets counted and state, so a dialog that is initialised again counts as a new appearance. With
// state at None, TransitionToState enters the first page at once, without the exit animation.
void RatingPromptModal::Initialize(Data const& data) {
    onCloseComplete = data.OnClose;
    trigger = data.Trigger;
    counted = false;
    state = State::None;
    SetCloseAndBackButtonAction([this] { Close(ButtonAction::Cancel, onCloseComplete); });
    TransitionToState(data.InitialState);
}

// Coming back from below another dialog is not another appearance.
void RatingPromptModal::OnShowComplete() {
    if (!std::exchange(counted, true)) RatingPromptTracker::IncrementRatingPromptAppearanceCount();
}

// Only leaving the filter page is animated. The new state is set at once, but its page is filled
// 0.15 seconds later, between the Exit and Enter triggers. Both buttons are hidden meanwhile, so
// the filter can't be answered twice. If the dialog is closed during the wait, state is None, no
// longer equals newState, and the page is never entered or reported.
void RatingPromptModal::TransitionToState(State newState) {
    if (std::exchange(state, newState) != State::RatingFilter) return EnterState();
    primaryButton->SetActive(false);
    secondaryButton->SetActive(false);
    pageAnimator->SetTrigger("Exit");
    AfterAWhile(0.15f, [this, newState] {
        if (state != newState) return;
        EnterState();
        pageAnimator->SetTrigger("Enter");
    });
}

void RatingPromptModal::EnterState() {
    // The dismiss buttons count as Deny, unlike the close and back buttons, which report Cancel.
    auto const later = [this] { Close(ButtonAction::Deny, onCloseComplete); };
    switch (state) {
    case State::StandaloneRateUs:
        QuizoraLogger::RateUsPromptAppear(trigger);
        ShowPage("rating_prompt.standalone_rate_us", *starsGraphic);
        OfferAnswer(*primaryButton, "rating_prompt.standalone_rate_us.action_button", [this] { RateUs(); });
        break;
    case State::RatingFilter:
        QuizoraLogger::ReviewScreeningPromptAppear(trigger);
        ShowPage("rating_prompt.rating_filter", *defaultRateUsGraphic);
        OfferAnswer(*primaryButton, "rating_prompt.rating_filter.yes_button",
                    [this] { AnswerFilter(ButtonAction::Accept); });
        OfferAnswer(*secondaryButton, "rating_prompt.rating_filter.no_button",
                    [this] { AnswerFilter(ButtonAction::Deny); });
        break;
    case State::AfterFilterRateUs:
        QuizoraLogger::RateUsPromptAppear(trigger);
        ShowPage("rating_prompt.rating_filter.rate_us", *starsGraphic);
        OfferAnswer(*primaryButton, "rating_prompt.rating_filter.rate_us.action_button", [this] { RateUs(); });
        OfferAnswer(*secondaryButton, "rating_prompt.rating_filter.rate_us.dismiss_button", later);
        break;
    case State::AfterFilterLeaveFeedback:
        QuizoraLogger::ReviewFeedbackPromptAppear(trigger);
        ShowPage("rating_prompt.rating_filter.feedback", *leaveFeedbackGraphic);
        OfferAnswer(*primaryButton, "rating_prompt.rating_filter.feedback.action_button", [this] { LeaveFeedback(); });
        OfferAnswer(*secondaryButton, "rating_prompt.rating_filter.feedback.dismiss_button", later);
        break;
    case State::None: break;
    }
}

// Brings the shared widgets into a known condition for the current state, so state must be set
// before the call. The secondary button starts hidden because the standalone page offers only one
// answer. The key prefix rating_prompt.rating_filter gives
// rating_prompt.rating_filter.description.line1 for the first line.
void RatingPromptModal::ShowPage(std::string const& keyPrefix, SceneObject& graphic) {
    bool const standalone = state == State::StandaloneRateUs;
    for (auto const& other : {defaultRateUsGraphic, starsGraphic, leaveFeedbackGraphic})
        other->SetActive(other.Get() == &graphic);
    standaloneRateUsTitle->SetActive(standalone);
    // The filter page shows no close button, though the back action set in Initialize still
    // applies there.
    closeButton->SetActive(state != State::RatingFilter);
    secondaryButton->SetActive(false);
    line1->SetText(TranslationStore::GetText(keyPrefix + ".description.line1"));
    line1->SetTint(standalone ? emphasisColor : primaryColor);
    line2->SetText(TranslationStore::GetText(keyPrefix + ".description.line2"));
}

// Reports the click itself, because the dialog stays open and Close will later report only the
// page that is current then.
void RatingPromptModal::AnswerFilter(ButtonAction answer) {
    QuizoraLogger::ReviewScreeningPromptButtonClick(trigger, answer);
    TransitionToState(answer == ButtonAction::Accept ? State::AfterFilterRateUs : State::AfterFilterLeaveFeedback);
}

// Taking the state and leaving None makes a second call return at once, so one closing gives one
// report and one continuation. The state has to be read before it is cleared, as it decides which
// event is sent.
void RatingPromptModal::Close(ButtonAction answer, Callback continuation) {
    switch (std::exchange(state, State::None)) {
    case State::StandaloneRateUs:
    case State::AfterFilterRateUs: QuizoraLogger::RateUsPromptButtonClick(trigger, answer); break;
    case State::RatingFilter: QuizoraLogger::ReviewScreeningPromptButtonClick(trigger, answer); break;
    case State::AfterFilterLeaveFeedback: QuizoraLogger::ReviewFeedbackPromptButtonClick(trigger, answer); break;
    case State::None: return;
    }
    Dismiss();
    SafeInvoke(std::move(continuation));
}

// The achievement is marked on the tap itself; nothing here learns whether a rating was really
// given.
void RatingPromptModal::RateUs() {
    Close(ButtonAction::Accept, onCloseComplete);
    OpenBrowserPage(SettingsStore::GetString(Model::Settings::RATING_PROMPT_ANDROID_URL).value_or(""));
    PlayerAchievementStore::MarkComplete(Utilities::RatingPrompt::ALREADY_RATED);
}

// Whoever waits for this dialog goes on once the form is closed.
void RatingPromptModal::LeaveFeedback() {
    // The caller's callback travels with the form, and Close gets the opening of the form as its
    // continuation instead. Passing onCloseComplete to Close as well would let the caller go on
    // while the form is still open.
    auto const form = std::make_shared<SupportModalData>(
        SupportModalData{true, onCloseComplete, Utilities::SupportPlatformHelper::HelpCategories::CategoryFeedback});
    Close(ButtonAction::Accept, EventManager::Action(EventKeys::ContactSupport, form));
}
