// Callbacks that do whatever comes to their mind, at the worst of moments: the game must go on, and nobody may reach
// what is gone.
#include <numeric>
#include <random>

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/assets/Template.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/frame/Routine.h"
#include "engine/frame/Waiting.h"
#include "engine/graphics/CanvasGroup.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/RectMask.h"
#include "engine/input/Input.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/ContentSizeFitter.h"
#include "engine/layout/Layout.h"
#include "engine/layout/LineGroup.h"
#include "engine/layout/Screen.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/objects/Scene.h"
#include "engine/services/Log.h"
#include "engine/text/Text.h"
#include "support/Support.h"

namespace {
// The random choices in this file draw from this one generator. The test seeds it for each round,
// so a seed gives the same sequence of numbers again.
std::mt19937 chance;
// Gives 0 up to count - 1. The count must be above zero, which is why Anything looks at ChildCount
// first.
int Below(int count) { return static_cast<int>(chance() % static_cast<unsigned>(count)); }
// How many calls of Maybe are inside one another right now.
int depth = 0;

// Walks up to six random steps down from the top of a scene and stops early at an object without
// children. With no steps drawn it returns the top itself, which Mischief treats apart.
SceneObject& Anything() {
    SceneObject* object = Scenes::Loaded().empty() ? &Scenes::Running().Top() : &Scenes::Loaded()[0]->Top();
    for (int steps = Below(7); steps > 0 && object->ChildCount() > 0; --steps)
        object = object->Children()[static_cast<std::size_t>(Below(static_cast<int>(object->ChildCount())))].get();
    return *object;
}

void Mischief();

// Lets mischief loose from inside the engine's own callbacks, so that objects are created, moved
// or destroyed while the engine is busy waking, updating, resizing or destroying others.
class Imp : public Component {
public:
    void Awake() override { Maybe(); }
    void OnEnable() override { Maybe(); }
    void Start() override { Maybe(); }
    void Update() override { Maybe(); }
    void LateUpdate() override { Maybe(); }
    void OnDisable() override { Maybe(); }
    void OnDestroy() override { Maybe(); }
    void OnRectangleChanged() override { Maybe(); }
    void OnChildrenChanged() override { Maybe(); }
    void OnParentChanged() override { Maybe(); }

