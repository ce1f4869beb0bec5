/*
 * Plays tutorial steps one after another in a single popup. InitForFTUE lights a step's objects
 * and then presents it, waits for what is missing, or gives it up. Taps count only in phase Shown,
 * which OnShowComplete sets, and LateUpdate watches the step from then on. Endings pass through
 * BlockInput and GoOnOrClose, which queues the next step or dismisses the popup. FTUEManager knows
 * the active step; the popup keeps its own pointer and compares the two to notice that a step has
 * ended elsewhere.
 */
#include "lobby/tutorial/screens/FTUEModal.h"

#include "core/flow/keys/LobbyKeys.h"
#include "data/settings/ABTests.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/LayoutElement.h"
#include "lobby/tutorial/FTUEManager.h"
#include "lobby/tutorial/TutorialReports.h"
#include "lobby/tutorial/screens/GameHostDisplay.h"
#include "scenes/BaseModals.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/PrefabInstantiator.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<FTUEModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "FTUEModal";
    static constexpr FieldList fields{
        Member<&FTUEModal::expertInstantiator>, Member<&FTUEModal::hostInstantiator>,
        Member<&FTUEModal::tweenAnimator>,      Member<&FTUEModal::typewriter>,
        Member<&FTUEModal::description>,        Member<&FTUEModal::descriptionLayout>,
        Member<&FTUEModal::speakerName>,        Member<&FTUEModal::tapAnywhereHint>,
        Member<&FTUEModal::fullScreenButton>,   Member<&FTUEModal::inputBlocker>,
        Member<&FTUEModal::speechPanel>,        Member<&FTUEModal::pointer>,
    };
};
template struct Registered<FTUEModal>;

// Serves both waits: for objects before a step is presented, and for a lit object that vanishes
// while it is shown.
static constexpr double secondsWithNothingToTap = 5;
// A screen may first show something, as the stage does with its bets.
static constexpr double secondsWithADisabledButton = 12;

// Anchors and pivot share one height, so with no vertical offset 0 rests on the parent's lower
// edge, 1 touches the upper one and 0.5 is centred.
static void PlaceAtHeight(SceneObject& object, float height) {
    RectTransform& place = object.Transform();
    place.SetAnchors({place.AnchorMin().x, height}, {place.AnchorMax().x, height});
    place.SetPivot({place.Pivot().x, height});
}

// Initialize lights whatever it finds before ShouldAbort can judge the step, so an abort has to
// put those objects back first.
void FTUEModal::ShowFTUEModal(BaseModals& modals, Step const& step) {
    FTUEModal* const modal = modals.Get<FTUEModal>();
    if (!modal) return FTUEManager::Abort();
    modal->FinishClosing();
    modal->Initialize(step);
    if (!modal->ShouldAbort()) return modals.Open(*modal);
    modal->spotlight.Restore();
    FTUEManager::Abort();
}

// Preparing a step.

void FTUEModal::Initialize(Step const& first) {
    SetDismissability(ModalDismissability::NotDismissable);
    // Lit objects lie one below the full-screen button, 99 under 100 for example. While that
    // button is on it takes their taps; once it is off they can be tapped.
    canvasOrder = fullScreenButton->Owner().GetAbove<Canvas>()->SortingOrder() - 1;
    SetTyping(false);
    BlockInput();
    step = first;
    InitForFTUE(false);
}

// Compares counts: two tags with one object found is 1 < 2, so something is lacking. A step
// without tags lacks nothing.
bool FTUEModal::LacksObjects() const { return spotlight.Count() < step->Highlight.size(); }
bool FTUEModal::ShouldAbort() const { return !step->TapScreen && LacksObjects(); }
void FTUEModal::ResetPanelSize() { descriptionLayout->SetMinHeight(-1); }

