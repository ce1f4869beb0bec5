/*
 * Draws the panel from a StateData that is handed in whole; the roll and the selection stay with
 * the caller, and taps on reroll and start leave as events. UpdateState redraws at once,
 * AnimateRerollAndUpdateState does it between two fades, and AnimateCategoryChosen shrinks the
 * subjects that were not chosen before it calls back. Both animations first switch the buttons
 * off. After a reroll they come back step by step, after the choice they stay off.
 */
#include "match/screens/category/PickACategoryView.h"

#include "core/flow/keys/MatchKeys.h"
#include "core/scene/ImageElementExtensions.h"
#include "engine/layout/GridGroup.h"
#include "match/IMode.h"
#include "match/questions/SubjectNames.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<View::PickACategoryView> {
    static constexpr std::string_view name = "PickACategoryView";
    static constexpr FieldList fields{
        Member<&View::PickACategoryView::tweenAnimator>,
        Member<&View::PickACategoryView::stageSpriteDictionary>,
        Member<&View::PickACategoryView::stageImage>,
        Member<&View::PickACategoryView::numQuestionsText>,
        Member<&View::PickACategoryView::selectedCategoryText>,
        Member<&View::PickACategoryView::rerollButton>,
        Member<&View::PickACategoryView::startMatchButton>,
        Member<&View::PickACategoryView::startMatchButtonDisabledOverlay>,
        Member<&View::PickACategoryView::categoryButtons>,
        Member<&View::PickACategoryView::grid>,
        Member<&View::PickACategoryView::wideCell>,
        Member<&View::PickACategoryView::narrowCell>,
    };
};
template struct Registered<View::PickACategoryView>;

namespace View {

void PickACategoryView::Initialize(Game::IDecorator const& decorator, bool displaySpecificNumQuestions) {
    specificNumQuestions = displaySpecificNumQuestions;
    rerollButton->SetAction([] { EventManager::Trigger(EventKeys::PickACategoryRerollButtonTapped); });
    startMatchButton->SetAction([] { EventManager::Trigger(EventKeys::PickACategoryStartMatchButtonTapped); });
    ImageExtensions::SetSpriteHideIfNull(*stageImage, decorator.StageBG(*stageSpriteDictionary));
    SetAllButtonsInteractable(true);
}

void PickACategoryView::UpdateState(StateData const& state) {
    UpdateTexts(state);
    rerollButton->SetActive(state.PickACategoryData.RerollEnabled);
    rerollButton->ItemAmountLabel()->Initialize(state.PickACategoryData.RerollCost, {.Type = "single"});
    SetStartMatchButtonInteractable(bool(state.CurrentlySelectedSubject));
    UpdateCategoryButtons(state);
}

void PickACategoryView::UpdateTexts(StateData const& state) {
    numQuestionsText->SetText(specificNumQuestions
                                  ? TranslationStore::Format("pick_category.num_questions.specific",
                                                             {state.PickACategoryData.NumQuestionsAffected})
                                  : TranslationStore::GetText("pick_category.num_questions.vague"));
    auto const& selected = state.CurrentlySelectedSubject;
    selectedCategoryText->Owner().SetActive(bool(selected));
    if (!selected) return;
    // The random choice is tested first, because it has no offer from which a subject could be
    // read.
    selectedCategoryText->SetText(
        selected->IsRandomCategory()
            ? TranslationStore::GetText("pick_category.random_categories_selected")
            : TranslationStore::Format("pick_category.category_selected",
                                       {EnumExtensions::DisplayString(selected->SubjectAndCost()->Subject)}));
}

void PickACategoryView::UpdateCategoryButtons(StateData const& state) {
    auto const& subjects = state.PickACategoryData.RolledCategories;
    std::vector<PickACategorySubjectButton::Offer> offers(subjects.begin(), subjects.end());
    // An empty offer stands for the random choice and takes the last place.
    if (state.PickACategoryData.RandomCategoryOptionEnabled) offers.emplace_back();
    // An empty list counts as all free, so the random choice alone keeps no room for a price.
    bool const anyCost = !std::ranges::all_of(subjects, &PickACategoryFeatureLogic::SubjectAndCost::IsFree);

    // Three subjects and the random choice make 4 and get the wide cell; a fourth subject makes 5
    // and gets the narrow one.
    grid->SetCellSize(offers.size() <= 4 ? wideCell : narrowCell);
    // The template has a button for every subject and one for chance, so every roll fits.
    for (std::size_t place = 0; auto const& button : categoryButtons) {
        button->Owner().SetActive(place < offers.size());
        // The selected button is recognised by identity, not by its subject, so the caller must
        // pass one of categoryButtons.
        if (place < offers.size()) button->Initialize(offers[place], button == state.CurrentlySelectedSubject, anyCost);
        ++place;
    }
}

void PickACategoryView::AnimateRerollAndUpdateState(StateData const& state) {
    // The caller already holds the new roll while the old offers are still on screen, so no tap
    // may get through during the fade out.
    SetAllButtonsInteractable(false);
    ActionQueue queue(*this);
    queue.Enqueue([this](Callback resume) { tweenAnimator->PlayAnimationByName("reroll_fade_out", resume); });
    // The state is copied, since the caller's may be gone when the queue gets here. Initialize
    // switches each shown subject button on again, and the start button follows the selection.
    queue.EnqueueImmediateConsuming([=, this] { UpdateState(state); });
    queue.Enqueue([this](Callback resume) { tweenAnimator->PlayAnimationByName("reroll_fade_in", resume); });
    // UpdateState does not make the reroll button tappable, so it is done here, once the fade in
    // has ended; until then no second reroll can begin.
    queue.EnqueueImmediateConsuming([this] { rerollButton->SetInteractable(true); });
    queue.Start();
}

void PickACategoryView::AnimateCategoryChosen(PickACategorySubjectButton const& chosen, Callback onComplete) {
    SetAllButtonsInteractable(false);
    TweenCollection tweens;
    tweens.Add(Tweens::Scale(startMatchButton->Owner(), {0.8f, 0.8f}, 0.2f)->SetEase(Ease::OutExpo));
    tweens.Add(Tweens::Scale(rerollButton->Owner(), {0, 0}, 0.25f)->SetEase(Ease::OutExpo));
    for (float delay = 0.2f; auto const& button : categoryButtons) {
        // Hidden buttons are passed over without adding to the delay: with four shown and one of
        // them chosen, the others get delays of 0.2, 0.35 and 0.5 seconds.
        if (button.Get() == &chosen || !button->Owner().ActiveSelf()) continue;
        tweens.Add(Tweens::Scale(button->Owner(), {0, 0}, 0.3f)->SetEase(Ease::InBack).SetDelay(delay));
        delay += 0.15f;
    }
    // The animator sits on the parent, which stays active should the store cover this panel meanwhile.
    tweens.SetOnComplete(WhileAlive(*this, [=, this] { Waiting::After(*tweenAnimator, 0.6f, onComplete); }));
}

// The overlay on the start button is left alone; SetStartMatchButtonInteractable is what changes
// both together.
void PickACategoryView::SetAllButtonsInteractable(bool on) {
    for (auto const& button : categoryButtons) button->SetButtonInteractable(on);
    rerollButton->SetInteractable(on);
    startMatchButton->SetInteractable(on);
}

void PickACategoryView::SetStartMatchButtonInteractable(bool on) {
    startMatchButton->SetInteractable(on);
    startMatchButtonDisabledOverlay->SetActive(!on);
}

}
