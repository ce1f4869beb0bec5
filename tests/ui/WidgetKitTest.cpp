/*
 * Tries the widgets one by one on a canvas without a real screen. A test builds its object from a
 * template or from a few lines of XML, sends touches through Input or calls the widget directly,
 * and lets time pass with Wait(). Nothing moves between the calls to Wait(), so the seconds given
 * there decide which state is examined. Many of the cases are about ends and interruptions:
 * callbacks that must still come, values that must be exact, and input out of range.
 */
#include "engine/layout/Screen.h"
#include "match/screens/bets/BetButtons.h"
#include "services/language/records/Translation.h"
#include "tests/ui/KitScreen.h"
#include "ui/UIInput.h"
#include "ui/animators/NumberSliderAnimator.h"
#include "ui/animators/SimpleAnimator.h"
#include "ui/buttons/JButton.h"
#include "ui/colours/ColorFXImage.h"
#include "ui/colours/Desaturater.h"
#include "ui/colours/TintGroup.h"
#include "ui/format/TextFormatter.h"
#include "ui/graphics/CroppedImage.h"
#include "ui/lists/GenericCarousel.h"
#include "ui/lists/ScrollList.h"
#include "ui/progress/ProgressBar.h"
#include "ui/progress/SimpleClock.h"
#include "ui/progress/TieredSlider.h"
#include "ui/tooltips/Tooltip.h"
#include "ui/tween/TweenAnimator.h"
#include "ui/tween/TweenHelper.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Inherits the loaded game and the engine, so each test gets new ones and no state of widgets is
// handed on through the fixture.
struct Widgets : testing::Test, KitScreen {
    // The language is set before the texts are loaded, so that the load finds the new one. Widgets
    // built earlier are not rebuilt here.
    static void Speak(std::string const& language, std::string const& region) {
        auto const player = std::make_shared<Services::Language::PlayerLocaleInfo>();
        player->RegionKey = region;
        LocaleManager::InitializeForTesting(language, player);
        TranslationStore::Load(true);
    }
    // Moves in ten steps with a frame after each, so the widget sees a drag over time and not a
    // jump: 250 units become 25 a frame. The second after the release leaves time to snap into
    // place.
    static void Swipe(Vector2 from, Vector2 to) {
        Input::Press(from);
        for (int step = 1; step <= 10; ++step) {
            Input::Move(Lerp(from, to, float(step) / 10));
            Wait(frameSeconds);
        }
        Input::Release();
        Wait(1);
    }
    // Builds the mesh directly, so its corners can be checked without any drawing.
    static Mesh MeshOf(SceneObject& object) {
        Mesh mesh;
        object.Get<Graphic>()->BuildMesh(mesh);
        return mesh;
    }
};

