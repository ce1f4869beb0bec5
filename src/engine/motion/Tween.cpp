/*
 * Keeps the running tweens in one list and moves them on once a frame. The functions of Tweens
 * pack what to do into a step, and a begin where the start value must be read from the object, and
 * hand both to TweenRun::Start. Step lets Advance turn seconds into trips, and Show turns a trip's
 * progress into an eased value for the step. An ended tween is only marked; Step frees it after
 * its loop, so references hold while callbacks run.
 */
#include "engine/motion/Tween.h"

#include "engine/frame/Guard.h"
#include "engine/graphics/CanvasGroup.h"
#include "engine/graphics/Graphic.h"

// Never freed, so it can still be used while other statics are destroyed at exit. The pointers
// keep each tween at its address when the list grows during a callback.
static std::vector<std::unique_ptr<Tween>>& All() {
    static auto& all = *new std::vector<std::unique_ptr<Tween>>;
    return all;
}

Tween& Tween::SetDelay(float seconds) {
    delay = seconds;
    return *this;
}
Tween& Tween::SetEase(Ease to) {
    ease = to;
    return *this;
}
Tween& Tween::SetCurve(Curve to) {
    // The curve is asked at 0 to 1 of a trip, not at seconds. A later SetEase puts it out of use.
    ease = Ease::Curve;
    curve = std::move(to);
    return *this;
}
Tween& Tween::SetOnComplete(std::function<void()> action) {
    onComplete = std::move(action);
    return *this;
}
Tween& Tween::PingPong(int times) {
    turns = true;
    // There and back are two trips: PingPong(3) makes six and ends where it began.
    trips = times < 0 ? -1 : times * 2;
    return *this;
}
Tween& Tween::Repeat(int times, std::function<void()> atEachEnd) {
    turns = false;
    // Compared only after an arrival, so 0 still makes one trip, like 1.
    trips = times;
    onTrip = std::move(atEachEnd);
    return *this;
}

// What happens to a running tween.
struct TweenRun {
    static Ref<Tween> Start(SceneObject& owner, float seconds, std::function<void()> begin,
                            std::function<void(float)> step) {
        static int lastId = 0;
        Tween& tween = *All().emplace_back(std::make_unique<Tween>());
        tween.id = ++lastId;
        tween.owner = owner;
        // A length below zero counts as zero: the tween then arrives in the first Advance after
        // its delay.
        tween.duration = std::max(seconds, 0.f);
        tween.begin = std::move(begin);
        tween.step = std::move(step);
        return tween;
    }

    static void End(Tween& tween, bool complete) {
        if (tween.Destroyed()) return;
        // Marked before the action runs, so a Cancel from inside it cannot complete the tween a
        // second time.
        tween.MarkDestroyed();
        // A copy: the action may start others, and cancel this one once more.
        if (complete && tween.onComplete) Guard("the end of a tween", std::function(tween.onComplete));
    }

    static void Show(Tween& tween, float t) {
        // Turned round before easing, so the way back retraces the way out: with InQuad, a quarter
        // of the way back shows 0.75 * 0.75 = 0.5625.
        if (tween.turns && tween.made % 2 == 1) t = 1 - t;
        tween.step(tween.ease == Ease::Curve ? tween.curve(t) : Eased(tween.ease, t));
    }

    static void Advance(Tween& tween, float seconds) {
        tween.passed += static_cast<double>(seconds);
        // Worked out anew at each use, because callbacks may change the delay and the loop below
        // lowers passed.
        auto const gone = [&] { return static_cast<float>(tween.passed - static_cast<double>(tween.delay)); };
        if (gone() < 0) return;
        if (!std::exchange(tween.begun, true) && tween.begin) tween.begin();
        // One long frame may finish several trips. With a duration of 0.5, Repeat(3) and a frame
        // of 1.2 seconds, it arrives twice, 0.2 is left, and the last line shows 0.4 of the third
        // trip. Callbacks may cancel the tween, hence the check each time round.
        while (!tween.Destroyed() && gone() >= tween.duration) {
            Show(tween, 1);
            // After Show, which needs the number of the trip just finished to know its direction.
            ++tween.made;
            if (tween.onTrip) std::function(tween.onTrip)(); // a copy: it may set another
            if (tween.trips >= 0 && tween.made >= tween.trips) return End(tween, true);
            tween.passed -= static_cast<double>(tween.duration);
            // With a zero duration passed does not shrink, so an endless tween would never leave
            // this loop.
            if (tween.duration == 0) return; // once a frame is enough
        }
        if (!tween.Destroyed()) Show(tween, gone() / tween.duration);
    }

