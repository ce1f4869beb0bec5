/*
 * Builds each animation from engine tweens that are started together. Where the parts have known
 * lengths, delays put them in order; where a step must wait for another's completion, an
 * ActionQueue does. The counting functions lead down to one TweenCount that hands whole numbers to
 * a setter, the scaled flights end in WhileScaling, and the card flips in TurnCard. Many lambdas
 * hold their image, text or transform by reference, so they rely on the tween ending with its
 * object.
 */
#include "ui/tween/TweenHelper.h"

#include "core/flow/ActionQueue.h"
#include "core/numbers/MathTools.h"
#include "core/scene/LayoutExtensions.h"
#include "engine/controls/Slider.h"
#include "engine/text/Text.h"
#include "ui/format/TextFormatter.h"

namespace TweenHelper {
namespace {
using TweenHandleExtensions::AddOnComplete;

Tween& ScaleTo(SceneObject& object, float scale, float time) { return *Tweens::Scale(object, {scale, scale}, time); }

std::string PlainCash(std::int64_t cash) { return TextFormatter::Cash(cash); }

// The middle of `finish`, in the space that `start` moves in.
Vector2 DestinationOf(RectTransform const& finish, RectTransform const& start) {
    // The two rectangles may have different parents, so the point goes through world space. An
    // object without a parent already moves in world space.
    Vector2 const middle = finish.ToWorld(finish.Rectangle().Center());
    SceneObject const* const parent = start.Owner().Parent();
    return parent ? parent->Transform().FromWorld(middle) : middle;
}

TweenCollection WhileScaling(Tween& move, RectTransform& start, float time, Vector2 scale, Callback onComplete) {
    Ref<Tween> const scaling = Tweens::Scale(start.Owner(), scale, time);
    // The position is copied now, since on completion the object stands at its destination. The
    // scaling lasts as long as the move and may still be alive then, so it is cancelled before the
    // scale is reset; otherwise its last step could overwrite the reset.
    auto const putBack = [&start, scaling, origin = start.LocalPosition()] {
        RunningTween(scaling).Cancel();
        start.SetLocalPosition(origin);
        start.SetScale({1, 1});
    };
    // A caller's callback replaces putBack, so that caller restores position and scale itself if
    // it needs them. SetOnComplete on the returned collection replaces either one.
    move.SetOnComplete(onComplete ? std::move(onComplete) : putBack);
    return {scaling, move};
}

// A flight straight up or down bows to the side.
Vector2 ControlPoint(Vector2 origin, Vector2 destination) {
    float const y = (origin.y + destination.y) / 2;
    // A tenth of the way across at half the height: from (0, 0) to (100, 200) this gives (10,
    // 100), so most of the sideways movement comes late.
    if (std::abs(destination.x - origin.x) > 10) return {0.9f * origin.x + 0.1f * destination.x, y};
    // With 10 units or less between the ends sideways, the point above would lie almost on the
    // straight line. From (0, 0) to (5, 200) this gives (50, 100), and a downward flight bows the
    // other way.
    return {origin.x + (destination.y >= origin.y ? 50.f : -50.f), y};
}

Ref<Tween> TurnCard(SceneObject& card, float from, float to, float time, Ease ease, Callback onComplete) {
    // Tweens::Turn is told only where to end, so the starting angle has to be on the card before
    // it is called.
    card.Transform().SetTurn(from);
    return Tweens::Turn(card, to, time)->SetEase(ease).SetOnComplete(std::move(onComplete));
}
}

Ref<Tween> ImageAlpha(Image& image, float toAlpha, float time, std::optional<float> fromAlpha) {
    // Without fromAlpha the fade starts from the alpha that the image has at this call, even if a
    // delay is set on the tween afterwards.
    return Alpha(image, toAlpha, fromAlpha.value_or(image.Tint().a), time);
}

Ref<Tween> ImageColor(Image& image, Color const& toColor, float time) {
    return Tweens::Value(image.Owner(), image.Tint(), toColor, time,
                         [&image](Color const& now) { image.SetTint(now); });
}

RunningTween TextColor(Text& text, Color const& toColor, float time, float delay) {
    auto const tint = [&text](Color const& now) { text.SetTint(now); };
    return Tweens::Value(text.Owner(), text.Tint(), toColor, time, tint)->SetDelay(delay);
}

Ref<Tween> SizeDeltaY(RectTransform& rect, float to, float time) {
    auto const resize = [&rect](float height) { RectTransformExtensions::SetSizeDeltaY(rect, height); };
    return Tweens::Value(rect.Owner(), rect.SizeDelta().y, to, time, resize)->SetEase(Ease::InOutCubic);
}

// The target comes before the start, the reverse of Tweens::Value, so Alpha(image, 0, 1, time)
// fades out. The lambda keeps its own copy of faded, which lets callers pass a temporary.
Ref<Tween> Alpha(ImageOrCanvasGroup const& faded, float toAlpha, float fromAlpha, float time) {
    return Tweens::Value(faded.TargetObject(), fromAlpha, toAlpha, time, [faded](float now) { faded.SetAlpha(now); });
}

Ref<Tween> ScaleUpAndFadeImage(ImageOrCanvasGroup const& image, float time) {
    ScaleTo(image.TargetObject(), 1.2f, time).PingPong();
    // Only the fade is returned, so a callback set on it runs when the fade is over: with a time
    // of 0.2 it waits 0.1 and ends at 0.3.
    return Alpha(image, 0, 1, time)->SetEase(Ease::InExpo).SetDelay(time * 0.5f);
}

TweenCollection ScaleAndFadeImage(Image& image, float alpha, Vector2 scale, float time) {
    return {ImageAlpha(image, alpha, time), Tweens::Scale(image.Owner(), scale, time)};
}

Ref<Tween> TweenSlider(Slider& slider, float startingValue, float newValue, float time) {
    return Tweens::Value(slider.Owner(), startingValue, newValue, time, [&slider](float now) { slider.SetValue(now); });
}

Ref<Tween> FloatTextUp(Text& text, float floatDistance, float time) {
    // The target is relative to the position at this call: a text at height 40 with a distance of
    // 60 ends at 100 and stays there.
    Vector2 const above = text.Transform().LocalPosition() + Vector2{0, floatDistance};
    return Tweens::MoveLocal(text.Owner(), above, time)->SetEase(Ease::OutCubic);
}

TweenCollection PopIn(SceneObject& object, float maxScale, float time) {
    // A time of 0.3 gives 0.2 up to maxScale and 0.1 back to 1. The second delay equals the first
    // length, so the two don't drive the scale at once. The scale isn't set to 0 here: the object
    // grows from the one it has.
    float const unit = time / 3;
    return {ScaleTo(object, maxScale, 2 * unit), ScaleTo(object, 1, unit).SetDelay(2 * unit)};
}

TweenCollection PopOut(SceneObject& object, float maxScale, float time) {
    // The reverse split of PopIn: a third of the time up, two thirds down. The object stays at
    // scale 0 afterwards.
    float const unit = time / 3;
    return {ScaleTo(object, maxScale, unit), ScaleTo(object, 0, 2 * unit).SetDelay(unit)};
}

TweenCollection PopForAttention(SceneObject& object, float maxScale, float time) {
    // OutBack overshoots its target before settling, so the object briefly passes maxScale, and
    // then dips under 1 on the way back from a larger scale.
    float const unit = time / 2;
    return {ScaleTo(object, maxScale, unit).SetEase(Ease::OutBack),
            ScaleTo(object, 1, unit).SetDelay(unit).SetEase(Ease::OutBack)};
}

TweenCollection PopAndFadeInImage(ImageOrCanvasGroup const& image, float maxScale, float time) {
    // The image is opaque after half the time, before the growth peaks at two thirds of it.
    return PopIn(image.TargetObject(), maxScale, time).Add(Alpha(image, 1, 0, time / 2));
}

TweenCollection PopOutDoSomethingAndPopBackIn(SceneObject& object, float maxScale, float time, Callback onPoppedOut,
                                              Callback onComplete) {
    // With a time of 0.6: up until 0.1, down to 0 until 0.3, where onPoppedOut can change the
    // object while it has no size, up again until 0.4, and settled at 1 by 0.6. Both callbacks sit
    // on single tweens, so SetOnComplete on the returned collection would replace them.
    float const unit = time / 6;
    return {ScaleTo(object, maxScale, unit),
            ScaleTo(object, 0, 2 * unit).SetDelay(unit).SetOnComplete(std::move(onPoppedOut)),
            ScaleTo(object, maxScale, unit).SetDelay(3 * unit),
            ScaleTo(object, 1, 2 * unit).SetDelay(4 * unit).SetOnComplete(std::move(onComplete))};
}

Ref<Tween> TweenCount(SceneObject& object, CountSetter setCount, std::int64_t startingCount, std::int64_t endingCount,
                      float time, Callback onComplete) {
    // The count travels as a float, which holds every whole number only up to 16,777,216. Steps of
    // larger counts are approximate, which is why the completion writes endingCount from the
    // integer itself.
    auto const step = [setCount](float now) { setCount(ToInteger<std::int64_t>(now)); };
    return Tweens::Value(object, static_cast<float>(startingCount), static_cast<float>(endingCount), time, step)
        ->SetEase(Ease::OutCubic)
        .SetOnComplete([=] {
            setCount(endingCount);
            SafeInvoke(onComplete);
        });
}

Ref<Tween> TweenCount(SceneObject& object, std::function<void(std::string const&)> setText, std::int64_t startingCount,
                      std::int64_t endingCount, float time, CountFormatter countFormatter,
                      CountFormatter finalFormatter) {
    auto const setCount = [=](std::int64_t count) { setText(countFormatter(count)); };
    // The TweenCount called here first writes endingCount through countFormatter and then runs
    // this completion, so finalFormatter has the last word. Without one, the counted text stays.
    return TweenCount(object, setCount, startingCount, endingCount, time, [=] {
        if (finalFormatter) setText(finalFormatter(endingCount));
    });
}

Ref<Tween> TweenCount(Text& text, std::int64_t startingCount, std::int64_t endingCount, float time,
                      CountFormatter countFormatter, CountFormatter finalFormatter) {
    auto const setText = [&text](std::string const& count) { text.SetText(count); };
    return TweenCount(text.Owner(), setText, startingCount, endingCount, time, std::move(countFormatter),
                      std::move(finalFormatter));
}

Ref<Tween> TweenCash(Text& text, std::int64_t currentCash, std::int64_t newCash, float time, bool expandOnAnimate) {
    return TweenCount(text, currentCash, newCash, time, expandOnAnimate ? TextFormatter::Commas : PlainCash, PlainCash);
}

Ref<Tween> TweenCashWithComma(Text& text, std::int64_t currentCash, std::int64_t newCash, float time) {
    return TweenCount(text, currentCash, newCash, time, TextFormatter::Commas);
}

Ref<Tween> TweenPoints(Text& text, int currentPoints, int newPoints, float time, TextType pointsTextSize) {
    return TweenCount(text, currentPoints, newPoints, time, [pointsTextSize](std::int64_t points) {
        return TextFormatter::PointsFormattedWithCommas(points, pointsTextSize);
    });
}

Ref<Tween> TweenCountNoSpace(Text& text, int currentCount, int newCount, float time) {
    return TweenCount(text, currentCount, newCount, time,
                      [](std::int64_t count) { return TextFormatter::Count(count); });
}

Ref<Tween> TweenAbbreviatedCountNoSpace(Text& text, int currentCount, int newCount, float time) {
    return TweenCount(text, currentCount, newCount, time,
                      [](std::int64_t count) { return TextFormatter::AbbreviatedCount(count, false); });
}

Ref<Tween> TweenTimespan(SceneObject& object, std::function<void(TimeSpan)> onUpdate, TimeSpan currentTime,
                         TimeSpan newTime, float time) {
    // The tween carries only the fraction of the way, so the times themselves aren't squeezed into
    // a float. At the end newTime is passed on as it is, not as the result of an interpolation.
    return Tweens::Value(object, 0.f, 1.f, time, [=](float way) {
        onUpdate(way >= 1 ? newTime : TimeSpan(MathTools::LerpLong(currentTime.count(), newTime.count(), way)));
    });
}

TweenCollection GrowAndTweenText(SceneObject& grown, CountSetter setText, std::int64_t startCount,
                                 std::int64_t endCount, Vector2 scale, float time, Callback onComplete) {
    // A quarter to grow, half to count, a quarter to shrink: a time of 2 gives 0.5, 1 and 0.5.
    float const unit = time / 4;
    TweenCollection tweens;
    ActionQueue steps(grown);
    steps.Enqueue([=, &grown](Callback resume) {
        // The captured collection is const inside the lambda, so a copy of it is added to; copies
        // share their state, and the returned collection thus holds the step that runs. The queue
        // goes on through the tween's completion: SetOnComplete on the collection would take the
        // place of resume and halt it.
        TweenCollection(tweens).Add(Tweens::Scale(grown, scale, unit)->SetEase(Ease::OutQuad).SetOnComplete(resume));
    });
    steps.Enqueue([=, &grown](Callback resume) {
        TweenCollection(tweens).Add(TweenCount(grown, setText, startCount, endCount, 2 * unit, resume));
    });
    steps.Enqueue([=, &grown](Callback resume) {
        TweenCollection(tweens).Add(ScaleTo(grown, 1, unit).SetEase(Ease::InQuad).SetOnComplete(resume));
    });
    steps.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    steps.Start();
    return tweens;
}

TweenCollection GrowAndTweenText(SceneObject& grown, Text& text, std::int64_t startCount, std::int64_t endCount,
                                 Vector2 scale, float time, CountFormatter countFormatter, Callback onComplete) {
    if (!countFormatter) countFormatter = TextFormatter::Commas;
    auto const setText = [&text, countFormatter](std::int64_t count) { text.SetText(countFormatter(count)); };
    // The tweens belong to grown, but the text may sit on another object that goes sooner. The
    // setter holds the text by reference, so it is tied to that one as well.
    return GrowAndTweenText(grown, WhileAlive(text, setText), startCount, endCount, scale, time, std::move(onComplete));
}

TweenCollection PopAndIncreaseCount(Text& text, std::function<Ref<Tween>()> tweenCount, float maxScale, float scaleTime,
                                    Callback onComplete) {
    SceneObject& popped = text.Owner();
    TweenCollection tweens;
    ActionQueue steps(text);
    steps.Enqueue([=, &popped](Callback resume) {
        TweenCollection(tweens).Add(ScaleTo(popped, maxScale, scaleTime).SetEase(Ease::InExpo).SetOnComplete(resume));
    });
    // The count is created only when this step is reached, so it starts after the growth.
    // AddOnComplete keeps the completion that writes the exact last text; setting resume in its
    // place would lose that.
    steps.Enqueue([=](Callback resume) { TweenCollection(tweens).Add(AddOnComplete(tweenCount(), resume)); });
    steps.Enqueue([=, &popped](Callback resume) {
        TweenCollection(tweens).Add(ScaleTo(popped, 1, scaleTime).SetEase(Ease::OutExpo).SetOnComplete(resume));
    });
    steps.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    steps.Start();
    return tweens;
}

TweenCollection TweenToPositionAndPopOut(ImageOrCanvasGroup const& flying, Vector2 destination, Ease movementEase,
                                         float time, Callback justBeforeReachPosition, Callback onReachPosition) {
    float const unit = time / 6;
    SceneObject& object = flying.TargetObject();
    // The pop at the end leaves the object transparent, so alpha and scale are reset for one that
    // flies again.
    flying.SetAlpha(1);
    object.Transform().SetScale({1, 1});

    TweenCollection tweens;
    // Changes nothing and serves as a timer: with a time of 0.6 it completes at 0.3, a sixth of
    // the time before the arrival at 0.4.
    tweens.Add(Tweens::Value(object, 0.f, 1.f, 3 * unit, [](float) {})->SetOnComplete(justBeforeReachPosition));
    // The captured collection shares its state with the returned one, so cancelling that also
    // reaches the pop added here. onReachPosition may destroy the object, hence the check after
    // it.
    auto const popOut = [=, &object]() mutable {
        SafeInvoke(onReachPosition);
        if (!object.Destroyed()) tweens.Add(ScaleTo(object, 1.2f, unit).PingPong()).Add(Alpha(flying, 0, 1, 2 * unit));
    };
    return tweens.Add(Tweens::MoveWorld(object, destination, 4 * unit)->SetEase(movementEase).SetOnComplete(popOut));
}

TweenCollection MoveToPositionWhileScaling(RectTransform const& finish, RectTransform& start, float time, Vector2 scale,
                                           Callback onComplete) {
    // The destination is worked out once, at this call; a finish that moves later isn't followed.
    Tween& move = Tweens::MoveLocal(start.Owner(), DestinationOf(finish, start), time)->SetEase(Ease::OutExpo);
    return WhileScaling(move, start, time, scale, std::move(onComplete));
}

TweenCollection MoveToPositionWhileScaling(Vector2 localDestination, RectTransform& start, float time, Vector2 scale,
                                           Callback onComplete) {
    Tween& move = Tweens::MoveLocal(start.Owner(), localDestination, time)->SetEase(Ease::InOutCubic);
    return WhileScaling(move, start, time, scale, std::move(onComplete));
}

TweenCollection CurvyMoveToPositionWhileScaling(RectTransform const& finish, RectTransform& start, float time,
                                                Vector2 scale, Callback onComplete) {
    Vector2 const from = start.LocalPosition();
    Vector2 const to = DestinationOf(finish, start);
    Tween& move = Tweens::AlongSpline(start.Owner(), {from, from, ControlPoint(from, to), to, to}, time)
                      ->SetEase(Ease::InOutCubic);
    return WhileScaling(move, start, time, scale, std::move(onComplete));
}

Ref<Tween> FlipOver(FlipOverType flipType, SceneObject& card, float time, Callback onComplete) {
    // The first half ends edge-on at -90 and the second begins edge-on at 90, so the jump between
    // them doesn't show. InCirc speeds up and OutCirc slows down, which joins the halves at their
    // fastest.
    if (flipType == FlipOverType::ToHalfFlipped)
        return TurnCard(card, 0, -90, time, Ease::InCirc, std::move(onComplete));
    return TurnCard(card, 90, 0, time, Ease::OutCirc, std::move(onComplete));
}

Ref<Tween> Flip(FlipOverType flipType, CardFaceType face, SceneObject& card, float time, Callback onComplete) {
    // The face is the one that shows during this half. Front away runs from 0 to -90 and Back then
    // returns from 90 to 0, so the card keeps turning the same way; from back to front both signs
    // are reversed.
    float const edgeOn = face == CardFaceType::Front ? -90 : 90;
    bool const away = flipType == FlipOverType::ToHalfFlipped;
    return TurnCard(card, away ? 0 : edgeOn, away ? edgeOn : 0, time, Ease::InOutSine, std::move(onComplete));
}

void SetUnFlipped(SceneObject& card) {
    // A turn that still runs isn't stopped here, and its next step would set the angle again.
    card.Transform().SetTurn(0);
    card.Transform().SetRotation(0);
}
}
