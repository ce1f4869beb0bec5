/*
 * Checks how scene objects live: waking, frames, destruction, look-ups, rectangles, routines,
 * waiting and changes of scene. Diarist and Waiter write what happens to them into one shared
 * diary, and the tests compare its lines, in order, with what they expect. Reading the diary
 * through Diary also empties it, so a check sees just what came after the last reading. Much of
 * what is tested is a matter of when: inside the call, in the next frame or at its end.
 */
#include "engine/objects/SceneObject.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/frame/Routine.h"
#include "engine/frame/Time.h"
#include "engine/frame/Waiting.h"
#include "engine/objects/Scene.h"
#include "support/Support.h"

static std::vector<std::string> diary;

// Hands over the lines and leaves the diary empty. Tests also call it for that alone, to drop
// lines they don't care about.
static std::vector<std::string> Diary() { return std::exchange(diary, {}); }

// Writes down what happens to it.
class Diarist : public Component {
public:
    void Awake() override { Note("awake"); }
    void OnEnable() override { Note("enable"); }
    void Start() override { Note("start"); }
    void Update() override {
        Note("update");
        // Called after the note, so whatever the hook causes is written below the update line.
        if (onUpdate) onUpdate();
    }
    void LateUpdate() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    // Tells whether a reference to another diarist still tests true at this moment. Without
    // friendSeen it writes the plain line.
    void OnDestroy() override { Note(friendSeen && *friendSeen ? "destroy, friend alive" : "destroy"); }
    void OnRectangleChanged() override { Note("resized"); }

    std::function<void()> onUpdate;
    Ref<Diarist>* friendSeen = nullptr;

private:
    void Note(std::string const& what) { diary.push_back(Owner().Name() + " " + what); }
};

class SceneObjectTest : public testing::Test {
protected:
    // The diary is static and outlives each test, so after loading the scene and running one frame
    // it is emptied of anything left over.
    void SetUp() override {
        Scenes::Load("Test");
        Engine::Frame(0.01);
        Diary();
    }
    static Diarist& Add(std::string const& name, SceneObject* parent = nullptr) {
        return SceneObject::Create(name, parent).Add<Diarist>();
    }
    static void Frame(double seconds = 0.01) { Engine::Frame(seconds); }
};

using testing::ElementsAre;

TEST_F(SceneObjectTest, ATreeWakesWhenItIsHungInASceneAndStartsOnlyThen) {
    auto tree = SceneObject::Detached("root");
    tree->Add<Diarist>();
    SceneObject& child = tree->Adopt(SceneObject::Detached("child"));
    child.Add<Diarist>();
    SceneObject& sleeper = tree->Adopt(SceneObject::Detached("sleeper"));
    sleeper.Add<Diarist>();
    sleeper.SetActive(false);
    // Nothing is told while the tree hangs in no scene, not even to the active objects.
    EXPECT_THAT(Diary(), testing::IsEmpty());

    SceneObject& root = Scenes::Running().Adopt(std::move(tree));
    EXPECT_THAT(Diary(), ElementsAre("root awake", "root enable", "child awake", "child enable"));
    Frame();
    // Each stage goes through the whole tree before the next begins: starts, updates, new
    // rectangles, late updates. The sleeper is inactive and hears nothing.
    EXPECT_THAT(Diary(), ElementsAre("root start", "child start", "root update", "child update", "root resized",
                                     "child resized", "root late", "child late"));

    // Its first activation wakes it. Being switched off and on again below brings only disable and
    // enable, since an object wakes once.
    sleeper.SetActive(true);
    EXPECT_THAT(Diary(), ElementsAre("sleeper awake", "sleeper enable"));
    root.SetActive(false);
    EXPECT_THAT(Diary(), ElementsAre("root disable", "child disable", "sleeper disable"));
    root.SetActive(true);
    EXPECT_THAT(Diary(), ElementsAre("root enable", "child enable", "sleeper enable"));
}

TEST_F(SceneObjectTest, DestroyingSaysGoodbyeAtOnceAndFreesAtTheEndOfTheFrame) {
    Diarist& parent = Add("parent");
    Diarist& child = Add("child", &parent.Owner());
    Ref<Diarist> const held = child;
    Ref<Diarist> const heldParent = parent;
    // The cast only fits the type of the pointer; OnDestroy reads through it and writes nothing.
    child.friendSeen = const_cast<Ref<Diarist>*>(&heldParent);
    SceneObject& scene = Scenes::Running().Top();
    Diary();

    Destroy(parent.Owner());
    // The whole tree is disabled before anyone is destroyed, parents first. The parent has had its
    // OnDestroy when the child asks, yet still counts as alive.
    EXPECT_THAT(Diary(),
                ElementsAre("parent disable", "child disable", "parent destroy", "child destroy, friend alive"));
    EXPECT_FALSE(held);
    EXPECT_EQ(held->Owner().Name(), "child") << "still reachable until the frame ends";
    EXPECT_EQ(scene.ChildCount(), 1u);

    Frame();
    EXPECT_EQ(scene.ChildCount(), 0u);
    // Once the frame has freed the object, using the reference throws instead of reaching freed
    // memory, just as an empty one does.
    EXPECT_THROW(held->Owner(), MissingReference);
    EXPECT_THROW(Ref<Diarist>()->Owner(), MissingReference);
    EXPECT_THAT(Diary(), testing::IsEmpty());
}

