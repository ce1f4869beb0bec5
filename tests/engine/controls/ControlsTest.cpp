/*
 * Drives buttons, toggles, sliders, lists, text fields and dropdowns with simulated fingers and
 * keys, and checks what they show and whom they tell. A test puts its control on the fixture's
 * canvas, as a box made in code or from a template, and hangs listeners on it that write into
 * local variables. Touches and keys go in through Input, while layout, animation and scrolling
 * move on with frames, so a test runs some before it looks. Many steps start from the state the
 * ones before them left behind.
 */
#include <gmock/gmock.h>

#include "engine/OnScreen.h"
#include "engine/assets/Template.h"
#include "engine/controls/Button.h"
#include "engine/controls/Dropdown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/graphics/CanvasGroup.h"
#include "engine/layout/ContentSizeFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LineGroup.h"
#include "engine/text/Text.h"

using testing::ElementsAre;
using testing::FloatNear;

class ControlsTest : public OnScreen {
protected:
    // Aims at where the control stands at this moment, so it also works after the control has
    // moved.
    static void Tap(Component const& control) { Input::Tap(Input::On(control.Owner())); }

    // Twenty rows of 100 in a window of 400 × 500.
    ScrollView& List(Rect window = {100, 100, 400, 500}, SceneObject* parent = nullptr) {
        SceneObject& view = Box("list", window, parent);
        SceneObject& content = SceneObject::Create("content", &view);
        // Held at the top edge over the full width with the pivot on top, the content grows
        // downwards as rows are added.
        content.Transform().SetAnchors({0, 1}, {1, 1});
        content.Transform().SetPivot({0.5f, 1});
        content.Transform().SetSizeDelta({0, 0});
        content.Add<VerticalGroup>();
        // Takes its height from the rows: 20 of 100 make 2000, of which the window shows 500, so
        // 1500 are left to scroll.
        content.Add<ContentSizeFitter>().SetFit(Fit::None, Fit::Preferred);
        for (int i = 0; i < 20; ++i) {
            auto& row = SceneObject::Create("row", &content).Add<LayoutElement>();
            row.SetPreferredWidth(400);
            row.SetPreferredHeight(100);
        }
        auto& list = view.Add<ScrollView>();
        list.SetContent(&content);
        // Lays out the rows, so that the content has its height before a test scrolls it.
        Frame();
        return list;
    }
};

TEST_F(ControlsTest, AButtonRunsItsActionAndTellsItsListeners) {
    auto& button = Box("button", {100, 100, 200, 100}).Add<Button>();
    std::vector<std::string> done;
    auto const note = [&](std::string what) { return [&done, what] { done.push_back(what); }; };
    button.SetAction(note("first action"));
    ListenerToken const listener = button.AddListener(note("listener"));
    // There is one action at a time, and this replaces the first. Listeners are kept apart from it
    // and run before it.
    button.SetAction(note("second action"));
    Tap(button);
    // The exchange empties the list, so the next check sees only what came after.
    EXPECT_THAT(std::exchange(done, {}), ElementsAre("listener", "second action"));

    button.RemoveListener(listener);
    button.SetInteractable(false);
    Tap(button);
    EXPECT_TRUE(done.empty());
    button.Click();
    EXPECT_THAT(std::exchange(done, {}), ElementsAre("second action")) << "code may click it all the same";

    button.SetInteractable(true);
    auto& group = canvas->Owner().Add<CanvasGroup>();
    // A group on the canvas switches off everything below it, though the button itself is still
    // interactable.
    group.SetInteractable(false);
    Tap(button);
    EXPECT_TRUE(done.empty());
}