    // Only tweens without a begin: the others start from what the object already shows. A zero
    // duration is left out because Advance would complete it at once.
    static bool HasStartToShow(Tween const& tween) {
        return !tween.begun && !tween.begin && tween.delay <= 0 && tween.duration > 0 && !tween.Destroyed();
    }

    static bool OwnedBy(Tween const& tween, SceneObject const& owner) { return tween.owner == &owner; }
    static bool OwnerGone(Tween const& tween) { return !tween.owner; }
};

void Tweens::Step(float seconds) {
    auto& all = All();
    // The count is taken first, so tweens started by callbacks wait for the next Step.
    for (std::size_t i = 0, count = all.size(); i < count; ++i) {
        Tween& tween = *all[i];
        // Must come before Advance: the steps hold a plain reference to their object and would
        // touch it after its end.
        if (TweenRun::OwnerGone(tween)) TweenRun::End(tween, false);
        if (tween.Destroyed()) continue;
        // A failure ends this tween without completion, and the rest still get their turn.
        if (!Guard("a tween", [&] { TweenRun::Advance(tween, seconds); })) TweenRun::End(tween, false);
    }
    // Only after the loop, since erasing inside it would shift the places still to be visited.
    std::erase_if(all, [](auto& tween) { return tween->Destroyed(); });
}

void Tweens::ShowStarts() {
    // Advancing by 0 seconds shows the start and sets begun, so the next call passes the tween
    // over.
    for (std::size_t i = 0, count = All().size(); i < count; ++i)
        if (Tween& tween = *All()[i]; TweenRun::HasStartToShow(tween) && !TweenRun::OwnerGone(tween))
            Guard("a tween", [&] { TweenRun::Advance(tween, 0); });
}

// Ids count up from 1, so 0 finds none.
Ref<Tween> Tweens::Find(int id) {
    for (auto const& tween : All())
        if (tween->Id() == id && !tween->Destroyed()) return *tween;
    return nullptr;
}
void Tweens::Cancel(int id, bool callOnComplete) {
    if (Ref<Tween> const tween = Find(id)) TweenRun::End(*tween, callOnComplete);
}
void Tweens::CancelAllOf(SceneObject const& owner, bool callOnComplete) {
    // By index and with a fixed count: completion actions may add tweens, which can move the
    // list's storage. Those new ones are not cancelled, even if they have the same owner.
    for (std::size_t i = 0, count = All().size(); i < count; ++i)
        if (TweenRun::OwnedBy(*All()[i], owner)) TweenRun::End(*All()[i], callOnComplete);
}

Ref<Tween> Tweens::Value(SceneObject& owner, float from, float to, float seconds, std::function<void(float)> step) {
    return TweenRun::Start(owner, seconds, {}, [=, step = std::move(step)](float t) { step(Lerp(from, to, t)); });
}
Ref<Tween> Tweens::Value(SceneObject& owner, Color from, Color to, float seconds,
                         std::function<void(Color const&)> step) {
    return TweenRun::Start(owner, seconds, {}, [=, step = std::move(step)](float t) { step(Lerp(from, to, t)); });
}

// From what `read` says when the delay is over to `to`.
template <class T, class Read, class Write>
static Ref<Tween> From(SceneObject& object, T to, float seconds, Read read, Write write) {
    // Shared because begin writes the start value and step reads it, and each is a function object
    // of its own.
    auto const start = std::make_shared<T>();
    return TweenRun::Start(
        object, seconds, [=, &object] { *start = read(object); },
        [=, &object](float t) { write(object, Lerp(*start, to, t)); });
}

using Place = RectTransform;

template <class T> static Ref<Tween> Placed(SceneObject& object, T to, float seconds, auto read, auto write) {
    // The stated return type makes read hand over a value even if the getter returns a reference.
    return From(
        object, to, seconds, [=](SceneObject& o) -> T { return (o.Transform().*read)(); },
        [=](SceneObject& o, T value) { (o.Transform().*write)(value); });
}

