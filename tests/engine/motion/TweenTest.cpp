/*
 * Runs tweens on a scene object through frames of fixed length and checks the values they write,
 * their completion actions and how long they live. A test starts a tween, shapes it through the
 * Ref it gets back, lets time go by with Pass and compares. Such a Ref tests false once its tween
 * has ended. Easing functions and curves are checked directly, without frames.
 */
#include "engine/motion/Tween.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/objects/Scene.h"

class TweenTest : public testing::Test {
protected:
    static void Pass(double seconds) {
        for (double passed = 0; passed < seconds - 1e-6; passed += 0.05) Engine::Frame(0.05);
    }
    // Members are initialised in this order, so the scene is loaded before the object is created.
    // GoogleTest builds the fixture anew for each test.
    Scene& scene = Scenes::Load("Test");
    SceneObject& object = SceneObject::Create("flying");
};

TEST_F(TweenTest, ReadsItsStartWhenTheDelayIsOver) {
    object.Transform().SetScale({1, 1});
    Ref<Tween> const tween = Tweens::Scale(object, {3, 3}, 1);
    tween->SetDelay(0.5f);
    Pass(0.4);
    // Changed while the delay still runs. Half way from 2 to 3 is the 2.5 expected below; a start
    // read at creation would give 2.
    object.Transform().SetScale({2, 2});
    Pass(0.1);
    EXPECT_EQ(object.Transform().Scale(), (Vector2{2, 2})) << "nothing was written before";
    Pass(0.5);
    EXPECT_NEAR(object.Transform().Scale().x, 2.5, 0.01);
    Pass(0.5);
    EXPECT_EQ(object.Transform().Scale(), (Vector2{3, 3}));
    EXPECT_FALSE(tween);
    EXPECT_FALSE(Tweens::Find(1));
}

TEST_F(TweenTest, CompletesOnceAndNeverInsideTheCall) {
    int ended = 0;
    Ref<Tween> const tween = Tweens::Value(object, 0, 1, 0, [](float) {});
    tween->SetOnComplete([&] { ended += 10; });
    // Replaces the first action: were both to run, ended would be 11. Cancelling its own tween
    // from inside must not call it a second time.
    tween->SetOnComplete([&, id = tween->Id()] {
        ++ended;
        Tweens::Cancel(id, true);
    });
    EXPECT_EQ(ended, 0);
    Pass(0.1);
    EXPECT_EQ(ended, 1) << "the later action counts, and cancelling from inside changes nothing";

    // Here the tween is still running, and cancelling with true runs its completion action before
    // Cancel returns.
    Tweens::Cancel(Tweens::Value(object, 0, 1, 1, [](float) {})->SetOnComplete([&] { ended = 7; }).Id(), true);
    EXPECT_EQ(ended, 7);
}

TEST_F(TweenTest, IsDrawnAtItsStartThoughAnotherBeganIt) {
    float alpha = 1;
    Tweens::Value(object, 0, 1, 0.05f, [](float) {})->SetOnComplete([&] {
        Tweens::Value(object, 0, 1, 1, [&](float value) { alpha = value; });
    });
    // A single frame: it ends the first tween, and the second, begun by that ending, must already
    // have written its 0.
    Pass(0.05);
    EXPECT_EQ(alpha, 0);
    Pass(0.5);
    EXPECT_NEAR(alpha, 0.5, 0.01);
}

TEST_F(TweenTest, RunsWhileItsOwnerSleepsAndEndsWithIt) {
    float seen = 0;
    bool completed = false;
    Tweens::Value(object, 0, 10, 1, [&](float value) { seen = value; })->SetOnComplete([&] { completed = true; });
    object.SetActive(false);
    Pass(0.5);
    EXPECT_NEAR(seen, 5, 0.01);
    // Ends the tween without its completion action, and the last value seen stays as it was.
    Destroy(object);
    Pass(1);
    EXPECT_NEAR(seen, 5, 0.01);
    EXPECT_FALSE(completed);
}

