// Plays the animations of an object: each trigger, switch or number that a screen sets may lead its controller into
// another state, whose clip moves fields of the objects below and calls operations of the components beside it.
//
//     animator.SetTrigger("close");          // the clip's end calls FinishedAnimating
//
// A call comes with a frame, never inside the operation that started the clip. A clip that is left early makes none of
// its remaining calls.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/motion/AnimationController.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;

class Animator : public Component {
public:
    std::shared_ptr<AnimationController const> const& Controller() const { return controller; }
    void SetController(std::shared_ptr<AnimationController const> to);

    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name);
    void SetBool(std::string_view name, bool on);
    void SetFloat(std::string_view name, float to);

    // Enters a state directly, from its beginning or so far into it (0 to 1).
    void Play(std::string_view state, float from = 0);
    // Back to the default states, with all triggers and values forgotten.
    void Rebind();
    void SetSpeed(float to) { speed = to; }
    // Stands still until `Continue`.
    void Stop() { stopped = true; }
    void Continue() { stopped = false; }

    std::string CurrentState(int layer = 0) const;
    float CurrentLength(int layer = 0) const;
    // All clips of the controller together.
    float TotalLength() const { return controller ? controller->TotalLength() : 0; }

    void OnEnable() override;
    void OnDisable() override;
    void FieldsChanged() override;

    // Called by the frame for all that are active.
    static void StepAll(float seconds);

private:
    friend struct Describe<Animator>;
    using State = AnimationController::State;
    struct Layer {
        State const* state = nullptr;
        float time = 0;
        std::size_t called = 0; // events so far
    };

    void Advance(float seconds);
    void AdvanceLayer(Layer& layer, float seconds);
    void Enter(Layer& layer, State const* state, float from = 0);
    State const* Wanted(Layer const& layer);
    bool Holds(std::string const& condition) const;
    void Show(State const& state, float time);
    void Call(AnimationController::Event const& event);

    std::string file;
    float speed = 1;
    std::shared_ptr<AnimationController const> controller;
    std::vector<Layer> layers;
    std::vector<std::string> triggers;
    std::map<std::string, float, std::less<>> values;
    bool stopped = false;
};
