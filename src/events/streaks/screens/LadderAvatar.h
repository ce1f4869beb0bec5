// The player's picture on a ladder of rewards. It stands in the list's content, beside the rows, and keeps to the row
// it stands on when the list is laid out anew.
#pragma once
#include "engine/objects/Component.h"
#include "ui/tween/TweenCollection.h"

class UserAvatarDisplay;
template <class T> struct Describe;

class LadderAvatar : public Component {
public:
    void Initialize();
    void StandAt(SceneObject& anchor);
    void MoveTo(SceneObject& anchor, Callback onComplete);

    void LateUpdate() override { KeepToRow(); }

private:
    friend struct Describe<LadderAvatar>;

    void KeepToRow();

    Ref<UserAvatarDisplay> avatar;
    Ref<SceneObject> from;
    Ref<SceneObject> to;
    float way = 1;
    RunningTween move;
};
