/*
 * Drives the input code with presses, moves and taps at pixels, or with SDL events built by hand,
 * and compares what the objects were told. Small listener components write each call as text into
 * one shared list, and reading that list empties it, so an expectation sees just what has happened
 * since the last reading. Other tests ask the hit test directly which object lies at a pixel.
 * Pixels are counted from the lower left corner, and sizes and places are chosen so that overlaps,
 * margins and edges can be worked out from the numbers.
 */
#include "engine/input/Input.h"

#include <SDL2/SDL.h>
#include <gmock/gmock.h>

#include "engine/OnScreen.h"
#include "engine/controls/Button.h"
#include "engine/graphics/CanvasGroup.h"
#include "engine/graphics/RectMask.h"
#include "engine/input/HitTest.h"
#include "engine/input/SystemEvents.h"

using testing::ElementsAre;
using testing::IsEmpty;

static std::vector<std::string> heard;
// Hands over the entries and leaves an empty list, so two readings in a row give the entries once
// and then nothing.
static std::vector<std::string> Heard() { return std::exchange(heard, {}); }

class Listener : public Component, public IPressListener, public IClickListener {
public:
    void OnPointerDown(PointerEvent const&) override { Note("down"); }
    void OnPointerUp(PointerEvent const&) override { Note("up"); }
    void OnPointerOver(bool over) override { Note(over ? "over" : "off"); }
    void OnPointerClick(PointerEvent const&) override { Note("click"); }

protected:
    // The owner's name goes in front, which lets one expectation check both who was called and in
    // which order, as in "row down", "list begin".
    void Note(std::string const& what) { heard.push_back(Owner().Name() + " " + what); }
};

class Draggable : public Component, public IDragListener {
public:
    void OnBeginDrag(PointerEvent const&) override { heard.push_back(Owner().Name() + " begin"); }
    void OnDrag(PointerEvent const&) override { heard.push_back(Owner().Name() + " drag"); }
    void OnEndDrag(PointerEvent const&) override { heard.push_back(Owner().Name() + " end"); }
};

class InputTest : public OnScreen {
protected:
    void SetUp() override {
        OnScreen::SetUp();
        // The list is static and outlives a test, so whatever the one before left unread is thrown
        // away here.
        Heard();
    }
    // The strict test, without the margin a finger gets. No object becomes "nothing", so that a
    // miss can be compared like any name.
    static std::string At(Vector2 pixel) {
        SceneObject const* const found = HitTest::ObjectAt(pixel);
        return found ? found->Name() : "nothing";
    }
    static std::string Finger(Vector2 pixel) {
        SceneObject const* const found = HitTest::ObjectForFinger(pixel);
        return found ? found->Name() : "nothing";
    }
};

TEST_F(InputTest, ThePointerIsAHandOnlyWhereAClickWouldCount) {
    auto& button = Box("button", {0, 0, 200, 200}).Add<Button>();
    // Made later, the cover lies in front of the button from x = 100 to 200. At 180 a click would
    // meet the cover, hence the arrow, while 20 is still free.
    Box("cover", {100, 0, 200, 200});
    EXPECT_EQ(Input::PointerAt({20, 50}), Input::Pointer::Hand);
    EXPECT_EQ(Input::PointerAt({180, 50}), Input::Pointer::Arrow);
    button.SetInteractable(false);
    EXPECT_EQ(Input::PointerAt({20, 50}), Input::Pointer::Arrow);
}

TEST_F(InputTest, NoTapReachesASceneBeforeItsFirstFrame) {
    Box("button", {0, 0, 200, 200}).Add<Listener>();
    // The button exists before the load begins. The tap straight after the load is done is
    // nevertheless lost, and the same tap one frame later is heard in full.
    Ref<SceneLoad> const load = Scenes::LoadLater("Next", SceneMode::Additive);
    while (!load->Done()) Frame();
    Input::Tap({50, 50});
    EXPECT_THAT(Heard(), IsEmpty());
    Frame();
    Input::Tap({50, 50});
    EXPECT_THAT(Heard(), ElementsAre("button down", "button up", "button click"));
}

