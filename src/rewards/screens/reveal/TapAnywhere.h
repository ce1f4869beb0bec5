// One finger anywhere on a screen that opens things: it hurries what is shown, or goes on to the next. A line says
// which.
#pragma once
#include "core/flow/ActionQueue.h"

class JButton;
class Text;

class TapAnywhere : public Component {
public:
    // Steps of a queue. Who may not skip yet has no first one.
    void QueueSkip(SkippableActionQueue& queue);
    void QueueGoOn(SkippableActionQueue& queue, std::string_view hintKey = "tap_to_continue");

    // For one tap.
    void Await(Callback onTap, std::string_view hintKey = "tap_to_continue");
    void Stop();

    // The back key does the same as a finger.
    void Tap();

private:
    friend struct Describe<TapAnywhere>;

    Ref<JButton> button;
    Ref<Text> hint;
    SkippableActionQueue running; // the one that a tap hurries
};
