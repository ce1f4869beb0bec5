// The level of a gift box, as a number on its corner.
#pragma once
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class Text;

namespace Model {

class LevelDisplay : public Component {
public:
    void SetLevel(int level);

private:
    friend struct Describe<LevelDisplay>;

    Ref<Text> levelText;
};

}
