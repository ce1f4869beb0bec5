/*
 * Builds small trees of objects, lets a frame or an immediate rebuild lay them out, and compares
 * the places of the children with numbers that can be worked out by hand. Places are read from the
 * transforms, turned into distances from the parent's upper left corner and rounded, so whole
 * lists can be compared for equality. Changing a tree after it was first laid out also shows that
 * groups, fitters and elements notice changes, and that they ask for nothing when there are none.
 */
#include "engine/layout/Layout.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/layout/AspectFitter.h"
#include "engine/layout/ContentSizeFitter.h"
#include "engine/layout/GridGroup.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LineGroup.h"
#include "engine/objects/Scene.h"
#include "engine/objects/SceneObject.h"

// Two decimals hide the rounding errors of the layout, so rectangles can be compared with ==.
static float Hundredths(float value) { return std::round(value * 100) / 100; }

// Where an object is in its parent, counted from the parent's upper left corner, as a picture is measured.
static Rect PlaceOf(SceneObject const& object) {
    Rect const own = object.Transform().Rectangle();
    Rect const around = object.Parent()->Transform().Rectangle();
    // Adding the corner relative to the pivot makes the result independent of where the pivot is.
    // Scale and rotation are left out.
    Vector2 const lowerLeft = object.Transform().LocalPosition() + own.Min();
    // Turns y around: the parent's upper edge minus the child's. With a parent from -50 to 50 and
    // a child of height 20 whose lower edge is at 30, this is -50 + 100 - 30 - 20 = 0.
    return {Hundredths(lowerLeft.x - around.x), Hundredths(around.y + around.height - lowerLeft.y - own.height),
            Hundredths(own.width), Hundredths(own.height)};
}

// Goes in the order of the children and leaves out those the layout passes over, so a hidden child
// shortens the list.
static std::vector<Rect> PlacesIn(SceneObject const& parent) {
    std::vector<Rect> places;
    for (auto const& child : parent.Children())
        if (Layout::TakesPart(*child)) places.push_back(PlaceOf(*child));
    return places;
}

// GoogleTest finds this by its name and prints the four numbers when a comparison fails.
void PrintTo(Rect const& r, std::ostream* out) { *out << r.x << ' ' << r.y << ' ' << r.width << ' ' << r.height; }

using Places = std::vector<Rect>;

class LayoutTest : public testing::Test {
protected:
    void SetUp() override { Scenes::Load("Layout"); }

    static SceneObject& Panel(Vector2 size) {
        SceneObject& panel = SceneObject::Create("panel");
        panel.Transform().SetSize(size);
        return panel;
    }
    // A flexible size of -1, the default, claims no share of the room left over.
    static LayoutElement& Child(SceneObject& parent, Vector2 preferred, Vector2 flexible = {-1, -1}) {
        auto& element = SceneObject::Create("child", &parent).Add<LayoutElement>();
        element.SetPreferredWidth(preferred.x);
        element.SetPreferredHeight(preferred.y);
        element.SetFlexibleWidth(flexible.x);
        element.SetFlexibleHeight(flexible.y);
        return element;
    }
    static void Frame() { Engine::Frame(0.01); }
};

