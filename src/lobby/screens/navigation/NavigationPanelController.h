// Tabs: makes the panels of a table, gives each a cell in the bar, and switches between them. All panels stay alive;
// only the selected one is active.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/frame/Event.h"
#include "lobby/screens/navigation/NavigationBar.h"
#include "lobby/screens/navigation/NavigationPanel.h"

class NavigationPanels : public Component {
public:
    void CreatePanels();
    // Without animation.
    void SelectPanel(int index);
    int InitialPanelIndex() const { return initialPanelIndex; }
    int Count() const { return static_cast<int>(panels.size()); }
    // The active panel still animates out.
    bool Switching() const { return selectedPanelIndex != activePanelIndex; }
    // Before the active panel is left for another one.
    Event<> Leaving;

    void UpdateAllNotifications();
    void UpdatePanelNotification(int index);
    NavigationBarCell& GetNavigationBarCell(int index) const;

protected:
    std::vector<Ref<NavigationPanel>> panels;
    int activePanelIndex = -1;

private:
    friend struct Describe<NavigationPanels>;
    void SelectPanelFromNavBar(int index);
    void UpdatePanels(int selectedIndex, bool playAnimation);
    void ShowNewPanel();

    int initialPanelIndex = 0;
    Ref<NavigationBar> navigationBar;
    std::shared_ptr<PrefabDictionary const> panelTemplates;
    Ref<SceneObject> panelContainer;
    int selectedPanelIndex = -1;
    bool panelsCreated = false;
};

// The same, for those who know the class of their panels. Its Describe says `using Base = NavigationPanels;`.
template <class Panel> class NavigationPanelController : public NavigationPanels {
public:
    Panel& operator[](int index) const { return dynamic_cast<Panel&>(*panels.at(static_cast<std::size_t>(index))); }
    // None until one is selected.
    Panel* ActivePanel() const { return activePanelIndex < 0 ? nullptr : &(*this)[activePanelIndex]; }
    std::vector<Panel*> Panels() const {
        std::vector<Panel*> all;
        for (int index = 0; index < Count(); ++index) all.push_back(&(*this)[index]);
        return all;
    }
};

template <> struct Describe<NavigationPanels> {
    static constexpr std::string_view name = "NavigationPanels";
    static constexpr FieldList fields{
        Member<&NavigationPanels::initialPanelIndex>,
        Member<&NavigationPanels::navigationBar>,
        Member<&NavigationPanels::panelTemplates>,
        Member<&NavigationPanels::panelContainer>,
    };
};
