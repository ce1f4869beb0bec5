/*
 * Plays an Animator through simulated frames and checks what its controller does to the scene. The
 * fixture parses a small controller from markup, whose tracks write to the object cloth and whose
 * events call operations of Curtain by name. Curtain keeps a list of the calls it gets. The tests
 * set triggers and numbers, let time go by with Pass, then compare state names, the values on
 * cloth and that list.
 */
#include "engine/motion/Animator.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/assets/Registered.h"
#include "engine/graphics/CanvasGroup.h"
#include "engine/objects/Scene.h"

class Curtain : public Component {
public:
    void Fallen() {
        // Noted before the hook runs, so the call is in the list even when the hook replaces the
        // controller.
        calls.push_back("fallen");
        if (onFallen) onFallen();
    }
    void Step(int number) { calls.push_back("step " + std::to_string(number)); }
    std::vector<std::string> calls;
    std::function<void()> onFallen;
};
// The names listed as operations are the ones the controller's events give in their call
// attribute; renaming one here means changing the markup too.
template <> struct Describe<Curtain> {
    static constexpr std::string_view name = "Curtain";
    static constexpr FieldList fields{};
    static constexpr FieldList operations{Operation{"Fallen", &Curtain::Fallen}, Operation{"Step", &Curtain::Step}};
};
template struct Registered<Curtain>;

class AnimatorTest : public testing::Test {
protected:
    void SetUp() override {
        Scenes::Load("Test");
        SceneObject& stage = SceneObject::Create("stage");
        cloth = &SceneObject::Create("cloth", &stage);
        // One of the tracks writes CanvasGroup.alpha, so cloth needs this component.
        cloth->Add<CanvasGroup>();
        curtain = &stage.Add<Curtain>();
        animator = &stage.Add<Animator>();
        animator->SetController(AnimationController::Parse("curtain", R"(
            <controller>
              <state name="Up"/>
              <state name="Falling" trigger="fall" length="1" then="Down">
                <track object="cloth" field="scale"><key at="0" value="1 0"/><key at="1" value="1 1"/></track>
                <track object="cloth" field="CanvasGroup.alpha"><key at="0" value="0"/><key at="0.5" value="1"/></track>
                <track object="cloth" field="active"><key at="0" value="0"/><key at="0.3" value="1"/></track>
                <event at="0.5" call="Step" number="3"/>
                <event at="1" call="Fallen"/>
              </state>
              <state name="Down"/>
              <state name="Vanished" trigger="vanish"><event at="0" call="Fallen"/></state>
              <state name="Lit" layer="1"/>
              <state name="Dark" layer="1" when="light&lt;0.5"/>
            </controller>)"));
    }
    static void Pass(double seconds) {
        // Pass(0.25) runs five frames of 0.05. The small tolerance keeps a sum that rounding
        // leaves just under the goal from adding a sixth.
        for (double passed = 0; passed < seconds - 1e-6; passed += 0.05) Engine::Frame(0.05);
    }
    SceneObject* cloth = nullptr;
    Curtain* curtain = nullptr;
    Animator* animator = nullptr;
};

using testing::ElementsAre;

TEST_F(AnimatorTest, ATriggerPlaysItsClipAndItsCalls) {
    animator->SetTrigger("fall");
    EXPECT_EQ(animator->CurrentState(), "Up") << "never inside the call";
    Pass(0.25);
    EXPECT_FALSE(cloth->ActiveSelf()) << "it switches at its key, not on the way there";
    Pass(0.25);
    EXPECT_TRUE(cloth->ActiveSelf());
    EXPECT_NEAR(cloth->Transform().Scale().y, 0.5, 0.01);
    EXPECT_NEAR(cloth->Get<CanvasGroup>()->Alpha(), 1, 0.01);
    EXPECT_THAT(curtain->calls, ElementsAre("step 3"));
    // Half a second has gone, so this reaches 1.05: past the event at 1 and past the length of
    // Falling, which then hands over to Down.
    Pass(0.55);
    EXPECT_THAT(curtain->calls, ElementsAre("step 3", "fallen"));
    EXPECT_EQ(animator->CurrentState(), "Down");
    EXPECT_FLOAT_EQ(animator->TotalLength(), 1);
}

TEST_F(AnimatorTest, AClipWithoutPicturesStillCallsAndOneLeftEarlyDoesNot) {
    animator->SetTrigger("fall");
    Pass(0.2);
    // Falling is left at 0.2, before its events at 0.5 and 1, so only the one event of Vanished
    // may show up, however long the test waits.
    animator->SetTrigger("vanish");
    EXPECT_TRUE(curtain->calls.empty());
    Pass(0.05);
    EXPECT_THAT(curtain->calls, ElementsAre("fallen"));
    Pass(2);
    EXPECT_THAT(curtain->calls, ElementsAre("fallen"));
}

TEST_F(AnimatorTest, ACallMayGiveItAnotherController) {
    // Runs in the middle of an event of the old controller, so that one is replaced while it is
    // still being played.
    curtain->onFallen = [&] {
        animator->SetController(AnimationController::Parse(
            "next act", R"(<controller><state name="Act"/><state name="Light" layer="7"/></controller>)"));
    };
    animator->SetTrigger("fall");
    Pass(1.05);
    EXPECT_EQ(animator->CurrentState(), "Act");
    EXPECT_EQ(animator->CurrentState(7), "Light");
}

TEST_F(AnimatorTest, NumbersSwitchStatesOfTheirLayerAndRebindForgets) {
    animator->SetFloat("light", 1);
    Pass(0.05);
    EXPECT_EQ(animator->CurrentState(1), "Lit");
    animator->SetFloat("light", 0.2f);
    Pass(0.05);
    EXPECT_EQ(animator->CurrentState(1), "Dark");
    // No frame runs before the check: Play itself must write the pose, half way between scale 0
    // and 1.
    animator->Play("Falling", 0.5f);
    EXPECT_NEAR(cloth->Transform().Scale().y, 0.5, 0.01);
    animator->SetFloat("light", 1);
    animator->Rebind();
    EXPECT_EQ(animator->CurrentState(), "Up");
    EXPECT_EQ(animator->CurrentState(1), "Lit");
}
