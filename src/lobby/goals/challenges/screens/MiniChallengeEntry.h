// A mini challenge on a card: what it asks, and what it pays. It announces the challenge, and tells its outcome.
#pragma once
#include "engine/objects/Component.h"
#include "lobby/goals/challenges/MiniChallengeViewData.h"

class ItemAmountDisplay;
class ProgressBar;
class Text;

class MiniChallengeEntry : public Component {
public:
    // Coins and gems read as money, other things as "x3".
    static void ShowReward(ItemAmountDisplay& display, Model::ItemAmountWithData const& reward);

    void InitializeForMatchmakingView(MiniChallengeViewData const& data);
    void InitializeForResults(MiniChallengeViewData const& data);

private:
    friend struct Describe<MiniChallengeEntry>;
    void Initialize(std::string_view titleKey, MiniChallengeViewData const& data, bool showProgressBar);

    Ref<Text> titleText;
    Ref<Text> descriptionText;
    Ref<ProgressBar> progressBar;
    Ref<SceneObject> miniChallengeGenericIcon;
    Ref<SceneObject> checkmarkIcon;
    Ref<ItemAmountDisplay> rewardDisplay;
};
