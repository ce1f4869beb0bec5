/*
 * Draws the ladder of a match: one rung per question, the avatars of both players, the headlines
 * and the milestone power-up button. Initialize has to come first, since it stores the match and
 * fills `tiers`, where a rung's position is its question index. Avatars are moved through
 * SetAvatarPosition alone, which clamps its rung numbers to the ladder. How a rung stands to the
 * current turn is worked out here, while PvPProgressViewTier draws it. Longer steps take a
 * callback, and the Skip methods cut short the animations that their Show counterparts start.
 */
#include "match/screens/ladder/PvPProgressView.h"

#include "app/Quizora.h"
#include "core/scheduling/GroupLock.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "lobby/goals/challenges/screens/MiniChallengeProgressWidget.h"
#include "match/ModeFactory.h"
#include "match/results/ResultsData.h"
#include "match/screens/MatchBackdrop.h"
#include "match/screens/ladder/ProgressViewAvatarContainer.h"
#include "match/screens/ladder/PvPProgressViewTier.h"
#include "match/screens/question/PowerUpButton.h"
#include "match/screens/versus/PvPProgressViewAnimationDispatcher.h"
#include "match/versus/GameOpponentData.h"
#include "rewards/screens/topbar/TopBar.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenHelper.h"

// Field gives a member a key that differs from its C++ name, such as "rungs" for tierInstantiator,
// so renaming such a member leaves its key as it is.
template <> struct Describe<PvPProgressView> {
    using Self = PvPProgressView;
    static constexpr std::string_view name = "PvPProgressView";
    static constexpr FieldList fields{
        Member<&Self::miniChallengeWidget>,
        Member<&Self::backdrop>,
        Member<&Self::content>,
        Member<&Self::headline>,
        Member<&Self::outlook>,
        Field{"rungs", &Self::tierInstantiator},
        Field{"player", &Self::playerAvatarContainer},
        Field{"opponent", &Self::opponentAvatarContainer},
        Member<&Self::tapToContinueMessage>,
        Member<&Self::fullScreenButton>,
        Field{"milestoneMaker", &Self::milestoneMakerPowerupButton},
        Member<&Self::animationDispatcher>,
    };
};
template struct Registered<PvPProgressView>;

// Setting up.

void PvPProgressView::Initialize(std::shared_ptr<Game::Match const> ofMatch) {
    // Stored before anything else, because InstantiateTiers and InitializeAvatars read it and each
    // rung gets a share in it.
    match = std::move(ofMatch);
    Game::IMode const& mode = match->Mode();
    backdrop->Show(mode.Decorator());
    InstantiateTiers();
    InitializeAvatars();
    milestoneMakerPowerupButton->Initialize(*Quizora::User, match->Tracker());
    // Hidden until PlayTierUpdateAnimations brings it out, after the avatars have climbed.
    milestoneMakerPowerupButton->Owner().SetActive(false);
    miniChallengeWidget->Initialize(mode);
    animationDispatcher->Initialize({Quizora::User, mode.Stage(), mode.GiftboxRewardTiers(), mode.SoftCurrencyBet()},
                                    playerAvatarContainer->GiftBoxHolder(), opponentAvatarContainer->GiftBoxHolder());
}

// Question and ladder share their backdrop; only what stands on it changes.
void PvPProgressView::Show() {
    // Asked before SetActive, which would make IsDisplayed true. A ladder already on screen is
    // thus not faded in a second time.
    if (!IsDisplayed()) TweenHelper::Alpha(*content, 1, 0, 0.18f);
    Owner().SetActive(true);
}

// Old rungs are destroyed and their references dropped together, so a second Initialize neither
// doubles the ladder nor keeps references to destroyed rungs. Rungs are added in the order of the
// questions, which is what lets every other method use a question index as a position in `tiers`.
void PvPProgressView::InstantiateTiers() {
    tierInstantiator->DestroyAllObjects();
    tiers.clear();
    for (int index = 0; index < match->TotalQuestions(); ++index) {
        tiers.emplace_back(tierInstantiator->InstantiateOneOfMany<PvPProgressViewTier>(nullptr, 0));
        tiers.back()->Initialize(match, index);
    }
}

