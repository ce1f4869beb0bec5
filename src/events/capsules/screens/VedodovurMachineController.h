// Between a capsule machine's rules and its screen: it hands the view what to show, turns a tap into a pull with all
// that follows, and asks before the player leaves a discount behind. Stages and events each have one of their own.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "events/capsules/screens/VedodovurMachineView.h"

namespace View {

class VedodovurMachineController : public EventListeningBehaviour {
public:
    // The machine has become visible.
    virtual void OnShown();
    // It is about to go out of sight, perhaps in the middle of a pull: the player has the prize all the same.
    void OnHidden();
    // The only way out: it does nothing while a capsule is on its way.
    void TryClose(Callback const& closeAction);

    VedodovurMachineViewModel const& DisplayedViewData() const { return displayedViewData; }
    bool PullLocked = false;

protected:
    void Initialize(std::unique_ptr<VedodovurMachinePuller> puller, IVedodovurMachineView& machineView);

    virtual JButton& InfoButton() const = 0;
    virtual std::string MachineOrEventName() const = 0;
    virtual std::shared_ptr<IVedodovurMachineViewThemeConfig> ThemeConfig() const = 0;
    virtual std::unique_ptr<IVedodovurAssetFetcher> AssetFetcher() const = 0;
    // Whether the way out can be tapped.
    virtual void ToggleClosing(bool on) = 0;

    VedodovurMachinePuller& MachinePuller() const { return *machinePuller; }

private:
    VedodovurMachineViewModel GetViewData(VedodovurCurrentBet const& newBet = {});
    void UpdateView(bool firstUpdate, VedodovurCurrentBet const& newBet = {});

    void BeginPullItemFlow();
    void PullItem(std::function<void(VedodovurMachinePuller::PullItemResult const&)> const& onSuccess);
    void ShowOutOfCurrencyModal(Model::ItemAmount const& cost) const;
    void GrantAndAnimateCompletionRewardIfEligible(Callback onRewardGranted, Callback const& onNotEligible);
    void CelebrateDiscount(VedodovurMachinePuller::PullItemResult const& pullResult, Callback onComplete);
    void ChangeBetFlow(VedodovurFinalizedBetTier const& newBet);

    void LeaveInteractiveState();
    void EnterInteractiveState(bool firstTime);
    void ShowInfoModal() const;
    void AskBeforeForfeit(Callback const& closeAction);

    std::unique_ptr<VedodovurMachinePuller> machinePuller;
    IVedodovurMachineView* view = nullptr; // stands below this screen, and lives as long
    VedodovurMachineViewModel displayedViewData;
    ActionQueue flow;
    std::shared_ptr<GrantedRewards> keptBack; // off the top bar until it is revealed
    bool interactive = false;
};

}
