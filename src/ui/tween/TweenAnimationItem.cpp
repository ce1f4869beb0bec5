/*
 * Turns one described movement into tweens and can put its object back afterwards. Play either
 * moves the item's own object through PlayOwn, or makes one copy of the item for each object of
 * the instantiator and plays those. The first play stores place and rotation in `original`, and
 * ResetItem restores them; ResetOriginalState forgets them, so that the next play measures again.
 * Start values are set at once, while the tweens wait for DelayTime, so an object that is to
 * appear is already hidden or outside during the wait.
 */
#include "ui/tween/TweenAnimationItem.h"

#include "core/chance/Random.h"
#include "core/numbers/Numbers.h"
#include "engine/graphics/CanvasGroup.h"
#include "engine/text/RichText.h"
#include "engine/text/Text.h"

// No two flights take quite the same way.
static std::vector<Vector2> RandomCurve(Vector2 start, Vector2 end) {
    auto const draw = [](double min, double max) {
        return static_cast<float>(RandomExtensions::NextDouble(EffectRand(), min, max));
    };
    Vector2 const way = end - start;
    Vector2 const side{way.y, -way.x};
    float const r1 = draw(-0.3, 0.3), r2 = draw(-0.8, 0.8), r3 = draw(-0.25, 0), r4 = draw(-0.2, 0.2);
    // From (0, 0) to (100, 0), with r1 = 0.3 and r2 = 0.8, the first control point is (30, -80);
    // with r3 = -0.25 and r4 = 0.2 the second is (75, -20).
    return {start, start + way * r1 + side * r2, end + way * r3 + side * r4, end};
}

TweenAnimationItem TweenAnimationItem::For(SceneObject& object) const {
    TweenAnimationItem copy = *this;
    copy.TransitionObject = object;
    // Without this the copy would take the instantiator's path in Play again and never move its
    // own object.
    copy.Instantiator = nullptr;
    copy.ClearInstantiatedList();
    copy.ResetOriginalState();
    return copy;
}

void TweenAnimationItem::Play(TweenCollection& into, Vector2 canvas, float speedMultiplier) {
    if (Instantiator) return PlayInstantiated(into, canvas, speedMultiplier);
    if (!TransitionObject) return;
    RectTransform const& place = TransitionObject->Transform();
    // Kept from the first play only, so a replay in mid-flight does not take a passing position
    // for the object's place.
    if (!original) original = {place.AnchoredPosition(), place.Rotation()};
    // A multiplier of 0.5 halves the length; DelayTime is not scaled.
    PlayOwn(into, canvas, AnimationLength * speedMultiplier);
}

void TweenAnimationItem::PlayInstantiated(TweenCollection& into, Vector2 canvas, float speedMultiplier) {
    if (instantiatedItems.empty()) {
        // Built apart, because For copies this item together with its list, which stays empty
        // while that happens.
        std::vector<TweenAnimationItem> items;
        for (SceneObject* const object : Instantiator->LivingObjects()) {
            items.push_back(For(*object));
            // A DelayTime of 0.2 gives the objects 0, 0.2, 0.4 and so on.
            if (IterativeDelay) items.back().DelayTime *= static_cast<float>(items.size() - 1);
        }
        instantiatedItems = std::move(items);
    }
    for (TweenAnimationItem& item : instantiatedItems) {
        // The target may have changed since the copies were made.
        item.MoveTargetObject = MoveTargetObject;
        item.Play(into, canvas, speedMultiplier);
    }
}