TEST_F(Widgets, MoneyReadsAsEachLanguageAndRegionWritesIt) {
    struct Case {
        char const *language, *region;
        std::int64_t amount;
        char const *cash, *inFull;
    };
    for (auto const& [language, region, amount, cash, inFull] : {
             // Only the first row names its type, from which the others follow. Short forms are
             // cut and not rounded, as 1,999,999 reads 1.99M. The smallest number has no positive
             // counterpart in 64 bits and is written in full. India groups by lakh, so the short
             // form begins at 100,000, and the grouping changes to 1,00,000.
             Case{"en", "US", 100, "100", "100"},
             {"en", "US", 1'100'000, "1.1M", "1,100,000"},
             {"en", "US", 1'999'999, "1.99M", "1,999,999"},
             {"en", "US", INT64_MAX, "9.22Qi", "9,223,372,036,854,775,807"},
             {"en", "US", INT64_MIN, "-9,223,372,036,854,775,808", "-9,223,372,036,854,775,808"},
             {"de", "DE", 1500, "1,5 Tsd.", "1.500"},
             {"es", "ES", 1'250'000, "1,25M", "1.250.000"},
             {"ru", "RU", 1'250'000, "1,25 млн", "1 250 000"},
             {"en", "IN", 99'999, "99,999", "99,999"},
             {"en", "IN", 100'000, "1L", "1,00,000"},
         }) {
        Speak(language, region);
        EXPECT_EQ(TextFormatter::Cash(amount), cash) << language << region;
        EXPECT_EQ(TextFormatter::Commas(amount), inFull) << language << region;
    }
    Speak("de", "DE");
    // German sets a no-break space before the sign, so the number and its % cannot part at the end
    // of a line.
    EXPECT_EQ(TextFormatter::Percent(0.25f), "25\u00a0%");
    EXPECT_EQ(TextFormatter::Decimal(1.6f), "1,6");
}

TEST_F(Widgets, TimesPlacesAndOddValuesRead) {
    using namespace TextFormatter;
    // Days are rounded, and a half goes to the even number: 36 hours are 1.5 days and read 2,
    // while 60 hours are 2.5 and read 2 as well. Up to a day the time reads as a clock. Places
    // ending in 11 to 13 take `th`, hence 112th but 122nd. Truncate() counts letters and not
    // bytes, of which each Cyrillic letter has two.
    for (auto const& [shown, expected] : std::vector<std::pair<std::string, std::string>>{
             {LongDuration(24h - 1s), "23:59:59"},
             {LongDuration(35h), "1 day"},
             {LongDuration(36h), "2 days"},
             {LongDuration(60h), "2 days"},
             {AbbreviatedDuration(90min, 1), "1.5h"},
             {AbbreviatedDuration(-5s), "0s"},
             {LeaderboardPlace(21), "21st"},
             {LeaderboardPlace(112), "112th"},
             {LeaderboardPlace(122), "122nd"},
             {UnlocalizedRealMoneyPrice(1905), "$19.05"},
             {RoundedPercent(0, 2, true, true), "0.00%"},
             {Truncate("Марс", 2), "Ма..."},
         })
        EXPECT_EQ(shown, expected);
    // Only the lack of an exception is checked for the two extremes, not the wording.
    EXPECT_NO_THROW(BytesToString(0) + BytesToString(INT64_MAX));
}

TEST_F(Widgets, AButtonTakesTapsOnlyWhenNobodyBlocksThem) {
    SceneObject& button = Put("buttons/Sunny");
    int taps = 0;
    button.Get<JButton>()->SetAction([&] { ++taps; });
    // The wait before the tap lets the button outlive the moment in which it ignores touches,
    // which the next test is about. The wait after it lets the button return to its full size.
    auto const tap = [&] {
        Wait(0.5);
        Input::Tap(Input::On(button));
        Wait(0.5);
    };
    // Two reasons block the input, and taking one back must not free it while the other stands. A
    // plain switch in place of the names would let the first tap through.
    UIInput::Disable("flight");
    UIInput::Disable("tutorial");
    UIInput::Enable("flight");
    tap();
    EXPECT_EQ(taps, 0);
    UIInput::Enable("tutorial");
    tap();
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(button.Transform().Scale(), (Vector2{1, 1}));
}

TEST_F(Widgets, ATapMeantForWhatStoodThereBeforeIsLost) {
    SceneObject& button = Put("buttons/Sunny");
    int taps = 0;
    button.Get<JButton>()->SetAction([&] { ++taps; });
    // Waits, taps and returns the taps taken at once, without another frame. The times add up from
    // call to call: the second call taps 0.5 seconds after the button has appeared.
    auto const tapsTaken = [&](double after) {
        taps = 0;
        Wait(after);
        Input::Tap(Input::On(button));
        return taps;
    };
    EXPECT_EQ(tapsTaken(0.1), 0) << "it has just appeared";
    EXPECT_EQ(tapsTaken(0.4), 1);
    // The quick tap passes because the delay counts from the appearance and not from the last tap.
    // A new label starts it again, which is why the same button refuses the tap after SetLabel().
    EXPECT_EQ(tapsTaken(0.05), 1) << "a quick second tap on what stands there";
    button.Get<JButton>()->SetLabel("Buy");
    EXPECT_EQ(tapsTaken(0.1), 0) << "it has just changed its meaning";
    EXPECT_EQ(tapsTaken(0.4), 1);
}

TEST_F(Widgets, ACountEndsOnTheExactNumber) {
    Text& text = *PutXml(R"(<object><Text style="body"/></object>)").Get<Text>();
    bool done = false;
    TweenHelper::PopAndIncreaseCount(
        text, [&] { return TweenHelper::TweenCashWithComma(text, 0, 123'456'789, 0.5f); }, 1.2f, 0.2f,
        [&] { done = true; });
    Wait(2);
    EXPECT_TRUE(done);
    // A float cannot hold this number and would make it 123,456,792. The count must therefore end
    // on the given integer and not on the last step of the animation.
    EXPECT_EQ(text.Content(), "123,456,789");
}

TEST_F(Widgets, NoFlowWaitsForAnAnimationThatCannotPlay) {
    SceneObject& hidden = PutXml(R"(<object name="a" active="false">
        <TweenAnimator/><Animator controller="Heartbeat"/><SimpleAnimator animator="#a"/></object>)");
    auto& clock = *Put("labels/Clock").Get<View::SimpleClock>();
    clock.Initialize([] { return TimeSpan(5min); });
    clock.StartTicking();

    int completed = 0;
    hidden.Get<TweenAnimator>()->PlayAnimationByName("unknown", [&] { ++completed; });
    hidden.Get<View::SimpleAnimator>()->Play(0, [&] { ++completed; });
    clock.AnimateText(0s, 1, [&] { ++completed; });
    // No frame has run since the calls, so the three callbacks must have come from within them. A
    // flow that waited for the unknown name or the hidden object would otherwise hang.
    EXPECT_EQ(completed, 3);
}

TEST_F(Widgets, RowsOfAClearedListNeverTurnUpInTheNextOne) {
    auto& list = *Put("lists/List").Get<ScrollList>();
    auto const row = Template::Parse("row", R"(<object size="100 50"/>)");
    auto const name = [](SceneObject& made, std::string const& text, int) { made.SetName(text); };
    bool completed = false;
    list.AddItemsAndInitLazy<SceneObject>(std::vector<std::string>(100, "old"), name, 10, 10, true, row, "",
                                          [&] { completed = true; });
    list.InsertEmptyRect(0, 80);
    // Gives the first filling two frames, then starts another on the same list. Neither its rows
    // nor the empty space put in above may be left over.
    Wait(2 * frameSeconds);
    list.AddItemsAndInitLazy<SceneObject>(std::vector<std::string>(30, "new"), name, 10, 10, true, row);
    Wait(1);

    // The callback of the first filling has to come too, even though its rows have been replaced,
    // or whoever waits for it would be stuck.
    EXPECT_TRUE(completed);
    SceneObject const& content = list.Instantiator()->Owner();
    ASSERT_EQ(content.ChildCount(), 30);
    for (auto const& child : content.Children()) EXPECT_EQ(child->Name(), "new");

    list.ScrollToItem(29);
    Wait(0.1);
    // The last row cannot be scrolled to the top. The content stops where its lower end meets that
    // of the list, at the difference of the two heights.
    EXPECT_FLOAT_EQ(content.Transform().AnchoredPosition().y, content.Transform().Size().y - list.Transform().Size().y);
}

TEST_F(Widgets, AListTellsWhatIsInViewAndMovesARowToItsNewPlace) {
    auto& list = *Put("lists/List").Get<ScrollList>();
    auto const row = Template::Parse("row", R"(<object size="100 86"><LayoutElement preferredHeight="86"/></object>)");
    float firstInView = -1;
    list.OnVisibilityUpdated().Add(list, [&](float first, float) { firstInView = first; });

    for (auto const& [from, to] : {std::pair{15, 6}, {2, 12}}) {
        // The rows are made in their new order already, so the moving one is taken from the place
        // where it will end. Twenty rows after the second round as well show that AddItems()
        // replaces the earlier ones here.
        SceneObject& moving = *list.AddItems<SceneObject>(20, true, row)[std::size_t(to)];
        Wait(0.1);
        float const place = moving.Transform().LocalPosition().y;
        list.AnimateOrderChange(from, to, 200, 0.5f, 0.5f, true);
        Wait(0.2);
        // Soon after the start the row still appears where it came from. Rows are 100 apart and y
        // grows upwards, so the move from 15 to 6 begins 900 below its goal and the one from 2 to
        // 12 begins 1000 above.
        EXPECT_NEAR(moving.Transform().LocalPosition().y, place - 100.f * float(from - to), 0.1);
        Wait(2);
        EXPECT_NEAR(moving.Transform().LocalPosition().y, place, 0.1);
        EXPECT_EQ(moving.SiblingIndex(), to);
        EXPECT_EQ(list.ItemCount(), 20);
        // The 200 passed above keep two rows of 100 in view over the moved one, so the first
        // visible index is its place less 2.
        EXPECT_NEAR(firstInView, to - 2, 0.01);
    }
}

// Two animations share the name `leave` and must report one end between them. The count goes on
// through both rounds and the last run, so a callback that came late or twice would spoil the
// later numbers.
TEST_F(Widgets, ANamedAnimationEndsOnceHoweverItEnds) {
    SceneObject& object = PutXml(R"(<object name="a"><TweenAnimator>
        <named name="leave" object="#a" type="MoveToLeft" length="1"/><named name="leave" object="#a" type="ScaleDown" length="1"/>
        </TweenAnimator></object>)");
    auto& animator = *object.Get<TweenAnimator>();
    int ended = 0;
    for (bool const callOnComplete : {false, true}) {
        animator.PlayAnimationByName("leave", [&] { ++ended; });
        Wait(0.5);
        animator.CancelNamedAnimation("another");
        EXPECT_TRUE(animator.IsAnimating());
        animator.CancelNamedAnimation("leave", callOnComplete);
        Wait(1);
        // Cancelled halfway, the first round gives no callback and the second exactly one. The
        // count is therefore 0 and then 1, the same as the flag, and the object is back where it
        // began.
        EXPECT_EQ(ended, int{callOnComplete});
        EXPECT_EQ(object.Transform().LocalPosition(), Vector2{});
    }
    // The lengths in the XML are 1 second, but the 0.5 given here counts, as the end has come
    // after 0.6.
    animator.PlayAnimationByName(
        "leave", [&] { ++ended; }, 0.5f);
    Wait(0.6);
    EXPECT_EQ(ended, 2);
    // Half of the 640 units of the screen is 320, so the object has gone past the left edge.
    EXPECT_LT(object.Transform().LocalPosition().x, -320);
    EXPECT_EQ(object.Transform().Scale(), (Vector2{1, 1}));
}

TEST_F(Widgets, ClocksBarsAndRollingCountersEndOnTheirNumbers) {
    auto& clock = *Put("labels/Clock").Get<View::SimpleClock>();
    // The clock asks this variable anew as it ticks, so a change of it later in the test is enough
    // to bring the clock back.
    TimeSpan left = -5s;
    clock.Initialize([&] { return left; }, {}, true);
    clock.StartTicking();
    auto& bar = *Put("bars/Progress").Get<ProgressBar>();
    bar.Initialize(10);
    bar.AnimateProgress(12.7f, 0.5f);
    auto& counter = *Put("counters/Rolling").Get<NumberSliderAnimator>();
    counter.Initialize(12, 9);
    bool rolled = false;
    counter.Play([&] { rolled = true; });

    Wait(2);
    EXPECT_FALSE(clock.Owner().ActiveSelf());
    // 12.7 of 10 has to stop at the full bar, in the text too.
    EXPECT_EQ(TextOf(bar.Owner(), "count"), "10 / 10");
    EXPECT_TRUE(rolled);
    left = 61s;
    // A little more than a second, so that at least one tick falls into the wait.
    Wait(1.1);
    EXPECT_TRUE(clock.Owner().ActiveSelf()) << "a hidden clock ticks on";
    EXPECT_EQ(TextOf(clock.Owner(), "time"), "00:01:01");
}

TEST_F(Widgets, ACarouselFollowsSwipesAndSnapsBackAtItsEnds) {
    auto& carousel = *PutXml(R"(<use template="lists/Carousel"><object size="500 300"/><object size="500 300"/></use>)")
                          .Get<GenericCarousel>();
    carousel.Initialize({carousel.Row().Child(0), carousel.Row().Child(1)});
    carousel.SelectCarouselItem(0, false);
    Wait(0.1);
    Vector2 const first = carousel.Row().Transform().AnchoredPosition();

    // A swipe to the right on the first page has nowhere to go, and the row must return to exactly
    // where it was. The 50 units of the next swipe are too short to turn a page, while 250 are
    // enough.
    Swipe({200, 568}, {450, 568});
    EXPECT_EQ(carousel.CurrentCarouselIndex(), 0);
    EXPECT_EQ(carousel.Row().Transform().AnchoredPosition(), first);
    Swipe({450, 568}, {400, 568});
    EXPECT_EQ(carousel.CurrentCarouselIndex(), 0) << "too short";
    Swipe({450, 568}, {200, 568});
    EXPECT_EQ(carousel.CurrentCarouselIndex(), 1);
    EXPECT_NEAR(carousel.Row().Child(1).Transform().Position().x, 0, 0.01);

    // A turn of -1 goes forward and 1 goes back. The first one comes on the last page already and
    // must stay there.
    for (auto const& [turns, page] : {std::pair{-1.f, 1}, {1.f, 0}, {-1.f, 1}}) {
        Input::Scroll({320, 568}, {0, turns});
        Wait(1);
        EXPECT_EQ(carousel.CurrentCarouselIndex(), page) << "by the wheel";
    }
}

TEST_F(Widgets, ATieredBarWaitsAtEveryMarker) {
    auto& bar = *Put("bars/Tiered").Get<TieredSlider>();
    // The markers stand at 10, 20, 30, 40 and 50, so the way to 25 passes two of them.
    bar.Initialize<TieredSliderTier>(
        5, 3, 0, [](TieredSliderTier& tier, int index, int, int) { tier.SetProgressValue(10 * (index + 1)); });
    std::vector<int> reached;
    Callback goOn;
    bool done = false;
    bar.AnimateProgress<TieredSliderTier>(
        25, 0.5f, [&] { done = true; },
        [&](TieredSliderTier& tier, Callback resume) {
            reached.push_back(tier.ProgressValue());
            // The bar waits until this is called. The test keeps it and lets 3 seconds pass first,
            // to show that time alone does not carry the bar past the marker at 10.
            goOn = resume;
        });
    Wait(3);
    EXPECT_THAT(reached, ElementsAre(10));
    for (int stop = 0; stop < 2; ++stop) {
        SafeInvoke(goOn);
        Wait(3);
    }
    EXPECT_THAT(reached, ElementsAre(10, 20));
    EXPECT_TRUE(done);
    EXPECT_EQ(bar.Progress(), 25);
}

TEST_F(Widgets, TintsAndGreysComeOffWithoutATrace) {
    SceneObject& card =
        PutXml(R"(<object name="card"><TintGroup/><Desaturater spriteImages="#card"/><Image color="#ff8000"/>
        <object name="badge" active="false"><Image color="#ffffff80"/></object><object name="gone"><Image/></object></object>)");
    Image &face = *card.Get<Image>(), &badge = *card.Find("badge")->Get<Image>();
    Color const own = face.Tint();

    card.Get<TintGroup>()->Tint();
    card.Get<TintGroup>()->Tint();
    // White at half brightness is 80, and the transparency stays as it was. A second Tint() that
    // counted again would give 40.
    EXPECT_EQ(badge.Tint().Hex(), "80808080") << "once, and also where it is hidden";
    // One of the tinted pictures is destroyed before the tint comes off, and the group must cope
    // with that.
    Destroy(*card.Find("gone"));
    card.Get<TintGroup>()->UnTint(Utilities::TweenParams(0.3f));
    Wait(0.5);
    EXPECT_EQ(face.Tint(), own);

    // The start colours are taken only now, after the tint has gone, so that the card returns to
    // its own colour and not to a darkened one.
    card.Get<Desaturater>()->SetStartColors();
    card.Get<Desaturater>()->TweenTo(1, 0.2f);
    Wait(0.5);
    // The orange of the card has full red and no blue. Once they are equal the colour has gone.
    // The picture needs a material of its own for that, and has to give it up at 0.
    EXPECT_NEAR(face.Tint().r, face.Tint().b, 0.001);
    EXPECT_TRUE(face.OwnMaterial());
    card.Get<Desaturater>()->SetLerp(0);
    EXPECT_EQ(face.Tint(), own);
    EXPECT_FALSE(face.OwnMaterial());
}

TEST_F(Widgets, AGroupRecoloursItsPictures) {
    SceneObject& icon =
        PutXml(R"(<object><ColorFXImageGroup color="#ff0000" colorBlendMode="Silhouette"/><ColorFXImage/></object>)");
    Wait(0.1);
    icon.Get<ColorFXImageGroup>()->SetInterpolationFromWhite(true, 0.5f);
    Vertex const corner = MeshOf(icon).Get(0);
    // Half way from white to red leaves red at 255 and brings green and blue down to 127.5,
    // rounded to 128.
    EXPECT_EQ(corner.color, (Color32{255, 128, 128, 255}));
    EXPECT_EQ(corner.uv[1], (Vector4{1, 1, 0, 0}));
}

TEST_F(Widgets, OddShapesStillGiveSoundMeshes) {
    // Values at and beyond the limits: no segments or sections at all, radii far larger than the
    // shape, and a list of triangles that points to corners 7 and -1 of three and breaks off in
    // the middle of the last one.
    for (std::string const graphic : {
             R"(<FlexibleImageLite antiAliasingEdge="0"/>)",
             R"(<FlexibleImageLite borderRadii="800 800 0 0" borderWidth="4"/>)",
             R"(<RoundedCornerImage cornerSegments="0" topLeftRadius="500"/>)",
             R"(<CurvedImage horizontalSections="0"/>)",
             R"(<UIPolygon numberOfSides="6" perTriangleColors="sun"/>)",
             R"(<UIMeshRenderer points="0 0 0 9 9 0" colors="sun" triangles="0 1 2 0 1 7 -1 0 1 2"/>)",
             R"(<GradientImage gradient="sunset" orientationTop="true"/>)",
         }) {
        Mesh const mesh = MeshOf(PutXml(R"(<object size="100 100">)" + graphic + "</object>"));
        EXPECT_FALSE(mesh.triangles.empty()) << graphic;
        // An index beyond the corners would make the drawing read foreign memory, so it ends the
        // test at once.
        for (std::uint32_t const index : mesh.triangles) ASSERT_LT(index, mesh.VertexCount()) << graphic;
        for (std::size_t i = 0; i < mesh.VertexCount(); ++i) {
            Vertex const vertex = mesh.Get(i);
            // The shape is 100 wide and centred, so no corner may be more than 50 from the middle,
            // with a little room for rounding.
            EXPECT_LE(std::max(std::abs(vertex.position.x), std::abs(vertex.position.y)), 50.01) << graphic;
            // If any of the summed values is infinite or not a number, so is the sum, and one
            // check covers them all.
            EXPECT_TRUE(std::isfinite(vertex.uv[0].x + vertex.uv[1].x + vertex.uv[1].z + vertex.uv[1].w)) << graphic;
        }
    }
}

TEST_F(Widgets, ACroppedPictureKeepsItsWindowInsideTheSource) {
    auto& image = *PutXml(R"(<object size="80 80"><CroppedImage/></object>)").Get<CroppedImage>();
    image.SetSourceSprite(Sprite::Cut(nullptr, {10, 0, 200, 100}));
    // A square picture takes a square of 100 from the source, which is 200 wide and starts at 10.
    // In the middle that is 10 + (200 - 100) / 2 = 60. With the offset it starts at 110 and ends
    // at 210, just at the edge of the source.
    EXPECT_EQ(image.OwnSprite()->pixels, (Rect{60, 0, 100, 100}));
    image.SetOffset({1, 0});
    EXPECT_EQ(image.OwnSprite()->pixels, (Rect{110, 0, 100, 100}));
}

TEST_F(Widgets, ContentKeepsClearOfTheNotchOfATallScreen) {
    RectTransform const& content = PutXml(R"(<object anchors="stretch"><SafeAreaUpdater/></object>)").Transform();
    EXPECT_EQ(content.OffsetMax().y, 0);
    Screen::SetSize({1080, 2340});
    Wait(0.1);
    // y grows upwards, so a negative upper offset lowers the top of the content and a positive
    // lower one raises its bottom. At the first size, 640 by 1136, the top needs no such room.
    EXPECT_EQ(content.OffsetMax().y, -54);
    EXPECT_EQ(content.OffsetMin().y, 30);
}

TEST_F(Widgets, ButtonsBesideThePlayerCloseGapsAndShrinkRatherThanRunOver) {
    SceneObject& column = PutXml(R"(<object size="104 460"><ButtonColumn/>
        <use template="lobby/HomeButton" name="a"/><use template="lobby/HomeButton" name="b"/>
        <use template="lobby/HomeButton" name="c"/><use template="lobby/HomeButton" name="d"/>
        <use template="lobby/HomeButton" name="e" active="false"/></object>)");
    auto const below = [&](char const* name) {
        return column.Find("a")->Transform().LocalPosition().y - column.Find(name)->Transform().LocalPosition().y;
    };
    Wait(0.1);
    // Neighbours are 113 apart, so three steps lie between a and d. With b hidden there are two,
    // as the others move up, and the hidden e takes no room.
    EXPECT_FLOAT_EQ(below("d"), 3 * 113);
    column.Find("b")->SetActive(false);
    Wait(0.1);
    EXPECT_FLOAT_EQ(below("d"), 2 * 113);
    EXPECT_EQ(column.Transform().Scale().x, 1);
    for (char const* name : {"b", "e"}) column.Find(name)->SetActive(true);
    Wait(0.1);
    // Five buttons need 5 * 113 = 565 units and the column has 460, so it shrinks to about 0.81.
    // Four need 452 and keep their size.
    EXPECT_FLOAT_EQ(column.Transform().Scale().x, 460.f / (5 * 113));
}

TEST_F(Widgets, APictureFollowsLanguageAndRegion) {
    // The entry with language and region wins over the one with the language alone. German has no
    // entry, and the region IN by itself does not count, so the picture keeps the sprite it was
    // given.
    for (auto const& [language, region, sprite] : std::vector<std::array<std::string, 3>>{
             {"en", "IN", "icons/crown"}, {"en", "US", "icons/trophy"}, {"de", "IN", "icons/coin"}}) {
        // The language must be set before the object is made: no frame runs before the check, so
        // the sprite is chosen at the creation.
        Speak(language, region);
        SceneObject& logo = PutXml(R"(<object><Image sprite="icons/coin"/><LangSpecificSprite>
            <spritesByLangKey langKey="en" sprite="icons/trophy"/>
            <spritesByLangKey langKey="en" optionalSpecificRegion="IN" sprite="icons/crown"/></LangSpecificSprite></object>)");
        EXPECT_EQ(logo.Get<Image>()->OwnSprite()->name, sprite);
    }
}

TEST_F(Widgets, ATooltipStaysOnTheScreenAndLeavesThreeSecondsAfterTheFirstTap) {
    SceneObject& bubble = Put("dialogs/Tooltip");
    Tooltip& tooltip = *bubble.Get<Tooltip>();
    // A place far beyond the right edge. The bubble has to stop 4 units short of it, at 320 - 4.
    tooltip.SetWorldXPositionToFollow(1000);
    tooltip.Show();
    Wait(2);
    EXPECT_NEAR(bubble.Transform().LocalPosition().x + bubble.Transform().Size().x / 2, 320 - 4, 0.01);
    // Shown again after 2 seconds, the bubble is still gone 1.1 seconds later, 3.1 after the first
    // time. A second tap does not prolong it.
    tooltip.Show();
    Wait(1.1);
    EXPECT_FALSE(bubble.ActiveSelf());

    bubble.Transform().SetWidth(900);
    tooltip.Show();
    Wait(2.9);
    EXPECT_TRUE(bubble.ActiveSelf());
    EXPECT_NEAR(bubble.Transform().LocalPosition().x, 0, 0.01) << "one that is wider than the screen is centred";
}

TEST_F(Widgets, ALockedBetSelectorSaysWhyAndKeepsItsBet) {
    SceneObject& selector = Put("bets/BetButtons");
    BetButtons& bets = *selector.Get<BetButtons>();
    auto const tap = [&](std::string const& arrow) {
        // Waits until the tip of the tap before has gone, so that a visible tip can only come from
        // this tap.
        Wait(Tooltip::DURATION + 1);
        Input::Tap(Input::On(*selector.FindBelow(arrow)));
        Wait(0.2);
    };
    auto const explains = [&](std::string const& arrow) { return selector.FindBelow(arrow + "Tip")->ActiveSelf(); };

    bets.Initialize(BetButtons::Mode::LockedWithTooltip, "From level 9");
    bets.SetBetRangeAndCurrentBet(0, 0, 2); // the lower arrow answers even at the end of the range
    for (std::string const arrow : {"less", "more"}) {
        tap(arrow);
        // Only the tip of the arrow that was tapped may show, and the bet must stay at 0 for both
        // arrows.
        EXPECT_EQ(explains("less"), arrow == "less");
        EXPECT_EQ(explains("more"), arrow == "more");
        EXPECT_EQ(TextOf(selector, arrow + "Tip"), "From level 9");
        EXPECT_EQ(selector.FindBelow(arrow)->Get<Image>()->OwnSprite(), Sprites::Find("buttons/stone"));
        EXPECT_EQ(bets.CurrentBet(), 0);
    }

    // A blocked selector says nothing at all, unlike a locked one, which still explains itself.
    bets.BlockInteraction();
    tap("more");
    EXPECT_FALSE(explains("more"));

    // Without arguments this takes off both the lock and the block but keeps the range, so the
    // upper arrow now raises the bet from 0 to 1 and gives no explanation.
    bets.Initialize();
    bets.RefreshBetButtons();
    tap("more");
    EXPECT_FALSE(explains("more"));
    EXPECT_EQ(bets.CurrentBet(), 1);
}

}