TEST_F(LayoutTest, ARowGivesEachWhatItWantsAndSharesTheRest) {
    struct Case {
        char const* what;
        Vector2 size;
        std::function<void(HorizontalGroup&)> set;
        Places expected;
    };
    // Two children: 100 × 20 with one flexible share, 50 × 40 with 1.35 or none.
    Case const cases[]{
        {"packed to the left", {400, 100}, [](auto&) {}, {{0, 0, 100, 20}, {100, 0, 50, 40}}},
        {"in the middle, with spacing",
         {400, 100},
         [](auto& row) {
             // The content is 100 + 10 + 50 = 160 wide, so it starts at (400 - 160) / 2 = 120.
             // Each child is centred in height by itself: (100 - 20) / 2 = 40 and (100 - 40) / 2 =
             // 30.
             row.SetSpacing(10);
             row.SetAlignment(Alignment::Center);
         },
         {{120, 40, 100, 20}, {230, 30, 50, 40}}},
        {"lower right, within its padding",
         {400, 100},
         [](auto& row) {
             // The 7 is kept free on the right and the 6 at the bottom: the second child starts at
             // 400 - 7 - 50 = 343 and both end at 94.
             row.SetPadding({5, 6, 7, 8});
             row.SetAlignment(Alignment::BottomRight);
         },
         {{243, 74, 100, 20}, {343, 54, 50, 40}}},
        {"expanded both ways",
         {400, 100},
         [](auto& row) { row.SetExpand(true, true); },
         {{0, 0, 225, 100}, {225, 0, 175, 100}}},
        {"too narrow: both shrink alike", {75, 100}, [](auto&) {}, {{0, 0, 50, 20}, {50, 0, 25, 40}}},
        {"children keep their own size",
         {400, 100},
         [](auto& row) {
             // Without control the wishes of 100 × 20 and 50 × 40 do not count; both keep the 100
             // × 100 they were created with.
             row.SetControl(false, false);
             row.SetAlignment(Alignment::Right);
         },
         {{200, 0, 100, 100}, {300, 0, 100, 100}}},
    };
    for (Case const& c : cases) {
        SceneObject& panel = Panel(c.size);
        c.set(panel.Add<HorizontalGroup>());
        Child(panel, {100, 20});
        Child(panel, {50, 40});
        Frame();
        EXPECT_EQ(PlacesIn(panel), c.expected) << c.what;
    }

    SceneObject& panel = Panel({470, 100});
    panel.Add<HorizontalGroup>();
    // Both want a width of 0, so all 470 is shared out: 470 / 2.35 = 200 for one share and 270 for
    // 1.35.
    Child(panel, {0, 100}, {1, -1});
    Child(panel, {0, 100}, {1.35f, -1});
    Frame();
    EXPECT_EQ(PlacesIn(panel), (Places{{0, 0, 200, 100}, {200, 0, 270, 100}}));
}

TEST_F(LayoutTest, AColumnGrowsWithItsContentAndHiddenChildrenLeaveNoGap) {
    SceneObject& panel = Panel({300, 10});
    // With the pivot on the upper edge, the panel grows downwards when the fitter changes its
    // height, here to 40 + 50 + 60 + 2 × 5 = 160.
    panel.Transform().SetPivot({0.5f, 1});
    panel.Add<VerticalGroup>().SetSpacing(5);
    panel.Add<ContentSizeFitter>().SetFit(Fit::None, Fit::Preferred);
    Child(panel, {300, 40});
    LayoutElement& second = Child(panel, {300, 50});
    LayoutElement& third = Child(panel, {300, 60});
    Frame();
    EXPECT_EQ(PlacesIn(panel), (Places{{0, 0, 300, 40}, {0, 45, 300, 50}, {0, 100, 300, 60}}));
    EXPECT_FLOAT_EQ(panel.Transform().Size().y, 160);

    second.Owner().SetActive(false);
    Frame();
    EXPECT_EQ(PlacesIn(panel), (Places{{0, 0, 300, 40}, {0, 45, 300, 60}}));
    second.Owner().SetActive(true);
    Destroy(third.Owner());
    // No frame comes between the destruction and this call, yet the destroyed child no longer
    // counts. Started at a child, the rebuild also reaches the panel, whose height becomes 40 + 5
    // + 50 = 95.
    Layout::RebuildNow(second.Owner());
    EXPECT_EQ(PlacesIn(panel), (Places{{0, 0, 300, 40}, {0, 45, 300, 50}})) << "at once, and from any node";
    EXPECT_FLOAT_EQ(panel.Transform().Size().y, 95);

    second.SetPreferredHeight(80);
    // A new first child pushes the others down: 10 + 5 = 15, then 15 + 40 + 5 = 60.
    Child(panel, {300, 10}).Owner().SetAsFirstSibling();
    Layout::RebuildNow(panel);
    EXPECT_EQ(PlacesIn(panel), (Places{{0, 0, 300, 10}, {0, 15, 300, 40}, {0, 60, 300, 80}}));

    second.SetIgnoreLayout(true);
    Layout::RebuildNow(panel);
    EXPECT_EQ(PlacesIn(panel), (Places{{0, 0, 300, 10}, {0, 15, 300, 40}}));
    EXPECT_EQ(PlaceOf(second.Owner()), (Rect{0, 60, 300, 80})) << "it stays where it was";
}

