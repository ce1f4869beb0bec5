/*
 * Compares a drawn picture with the stored good one and lets small differences pass. LooksLike
 * either stores the picture as the new good one or counts the differing pixels and, if there are
 * too many, keeps what was drawn for a look.
 */
#include "support/Pictures.h"

#include "engine/graphics/Picture.h"

namespace fs = std::filesystem;

// The share of pixels that another driver may round differently, and by how much.
static constexpr double mostDifferent = 0.002;
static constexpr int smallDifference = 12;

// Both pictures must have the same size, since one index serves both. Four bytes make a pixel,
// which counts once however many of its channels differ.
static std::size_t CountDifferent(Picture const& a, Picture const& b) {
    std::size_t count = 0;
    for (std::size_t i = 0; i < a.pixels.size(); i += 4)
        for (std::size_t channel = i; channel < i + 4; ++channel)
            if (std::abs(a.pixels[channel] - b.pixels[channel]) > smallDifference) {
                ++count;
                break;
            }
    return count;
}

testing::AssertionResult LooksLike(std::string const& name, Picture const& seen) {
    fs::path const good = "tests/pictures/" + name + ".png";
    if (std::getenv("QUIZORA_KEEP_PICTURES")) {
        fs::create_directories(good.parent_path());
        seen.Save(good);
        return testing::AssertionSuccess();
    }
    auto const wanted = Picture::Read(good);
    bool const sameSize = wanted && wanted->width == seen.width && wanted->height == seen.height;
    // A missing or differently sized picture counts as wholly different. Otherwise, of 10000
    // pixels, 20 may differ.
    std::size_t const different = sameSize ? CountDifferent(*wanted, seen) : seen.pixels.size() / 4;
    if (static_cast<double>(different) <= mostDifferent * static_cast<double>(seen.pixels.size() / 4))
        return testing::AssertionSuccess();

    fs::path const kept = "build/pictures/" + name + ".png";
    fs::create_directories(kept.parent_path());
    seen.Save(kept);
    return testing::AssertionFailure() << different << " pixels differ from " << good << "; what was drawn is in "
                                       << kept;
}
