// The tabs of the lobby, found by their names or their classes.
#pragma once
#include "engine/objects/SceneObject.h"
#include "lobby/screens/navigation/LobbyNavigationPanel.h"
#include "lobby/screens/navigation/NavigationPanelController.h"

class LobbyPanelController : public NavigationPanelController<LobbyNavigationPanel> {
public:
    static constexpr char const* HOME = "Home";

    // Begins at home, wherever its cell stands among the tabs that are switched on.
    void Initialize();
    // Nothing happens for a name that no panel has.
    void SelectLobbyPanel(std::string_view panelName);
    void SelectLobbyPanel(int index) { SelectPanel(index); }

    // None when no panel carries such a component.
    template <class Kind> Kind* GetPanel() const {
        for (auto const& panel : panels)
            if (auto* const found = panel->Owner().Get<Kind>()) return found;
        return nullptr;
    }
};
