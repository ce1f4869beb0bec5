/*
 * Draws the current question of a match and whatever happens to it, reading the match anew at each
 * step instead of keeping a copy of the question. Initialize has to come first, as it stores the
 * match and prepares the buttons, answers and avatars. UpdateForNewQuestion then fills the screen
 * and starts the timer, and ShowResult stops it and marks the answers. Whether a control can be
 * used is decided twice: RefreshControls sets it one by one from the match's state, while the
 * shared canvas group blocks them together during a report or a swap. Answers are addressed by
 * place, the same index in the widgets as in the question.
 */
#include "match/screens/question/QuestionView.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "events/screens/points/CyclingEventPointsDisplay.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "lobby/experts/records/Expert.h"
#include "lobby/goals/challenges/screens/MiniChallengeProgressWidget.h"
#include "match/MatchReports.h"
#include "match/questions/SubjectNames.h"
#include "match/screens/MatchBackdrop.h"
#include "match/screens/PointsAtStake.h"
#include "match/screens/dialogs/ReportQuestionModal.h"
#include "match/screens/question/Answer.h"
#include "match/screens/question/NextMajorMilestoneWidget.h"
#include "match/screens/question/PowerUpButton.h"
#include "match/screens/question/QuestionTimer.h"
#include "match/screens/question/WalkAwayButton.h"
#include "match/versus/GameOpponentData.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/sound/SoundManager.h"
#include "ui/texts/LocalizedText.h"
#include "ui/tween/TweenAnimator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<QuestionView> {
    static constexpr std::string_view name = "QuestionView";
    static constexpr FieldList fields{
        Member<&QuestionView::miniChallengeWidget>,
        Field{"subjectSprites", &QuestionView::subjectSpriteDictionary},
        Member<&QuestionView::backdrop>,
        Member<&QuestionView::tweenAnimator>,
        Member<&QuestionView::controls>,
        Member<&QuestionView::timer>,
        Member<&QuestionView::categoryImage>,
        Member<&QuestionView::categoryText>,
        Member<&QuestionView::questionText>,
        Member<&QuestionView::rewardInfoSection>,
        Member<&QuestionView::cashText>,
        Member<&QuestionView::softCurrencyRewardText>,
        Field{"eventPoints", &QuestionView::cyclingEventPointsDisplay},
        Member<&QuestionView::questionNoText>,
        Member<&QuestionView::currentAndTotalQuestionText>,
        Member<&QuestionView::playerAvatar>,
        Member<&QuestionView::opponentAvatar>,
        Field{"walkAwayButton", &QuestionView::topWalkAwayButton},
        Member<&QuestionView::reportButton>,
        Member<&QuestionView::powerUpButtons>,
        Member<&QuestionView::answers>,
        Field{"nextMajorMilestone", &QuestionView::nextMajorMilestoneWidget},
    };
};
template struct Registered<QuestionView>;

// The answers of a swapped question flip one after the other.
static float FlipDelay(std::size_t place) { return 0.3f + 0.1f * static_cast<float>(place); }

// Setting up.

void QuestionView::Initialize(std::shared_ptr<Game::Match const> ofMatch, ReportAction showReportModal) {
    // Stored before anything else, since the setup steps below read the match from this member.
    match = std::move(ofMatch);
    backdrop->Show(match->Mode().Decorator());
    SetUpPowerUpButtons();
    for (auto const& answer : answers) answer->Initialize(*tweenAnimator);
    SetupReportButton(std::move(showReportModal));
    SetUpAvatars();
}

// The ladder has the same backdrop; only what stands on it changes.
void QuestionView::Show() {
    // Tested before the object is activated, so the controls fade in only when the view was
    // hidden; showing it again while it is visible does not flicker.
    if (!IsDisplayed()) TweenHelper::Alpha(*controls, 1, 0, 0.18f);
    Owner().SetActive(true);
}

void QuestionView::SetUpPowerUpButtons() {
    // Buttons with equal UIOrder keep the order they had. The loop then makes each one the last
    // sibling in turn, which leaves the scene in the same order as the list.
    std::ranges::stable_sort(powerUpButtons, {}, [](auto const& button) { return button->PowerUp()->UIOrder; });
    for (auto const& button : powerUpButtons) {
        button->Initialize(*Quizora::User, match->Tracker());
        button->Owner().SetAsLastSibling();
    }
}

