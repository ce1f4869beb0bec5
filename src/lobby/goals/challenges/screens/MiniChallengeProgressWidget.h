// The mini challenge during a match: a small bar or a check mark. A tap tells what it asks and pays.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "lobby/goals/challenges/GameMiniChallenge.h"

class Image;
class ItemAmountDisplay;
class JButton;
class ProgressBar;
class Text;
class Tooltip;
namespace Game {
class IMode;
}

class MiniChallengeProgressWidget : public Component {
public:
    // Hides in a match without a challenge.
    void Initialize(Game::IMode const& mode);
    // Calls back at once when nothing has changed.
    void AnimateToNewProgress(Game::IMode const& mode, Callback onComplete = {});

private:
    friend struct Describe<MiniChallengeProgressWidget>;
    void ShowCount(int count);
    void AnimateCheckmark(Callback onComplete);

    Ref<ProgressBar> progressBar;
    Ref<SceneObject> checkmarkContainer;
    Ref<Image> checkmark;
    Ref<Text> shortDescription;
    Ref<JButton> tooltipButton;
    Ref<Tooltip> tooltip;
    Ref<ItemAmountDisplay> tooltipRewardDisplay;

    Model::GameMiniChallenge::ProgressData shown;
    bool useProgressBar = false;
};
