// The kinds of ads, and what a shown one earned.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace Com::Tarv::Spotrel {

enum class AdType : std::int32_t { Banner, Interstitial, Rewarded };

struct ImpressionData {
    std::string AdUnitId{};
    std::optional<double> PublisherRevenue{};
    std::string AdGroupType{};
    std::optional<std::string> AdUnitName{};
    std::string NetworkName{};
    std::string AdGroupName{};
    std::string ImpressionId{};
    std::string Precision{};
};

}