// Who doesn't see the ladder sees both players here.
void QuestionView::SetUpAvatars() {
    bool const streamlined = match->Mode().StreamlinedMoneyLadderEnabled();
    // Null both for a mode that shows the ladder and for one without an opponent; either way the
    // opponent's avatar stays hidden.
    auto const opponent = streamlined ? match->Mode().OpponentData() : nullptr;
    playerAvatar->Owner().SetActive(streamlined);
    opponentAvatar->Owner().SetActive(opponent != nullptr);
    if (streamlined) playerAvatar->InitializeForLocalUser(false);
    if (opponent) opponent->SetUpAvatarDisplay(*opponentAvatar, false, false, false);
}

void QuestionView::SetupReportButton(ReportAction showReportModal) {
    if (!SettingsStore::GetBool(Model::Settings::COMMUNITY_REPORT_BUTTON_ENABLE_BUTTON)) return;
    // Collected once, at setup: the button's action keeps its own copy, so every tap opens the
    // dialog with the same reasons and callbacks.
    ReportQuestionModalData const data{
        .ReportReasons = CommunityReportButtonOptionsStore::GetAllEnabledOptions(),
        .SendReport = [this](std::string const& pressed,
                             auto const& reason) { LogReportButton(pressed, reason.get()); },
        .OnComplete = [this] { ToggleAllInteractability(true); },
        .Timer = Timer()};
    reportButton->SetActive(true);
    reportButton->SetAction([this, data, show = std::move(showReportModal)] {
        // Blocked before the dialog is opened, so that OnComplete comes after it and can release
        // the controls. Until OnComplete is called, the view takes no taps.
        ToggleAllInteractability(false);
        show(data);
    });
}

void QuestionView::LogReportButton(std::string const& buttonPressed,
                                   Model::CommunityReportButtonOptions const* reason) const {
    // The question is looked up when the button in the dialog is pressed, not when the action was
    // set up. A null reason is logged as no reason at all.
    Game::ActiveQuestion const& question = match->Question();
    QuizoraLogger::ReportQuestion(question.Index, question.Question, match->TotalQuestions(),
                                  match->Mode().LoggingRoundReference(), buttonPressed,
                                  reason ? std::optional(reason->TranslationReference) : std::nullopt);
}

// What each control allows by itself stays as it is.
void QuestionView::ToggleAllInteractability(bool on) { controls->SetInteractable(on); }

// A new question.

void QuestionView::UpdateForNewQuestion(bool animate, bool opponentAvatarVisible) {
    Game::IMode const& mode = match->Mode();
    PopulateRewardTexts();
    miniChallengeWidget->Initialize(mode);
    ShowAnswers(animate);
    if (animate) {
        AnimateForNewQuestion();
    } else {
        ShowSubject();
        questionText->SetText(match->Question().Question.Text);
    }

    for (auto const& button : powerUpButtons) {
        // A nudge belongs to the question before, and would otherwise carry on into this one.
        button->StopNudge();
        button->UpdateQuantityAndEnabled(*Quizora::User, false, true);
    }
    // Hidden, and not just disabled, in a safe zone or in a mode without walking away.
    topWalkAwayButton->Owner().SetActive(mode.WalkAwayEnabled() && !match->Question().InSafeZone());
    RefreshControls();

    // This only ever hides the avatar; passing true leaves it as SetUpAvatars or an earlier
    // question left it.
    if (!opponentAvatarVisible) opponentAvatar->Owner().SetActive(false);
    // Whether the ring refills depends on the mode and not on `animate`, so a swapped question in
    // a mode with the full ladder starts at the full time directly.
    timer->StartQuestion(SettingsStore::GetFloat(Model::Settings::ANSWER_TIME), mode.StreamlinedMoneyLadderEnabled());
}

