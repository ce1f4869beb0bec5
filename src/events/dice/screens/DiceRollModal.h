// Replays how the player's dice rolled: each falls, and he walks on by its points, past what he has won. All of it is
// his before the dialog opens.
#pragma once
#include "events/dice/DicePayloads.h"
#include "ui/dialogs/GenericModal.h"

class DiceRewardsSection;
class DiceRollSection;

class DiceRollModal : public GenericModal {
public:
    using Data = DiceRollModalData;
    void Initialize(Data const& data);

protected:
    void OnShowComplete() override;
    void BeforeHide() override;

private:
    friend struct Describe<DiceRollModal>;

    int GetNumDiceToAnimate() const;
    void BeginAnimation();
    void PlayRewardGrantAnimation(int tier, Callback onComplete);
    void ShowOutcome();
    void RevealTheRest();
    void End();

    Ref<JButton> okButton;
    Ref<DiceRollSection> diceSection;
    Ref<DiceRewardsSection> rewardPath;

    Data data;
    ActionQueue sequence;
    std::vector<std::shared_ptr<GrantedRewards>> keptBack;
    bool dataAlreadyShown = false;
    bool done = false;
    bool revealing = false; // an opened box hides the dialog for a while
    int lastRevealed = 0;   // the points that the prize needed
    Callback onceBack;      // when nothing covers the dialog any more
};
