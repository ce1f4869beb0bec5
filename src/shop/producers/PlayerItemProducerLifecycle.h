// Keeps the player's producers in step with the items that stand for them, for as long as its scene runs.
#pragma once
#include "core/flow/EventListeningBehaviour.h"

namespace Model {

struct InventoryChangedData;
struct ItemProducer;

class PlayerItemProducerLifecycle : public EventListeningBehaviour {
public:
    // Clears the expired ones away first.
    void Initialize();
    // Its record goes, and all its items.
    static void Retire(ItemProducer const& producer);

private:
    static void CreateOrKillItemProducers(InventoryChangedData const& change);
};

}