TEST_F(InputTest, TheFrontmostGraphicIsHit) {
    SceneObject& back = Box("back", {0, 0, 200, 200});
    SceneObject& front = Box("front", {100, 0, 200, 200});
    // The child reaches from x = 150 to 250 and y = 50 to 150, so at (180, 80) all three boxes
    // overlap, and each step below changes which of them wins.
    SceneObject& child = Box("child", {150, 50, 100, 100}, &back);
    EXPECT_EQ(At({50, 50}), "back");
    EXPECT_EQ(At({120, 20}), "front");
    EXPECT_EQ(At({180, 80}), "front") << "a later sibling covers the earlier one's children";
    EXPECT_EQ(At({400, 400}), "nothing");

    back.SetAsLastSibling();
    EXPECT_EQ(At({180, 80}), "child");
    // What cannot be tapped lets the finger through to what is behind it, here its own parent.
    child.Get<Graphic>()->SetTappable(false);
    EXPECT_EQ(At({180, 80}), "back");

    // A nested canvas alone changes nothing in the order. Its sorting order counts only once it
    // overrides the one above, as the next lines show.
    Canvas& lifted = front.Add<Canvas>();
    EXPECT_EQ(At({180, 80}), "back");
    lifted.SetOverrideSorting(true);
    lifted.SetSortingOrder(5);
    EXPECT_EQ(At({180, 80}), "front");
    lifted.SetSortingOrder(-5);
    EXPECT_EQ(At({180, 80}), "back");
    // The back box ends at x = 200 and its child, which reaches 250, is not tappable at this
    // point, so even the lowest layer is hit here.
    EXPECT_EQ(At({250, 80}), "front");

    auto& group = back.Add<CanvasGroup>();
    // The group speaks for the whole branch: neither the back box nor its child stops a tap any
    // more.
    group.SetBlocksTaps(false);
    EXPECT_EQ(At({50, 50}), "nothing");
    group.SetBlocksTaps(true);
    // The mask has the size of the back box, so of the child only x = 150 to 200 is left to hit:
    // 190 lies within it and 210 does not.
    back.Add<RectMask>();
    child.Get<Graphic>()->SetTappable(true);
    EXPECT_EQ(At({190, 80}), "child");
    EXPECT_EQ(At({210, 80}), "front") << "cut off by the mask";
}

// The distances tell the story: 15 beside a button of 40 still finds it, 25 or 30 does not. Where
// two margins overlap the nearer button wins: 144 is 4 from the left one and 6 from the right one,
// 147 is 7 and 3.
TEST_F(InputTest, SmallControlsAnswerBesideTheirPicture) {
    SceneObject& row = Box("row", {0, 0, 640, 100});
    row.Add<Button>();
    Box("info", {300, 30, 40, 40}, &row).Add<Button>();
    Box("left", {100, 500, 40, 40}).Add<Button>();
    Box("right", {150, 500, 40, 40}).Add<Button>();
    SceneObject& cover = Box("cover", {400, 500, 100, 100});
    SceneObject& covered = Box("covered", {420, 520, 40, 40});
    covered.Add<Button>();
    // Now the cover is in front of the button. The finger at x = 410 is only 10 beside the button,
    // but it meets the cover outright, and a margin does not reach through that.
    cover.SetAsLastSibling();

    EXPECT_EQ(Finger({285, 50}), "info") << "it lies on the row and gets its margin from it";
    EXPECT_EQ(Finger({270, 50}), "row");
    EXPECT_EQ(Finger({85, 520}), "left");
    EXPECT_EQ(Finger({75, 520}), "nothing");
    EXPECT_EQ(Finger({139, 520}), "left") << "a neighbour that is hit outright wins";
    EXPECT_EQ(Finger({144, 520}), "left");
    EXPECT_EQ(Finger({147, 520}), "right");
    EXPECT_EQ(Finger({410, 530}), "cover");
}

