// The capsules in the machine's globe: fewer of them, the emptier it is. They tumble while a prize is drawn.
#pragma once
#include "ui/tween/TweenCollection.h"

template <class T> struct Describe;

class CapsuleHeap : public Component {
public:
    // Its children are the capsules, from the bottom up.
    void SetFilling(int remaining, int total);
    // They jump about and come to rest where they were.
    void Tumble(float seconds);

private:
    friend struct Describe<CapsuleHeap>;
    void Remember();

    struct Place {
        Vector2 Offset;
        float Rotation = 0;
    };
    std::vector<Place> places;
    RunningTween tumbling;
};
