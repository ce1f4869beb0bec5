/*
 * Takes one answer button through a question. UpdateAnswer stores the new answer and clears the
 * marks of the last one, a tap sends the answer out as events, and ShowMiss and ShowStatus then
 * set triggers on the button's animator. Advice from power-ups is laid over it and is cleared by a
 * new answer or by ruling the answer out. Initialize has to run first, because the tap check and
 * HideText use the animator it is given.
 */
#include "match/screens/question/Answer.h"

#include "core/flow/keys/MatchKeys.h"
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "match/powerups/PowerUps.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/PrefabInstantiator.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<View::Answer> {
    using Self = View::Answer;
    static constexpr std::string_view name = "Answer";
    static constexpr FieldList fields{
        Member<&Self::percentageTextColor>,
        Member<&Self::percentageTextColorMax>,
        Member<&Self::percentageSprite>,
        Member<&Self::percentageSpriteMax>,
        Member<&Self::text>,
        Member<&Self::button>,
        Field{"animator", &Self::answerAnimator},
        Member<&Self::content>,
        Member<&Self::percentageImage>,
        Member<&Self::percentageText>,
        Field{"expert", &Self::expertInstantiator},
        Member<&Self::verdict>,
    };
    // Nothing in this class calls the method; it is reached through this name.
    static constexpr FieldList operations{Operation{"AnswerAnimationEnd", &Self::AnswerAnimationEnd}};
};
template struct Registered<View::Answer>;

namespace View {

void Answer::Initialize(TweenAnimator& ofView) {
    tweenAnimator = ofView;
    button->SetAction([this] { QuestionClick(); });
}

void Answer::UpdateAnswer(Model::Answer const& to, bool animate, float delayTime) {
    answer = to;
    ruledOut = false;
    ResetStatus();
    HideAdvice();
    SetInteractable(true);
    button->ExpectNewTaps();
    animate ? Flip(delayTime) : ShowText();
}

void Answer::Flip(float delayTime) {
    // The height shrinks to zero before the text changes, so the swap is not seen. With a delay of
    // 0.1 the new text stands at full height after 0.1 + 0.2 + 0.2 = 0.5 seconds.
    Tweens::Scale(Owner(), {1, 0}, FLIP_SECONDS)->SetDelay(delayTime).SetOnComplete([this] {
        ShowText();
        Tweens::Scale(Owner(), {1, 1}, FLIP_SECONDS);
    });
}

void Answer::ShowText() {
    // HideText's animation may still be running on the content or have switched it off, so it is
    // cancelled before place and visibility are restored.
    Tweens::CancelAllOf(*content, true);
    content->Transform().SetAnchoredPosition({});
    content->SetActive(true);
    text->SetText(answer.Text);
}

bool Answer::TakesTaps() const {
    return button->Interactable() && !button->ButtonComponent().Resting() && !tweenAnimator->IsAnimating();
}

void Answer::QuestionClick() {
    if (!TakesTaps()) return;
    selected = true;
    answerAnimator->SetTrigger("Chosen");
    EventManager::Trigger(EventKeys::QuestionAnswerUiElementTapped, text->Content());
    // Listeners get a copy, since the next UpdateAnswer overwrites the member.
    EventManager::Trigger(EventKeys::QuestionAnswer, std::make_shared<Model::Answer>(answer));
}

void Answer::ShowMiss() {
    // Does nothing for an answer that is right or was not tapped. The state check keeps a second
    // call, as from ShowStatus after a retry was offered, from playing the animation again.
    if (HasSelectedAndWrong() && answerAnimator->CurrentState() != "Selected") answerAnimator->SetTrigger("Selected");
}

void Answer::ShowStatus(bool lost) {
    answer.Correct ? answerAnimator->SetTrigger(lost ? "Revealed" : "Correct") : ShowMiss();
    SetInteractable(false);
}

void Answer::AnswerAnimationEnd() { EventManager::Trigger(EventKeys::QuestionComplete); }

void Answer::ResetStatus() {
    selected = false;
    answerAnimator->Rebind();
}

void Answer::HideText() {
    // Remembered so that crowd percentages arriving later stay hidden on this answer.
    ruledOut = true;
    tweenAnimator->PlayAnimationByName("hideanswer", content.Get(), nullptr, [this] { content->SetActive(false); });
    HideAdvice();
    SetInteractable(false);
}

void Answer::HideAdvice() {
    percentageImage->Owner().SetActive(false);
    expertInstantiator->DestroyObject();
    verdict->Transform().SetAnchoredPosition({});
    verdict->Transform().SetScale({1, 1});
}

void Answer::ShowPercentage(float value, bool isMax) {
    // A share of zero gets no badge at all.
    percentageImage->Owner().SetActive(value > 0 && !ruledOut);
    percentageImage->SetSprite(isMax ? percentageSpriteMax : percentageSprite);
    percentageText->SetTint(isMax ? percentageTextColorMax : percentageTextColor);
    percentageText->SetText(TextFormatter::WholePercent(Game::PowerUps::Percent(value)));
}

void Answer::ShowExpert(std::shared_ptr<Model::Expert const> const& expert) {
    expertInstantiator->DestroyObject();
    expertInstantiator->Instantiate<ExpertMenuItem>()->Initialize(expert, 0, {}, {.ShowSliderStates = true});
    // Tick and cross leave his face free.
    verdict->Transform().SetAnchoredPosition({42, -22});
    verdict->Transform().SetScale({0.6f, 0.6f});
}

}