TEST_F(InputTest, WhatHasShrunkUnderTheFingerAnswersInItsFullSize) {
    SceneObject& button = Box("button", {0, 0, 400, 200});
    int clicks = 0;
    button.Add<Button>().SetAction([&] { ++clicks; });
    // 4 from the right edge and 2 from the top. Shrunk about its centre to 0.96, the button would
    // end at 392 and 196, so the finger is then beside what is drawn.
    Vector2 const rim{396, 198};
    auto const press = [&](Vector2 pixel) {
        Input::Press(pixel);
        // The button shrinks over time, so some frames must pass before its scale can be checked.
        for (int i = 0; i < 3; ++i) Frame(1. / 30);
        EXPECT_LT(button.Transform().Scale().x, 0.96f);
    };
    press(rim);
    Input::Move(rim - Vector2{1, 0});
    Frame(0.1);
    EXPECT_LT(button.Transform().Scale().x, 0.96f) << "it looks as if letting go would not count";
    Input::Release();
    EXPECT_EQ(clicks, 1);

    Frame(0.2);
    press(rim);
    // x = 405 is outside the full width of 400 too, so this release does not count.
    Input::Move(rim + Vector2{9, 0});
    Input::Release();
    EXPECT_EQ(clicks, 1) << "let go beside it";

    Frame(0.2);
    press(rim);
    // It covers x from 300 to 500 and y from 100 to 300, the rim included, and appears while the
    // finger is already down. What lies under the finger is thus decided anew on release.
    Box("cover", {300, 100, 200, 200});
    Input::Release();
    EXPECT_EQ(clicks, 1) << "something else has come between";
}

TEST_F(InputTest, WhatIsScaledToNothingIsNotInTheWay) {
    Box("button", {0, 0, 200, 200});
    // An empty vector is a scale of zero. The flash is in front and has the same rectangle, so it
    // would win if its size alone were looked at.
    Box("flash", {0, 0, 200, 200}).Transform().SetScale({});
    EXPECT_EQ(At({50, 50}), "button");
}

TEST_F(InputTest, BesideTheScreenNothingBeginsButMuchEnds) {
    // The box begins at x = -100, so the pixel at -50 is on the box but beside the screen.
    SceneObject& wide = Box("wide", {-100, 0, 400, 200});
    wide.Add<Listener>();
    wide.Add<Button>();
    Input::Tap({-50, 50});
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(Input::PointerAt({-50, 50}), Input::Pointer::Arrow);
    wide.Add<Draggable>();
    Input::Press({50, 50});
    Input::Move({-50, 50});
    Input::Release();
    // The drag that began on the screen goes on beside it and is ended properly. There is no
    // click, since the press has become a drag.
    EXPECT_THAT(Heard(), ElementsAre("wide down", "wide begin", "wide drag", "wide up", "wide end"));
}

TEST_F(InputTest, ATapAndADragTellTheirStory) {
    SceneObject& list = Box("list", {0, 0, 400, 400});
    list.Add<Draggable>();
    SceneObject& row = Box("row", {0, 0, 400, 100}, &list);
    row.Add<Listener>();

    Input::Tap({50, 50});
    EXPECT_THAT(Heard(), ElementsAre("row down", "row up", "row click"));

    Input::Press({50, 50});
    // About 7 pixels in all, which is too little for a drag; the 20 pixels further down are
    // enough.
    Input::Move({55, 55});
    Input::Release();
    EXPECT_THAT(Heard(), ElementsAre("row down", "row up", "row click")) << "a finger is never quite still";

    Input::Press({50, 50});
    Input::Move({50, 70});
    Input::Move({50, 50});
    Input::Release();
    // The drag belongs to the list, so the row's press is ended before the list begins. Coming
    // back to the starting point does not turn it into a click again.
    EXPECT_THAT(Heard(), ElementsAre("row down", "row up", "list begin", "list drag", "list drag", "list end"));

    // Out of the list, the row has nothing above it that can be dragged. The press stays with the
    // row, which hears that the finger has left it and gets its release without a click.
    row.SetParent(&canvas->Owner());
    Input::Press({50, 50});
    Input::Move({50, 300});
    Input::Release();
    EXPECT_THAT(Heard(), ElementsAre("row down", "row off", "row up")) << "let go elsewhere";

    row.Add<Draggable>();
    Input::Press({50, 50});
    Input::Move({50, 90});
    Input::Release();
    // Here one object has both the press and the drag, so its press is not cut short: "up" comes
    // with the release, just before "end".
    EXPECT_THAT(Heard(), ElementsAre("row down", "row begin", "row drag", "row up", "row end"));
}

