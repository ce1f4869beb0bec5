/*
 * Checks single facts about drawing: sorting, culling, clipping, failed meshes, templates,
 * textures and sprites. Most tests put parts on the sheet, run a frame and then read a pixel, a
 * count or a value; a change to the scene shows up only after the next Seen() or Frame(). Steps
 * within a test build on each other, so their order matters. Helper components stand in for a
 * clipped part and for a mesh effect that fails.
 */
#include "Sheet.h"

#include "engine/assets/Sprites.h"
#include "engine/assets/Tables.h"
#include "engine/assets/Template.h"
#include "engine/graphics/GradientEffect.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/RectMask.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/ShadowEffect.h"
#include "engine/services/SafeFile.h"
#include "engine/text/Text.h"
#include "support/Support.h"

#include <SDL2/SDL_image.h>
#include <gmock/gmock.h>

using Graphics = Sheet;

// Rows run from the top here, while Put counts from the bottom of a sheet 300 high. So (30, 270)
// lies 30 units up, inside the place {10, 10, 50, 50}. Four bytes make a pixel; alpha is dropped.
static std::array<int, 3> At(Picture const& picture, int x, int y) {
    std::uint8_t const* const pixel = picture.pixels.data() + (y * picture.width + x) * 4;
    return {pixel[0], pixel[1], pixel[2]};
}

TEST_F(Graphics, ACanvasLiftsItsPartAboveTheRest) {
    Image& red = Put<Image>({10, 10, 50, 50});
    red.SetTint({1, 0, 0, 1});
    Put<Image>({10, 10, 50, 50}).SetTint({0, 1, 0, 1});
    EXPECT_THAT(At(Seen(), 30, 270), testing::ElementsAre(0, 255, 0));
    Canvas& lifted = red.Owner().Add<Canvas>();
    // An order alone changes nothing: green, added later, stays in front until overriding is
    // switched on, and returns when it is switched off.
    lifted.SetSortingOrder(20);
    EXPECT_THAT(At(Seen(), 30, 270), testing::ElementsAre(0, 255, 0));
    lifted.SetOverrideSorting(true);
    EXPECT_THAT(At(Seen(), 30, 270), testing::ElementsAre(255, 0, 0));
    lifted.SetOverrideSorting(false);
    EXPECT_THAT(At(Seen(), 30, 270), testing::ElementsAre(0, 255, 0));
}

TEST_F(Graphics, WhatNobodySeesIsNotDrawn) {
    auto const drawn = [] {
        Frame();
        // One graphic is drawn even when the test's own image is not, so it is taken off the
        // count.
        return Renderer::LastDrawing().graphics - 1;
    };
    Image& image = Put<Image>({10, 10, 50, 50});
    EXPECT_EQ(drawn(), 1);

    image.Transform().SetAnchoredPosition({2000, 0});
    EXPECT_EQ(drawn(), 0) << "beside the screen";
    image.Transform().SetAnchoredPosition({0, 0});
    EXPECT_EQ(drawn(), 1);

    image.SetEnabled(false);
    EXPECT_EQ(drawn(), 0);
    image.SetEnabled(true);
    image.Owner().SetActive(false);
    EXPECT_EQ(drawn(), 0);
    image.Owner().SetActive(true);
    EXPECT_EQ(drawn(), 1);

    SceneObject& window = Put({0, 0, 100, 100});
    // The mask adds no graphic of its own, so the count still speaks of the image alone.
    window.Add<RectMask>();
    image.Owner().SetParent(&window);
    image.Transform().SetAnchoredPosition({0, 200});
    EXPECT_EQ(drawn(), 0) << "scrolled out of its window";
    image.Transform().SetAnchoredPosition({0, 70});
    EXPECT_EQ(drawn(), 1);

    Destroy(image.Owner());
    EXPECT_EQ(drawn(), 0);
}