void TweenAnimationItem::PlayOwn(TweenCollection& into, Vector2 canvas, float length) {
    SceneObject& object = *TransitionObject;
    RectTransform& place = object.Transform();
    // Places are kept from the anchors, which go along when the window changes.
    Vector2 const anchor = place.LocalPosition() - place.AnchoredPosition();
    Vector2 const home = anchor + original->position;
    // Half a screen plus one whole object: canvas (1000, 600) and size (100, 50) give (600, 350).
    Vector2 const outside = place.Size() + canvas * 0.5f;
    auto const scale = [&](float to, float seconds) -> Tween& {
        return Timed(Tweens::Scale(object, {to, to}, seconds));
    };
    auto const moveTo = [&](Vector2 to) { into.Add(Timed(Tweens::MoveAnchored(object, to - anchor, length))); };
    auto const moveFrom = [&](Vector2 from) {
        place.SetLocalPosition(from);
        moveTo(home);
    };

    using enum TweenAnimationType;
    switch (AnimationType) {
    case None: break;
    case ScaleUp:
        place.SetScale({0, 0});
        into.Add(scale(1, length));
        break;
    case ScaleDown: into.Add(scale(0, length)); break;
    case AlphaUp: into.Add(Timed(Fade(0, 1, length))); break;
    case AlphaDown: into.Add(Timed(Fade(1, 0, length))); break;
    case MoveFromTop: moveFrom({home.x, outside.y}); break;
    case MoveFromBottom: moveFrom({home.x, -outside.y}); break;
    case MoveFromLeft: moveFrom({-outside.x, home.y}); break;
    case MoveFromRight: moveFrom({outside.x, home.y}); break;
    case MoveToTop: moveTo({home.x, outside.y}); break;
    case MoveToBottom: moveTo({home.x, -outside.y}); break;
    case MoveToLeft: moveTo({-outside.x, home.y}); break;
    case MoveToRight: moveTo({outside.x, home.y}); break;
    case MoveToObject:
    case MoveToObjectWithCurve: MoveToTarget(into, length); break;
    case Rotate: into.Add(Timed(Tweens::Rotate(object, Rotation, length))); break;
    case TypeWriter: into.Add(Timed(TypeOut(length))); break;
    case Popup:
        place.SetScale({1, 1});
        into.Add(scale(1.4f, length / 2));
        // For length 1 and DelayTime 0.2 the growth runs from 0.2 to 0.7 and the return from 0.7
        // to 1.2.
        into.Add(scale(1, length / 2).SetDelay(DelayTime + length / 2));
        break;
    case ScaleIn:
        place.SetScale(ScaleVector);
        into.Add(Fade(0, 1, length / 4)->SetEase(Ease::OutExpo).SetDelay(DelayTime));
        into.Add(scale(1, length));
        break;
    }
}

// It takes the size of its target on the way, and dims over the last fifth.
void TweenAnimationItem::MoveToTarget(TweenCollection& into, float length) {
    SceneObject& object = *TransitionObject;
    RectTransform const& place = object.Transform();
    RectTransform const& target = MoveTargetObject->Transform();
    // Heights alone decide, 50 to 100 giving 2, and both axes get the same factor, so the
    // proportions stay; a height of 0 gives 1 instead of a division by zero.
    float const scale = place.Size().y > 0 ? target.Size().y / place.Size().y : 1;

    into.Add(Fade(1, 0.5f, length / 5)->SetEase(Ease::OutExpo).SetDelay(DelayTime + length * 4 / 5));
    into.Add(Timed(Tweens::Scale(object, {scale, scale}, length)));
    if (AnimationType == TweenAnimationType::MoveToObject)
        into.Add(Timed(Tweens::MoveWorld(object, target.Position(), length)));
    else
        into.Add(Timed(Tweens::AlongBezier(object, RandomCurve(place.Position(), target.Position()), length,
                                           Tweens::Space::World)));
}

Tween& TweenAnimationItem::Timed(Ref<Tween> const& tween) const {
    if (EaseType == Ease::Curve) tween->SetCurve(AnimationCurve);
    return tween->SetEase(EaseType).SetDelay(DelayTime);
}

Ref<Tween> TweenAnimationItem::Fade(float from, float to, float length) {
    // Kept in the member so that ResetItem can make the object opaque again.
    canvasGroup = TransitionObject->GetOrAdd<CanvasGroup>();
    canvasGroup->SetAlpha(from);
    return Tweens::Value(*TransitionObject, from, to, length,
                         [group = canvasGroup](float now) { group->SetAlpha(now); });
}

Ref<Tween> TweenAnimationItem::TypeOut(float length) const {
    Ref const text(TransitionObject->Get<Text>());
    std::string const whole = text->Content();
    auto const letters = static_cast<float>(RichText::VisibleLength(whole));
    text->SetText("");
    // The length counts per letter: 0.1 with 20 visible letters takes 0.1 * 20 * 0.5 = 1 second.
    return Tweens::Value(*TransitionObject, 0.f, letters, length * letters * 0.5f,
                         [text, whole](float shown) { text->SetText(RichText::Prefix(whole, RoundToInt(shown))); });
}

void TweenAnimationItem::ResetItem() {
    // The copies hold the places of their objects, so they are reset before the list is dropped.
    for (TweenAnimationItem& item : instantiatedItems) item.ResetItem();
    ClearInstantiatedList();
    if (canvasGroup) canvasGroup->SetAlpha(1);
    if (!TransitionObject) return;
    RectTransform& place = TransitionObject->Transform();
    place.SetScale({1, 1});
    if (!original) return;
    place.SetAnchoredPosition(original->position);
    place.SetRotation(original->rotation);
}

// A ResetItem after this leaves place, rotation and alpha alone and only sets the scale.
void TweenAnimationItem::ResetOriginalState() {
    original.reset();
    canvasGroup = nullptr;
    ClearInstantiatedList();
}
