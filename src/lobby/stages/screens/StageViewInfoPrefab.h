// What a kind of event shows below its stage's picture in place of the usual cost and prizes. It joins by a row in
// assets/tables/StageInfoPanels.xml.
#pragma once
#include "engine/objects/Component.h"
#include "lobby/stages/records/Stage.h"

class StageViewInfoPrefab : public Component {
public:
    StageStore::Row Stage;

    virtual void Initialize(StageStore::Row const& stage) { Stage = stage; }
};
