// Ready-made animations that a screen starts in one call: fades, pops, counting texts, flights and card flips. Each
// ends with the object that it moves. Times are in seconds.
#pragma once
#include "core/texts/TextHelper.h"
#include "core/time/TimeSpan.h"
#include "ui/tween/ImageOrCanvasGroup.h"
#include "ui/tween/TweenCollection.h"

class Slider;
class Text;

namespace TweenHelper {
// Fades, colours and sizes.
Ref<Tween> ImageAlpha(Image& image, float toAlpha, float time, std::optional<float> fromAlpha = {});
Ref<Tween> ImageColor(Image& image, Color const& toColor, float time);
RunningTween TextColor(Text& text, Color const& toColor, float time, float delay = 0);
Ref<Tween> SizeDeltaY(RectTransform& rect, float to, float time);
Ref<Tween> Alpha(ImageOrCanvasGroup const& faded, float toAlpha, float fromAlpha, float time);
Ref<Tween> ScaleUpAndFadeImage(ImageOrCanvasGroup const& image, float time = 0.2f);
TweenCollection ScaleAndFadeImage(Image& image, float alpha, Vector2 scale, float time);
Ref<Tween> TweenSlider(Slider& slider, float startingValue, float newValue, float time);
Ref<Tween> FloatTextUp(Text& text, float floatDistance, float time);

// Pops.
TweenCollection PopIn(SceneObject& object, float maxScale, float time);
TweenCollection PopOut(SceneObject& object, float maxScale, float time);
TweenCollection PopForAttention(SceneObject& object, float maxScale, float time);
TweenCollection PopAndFadeInImage(ImageOrCanvasGroup const& image, float maxScale, float time);
TweenCollection PopOutDoSomethingAndPopBackIn(SceneObject& object, float maxScale, float time, Callback onPoppedOut,
                                              Callback onComplete = {});

// Counting. The tween's completion writes the exact last text: add to it with `AddOnComplete`, don't replace it.
using CountFormatter = std::function<std::string(std::int64_t)>;
using CountSetter = std::function<void(std::int64_t)>;
Ref<Tween> TweenCount(SceneObject& object, CountSetter setCount, std::int64_t startingCount, std::int64_t endingCount,
                      float time, Callback onComplete = {});
Ref<Tween> TweenCount(SceneObject& object, std::function<void(std::string const&)> setText, std::int64_t startingCount,
                      std::int64_t endingCount, float time, CountFormatter countFormatter,
                      CountFormatter finalFormatter = {});
Ref<Tween> TweenCount(Text& text, std::int64_t startingCount, std::int64_t endingCount, float time,
                      CountFormatter countFormatter, CountFormatter finalFormatter = {});
// Counts in full unless told otherwise, and settles abbreviated.
Ref<Tween> TweenCash(Text& text, std::int64_t currentCash, std::int64_t newCash, float time,
                     bool expandOnAnimate = true);
Ref<Tween> TweenCashWithComma(Text& text, std::int64_t currentCash, std::int64_t newCash, float time);
Ref<Tween> TweenPoints(Text& text, int currentPoints, int newPoints, float time, TextType pointsTextSize);
Ref<Tween> TweenCountNoSpace(Text& text, int currentCount, int newCount, float time);
Ref<Tween> TweenAbbreviatedCountNoSpace(Text& text, int currentCount, int newCount, float time);
Ref<Tween> TweenTimespan(SceneObject& object, std::function<void(TimeSpan)> onUpdate, TimeSpan currentTime,
                         TimeSpan newTime, float time);

// One step after the other. Cancelling the collection stops the step that runs, and so the rest.
TweenCollection GrowAndTweenText(SceneObject& grown, CountSetter setText, std::int64_t startCount,
                                 std::int64_t endCount, Vector2 scale, float time, Callback onComplete = {});
TweenCollection GrowAndTweenText(SceneObject& grown, Text& text, std::int64_t startCount, std::int64_t endCount,
                                 Vector2 scale, float time, CountFormatter countFormatter = {},
                                 Callback onComplete = {});
TweenCollection PopAndIncreaseCount(Text& text, std::function<Ref<Tween>()> tweenCount, float maxScale,
                                    float scaleTime = 0.2f, Callback onComplete = {});
// The destination is in world space.
TweenCollection TweenToPositionAndPopOut(ImageOrCanvasGroup const& flying, Vector2 destination, Ease movementEase,
                                         float time, Callback justBeforeReachPosition = {},
                                         Callback onReachPosition = {});

// Without `onComplete`, what has moved is put back when it arrives.
TweenCollection MoveToPositionWhileScaling(RectTransform const& finish, RectTransform& start, float time, Vector2 scale,
                                           Callback onComplete = {});
TweenCollection MoveToPositionWhileScaling(Vector2 localDestination, RectTransform& start, float time, Vector2 scale,
                                           Callback onComplete = {});
TweenCollection CurvyMoveToPositionWhileScaling(RectTransform const& finish, RectTransform& start, float time,
                                                Vector2 scale, Callback onComplete = {});

// A card turns in two halves; the caller changes its face in between.
enum class FlipOverType { ToHalfFlipped, FromHalfFlipped };
enum class CardFaceType { Back, Front };
inline constexpr float CardFlipTime = 0.75f;
Ref<Tween> FlipOver(FlipOverType flipType, SceneObject& card, float time, Callback onComplete = {});
Ref<Tween> Flip(FlipOverType flipType, CardFaceType face, SceneObject& card, float time, Callback onComplete = {});
void SetUnFlipped(SceneObject& card);
}
