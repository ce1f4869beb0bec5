// Ends the climb with the coins that it shows.
#pragma once
#include "ui/buttons/JButton.h"

namespace View {

class WalkAwayButton : public Component {
public:
    void SetRewardAmountText(std::string_view text);
    void SetInteractable(bool interactable);

    void Start() override;
    void OnEnable() override;

private:
    friend struct Describe<WalkAwayButton>;

    std::vector<Ref<JButton>> buttonComponents;
    std::vector<Ref<Image>> iconToChangeColour;
    Color disabledIconColor;
    Color enabledIconColor;
    std::vector<Ref<Text>> rewardAmounts;
    std::vector<Ref<SceneObject>> getTexts; // explain the amount to a player who has hardly ever walked away
};

}
