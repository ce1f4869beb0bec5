// One of the two players on the results screen. Who has not lost wears a crown and stands in the light.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;
class Animator;
class Text;
class UserAvatarDisplay;
namespace Game {
class GameOpponentData;
}

class ResultsAvatarAnimator : public Component {
public:
    // The factor multiplies its duration.
    void PlayAvatarBounce(float factor, Callback onComplete);

    // Called by the clip.
    void CallOnComplete() { SafeInvoke(std::exchange(curOnComplete, {})); }
    void ResetAnimatorState();

private:
    friend struct Describe<ResultsAvatarAnimator>;
    Ref<Animator> animator;
    Callback curOnComplete;
};

class ResultsAvatar : public Component {
public:
    void InitializeForLocalUser(bool withGodRays, bool withCrown, bool withName);
    // Without an opponent it hides.
    void InitializeForOpponent(Game::GameOpponentData const* opponent, bool crownAndGodRays, bool showLevel);
    void ToggleComponents(bool withGodRays, bool withCrown);
    void PlayAvatarBounceAnimation(float factor, Callback onComplete = {});
    UserAvatarDisplay& Avatar() const { return *avatar; }

private:
    friend struct Describe<ResultsAvatar>;
    Ref<SceneObject> crown;
    Ref<Text> userName;
    Ref<UserAvatarDisplay> avatar;
    Ref<SceneObject> godRays;
    Ref<ResultsAvatarAnimator> animator;
};
