// A slot for ads as the ads library knows it, and how one showing there ended.
// `Model::AdPlacement` is the place in the game.
#pragma once
#include "services/ads/records/ImpressionData.h"

#include <functional>

namespace Com::Tarv::Spotrel {

struct AdUnitId {
    std::optional<std::string> Android{};
    std::optional<std::string> IOS{};

    // The one that the whole library goes by.
    std::optional<std::string> const& Id() const { return Android; }
    bool HasAdUnitId(std::optional<std::string> const& id) const { return id && (id == Android || id == IOS); }
};

class AdPlacement {
public:
    AdPlacement(std::string placementName, Spotrel::AdType adType, AdUnitId unit)
        : AdType(adType)
        , adUnitId(std::move(unit))
        , name(std::move(placementName)) {}

    Spotrel::AdType AdType;

    std::string const& Name() const { return name; }
    bool HasAdUnitId() const { return adUnitId.Id().has_value(); }
    // Empty when it has none.
    std::string GetAdUnitId() const { return adUnitId.Id().value_or(""); }

private:
    AdUnitId adUnitId;
    std::string name;
};

enum class BannerAdPosition : std::int32_t {
    TopLeft,
    TopCenter,
    TopRight,
    Centered,
    BottomLeft,
    BottomCenter,
    BottomRight
};

class BannerAdPlacement : public AdPlacement {
public:
    // With a width of -1 the network chooses.
    BannerAdPlacement(std::string placementName, BannerAdPosition position, AdUnitId unit, float bannerWidth = -1)
        : AdPlacement(std::move(placementName), AdType::Banner, std::move(unit))
        , adPosition(position)
        , width(bannerWidth) {}

    BannerAdPosition AdPosition() const { return adPosition; }
    // At the placement's own width, unless another is given.
    float GetBannerHeight(float atWidth = -1) const;

private:
    BannerAdPosition adPosition;
    float width;
};

enum class AdResult : std::int32_t { Failed, Skipped, Finished, Timeout };
std::string NameOfResult(AdResult result);

struct AdPlacementShowResult {
    AdResult Result;
    AdPlacement Placement;
    std::string ErrorMessage{};
};

using OnAdLoaded = std::function<void(std::string const& adUnitId, bool loaded)>;
using OnAdShown = std::function<void(AdPlacementShowResult const&)>;
using OnImpressionTracked = std::function<void(ImpressionData const&)>;

}