TEST_F(ControlsTest, AButtonShowsWhatTheFingerDoes) {
    auto& button = Box("button", {100, 100, 200, 100}).Add<Button>();
    Graphic& picture = *button.Owner().Get<Graphic>();
    // A tint other than white shows later whether the button brings back this very colour or just
    // some default.
    picture.SetTint({1, 0.5f, 0, 1});
    Input::Press({150, 150});
    // Ten frames of 0.01 seconds are enough for the button to shrink to 0.95.
    Frames(10);
    EXPECT_NEAR(button.Transform().Scale().x, 0.95f, 0.001f);
    Input::Release();
    Frames(30);
    EXPECT_EQ(button.Transform().Scale(), (Vector2{1, 1}));

    Tap(button);
    Frames(30);
    EXPECT_EQ(button.Transform().Scale(), (Vector2{1, 1})) << "also after a tap within one frame";

    // Somebody else who scales it has the last word.
    Input::Press({150, 150});
    Frames(10);
    // Changed while the finger is down. The release must then not take the scale back to 1.
    button.Transform().SetScale({2, 2});
    Input::Release();
    Frames(30);
    EXPECT_EQ(button.Transform().Scale(), (Vector2{2, 2}));

    button.SetInteractable(false);
    EXPECT_LT(picture.Tint().r, 0.9f);
    button.SetInteractable(true);
    EXPECT_EQ(picture.Tint(), (Color{1, 0.5f, 0, 1}));
    // From here on being switched off no longer darkens the picture.
    button.SetKeepsLooks(true);
    button.SetInteractable(false);
    EXPECT_EQ(picture.Tint(), (Color{1, 0.5f, 0, 1}));
}

TEST_F(ControlsTest, AToggleChangesWithEachTap) {
    Toggle& toggle = Box("toggle", {0, 0, 190, 100}).Add<Toggle>();
    std::vector<bool> changes;
    toggle.Changed().AddForGood([&](bool on) { changes.push_back(on); });
    Tap(toggle);
    Tap(toggle);
    // The two taps have left it off. This turns it on without a word, so the line below changes
    // nothing and isn't told either.
    toggle.SetOnQuietly(true);
    toggle.SetOn(true);
    EXPECT_THAT(changes, ElementsAre(true, false)) << "nobody hears of what was set quietly, or had been so before";
}

TEST_F(ControlsTest, ASliderFollowsTheFingerInEveryDirection) {
    struct Case {
        SliderDirection direction;
        Vector2 finger;
        float value;
    };
    // The box reaches from 100 to 300 both ways. A finger at x = 150 is a quarter along, which
    // gives 12.5 between 10 and 20, or 17.5 from the other side. At y = 250 it is three quarters
    // up. The other coordinate lies off the middle to show that it doesn't count.
    for (Case const& c :
         {Case{SliderDirection::Right, {150, 110}, 12.5f}, Case{SliderDirection::Left, {150, 110}, 17.5f},
          Case{SliderDirection::Up, {110, 250}, 17.5f}, Case{SliderDirection::Down, {110, 250}, 12.5f}}) {
        // The sliders of earlier cases stay underneath in the same place; the newest one gets the
        // touch.
        auto& slider = Box("slider", {100, 100, 200, 200}).Add<Slider>();
        slider.SetMax(20);
        slider.SetMin(10);
        slider.SetDirection(c.direction);
        float told = 0;
        slider.Changed().AddForGood([&](float value) { told = value; });
        Input::Press({200, 200});
        EXPECT_FLOAT_EQ(slider.Value(), 15);
        Input::Move(c.finger);
        EXPECT_FLOAT_EQ(slider.Value(), c.value);
        // Far outside the box the value stops at an end: 20 for Right and Up, 10 for Left and
        // Down.
        Input::Move({900, 900});
        Input::Release();
        EXPECT_EQ(told, slider.Value());
        EXPECT_TRUE(told == 10 || told == 20);
        slider.SetWholeNumbers(true);
        slider.SetValue(14.6f);
        EXPECT_FLOAT_EQ(slider.Value(), 15);
    }
}