void QuestionView::PopulateRewardTexts() {
    Model::QuestionTierInfo const& rung = *match->Question().TierInfo;
    // The index counts from 0, so index 4 is shown as question 5.
    int const number = match->Question().Index + 1;
    bool const hasRewards = rung.CashAmount > 0 || rung.SoftCurrencyAmount > 0;
    rewardInfoSection->SetActive(hasRewards);
    questionNoText->Owner().SetActive(!hasRewards);
    currentAndTotalQuestionText->Owner().SetActive(hasRewards); // it would say the same
    questionNoText->SetText(TranslationStore::Format("generic_question_label", {number}));
    currentAndTotalQuestionText->SetValues(FormatValues{number, match->TotalQuestions()});
    currentAndTotalQuestionText->UpdateText();

    cashText->SetText(rung.CashAmountText);
    softCurrencyRewardText->SetText(TextFormatter::Commas(rung.CumulativeSoftCurrencyAmount));
    // Takes off what this question would add, because it is not won yet: with 1500 up to this rung
    // and 500 for the rung itself, the button offers 1000.
    topWalkAwayButton->SetRewardAmountText(
        TextFormatter::CashInFull(rung.CumulativeSoftCurrencyAmount - rung.SoftCurrencyAmount));
    auto points = PointsAtStake(match->Mode(), rung);
    cyclingEventPointsDisplay->Owner().SetActive(!points.empty());
    if (!points.empty()) cyclingEventPointsDisplay->Initialize(std::move(points), {.PerformAutoCycling = true});
}

void QuestionView::ShowSubject() {
    auto const subject = match->Question().Question.Subject();
    // The sprites are keyed by the enum's member name, so renaming a member without its sprite
    // entry breaks the lookup. The text uses the display string instead.
    categoryImage->SetSprite(subjectSpriteDictionary->Get(EnumExtensions::MemberName(subject)));
    categoryText->SetText(EnumExtensions::DisplayString(subject));
}

void QuestionView::ShowAnswers(bool animate) {
    auto const& offered = match->Question().Answers;
    // Goes through the widgets rather than the offered answers, to hide the ones left over: with
    // four widgets and two answers, places 2 and 3 are switched off.
    for (std::size_t place = 0; place < answers.size(); ++place) {
        answers[place]->Owner().SetActive(place < offered.size());
        if (place < offered.size()) answers[place]->UpdateAnswer(offered[place], animate, FlipDelay(place));
    }
}

void QuestionView::AnimateForNewQuestion() {
    // The new text is set between hiding and showing, so it never replaces the old one in plain
    // sight.
    tweenAnimator->PlayAnimationByName("hidetext", [this] {
        questionText->SetText(match->Question().Question.Text);
        tweenAnimator->PlayAnimationByName("showtext");
    });
    tweenAnimator->PlayAnimationByName("rotateicon", [this] { ShowSubject(); });

    // A tween and not a wait, because it has to end also while the view is hidden.
    ToggleAllInteractability(false);
    // The last widget starts its flip latest and needs two flip times to finish. With four widgets
    // its delay is 0.3 + 3 * 0.1 = 0.6 seconds, to which those two are added. Hidden widgets count
    // as well.
    float const untilLastFlip = FlipDelay(answers.size() - 1) + 2 * View::Answer::FLIP_SECONDS;
    Tweens::Value(Owner(), 0.f, 1.f, untilLastFlip, [](float) {})->SetOnComplete([this] {
        ToggleAllInteractability(true);
    });
}

std::span<Ref<View::Answer> const> QuestionView::AnswersInUse() const {
    // Keeps to the shorter of the two lists, so that callers can pair a widget with the answer at
    // its place without a further check.
    return std::span(answers).first(std::min(answers.size(), match->Question().Answers.size()));
}

// Its outcome.

void QuestionView::RefreshControls() {
    bool const asking = match->State() == Game::Match::States::Asking;
    int place = 0;
    // A disabled answer stays unusable even while the match is asking.
    for (auto const& answer : AnswersInUse()) answer->SetInteractable(!match->Question().IsDisabled(place++) && asking);
    topWalkAwayButton->SetInteractable(asking);
    // Unlike the other controls, reporting remains possible once the answer is decided.
    reportButton->SetInteractable(asking || match->State() == Game::Match::States::Decided);
    for (auto const& button : powerUpButtons) {
        button->UpdateQuantityAndEnabled(*Quizora::User, false, false);
        // The update above has to run first: outside of asking, the lines below overrule whatever
        // it has set on the button.
        if (asking) continue;
        button->StopNudge();
        button->SetInteractable(false);
        button->DisplayAsInteractable(false);
    }
}

