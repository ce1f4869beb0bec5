// For developers: frames a second, memory and the scene, above everything else.
#pragma once
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class Text;

class ClientStatsDisplay : public Component {
public:
    void Update() override;

private:
    friend struct Describe<ClientStatsDisplay>;

    Ref<Text> figures;
    int frames = 0;
    double since = 0; // the last figures
};
