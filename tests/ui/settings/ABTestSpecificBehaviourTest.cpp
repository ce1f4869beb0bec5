/*
 * Checks how a component switches objects and other components by A/B tests and settings, on a
 * small object tree parsed from a template. The fixture ships the values, starts the game and
 * loads the store before the tree is made, so each test begins with every condition fulfilled.
 * From there the tests change a setting or override the outcome, reload, and look at which objects
 * are active.
 */
#include "ui/settings/ABTestSpecificBehaviour.h"

#include "data/refdata/Bakery.h"
#include "data/settings/ABTests.h"
#include "engine/Engine.h"
#include "engine/assets/Template.h"

namespace {

struct ABTestSpecificBehaviourTest : testing::Test {
    BakeryGame game;
    Ref<SceneObject> screen;

    ABTestSpecificBehaviourTest() {
        game.Ship(R"({"settings": [{"reference": "ab_test.vip", "value": "1"},
                                   {"reference": "ab_test.lto", "value": "1"},
                                   {"reference": "leagues.open", "value": "1"},
                                   {"reference": "spinner.open", "value": "0"}]})");
        game.Start();
        SettingsStore::Load(true);
        // The crown starts inactive and the plain object active, the reverse of what the first
        // test expects, so that test passes only if the component has applied its conditions on
        // being enabled.
        screen = Template::Parse("shop", R"x(
            <object name="shop">
              <ABTestSpecificBehaviour autoLoadOnEnable="true" abTests="vip lto" settings="leagues.open"
                                       enableObjects="#crown" disableObjects="#plain" disableBehaviours="#spinner"/>
              <object name="crown" active="false"/>
              <object name="plain"/>
              <object name="spinner"><DisableOnSettings settingsKey="spinner.open"/></object>
              <object name="league"><DisableOnSettings settingsKey="leagues.open"/></object>
            </object>)x")
                     ->Instantiate();
    }
    ~ABTestSpecificBehaviourTest() { Destroy(*screen); }

    bool Shows(std::string_view name) { return screen->Find(name)->ActiveSelf(); }
};

TEST_F(ABTestSpecificBehaviourTest, ShowsTheSideOfThePlayersTests) {
    EXPECT_TRUE(Shows("crown"));
    EXPECT_FALSE(Shows("plain"));
    EXPECT_FALSE(screen->Find("spinner")->Get<Component>()->Enabled());

    auto& behaviour = *screen->Get<View::ABTestSpecificBehaviour>();
    // One condition is off per round while the others stay on, so a single missing one must be
    // enough for the plain side. Setting it back to true keeps the rounds independent.
    for (auto key : {"ab_test.lto", "leagues.open"}) {
        SettingsStore::SetBool(key, false);
        EXPECT_TRUE(Shows("crown")) << "nothing changes by itself";
        behaviour.Reload();
        EXPECT_FALSE(Shows("crown")) << key;
        EXPECT_TRUE(Shows("plain")) << key;
        SettingsStore::SetBool(key, true);
        behaviour.Reload();
    }
    // All settings are on again here, so only the override can bring out the plain side.
    behaviour.ReloadWithOverride(false);
    EXPECT_TRUE(Shows("plain"));
}

TEST_F(ABTestSpecificBehaviourTest, HidesWhatASettingTurnsOff) {
    screen->Get<View::ABTestSpecificBehaviour>()->ReloadWithOverride(false);
    // The spinner's own component gets a frame in which to act on its setting of 0; the league has
    // the same component but a setting of 1, and must stay.
    Engine::Frame(0.01);
    EXPECT_FALSE(Shows("spinner"));
    EXPECT_TRUE(Shows("league"));
}

}
