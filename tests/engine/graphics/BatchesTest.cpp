/*
 * Counts the draw calls a scene costs and never looks at pixels. Calls() runs a frame, composes it
 * and reads the figures of that drawing, so LastDrawing() only tells about the scene as it was
 * then. Parts pile up within a test, and each expected number includes those added before.
 */
#include "engine/OnScreen.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/RectMask.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Texture.h"
#include "engine/text/Text.h"

// What a real card would be sent; nothing is drawn.
class DrawingCalls : public OnScreen {
protected:
    static std::size_t Calls() {
        Frame();
        Renderer::Compose();
        return Renderer::LastDrawing().calls;
    }
    // The tests need a separate texture for each dot, so nothing is shared between calls here.
    static std::shared_ptr<Sprite const> Dot() {
        return Sprite::Whole(Texture::FromPixels(1, 1, std::array<std::uint8_t, 4>{255, 255, 255, 255}));
    }
    Image& AddImage(std::shared_ptr<Sprite const> const& sprite) {
        Image& image = SceneObject::Create("image", &canvas->Owner()).Add<Image>();
        image.SetSprite(sprite);
        return image;
    }
};

TEST_F(DrawingCalls, PicturesTextsAndMasksShareACall) {
    std::vector const atlases{Dot(), Dot(), Dot(), Dot()};
    SceneObject& window = SceneObject::Create("window", &canvas->Owner());
    window.Add<RectMask>();
    for (std::size_t i = 0; i < 200; ++i) {
        AddImage(atlases[i % atlases.size()]);
        SceneObject::Create("text", i % 2 ? &window : &canvas->Owner()).Add<Text>().SetText("Hello");
    }
    EXPECT_EQ(Calls(), 1);
    EXPECT_EQ(Renderer::LastDrawing().graphics, 400);
}

TEST_F(DrawingCalls, ACallEndsWhereTheOrderOrTheCardAsksForIt) {
    std::vector<std::shared_ptr<Sprite const>> many;
    // Eight, eight and one: the seventeenth texture needs a third call.
    for (int i = 0; i < 17; ++i) many.push_back(Dot());
    for (auto const& sprite : many) AddImage(sprite);
    EXPECT_EQ(Calls(), 3) << "eight textures at a time";

    // A material in the middle is drawn between what lies behind and what lies in front.
    AddImage(many.back());
    EXPECT_EQ(Calls(), 3);
    auto const material = Material::Of("Desaturated");
    AddImage(many.back()).SetMaterial(material);
    AddImage(many.back()).SetMaterial(material);
    EXPECT_EQ(Calls(), 4);
    // A copy counts as another material even with equal values, and the plain picture after it
    // can't join the earlier ones: 4 + 1 + 1.
    AddImage(many.back()).SetMaterial(material->Copy());
    AddImage(many.back());
    EXPECT_EQ(Calls(), 6);
}