namespace {
// Stays registered with the nearest mask above it and keeps the last answer that mask gave, along
// with the number of answers.
struct Watcher : Component, IClippable {
    void OnEnable() override { RecalculateClipping(); }
    void OnDisable() override { RecalculateClipping(); }
    void RecalculateClipping() override {
        // Leaving the old mask comes first, so the watcher is never registered with two. When
        // disabled it looks for no new one and ends with a null mask, after which no answers reach
        // it.
        if (mask) mask->Unregister(*this);
        mask = ActiveAndEnabled() ? RectMask::Above(Owner()) : nullptr;
        if (mask) mask->Register(*this);
    }
    void Cull(Rect const& clip, bool isValid) override {
        area = clip;
        valid = isValid;
        ++calls;
    }
    Ref<RectMask> mask;
    Rect area;
    bool valid = false;
    int calls = 0;
};
}

TEST_F(Graphics, MasksTellWhatTheyLetThrough) {
    SceneObject& outer = Put({100, 100, 100, 100});
    SceneObject& inner = Put({150, 120, 100, 40}, &outer);
    outer.Add<RectMask>();
    Watcher& watcher = Put<Watcher>({150, 120, 10, 10}, &inner);
    Frame();
    EXPECT_TRUE(watcher.valid);
    EXPECT_NEAR(watcher.area.width, 100, 0.01) << "the nearest mask is the outer one";

    RectMask& near = inner.Add<RectMask>();
    Frame();
    EXPECT_TRUE(watcher.valid);
    // Outer covers 100 to 200 both ways, inner 150 to 250 across and 120 to 160 up. They share 150
    // to 200 by 120 to 160, which is 50 by 40. Less the middle of the sheet at 150, the corner is
    // (0, -30).
    EXPECT_NEAR(watcher.area.x, 0, 0.01) << "in the canvas's own space, whose origin is its middle";
    EXPECT_NEAR(watcher.area.y, -30, 0.01);
    EXPECT_NEAR(watcher.area.width, 50, 0.01) << "what both masks let through";
    EXPECT_NEAR(watcher.area.height, 40, 0.01);

    // Far to the side, inner no longer meets outer, and two masks without a common area give an
    // invalid one.
    inner.Transform().SetAnchoredPosition({500, 0});
    Frame();
    EXPECT_FALSE(watcher.valid);
    // Only the outer mask counts again. The watcher moved away along with inner, yet the answer is
    // valid: it tells whether the masks leave an area, not whether the watcher lies in it.
    near.SetEnabled(false);
    Frame();
    EXPECT_TRUE(watcher.valid);

    int const before = watcher.calls;
    watcher.SetEnabled(false);
    Frame();
    EXPECT_EQ(watcher.calls, before);
}

namespace {
// Notes what it got, and hands on one triangle that isn't there.
struct Broken : Component, IMeshEffect {
    void ModifyMesh(Mesh& mesh) override {
        // Counted before anything can fail, so a build that throws is counted too.
        ++calls;
        if (throws) throw std::runtime_error("no mesh today");
        if (dangles) mesh.AddTriangle(0, 1, 99);
    }
    int calls = 0;
    bool throws = false;
    bool dangles = false;
};
}

TEST_F(Graphics, ABrokenMeshHidesOnlyItself) {
    // The first message comes from the effect's exception, the second from the triangle that names
    // vertex 99.
    Complaints::Expect("no mesh today");
    Complaints::Expect("A triangle names a vertex");
    Image& image = Put<Image>({10, 10, 50, 50});
    Put<Image>({100, 10, 50, 50}).SetTint({1, 0, 0, 1});
    Broken& effect = image.Owner().Add<Broken>();
    Frame();
    EXPECT_EQ(effect.calls, 1);
    Frame();
    EXPECT_EQ(effect.calls, 1) << "a mesh is kept until somebody asks for a new one";

    effect.throws = true;
    // Marking twice costs one build: the count goes from 1 to 2 at the next frame.
    image.MarkDirty();
    image.MarkDirty();
    Picture const seen = Seen();
    EXPECT_EQ(effect.calls, 2);
    // The colour behind the image. The failed mesh leaves no trace, while the red neighbour is
    // drawn as usual.
    EXPECT_THAT(At(seen, 30, 270), testing::ElementsAre(51, 38, 89));
    EXPECT_THAT(At(seen, 120, 270), testing::ElementsAre(255, 0, 0));

    effect.throws = false;
    effect.dangles = true;
    image.MarkDirty();
    EXPECT_THAT(At(Seen(), 30, 270), testing::ElementsAre(51, 38, 89));
    // A failure isn't final: once the effect behaves and the image is marked again, it comes back
    // in white.
    effect.dangles = false;
    image.MarkDirty();
    EXPECT_THAT(At(Seen(), 30, 270), testing::ElementsAre(255, 255, 255));
}

