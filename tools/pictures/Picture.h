// Pixels with straight alpha, four bytes each.
#pragma once
#include <cstdint>
#include <filesystem>
#include <vector>

struct Picture {
    int Width = 0, Height = 0;
    std::vector<std::uint32_t> Pixels;

    Picture(int width, int height)
        : Width(width)
        , Height(height)
        , Pixels(static_cast<std::size_t>(width) * height) {}
    static Picture Read(std::filesystem::path const& png);
    void Write(std::filesystem::path const& png) const;

    std::uint32_t& At(int x, int y) { return Pixels[static_cast<std::size_t>(y) * Width + x]; }
    std::uint32_t At(int x, int y) const { return Pixels[static_cast<std::size_t>(y) * Width + x]; }

    bool Empty() const;

    // Copies the other picture to (x, y) and repeats its outermost pixels for `bleed` pixels around it.
    void Place(Picture const& other, int x, int y, int bleed);

    Picture Halved() const;
};
