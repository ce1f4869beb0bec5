// The legendary expert of a stage, and how many of the six who bring him the player has. A tap shows them all.
#pragma once
#include "engine/objects/Component.h"
#include "lobby/stages/records/Stage.h"

class CollectExpertsView;
class ExpertMenuItem;
class StagePopups;
class Text;

class StageExperts : public Component {
public:
    void Initialize(StagePopups& popups);
    // Hides on a stage without a legendary expert.
    void UpdateExperts(Model::Stage const& stage);

private:
    friend struct Describe<StageExperts>;
    void ToggleExpertInfoPanel();

    Ref<ExpertMenuItem> legendaryCard;
    Ref<Text> unlockedExpertCount;
    Ref<SceneObject> expertPanel;
    Ref<CollectExpertsView> collectExpertsView;
    Ref<StagePopups> stagePopups;
    std::string stageReference;
};
