/*
 * Runs the ladder screen between two questions as a queue of steps: wait until the view is
 * displayed, let it lay out, animate, pause, wait for the player, report completion. Initialize
 * has to come first, as the turns read the match and the view. resumeWhenShown is the link between
 * the queue and Show: a step that finds the view hidden parks its continuation there, and the next
 * Show runs it.
 */
#include "events/blaster/screens/TargetBlasterProgressController.h"

#include "core/flow/ActionQueue.h"
#include "core/flow/keys/MatchKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "match/screens/GameSceneTopBarConfigurer.h"
#include "ui/ScreenKit.h"

template <> struct Describe<TargetBlasterProgressController> {
    static constexpr std::string_view name = "TargetBlasterProgressController";
    static constexpr FieldList fields{Member<&TargetBlasterProgressController::view>};
};
template struct Registered<TargetBlasterProgressController>;

using TopBarState = GameSceneTopBarConfigurer::ViewState;

void TargetBlasterProgressController::Initialize(std::shared_ptr<Game::Match> ofMatch) {
    match = std::move(ofMatch);
    view->Initialize(match->Mode());
}

void TargetBlasterProgressController::Show(std::any const& data) {
    // The screen can be shown again while it waits for a tap; the flag then brings back the top
    // bar of that later state.
    GameSceneTopBarConfigurer::ConfigureTopBarForViewState(tapToContinueShowing ? TopBarState::ProgressAfterAnimation
                                                                                : TopBarState::ProgressInitial);
    view->Show();
    ProgressController::Show(data);
    // The slot is emptied before the call, because the callback may be CompleteTurn, which can
    // park itself there again.
    SafeInvoke(std::exchange(resumeWhenShown, {}));
}

void TargetBlasterProgressController::PlayTurn(bool firstShown, bool gameOver) {
    HideTapToContinue();
    ActionQueue queue(*this);
    // Who lacked gems for a lifeline gets to the store now.
    if (!firstShown && ABTests::IsActive(ABTests::MINI_STORE))
        queue.Enqueue([](Callback resume) { EventManager::Trigger(EventKeys::FlushQueuedShowMiniStore, resume); });
    queue.Enqueue([this](Callback resume) {
        if (view->IsDisplayed()) return resume();
        resumeWhenShown = std::move(resume);
    });
    // The rungs have their places once they are laid out.
    queue.Enqueue([this](Callback resume) { Waiting::AtFrameEnd(*this, 1, resume); });
    queue.Enqueue([=, this](Callback resume) { UpdateViewAndPlayAnimation(firstShown, resume); });
    queue.EnqueueDelay(*this, gameOver ? 1.5f : 0.15f);
    // After the last question no tap is asked for; the longer delay of 1.5 seconds stands in its
    // place.
    if (!gameOver) queue.Enqueue([this](Callback resume) { ShowTapToContinue(resume); });
    queue.EnqueueImmediateConsuming([this] { CompleteTurn(); });
    queue.Start();
}

void TargetBlasterProgressController::UpdateViewAndPlayAnimation(bool firstShown, Callback onComplete) {
    using enum TargetBlasterProgressView::AnimationType;
    auto const& question = match->Question();
    auto const& ladder = match->Logic().TierInfos();
    bool const right = !firstShown && question.ResultCorrect();
    // The window is built around the question just answered, while the position passed is one
    // higher after a right answer. So the rung left and the rung reached are both in view, save
    // after the last one, where the position equals the ladder's size.
    view->UpdateViewAndPlayAnimation(
        GetTierSubsetToDisplay(ladder, question.Index, TargetBlasterProgressView::TierDisplayCapacity),
        question.Index + (right ? 1 : 0), static_cast<int>(ladder.size()),
        firstShown ? GameStartDoNotMove
        : right    ? Correct
                   : WrongAnswer,
        std::move(onComplete));
}

TargetBlasterProgressController::TierInfos
TargetBlasterProgressController::GetTierSubsetToDisplay(std::vector<Model::QuestionTierInfo> const& ladder,
                                                        int playerIndex, int displayCapacity) {
    int const rungs = static_cast<int>(ladder.size());
    int const half = displayCapacity / 2 - 1;
    // With 12 rungs and room for 6, half is 2: index 2 starts at 0, index 5 at 3, and index 11 is
    // held back to 6 so that the window stays full. For a ladder shorter than the window, max
    // keeps the upper bound at 0, since clamp needs it no lower than the first.
    int const first = playerIndex > half ? std::clamp(playerIndex - half, 0, std::max(rungs - displayCapacity, 0)) : 0;
    TierInfos shown;
    for (int index = first; index < std::min(first + displayCapacity, rungs); ++index)
        shown.push_back(
            {TranslationStore::Format("target_blaster.question_label", {index + 1}), index, index == rungs - 1});
    return shown;
}

void TargetBlasterProgressController::ShowTapToContinue(Callback onComplete) {
    // The timed wait needs both the setting off and the mini store test inactive; either one alone
    // brings the tap.
    if (!SettingsStore::GetBool(Model::Settings::USE_TAP_TO_CONTINUE_IN_PROGRESS_VIEW) &&
        ABTests::IsInactive(ABTests::MINI_STORE))
        return void(
            Waiting::After(*this, SettingsStore::GetFloat(Model::Settings::PROGRESS_VIEW_TIME), std::move(onComplete)));
    tapToContinueShowing = true;
    GameSceneTopBarConfigurer::ConfigureTopBarForViewState(TopBarState::ProgressAfterAnimation);
    view->ShowTapToContinue([=, this] {
        HideTapToContinue();
        onComplete();
    });
}

void TargetBlasterProgressController::HideTapToContinue() {
    tapToContinueShowing = false;
    view->HideTapToContinue();
}

// No question begins behind the mini store.
void TargetBlasterProgressController::CompleteTurn() {
    if (view->IsDisplayed()) return EventManager::Trigger(EventKeys::ProgressComplete);
    // Show runs this check again, so completion is reported once the view is back.
    resumeWhenShown = [this] { CompleteTurn(); };
}
