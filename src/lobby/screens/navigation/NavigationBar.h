// A row of cells of which one is selected. It reports taps on the others.
#pragma once
#include "engine/frame/Event.h"
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class NavigationBarCell;
struct NotificationStatus;
struct Sprite;
class Template;

class NavigationBar : public Component {
public:
    Event<int> CellClick;

    // Ids count from 0, in the order of adding.
    void AddCell(int id, std::string const& label, std::shared_ptr<Sprite const> const& unselectedIcon,
                 std::shared_ptr<Sprite const> const& selectedIcon, bool visible = true);
    NavigationBarCell& GetCell(int id) const;
    // Raises no event.
    void SelectCell(int id);
    void OnCellClick(int id);
    void ToggleInput(bool enable) { inputEnabled = enable; }

    void SetNotification(int id, NotificationStatus const& status);
    void SetNotification(int id, std::string const& text);
    void HideNotification(int id);

private:
    friend struct Describe<NavigationBar>;

    std::shared_ptr<Template const> navBarCellTemplate;
    std::vector<Ref<NavigationBarCell>> cells;
    int currentActiveCellId = -1;
    bool inputEnabled = true;
};