// The flag is false only from Initialize, when the popup is not open yet and ShowFTUEModal decides
// about aborting. Later steps and retries pass true: the popup is open already, so the show
// animation is started here and leads to OnShowComplete.
void FTUEModal::InitForFTUE(bool playOpenAnimation) {
    ResetPanelSize();
    tapAnywhereHint->SetActive(step->TapScreen);
    PlaceAtHeight(*tapAnywhereHint, step->TapAnywhereHeight);
    Highlight();

    // A run of several steps waits even when a tap anywhere would do. Otherwise only a step that
    // needs a button is given up.
    if (LacksObjects() && FTUEManager::ActiveIsMultiStep()) return WaitForObjects();
    if (ShouldAbort() && playOpenAnimation) return GiveUpStep();

    phase = Phase::Changing;
    // Both wake-ups of WaitForObjects end here, or a late one would begin the step again.
    Waiting::Cancel(patience);
    RemoveListenerForEvent(EventKeys::FTUEHighlightObjectReady);
    if (playOpenAnimation) Animator().Show([this] { OnShowComplete(); });
    PresentPanel();
}

// HighlightObjects drops the old button listeners, so listening comes second. Steps that end with
// a tap anywhere leave the buttons alone.
void FTUEModal::Highlight() {
    spotlight.HighlightObjects(step->Highlight, canvasOrder);
    if (!step->TapScreen) spotlight.ListenToButtons(*this, [this] { OnButtonTapped(); });
}

// What comes late says so; when nothing is heard, there is one last look.
void FTUEModal::WaitForObjects() {
    speechPanel->SetActive(false);
    // A retry that still finds too little returns here and keeps the running timer. After a vain
    // signal at second 3, the last look still comes at second 5.
    if (std::exchange(phase, Phase::WaitingForObjects) == Phase::WaitingForObjects) return;
    Listen(EventKeys::FTUEHighlightObjectReady, [this] { InitForFTUE(true); });
    patience = Waiting::After(*this, secondsWithNothingToTap, [this] {
        InitForFTUE(true);
        if (phase == Phase::WaitingForObjects) GiveUpStep();
    });
}

void FTUEModal::PresentPanel() {
    std::string const text = step->TextReference.empty() ? "" : step->Text();
    speechPanel->SetActive(!text.empty());
    if (text.empty()) return;
    ChooseSpeaker();
    description->SetText(text);
    PlaceAtHeight(*speechPanel, step->PopupHeight);
    // ClearViewOfLitObjects may have shifted the panel for the step before.
    speechPanel->Transform().SetAnchoredPosition({speechPanel->Transform().AnchoredPosition().x, 0});
    // While the popup is inactive, the typewriter is left to OnEnable.
    if (Owner().ActiveInHierarchy()) StartTypewriter();
    tweenAnimator->PlayAnimationByName("movepanel");
}

void FTUEModal::ChooseSpeaker() {
    // The popup is reused, so the last step's portrait goes before a new one is made.
    expertInstantiator->DestroyObject();
    hostInstantiator->DestroyObject();
    bool const aboutExperts =
        step->Reference == "ftue_question_use_expert" || step->Reference == "ftue_question_use_expert_v2";
    bool const expertSpeaks =
        aboutExperts ||
        ABTestsNonBoolean::IsState(ABTestsNonBoolean::HOST_PORTRAIT, ABTestsNonBoolean::HOST_PORTRAIT_STATE_USE_EXPERT);
    expertInstantiator->Owner().SetActive(expertSpeaks);
    hostInstantiator->Owner().SetActive(!expertSpeaks);

    // The word is part of the translation key, as in "game_host.secondary.name", and for an expert
    // it also picks the portrait.
    std::string const speaker = aboutExperts ? "secondary" : expertSpeaks ? "primary" : "orwen_halbrecht";
    speakerName->SetText(TranslationStore::GetText("game_host." + speaker + ".name"));
    if (expertSpeaks)
        expertInstantiator->InstantiateByDictionary(speaker);
    else
        hostInstantiator->Instantiate<GameHostDisplay>()->SetImage(GameHost::OrwenHalbrecht,
                                                                   GameHostPose::HeadAndShoulders);
}

// While it is shown.