    static void Maybe() {
        // One call in eight does something. Mischief can set off further callbacks, and the limit
        // of four levels keeps that from running on without end.
        if (depth > 3 || Below(8) != 0) return;
        ++depth;
        try {
            Mischief();
        } catch (...) {
            // Deeds throw on purpose. Were depth not lowered here, four such throws would leave it
            // at 4 and silence every later Maybe.
            --depth;
            throw;
        }
        --depth;
    }
    // Can run repeatedly on the same Imp, since a deed fetches it with GetOrAdd, so routines and
    // timers pile up on one object.
    void Plan() {
        StartRoutine(Wander());
        Waiting::After(*this, 0.05, Maybe);
        Waiting::Every(*this, 0.02, Maybe, true);
        Waiting::AtFrameEnd(*this, Below(3), Maybe);
    }
    Routine Wander() {
        for (int i = 0; i < 3; ++i) {
            co_await Seconds(0.05);
            // This may destroy the object whose routine is running at this moment.
            Maybe();
            co_await EndOfFrame();
            Maybe();
        }
    }
};

void AddSomething(SceneObject& object) {
    // Case 10 draws with Below(7), the number of entries here; change both together.
    static constexpr char const* controls[]{
        "controls/Dropdown",       "controls/InputField",    "controls/List",          "gallery/controls/CheckBox",
        "gallery/controls/Slider", "gallery/controls/Strip", "gallery/controls/Switch"};
    switch (Below(14)) {
    case 0: object.Add<Image>(); break;
    case 1: object.Add<Text>().SetText("Well, <b>who</b> would have thought"); break;
    case 2: object.Add<VerticalGroup>(); break;
    case 3: object.Add<ContentSizeFitter>().SetFit(Fit::Preferred, Fit::Preferred); break;
    case 4: object.Add<CanvasGroup>(); break;
    case 5: object.Add<RectMask>(); break;
    case 6: object.GetOrAdd<Canvas>().SetOverrideSorting(true); break;
    case 7: object.GetOrAdd<Button>().SetAction(Imp::Maybe); break;
    case 8: object.Add<Particles>(); break;
    // The content may be any object of the scene, even this one or one above it.
    case 9: object.Add<ScrollView>().SetContent(&Anything()); break;
    case 10: Template::Get(controls[Below(7)])->Instantiate(&object); break;
    // Draws 11, 12 and 13 all land here, so an Imp is three times as likely as any other choice.
    default: object.Add<Imp>(); break;
    }
}

// One thing that can be done to an object, and its share in the draw.
struct Deed {
    int weight;
    void (*act)(SceneObject& object);
};
// The weights add up to 22, with 6 for creating a child, so that trees grow despite the
// destroying. Some deeds use Components()[0] and need an object with at least one component;
// Mischief sees to that.
constexpr Deed deeds[]{
    {6, [](SceneObject& o) { AddSomething(SceneObject::Create("new", &o)); }},
    {2, AddSomething},
    {2, [](SceneObject& o) { Destroy(o); }},
    {1, [](SceneObject& o) { Destroy(*o.Components()[0]); }},
    {1, [](SceneObject& o) { o.Components()[0]->SetEnabled(Below(2) == 0); }},
    {1, [](SceneObject& o) { o.SetActive(!o.ActiveSelf()); }},
    {1, [](SceneObject& o) { o.SetParent(&Anything(), Below(2) == 0); }},
    {1, [](SceneObject& o) { o.SetAsFirstSibling(); }},
    {1, [](SceneObject& o) { Layout::RebuildNow(o); }},
    {1,
     [](SceneObject& o) {
         Tweens::Scale(o, {1, 1}, 0.1f)->SetOnComplete(Imp::Maybe);
     }},
    {1, [](SceneObject& o) { o.GetOrAdd<Imp>().Plan(); }},
    {1, [](SceneObject&) { throw std::runtime_error("mischief"); }},
    {1, [](SceneObject&) { Below(40) == 0 ? void(Scenes::Load("Other")) : Imp::Maybe(); }},
    {1, [](SceneObject&) { Below(40) == 0 ? void(Scenes::LoadLater("Later")) : Imp::Maybe(); }},
    {1,
     [](SceneObject& o) {
         // This tree is in no scene when its child is destroyed. Half the time it then joins the
         // scene, otherwise it is freed as the function returns.
         auto tree = Template::Get("gallery/controls/Slider")->Build();
         Destroy(tree->Child(0));
         if (Below(2) == 0) o.Adopt(std::move(tree));
     }},
};

void Mischief() {
    SceneObject& object = Anything();
    // No deed is done to the top of a scene, which would otherwise be destroyed or switched off;
    // something new is created instead.
    if (object.InScene() && &object == &object.InScene()->Top()) {
        AddSomething(SceneObject::Create("new"));
        return;
    }
    int left = Below(
        std::accumulate(std::begin(deeds), std::end(deeds), 0, [](int sum, Deed const& d) { return sum + d.weight; }));
    // Takes weights off until the number falls below zero. A draw of 7 gives 7 - 6 = 1, then 1 - 2
    // = -1, so the second deed is done.
    for (Deed const& deed : deeds)
        if ((left -= deed.weight) < 0) {
            if (!object.Components().empty()) deed.act(object);
            return;
        }
}
}

TEST(MischiefTest, WhateverCallbacksDoTheGameGoesOn) {
    Complaints::Expect(": mischief");
    Log::SetLowestLevel(Log::Level::Exception);
    Engine::Start({.width = 640, .height = 1136, .screen = false});
    for (unsigned seed = 1; seed <= 20; ++seed) {
        chance.seed(seed);
        Scenes::Load("Test");
        SceneObject::Create("canvas").Add<Canvas>();
        for (int frame = 0; frame < 300; ++frame) {
            // Run through Guard because a deed may throw, and an exception leaving this loop would
            // end the test.
            for (int i = 0; i < 6; ++i) Guard("the test", Mischief);
            // Kept within the size given to Engine::Start. Braces evaluate from left to right, so
            // x is drawn before y.
            Vector2 const finger{static_cast<float>(Below(640)), static_cast<float>(Below(1136))};
            // A 5 matches no case and leaves the input alone. Presses and releases come in no
            // sensible order, on purpose.
            switch (Below(6)) {
            case 0: Input::Press(finger); break;
            case 1: Input::Move(finger); break;
            case 2: Input::Release(); break;
            case 3: Input::Tap(finger); break;
            case 4: Input::Type("x"); break;
            }
            ASSERT_TRUE(Engine::Frame(0.016)) << "seed " << seed;
        }
    }
}
