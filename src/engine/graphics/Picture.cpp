/*
 * Turns PNG and JPEG bytes into RGBA pixels without gaps between the rows, and such pixels back
 * into PNG. Reading checks kind, size and, for PNG, completeness on the bare bytes before the
 * library unpacks anything. A refused picture is logged and comes back as nothing, while failed
 * writing throws. Reading a file only fetches its bytes and goes the same way.
 */
#include "engine/graphics/Picture.h"

#include <SDL2/SDL_image.h>
#include <fstream>

#include "engine/frame/Guard.h"
#include "engine/services/Log.h"
#include "engine/services/SafeFile.h"

namespace {
// Frees the surface on every way out of a function, early returns included.
struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;
}

// Larger than any GPU takes: refused before anything is unpacked.
static constexpr std::uint32_t largestSide = 8192;

static bool IsTooLarge(std::uint32_t width, std::uint32_t height) {
    return width > largestSide || height > largestSide;
}

// The highest byte comes first: 01 02 is 258. Bytes past the end are left out, so a place beyond
// it gives 0.
static std::uint32_t NumberIn(std::span<std::uint8_t const> bytes, std::size_t at, std::size_t length) {
    std::uint32_t number = 0;
    for (std::size_t i = at; i < std::min(at + length, bytes.size()); ++i) number = number << 8 | bytes[i];
    return number;
}

// The segment that begins a frame says how large it is; the others before it are passed over.
static bool IsTooLargeJpeg(std::span<std::uint8_t const> jpeg) {
    // Starts behind the two bytes that open the file.
    for (std::size_t at = 2; at < jpeg.size();) {
        if (jpeg[at++] != 0xFF) continue;
        while (at < jpeg.size() && jpeg[at] == 0xFF) ++at;
        // Afterwards at stands on the length of the segment.
        std::uint32_t const segment = NumberIn(jpeg, at++, 1);
        // These three lie among the frame markers but don't begin a frame.
        bool const isTable = segment == 0xC4 || segment == 0xC8 || segment == 0xCC;
        // Two bytes of length and one of precision come first, then the height, then the width.
        if (segment >= 0xC0 && segment <= 0xCF && !isTable)
            return IsTooLarge(NumberIn(jpeg, at + 5, 2), NumberIn(jpeg, at + 3, 2));
        bool const hasContent = segment > 0x01 && (segment < 0xD0 || segment > 0xD9);
        // The length counts its own two bytes, so this leads to the next marker. Even a length of
        // 0 can't stall the loop, as the marker is already passed.
        if (hasContent) at += NumberIn(jpeg, at, 2);
    }
    return false;
}

// The library would wait for ever for what a cut has taken away.
static bool IsWholePng(std::span<std::uint8_t const> png) {
    constexpr std::uint32_t end = 0x49454E44; // "IEND"
    constexpr std::size_t signature = 8, aroundContent = 12;
    // Length, type and checksum take 12 bytes around the content: a chunk with 13 bytes at 8 is
    // followed by one at 33.
    for (std::size_t at = signature; at + aroundContent <= png.size(); at += aroundContent + NumberIn(png, at, 4))
        if (NumberIn(png, at + 4, 4) == end) return true;
    return false;
}

static bool IsPng(std::span<std::uint8_t const> bytes) { return NumberIn(bytes, 0, 4) == 0x89504E47; }
static bool IsJpeg(std::span<std::uint8_t const> bytes) { return NumberIn(bytes, 0, 3) == 0xFFD8FF; }

