/*
 * Replays a finished roll result as one queue: a die falls, the path advances by its points, and
 * prizes on the way are revealed in another view before the queue goes on. Initialize stores the
 * result and locks the dialog, the first OnShowComplete starts the replay, and End unlocks it. A
 * reveal that hides the dialog merely holds the queue up; any other hiding during the replay
 * cancels it, shows the outcome and leaves the remaining reveals to the next OnShowComplete. The
 * flags and onceBack tell these cases apart.
 */
#include "events/dice/screens/DiceRollModal.h"

#include "events/dice/screens/DiceRewardsSection.h"
#include "events/dice/screens/DiceRollSection.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/reveal/PostAnimationsDecorator.h"
#include "rewards/screens/topbar/TopBar.h"
#include "ui/ScreenKit.h"

template <> struct Describe<DiceRollModal> {
    using Base = GenericModal;
    using Self = DiceRollModal;
    static constexpr std::string_view name = "DiceRollModal";
    static constexpr FieldList fields{Member<&Self::okButton>, Member<&Self::diceSection>, Member<&Self::rewardPath>};
};
template struct Registered<DiceRollModal>;

void DiceRollModal::Initialize(Data const& shown) {
    // A dialog that is used again may still have a replay queued, whose entries would read the new
    // data.
    sequence.Cancel();
    data = shown;
    keptBack.clear();
    // What KeepBack returns is held until End clears the list.
    for (auto& [tier, granted] : data.Result.GrantedRewards) keptBack.push_back(TopBar::KeepBack(granted));
    dataAlreadyShown = done = revealing = false;
    onceBack = {};
    lastRevealed = 0;
    Callback const dismiss = [this] { Dismiss(data.OnComplete); };
    SetCloseAndBackButtonAction(dismiss);
    okButton->SetAction(dismiss);
    okButton->SetActive(false);
    SetDismissability(ModalDismissability::NotDismissable);
    diceSection->Initialize(static_cast<int>(data.Result.Progressions.size()));
    rewardPath->Initialize(data.DiceEvent, data.Result.StartingProgress, false,
                           DiceRewardsSection::PrizeShowcaseTypes::NextPrize);
}

void DiceRollModal::OnShowComplete() {
    // The first showing starts the replay. Later ones run onceBack, which is emptied before the
    // call, so it runs once and may be set anew meanwhile.
    if (!std::exchange(dataAlreadyShown, true)) return BeginAnimation();
    SafeInvoke(std::exchange(onceBack, {}));
}

// Whatever covers the dialog ends the replay: nothing moves out of sight, and it would wait for ever. The prizes that
// it did not reach are revealed when the dialog is back.
void DiceRollModal::BeforeHide() {
    // Nothing to do if the replay is over, if a reveal is what hides the dialog, if a continuation
    // already waits, or if the replay has yet to start, which OnShowComplete will see to.
    if (done || revealing || onceBack || !dataAlreadyShown) return;
    // This stops only the dialog's own queue. The path has another for its walk, which ends when
    // ShowOutcome initializes it again.
    sequence.Cancel();
    ShowOutcome();
    onceBack = [this] { RevealTheRest(); };
}

void DiceRollModal::ShowOutcome() {
    // Starting at 25 with rolls worth 4 and 6 gives 35, which is capped at a last threshold of 30.
    int reached = data.Result.StartingProgress;
    for (auto const& roll : data.Result.Progressions) reached += roll.ProgressMade;
    rewardPath->Initialize(data.DiceEvent, std::min(reached, data.DiceEvent->MaxTierReward()->PointsThreshold), true,
                           DiceRewardsSection::PrizeShowcaseTypes::NextPrize);
    diceSection->TearDown();
}

