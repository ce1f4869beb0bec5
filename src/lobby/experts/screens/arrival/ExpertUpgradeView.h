// An expert has the whole screen: on joining the player, on rising a level, and, grandest, when a stage's full set
// brings its legendary one. Whoever plays a sequence activates the view first; a tap after its end closes it.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

#include <memory>
#include <vector>

template <class T> struct Describe;
class Animator;
class ExpertMenuItem;
class JButton;
class LabelBadge;
class Text;
namespace Model {
struct Expert;
struct PlayerExpert;
}
namespace View {
class ExpertSubjectDisplay;
}

class ExpertUpgradeView : public Component {
public:
    enum class AnimationType { UPGRADE, UNLOCK, LEGENDARY_OBTAINED };
    using Owned = std::shared_ptr<Model::PlayerExpert>;

    void Initialize();

    // Before the upgrade is made: it starts from the expert's present level.
    void PlayUpgradeAnimation(Owned const& expert, Callback onClose);
    void PlayUnlockAnimation(Owned const& expert, Callback onClose);
    void PlayLegendaryExpertAnimation(Owned const& expert,
                                      std::vector<std::shared_ptr<Model::Expert const>> const& stageExperts,
                                      Callback onClose);

    void OnDoneAnimationEnter();
    void OnViewClick();
    void Close();

private:
    friend struct Describe<ExpertUpgradeView>;

    void Begin(Owned const& expert, AnimationType type, Callback onClose);
    void Enter(std::string_view headingKey, std::string_view trigger, std::string_view sound);
    void AnimateStars();
    void AnimateBadge(int added, Callback onComplete);
    void ShowTotal(int stars);
    void SetReadyToClose();

    Ref<Animator> animator;
    Ref<ExpertMenuItem> card;
    Ref<SceneObject> tapToContinue;
    Ref<SceneObject> confetti;
    Ref<SceneObject> legendaryLight;
    std::vector<Ref<View::ExpertSubjectDisplay>> subjectDisplays;
    std::vector<Ref<ExpertMenuItem>> stageExpertCards;
    Ref<LabelBadge> totalStarBadge;
    Ref<JButton> clickAnywhereButton;
    Ref<Text> nameText;
    Ref<Text> ribbonText;

    std::shared_ptr<Model::Expert const> shownExpert;
    Callback onCloseAction;
    AnimationType animationType{};
    int currentLevel = 0;
    int totalStarsShown = 0;
    bool readyToClose = false;
};