TEST_F(ControlsTest, AListRunsOnAndComesBackFromItsEnds) {
    ScrollView& list = List();
    EXPECT_EQ(list.NormalizedPosition().y, 1);
    std::vector<Vector2> told;
    list.Changed().AddForGood([&](Vector2 position) { told.push_back(position); });

    // Five steps of 40. The first is used up in telling a drag from a tap, so the content follows
    // for 160 and the listener hears four times.
    Drag({300, 200}, {300, 400});
    EXPECT_NEAR(list.ContentOffset().y, 160, 1) << "the drag begins where the finger had moved enough";
    EXPECT_EQ(told.size(), 4u);
    Input::Release();
    // Kept to measure how far the list runs after the finger has gone.
    float const letGo = list.ContentOffset().y;
    Frames(20);
    EXPECT_GT(list.ContentOffset().y, letGo + 50) << "it runs on";
    Input::Press({300, 300});
    EXPECT_EQ(list.Velocity(), Vector2{}) << "a touch stops it";
    Input::Release();

    list.ScrollToStart();
    // Pulls down by 250 from the start of the list, 200 of it after the first step. The content
    // gives way by less than 125 and returns once released.
    Drag({300, 400}, {300, 150});
    EXPECT_LT(list.ContentOffset().y, -50);
    EXPECT_GT(list.ContentOffset().y, -125) << "the end gives less and less";
    Input::Release();
    Frames(100);
    EXPECT_NEAR(list.ContentOffset().y, 0, 0.2f);

    // The position counts from the bottom: 1 is the start of the list and 0 its end, 1500 further
    // down.
    list.SetVerticalPosition(0);
    EXPECT_FLOAT_EQ(list.ContentOffset().y, 1500);
    list.SetVerticalPosition(0.5f);
    EXPECT_FLOAT_EQ(list.ContentOffset().y, 750);
    // One notch upwards takes 60 off the offset of 750.
    Input::Scroll({300, 300}, {0, 1});
    EXPECT_FLOAT_EQ(list.ContentOffset().y, 690) << "the wheel";
    list.SetVerticalPosition(0.5f);
    list.SetVertical(false);
    // The finger stays down at the end of the test, and TearDown cancels the press.
    Drag({300, 200}, {300, 400});
    EXPECT_FLOAT_EQ(list.ContentOffset().y, 750);
}

TEST_F(ControlsTest, AListInAListTakesOnlyItsOwnWay) {
    ScrollView& outer = List();
    // Sits in the fourth row of the outer list, so a touch on it concerns both.
    ScrollView& inner = List({0, 0, 400, 500}, outer.Content()->Children()[3].get());
    inner.SetHorizontal(true);
    inner.SetVertical(false);
    // Anchored to a single corner, the content has a width of its own, 1000 in a window of 400,
    // and can be scrolled sideways.
    inner.Content()->Transform().SetAnchors({0, 1}, {0, 1});
    inner.Content()->Transform().SetPivot({0, 1});
    inner.Content()->Transform().SetSizeDelta({1000, 100});
    Frame();

    Vector2 const start = Input::On(inner.Owner());
    // Ten sideways against a hundred up: the inner list can't go that way and must leave the drag
    // to the outer one.
    Drag(start, start + Vector2{10, 100});
    Input::Release();
    EXPECT_GT(outer.ContentOffset().y, 50);
    // Brings the inner list back to where start was measured, so the same point hits it again.
    outer.ScrollToStart();
    Drag(start, start + Vector2{-100, 10});
    Input::Release();
    EXPECT_LT(inner.ContentOffset().x, -50);
    EXPECT_NEAR(outer.ContentOffset().y, 0, 0.01f);

    Slider& bar = Box("bar", {0, 0, 400, 100}, outer.Content()->Children()[1].get()).Add<Slider>();
    // A slider that can be moved would take the drag for itself; this one must let the list have
    // it.
    bar.SetInteractable(false);
    Drag(Input::On(bar.Owner()), Input::On(bar.Owner()) + Vector2{0, 100});
    Input::Release();
    EXPECT_GT(outer.ContentOffset().y, 50) << "a progress bar holds nobody up";
}