TEST_F(TweenTest, GoesThereAndBackAndRoundAndRound) {
    float seen = -1;
    int rounds = 0;
    Ref<Tween> const swing = Tweens::Value(object, 0, 1, 0.5f, [&](float value) { seen = value; });
    swing->PingPong();
    // Half a second up and a quarter back, so the value is at 0.5 for the second time.
    Pass(0.75);
    EXPECT_NEAR(seen, 0.5, 0.01);
    Pass(0.25);
    EXPECT_NEAR(seen, 0, 0.01);
    EXPECT_FALSE(swing) << "there and back takes twice the time";
    Ref<Tween> const wheel = Tweens::Value(object, 0, 1, 0.2f, [](float) {});
    wheel->Repeat(-1, [&] { ++rounds; });
    // Rounds of 0.2 end five times within 1.1 seconds, and -1 sets no last round.
    Pass(1.1);
    EXPECT_EQ(rounds, 5);
    EXPECT_TRUE(wheel);

    // Repeat called from inside replaces the very action that is running. Its captured string is
    // read afterwards, so the action has to live until it returns.
    wheel->Repeat(-1, [&, reason = std::string(100, '!')] {
        wheel->Repeat(1);
        EXPECT_EQ(reason.size(), 100u);
    });
    Pass(0.2);
    EXPECT_FALSE(wheel) << "whoever hears of a round may make it the last one";
}

TEST_F(TweenTest, EasesBeginAtZeroEndAtOneAndBendTheirWay) {
    for (auto const& [ease, name] : Names<Ease>::entries) {
        EXPECT_NEAR(Eased(ease, 0), 0, 1e-5) << name;
        EXPECT_NEAR(Eased(ease, 1), 1, 1e-5) << name;
    }
    struct Case {
        Ease ease;
        float quarter;
    };
    // Worked by hand at a quarter: InQuad is 0.25 * 0.25 = 0.0625, OutQuad is 1 - 0.75 * 0.75 =
    // 0.4375. InBack dips below zero, so eased values are not bound to 0 to 1.
    for (Case const& c : {Case{Ease::InQuad, .0625f}, Case{Ease::OutQuad, .4375f}, Case{Ease::InOutCubic, .0625f},
                          Case{Ease::InSine, .0761f}, Case{Ease::OutCirc, .6614f}, Case{Ease::InExpo, .0055f},
                          Case{Ease::OutBounce, .4727f}, Case{Ease::InBack, -.0641f}})
        EXPECT_NEAR(Eased(c.ease, 0.25f), c.quarter, 0.001) << NameOf(c.ease);
    Curve const hill{{{0, 0, 0, 0}, {1, 2, 0, 0}, {3, 0, 0, 0}}};
    EXPECT_FLOAT_EQ(hill(0.5f), 1);
    EXPECT_FLOAT_EQ(hill(1), 2);
    // Past the last key, at 3, the curve keeps that key's value.
    EXPECT_FLOAT_EQ(hill(9), 0);
}

TEST_F(TweenTest, PathsPassThroughTheirPoints) {
    object.Transform().SetAnchors({0, 0}, {0, 0});
    // With both ends given twice, the points to pass are (0, 0), (50, 100) and (100, 0), the
    // middle one at half time.
    Tweens::AlongSpline(object, {{0, 0}, {0, 0}, {50, 100}, {100, 0}, {100, 0}}, 1);
    Pass(0.5);
    EXPECT_NEAR(object.Transform().LocalPosition().x, 50, 0.1);
    EXPECT_NEAR(object.Transform().LocalPosition().y, 100, 0.1);
    Pass(0.5);
    EXPECT_NEAR(object.Transform().LocalPosition().x, 100, 0.1);
    Tweens::AlongBezier(object, {{0, 0}, {0, 80}, {80, 80}, {80, 0}}, 1);
    Pass(0.5);
    // The cubic at its middle weighs the points 1, 3, 3, 1 over 8: (3 * 80 + 3 * 80) / 8 = 60.
    EXPECT_NEAR(object.Transform().LocalPosition().y, 60, 0.1);
    Pass(0.5);
    Tweens::AlongBezier(object, {{0, 0}, {0, 1}, {2, 1}, {2, 3}}, 1, Tweens::Space::World);
    Pass(1);
    EXPECT_NEAR(object.Transform().Position().y, 3, 0.01);
    EXPECT_THROW(Tweens::AlongBezier(object, {{0, 0}}, 1), std::invalid_argument);
}
