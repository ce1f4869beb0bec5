// The shop's banner for the membership, or for its free trial. A tap opens the whole offer.
#pragma once
#include "engine/objects/Component.h"
#include "shop/vip/VIPPurchaseData.h"

class JButton;
class Text;

class VipShopBanner : public Component {
public:
    struct Data {
        std::string CostText;
        std::string BannerTitle;
        VIPPurchaseData VipPurchaseData;

        static Data GetForFreeTrial(VIPProductStore::Row product);
        static Data GetForPaidPurchase(PurchaseStore::Row purchase);
    };

    void Initialize(Data const& data);

private:
    friend struct Describe<VipShopBanner>;

    void SetUpBenefitsSummary(Model::VIPBenefits const& benefits);

    Ref<Text> title;
    Ref<Text> costText;
    std::vector<Ref<Text>> benefitsTextLines;
    Ref<JButton> bannerButton;
};