std::optional<Picture> Picture::Read(std::span<std::uint8_t const> bytes, std::string_view origin) {
    auto const refuse = [&](std::string_view why) {
        Log::Error("The picture " + std::string(origin) + " can't be read: " + std::string(why));
        return std::nullopt;
    };
    if (bytes.empty()) return refuse("there is nothing in it");
    if (!IsPng(bytes) && !IsJpeg(bytes)) return refuse("it is neither PNG nor JPEG");
    // In a PNG the width stands at 16, behind the signature and the length and type of the first
    // chunk. If the bytes end before that, the number is 0 and the check for a whole file refuses
    // it.
    if (IsPng(bytes) ? IsTooLarge(NumberIn(bytes, 16, 4), NumberIn(bytes, 20, 4)) : IsTooLargeJpeg(bytes))
        return refuse("it is too large");
    if (IsPng(bytes) && !IsWholePng(bytes)) return refuse("it is cut off");
    [[maybe_unused]] static int const ready = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG); // several threads may read
    Surface surface(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1));
    if (!surface) return refuse(IMG_GetError());
    // The converted surface is made before reset frees the old one. A failed conversion leaves
    // null, which the next check catches.
    if (surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface) return refuse(SDL_GetError());

    Picture picture{surface->w, surface->h, {}};
    picture.pixels.reserve(static_cast<std::size_t>(surface->w) * static_cast<std::size_t>(surface->h) * 4);
    // Copied row by row, because a row in the surface may be longer than its pixels.
    for (int y = 0; y < surface->h; ++y) {
        auto const* const row = static_cast<std::uint8_t const*>(surface->pixels) + y * surface->pitch;
        picture.pixels.insert(picture.pixels.end(), row, row + surface->w * 4);
    }
    return picture;
}

std::optional<Picture> Picture::Read(std::filesystem::path const& file) {
    std::string bytes;
    // A file that can't be read leaves the bytes empty, and the other Read refuses and logs that.
    Guard("Reading a picture", [&] { bytes = SafeFile::Read(file).value_or(""); });
    return Read(std::span(reinterpret_cast<std::uint8_t const*>(bytes.data()), bytes.size()), file.string());
}

// Swaps the rows from both ends towards the middle; of three rows the second stays. The height
// must not be 0 and must divide the pixels into equal rows.
void Picture::TurnOver(std::span<std::uint8_t> pixels, int height) {
    std::size_t const row = pixels.size() / static_cast<std::size_t>(height);
    std::vector<std::uint8_t> kept(row);
    for (std::size_t low = 0, high = pixels.size() - row; low < high; low += row, high -= row) {
        std::memcpy(kept.data(), &pixels[low], row);
        std::memcpy(&pixels[low], &pixels[high], row);
        std::memcpy(&pixels[high], kept.data(), row);
    }
}

std::vector<std::uint8_t> Picture::ToPng() const {
    // The surface borrows the pixels and is only read from, so casting away const changes nothing.
    Surface const surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(pixels.data()), width, height,
                                                             32, width * 4, SDL_PIXELFORMAT_RGBA32));
    // PNG never takes much more than the bare pixels.
    std::vector<std::uint8_t> png(pixels.size() + pixels.size() / 8 + 4096);
    SDL_RWops* const out = SDL_RWFromMem(png.data(), static_cast<int>(png.size()));
    // The 0 leaves the stream open, since its position then tells how long the PNG became.
    bool const written = surface && IMG_SavePNG_RW(surface.get(), out, 0) == 0;
    png.resize(static_cast<std::size_t>(SDL_RWtell(out)));
    SDL_RWclose(out);
    // Thrown only after the stream is closed, so that it isn't leaked.
    if (!written) throw std::runtime_error(std::string("The picture can't be written: ") + IMG_GetError());
    return png;
}

void Picture::Save(std::filesystem::path const& file) const {
    // Made before the file is opened, so a failure here leaves an existing file as it was.
    auto const png = ToPng();
    std::ofstream out(file, std::ios::binary);
    out.write(reinterpret_cast<char const*>(png.data()), static_cast<std::streamsize>(png.size()));
    // Flushing brings out errors that would otherwise pass unseen when the stream is destroyed.
    if (!out.flush()) throw std::runtime_error("The picture can't be written to " + file.string());
}
