// A counter of three places whose digits roll from one number to another, a step for each unit: a change of rank. It
// shows 0 to 999.
#pragma once
#include <array>

#include "core/Callback.h"
#include "engine/motion/Ease.h"
#include "engine/objects/SceneObject.h"

class Text;

class NumberSliderAnimator : public Component {
public:
    // The upper digit is seen at rest; the lower one slides into its place.
    struct PlaceValue {
        Ref<SceneObject> PlaceObject;
        Ref<Text> TopDigit;
        Ref<Text> BottomDigit;
    };

    static constexpr float MOVE_OFFSET = 0.75f;
    static constexpr float DIGIT_MOVE_TOTAL_DURATION = 0.9f;
    static constexpr float PAUSE_DELAY = 0.3f;
    static constexpr int PLACE_VALUE_HUNDREDS = 100;
    static constexpr int PLACE_VALUE_TENS = 10;

    void Initialize(int start, int end);
    void Play(Callback onComplete = {});

private:
    friend struct Describe<NumberSliderAnimator>;

    void ShowDigits(int top, int bottom);
    void AnimateDigits(int current, int next, float seconds, Callback onComplete);

    PlaceValue hundreds;
    PlaceValue tens;
    PlaceValue ones;
    int startNumber = 0;
    int endNumber = 0;
};