Ref<Tween> Tweens::Scale(SceneObject& object, Vector2 to, float seconds) {
    return Placed(object, to, seconds, &Place::Scale, &Place::SetScale);
}
Ref<Tween> Tweens::MoveAnchored(SceneObject& object, Vector2 to, float seconds) {
    return Placed(object, to, seconds, &Place::AnchoredPosition, &Place::SetAnchoredPosition);
}
Ref<Tween> Tweens::MoveLocal(SceneObject& object, Vector2 to, float seconds) {
    return Placed(object, to, seconds, &Place::LocalPosition, &Place::SetLocalPosition);
}
Ref<Tween> Tweens::MoveWorld(SceneObject& object, Vector2 to, float seconds) {
    return Placed(object, to, seconds, &Place::Position, &Place::SetPosition);
}
Ref<Tween> Tweens::Rotate(SceneObject& object, float degrees, float seconds) {
    return Placed(object, degrees, seconds, &Place::Rotation, &Place::SetRotation);
}
Ref<Tween> Tweens::Turn(SceneObject& object, float degrees, float seconds) {
    return Placed(object, degrees, seconds, &Place::Turn, &Place::SetTurn);
}

Ref<Tween> Tweens::Alpha(SceneObject& object, float to, float seconds) {
    return From(
        object, to, seconds,
        [](SceneObject& o) {
            // A group goes before a graphic, here and in the write below. With neither, the start
            // reads as 1 and nothing is written. Both look anew each time, so neither holds on to
            // a component.
            if (auto* const group = o.Get<CanvasGroup>()) return group->Alpha();
            auto* const graphic = o.Get<Graphic>();
            return graphic ? graphic->Tint().a : 1;
        },
        [](SceneObject& o, float alpha) {
            if (auto* const group = o.Get<CanvasGroup>())
                group->SetAlpha(alpha);
            else if (auto* const graphic = o.Get<Graphic>())
                graphic->SetAlpha(alpha);
        });
}

// Which piece of a path t lies in, and where inside it. Elastic eases leave the path at its ends.
static std::pair<std::size_t, float> PieceAt(float t, std::size_t pieces) {
    // With three pieces, t = 0.5 gives 1.5: piece 1 at 0.5. The end, 3, is held to piece 2 at 1,
    // and t = 1.1 gives piece 2 at about 1.3, which carries the path on beyond its last point.
    float const along = t * static_cast<float>(pieces);
    auto const piece = static_cast<std::size_t>(std::clamp(along, 0.f, static_cast<float>(pieces - 1)));
    return {piece, along - static_cast<float>(piece)};
}

static auto MoverIn(Tweens::Space space) {
    return space == Tweens::Space::World ? &Place::SetPosition : &Place::SetLocalPosition;
}

Ref<Tween> Tweens::AlongBezier(SceneObject& object, std::vector<Vector2> points, float seconds, Space space) {
    // Seven points make two pieces, the second from points[3] to points[6]; the check keeps p[3]
    // below inside the list.
    if (points.size() < 4 || (points.size() - 1) % 3 != 0)
        throw std::invalid_argument("A Bézier path needs four points, and three more for each further piece");
    return TweenRun::Start(object, seconds, {}, [&object, points = std::move(points), move = MoverIn(space)](float t) {
        auto const [piece, u] = PieceAt(t, (points.size() - 1) / 3);
        Vector2 const* const p = &points[piece * 3];
        float const v = 1 - u;
        (object.Transform().*move)(p[0] * (v * v * v) + p[1] * (3 * v * v * u) + p[2] * (3 * v * u * u) +
                                   p[3] * (u * u * u));
    });
}

Ref<Tween> Tweens::AlongSpline(SceneObject& object, std::vector<Vector2> points, float seconds, Space space) {
    if (points.size() < 4) throw std::invalid_argument("A smooth path needs four points or more");
    return TweenRun::Start(object, seconds, {}, [&object, points = std::move(points), move = MoverIn(space)](float t) {
        // A Catmull-Rom spline: each piece runs from p[1] to p[2], and its neighbours p[0] and
        // p[3] shape it. Five points give two pieces, from points[1] to points[3].
        auto const [piece, u] = PieceAt(t, points.size() - 3);
        Vector2 const* const p = &points[piece];
        (object.Transform().*move)((p[1] * 2 + (p[2] - p[0]) * u + (p[0] * 2 - p[1] * 5 + p[2] * 4 - p[3]) * (u * u) +
                                    (p[1] * 3 - p[0] - p[2] * 3 + p[3]) * (u * u * u)) *
                                   0.5f);
    });
}