void FTUEModal::OnEnable() {
    if (step && speechPanel->ActiveSelf()) StartTypewriter();
}

// The whole text is laid out once, so that the panel does not grow with the letters.
void FTUEModal::StartTypewriter() {
    // Typing counts from now, not from the frame's end, so a tap in between can't end the step.
    // Cancelling the earlier start keeps two calls in one frame from starting the animation twice.
    SetTyping(true);
    Waiting::Cancel(typewriterStart);
    typewriterStart = Waiting::AtFrameEnd(*this, 1, [this] {
        descriptionLayout->SetMinHeight(description->Transform().Size().y);
        ClearViewOfLitObjects();
        typewriter->PlayAnimationByName("typewriter", [this] { SetTyping(false); });
    });
}

// A bubble that covers what it explains moves to the nearer side of it, where there is room. One with a hint below it
// stays where both fit.
void FTUEModal::ClearViewOfLitObjects() {
    constexpr float gap = 14;
    RectTransform& panel = speechPanel->Transform();
    RectTransform const& screen = speechPanel->Parent()->Transform();
    RectTransform const& bubble = description->Owner().Parent()->Transform();
    Rect const lit = spotlight.AreaIn(screen);
    float const top = panel.To(screen, panel.Rectangle().Max()).y,
                bottom = bubble.To(screen, bubble.Rectangle().Min()).y;
    if (step->TapScreen || lit.Empty() || lit.Max().y <= bottom || lit.Min().y >= top) return;
    // Each is the distance that leaves the gap. With the bubble from 100 to 300 and the lit area
    // from 250 to 400, up is 400 + 14 - 100 = 314 and down is 300 + 14 - 250 = 64, so it sinks by
    // 64 if there is room. A tie goes up.
    float const up = lit.Max().y + gap - bottom, down = top + gap - lit.Min().y;
    bool const fitsAbove = top + up <= screen.Rectangle().Max().y;
    bool const fitsBelow = bottom - down >= screen.Rectangle().Min().y;
    if (!fitsAbove && !fitsBelow) return;
    float const shift = fitsAbove && (up <= down || !fitsBelow) ? up : -down;
    panel.SetAnchoredPosition(panel.AnchoredPosition() + Vector2{0, shift});
}

// The flag and the blocker change together: one makes the tap handlers refuse, the other covers
// the screen.
void FTUEModal::SetTyping(bool on) {
    typeWriterAnimationInProgress = on;
    inputBlocker->SetActive(on);
}

// BlockInput took the button's action away, so each step sets it anew. For a step that needs a lit
// button the full-screen one is switched off, or it would catch the tap.
void FTUEModal::OnShowComplete() {
    phase = Phase::Shown;
    fullScreenButton->SetAction([this] { ProgressFTUE(); });
    fullScreenButton->SetActive(step->TapScreen);
    QuizoraLogger::FTUELogger::FTUEModalAppear(step->Reference, FTUEManager::ActiveTriggerParameter());
}

void FTUEModal::LateUpdate() {
    // Steps that end with a tap anywhere listen to no buttons, so ButtonToTap is null and the hand
    // stays hidden.
    pointer->SetActive(phase == Phase::Shown && !typeWriterAnimationInProgress && spotlight.ButtonToTap());
    // A card is still face down when its lesson begins.
    if (phase == Phase::Shown && step->TapScreen && LacksObjects()) Highlight();
    if (phase != Phase::Shown || typeWriterAnimationInProgress) return;
    // Somebody else has ended the step.
    if (FTUEManager::ActiveFTUE() != step) return GoOnOrClose();
    if (!step->TapScreen) WatchButton();
}

// A list may be built anew while the step points into it.
void FTUEModal::WatchButton() {
    if (!spotlight.ButtonToTap()) Highlight();
    if (Button const* const button = spotlight.ButtonToTap()) {
        PointAt(button->Transform());
        Waiting::Cancel(patience);
    } else if (!Waiting::Pending(patience)) {
        // The limit is chosen when the wait begins, and a pending wait is not restarted each
        // frame. A button that answers cancels it, so the next wait counts from zero.
        double const seconds = LacksObjects() ? secondsWithNothingToTap : secondsWithADisabledButton;
        patience = Waiting::After(*this, seconds, [this] { GiveUpStep(); });
    }
}

