/*
 * Builds objects from XML and checks how attributes become fields, what is reported for a mistake
 * and how a missing picture is dealt with. Two small components serve as targets: one has a field
 * of each tested kind, the other can be referred to and has operations that an event may call.
 * Their descriptions tie the names used in the XML to the members in C++. Parse reads the text,
 * Build makes an object of it, and Instantiate puts one into the scene.
 */
#include "engine/assets/Template.h"

#include <gtest/gtest.h>

#include "engine/assets/Registered.h"
#include "engine/graphics/Image.h"
#include "engine/objects/Scene.h"
#include "engine/services/CrashReporter.h"
#include "support/Support.h"

namespace {
enum class Mood { Calm, Merry };
// A plain struct rather than a component: it is filled from child elements such as positions, each
// of which adds one entry to the vector.
struct Place {
    std::string name;
    Vector2 at;
    Ref<SceneObject> marker;
};
}
// The words that stand for the values in a template. A mistake lists them in this order, as in
// "none of calm merry".
template <> struct Names<Mood> {
    static constexpr std::pair<Mood, std::string_view> entries[]{{Mood::Calm, "calm"}, {Mood::Merry, "merry"}};
};
template <> struct Describe<Place> {
    [[maybe_unused]] static constexpr std::string_view name = "Place";
    // A reference has to be given unless it is marked Optional. The second place in the test has
    // no marker and is accepted for that reason.
    static constexpr FieldList fields{Field{"name", &Place::name}, Field{"at", &Place::at},
                                      Field{"marker", &Place::marker, Optional}};
};

class Bell : public Component {
public:
    void Ring() { ++rung; }
    void RingTimes(int times) { rung += times; }
    int rung = 0;
};
template <> struct Describe<Bell> {
    static constexpr std::string_view name = "Bell";
    static constexpr FieldList fields{Field{"rung", &Bell::rung}};
    // What an event in a template may call by name. RingTimes takes its number from the brackets,
    // while Ring accepts none.
    static constexpr FieldList operations{Operation{"Ring", &Bell::Ring}, Operation{"RingTimes", &Bell::RingTimes}};
};
template struct Registered<Bell>;

class Host : public Component {
public:
    // Notes whether the fields were filled while Awake had not yet run. Another call after waking
    // would turn the note to false.
    void FieldsChanged() override { filledBeforeWaking = !woke; }
    void Awake() override { woke = true; }

    std::string greeting;
    Mood mood = Mood::Calm;
    std::vector<int> seats;
    std::vector<Place> positions;
    Color coat;
    // Must be given in each template, whereas garden is Optional and may stay empty.
    Ref<Bell> door;
    Ref<Bell> garden;
    Event<> called;
    bool filledBeforeWaking = false;
    bool woke = false;
};
template <> struct Describe<Host> {
    static constexpr std::string_view name = "Host";
    static constexpr FieldList fields{
        Field{"greeting", &Host::greeting},       Field{"mood", &Host::mood},    Field{"seats", &Host::seats},
        Field{"positions", &Host::positions},     Field{"coat", &Host::coat},    Field{"door", &Host::door},
        Field{"garden", &Host::garden, Optional}, Field{"called", &Host::called}};
};
template struct Registered<Host>;

TEST(TemplateTest, FillsFieldsOfEveryKindBeforeAnythingWakes) {
    // Shows in the result that the translator was asked: @hello reaches it as hello and comes back
    // as <hello>.
    Template::SetTranslator([](std::string const& key) { return "<" + key + ">"; });
    // The raw string has x as its delimiter because the text contains a bracket followed by a
    // quote, in RingTimes(3), which would end it otherwise.
    SceneObject& root = Template::Parse("house", R"x(
        <object name="house" anchors="stretch" inset="10 20">
          <Host greeting="@hello" mood="merry" seats="2 4" coat="#102030" door="#door"
                called="#door.Ring #door.RingTimes(3)">
            <positions name="left" at="0 40" marker="#door"/>
            <positions name="right" at="1.5 -2"/>
          </Host>
          <object name="door" anchors="top" offset="0 -42" size="480 54" active="false"><Bell rung="5"/></object>
        </object>)x")
                            ->Instantiate();
    Host& made = *root.Get<Host>();
    Bell& door = *made.door;
    EXPECT_EQ(made.greeting, "<hello>");
    EXPECT_EQ(made.mood, Mood::Merry);
    EXPECT_EQ(made.seats, (std::vector{2, 4}));
    ASSERT_EQ(made.positions.size(), 2u);
    EXPECT_EQ(made.positions[0].marker, &door.Owner());
    EXPECT_EQ(made.positions[1].at, (Vector2{1.5f, -2}));
    EXPECT_EQ(made.coat.ToBytes(), (Color32{0x10, 0x20, 0x30, 255}));
    EXPECT_TRUE(made.filledBeforeWaking && made.woke);
    EXPECT_FALSE(made.garden);
    made.called.Raise();
    // The bell starts at 5 from its attribute, Ring adds 1 and RingTimes(3) adds 3. Both reach it
    // although its object is inactive.
    EXPECT_EQ(door.rung, 9);
    EXPECT_FALSE(door.Owner().ActiveSelf());
    EXPECT_EQ(door.Transform().AnchoredPosition(), (Vector2{0, -42}));
    // A stretched object is as large as its parent plus this difference. An inset of 10 and 20 on
    // each side takes away 20 and 40.
    EXPECT_EQ(root.Transform().SizeDelta(), (Vector2{-20, -40}));
    Destroy(root);
}