// Each shows once it has been put on a rung.
void PvPProgressView::InitializeAvatars() {
    playerAvatarContainer->Owner().SetActive(false);
    playerAvatarContainer->Initialize([](UserAvatarDisplay& avatar) { avatar.InitializeForLocalUser(false); });
    opponentAvatarContainer->Owner().SetActive(false);
    // Without opponent data the container stays uninitialised, and SetAvatarPosition then leaves
    // it hidden but still runs the callback.
    if (auto const opponent = match->Mode().OpponentData())
        opponentAvatarContainer->Initialize(
            [&](UserAvatarDisplay& avatar) { opponent->SetUpAvatarDisplay(avatar, false, false, false); });
}

// Clears what the last turn left behind: the particles on the current rung, the tap overlay and
// its message. `currentTier` has to be a real rung, as at() throws for any other number; it is not
// clamped as avatar positions are.
void PvPProgressView::ResetState(int currentTier, bool gameOver) {
    for (auto const& tier : tiers) tier->RestartCyclingEventPointsFromFirstElement();
    tiers.at(currentTier)->DisableCurrentTierBlinking();
    milestoneMakerPowerupButton->ForceSetHasBeenUsedState();
    if (gameOver) milestoneMakerPowerupButton->Owner().SetActive(false);
    DisableClickAnywhereOverlay();
    HideTapToContinueGraphic();
}

// In words.

static std::string_view HeadlineKey(Game::LadderTurn const& turn) {
    using enum Game::QuestionOutcome;
    // Outcomes without a case of their own count as a miss. Only PlayerClimbProgress looks at
    // GameOver, to tell the top of the ladder from a rung on the way.
    switch (turn.Outcome) {
    case BothCorrect: return "question.both_right";
    case BothWrong: return "ladder.both_wrong";
    case OpponentLostPvP: return "ladder.opponent_out";
    case PlayerClimbProgress: return turn.GameOver ? "ladder.top_reached" : "ladder.right";
    case WalkAway: return "ladder.walked_away";
    default: return "ladder.missed";
    }
}

void PvPProgressView::ShowOpeningHeadline() {
    headline->SetText(TranslationStore::GetText("ladder.start"));
    outlook->SetText(TranslationStore::GetText("ladder.outlast"));
}

void PvPProgressView::ShowHeadline(Game::LadderTurn const& turn) {
    // Who misses after the opponent has won all the same.
    bool const stillWins = turn.GameOver && match->Results()->Won() && HeadlineKey(turn) == "ladder.missed";
    // The test for a miss compares the key itself, so whoever renames "ladder.missed" in
    // HeadlineKey has to rename it in the comparison too, or the headline for a win despite a miss
    // never shows.
    headline->SetText(TranslationStore::GetText(stillWins ? "ladder.missed_last" : HeadlineKey(turn)));
    // The next box is the middle one up to and including its own rung, and the top one after that.
    // With the middle box at index 4 and the top at 9, tier 2 gives 4 and the text says 5, tier 4
    // is the box's own rung and gives "ladder.box_next", and tier 5 gives 9 and says 10.
    int const nextBox = turn.NewTier <= turn.MiddleBoxIndex ? turn.MiddleBoxIndex : turn.TopIndex;
    // The end of the game goes before the outcome, so that a finished match never promises another
    // box. Anything but a loss names the cash that is kept.
    if (turn.GameOver)
        outlook->SetText(match->Results()->Lost()
                             ? ""
                             : TranslationStore::Format("ladder.you_keep", {match->Results()->FinalTierCashStr}));
    else if (turn.Outcome == Game::QuestionOutcome::BothCorrect)
        outlook->SetText(TranslationStore::GetText("ladder.outlast"));
    else if (nextBox == turn.NewTier)
        outlook->SetText(TranslationStore::GetText("ladder.box_next"));
    else
        outlook->SetText(TranslationStore::Format("ladder.box_at", {nextBox + 1}));
}

