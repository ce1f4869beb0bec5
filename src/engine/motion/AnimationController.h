// What an Animator plays, written by a person in assets/animations/NAME.xml:
//
//     <controller>
//       <state name="Hidden"/>
//       <state name="Open" trigger="open" length="0.35" then="Shown">
//         <track object="frame" field="scale">
//           <key at="0" value="0.8"/>
//           <key at="0.35" value="1" ease="OutBack"/>
//         </track>
//         <event at="0.35" call="FinishedAnimating"/>
//       </state>
//       <state name="Shown"/>
//     </controller>
//
// The first state of a layer is where it begins. A state is entered from any other one, or from the one that `from`
// names, when its trigger is set or its condition holds; `then` follows by itself at its end. Events fire also in a
// state that has nothing to show.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/Ease.h"

struct AnimationController {
    struct Key {
        float at = 0;
        std::vector<float> value; // a single number stands for both axes
        Ease ease = Ease::Linear; // of the way from the key before
    };
    // `field` is a place (offset, size, scale, rotation, turn, active) or one of a component: "CanvasGroup.alpha".
    struct Track {
        std::string object; // below the animator's own; empty for that one itself
        std::string field;
        std::vector<Key> keys;
    };
    struct Event {
        float at = 0;
        std::string call;
        int number = 0;
    };
    struct State {
        std::string name;
        int layer = 0;
        std::string trigger;
        std::string when; // "ready", "!ready", "progress>0.5", "progress<0.5"
        std::string from;
        std::string then;
        float length = 0;
        float speed = 1;
        bool loop = false;
        std::vector<Track> tracks;
        std::vector<Event> events;
    };
    std::vector<State> states;

    State const* Find(std::string_view state) const;
    State const* Default(int layer) const;
    int LayerCount() const;
    // All clips together.
    float TotalLength() const;

    static bool Exists(std::string_view name);
    // None when there is no such file; the log says so once.
    static std::shared_ptr<AnimationController const> Get(std::string const& name);
    // The same from text: for tests.
    static std::shared_ptr<AnimationController const> Parse(std::string const& name, std::string text);
};
