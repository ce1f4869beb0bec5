// A small badge on the way to a feature that says from which level it is open.
#pragma once
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class Text;

class LevelRequirementIcon : public Component {
public:
    // It hides for a player who has that level.
    void Initialize(bool show, int requiredLevel);

private:
    friend struct Describe<LevelRequirementIcon>;

    Ref<Text> text;
};
