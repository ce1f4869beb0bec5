/*
 * Exercises the helpers that work on colours, gradients, grid meshes, directions, layout
 * rectangles, images and device profiles. Most cases pass plain values and compare the result with
 * numbers worked out by hand. The rectangle and picture cases build detached scene objects, so
 * they need no running scene. The device case changes the global screen size and debug device, and
 * has to put both back.
 */
#include "core/Failures.h"
#include "core/device/DeviceTypes.h"
#include "core/scene/ColorExtensions.h"
#include "core/scene/ImageElementExtensions.h"
#include "core/scene/LayoutExtensions.h"
#include "engine/graphics/Texture.h"
#include "engine/layout/Screen.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

TEST(Colours, FadeAndMix) {
    using namespace ColorExtensions;
    // The grey level is the weight of red alone, 0.299, and alpha is untouched. The second
    // argument sets the strength, so 0 returns the colour as it was.
    EXPECT_EQ(Desaturated({1, 0, 0, 1}), (Color{0.299f, 0.299f, 0.299f, 1}));
    EXPECT_EQ(Desaturated({1, 0, 0, 1}, 0), (Color{1, 0, 0, 1}));
    EXPECT_EQ(DarkOut({1, 1, 1, 0.5f}), (Color{0.6f, 0.6f, 0.6f, 0.5f}));
    EXPECT_EQ(ToHex({1, 0, 0, 1}), "#FF0000FF");
    EXPECT_EQ(PreAlphaBlend({1, 0, 0, 1}, {0, 1, 0, 0.5f}), (Color{1, 0, 0, 1}));
    // Two fully transparent colours leave a total alpha of 0, which must give clear black and not
    // a division by zero.
    EXPECT_EQ(PreAlphaBlend({1, 0, 0, 0}, {0, 1, 0, 0}), (Color{0, 0, 0, 0}));
}

TEST(Gradients, BlendAlongTheirKeys) {
    Color const red{1, 0, 0, 1}, blue{0, 0, 1, 1}, white;
    // Colour keys come first, alpha keys second, and the two are blended separately: halfway, red
    // to white gives (1, 0.5, 0.5) and alpha 1 to 0 gives 0.5.
    Gradient const warm{{{0, red}, {1, white}}, {{0, 1}, {1, 0}}};
    Gradient const cold{{{0, blue}, {1, white}}, {{0, 1}, {1, 1}}};
    EXPECT_EQ(warm.At(0.5f), (Color{1, 0.5f, 0.5f, 0.5f}));
    // Positions past the last key take the value of that key.
    EXPECT_EQ(warm.At(7), (Color{1, 1, 1, 0}));

    Gradient mixed;
    GradientExtensions::Lerp(mixed, warm, cold, 0.5f);
    EXPECT_EQ(mixed.At(0), (Color{0.5f, 0, 0.5f, 1}));
    EXPECT_EQ(mixed.At(1), (Color{1, 1, 1, 0.5f}));
    GradientExtensions::Lerp(mixed, warm, cold, 1);
    EXPECT_EQ(mixed, cold);
    // Both gradients have a single alpha key here, which Lerp refuses even though their colour
    // keys match.
    Gradient const poor{{{0, red}, {1, red}}, {{0, 1}}};
    EXPECT_THROW(GradientExtensions::Lerp(mixed, poor, poor, 0.5f), OutOfRange);
}

TEST(Meshes, GridsLeanTowardTheMiddle) {
    Mesh small, large;
    MeshBuilderExtensions::AddGridIndices(small, 2, 2);
    EXPECT_EQ(small.triangles.size(), 8u * 3);
    // A 2 by 2 grid has rows of three vertices, so the first cell has the corners 0, 1, 3 and 4
    // and is cut along 1-3. Two triangles for each of four cells make the 8 above.
    EXPECT_THAT(std::vector(small.triangles.begin(), small.triangles.begin() + 6), ElementsAre(0, 1, 3, 3, 1, 4));
    MeshBuilderExtensions::AddGridIndices(large, 4, 4);
    EXPECT_EQ(large.triangles.size(), 32u * 3);
    // Six indices belong to a cell, so skipping 12 passes over two cells and starts at the one
    // whose first corner is vertex 2.
    EXPECT_THAT(std::vector(large.triangles.begin() + 12, large.triangles.begin() + 24),
                ElementsAre(2, 3, 7, 7, 3, 8, 3, 4, 9, 3, 8, 9));
}

