/*
 * Rolls one number into another, a unit at a time. Initialize has to come first, as it clamps and
 * stores both numbers and shows the places they need. Play then queues a pause, one AnimateDigits
 * for each unit, another pause and the callback. Each step writes the digits anew, puts the places
 * back at rest and slides up those that change.
 */
#include "ui/animators/NumberSliderAnimator.h"

#include "core/scene/LayoutExtensions.h"
#include "ui/ScreenKit.h"

template <> struct Describe<NumberSliderAnimator::PlaceValue> {
    using Place = NumberSliderAnimator::PlaceValue;
    static constexpr std::string_view name = "PlaceValue";
    static constexpr FieldList fields{Field{"placeObject", &Place::PlaceObject}, Field{"topDigit", &Place::TopDigit},
                                      Field{"bottomDigit", &Place::BottomDigit}};
};

template <> struct Describe<NumberSliderAnimator> {
    using Self = NumberSliderAnimator;
    static constexpr std::string_view name = "NumberSliderAnimator";
    static constexpr FieldList fields{Member<&Self::hundreds>, Member<&Self::tens>, Member<&Self::ones>};
};
template struct Registered<NumberSliderAnimator>;

namespace {
// For 472 and place 10: 472 / 10 = 47, and 47 % 10 = 7.
int DigitAt(int number, int placeValue) { return number / placeValue % 10; }

void ShowPlace(NumberSliderAnimator::PlaceValue const& place, int placeValue, int top, int bottom) {
    // A tween left running would move the place again after its reset to 0.
    Tweens::CancelAllOf(*place.PlaceObject);
    RectTransform& rect = place.PlaceObject->Transform();
    TransformExtensions::SetLocalPositionY(rect, 0);
    place.TopDigit->SetText(std::to_string(DigitAt(top, placeValue)));
    place.BottomDigit->SetText(std::to_string(DigitAt(bottom, placeValue)));
}

Tween& SlideUp(NumberSliderAnimator::PlaceValue const& place, float seconds, Ease ease) {
    RectTransform const& rect = place.PlaceObject->Transform();
    // Keeps x and rises by three quarters of the height: a place 80 high goes to y = 60.
    Vector2 const up{rect.LocalPosition().x, NumberSliderAnimator::MOVE_OFFSET * rect.Size().y};
    return Tweens::MoveLocal(*place.PlaceObject, up, seconds)->SetEase(ease);
}

// Only the first step draws back and only the last overshoots, so those between run on evenly. A
// single step does both.
Ease EaseOfStep(bool first, bool final) {
    if (first) return final ? Ease::InOutBack : Ease::InBack;
    return final ? Ease::OutBack : Ease::Linear;
}
}

void NumberSliderAnimator::Initialize(int start, int end) {
    startNumber = std::clamp(start, 0, 999);
    endNumber = std::clamp(end, 0, 999);
    // The larger number decides for the whole run, so 99 to 100 shows the hundreds from the start,
    // as 099.
    int const larger = std::max(startNumber, endNumber);
    hundreds.PlaceObject->SetActive(larger >= PLACE_VALUE_HUNDREDS);
    tens.PlaceObject->SetActive(larger >= PLACE_VALUE_TENS);
    ShowDigits(startNumber, endNumber);
}

void NumberSliderAnimator::Play(Callback onComplete) {
    // Equal numbers give 0 steps, but then the loop that divides by them is skipped as well.
    int const steps = std::abs(endNumber - startNumber);
    int const direction = endNumber >= startNumber ? 1 : -1;

    ActionQueue queue(*this);
    queue.EnqueueDelay(*this, PAUSE_DELAY);
    for (int number = startNumber; number != endNumber; number += direction)
        queue.Enqueue([=, this](Callback resume) {
            // The steps share 0.9 seconds, so from 7 to 10 each takes 0.3.
            AnimateDigits(number, number + direction, DIGIT_MOVE_TOTAL_DURATION / static_cast<float>(steps), resume);
        });
    queue.EnqueueDelay(*this, PAUSE_DELAY);
    queue.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    queue.Start();
}

void NumberSliderAnimator::ShowDigits(int top, int bottom) {
    ShowPlace(hundreds, PLACE_VALUE_HUNDREDS, top, bottom);
    ShowPlace(tens, PLACE_VALUE_TENS, top, bottom);
    ShowPlace(ones, 1, top, bottom);
}

void NumberSliderAnimator::AnimateDigits(int current, int next, float seconds, Callback onComplete) {
    ShowDigits(current, next);
    // From 109 to 110 the tens slide along with the ones and the hundreds stay.
    if (DigitAt(current, PLACE_VALUE_HUNDREDS) != DigitAt(next, PLACE_VALUE_HUNDREDS))
        SlideUp(hundreds, seconds, Ease::InOutBack);
    if (DigitAt(current, PLACE_VALUE_TENS) != DigitAt(next, PLACE_VALUE_TENS)) SlideUp(tens, seconds, Ease::InOutBack);
    // The ones change with each unit, so their tween is the one that can resume the queue.
    SlideUp(ones, seconds, EaseOfStep(current == startNumber, next == endNumber)).SetOnComplete(std::move(onComplete));
}
