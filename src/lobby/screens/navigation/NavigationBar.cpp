/*
 * Builds a row of cells and moves the selection along it. A tap arrives through the callback that
 * AddCell gives the cell and goes to OnCellClick, which selects the cell and then raises
 * CellClick. Code that calls SelectCell gets the same look but no event, so a listener may call it
 * without starting a loop.
 */
#include "lobby/screens/navigation/NavigationBar.h"

#include "lobby/screens/navigation/NavigationBarCell.h"
#include "ui/ScreenKit.h"

template <> struct Describe<NavigationBar> {
    static constexpr std::string_view name = "NavigationBar";
    static constexpr FieldList fields{Member<&NavigationBar::navBarCellTemplate>};
};
template struct Registered<NavigationBar>;

void NavigationBar::AddCell(int id, std::string const& label, std::shared_ptr<Sprite const> const& unselectedIcon,
                            std::shared_ptr<Sprite const> const& selectedIcon, bool visible) {
    auto& cell = Instantiate<NavigationBarCell>(*navBarCellTemplate, Owner());
    // GetCell uses the id as the index into this list, so an id must equal the number of cells
    // added before it.
    cells.push_back(cell);
    cell.Initialize(label, unselectedIcon, selectedIcon, visible, [this, id] { OnCellClick(id); });
}

NavigationBarCell& NavigationBar::GetCell(int id) const { return *cells.at(id); }

void NavigationBar::SelectCell(int id) {
    if (id == currentActiveCellId) return;
    // At the start the id is -1 and there is no cell to deselect.
    if (currentActiveCellId >= 0) GetCell(currentActiveCellId).Deselect();
    GetCell(id).Select();
    currentActiveCellId = id;
}

void NavigationBar::OnCellClick(int id) {
    if (!inputEnabled || id == currentActiveCellId) return;
    SelectCell(id);
    CellClick.Raise(id);
}

void NavigationBar::SetNotification(int id, NotificationStatus const& status) { GetCell(id).SetNotification(status); }
void NavigationBar::SetNotification(int id, std::string const& text) { GetCell(id).SetNotification(text); }
void NavigationBar::HideNotification(int id) { GetCell(id).HideNotification(); }
