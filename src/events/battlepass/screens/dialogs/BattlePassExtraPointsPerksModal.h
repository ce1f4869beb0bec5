// Shows how many crowns the better boxes of a stage would bring with the premium pass.
#pragma once
#include "events/battlepass/BattlePassPayloads.h"
#include "ui/dialogs/GenericModal.h"

namespace Utilities {
class MultiPrefabInstantiator;
}

class BattlePassExtraPointsPerksModal : public GenericModal {
public:
    void Initialize(BattlePassPromptModalData const& data);

private:
    friend struct Describe<BattlePassExtraPointsPerksModal>;
    static void ShowBox(SceneObject& box, Utilities::MultiPrefabInstantiator& points, std::vector<int> const& bonuses,
                        std::size_t place);

    Ref<JButton> goButton;
    Ref<SceneObject> okButton; // in its place where the pass cannot be bought
    Ref<SceneObject> silverBox;
    Ref<Utilities::MultiPrefabInstantiator> silverBoxBattlePassPointInstantiator;
    Ref<SceneObject> goldenBox;
    Ref<Utilities::MultiPrefabInstantiator> goldenBoxBattlePassPointInstantiator;
};
