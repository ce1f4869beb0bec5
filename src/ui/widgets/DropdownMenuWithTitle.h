// A dropdown whose first entry only says what is to be chosen.
#pragma once
#include "engine/controls/Dropdown.h"

namespace View {
class DropdownMenuWithTitle : public Component {
public:
    void Initialize(std::string title);
    Dropdown& DropdownComponent() const { return *Owner().Get<Dropdown>(); }

    bool SelectedValueIsNotTitle() const { return DropdownComponent().Value() != 0; }
    // Among the real options; -1 while the title shows.
    int RectifiedSelectedValue() const { return DropdownComponent().Value() - 1; }
};
}