TEST(TemplateTest, EveryMistakeNamesFileLineAndField) {
    Complaints::Expect("There is no template nowhere");
    struct Case {
        char const* line;
        char const* message;
    };
    // Each case breaks one rule and is otherwise valid, so #a is given as the door wherever the
    // door isn't the point.
    for (Case const& c : {
             Case{R"(<Host door="#a" greetings="x"/>)", R"(bad.xml:2: Host.greetings "x" is unknown)"},
             Case{R"(<Host door="#b"/>)", R"(bad.xml:2: Host.door "#b" names no object of this template)"},
             Case{R"(<Host door="#bad"/>)", R"(bad.xml:2: Host.door "#bad" names an object without a Bell)"},
             Case{R"(<Host greeting="x"/>)", "bad.xml:2: Host lacks its reference door"},
             Case{R"(<Host door="#a" mood="angry"/>)", R"(bad.xml:2: Host.mood "angry" is none of calm merry)"},
             Case{R"(<Host door="#a" seats="1 x"/>)", R"(bad.xml:2: Host.seats "x" expects a whole number)"},
             Case{R"(<Host door="#a"><positions at="1"/></Host>)",
                  R"(bad.xml:2: Host.positions.at "1" expects 2 numbers)"},
             Case{R"(<Host door="#a" called="#a.Sing"/>)",
                  R"(bad.xml:2: Host.called "#a.Sing" names no operation of that object)"},
             Case{R"(<Host door="#a" called='#a.Ring(1)'/>)",
                  R"x(bad.xml:2: Host.called "#a.Ring(1)" calls an operation that takes no number)x"},
             Case{R"(<Guest/>)", "bad.xml:2: there is no component Guest"},
             Case{R"(<Text style="tiny"/>)", R"(bad.xml:2: Text.style "tiny" does not exist)"},
             Case{R"(<Text font="Serif"/>)", R"(bad.xml:2: Text.font "Serif" does not exist)"},
             Case{R"(<object size="1"/>)", R"(bad.xml:2: size "1" expects 2 numbers)"},
             Case{R"(<object colour="red"/>)", "bad.xml:2: object has no colour"},
             Case{R"(<use template="nowhere"/>)", R"(bad.xml:2: use.template "nowhere" names no template)"},
         }) {
        std::string const text =
            "<object name='bad'><object name='a'><Bell/></object>\n" + std::string(c.line) + "</object>";
        try {
            Template::Parse("bad", text)->Build();
            // Reached only when nothing was thrown, so a mistake that passes unnoticed fails the
            // test.
            ADD_FAILURE() << "accepted " << c.line;
        } catch (TemplateError const& error) {
            EXPECT_STREQ(error.what(), c.message);
        }
    }
    // The text ends within a tag, so reading it must fail before anything is built.
    EXPECT_THROW(Template::Parse("cut", "<object><Host"), TemplateError);
}

TEST(TemplateTest, APlayerSeesAScreenWithoutAMissingPicture) {
    Complaints::Expect("stars/none");
    auto const screen = Template::Parse("screen", "<object name='sky'><Image sprite='stars/none'/></object>");
    // Before forgiveness is switched on, a missing picture stops the whole build. This check has
    // to come first, as the switch isn't turned back here.
    EXPECT_THROW(screen->Build(), TemplateError);
    Template::ForgiveMissingAssets();
    int reports = 0;
    auto const token = CrashReporter::Reports().Add([&](CrashReport const& report) {
        EXPECT_EQ(report.Message, R"(screen.xml:1: Image.sprite "stars/none" names no picture)");
        ++reports;
    });
    // Three builds meet the same missing picture. Each still gives an Image, but only the first is
    // reported.
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(screen->Build()->Get<Image>());
    EXPECT_EQ(reports, 1);
    // The listener refers to a local variable and must be gone before the test returns.
    CrashReporter::Reports().Remove(token);
}
