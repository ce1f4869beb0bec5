// Pixels in memory: what was read from a file, or drawn on the screen.
//
//     Engine::Frame(0);
//     Window::Screenshot().Save("title.png");
#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <vector>

struct Picture {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels; // red, green, blue, alpha; top row first

    // PNG or JPEG; none when it can't be read, and the log says why.
    static std::optional<Picture> Read(std::span<std::uint8_t const> bytes, std::string_view origin);
    static std::optional<Picture> Read(std::filesystem::path const& file);

    // The last row comes first, as the GPU counts them.
    void TurnOver() { TurnOver(pixels, height); }
    static void TurnOver(std::span<std::uint8_t> pixels, int height);

    std::vector<std::uint8_t> ToPng() const;
    void Save(std::filesystem::path const& file) const;
};