void DiceRollModal::RevealTheRest() {
    sequence = ActionQueue(*this);
    auto const& prizes = data.Result.GrantedRewards;
    // The grants are ordered by points. With prizes at 10, 20 and 30 and lastRevealed at 10, those
    // at 20 and 30 are queued.
    for (auto prize = prizes.upper_bound(lastRevealed); prize != prizes.end(); ++prize)
        sequence.Enqueue(
            [this, tier = prize->first](Callback resume) { PlayRewardGrantAnimation(tier, std::move(resume)); });
    sequence.EnqueueImmediateConsuming([this] { End(); });
    sequence.Start();
}

// Those that fall once the end of the path is reached have nothing to show.
int DiceRollModal::GetNumDiceToAnimate() const {
    // With 10 points to go and rolls worth 4, 6 and 3, two dice are counted: 10 - 4 - 6 leaves 0,
    // and the third is skipped.
    int left = data.DiceEvent->MaxTierReward()->PointsThreshold - data.Result.StartingProgress;
    int dice = 0;
    for (auto const& roll : data.Result.Progressions) {
        if (left <= 0) break;
        left -= roll.ProgressMade;
        ++dice;
    }
    return dice;
}

void DiceRollModal::BeginAnimation() {
    sequence = ActionQueue(*this);
    sequence.EnqueueDelay(*this, 0.5f);
    for (int i = 0; i < GetNumDiceToAnimate(); ++i) {
        auto const [roll, points] = data.Result.Progressions[static_cast<std::size_t>(i)];
        sequence.Enqueue([this, roll](Callback resume) { diceSection->RollOneDie(roll, std::move(resume)); });
        sequence.EnqueueDelay(*this, 0.3f);
        sequence.Enqueue([this, points](Callback resume) {
            // The path gets resume as its onComplete, so the next die waits for the whole walk,
            // including the reveals within it.
            rewardPath->AnimateToNewProgress(
                points, [this](int tier, Callback next) { PlayRewardGrantAnimation(tier, std::move(next)); }, resume);
        });
        sequence.EnqueueDelay(*this, 0.3f);
    }
    // From here on the entries are queued even when no die is animated, so End is still reached
    // and the dialog can be closed.
    sequence.EnqueueDelay(*this, 0.2f);
    sequence.Enqueue([this](Callback resume) { diceSection->CleanUpAfterAllDiceRolled(std::move(resume)); });
    sequence.EnqueueDelay(*this, 0.1f);
    sequence.EnqueueImmediateConsuming([this] { End(); });
    sequence.Start();
}

void DiceRollModal::PlayRewardGrantAnimation(int tier, Callback onComplete) {
    auto const granted = data.Result.GrantedRewards.find(tier);
    // A tier without a grant calls back at once, or the queue that waits for it would stand still.
    if (granted == data.Result.GrantedRewards.end()) return void(SafeInvoke(onComplete));
    // Set before the trigger: the view may hide the dialog, and BeforeHide must then leave the
    // queue alone.
    revealing = true;
    lastRevealed = tier;
    // If the dialog isn't fully shown again when the view closes, the continuation is parked in
    // onceBack for the next OnShowComplete.
    Callback const onClose = [this, onComplete] {
        revealing = false;
        DisplayState() == ModalDisplayState::Shown ? void(SafeInvoke(onComplete)) : void(onceBack = onComplete);
    };
    EventManager::Trigger(EventKeys::ShowObtainRewardsView, {.GrantedRewards = granted->second,
                                                             .OnClose = WhileAlive(*this, onClose),
                                                             .CurrencyLayoutRect = rewardPath->PrizeShowcaseItem(),
                                                             .SuppressPostRewardAnims = true,
                                                             .SuppressPostGiftBoxTriggers = true});
}

void DiceRollModal::End() {
    done = true;
    keptBack.clear();
    rewardPath->SetScrolling(true);
    diceSection->TearDown();
    okButton->SetActive(true);
    SetDismissability(ModalDismissability::Dismissable);
    std::vector<GrantedRewards> grants;
    for (auto const& [tier, granted] : data.Result.GrantedRewards) grants.push_back(granted);
    // The reveals suppressed their follow-up animations, so those of all grants are played here
    // together.
    if (!grants.empty()) PostAnimationsDecorator(grants).SequenceAnimation().Start();
}