TEST_F(Graphics, TemplatesSayHowThingsAreDrawn) {
    auto const file = Template::Parse("test", R"(
        <object name="box" size="80 80">
          <RoundedBox radius="20" color="#ffffff" borderWidth="2" borderColor="night" material="Desaturated"/>
          <GradientEffect gradient="sunset" horizontal="true"/>
          <OutlineEffect effectColor="#ff000080" distance="2 2"/>
          <CanvasGroup alpha="0.5"/><RectMask softness="4 4" padding="1 2 3 4"/><ShapeMask/>
        </object>)");
    SceneObject& box = file->Instantiate(&canvas->Owner());
    EXPECT_EQ(box.Get<Graphic>()->OwnMaterial()->Program(), "Desaturated");
    EXPECT_EQ(box.Get<GradientEffect>()->Colors(), *Tables::FindGradient("sunset"));
    // The template holds an OutlineEffect and no plain ShadowEffect; the outline is found because
    // it counts as one.
    EXPECT_EQ(box.Get<ShadowEffect>()->EffectColor(), Color::Parse("#ff000080"));
    EXPECT_EQ(box.Get<RectMask>()->Softness(), (Vector2{4, 4}));

    // Parsing and instantiating both stand inside the check, so it holds whichever of them refuses
    // the unknown name.
    EXPECT_ANY_THROW(
        Template::Parse("test", R"(<object name="box"><Image material="NoSuch"/></object>)")->Instantiate());
    EXPECT_ANY_THROW(
        Template::Parse("test", R"(<object name="box"><GradientEffect gradient="no-such"/></object>)")->Instantiate());
}

TEST_F(Graphics, TexturesKeepTheirPixels) {
    // Red and green on top, blue and a half transparent colour below, four bytes each.
    std::vector<std::uint8_t> const pixels{255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 40, 80, 120, 128};
    auto const texture = Texture::FromPixels(2, 2, pixels);
    // Taken before the texture is first drawn, while the exact bytes are at hand. That is why the
    // picture read from it must equal the pixels exactly, while those fetched after drawing may be
    // off by one.
    auto const png = texture->ToPng();
    Image& image = Put<Image>({100, 100, 100, 100});
    image.SetSprite(Sprite::Whole(texture));
    Picture const seen = Seen();
    EXPECT_THAT(At(seen, 105, 105), testing::ElementsAre(255, 0, 0)) << "the first row is on top";
    EXPECT_THAT(At(seen, 105, 195), testing::ElementsAre(0, 0, 255));

    // The card has them now; what was half transparent comes back nearly as it was.
    auto const back = texture->Pixels();
    EXPECT_THAT(back, testing::Pointwise(testing::Truly([](auto const& pair) {
                                             return std::abs(std::get<0>(pair) - std::get<1>(pair)) <= 1;
                                         }),
                                         pixels));
    auto const read = Texture::FromBytes(png);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->Pixels(), pixels);

    std::vector<std::uint8_t> const white(4, 255);
    // Column 1 of row 0, one pixel by one: the green corner at the top right turns white.
    texture->Write(1, 0, 1, 1, white);
    EXPECT_THAT(At(Seen(), 195, 105), testing::ElementsAre(255, 255, 255));
    // Two pixels from column 1 would run past the right edge of a texture two wide, and white
    // holds only one pixel.
    EXPECT_THROW(texture->Write(1, 0, 2, 1, white), std::invalid_argument);
    // Three by two needs 24 bytes; there are 16.
    EXPECT_THROW(Texture::FromPixels(3, 2, pixels), std::invalid_argument);
}

