// A tab of the lobby. It joins by a row in assets/tables/LobbyPanels.xml.
#pragma once
#include "lobby/screens/navigation/NavigationPanel.h"

class LobbyNavigationPanel : public NavigationPanel {
public:
    NotificationStatus Notification() const override { return NotificationStatus(); }
};

template <> struct Describe<LobbyNavigationPanel> {
    using Base = NavigationPanel;
    static constexpr std::string_view name = "LobbyNavigationPanel";
    static constexpr FieldList<> fields{};
};
