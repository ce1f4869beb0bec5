// Takes its object away some seconds after it has started: an effect that plays once.
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;

class AutoDestroy : public Component {
public:
    void Start() override;

private:
    friend struct Describe<AutoDestroy>;

    float destroyTime = 1;
};