TEST_F(Graphics, PhotographsAreRead) {
    TempFolder const folder;
    std::string const file = folder / "face.jpg";
    // The surface borrows these bytes instead of copying them, so they must outlive it. Alpha is
    // 200 as well, but JPEG keeps none and the texture comes back opaque; the colours may be
    // slightly off because JPEG is lossy.
    std::vector<std::uint8_t> pixels(16 * 8 * 4, 200);
    SDL_Surface* const surface =
        SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), 16, 8, 32, 16 * 4, SDL_PIXELFORMAT_RGBA32);
    ASSERT_EQ(IMG_SaveJPG(surface, file.c_str(), 95), 0);
    SDL_FreeSurface(surface);
    auto const texture = Texture::FromFile(file);
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->Width(), 16);
    EXPECT_EQ(texture->Height(), 8);
    EXPECT_NEAR(texture->Pixels()[0], 200, 3);
    EXPECT_EQ(texture->Pixels()[3], 255);

    std::string claims = SafeFile::Read(file).value();
    // After the frame marker come two bytes of length, one of precision and two of height, so
    // offset 7 is the high byte of the width. 16 becomes 0x7F10, which is 32528.
    claims[claims.find("\xFF\xC0") + 7] = 0x7F;
    std::span const bytes(reinterpret_cast<std::uint8_t const*>(claims.data()), claims.size());
    EXPECT_FALSE(Texture::FromBytes(bytes)) << "claims to be wider than any card can take";
}

TEST_F(Graphics, LargeScreensGetLargePictures) {
    Complaints::Expect("buttons/no-such");
    auto const small = Sprites::Find("buttons/sunny");
    Screen::SetSize({1080, 1917});
    auto const large = Sprites::Find("buttons/sunny");
    // Set back before the first check that can end the test, so later tests don't inherit the
    // large screen. The last lookup of the sprite needs the small one too.
    Screen::SetSize({640, 1136});
    ASSERT_TRUE(small && large);
    // Size stays the same and only the pixels double, so a layout doesn't change with the screen.
    EXPECT_EQ(large->size, small->size);
    EXPECT_EQ(large->pixels.width, small->pixels.width * 2);
    EXPECT_EQ(large->texture->Width(), small->texture->Width() * 2);
    EXPECT_EQ(Sprites::Find("buttons/sunny"), small) << "the same one for all who show it";

    EXPECT_FALSE(Sprites::Has("buttons/no-such"));
    EXPECT_FALSE(Sprites::Find("buttons/no-such"));
}

TEST_F(Graphics, BadPicturesAreRefused) {
    auto const bytes = [](std::string_view text) { return std::vector<std::uint8_t>(text.begin(), text.end()); };
    EXPECT_FALSE(Texture::FromBytes({}));
    EXPECT_FALSE(Texture::FromBytes(bytes("this is no picture")));
    EXPECT_FALSE(Texture::FromFile("no/such/picture.png"));

    auto png = Picture{2, 2, std::vector<std::uint8_t>(16, 200)}.ToPng();
    // Tries every shorter length, from nothing at all to a picture that lacks only its last byte.
    for (std::size_t length = 0; length < png.size(); ++length)
        EXPECT_FALSE(Texture::FromBytes(std::span(png).first(length))) << "cut off after " << length;
    png.push_back(0);
    EXPECT_TRUE(Texture::FromBytes(png)) << "what follows the end does no harm";
    // Eight bytes of signature, four of length and four of chunk name come before the width, high
    // byte first. A width of 2 becomes 0x7f000002, over two thousand million.
    png[16] = 0x7f;
    EXPECT_FALSE(Texture::FromBytes(png)) << "claims to be wider than any card can take";
}

TEST_F(Graphics, AnImageTakesTheSizeOfItsPicture) {
    Image& image = Put<Image>({0, 0, 10, 10});
    // Without a sprite there is no size to take, so the image keeps its own.
    image.SetNativeSize();
    EXPECT_EQ(image.Transform().Size(), (Vector2{10, 10}));
    image.SetSprite(Framed());
    image.SetNativeSize();
    EXPECT_EQ(image.Transform().Size(), (Vector2{60, 60}));
    // Twice the pixels to a unit makes half the units: 60 / 2 = 30.
    image.SetPixelsPerUnitMultiplier(2);
    image.SetNativeSize();
    EXPECT_EQ(image.Transform().Size(), (Vector2{30, 30}));
}
