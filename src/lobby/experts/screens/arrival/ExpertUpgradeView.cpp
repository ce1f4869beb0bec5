/*
 * Plays the full-screen sequence for an expert who rises a level, is unlocked or is a newly won
 * legendary one. Each Play method calls Begin to reset the view and then Enter to start the
 * matching animation. OnDoneAnimationEnter carries on from there: an upgrade first counts up its
 * new stars, the other two show confetti at once. Taps do nothing until SetReadyToClose; then
 * Close hides the view and runs the caller's callback.
 */
#include "lobby/experts/screens/arrival/ExpertUpgradeView.h"

#include "core/scheduling/GroupLock.h"
#include "lobby/experts/PlayerExpert.h"
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "lobby/experts/screens/cards/ExpertSubjectDisplay.h"
#include "rewards/PlayerItemStore.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/dialogs/ModalHider.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<ExpertUpgradeView> {
    using Self = ExpertUpgradeView;
    static constexpr std::string_view name = "ExpertUpgradeView";
    static constexpr FieldList fields{
        Member<&Self::animator>,
        Member<&Self::card>,
        Member<&Self::tapToContinue>,
        Member<&Self::confetti>,
        Member<&Self::legendaryLight>,
        Field{"subjects", &Self::subjectDisplays},
        Field{"stageExperts", &Self::stageExpertCards},
        Member<&Self::totalStarBadge>,
        Field{"button", &Self::clickAnywhereButton},
        Member<&Self::nameText>,
        Member<&Self::ribbonText>,
    };
    // No method here calls OnDoneAnimationEnter; it is offered under this name. Until it runs, the
    // view cannot be closed, since only it leads to SetReadyToClose.
    static constexpr FieldList operations{Operation{"OnDoneAnimationEnter", &Self::OnDoneAnimationEnter}};
};
template struct Registered<ExpertUpgradeView>;

namespace {
constexpr char const* HidingReason = "expert_upgrade_view";
constexpr float SecondsBetweenStars = 0.25f;
}

void ExpertUpgradeView::Initialize() {
    clickAnywhereButton->SetAction([this] { OnViewClick(); });
}

// Expects the expert at his old level, because AnimateStars goes from the level noted in Begin to
// the one above: an expert at level 2 is shown rising to 3. Had he been raised already, the view
// would show 3 to 4.
void ExpertUpgradeView::PlayUpgradeAnimation(Owned const& expert, Callback onClose) {
    Begin(expert, AnimationType::UPGRADE, std::move(onClose));
    Enter("expert_animation.upgrade.title", "EnterTrigger", "level-up");
}

void ExpertUpgradeView::PlayUnlockAnimation(Owned const& expert, Callback onClose) {
    Begin(expert, AnimationType::UNLOCK, std::move(onClose));
    Enter("expert_animation.unlock.title", "UnlockTrigger", "unlock");
}

void ExpertUpgradeView::PlayLegendaryExpertAnimation(
    Owned const& expert, std::vector<std::shared_ptr<Model::Expert const>> const& stageExperts, Callback onClose) {
    Begin(expert, AnimationType::LEGENDARY_OBTAINED, std::move(onClose));
    // The shorter list sets the limit: of 4 experts only 3 appear on 3 cards, and with 2 experts
    // the third card stays as Begin left it.
    for (std::size_t i = 0; i < std::min(stageExperts.size(), stageExpertCards.size()); ++i)
        stageExpertCards[i]->Initialize(stageExperts[i], PlayerItemStore::GetQuantity(stageExperts[i]->Reference), {},
                                        {.GreyOutUnowned = true, .ShowSliderStates = true});
    Enter("expert_animation.legendary.title", "LegendaryEnterTrigger", "legendary");
}

