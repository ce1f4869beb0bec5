// How a kind of live event works, in a few lines.
#pragma once
#include "events/EventPayloads.h"
#include "ui/dialogs/GenericModal.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

class EventInfoModal : public GenericModal {
public:
    using Data = EventInfoModalData;

    void Initialize(Data const& data);

private:
    friend struct Describe<EventInfoModal>;

    Ref<SceneObject> frame;
    Ref<Text> title;
    Ref<Utilities::MultiPrefabInstantiator> eventInfoSectionInstantiator;
};
