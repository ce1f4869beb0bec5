// Pixels on the GPU. Whoever downloaded or made one owns it: it is freed with the last pointer to it.
#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <vector>

struct Picture;

class Texture {
public:
    // RGBA, four bytes a pixel, top row first.
    static std::shared_ptr<Texture> FromPixels(int width, int height, std::span<std::uint8_t const> pixels);
    // PNG or JPEG; none when it can't be read, and the log says why.
    static std::shared_ptr<Texture> FromFile(std::filesystem::path const& file);
    static std::shared_ptr<Texture> FromBytes(std::span<std::uint8_t const> bytes);
    // A picture that is read when it is first drawn. One that can't be read, or has another size, is transparent.
    static std::shared_ptr<Texture> Later(int width, int height, std::function<std::optional<Picture>()> read);
    // One byte a pixel, how much white is there: drawn in the graphic's colour. Empty at first, filled by `Write`.
    static std::shared_ptr<Texture> Mask(int width, int height);
    ~Texture();
    Texture(Texture const&) = delete;
    Texture& operator=(Texture const&) = delete;

    // Replaces a part, top row first; the GPU gets it before the next drawing.
    void Write(int x, int y, int width, int height, std::span<std::uint8_t const> pixels);

    int Width() const { return width; }
    int Height() const { return height; }
    std::vector<std::uint8_t> Pixels() const;
    std::vector<std::uint8_t> ToPng() const;

    // The GPU's own number, made when first drawn.
    unsigned Handle() const;
    // Reads a picture that waits to be read; on any thread, so that several are read side by side.
    bool IsUnread() const;
    void ReadNow() const;

private:
    // How many bytes a pixel has.
    enum class Kind { Mask = 1, Colors = 4 };

    Texture(Kind is, int w, int h, std::vector<std::uint8_t> data);
    static std::shared_ptr<Texture> From(Picture picture);
    std::vector<std::uint8_t> ReadBack() const;

    Kind kind;
    int width;
    int height;
    mutable std::vector<std::uint8_t> pixels;             // until the GPU has them
    mutable std::function<std::optional<Picture>()> read; // until it was read
    mutable unsigned handle = 0;
};
