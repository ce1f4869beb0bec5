// A value on its way from here to there: it moves, scales, fades or colours what it is told to.
//
//     Tweens::Scale(card, {1, 1}, 0.3f)->SetEase(Ease::OutBack).SetDelay(0.1f).SetOnComplete([=] { ... });
//
// A tween lives with its owner: it runs on while the owner is inactive and ends without completion when the owner is
// destroyed. It never completes inside the call that starts it, so there is always time to set the rest.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/motion/Curve.h"
#include "engine/motion/Ease.h"
#include "engine/objects/SceneObject.h"
#include "engine/values/Color.h"

class Tween : public Referable {
public:
    int Id() const { return id; }
    float Delay() const { return delay; }
    float Duration() const { return duration; }
    std::function<void()> const& OnComplete() const { return onComplete; }

    // All of these may be changed while it runs.
    Tween& SetDelay(float seconds);
    Tween& SetEase(Ease to);
    Tween& SetCurve(Curve to);
    // The one action at the end; a later one replaces it.
    Tween& SetOnComplete(std::function<void()> action);
    // There and back so many times, each way taking the duration; below zero for ever.
    Tween& PingPong(int times = 1);
    // From the start again; below zero for ever. `atEachEnd` hears every arrival.
    Tween& Repeat(int times, std::function<void()> atEachEnd = {});

private:
    friend struct TweenRun;
    int id = 0;
    Ref<SceneObject> owner;
    float delay = 0;
    float duration = 0;
    double passed = 0; // with the delay; many short frames add up exactly enough
    int trips = 1;     // from 0 to 1 or back; below zero for ever
    int made = 0;
    bool turns = false; // every second trip goes back
    bool begun = false;
    Ease ease = Ease::Linear;
    Curve curve;
    std::function<void()> begin; // reads the start value
    std::function<void(float)> step;
    std::function<void()> onComplete;
    std::function<void()> onTrip;
};

namespace Tweens {
Ref<Tween> Value(SceneObject& owner, float from, float to, float seconds, std::function<void(float)> step);
Ref<Tween> Value(SceneObject& owner, Color from, Color to, float seconds, std::function<void(Color const&)> step);

// These read where they start when their delay is over.
Ref<Tween> Scale(SceneObject& object, Vector2 to, float seconds);
Ref<Tween> MoveAnchored(SceneObject& object, Vector2 to, float seconds);
Ref<Tween> MoveLocal(SceneObject& object, Vector2 to, float seconds);
Ref<Tween> MoveWorld(SceneObject& object, Vector2 to, float seconds);
Ref<Tween> Rotate(SceneObject& object, float degrees, float seconds);
Ref<Tween> Turn(SceneObject& object, float degrees, float seconds);
// Of a canvas group or a graphic on the object.
Ref<Tween> Alpha(SceneObject& object, float to, float seconds);

// Through points: Bézier curves of four points each (the last of one is the first of the next), or a smooth line
// through all points but the first and last, which only give it its direction.
enum class Space { Local, World };
Ref<Tween> AlongBezier(SceneObject& object, std::vector<Vector2> points, float seconds, Space space = Space::Local);
Ref<Tween> AlongSpline(SceneObject& object, std::vector<Vector2> points, float seconds, Space space = Space::Local);

// None once it has ended.
Ref<Tween> Find(int id);
void Cancel(int id, bool callOnComplete = false);
void CancelAllOf(SceneObject const& owner, bool callOnComplete = false);

// Called by the frame. What others start after the step must be drawn at its start, not as it was before.
void Step(float seconds);
void ShowStarts();
}