// Reactions.

void PvPProgressView::UpdateProgressVisualsToCurrentState(int index, bool updateOpponent) {
    // Origin and target are the same rung, so the avatar is placed and shown at once, without a
    // slide. The reactions rely on this to start from the rung of the question.
    SetAvatarPosition(*playerAvatarContainer, index, index);
    if (updateOpponent) SetAvatarPosition(*opponentAvatarContainer, index, index);
}

void PvPProgressView::ShowPrevQuestionResultBothCorrect(int index, Callback onComplete) {
    UpdateProgressVisualsToCurrentState(index, true);
    // One callback is split into two keys, one for each avatar's animation. Both keys have to be
    // used before onComplete is due, whichever animation ends first.
    auto const keys = GroupLock(std::move(onComplete)).GetNewKeys(2);
    playerAvatarContainer->PlayCorrectAnswerAnimation(keys[0]);
    opponentAvatarContainer->PlayCorrectAnswerAnimation(keys[1]);
}

void PvPProgressView::ShowPrevQuestionResultBothWrong(int index, Callback onComplete) {
    UpdateProgressVisualsToCurrentState(index, true);
    auto const keys = GroupLock(std::move(onComplete)).GetNewKeys(2);
    playerAvatarContainer->PlayShortIncorrectAnswerAnimation(keys[0]);
    opponentAvatarContainer->PlayShortIncorrectAnswerAnimation(keys[1]);
}

void PvPProgressView::ShowPrevQuestionResultOpponentLostPvP(int index, Callback onComplete) {
    UpdateProgressVisualsToCurrentState(index, true);
    auto const keys = GroupLock(std::move(onComplete)).GetNewKeys(2);
    playerAvatarContainer->PlayCorrectAnswerAnimation(keys[0]);
    opponentAvatarContainer->PlayLongIncorrectAnswerAnimationWithPermanentXMark(keys[1]);
}

void PvPProgressView::ShowPrevQuestionResultPlayerLostPvP(int index, int safeTier, Callback onComplete) {
    UpdateProgressVisualsToCurrentState(index, true);
    auto const keys = GroupLock(std::move(onComplete)).GetNewKeys(2);
    // The slide starts once the shake of the wrong answer is over. Its tween is kept so that
    // SkipPrevQuestionResultPlayerLostPvP can cancel it, and the key is used right after the
    // start, not at the end of the slide.
    playerAvatarContainer->PlayShortIncorrectAnswerAnimation([=, this] {
        playerLostPvPAvatarMoveTween = SetAvatarPosition(*playerAvatarContainer, safeTier, index);
        keys[0]();
    });
    opponentAvatarContainer->PlayCorrectAnswerAnimation(keys[1]);
}

void PvPProgressView::ShowPrevQuestionResultPlayerClimbProgress(int index, Callback onComplete) {
    UpdateProgressVisualsToCurrentState(index, false);
    playerAvatarContainer->PlayCorrectAnswerAnimation(std::move(onComplete));
}

// Takes the safe tier before the index, the other way round from
// ShowPrevQuestionResultPlayerLostPvP. Both are plain ints, so the compiler does not notice a
// swap.
void PvPProgressView::ShowPrevQuestionResultPlayerLostClimb(int safeTier, int index, Callback onComplete) {
    UpdateProgressVisualsToCurrentState(index, false);
    playerAvatarContainer->PlayShortIncorrectAnswerAnimation([=, this] {
        SetAvatarPosition(*playerAvatarContainer, safeTier, index);
        onComplete();
    });
}

void PvPProgressView::ShowPrevQuestionResultWalkAway(int index, Callback onComplete) {
    // Walking away steps down one rung. At index 0 the target of -1 is clamped to 0, so the avatar
    // stays where it is.
    SetAvatarPosition(*playerAvatarContainer, index - 1, index);
    onComplete();
}

void PvPProgressView::SkipPrevQuestionResultBothCorrect() {
    playerAvatarContainer->SkipCorrectAnswerAnimation();
    opponentAvatarContainer->SkipCorrectAnswerAnimation();
}