void ExpertUpgradeView::Begin(Owned const& expert, AnimationType type, Callback onClose) {
    // Close unregisters with the same reason and the same list, so the two calls must be changed
    // together.
    ModalHider::RegisterModalsToHide(HidingReason, ModalHider::MODALS_TO_HIDE_DURING_EXPERT_UPGRADE_VIEW);
    shownExpert = expert->Expert();
    onCloseAction = std::move(onClose);
    animationType = type;
    currentLevel = expert->Level;
    readyToClose = false;

    tapToContinue->SetActive(false);
    confetti->SetActive(false);
    legendaryLight->SetActive(shownExpert->Legendary);
    // Has to happen before PlayLegendaryExpertAnimation fills these cards; done afterwards, it
    // would leave them hidden.
    for (auto const& stageExpert : stageExpertCards) stageExpert->Owner().SetActive(false);

    nameText->SetText(shownExpert->Name());
    card->Initialize(shownExpert, PlayerItemStore::GetQuantity(expert->Reference), {},
                     {.ShowCardCount = true,
                      .GreyOutUnowned = true,
                      .AddLevelPlusOne = type == AnimationType::UPGRADE,
                      .ShowMaxLevelBar = true,
                      .ShowSliderStates = true});
    View::ExpertSubjectDisplay::InitializeAll(subjectDisplays, shownExpert, {});
    ShowTotal(expert->GetTotalStars());
}

void ExpertUpgradeView::Enter(std::string_view headingKey, std::string_view trigger, std::string_view sound) {
    ribbonText->SetText(TranslationStore::GetText(headingKey));
    animator->SetTrigger(trigger);
    SoundManager::PlaySound(sound);
}

void ExpertUpgradeView::OnDoneAnimationEnter() {
    if (animationType == AnimationType::UPGRADE) return AnimateStars();
    confetti->SetActive(true);
    SetReadyToClose();
}

// Subject after subject, the new stars land while the badge counts them.
void ExpertUpgradeView::AnimateStars() {
    int const nextLevel = currentLevel + 1;
    ActionQueue queue(*this);
    queue.EnqueueDelay(*this, 0.15f);
    for (auto const& display : subjectDisplays)
        queue.Enqueue([this, display, nextLevel](Callback resume) {
            // The queue goes on when both keys have been used, one by the stars and one by the
            // badge. A subject that gains no star has no badge animation, so its second key is
            // used at once; otherwise the queue would stall here.
            auto const keys = GroupLock(std::move(resume)).GetNewKeys(2);
            int const added = display->AnimateStarsToNextLevel(currentLevel, nextLevel, SecondsBetweenStars, keys[0]);
            added < 1 ? keys[1]() : AnimateBadge(added, keys[1]);
        });
    queue.EnqueueImmediateConsuming([this, nextLevel] {
        // Sets the total from the reference data, so the final number does not depend on the sum
        // of the single steps.
        ShowTotal(shownExpert->GetTotalStars(nextLevel));
        SetReadyToClose();
    });
    queue.Start();
}

// The badge swells, changes its number while it is large and shrinks back: with 7 shown and 2
// added it then reads 9. onComplete comes last, so the next subject starts from a badge at rest
// and an updated totalStarsShown.
void ExpertUpgradeView::AnimateBadge(int added, Callback onComplete) {
    auto const scaleTo = [this](float scale, Ease ease) {
        return [=, this](Callback resume) {
            Tweens::Scale(*totalStarBadge->LabelObject(), {scale, scale}, 0.2f)->SetEase(ease).SetOnComplete(resume);
        };
    };
    ActionQueue queue(*this);
    queue.Enqueue(scaleTo(1.2f, Ease::OutQuad));
    queue.EnqueueDelay(*this, 0.05f);
    queue.EnqueueImmediateConsuming([this, added] { ShowTotal(totalStarsShown + added); });
    queue.EnqueueDelay(*this, 0.1f);
    queue.Enqueue(scaleTo(1, Ease::InQuad));
    queue.EnqueueImmediateConsuming(std::move(onComplete));
    queue.Start();
}

void ExpertUpgradeView::ShowTotal(int stars) {
    totalStarsShown = stars;
    totalStarBadge->UpdateText(std::to_string(stars));
}

void ExpertUpgradeView::SetReadyToClose() {
    readyToClose = true;
    tapToContinue->SetActive(true);
}

void ExpertUpgradeView::OnViewClick() {
    if (readyToClose) Close();
}

void ExpertUpgradeView::Close() {
    // Cleared first, so that another tap cannot close the view twice.
    readyToClose = false;
    Owner().SetActive(false);
    // The action is taken out before it runs, because it may begin the next sequence, whose Begin
    // stores a new action in the same field. For the same reason the view is hidden before the
    // call, not after it.
    SafeInvoke(std::exchange(onCloseAction, {}));
    // When the callback has begun the next expert's sequence, that one has registered for itself.
    ModalHider::Unregister(HidingReason, ModalHider::MODALS_TO_HIDE_DURING_EXPERT_UPGRADE_VIEW);
}
