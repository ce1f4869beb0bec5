// The letters on screen, drawn at exactly the size they are shown at and kept in one texture.
//
// Texts hold the page their letters lie on. When it is full, a new one begins; texts that change move over, and the old
// page goes with the last text that holds it: so letters that are no longer used leave by themselves.
#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

class Font;
class Texture;

// A letter as it is to be drawn; all sizes in pixels.
struct GlyphRequest {
    Font const* font;
    std::uint32_t id;
    float size;
    int quarter = 0;   // how many quarters of a pixel it is shifted to the right
    float outline = 0; // drawn this much fatter
};

// Where it lies on the page, and how far its upper left corner is from its place on the baseline.
struct GlyphPicture {
    std::uint16_t x = 0;
    std::uint16_t y = 0;
    std::uint16_t width = 0;
    std::uint16_t height = 0;
    std::int16_t left = 0;
    std::int16_t top = 0;
};

class GlyphPage {
public:
    static constexpr int side = 2048;
    // Larger letters are drawn at this size and stretched.
    static constexpr float largestSize = 200;

    // A page that has them all, and where they lie there.
    static std::shared_ptr<GlyphPage> With(std::span<GlyphRequest const> requests, std::vector<GlyphPicture>& pictures);

    GlyphPage();
    ~GlyphPage();

    std::shared_ptr<Texture const> Picture() const { return texture; }
    // A place that is fully covered, for lines.
    static constexpr GlyphPicture solid{2, 2};

private:
    struct Packer;
    bool Find(std::span<GlyphRequest const> requests, std::vector<GlyphPicture>& pictures);
    // None when the page is full.
    GlyphPicture const* Find(GlyphRequest const& request);

    std::shared_ptr<Texture> texture;
    std::unique_ptr<Packer> packer;
    std::unordered_map<std::uint64_t, GlyphPicture> known;
};
