/*
 * Reads, writes, pads and shrinks pictures through libpng's simplified interface. The pixel
 * arithmetic takes each word as four bytes with alpha in the highest, which matches the RGBA byte
 * order on little-endian machines.
 */
#include "Picture.h"

#include "craft/Failure.h"
#include <algorithm>
#include <png.h>

Picture Picture::Read(std::filesystem::path const& png) {
    png_image header{};
    header.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&header, png.c_str())) throw Failure(png.string() + ": " + header.message);
    header.format = PNG_FORMAT_RGBA;
    // The size is known once the header is read, and the buffer must have it before the pixels are
    // decoded into it.
    Picture picture(static_cast<int>(header.width), static_cast<int>(header.height));
    if (!png_image_finish_read(&header, nullptr, picture.Pixels.data(), 0, nullptr))
        throw Failure(png.string() + ": " + header.message);
    return picture;
}

void Picture::Write(std::filesystem::path const& png) const {
    png_image header{};
    header.version = PNG_IMAGE_VERSION;
    header.width = static_cast<png_uint_32>(Width);
    header.height = static_cast<png_uint_32>(Height);
    header.format = PNG_FORMAT_RGBA;
    if (!png_image_write_to_file(&header, png.c_str(), 0, Pixels.data(), 0, nullptr))
        throw Failure(png.string() + ": " + header.message);
}

bool Picture::Empty() const {
    return std::all_of(Pixels.begin(), Pixels.end(), [](std::uint32_t pixel) { return pixel >> 24 == 0; });
}

// At checks no bounds, so the page needs `bleed` free pixels on each side of the target. Clamping
// makes columns -4 to -1 read column 0.
void Picture::Place(Picture const& other, int x, int y, int bleed) {
    for (int row = -bleed; row < other.Height + bleed; ++row)
        for (int column = -bleed; column < other.Width + bleed; ++column)
            At(x + column, y + row) =
                other.At(std::clamp(column, 0, other.Width - 1), std::clamp(row, 0, other.Height - 1));
}

Picture Picture::Halved() const {
    // An odd last row or column is dropped.
    Picture half(Width / 2, Height / 2);
    for (int y = 0; y < half.Height; ++y)
        for (int x = 0; x < half.Width; ++x) {
            // Colours count as much as they are opaque, or clear pixels would darken the edges.
            std::uint32_t alpha = 0, sums[3]{};
            for (auto pixel :
                 {At(2 * x, 2 * y), At(2 * x + 1, 2 * y), At(2 * x, 2 * y + 1), At(2 * x + 1, 2 * y + 1)}) {
                alpha += pixel >> 24;
                for (int i = 0; i < 3; ++i) sums[i] += (pixel >> 8 * i & 255) * (pixel >> 24);
            }
            if (alpha == 0) continue;
            // Both divisions round to the nearest. One opaque white pixel among three clear ones
            // gives alpha (255 + 2) / 4 = 64, while its colour stays (65025 + 127) / 255 = 255.
            std::uint32_t mean = (alpha + 2) / 4 << 24;
            for (int i = 0; i < 3; ++i) mean |= (sums[i] + alpha / 2) / alpha << 8 * i;
            half.At(x, y) = mean;
        }
    return half;
}
