// A screen on which one canvas unit is one pixel. What a test puts on its middle 300 × 300 units is compared with the
// good picture of that name.
#pragma once
#include "engine/OnScreen.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Window.h"
#include "support/Pictures.h"

class Sheet : public OnScreen {
protected:
    static constexpr int side = 300;

    void SetUp() override {
        Engine::Start({.width = 640, .height = 1136, .hidden = true});
        OnScreen::SetUp();
        Put<Image>({0, 0, side, side}).SetTint({0.2f, 0.15f, 0.35f, 1});
    }

    // The place is counted from the lower left corner of the part that is compared.
    SceneObject& Put(Rect const& place, SceneObject* on = nullptr) {
        SceneObject& object = SceneObject::Create("part", on ? on : &canvas->Owner());
        object.Transform().SetSizeDelta(place.Size());
        object.Transform().SetPosition(canvas->Transform().ToWorld(place.Center() - Vector2{side / 2, side / 2}));
        return object;
    }
    template <class T> T& Put(Rect const& place, SceneObject* on = nullptr) { return Put(place, on).template Add<T>(); }

    static Picture Seen() {
        Frame();
        Picture const all = Window::Screenshot();
        Picture part{side, side, {}};
        for (int y = 0; y < side; ++y) {
            int const start = ((all.height - side) / 2 + y) * all.width + (all.width - side) / 2;
            auto const from = all.pixels.begin() + start * 4;
            part.pixels.insert(part.pixels.end(), from, from + side * 4);
        }
        return part;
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
};
