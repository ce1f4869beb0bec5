/*
 * Keeps the bar, the panels and their badges in step. A tap goes from CellClick to
 * SelectPanelFromNavBar, a call from code to SelectPanel, and both meet in UpdatePanels. This
 * hides the active panel, and ShowNewPanel finishes the switch once that panel reports that it is
 * done. In between, selectedPanelIndex already names the new panel while activePanelIndex still
 * names the old one. CreatePanels has to run before a panel can be selected.
 */
#include "lobby/screens/navigation/NavigationPanelController.h"

#include "lobby/screens/navigation/NavigationBarCell.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "ui/ScreenKit.h"

void NavigationPanels::CreatePanels() {
    if (std::exchange(panelsCreated, true)) return;
    for (std::size_t row = 0; row < panelTemplates->Length(); ++row) {
        auto& panel = Instantiate<NavigationPanel>(*(*panelTemplates)[row], *panelContainer);
        panel.Owner().SetActive(false);
        // An invisible panel stays inactive and takes no index, so the other indices have no gaps
        // and match the ids of the cells. If the second of three is invisible, the third gets
        // index 1.
        if (!panel.Visible()) continue;
        panel.PanelIndex = Count();
        panels.push_back(panel);
        panel.InitializePanel(WhileAlive(*this, [this](int index) { UpdatePanelNotification(index); }));
        navigationBar->AddCell(panel.PanelIndex, TranslationStore::GetText(panel.PanelNameTranslationKey()),
                               panel.UnselectedIcon(), panel.SelectedIcon());
    }
    navigationBar->CellClick.Add(*this, [this](int index) {
        if (ActiveAndEnabled()) SelectPanelFromNavBar(index);
    });
    UpdateAllNotifications();
}

void NavigationPanels::SelectPanel(int index) {
    // The bar raises no event here, so UpdatePanels runs just once.
    navigationBar->SelectCell(index);
    UpdatePanels(index, false);
}

void NavigationPanels::SelectPanelFromNavBar(int index) {
    if (auto const& name = panels.at(index)->UIEventName(); !name.empty()) QuizoraLogger::UIEvent(name);
    if (panels.at(index)->PanelName() == "BattlePass")
        QuizoraLogger::SetBattlePassEntryLocation(QuizoraLogger::LocationContext::Tab);
    UpdatePanels(index, true);
}

void NavigationPanels::UpdatePanels(int selectedIndex, bool playAnimation) {
    // Taps stay off until ShowNewPanel, so that a second one cannot start another switch during
    // the exit animation.
    navigationBar->ToggleInput(false);
    selectedPanelIndex = selectedIndex;
    if (activePanelIndex < 0) return ShowNewPanel();
    if (Switching()) Leaving.Raise();
    // Selecting the active panel again also comes through here, but without an exit animation and
    // without Leaving.
    panels.at(activePanelIndex)->OnHide(playAnimation && selectedIndex != activePanelIndex, WhileAlive(*this, [this] {
                                            ShowNewPanel();
                                        }));
}

void NavigationPanels::ShowNewPanel() {
    navigationBar->ToggleInput(true);
    int const left = std::exchange(activePanelIndex, selectedPanelIndex);
    if (left >= 0 && left != activePanelIndex) {
        panels.at(left)->Owner().SetActive(false);
        UpdatePanelNotification(left);
    }
    auto& panel = *panels.at(activePanelIndex);
    panel.Owner().SetActive(true);
    panel.OnShow(left != activePanelIndex);
}

void NavigationPanels::UpdateAllNotifications() {
    for (int index = 0; index < Count(); ++index) UpdatePanelNotification(index);
}

void NavigationPanels::UpdatePanelNotification(int index) {
    GetNavigationBarCell(index).SetNotification(panels.at(index)->Notification());
}

NavigationBarCell& NavigationPanels::GetNavigationBarCell(int index) const { return navigationBar->GetCell(index); }
