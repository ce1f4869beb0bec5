/*
 * Turns enum values into fixed strings for reports. Position is the one link between a value and
 * its name, so a table here must change together with its enum.
 */
#include "shop/ShopNames.h"

// The cast makes a negative value huge, so it fails the same bound check as one past the end, and
// both give an empty string.
template <std::size_t Count, class Enum> static std::string Pick(std::string_view const (&names)[Count], Enum value) {
    auto const index = static_cast<std::size_t>(value);
    return std::string(index < Count ? names[index] : "");
}

std::string EnumExtensions::LoggingReference(Model::VIPBenefit::Types benefit) {
    return Pick({"", "no_ads", "milestone", "faster_box", "bonus_coins", "bonus_card"}, benefit);
}

std::string EnumExtensions::LoggingReference(VipUpsellShowReason reason) {
    // The first and last reasons share a name: values 0 and 3 both give "triggered".
    return Pick({"triggered", "storeBanner", "noAdsBanner", "triggered"}, reason);
}

std::string EnumExtensions::LoggingReference(VipUpsellType type) { return Pick({"subscribe", "resubscribe"}, type); }

std::string EnumExtensions::StoreSectionString(Model::StoreViewInfo::StoreSectionTypes section) {
    return Pick({"", "offer", "hard_currency", "soft_currency", "daily_deal"}, section);
}
