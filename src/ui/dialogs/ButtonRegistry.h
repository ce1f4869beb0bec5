// Buttons whose actions are taken away together.
#pragma once
#include "ui/buttons/JButton.h"

#include <vector>

class ButtonRegistry {
public:
    explicit ButtonRegistry(std::vector<Ref<JButton>> first)
        : buttons(std::move(first)) {}

    void Register(std::vector<Ref<JButton>> const& more) { buttons.insert(buttons.end(), more.begin(), more.end()); }
    // Buttons that no longer exist are passed over. The list itself is kept, so a later call goes
    // through the same buttons again, with those registered since.
    void RemoveActions() const {
        for (Ref<JButton> const& button : buttons)
            if (button) button->RemoveActions();
    }

private:
    std::vector<Ref<JButton>> buttons;
};