void PvPProgressView::SkipPrevQuestionResultBothWrong() {
    playerAvatarContainer->SkipShortIncorrectAnswerAnimation();
    opponentAvatarContainer->SkipShortIncorrectAnswerAnimation();
}

void PvPProgressView::SkipPrevQuestionResultOpponentLostPvP() {
    playerAvatarContainer->SkipCorrectAnswerAnimation();
    opponentAvatarContainer->SkipLongIncorrectAnswerAnimationWithPermanentXMark();
}

void PvPProgressView::SkipPrevQuestionResultPlayerLostPvP(int safeTier) {
    // A slide still running would go on moving the avatar after it has been placed, so it is
    // cancelled first. There is no tween if the slide has not begun or had no distance to cover.
    if (playerLostPvPAvatarMoveTween) Tweens::Cancel(playerLostPvPAvatarMoveTween->Id());
    SetAvatarPosition(*playerAvatarContainer, safeTier, safeTier);
    playerAvatarContainer->SkipShortIncorrectAnswerAnimation();
    opponentAvatarContainer->SkipCorrectAnswerAnimation();
}

// Rungs.

BoxOnRung PvPProgressView::BoxOn(int index) const {
    // A rung without a reward tier still returns its holder, only with an empty reference. Both
    // lookups use at(), so an index off the ladder throws.
    auto const& reward = match->Mode().TierInfos().at(index).RewardTier;
    return {reward ? reward->GiftBoxReference : "", tiers.at(index)->GiftBoxHolder()};
}

// Rungs between the player and the top keep their look, until their own animation says that they are safe.
void PvPProgressView::UpdateTiersAfterPhaseChange(int lastCorrectIndex) {
    // With ten rungs and a last correct index of 3, rungs 0 to 3 and the top, 9, are redrawn in
    // full, while 4 to 8 keep their background.
    for (int index = 0; index <= TopTier(); ++index)
        tiers[index]->RedrawTier(lastCorrectIndex < index && index < TopTier());
}

// At the end no rung is highlighted or animated. UpdateTiersForNewTurn claims the rungs below the
// number it gets, hence the + 1: on ten rungs a highlighted end passes 10 and claims 0 to 9, while
// an end at tier 3 without highlight passes 4 and claims 0 to 3.
void PvPProgressView::UpdateForNewTurn(int newTier, bool highlight, bool gameOver) {
    // Nothing is played for any more; who has answered the last question has climbed every rung.
    if (gameOver) return UpdateTiersForNewTurn(highlight ? TopTier() + 1 : newTier + 1, false, false);
    UpdateTiersForNewTurn(newTier, highlight, true);
    SoundManager::PlaySound(newTier == 0 ? "GameStart" : "MoneyTree");
}

// For newTier 4, rungs 0 to 3 are claimed, 3 is the one that may fade to green, and 4 may be
// highlighted. For newTier 0 nothing is claimed, as no rung has index -1.
void PvPProgressView::UpdateTiersForNewTurn(int newTier, bool highlight, bool animateJustClaimed) {
    for (int index = 0; index <= TopTier(); ++index)
        tiers[index]->UpdateTier(highlight && index == newTier, index < newTier,
                                 animateJustClaimed && index == newTier - 1, TopTier() - index);
}

// The steps run one after another: the milestone, the climb, the button, then the callback. They
// capture by copy because they may run after this call has returned. When the game is over nothing
// is queued and the callback runs at once.
void PvPProgressView::PlayTierUpdateAnimations(int targetTier, bool gameOver, int milestoneIndex,
                                               bool enableMilestoneMaker, Callback onComplete) {
    if (gameOver) return onComplete();
    ActionQueue queue(*this);
    queue.Enqueue([=, this](Callback resume) { PlayMilestoneReachedAnimation(milestoneIndex, false, resume); });
    queue.Enqueue([=, this](Callback resume) { MoveAvatars(targetTier, resume); });
    if (enableMilestoneMaker && !Game::ModeFactory::StreamLadderABTestEnabled())
        queue.EnqueueImmediateConsuming([this] {
            milestoneMakerPowerupButton->Owner().SetActive(true);
            milestoneMakerPowerupButton->UpdateQuantityAndEnabled(*Quizora::User, false, true);
        });
    queue.EnqueueImmediateConsuming(std::move(onComplete));
    queue.Start();
}