TEST_F(LayoutTest, WhatNobodySpeaksForKeepsItsSize) {
    SceneObject& panel = Panel({400, 100});
    auto& row = panel.Add<HorizontalGroup>();
    // It has no layout component, so its own size stands in for a wish: it keeps 64, and the
    // flexible child gets 400 - 64 = 336.
    SceneObject& icon = SceneObject::Create("icon", &panel);
    icon.Transform().SetSize({64, 50});
    LayoutElement& rest = Child(panel, {-1, -1}, {1, -1});
    Frame();
    EXPECT_EQ(PlacesIn(panel), (Places{{0, 0, 64, 50}, {64, 0, 336, 100}}));
    // Now the icon takes a share too: each gets 336 / 2 = 168, which makes the icon 64 + 168 = 232
    // wide.
    row.SetExpand(true, false);
    Frame();
    EXPECT_EQ(PlacesIn(panel), (Places{{0, 0, 232, 50}, {232, 0, 168, 100}}));
    // The stretched 232 must not be mistaken for the icon's own width: it returns to 64, while the
    // height set from outside is taken over.
    row.SetExpand(false, false);
    icon.Transform().SetHeight(30);
    Frame();
    EXPECT_EQ(PlacesIn(panel), (Places{{0, 0, 64, 30}, {64, 0, 336, 100}})) << "stretched meanwhile, but not for ever";
    rest.Owner().SetActive(false);
    Frame();
    EXPECT_EQ(PlacesIn(panel), (Places{{0, 0, 64, 30}}));
}

TEST_F(LayoutTest, AGridFillsRowByRow) {
    struct Case {
        char const* what;
        int columns;
        Alignment alignment;
        Places expected;
    };
    // Zero columns means as many as fit. Of 230 the padding leaves 220, enough for four cells with
    // gaps, 4 × 50 + 3 × 5 = 215. Half of the remaining 5 puts the first at 12.5. The single
    // column is 4 × 30 + 3 × 10 = 150 high, just as its panel, and so starts at 0.
    for (Case const& c : {Case{"three columns",
                               3,
                               Alignment::TopLeft,
                               {{10, 0, 50, 30}, {65, 0, 50, 30}, {120, 0, 50, 30}, {10, 40, 50, 30}}},
                          Case{"as many as fit, in the middle",
                               0,
                               Alignment::Center,
                               {{12.5, 50, 50, 30}, {67.5, 50, 50, 30}, {122.5, 50, 50, 30}, {177.5, 50, 50, 30}}},
                          Case{"one column, at the bottom",
                               1,
                               Alignment::Bottom,
                               {{95, 0, 50, 30}, {95, 40, 50, 30}, {95, 80, 50, 30}, {95, 120, 50, 30}}}}) {
        SceneObject& panel = Panel({230, c.columns == 1 ? 150.f : 130.f});
        auto& grid = panel.Add<GridGroup>();
        grid.SetPadding({10, 0, 0, 0});
        grid.SetCellSize({50, 30});
        grid.SetSpacing({5, 10});
        grid.SetColumns(c.columns);
        grid.SetAlignment(c.alignment);
        for (int i = 0; i < 4; ++i) SceneObject::Create("cell", &panel);
        Frame();
        EXPECT_EQ(PlacesIn(panel), c.expected) << c.what;
    }
}

