/*
 * Draws one sheet for each subject, from plain pictures to masks, groups, effects and materials,
 * and hands it to LooksLike under a name. Places are left, bottom, width and height on a sheet 300
 * units wide and high, and they stay the sheet's own even for parts put under a parent. Each test
 * makes a single comparison of everything it put there, so moving, adding or reordering a part
 * changes the picture compared. Nothing is drawn before Seen(), so settings made up to then still
 * count.
 */
#include "Sheet.h"

#include "engine/graphics/CanvasGroup.h"
#include "engine/graphics/GradientEffect.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/RectMask.h"
#include "engine/graphics/RoundedBox.h"
#include "engine/graphics/ShadowEffect.h"
#include "engine/graphics/ShapeMask.h"
#include "engine/text/Text.h"

using Pictures = Sheet;

TEST_F(Pictures, Simple) {
    Put<Image>({10, 160, 120, 120}).SetSprite(Framed());
    Image& kept = Put<Image>({150, 160, 140, 120});
    kept.SetSprite(Framed());
    // The sprite is 60 by 60, so at 140 by 120 it can grow to 120 by 120 and leaves 20 units of
    // the width unused.
    kept.SetPreserveAspect(true);
    kept.Transform().MovePivot({0, 0.5f});
    Image& turned = Put<Image>({40, 40, 70, 70});
    turned.SetSprite(Framed());
    turned.SetTint({1, 0.8f, 0.2f, 0.7f});
    turned.Transform().SetRotation(30);
    Image& narrow = Put<Image>({180, 40, 70, 70});
    narrow.SetSprite(Framed());
    narrow.Transform().SetTurn(60);
    EXPECT_TRUE(LooksLike("graphics/simple", Seen()));
}

TEST_F(Pictures, Sliced) {
    auto const add = [&](Rect const& place, bool center, float unit) {
        Image& image = Put<Image>(place);
        image.SetSprite(Framed());
        image.SetType(ImageType::Sliced);
        image.SetFillCenter(center);
        image.SetPixelsPerUnitMultiplier(unit);
    };
    add({10, 200, 180, 90}, true, 1);
    add({200, 200, 90, 90}, false, 1);
    add({10, 100, 180, 80}, true, 2);
    add({200, 120, 20, 60}, true, 1); // narrower than its borders
    add({10, 30, 280, 24}, true, 1);  // lower than its borders
    EXPECT_TRUE(LooksLike("graphics/sliced", Seen()));
}

TEST_F(Pictures, Tiled) {
    auto const add = [&](Rect const& place, bool center, bool bordered) {
        Image& image = Put<Image>(place);
        // The border is cleared on a copy, so whoever else holds the framed sprite keeps its
        // borders.
        auto sprite = std::make_shared<Sprite>(*Framed());
        if (!bordered) sprite->border = {};
        image.SetSprite(sprite);
        image.SetType(ImageType::Tiled);
        image.SetFillCenter(center);
    };
    add({10, 160, 160, 130}, true, true);
    add({180, 160, 110, 130}, false, true);
    // Tiles of 60 go into 280 by 110 four and two thirds times across and not quite twice up, so
    // the last ones are cut.
    add({10, 20, 280, 110}, true, false);
    EXPECT_TRUE(LooksLike("graphics/tiled", Seen()));
}

TEST_F(Pictures, Filled) {
    struct Case {
        FillMethod method;
        FillOrigin origin;
        bool clockwise;
        float amount;
    };
    using enum FillMethod;
    using enum FillOrigin;
    // Every method appears with several origins and amounts. The last two cases are the ends of
    // the range, 0 and 1.
    Case const cases[]{
        {Horizontal, Left, true, 0.5f},  {Horizontal, Right, true, 0.25f},   {Vertical, Bottom, true, 0.5f},
        {Vertical, Top, true, 0.25f},    {Radial90, BottomLeft, true, 0.3f}, {Radial90, TopRight, false, 0.7f},
        {Radial180, Bottom, true, 0.4f}, {Radial180, Left, false, 0.8f},     {Radial360, Bottom, true, 0.1f},
        {Radial360, Top, true, 0.4f},    {Radial360, Right, false, 0.85f},   {Radial360, Left, true, 0.f},
        {Horizontal, Left, true, 1.f},
    };
    for (int i = 0; Case const& c : cases) {
        // Four to a row, starting at the bottom left. The thirteenth case, i = 12, lands at (10,
        // 237) and ends at 293, just inside the sheet; a fifth row would not fit.
        Image& image = Put<Image>({static_cast<float>(i % 4 * 72 + 10), static_cast<float>(i / 4 * 74 + 15), 60, 56});
        image.SetSprite(Framed());
        image.SetType(ImageType::Filled);
        image.SetFill(c.method, c.origin, c.clockwise);
        image.SetFillAmount(c.amount);
        ++i;
    }
    EXPECT_TRUE(LooksLike("graphics/filled", Seen()));
}