void QuestionView::ShowMiss() {
    for (auto const& answer : AnswersInUse()) answer->ShowMiss();
}

// The match must already hold the result and have left the asking state, or RefreshControls would
// leave the answers open to taps.
void QuestionView::ShowResult() {
    timer->PauseTimer();
    RefreshControls();
    // Walking away is not a correct result either, so it is excluded here to keep the answers from
    // being shown as a loss.
    bool const lost = !match->Question().ResultCorrect() && match->Question().Result != Game::QuestionResult::WalkAway;
    for (auto const& answer : AnswersInUse()) answer->ShowStatus(lost);
    if (match->Question().Result == Game::QuestionResult::WalkAway)
        tweenAnimator->PlayAnimationByName("walkaway", &topWalkAwayButton->Owner());
}

// Power-ups.

View::PowerUpButton* QuestionView::ButtonOf(std::string const& powerUpReference) const {
    // Not every power-up needs a button on this screen; the result is null for one without.
    for (auto const& button : powerUpButtons)
        if (button->PowerUpReference() == powerUpReference) return button.Get();
    return nullptr;
}

void QuestionView::OnUsePowerup(Model::PowerUp const& powerUp) {
    SoundManager::PlaySound("LifeLine");
    // Marked as used before the refresh, which updates the buttons again.
    if (auto* const button = ButtonOf(powerUp.Reference)) button->ForceSetHasBeenUsedState();
    RefreshControls();
    // The bonus moves the end time, so it counts only while the timer runs, not during a pause or
    // a refill.
    timer->AddToEndTimer(SpanFromSeconds(powerUp.BonusTime));
}

void QuestionView::HideAnswers(std::vector<int> const& places) {
    for (int const place : places)
        if (place < std::ssize(answers)) answers[place]->HideText();
    // Hiding two or more answers has the effect of a fifty-fifty, so its button counts as used
    // too, unless the setting keeps it available. A single hidden answer leaves it alone.
    if (places.size() >= 2 && !SettingsStore::GetBool(Model::Settings::POWERUP_FIFTY_FIFTY_ALWAYS_ENABLE))
        ButtonOf(ItemStore::POWERUP_FIFTY_FIFTY)->ForceSetHasBeenUsedState();
}

void QuestionView::ResetWrongAnswers() {
    for (auto const& answer : AnswersInUse())
        if (answer->HasSelectedAndWrong()) answer->ResetStatus();
}

void QuestionView::ShowPercentages(std::vector<float> const& percentages) {
    // With equal values the first one wins: 40, 40 and 20 highlight place 0 alone. An empty list
    // shows nothing, because the loop below does not run.
    auto const highest = static_cast<std::size_t>(std::ranges::max_element(percentages) - percentages.begin());
    for (std::size_t place = 0; place < std::min(percentages.size(), answers.size()); ++place)
        answers[place]->ShowPercentage(percentages[place], place == highest);
}

void QuestionView::ShowExpertOnAnswer(std::shared_ptr<Model::Expert const> const& expert, int index) {
    // An index outside the widgets is logged and otherwise ignored, so the question goes on
    // without the expert's mark.
    if (index >= 0 && index < std::ssize(answers)) return answers[index]->ShowExpert(expert);
    Com::Tarv::Utilities::Log::Exception(
        "QuestionView",
        Format("Trying to access an answer with an out of bounds index: {0} with expert: {1}, list size {2}",
               {index, expert->Reference, std::ssize(answers)}));
}

// Starts are handled before stops, so a power-up named in both lists ends up without a nudge.
// Those without a button here are skipped.
void QuestionView::ShowNudges(Game::NudgeChanges const& changes) {
    for (auto const& nudge : changes.Start)
        if (auto* const button = ButtonOf(nudge.PowerUp->Reference)) button->StartNudge(nudge.Rule);
    for (auto const& powerUp : changes.Stop)
        if (auto* const button = ButtonOf(powerUp->Reference)) button->StopNudge();
}

MiniChallengeProgressWidget& QuestionView::MiniChallengeWidget() const { return *miniChallengeWidget; }
