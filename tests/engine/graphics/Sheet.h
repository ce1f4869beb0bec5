// A screen on which one canvas unit is one pixel. What a test puts on its middle 300 x 300 units is compared with the
// picture of that name in tests/engine/graphics/references/. A picture that isn't there yet is made and fails the test:
// look at it, then run it again.
#pragma once
#include "engine/Engine.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Window.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Screen.h"
#include "engine/objects/Scene.h"

class Sheet : public testing::Test {
protected:
    static constexpr int side = 300;

    Sheet() {
        Engine::Start({.width = 640, .height = 1136, .hidden = true});
        Screen::SetSize({640, 1136});
        Scenes::Load("sheet");
        canvas = SceneObject::Create("canvas");
        canvas->Add<Canvas>();
        Put<Image>({0, 0, side, side}).SetTint({0.2f, 0.15f, 0.35f, 1});
    }

    // The place is counted from the lower left corner of the part that is compared.
    SceneObject& Put(Rect const& place, SceneObject* on = nullptr) {
        SceneObject& object = SceneObject::Create("part", on ? on : canvas.Get());
        object.Transform().SetSizeDelta(place.Size());
        Vector2 const middle = place.Center() - Vector2{side / 2, side / 2};
        object.Transform().SetPosition(canvas->Transform().ToWorld(middle));
        return object;
    }
    template <class T> T& Put(Rect const& place, SceneObject* on = nullptr) { return Put(place, on).template Add<T>(); }

    static Picture Seen() {
        Engine::Frame(0.02);
        Picture const all = Window::Screenshot();
        Picture part{side, side, {}};
        for (int y = 0; y < side; ++y) {
            auto const from =
                all.pixels.begin() + ((all.height - side) / 2 + y) * all.width * 4 + (all.width - side) * 2;
            part.pixels.insert(part.pixels.end(), from, from + side * 4);
        }
        return part;
    }

    static void ExpectPicture(std::string const& name) {
        Picture const seen = Seen();
        std::filesystem::path const reference = "tests/engine/graphics/references/" + name + ".png";
        if (!std::filesystem::exists(reference)) {
            seen.Save(reference);
            ADD_FAILURE() << reference << " is new: look at it";
            return;
        }
        Picture const expected = Picture::Read(reference).value();
        ASSERT_EQ(seen.pixels.size(), expected.pixels.size()) << name;
        // Cards round differently; a few pixels at edges may even fall on the other side.
        int different = 0;
        for (std::size_t i = 0; i < seen.pixels.size(); ++i)
            different += std::abs(seen.pixels[i] - expected.pixels[i]) > 12;
        if (different <= 60) return;
        seen.Save("build/" + name + "-seen.png");
        ADD_FAILURE() << different << " values differ from " << reference << ": see build/" << name << "-seen.png";
    }

    // A framed picture with a grid, whose corners, edges and middle can be told apart, and a soft shadow below.
    static std::shared_ptr<Sprite const> Framed() {
        static constexpr int size = 60, border = 15, shadow = 10;
        std::vector<std::uint8_t> pixels;
        for (int y = 0; y < size + shadow; ++y)
            for (int x = 0; x < size; ++x) {
                bool const edgeX = x < border || x >= size - border, edgeY = y < border || y >= size - border;
                auto const shade = static_cast<std::uint8_t>((x / 5 + y / 5) % 2 ? 255 : 190);
                std::array<std::uint8_t, 4> color{shade, shade, shade, 255};
                if (edgeX && edgeY)
                    color = {shade, 60, 60, 255};
                else if (edgeX || edgeY)
                    color = {60, shade, 90, 255};
                if (y >= size) color = {0, 0, 0, static_cast<std::uint8_t>(200 - (y - size) * 20)};
                pixels.insert(pixels.end(), color.begin(), color.end());
            }
        auto sprite =
            std::make_shared<Sprite>(*Sprite::Whole(Texture::FromPixels(size, size + shadow, pixels), "framed"));
        sprite->size = {size, size};
        sprite->border = {border, border, border, border};
        sprite->overhang = {0, shadow, 0, 0};
        return sprite;
    }

    Ref<SceneObject> canvas;
};
