/*
 * Asks the current ad network for a banner's height and turns a show result into its name.
 */
#include "services/ads/library/AdPlacement.h"

#include "services/ads/network/AdNetwork.h"

namespace Com::Tarv::Spotrel {

float BannerAdPlacement::GetBannerHeight(float atWidth) const {
    // A width of -1 means none was given, and the comparison allows for float error: -1 takes the
    // placement's own width, while 320 stays 320.
    return AdNetwork::Current().GetAdaptiveBannerHeight(std::abs(atWidth + 1) < 0.1f ? width : atWidth);
}

std::string NameOfResult(AdResult result) {
    // The names stand in the order of AdResult; a value outside it makes at() throw
    // std::out_of_range.
    return std::array{"Failed", "Skipped", "Finished", "Timeout"}.at(static_cast<std::size_t>(result));
}

}
