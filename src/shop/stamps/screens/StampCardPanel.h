// The player's active stamp card above a shop. It keeps itself up to date, and takes no room while there is none.
#pragma once
#include "core/flow/EventListeningBehaviour.h"

template <class T> struct Describe;

namespace View {

class StampCardController;

class StampCardPanel : public EventListeningBehaviour {
public:
    void Start() override;

private:
    friend struct Describe<StampCardPanel>;

    void Refresh();

    Ref<SceneObject> stampCardContainer;
    Ref<StampCardController> stampCard;
};

}