TEST_F(ControlsTest, AFieldTakesWhatIsTyped) {
    SceneObject& made = Template::Parse("field", R"(
        <object name="field" size="400 80">
          <Image/>
          <InputField text="#typed" hint="#hint" limit="8" value="Ada"/>
          <object name="typed" anchors="stretch"><Text align="Left"/></object>
          <object name="hint" anchors="stretch"><Text text="Your name"/></object>
        </object>)")
                            ->Instantiate(&canvas->Owner());
    auto& field = *made.Get<InputField>();
    auto& shown = *made.Find("typed")->Get<Text>();
    std::vector<std::string> story;
    field.Changed().AddForGood([&](std::string const& value) { story.push_back(value); });
    field.Ended().AddForGood([&](std::string const& value) { story.push_back("ended: " + value); });
    Frame();
    Input::Type("x");
    EXPECT_EQ(field.Value(), "Ada") << "nobody listens before a tap";

    Tap(field);
    // The tap has marked the old value, so the first typing replaces Ada instead of adding to it.
    Input::Type("<b>é");
    // Puts the caret before the é, so Backspace takes the > and leaves <bé.
    Input::PressKey(Key::Left);
    Input::PressKey(Key::Backspace);
    Input::PressKey(Key::End);
    // The line break is dropped, and the limit of 8 cuts the rest after "über ". The limit counts
    // letters, not bytes: é and ü take two bytes each.
    Input::Type("\nüber alles");
    Frame();
    EXPECT_EQ(shown.Content(), "<béüber ");
    Input::PressKey(Key::Home);
    Input::PressKey(Key::Right);
    Input::PressKey(Key::Right);
    // With the second argument set, the key marks all between the old caret and the new one, here
    // what follows <b.
    Input::PressKey(Key::End, true);
    EXPECT_EQ(Input::MarkedText(), "éüber ");
    Input::PressKey(Key::Delete);
    Input::PressKey(Key::Enter);
    // Each change of the text is told once; moving the caret or marking tells nobody.
    EXPECT_THAT(story, ElementsAre("<b>é", "<bé", "<béüber ", "<b", "ended: <b"));
    EXPECT_EQ(Input::Selected(), nullptr);

    // 0 lifts the limit, so the text can grow wider than the field.
    field.SetLimit(0);
    Tap(field);
    // After each piece the text must have been shifted so far that the caret still lies within the
    // right edge.
    for (char const* const word : {"a longer story ", "than this little ", "field can show"}) {
        Input::Type(word);
        float const caret = shown.Transform().To(made.Transform(), shown.CursorAt(field.Value().size())).x;
        EXPECT_LT(caret, made.Transform().Rectangle().Max().x + 0.1f);
    }
    Input::PressKey(Key::Home);
    EXPECT_NEAR(shown.Transform().To(made.Transform(), shown.CursorAt(0)).x, made.Transform().Rectangle().x, 0.1f);

    Input::PressKey(Key::End);
    made.SetActive(false); // as a dialog on top does it
    // Coming back, the field is no longer being typed in, so the text has to show its beginning
    // again and not the end it was scrolled to.
    made.SetActive(true);
    Frame();
    EXPECT_NEAR(shown.Transform().To(made.Transform(), shown.CursorAt(0)).x, made.Transform().Rectangle().x, 0.1f);
    EXPECT_FALSE(shown.Owner().Find("Mark")->ActiveSelf()) << "a caret where nobody types";

    Tap(field);
    field.SelectAll();
    // In a field of one line, a pasted break or tab between words becomes a blank, and a break at
    // the end disappears.
    Input::Type("two\r\nlines\tpasted\n");
    EXPECT_EQ(field.Value(), "two lines pasted");

    EXPECT_FALSE(made.Find("hint")->ActiveSelf());
    field.SetValue("");
    EXPECT_TRUE(made.Find("hint")->ActiveSelf());
    Tap(field);
    Frame();
    // A tap beside the field ends the typing, and this is told even when the text is empty.
    Input::Tap({1, 1});
    EXPECT_EQ(story.back(), "ended: ");
}

