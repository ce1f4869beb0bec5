// Where a long touch would open the console. It opens nothing: the console has no screen, and `drive` types for it.
#pragma once
#include "engine/objects/Component.h"

class LongTouchDetector : public Component {
public:
    float holdTime = 1.5f; // seconds

private:
    float touchStart = 0;
    bool consoleOpen = false;
};
