// One of the answers to a question. It lights up when it is tapped, turns green or coral with the result, and shows
// what the crowd and an expert think of it. The end of the right answer's animation completes the question.
#pragma once
#include "match/questions/records/Question.h"
#include "ui/buttons/JButton.h"

class Animator;
class TweenAnimator;
struct Sprite;
namespace Model {
struct Expert;
}
namespace Utilities {
class PrefabInstantiator;
}

namespace View {

class Answer : public Component {
public:
    static constexpr float FLIP_SECONDS = 0.2f;

    void Initialize(TweenAnimator& ofView);
    // Animated, it flips over to its new text after the delay.
    void UpdateAnswer(Model::Answer const& to, bool animate = false, float delayTime = 0);
    bool IsCorrect() const { return answer.Correct; }
    bool TakesTaps() const;
    void SetInteractable(bool on) { button->SetInteractable(on); }

    // A wrong choice turns coral; the right answer is not given away yet.
    void ShowMiss();
    // Once it is decided. After a lost question the right answer stands long enough to be read.
    void ShowStatus(bool lost);
    bool HasSelectedAndWrong() const { return selected && !answer.Correct; }
    void ResetStatus();

    // A power-up has ruled it out.
    void HideText();
    void ShowPercentage(float value, bool isMax);
    void ShowExpert(std::shared_ptr<Model::Expert const> const& expert);

private:
    friend struct Describe<Answer>;

    void Flip(float delayTime);
    void ShowText();
    void HideAdvice();
    void QuestionClick();
    void AnswerAnimationEnd();

    Color percentageTextColor;
    Color percentageTextColorMax;
    std::shared_ptr<Sprite const> percentageSprite;
    std::shared_ptr<Sprite const> percentageSpriteMax;
    Ref<Text> text;
    Ref<JButton> button;
    Ref<Animator> answerAnimator;
    Ref<SceneObject> content;
    Ref<Image> percentageImage;
    Ref<Text> percentageText;
    Ref<Utilities::PrefabInstantiator> expertInstantiator;
    Ref<SceneObject> verdict;

    Ref<TweenAnimator> tweenAnimator;
    Model::Answer answer;
    bool selected = false;
    bool ruledOut = false;
};

}