TEST_F(ControlsTest, ALetterHasLines) {
    SceneObject& made = Template::Parse("letter", R"(
        <object name="letter" size="80 200">
          <Image/>
          <InputField text="#typed" limit="30" multiLine="true"/>
          <object name="typed" anchors="stretch"><Text align="Left"/></object>
        </object>)")
                            ->Instantiate(&canvas->Owner());
    auto const& letter = *made.Get<InputField>();
    Frame();
    Tap(letter);
    Input::Type("Hello,");
    // With several lines, Enter adds a break and the field stays selected, whereas it ends the
    // typing in a field of one line.
    Input::PressKey(Key::Enter);
    // Both characters of \r\n make one break, the tab becomes a blank, and the control character
    // at the end is left out.
    Input::Type("more\r\nowls\tplease\x01");
    EXPECT_EQ(letter.Value(), "Hello,\nmore\nowls please");
    EXPECT_EQ(Input::Selected(), &letter.Owner());
    Input::Type("        ");
    EXPECT_EQ(made.Find("typed")->Transform().AnchoredPosition().x, 0) << "blanks at the end move no line";
}

TEST_F(ControlsTest, ADropdownOpensItsListAndClosesWithAChoice) {
    SceneObject& made = Template::Parse("dropdown", R"(
        <object name="dropdown" size="300 80">
          <Image/>
          <Dropdown caption="#caption" list="#list" rows="#list" texts="English Deutsch"/>
          <object name="caption" anchors="stretch"><Text/></object>
          <object name="list" anchors="bottom" pivot="0.5 1" size="300 300"><VerticalGroup/></object>
        </object>)")
                            ->Instantiate(&canvas->Owner());
    auto& dropdown = *made.Get<Dropdown>();
    // The pattern for one option: opening the list makes a row of it for each, with a button to
    // choose it and a label for its text.
    dropdown.SetRow(Template::Parse("row", R"(
        <object name="row" size="300 80"><Image/><Button/><LayoutElement preferredWidth="300" preferredHeight="80"/>
          <object name="label" anchors="stretch"><Text/></object>
        </object>)"));
    std::vector<int> told;
    dropdown.Changed().AddForGood([&](int value) { told.push_back(value); });
    // Moves English to 1 and Deutsch to 2. Setting the value to 0 then shows the new caption but
    // isn't told to the listener.
    dropdown.InsertOption(0, {"Language", nullptr});
    dropdown.SetValue(0);
    auto const caption = [&] { return made.Find("caption")->Get<Text>()->Content(); };
    EXPECT_EQ(caption(), "Language");

    SceneObject& list = *made.Find("list");
    Tap(dropdown);
    Frame();
    ASSERT_EQ(list.ChildCount(), 3u);
    // The third row is option 2. Choosing it closes the list and removes the rows, which are made
    // anew at the next opening.
    Input::Tap(Input::On(list.Child(2)));
    Frame();
    EXPECT_EQ(caption(), "Deutsch");
    EXPECT_FALSE(list.ActiveSelf());
    EXPECT_EQ(list.ChildCount(), 0u);

    Tap(dropdown);
    Frame();
    Input::Tap({5, 5});
    Frame();
    EXPECT_FALSE(list.ActiveSelf()) << "a tap beside it closes the list";

    // The list hangs by its top from the lower edge. Raised by 80, the height of the dropdown, it
    // covers it, so the second tap falls on the list.
    list.Transform().SetAnchoredPosition({0, 80}); // over the dropdown itself
    Tap(dropdown);
    Frame();
    EXPECT_TRUE(list.ActiveSelf());
    Tap(dropdown);
    Frame();
    EXPECT_FALSE(list.ActiveSelf()) << "so does a second tap where it was opened";
    dropdown.SetValue(1);
    // Only the choice by tap and the value set by code were told; closing the list without a
    // choice adds nothing.
    EXPECT_THAT(told, ElementsAre(2, 1));
}