TEST_F(SceneObjectTest, ACallbackMayDestroyItsOwnObjectAndAThrowingOneStopsNobody) {
    Complaints::Expect("out of ideas");
    Diarist& first = Add("first");
    Add("second");
    Diarist& third = Add("third");
    Frame();
    first.onUpdate = [&] { throw std::runtime_error("out of ideas"); };
    third.onUpdate = [&] { Destroy(third.Owner()); };
    Diary();
    Frame();
    // The diarist that threw still gets its late update in the same frame, while the destroyed one
    // is gone from it.
    EXPECT_THAT(Diary(), ElementsAre("first update", "second update", "third update", "third disable", "third destroy",
                                     "first late", "second late"));
}

TEST_F(SceneObjectTest, LookUpsGoInHierarchyOrder) {
    SceneObject& root = SceneObject::Create("root");
    SceneObject& hidden = SceneObject::Create("hidden", &root);
    hidden.Add<Diarist>();
    hidden.SetActive(false);
    Diarist& seen = Add("seen", &root);

    // Passes over the inactive object, though that one comes first; the flag in the next call lets
    // it count.
    EXPECT_EQ(root.GetBelow<Diarist>(), &seen);
    EXPECT_EQ(root.GetBelow<Diarist>(true), hidden.Get<Diarist>());
    EXPECT_EQ(root.GetAllBelow<Diarist>(true).size(), 2u);
    EXPECT_EQ(SceneObject::Create("leaf", &seen.Owner()).GetAbove<Diarist>(), &seen);
    EXPECT_EQ(Scenes::FindObject("/root/seen/leaf")->Parent(), &seen.Owner());
    EXPECT_EQ(Scenes::FindObject("leaf")->Path(), "/root/seen/leaf");
    seen.Owner().SetTag("highlight");
    hidden.SetTag("highlight");
    // Both objects carry the tag, but only the active one is found.
    EXPECT_THAT(Scenes::WithTag("highlight"), ElementsAre(&seen.Owner()));
    EXPECT_THAT(Scenes::WithTag("nobody"), testing::IsEmpty());

    seen.Owner().SetAsFirstSibling();
    EXPECT_EQ(seen.Owner().SiblingIndex(), 0u);
    EXPECT_EQ(hidden.SiblingIndex(), 1u);
}

TEST_F(SceneObjectTest, RectanglesHangOnTheirAnchors) {
    SceneObject& root = SceneObject::Create("root");
    root.Transform().SetAnchors({0, 0}, {0, 0});
    root.Transform().SetSize({200, 100});
    // The root now covers x from 200 to 400 and y from 150 to 250, its pivot in the middle. The
    // expected places below are worked out from these edges.
    root.Transform().SetPosition({300, 200});
    RectTransform& child = SceneObject::Create("child", &root).Transform();

    struct Case {
        Vector2 min, max, pivot, sizeDelta, position;
        Rect rectangle;
        Vector2 place;
    };
    // The rectangle is measured from the pivot, the place is that pivot in the world. In the
    // second case the child spans the root, so its width is 200 - 20 = 180; in the third it hangs
    // on the corner (400, 250), and 40 to the left is 360.
    for (Case const& c : {Case{{.5f, .5f}, {.5f, .5f}, {.5f, .5f}, {20, 10}, {0, 0}, {-10, -5, 20, 10}, {300, 200}},
                          Case{{0, 0}, {1, 1}, {.5f, .5f}, {-20, -10}, {5, 0}, {-90, -45, 180, 90}, {305, 200}},
                          Case{{1, 1}, {1, 1}, {0, 1}, {40, 20}, {-40, 0}, {0, -20, 40, 20}, {360, 250}},
                          Case{{0, .5f}, {1, .5f}, {0, 0}, {0, 30}, {0, 0}, {0, 0, 200, 30}, {200, 200}}}) {
        child.SetAnchors(c.min, c.max);
        child.SetPivot(c.pivot);
        child.SetSizeDelta(c.sizeDelta);
        child.SetAnchoredPosition(c.position);
        EXPECT_EQ(child.Rectangle(), c.rectangle);
        EXPECT_EQ(child.Position(), c.place);
    }

    Vector2 const corner = child.WorldCorners()[0];
    // Moves the pivot but not the picture: the position has to make up for it, so the corner
    // stays.
    child.MovePivot({1, 1});
    EXPECT_EQ(child.WorldCorners()[0], corner);

    SceneObject& other = SceneObject::Create("other");
    other.Transform().SetScale({2, 2});
    other.Transform().SetPosition({10, 10});
    child.Owner().SetParent(&other);
    EXPECT_EQ(child.WorldCorners()[0], corner) << "it stays where it was on screen";
    // Under a parent scaled by 2, half the scale keeps the same size on screen.
    EXPECT_EQ(child.Scale(), (Vector2{.5f, .5f}));
}

