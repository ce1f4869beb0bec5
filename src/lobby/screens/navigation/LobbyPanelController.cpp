/*
 * Creates the lobby's tabs, opens the home tab and selects tabs by name. The panels must be
 * created first, because the selection searches them.
 */
#include "lobby/screens/navigation/LobbyPanelController.h"

#include "ui/ScreenKit.h"

template <> struct Describe<LobbyPanelController> {
    using Base = NavigationPanels;
    static constexpr std::string_view name = "LobbyPanelController";
    static constexpr FieldList<> fields{};
};
template struct Registered<LobbyPanelController>;

void LobbyPanelController::Initialize() {
    CreatePanels();
    SelectLobbyPanel(HOME);
}

void LobbyPanelController::SelectLobbyPanel(std::string_view panelName) {
    // The first match wins and is selected by its own PanelIndex.
    for (auto const& panel : panels)
        if (panel->PanelName() == panelName) return SelectPanel(panel->PanelIndex);
    Log::Warning("The lobby has no panel " + std::string(panelName));
}