TEST_F(InputTest, TheLockEndsWhatIsHalfFinished) {
    Box("row", {0, 0, 400, 100}).Add<Listener>();
    Input::Press({50, 50});
    // Locking lets go of the held row at once, with an "up" but no click, so that nothing stays
    // pressed. The release that follows finds nothing left to end.
    Input::SetEnabled(false);
    EXPECT_THAT(Heard(), ElementsAre("row down", "row up"));
    Input::Release();
    Input::Tap({50, 50});
    EXPECT_THAT(Heard(), IsEmpty());
    Input::SetEnabled(true);
    Input::Tap({50, 50});
    EXPECT_THAT(Heard(), ElementsAre("row down", "row up", "row click"));

    Input::Press({50, 50});
    Input::Press({60, 60});
    EXPECT_THAT(Heard(), ElementsAre("row down")) << "a second finger is not heard";
}

class Vanishing : public Listener {
public:
    void OnPointerUp(PointerEvent const& event) override {
        // The note must come first, as it needs the owner's name. After that the owner is given up
        // in the middle of a tap, and the click that would follow must not reach it.
        Listener::OnPointerUp(event);
        Destroy(Owner());
    }
};

TEST_F(InputTest, WhatVanishesUnderTheFingerHearsNoMore) {
    Box("row", {0, 0, 400, 100}).Add<Vanishing>();
    Input::Tap({50, 50});
    EXPECT_THAT(Heard(), ElementsAre("row down", "row up"));
    Frame();
    Input::Tap({50, 50});
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(InputTest, TheSystemsEventsArriveAsTaps) {
    Box("row", {0, 0, 400, 100}).Add<Listener>();
    SDL_Event event{};
    event.type = SDL_MOUSEBUTTONDOWN;
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = 50;
    // SDL counts y from the top, the tests from the bottom: 1136 - 50 is the row's height of 50.
    event.button.y = 1136 - 50;
    SystemEvents::Handle(event);
    // The same event is used again, so button and place are those of the press.
    event.type = SDL_MOUSEBUTTONUP;
    SystemEvents::Handle(event);
    EXPECT_THAT(Heard(), ElementsAre("row down", "row up", "row click"));

    int back = 0;
    ListenerToken const token = Input::BackKey().Add([&] { ++back; });
    // The members of an SDL event share their memory, so what the mouse left must go before the
    // key is filled in.
    event = {};
    event.key.keysym.sym = SDLK_AC_BACK;
    event.type = SDL_KEYDOWN;
    SystemEvents::Handle(event);
    EXPECT_EQ(back, 0);
    // The back key counts when it is let go, not when it goes down.
    event.type = SDL_KEYUP;
    SystemEvents::Handle(event);
    EXPECT_EQ(back, 1);
    // The listener holds a reference to a local variable and must not outlive it.
    Input::BackKey().Remove(token);
}

class Writer : public Component, public ISelectListener, public ITextListener {
public:
    void OnText(std::string_view typed) override { heard.emplace_back(typed); }
    std::string MarkedText() const override { return {}; }
    void OnKey(Key key, bool extend) override {
        // Only End with a growing selection gets its own words, so that "select all" can be told
        // from a mere jump to the end.
        heard.push_back(key == Key::Home ? "home" : key == Key::End && extend ? "select to the end" : "another key");
    }
};

TEST_F(InputTest, CommandsOfTheKeyboardAreTheSameInEveryScript) {
    SceneObject& field = Box("field", {0, 0, 400, 100});
    field.Add<Writer>();
    Input::Select(&field);
    // Sends a key and then its text, as a keyboard does. A text event carries no modifiers, so
    // these are also put into SDL's own state and taken back afterwards. The text is copied
    // without its final zero, which the emptied event already holds.
    auto const press = [](SDL_Keycode letter, SDL_Scancode place, std::string const& text, SDL_Keymod held) {
        SDL_SetModState(held);
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym = {.scancode = place, .sym = letter, .mod = static_cast<Uint16>(held)};
        SystemEvents::Handle(event);
        event = {};
        event.type = SDL_TEXTINPUT;
        std::ranges::copy(text, event.text.text);
        SystemEvents::Handle(event);
        SDL_SetModState(KMOD_NONE);
        return Heard();
    };
    // The letter decides, although it sits where others have Q. In the next two lines the key
    // gives no Latin letter, so its place decides. In all three the text that follows is
    // swallowed.
    EXPECT_THAT(press(SDLK_a, SDL_SCANCODE_Q, "a", KMOD_LCTRL), ElementsAre("home", "select to the end")) << "French";
    EXPECT_THAT(press(0x444, SDL_SCANCODE_A, "ф", KMOD_LCTRL), ElementsAre("home", "select to the end")) << "Russian";
    EXPECT_THAT(press(0x94b, SDL_SCANCODE_A, "ो", KMOD_RCTRL), ElementsAre("home", "select to the end")) << "Hindi";
    EXPECT_THAT(press(0x444, SDL_SCANCODE_A, "ф", KMOD_NONE), ElementsAre("ф"));
    // AltGr arrives as Ctrl and Alt together. It writes a character, so it must not be taken for a
    // command.
    EXPECT_THAT(press(SDLK_q, SDL_SCANCODE_Q, "@", SDL_Keymod(KMOD_LCTRL | KMOD_RALT)), ElementsAre("@")) << "AltGr";
}

TEST_F(InputTest, AMinimisedWindowIsBackWhenItIsSeenAndNotWhenItsSizeIsReported) {
    // The dummy driver makes windows without a display, and the events need a real window's
    // number.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    SDL_Window* const window = SDL_CreateWindow("", 0, 0, 100, 100, 0);
    std::vector<bool> pauses;
    ListenerToken const token = Engine::Paused().Add([&](bool paused) { pauses.push_back(paused); });
    auto const report = [&](std::initializer_list<SDL_WindowEventID> events) {
        for (SDL_WindowEventID const id : events) {
            SDL_Event event{.type = SDL_WINDOWEVENT};
            event.window.windowID = SDL_GetWindowID(window);
            event.window.event = id;
            SystemEvents::Handle(event);
        }
        return std::exchange(pauses, {});
    };
    // The second round shows that a pause can begin again after the first has ended. While the
    // window is hidden, the reports of a new size do not end the pause; once it is shown, two
    // events give a single "false".
    for (int time = 0; time < 2; ++time) {
        SDL_HideWindow(window);
        EXPECT_THAT(report({SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_MAXIMIZED, SDL_WINDOWEVENT_RESTORED}),
                    ElementsAre(true));
        SDL_ShowWindow(window);
        EXPECT_THAT(report({SDL_WINDOWEVENT_SHOWN, SDL_WINDOWEVENT_MAXIMIZED}), ElementsAre(false));
    }
    // The listener writes into a local vector, so it goes before the vector does.
    Engine::Paused().Remove(token);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
