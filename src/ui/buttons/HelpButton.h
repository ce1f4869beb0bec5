// Makes the button beside it explain something in a message dialog.
#pragma once
#include "engine/objects/Component.h"

#include <string>

template <class T> struct Describe;

class HelpButton : public Component {
public:
    void Awake() override;

private:
    friend struct Describe<HelpButton>;

    // In a template: modalTitle="@goals.help.title"
    std::string modalTitle;
    std::string modalDescription;
};