TEST_F(LayoutTest, ShapesAreKept) {
    struct Case {
        AspectMode mode;
        Vector2 parent;
        Rect expected;
    };
    // At a ratio of 2, fitting into 400 × 100 gives 200 × 100 and covering it gives 400 × 200,
    // which sticks out by 50 above and below. The last two modes keep one side of the 60 × 40
    // picture: 60 makes it 30 high, 40 makes it 80 wide.
    for (Case const& c : {Case{AspectMode::FitInParent, {400, 100}, {100, 0, 200, 100}},
                          Case{AspectMode::FitInParent, {100, 400}, {0, 175, 100, 50}},
                          Case{AspectMode::CoverParent, {400, 100}, {0, -50, 400, 200}},
                          Case{AspectMode::WidthControlsHeight, {100, 100}, {20, 35, 60, 30}},
                          Case{AspectMode::HeightControlsWidth, {100, 100}, {10, 30, 80, 40}}}) {
        SceneObject& parent = Panel({10, 10});
        SceneObject& picture = SceneObject::Create("picture", &parent);
        picture.Transform().SetSize({60, 40});
        auto& fitter = picture.Add<AspectFitter>();
        fitter.SetRatio(2);
        fitter.SetMode(c.mode);
        Frame();
        // The picture has already been fitted into 10 × 10, so the fitter has to notice that its
        // parent changed.
        parent.Transform().SetSize(c.parent);
        Frame();
        EXPECT_EQ(PlaceOf(picture), c.expected) << "mode " << static_cast<int>(c.mode);
    }
}

// As high as its width asks for: four lines of 10 at a width of 100.
class Paragraph : public Component, public ILayoutElement {
public:
    float PreferredWidth() const override { return 400; }
    float PreferredHeight() const override {
        ++asked;
        // The lower limit of 1 avoids a division by zero before a width has been given.
        return std::ceil(400 / std::max(Transform().Size().x, 1.f)) * 10;
    }
    // Counts the questions from within a const method, hence mutable.
    mutable int asked = 0;
};

TEST_F(LayoutTest, HeightsFollowWidthsThroughNestedGroups) {
    SceneObject& panel = Panel({200, 10});
    panel.Add<VerticalGroup>();
    panel.Add<ContentSizeFitter>().SetFit(Fit::None, Fit::Preferred);
    SceneObject& row = SceneObject::Create("row", &panel);
    row.Add<HorizontalGroup>();
    Paragraph& text = SceneObject::Create("text", &row).Add<Paragraph>();
    Child(panel, {20, 20});
    Frame();
    EXPECT_EQ(PlaceOf(text.Owner()), (Rect{0, 0, 200, 20}));
    // The new width has to go down through the row to the text before heights are asked for: 400 /
    // 100 is four lines, so 40, and with the child of 20 the panel becomes 60 high.
    panel.Transform().SetWidth(100);
    Frame();
    EXPECT_EQ(PlacesIn(panel), (Places{{0, 0, 100, 40}, {0, 40, 20, 20}}));
    EXPECT_FLOAT_EQ(panel.Transform().Size().y, 60);

    int const asked = text.asked;
    Frame();
    EXPECT_EQ(text.asked, asked) << "nothing changed, nobody is asked";
}

TEST_F(LayoutTest, AChildThatSizesItselfMovesItsNeighbours) {
    SceneObject& panel = Panel({200, 300});
    // The column sets widths only and takes heights as it finds them, which is why the last child
    // is given its 20 directly.
    panel.Add<VerticalGroup>().SetControl(true, false);
    SceneObject& blank = SceneObject::Create("blank", &panel);
    SceneObject& badge = SceneObject::Create("badge", &panel);
    badge.Add<ContentSizeFitter>().SetFit(Fit::Preferred, Fit::Preferred);
    badge.Add<VerticalGroup>();
    Child(badge, {30, 70});
    Child(panel, {20, 20}).Owner().Transform().SetHeight(20);
    Frame();
    // The blank's 100 and the 70 the badge gives itself, both within one frame. With the blank at
    // 10 it becomes 10 + 70 = 80.
    EXPECT_FLOAT_EQ(PlaceOf(panel.Child(2)).y, 170);
    blank.Transform().SetHeight(10);
    Frame();
    EXPECT_FLOAT_EQ(PlaceOf(badge).y, 10);
    EXPECT_FLOAT_EQ(PlaceOf(panel.Child(2)).y, 80);
}
