// The page of a rivals event. It shows the phase that the player is in: choosing a prize, meeting the opponent, racing
// him. How it went is told by a dialog.
#pragma once
#include "events/rivals/ActiveRivalry.h"
#include "events/screens/page/BasicEventPanel.h"

class RivalEventPanelActiveRivalry;
class RivalEventPanelBountySelect;
class RivalEventPanelMatchmaking;
struct RivalMatchmakingResult;

class RivalEventPanel : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;
    void OnShown() override;
    void OnHidden() override;

private:
    friend struct Describe<RivalEventPanel>;

    void HideAll();
    void ShowBountySelection();
    void ShowMatchmaking(RivalEventHelper::GeneratedBounty const& bounty);
    void BeginRivalry(RivalMatchmakingResult const& result);
    void ShowActiveRivalry(ActiveRivalry const& rivalry);
    void ShowCompletion();
    void TellThatMatchmakingIsOver();
    void TellOfMissingCoins(Model::ItemAmount const& cost) const;

    Ref<RivalEventPanelBountySelect> bountySelectContent;
    Ref<RivalEventPanelMatchmaking> matchmakingContent;
    Ref<RivalEventPanelActiveRivalry> activeRivalryContent;

    std::shared_ptr<LiveDynamicEvent> rivalEvent;
    bool panelActive = false;
};
