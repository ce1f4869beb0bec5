// The screen of one question: what it is worth, its text, the answers, the countdown and the power-ups. It shows what
// the match says; taps and the time-out go out on the bus.
#pragma once
#include "engine/assets/AssetTable.h"
#include "match/Match.h"
#include "ui/buttons/JButton.h"

class MiniChallengeProgressWidget;
class CanvasGroup;
class LocalizedText;
class NextMajorMilestoneWidget;
class QuestionTimer;
class MatchBackdrop;
class TweenAnimator;
class UserAvatarDisplay;
struct ReportQuestionModalData;
namespace Model {
struct CommunityReportButtonOptions;
struct Expert;
}
namespace View {
class Answer;
class CyclingEventPointsDisplay;
class PowerUpButton;
class WalkAwayButton;
}

class QuestionView : public Component {
public:
    using ReportAction = std::function<void(ReportQuestionModalData const&)>;

    void Initialize(std::shared_ptr<Game::Match const> ofMatch, ReportAction showReportModal);
    void Show();
    void Hide() { Owner().SetActive(false); }
    bool IsDisplayed() const { return Owner().ActiveInHierarchy(); }

    // Animated for a swapped question, which takes no taps until all of it shows.
    void UpdateForNewQuestion(bool animate, bool opponentAvatarVisible);
    QuestionTimer& Timer() const { return *timer; }
    NextMajorMilestoneWidget& NextMajorMilestone() const { return *nextMajorMilestoneWidget; }

    // Each control becomes usable exactly if the state of the question allows it.
    void RefreshControls();
    void ShowMiss();
    // Its end raises QuestionComplete.
    void ShowResult();

    void OnUsePowerup(Model::PowerUp const& powerUp);
    void HideAnswers(std::vector<int> const& places);
    void ResetWrongAnswers();
    void ShowPercentages(std::vector<float> const& percentages);
    void ShowExpertOnAnswer(std::shared_ptr<Model::Expert const> const& expert, int index);
    void ShowNudges(Game::NudgeChanges const& changes);

    MiniChallengeProgressWidget& MiniChallengeWidget() const;

private:
    friend struct Describe<QuestionView>;

    void SetUpPowerUpButtons();
    void SetUpAvatars();
    void SetupReportButton(ReportAction showReportModal);
    void LogReportButton(std::string const& buttonPressed, Model::CommunityReportButtonOptions const* reason) const;
    void ToggleAllInteractability(bool on);

    void PopulateRewardTexts();
    void ShowSubject();
    void ShowAnswers(bool animate);
    void AnimateForNewQuestion();
    std::span<Ref<View::Answer> const> AnswersInUse() const;
    View::PowerUpButton* ButtonOf(std::string const& powerUpReference) const;

    std::shared_ptr<SpriteDictionary const> subjectSpriteDictionary;
    Ref<MiniChallengeProgressWidget> miniChallengeWidget;
    Ref<MatchBackdrop> backdrop;
    Ref<TweenAnimator> tweenAnimator;
    Ref<CanvasGroup> controls;
    Ref<QuestionTimer> timer;
    Ref<Image> categoryImage;
    Ref<Text> categoryText;
    Ref<Text> questionText;
    Ref<SceneObject> rewardInfoSection;
    Ref<Text> cashText;
    Ref<Text> softCurrencyRewardText;
    Ref<View::CyclingEventPointsDisplay> cyclingEventPointsDisplay;
    Ref<Text> questionNoText;
    Ref<LocalizedText> currentAndTotalQuestionText;
    Ref<UserAvatarDisplay> playerAvatar;
    Ref<UserAvatarDisplay> opponentAvatar;
    Ref<View::WalkAwayButton> topWalkAwayButton;
    Ref<JButton> reportButton;
    std::vector<Ref<View::PowerUpButton>> powerUpButtons;
    std::vector<Ref<View::Answer>> answers;
    Ref<NextMajorMilestoneWidget> nextMajorMilestoneWidget;

    std::shared_ptr<Game::Match const> match;
};
