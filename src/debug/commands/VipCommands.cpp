// The membership.
#include "data/settings/ABTests.h"
#include "debug/commands/CommandTables.h"
#include "rewards/records/Item.h"
#include "shop/records/VIPBenefit.h"
#include "shop/records/VIPProduct.h"
#include "shop/vip/PlayerVIPTargetedMessagingTracker.h"
#include "shop/vip/VIPHelper.h"
#include "shop/vip/VIPPurchaseData.h"
#include "shop/vip/VIPTargetedMessagingHelper.h"

namespace ConsoleCommands {
namespace {

// Asking for membership goes through the call that also updates the expiry tracking, so printing
// this report is not a pure read. It comes before the end time and the benefits are read, so those
// are read after that update.
Json VIPReport() {
    auto benefits = Json::Array();
    bool const member = VIPHelper::CheckIfVipIsActiveAndUpdateExpiryTracking();
    // Just the reference of a benefit goes into the report. With no active benefit, "benefits" is
    // still there as an empty array.
    for (auto const& benefit : VIPHelper::GetActiveBenefits()) benefits.Add(benefit->Reference);
    return Json::Object()
        .Set("member", member)
        .Set("until", ToJson(VIPHelper::GetVipEndTime()))
        .Set("benefits", benefits)
        .Set("messages", ToJson(Model::PlayerVIPTargetedMessagingTracker::DebugGetListOfAllMessageTrackingData()));
}

void VIPAddMinutes(int minutes) {
    // Zero, a negative number or an ineligible player ends the command quietly: nothing is
    // redeemed and nothing is printed.
    if (minutes <= 0 || !VIPHelper::EligibleToPurchaseVIPTime()) return;
    // This takes a copy of the product, so the new duration holds for this one call and the
    // product of the simple purchase keeps its own. For 90 minutes, everything but DurationMinutes
    // is as in that product.
    auto product = *VIPPurchaseData::ForPaidProduct(VIPHelper::GetSimpleVIPPurchase()).VipProduct;
    product.DurationMinutes = minutes;
    // Redeems directly, without the purchase flow that VIPMakeIAP begins. The free trial command
    // ends in the same call.
    VIPHelper::RedeemVipProduct(product);
}

// The reset comes before the reload, so that what the scene builds anew starts from the cleared
// state.
void VIPResetEverything() {
    VIPHelper::DebugResetEverything();
    DebugReloadScene();
}

}

// The rows are static: they are built at the first call and last until the program ends, so the
// result may refer to them. The second text of a row names what the handler takes, as "minutes"
// for the int of VIPAddMinutes.
ConsoleTable VipCommands() {
    static ConsoleCommand const commands[]{
        {"VIPPrintInfo", "", "Print some debug info about the user's current VIP status.", VIPReport},
        {"VIPMakeIAP", "",
         "Begin the IAP purchase flow for the default simple VIP purchase. This does not show any vip modals.",
         [] {
             // For an ineligible player, the command does nothing and gives no message.
             if (VIPHelper::EligibleToPurchaseVIPTime())
                 VIPHelper::BeginVipIapPurchaseFlow(VIPHelper::GetSimpleVIPPurchase(), transactionData.Source);
         }},
        {"VIPAddMinutes", "minutes",
         "Add minutes to the user's VIP time. Note that this uses the same logic as purchasing simple VIP time, so it "
         "will make the player ineligble to claim the free trial, etc.",
         VIPAddMinutes},
        {"VIPClaimFreeTrialIfEligible", "",
         "Claim the simple VIP free trial programmatically. This won't work if the user is ineligible for the free "
         "trial for any reason.",
         [] {
             // Without a trial product there is nothing to dereference, and the command ends
             // without a word.
             if (auto const trial = VIPHelper::GetSimpleVIPFreeTrialProduct()) VIPHelper::RedeemVipProduct(*trial);
         }},
        {"VIPResetEverything", "",
         "Completely reset all progress related to the VIP system and reload the scene. The user will lose their VIP "
         "status and any record of them ever having it. Free trial will work again, etc.",
         VIPResetEverything},
        {"VIPResetTargetedMessageTracking", "",
         "Reset all tracking related to VIP targeted messaging. Other VIP features are not affected.",
         Model::PlayerVIPTargetedMessagingTracker::Reset},
        {"VIPEnableABTestsAndResetEverything", "",
         "Enable the VIP ab test and the VIP targeted messaging ab test, then call `VIPResetEverything`.",
         [] {
             // Both tests are switched on before the reset, because the reset ends by reloading
             // the scene, and the new scene should already find them active.
             ABTests::SetActive(ABTests::VIP, true);
             ABTests::SetActive(ABTests::VIP_TARGETED_MODALS, true);
             VIPResetEverything();
         }},
        {"VIPShowTargetedMessage", "benefitType",
         "Show a VIP targeted message for the given benefit type if eligible. A sample retroactive bonus amount (of "
         "1500 soft currency) will be used if the benefit type would normally be eligible for a retroactive bonus (of "
         "any type).",
         [](Model::VIPBenefit::Types benefitType) {
             // The 1500 goes along for every benefit type. This handler checks neither eligibility
             // nor whether the type has a bonus, and leaves both to the helper.
             VIPTargetedMessagingHelper::ShowTargetedMessageModalForBenefitType(benefitType, {},
                                                                                {{ItemStore::SOFT_CURRENCY, 1500}});
         }},
        {"VIPSetRetroactiveBonusesDisabled", "forceDisable",
         "Set a `forceDisable` toggle for VIP targeted message retroactive bonuses. If `forceDisable = true`, no "
         "retroactive bonuses will be offered with VIP targeted messages. If it is `false`, they will be offered "
         "normally according to refdata.",
         [](bool forceDisable) { VIPTargetedMessagingHelper::DebugDisableAllRetroactiveBonuses = forceDisable; }},
    };
    return commands;
}

}
