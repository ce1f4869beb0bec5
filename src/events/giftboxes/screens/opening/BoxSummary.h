// Everything that one gift box held, as small cards side by side.
#pragma once
#include "rewards/ItemAmounts.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

class GridGroup;
namespace View {
class RewardCard;
}

class BoxSummary : public Component {
public:
    // The cards have their places, and stay unseen until they are switched on.
    std::vector<Ref<View::RewardCard>> Deal(Model::ItemAmounts const& amounts);

private:
    friend struct Describe<BoxSummary>;

    Ref<GridGroup> grid;
    Ref<Utilities::MultiPrefabInstantiator> cardInstantiator;
};
