// What the shop and the membership are called in the reports to analytics.
#pragma once
#include "shop/records/StoreViewInfo.h"
#include "shop/records/VIPBenefit.h"

// Why the membership is offered, and to whom.
enum class VipUpsellShowReason { UpsellPrompt, ShopBannerTapped, ShopNoAdsBannerTapped, RenewPrompt };
enum class VipUpsellType { Default, Renew };

namespace EnumExtensions {

// Empty for what has no name there.
std::string LoggingReference(Model::VIPBenefit::Types benefit);
std::string LoggingReference(VipUpsellShowReason reason);
std::string LoggingReference(VipUpsellType type);
std::string StoreSectionString(Model::StoreViewInfo::StoreSectionTypes section);
}