TEST_F(Pictures, Masks) {
    // A window in a window, the inner one with soft edges.
    SceneObject& window = Put({10, 150, 130, 140});
    window.Add<RectMask>();
    // Sticks out 10 units to the left of the window and 10 below it, so both of those edges cut
    // it.
    Put<Image>({0, 140, 100, 100}, &window).SetSprite(Framed());
    // Reaches from 60 to 180 across while the window ends at 140, so its right side is cut by the
    // outer mask before its own soft edge begins.
    SceneObject& soft = Put({60, 200, 120, 80}, &window);
    soft.Add<RectMask>().SetSoftness({20, 20});
    Put<Image>({60, 200, 120, 80}, &soft).SetTint({1, 0.8f, 0.2f, 1});

    // A picture in a round frame, with another round hole in it.
    RoundedBox& frame = Put<RoundedBox>({160, 150, 130, 130});
    // Half of 130, which makes the box a full circle.
    frame.SetRadius(65);
    frame.SetTint({0.2f, 0.6f, 1, 1});
    frame.Owner().Add<ShapeMask>();
    Put<Image>({160, 200, 130, 80}, &frame.Owner()).SetSprite(Framed());
    // Starts at 130, which is 20 units below the frame, so the two shapes overlap only in part.
    RoundedBox& hole = Put<RoundedBox>({200, 130, 60, 100}, &frame.Owner());
    hole.SetRadius(20);
    hole.Owner().Add<ShapeMask>().SetShowGraphic(false);
    // As large as the whole frame, but it may show only where frame and hole overlap. The hole
    // isn't drawn itself and still gives its shape.
    Put<Image>({160, 150, 130, 130}, &hole.Owner()).SetTint({1, 0.4f, 0.4f, 1});

    // Behind the masks everything is seen again.
    Put<Image>({20, 20, 260, 40}).SetTint({0.3f, 0.9f, 0.5f, 1});
    EXPECT_TRUE(LooksLike("graphics/masks", Seen()));
}

TEST_F(Pictures, Groups) {
    SceneObject& group = Put({10, 10, 280, 280});
    group.Add<CanvasGroup>().SetAlpha(0.5f);
    Put<Image>({20, 180, 100, 100}, &group).SetSprite(Framed());
    SceneObject& inner = Put({150, 180, 100, 100}, &group);
    // Alphas of nested groups multiply: 0.5 * 0.5 leaves a quarter for this picture.
    inner.Add<CanvasGroup>().SetAlpha(0.5f);
    Put<Image>({150, 180, 100, 100}, &inner).SetSprite(Framed());
    SceneObject& own = Put({20, 40, 100, 100}, &group);
    // Leaves the outer group out of account and sets no alpha itself, so this picture shows at
    // full strength beside the faded ones.
    own.Add<CanvasGroup>().SetIgnoreParentGroups(true);
    Put<Image>({20, 40, 100, 100}, &own).SetSprite(Framed());
    RoundedBox& frame = Put<RoundedBox>({150, 40, 100, 100}, &group);
    frame.SetRadius(50);
    // Together with the group's 0.5 this comes to 0.05. The frame is wanted for its shape, a
    // circle of radius 50, and its own graphic is switched off below.
    frame.SetTint({1, 1, 1, 0.1f});
    frame.Owner().Add<ShapeMask>().SetShowGraphic(false);
    Put<Image>({150, 40, 100, 100}, &frame.Owner()).SetSprite(Framed());
    EXPECT_TRUE(LooksLike("graphics/groups", Seen()));
}

TEST_F(Pictures, Effects) {
    // To the right and down, since y grows upwards.
    Put<RoundedBox>({20, 200, 110, 80}).Owner().Add<ShadowEffect>().SetDistance({6, -8});
    RoundedBox& outlined = Put<RoundedBox>({160, 200, 110, 80});
    outlined.SetTint({0.5f, 0.4f, 1, 1});
    auto& outline = outlined.Owner().Add<OutlineEffect>();
    outline.SetDistance({3, 3});
    outline.SetEffectColor({1, 0.8f, 0.2f, 1});
    // The first list holds places and colours, the second places and alphas: opaque up to 0.8,
    // then fading to nothing at 1.
    Gradient const sunset{{{0, {1, 0.4f, 0.5f, 1}}, {0.3f, {1, 1, 0.4f, 1}}, {1, {0.2f, 0.5f, 1, 1}}},
                          {{0, 1}, {0.8f, 1}, {1, 0}}};
    Image& down = Put<Image>({20, 20, 110, 150});
    down.SetSprite(Framed());
    down.SetType(ImageType::Sliced);
    down.Owner().Add<GradientEffect>().SetColors(sunset);
    auto& across = Put<RoundedBox>({160, 20, 120, 150}).Owner().Add<GradientEffect>();
    across.SetColors(sunset);
    across.SetHorizontal(true);
    EXPECT_TRUE(LooksLike("graphics/effects", Seen()));
}

