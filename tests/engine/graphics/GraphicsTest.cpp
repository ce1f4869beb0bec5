#include "engine/Engine.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Window.h"
#include "engine/layout/Canvas.h"
#include "engine/objects/Scene.h"

TEST(Graphics, AnImageCoversItsRectangle) {
    Engine::Start({.width = 320, .height = 568, .hidden = true});
    SceneObject& canvas = SceneObject::Create("canvas");
    canvas.Add<Canvas>();
    SceneObject& box = SceneObject::Create("box", &canvas);
    box.Transform().SetSizeDelta({300, 200});
    box.Add<Image>().SetTint({1, 0.5f, 0, 1});
    Engine::Frame(0.02);

    Picture const seen = Window::Screenshot();
    auto const at = [&](int x, int y) { return seen.pixels[static_cast<std::size_t>((y * seen.width + x) * 4)]; };
    EXPECT_EQ(at(160, 284), 255);
    EXPECT_EQ(at(86, 235), 255);
    EXPECT_EQ(at(84, 235), 0);
    EXPECT_EQ(at(86, 233), 0);
}