TEST_F(SceneObjectTest, ComponentsHearOfNewRectanglesButNotOfNewPlaces) {
    Diarist& parent = Add("parent");
    Diarist& fixed = Add("fixed", &parent.Owner());
    Diarist& stretched = Add("stretched", &parent.Owner());
    stretched.Transform().SetAnchors({0, 0}, {1, 1});
    // Empties the whole diary but returns only the lines about new rectangles, so the other
    // callbacks don't matter here.
    auto const resized = [] {
        std::vector<std::string> told = Diary();
        std::erase_if(told, [](auto& line) { return !line.ends_with("resized"); });
        return told;
    };
    Frame();
    resized();

    parent.Transform().SetPosition({50, 50});
    fixed.Transform().SetRotation(45);
    Frame();
    EXPECT_THAT(resized(), testing::IsEmpty());
    parent.Transform().SetPosition({60, 60});
    // The stretched child follows its parent's width; the fixed one keeps its size and hears
    // nothing. Place and width both changed, yet the parent is told once.
    parent.Transform().SetWidth(300);
    Frame();
    EXPECT_THAT(resized(), ElementsAre("parent resized", "stretched resized"));
    // The corners stay where they are, but the rectangle is measured from the pivot and so does
    // change.
    fixed.Transform().MovePivot({0, 0});
    Frame();
    EXPECT_THAT(resized(), ElementsAre("fixed resized"));
}

class Waiter : public Component {
public:
    Routine Count(int to) {
        for (int i = 1; i <= to; ++i) {
            diary.push_back("count " + std::to_string(i));
            co_await Seconds(1);
        }
        co_await Rest("after counting");
        throw std::runtime_error("counted out");
    }
    // Takes the text by value: the routine outlives the full expression that calls it, and a
    // coroutine keeps its own copy of such a parameter.
    Routine Rest(std::string what) {
        bool rested = false;
        co_await EndOfFrame();
        rested = true;
        co_await Until([&] { return rested; });
        diary.push_back("rested " + what);
    }
    Routine WaitOnceMore() {
        co_await EndOfFrame();
        // Asked for while a frame is ending, so this must wait for the end of the next one.
        Waiting::AtFrameEnd(*this, 1, [] { diary.push_back("the end after"); });
    }
};

TEST_F(SceneObjectTest, RoutinesGoStepByStepAndEndWithTheirObject) {
    Complaints::Expect("counted out");
    Waiter& waiter = SceneObject::Create("waiter").Add<Waiter>();
    RoutineHandle const counting = waiter.StartRoutine(waiter.Count(2));
    EXPECT_THAT(Diary(), ElementsAre("count 1")) << "the first step runs inside the call";
    Time::SetScale(0);
    for (int i = 0; i < 20; ++i) Frame(0.1);
    EXPECT_THAT(Diary(), testing::IsEmpty()) << "time stands still";
    Time::SetScale(1);
    // 2.5 seconds cover both waits of one second, the nested Rest and the exception after it,
    // which ends the routine.
    for (int i = 0; i < 25; ++i) Frame(0.1);
    EXPECT_THAT(Diary(), ElementsAre("count 2", "rested after counting"));
    EXPECT_FALSE(counting.Running());

    RoutineHandle const second = waiter.StartRoutine(waiter.Count(5));
    Diary();
    // Disabling the component leaves its routine running. Only switching off the object ends it,
    // and switching the object on again does not bring it back.
    waiter.SetEnabled(false);
    EXPECT_TRUE(second.Running());
    waiter.Owner().SetActive(false);
    EXPECT_FALSE(second.Running());
    waiter.Owner().SetActive(true);
    for (int i = 0; i < 15; ++i) Frame(0.1);
    EXPECT_THAT(Diary(), testing::IsEmpty());
}