// Near the lower edge of the screen the hand comes from above. It reaches in only so far that the words stay in view.
void FTUEModal::PointAt(RectTransform const& button) {
    constexpr float reach = 26, handLength = 115;
    RectTransform const& screen = pointer->Parent()->Transform();
    Rect const area = button.Rectangle();
    Vector2 tip = area.Center();
    bool const fromAbove = button.To(screen, tip).y - screen.Rectangle().Min().y < handLength;
    // From below, a button reaching from -100 to 100 is touched at -74, 26 inside its edge. One
    // from -20 to 20 is touched at its centre, since the tip goes no further.
    tip.y = fromAbove ? std::max(tip.y, area.Max().y - reach) : std::min(tip.y, area.Min().y + reach);
    pointer->Transform().SetPosition(button.ToWorld(tip));
    pointer->Transform().SetRotation(fromAbove ? 150 : 0);
}

// Ending a step.

// The step lasts until the button's own action has run, also when that was set after this listener.
void FTUEModal::OnButtonTapped() {
    if (typeWriterAnimationInProgress || phase != Phase::Shown) return;
    QuizoraLogger::FTUELogger::FTUEButtonClick(step->Reference);
    BlockInput();
    Waiting::AtFrameEnd(*this, 1, [this] {
        // The button's own action may have ended the step already; completing again would then hit
        // whichever step is active now.
        if (FTUEManager::ActiveFTUE() == step) FTUEManager::OnComplete();
        GoOnOrClose();
    });
}

// True even while the text is still being typed: ProgressFTUE ignores the press then, but it is
// used up all the same.
bool FTUEModal::ProgressByBackButton() {
    if (!FTUEManager::IsActive() || !FTUEManager::ActiveFTUE()->TapScreen) return false;
    ProgressFTUE();
    return true;
}

void FTUEModal::ProgressFTUE() {
    if (typeWriterAnimationInProgress || phase != Phase::Shown) return;
    BlockInput();
    FTUEManager::OnComplete();
    GoOnOrClose();
}

void FTUEModal::GiveUpStep() {
    Log::Warning("The tutorial step " + step->Reference + " has nothing to tap and is dropped");
    BlockInput();
    FTUEManager::Drop();
    GoOnOrClose();
}

// Can be called repeatedly, as endings do before GoOnOrClose does it again. The full-screen button
// stays on without an action and swallows taps until the next step is shown.
void FTUEModal::BlockInput() {
    phase = Phase::Changing;
    Waiting::Cancel(patience);
    RemoveListenerForEvent(EventKeys::FTUEHighlightObjectReady);
    spotlight.ReleaseButtons();
    fullScreenButton->RemoveActions();
    fullScreenButton->SetActive(true);
}

void FTUEModal::GoOnOrClose() {
    BlockInput();
    if (FTUEManager::IsActive()) return ProgressToNextFTUEStep();
    // Initialize forbade dismissal, so it has to be allowed before Dismiss.
    SetDismissability(ModalDismissability::Dismissable);
    Dismiss();
}

// The old objects go back only after the popup is hidden, and a frame passes before new ones are
// lit. The tutorial may end meanwhile, so it is asked again before its active step is read.
void FTUEModal::ProgressToNextFTUEStep() {
    ActionQueue queue(*this);
    queue.Enqueue([this](Callback resume) { Animator().Hide(resume); });
    queue.EnqueueImmediateConsuming([this] { spotlight.Restore(); });
    queue.Enqueue([this](Callback resume) { Waiting::AtFrameEnd(*this, 1, resume); });
    queue.EnqueueImmediateConsuming([this] {
        if (!FTUEManager::IsActive()) return GoOnOrClose();
        step = FTUEManager::ActiveFTUE();
        InitForFTUE(true);
    });
    queue.Start();
}