TEST(Directions, TurnClockwise) {
    using namespace VectorExtensions;
    // Angles count clockwise from straight up, so 90 degrees points right. The cosine of a rounded
    // right angle is not exactly 0, hence the tolerance for y.
    Vector2 const right = DegreesToVector2(90);
    EXPECT_FLOAT_EQ(right.x, 1);
    EXPECT_NEAR(right.y, 0, 1e-6);
    EXPECT_FLOAT_EQ(RotateByDirectionVector({0, 1}, right).x, 1);
    // Up is the neutral direction: turning by it changes nothing.
    EXPECT_EQ(RotateByDirectionVector({3, 4}, {0, 1}), (Vector2{3, 4}));
}

TEST(Rectangles, AreMovedOneCoordinateAtATime) {
    auto const object = SceneObject::Detached("Panel");
    RectTransform& rect = object->Transform();
    LayoutRectExtensions::SetPosition(rect, {"left", {10, 20}, {1, 2}, {0, 0}, {0, 1}});
    // With both flags off the size stays as it is. Below, only the last flag is on, and only the
    // width becomes 7.
    LayoutRectExtensions::FitDimensions(rect, {7, 8}, false, false);
    EXPECT_EQ(rect.SizeDelta(), (Vector2{10, 20}));
    LayoutRectExtensions::FitDimensions(rect, {7, 8}, false, true);
    EXPECT_EQ(rect.SizeDelta(), (Vector2{7, 20}));
    LayoutRectExtensions::SetAnchorYs(rect, 0.5f);
    EXPECT_EQ(rect.AnchorMax(), (Vector2{0, 0.5f}));
    EXPECT_EQ(rect.AnchoredPosition(), (Vector2{1, 2}));
}

TEST(Pictures, FitTheirElements) {
    using namespace ImageElementExtensions;
    auto const object = SceneObject::Detached("Picture");
    Image& image = object->Add<Image>();
    object->Transform().SetSize({40, 40});
    auto sprite = std::make_shared<Sprite>();
    // Four bytes for each pixel, all 255, make an opaque white texture.
    sprite->texture = Texture::FromPixels(200, 100, std::vector<std::uint8_t>(200 * 100 * 4, 255));
    sprite->size = {100, 50};
    sprite->pixels = {0, 0, 100, 50};
    image.SetSprite(sprite);

    EXPECT_EQ(GetDrawingDimensions(image, false), (Rect{-20, -20, 40, 40}));
    // The sprite is twice as wide as high, so keeping its shape in a 40 by 40 element gives 40 by
    // 20, centred.
    EXPECT_EQ(GetDrawingDimensions(image, true), (Rect{-20, -10, 40, 20}));
    // A square target keeps the middle 50 by 50 pixels of the 100 by 50 sprite. They start at
    // pixel 25 of a texture 200 wide, hence x = 25 / 200 = 0.125 and width = 50 / 200 = 0.25.
    Rect const cropped = CalculateSpriteRect(image, {0, 0, 40, 40}, nullptr, true);
    EXPECT_FLOAT_EQ(cropped.x, 0.125f);
    EXPECT_FLOAT_EQ(cropped.width, 0.25f);
    // Left and right together want 60 of the 40 available, so both shrink by 40 / 60 to 20. Top
    // and bottom need only 10 and stay as they are.
    EXPECT_EQ(GetAdjustedBorders(image, {30, 5, 30, 5}, {0, 0, 40, 40}), (Edges{20, 5, 20, 5}));
    SetSpriteHideIfNull(image, nullptr);
    EXPECT_FALSE(object->ActiveSelf());
}

TEST(Devices, TallScreensHaveAProfileOfTheirOwn) {
    // The screen size is global. The checks below use EXPECT, which goes on after a failure, so
    // the last line still restores it.
    Vector2 const before = Screen::Size();
    // Height over width is about 2.11, 1.78 and 1.89, and only the first counts as very tall.
    for (auto const& [size, expected] : {std::pair(Vector2{1080, 2280}, DeviceTypes::VERY_TALL_GENERIC),
                                         {{1080, 1920}, DeviceTypes::DEFAULT},
                                         {{900, 1700}, DeviceTypes::DEFAULT}}) {
        Screen::SetSize(size);
        EXPECT_EQ(DeviceTypes::GetDeviceType(), expected);
    }
    // The debug device wins over the measured screen until it is cleared, after which the last
    // size set, 900 by 1700, decides again.
    DeviceTypes::SetDebugDeviceType(DeviceTypes::IPAD_PRO);
    EXPECT_EQ(DeviceTypes::GetDeviceType(), (DeviceType{0, 20, 1, true}));
    DeviceTypes::ClearDebugDeviceType();
    EXPECT_EQ(DeviceTypes::GetDeviceType(), DeviceTypes::DEFAULT);
    Screen::SetSize(before);
}
