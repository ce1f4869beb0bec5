// Messages to players who are no members: each praises one benefit in the moment in which it would have helped. They
// are rare, and some promise whoever joins now what a member would just have got.
#pragma once
#include "core/Callback.h"
#include "rewards/records/ItemAmountWithData.h"
#include "shop/records/VIPBenefit.h"
#include "shop/vip/VIPPurchaseData.h"

struct PurchaseGrant;

// Granted together with the membership.
struct VipRetroactiveBonus {
    Model::ItemAmountWithData Amount{};
    std::string StageRef{};
    std::string MatchId{};
};

template <> struct Describe<VipRetroactiveBonus> {
    static constexpr std::string_view name = "VipRetroactiveBonus";
    static constexpr FieldList fields{Member<&VipRetroactiveBonus::Amount>, Member<&VipRetroactiveBonus::StageRef>,
                                      Member<&VipRetroactiveBonus::MatchId>};
};

struct VipTargetedMessageModalData {
    std::shared_ptr<Model::VIPBenefit const> TargetedBenefit;
    VIPPurchaseData VipPurchaseData;
    std::shared_ptr<VipRetroactiveBonus const> OptionalRetroactiveBonus{};
    Callback OnShown{};
    // One of these three runs.
    Callback OnPurchaseSuccess{};
    Callback OnPurchaseFailure{};
    Callback OnCancel{};
};

namespace VIPTargetedMessagingHelper {

using Types = Model::VIPBenefit::Types;

// For developers: none of them promises anything.
inline bool DebugDisableAllRetroactiveBonuses = false;

bool ABEnabled();
bool EligibleToShowTargetedMessageForBenefitType(Types type);
bool EligibleForRetroactiveBonusForBenefitType(Types type);

// Goes on at once when there is nothing to say now.
void ShowTargetedMessageModalForBenefitType(Types type, Callback const& onComplete = {},
                                            VipRetroactiveBonus const& bonus = {});
void ShowTargetedMessageModalForBonusCoinsInShopIfApplicable(Model::Purchase const& purchase);

// What the player did since a message was last shown brings the next one.
void RecordGamePlayed();
void RecordCoinPurchaseMade(PurchaseGrant& grant);
void RecordMessageShownForBenefitType(Types type);

// Stored, since the payment may come with a later start. Without a bonus, an earlier promise is void.
void PromiseRetroactiveBonus(Model::Purchase const& purchase, VipRetroactiveBonus const* bonus);
void GrantRetroactiveBonus(PurchaseGrant& grant);

}