// An index of -1 or that of the top rung has nothing to play, and returns before input is frozen.
// Otherwise taps are blocked until the rung has unfolded, and are freed before onComplete, which
// may want them.
void PvPProgressView::PlayMilestoneReachedAnimation(int index, bool alphaControl, Callback onComplete) {
    if (index < 0 || index >= TopTier()) return void(SafeInvoke(onComplete));
    FreezeInteraction(true);
    tiers[index]->PlayMilestoneReachedAnimation(alphaControl, [=, this] {
        FreezeInteraction(false);
        SafeInvoke(onComplete);
    });
}

void PvPProgressView::FreezeInteraction(bool freeze) {
    fullScreenButton->SetInteractable(!freeze);
    TopBar::ToggleInput(!freeze);
}

void PvPProgressView::MoveAvatars(int targetTier, Callback onComplete) {
    // The opponent climbs along only in the versus phase. The cast is to a reference, so a mode
    // that is not a BasePvPMode throws here. Just the player's slide carries the callback; both
    // slides last equally long.
    if (dynamic_cast<Game::BasePvPMode const&>(match->Mode()).Phase() == Game::PvPModePhase::Versus)
        SetAvatarPosition(*opponentAvatarContainer, targetTier, targetTier - 1);
    SetAvatarPosition(*playerAvatarContainer, targetTier, targetTier - 1, std::move(onComplete));
}

// Returns the running slide, or null when there is none. The callback runs in either case, so a
// caller waiting for it is never left hanging. The avatar is held by reference during the slide
// and has to outlive it.
Ref<Tween> PvPProgressView::SetAvatarPosition(Avatar& avatar, int targetTier, int originTier, Callback onComplete) {
    constexpr float slideSeconds = 0.75f;
    // Clamping lets callers pass target - 1 or index - 1 unchecked. On the first rung MoveAvatars
    // passes 0 and -1, both become rung 0, and no slide is played.
    Ref const from(tiers[std::clamp(originTier, 0, TopTier())]->Owner());
    Ref const to(tiers[std::clamp(targetTier, 0, TopTier())]->Owner());
    auto const climb = [=, &avatar](float way) { avatar.StandBetween(from, to, way); };
    // The avatar is put on its starting rung before it is shown, so it does not flash up at its
    // previous place.
    if (avatar.Initialized()) {
        climb(0);
        avatar.Owner().SetActive(true);
    }
    if (!avatar.Initialized() || from == to) {
        SafeInvoke(onComplete);
        return nullptr;
    }
    if (targetTier < originTier) SoundManager::PlaySound("ladder-slide");
    return Tweens::Value(avatar.Owner(), 0, 1, slideSeconds, climb)->SetEase(Ease::InQuart).SetOnComplete(onComplete);
}

// Taps.

void PvPProgressView::RefreshPowerupButtons() {
    milestoneMakerPowerupButton->UpdateQuantityAndEnabled(*Quizora::User, false, false);
}

void PvPProgressView::OnPowerupUsed() {
    milestoneMakerPowerupButton->UpdateQuantityAndEnabled(*Quizora::User, true, false);
    SoundManager::PlaySound("LifeLine");
}

void PvPProgressView::EnableClickAnywhereOverlayWithOneTimeAction(Callback onTap) {
    // The overlay goes off before onTap runs. If onTap switches it on again for the next step,
    // that stays in force.
    fullScreenButton->SetAction([this, onTap = std::move(onTap)] {
        DisableClickAnywhereOverlay();
        onTap();
    });
    fullScreenButton->SetActive(true);
}

MiniChallengeProgressWidget& PvPProgressView::MiniChallengeWidget() const { return *miniChallengeWidget; }