TEST_F(SceneObjectTest, TheFourKindsOfWaiting) {
    Waiter& waiter = SceneObject::Create("waiter").Add<Waiter>();
    auto const note = [](std::string what) { return [what] { diary.push_back(what); }; };

    // Without a delay the action runs inside the call, and the handle comes back empty because
    // nothing is left to wait for.
    EXPECT_FALSE(Waiting::After(waiter, 0, note("now")));
    EXPECT_THAT(Diary(), ElementsAre("now"));
    WaitHandle const later = Waiting::After(waiter, 0.25, note("later"));
    Waiting::AtFrameEnd(waiter, 2, note("second end"));
    WaitHandle const tick = Waiting::Every(waiter, 0.2, note("tick"), true);
    EXPECT_TRUE(later);
    EXPECT_THAT(Diary(), testing::IsEmpty());
    Frame(0.1);
    EXPECT_THAT(Diary(), ElementsAre("tick"));
    Frame(0.1);
    EXPECT_THAT(Diary(), ElementsAre("tick", "second end"));
    // The clock is now at 0.3, the first frame past 0.25. The tick came at 0.1 and 0.2 and is next
    // due at 0.4.
    Frame(0.1);
    EXPECT_THAT(Diary(), ElementsAre("later"));

    waiter.StartRoutine(waiter.WaitOnceMore());
    Frame(0.01);
    EXPECT_THAT(Diary(), testing::IsEmpty()) << "what a frame's end begins waits for the next one";
    Frame(0.01);
    EXPECT_THAT(Diary(), ElementsAre("the end after"));

    Waiting::After(waiter, 0.1, note("never"));
    waiter.Owner().SetActive(false);
    EXPECT_FALSE(Waiting::After(waiter, 0.1, note("not on a sleeping object")));
    Frame(0.1);
    Frame(0.1);
    // The clock went from 0.32 to 0.52 and passed 0.4 once, hence one tick. The wait begun before
    // the object fell asleep was dropped.
    EXPECT_THAT(Diary(), ElementsAre("tick")) << "only the tick survives";
    // The next tick would be due at 0.6, which the two frames below pass.
    Waiting::Cancel(tick);
    Frame(0.1);
    Frame(0.1);
    EXPECT_THAT(Diary(), testing::IsEmpty());
}

TEST_F(SceneObjectTest, ScenesChangeAndSomeObjectsStay) {
    Diarist& stays = Add("stays");
    Add("goes");
    Scenes::KeepForever(stays.Owner());
    Diary();
    Ref<SceneLoad> const load = Scenes::LoadLater("Next");
    load->HoldBack(true);
    // However many frames go by, a load held back stops at 0.9 and the old scene goes on running.
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_FLOAT_EQ(load->Progress(), 0.9f);
    EXPECT_EQ(Scenes::Running().Name(), "Test");
    load->HoldBack(false);
    Frame();
    EXPECT_EQ(Scenes::Running().Name(), "Next");
    EXPECT_TRUE(load->Done());
    Diary();
    Frame();
    EXPECT_THAT(Diary(), ElementsAre("stays update", "stays late"));
    // It outlives changes of scene, so left alone it would go on writing into the diary of later
    // tests.
    Destroy(stays.Owner());
}

TEST_F(SceneObjectTest, ASceneThatLeavesMayAskForTheNextOne) {
    ListenerToken const token = Scenes::Leaving().Add([](Scene& scene) {
        // Asked for in the middle of a change to another scene. The request must not replace that
        // change but follow it: first Next, then After that.
        if (scene.Name() == "Test") Scenes::LoadLater("After that");
    });
    Scenes::LoadLater("Next");
    for (int i = 0; i < 2; ++i) Frame();
    EXPECT_EQ(Scenes::Running().Name(), "Next");
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_EQ(Scenes::Running().Name(), "After that");
    // Other tests load a scene named Test as well, and a listener left behind would send them on
    // to another scene.
    Scenes::Leaving().Remove(token);
}

TEST_F(SceneObjectTest, ATreeInNoSceneMayBeFreedWithWhatWasDestroyedInIt) {
    auto tree = SceneObject::Detached("root");
    Destroy(tree->Add<Diarist>());
    Destroy(tree->Adopt(SceneObject::Detached("child")));
    // Frees the tree before the frame has cleared away what was destroyed in it, so the next frame
    // must not reach for those objects.
    tree.reset();
    Frame();
    EXPECT_THAT(Diary(), testing::IsEmpty());
}

TEST_F(SceneObjectTest, WhatIsHungOnADestroyedObjectGoesWithIt) {
    Scenes::Load("Test");
    SceneObject& slot = SceneObject::Create("slot");
    Destroy(slot);
    // The slot is destroyed but exists until the frame ends, so it can still be given a child,
    // which is then destroyed in its own right.
    SceneObject& late = SceneObject::Create("late", &slot);
    Destroy(late);
    SceneObject& stays = SceneObject::Create("stays");
    stays.SetParent(&slot);
    Engine::Frame(0.1);
    // Found at the top level, so hanging it on the destroyed slot had no lasting effect and it
    // outlives the slot.
    EXPECT_EQ(Scenes::FindObject("/stays"), &stays);
    EXPECT_FALSE(Scenes::FindObject("late"));
}