TEST_F(Pictures, RoundedBoxes) {
    auto const add = [&](Rect const& place, float radius, float border) {
        RoundedBox& box = Put<RoundedBox>(place);
        box.SetTint({0.45f, 0.35f, 0.9f, 1});
        box.SetRadius(radius);
        // A border of 0 is never set, so those boxes also cover the state without any border.
        if (border > 0) box.SetBorder(border, {1, 1, 1, 1});
    };
    add({10, 200, 130, 90}, 24, 0);
    add({160, 200, 130, 90}, 24, 4);
    // The radius is far more than half the height of 60, so it can't be used in full.
    add({10, 120, 130, 60}, 100, 2);
    add({160, 120, 60, 60}, 0, 6);
    add({230, 120, 60, 60}, 30, 0);
    RoundedBox& ring = Put<RoundedBox>({10, 20, 90, 90});
    // The fill is invisible and the border has a colour of its own. With a radius of half the
    // side, what remains is a ring 10 units thick.
    ring.SetTint({1, 1, 1, 0});
    ring.SetRadius(45);
    ring.SetBorder(10, {1, 0.8f, 0.2f, 1});
    EXPECT_TRUE(LooksLike("graphics/rounded-boxes", Seen()));
}

namespace {
// Gives every vertex a second texture coordinate by asking each for its number. It appends, so the
// entries line up with the vertices only if uv[1] starts out empty. The function must be set
// before the mesh is built, as calling an empty std::function throws.
struct SecondCoordinate : Component, IMeshEffect {
    void ModifyMesh(Mesh& mesh) override {
        for (std::size_t i = 0; i < mesh.VertexCount(); ++i) mesh.uv[1].push_back(each(i));
    }
    std::function<Vector4(std::size_t)> each;
};
}

TEST_F(Pictures, Materials) {
    auto const add = [&](Rect const& place, std::shared_ptr<Material> const& material, Color tint = {}) -> Image& {
        Image& image = Put<Image>(place);
        image.SetSprite(Framed());
        image.SetTint(tint);
        image.SetMaterial(material);
        return image;
    };
    auto const grey = Material::Of("Desaturated");
    grey->Set("_DesatAmount", 1.f);
    add({10, 210, 80, 80}, grey);
    // Images hold the material itself and are drawn only at the end. Setting 0.5 on grey would
    // therefore change the first picture too; the copy keeps the two apart.
    auto const paler = grey->Copy();
    paler->Set("_DesatAmount", 0.5f);
    add({110, 210, 80, 80}, paler);
    add({210, 210, 80, 80}, grey, {1, 1, 1, 0.4f});

    auto const dyed = Material::Of("ColorFX");
    for (int i = 0; Vector4 const flags : {Vector4{0, 0, 0, 0}, Vector4{1, 0, 0, 0}, Vector4{1, 1, 0, 0}}) {
        Image& image = add({static_cast<float>(10 + 100 * i++), 110, 80, 80}, dyed, {0.3f, 0.4f, 1, 0.8f});
        // The flags are captured by value because the function is called when the mesh is built,
        // long after this turn of the loop has ended.
        image.Owner().Add<SecondCoordinate>().each = [=](std::size_t) { return flags; };
    }

    auto const shine = Material::Of("ScrollingShine");
    // With a speed of 0 the time that has passed doesn't matter; otherwise every run would show
    // the band somewhere else.
    for (auto const& [name, value] : std::initializer_list<std::pair<char const*, float>>{{"_Phase", 0.01f},
                                                                                          {"_Speed", 0},
                                                                                          {"_TimeOffset", 0},
                                                                                          {"_Width", 60},
                                                                                          {"_Skew", -0.5f},
                                                                                          {"_Intensity", 0.8f}})
        shine->Set(name, value);
    Image& lit = add({10, 10, 80, 80}, shine, {0.5f, 0.5f, 0.5f, 1});
    // The picture is 80 wide, so the pivot lies 440 from its left edge. 400 back from there is 40,
    // the middle of the picture.
    lit.Transform().MovePivot({5.5f, 0.5f}); // the band stands still, 400 units left of the pivot

    auto const stamped = Material::Of("TiledStamp");
    stamped->Set("_StampTex", Framed()->texture);
    stamped->Set("_StampRect", Vector4{0, 0, 1, 1});
    stamped->Set("_StampColor", Vector4{1, 1, 1, 1});
    Image& tiles = add({110, 10, 180, 80}, stamped);
    // The stamp comes from the material's own texture, so the image needs no sprite. It is then a
    // plain rectangle of four corners, and the table below has just four entries.
    tiles.SetSprite(nullptr);
    tiles.Owner().Add<SecondCoordinate>().each = [](std::size_t corner) {
        // Corners run from bottom left over the top to bottom right, and the values count stamps.
        // 180 / 4.5 and 80 / 2 both give 40, so the stamps are square and the last column is cut
        // in half.
        return std::array<Vector4, 4>{{{0, 0, 0, 0}, {0, 2, 0, 0}, {4.5f, 2, 0, 0}, {4.5f, 0, 0, 0}}}[corner];
    };
    EXPECT_TRUE(LooksLike("graphics/materials", Seen()));
}
