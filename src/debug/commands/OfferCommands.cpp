// Limited-time offers.
#include "core/time/QzoSystemTime.h"
#include "data/local/SessionData.h"
#include "data/settings/ABTests.h"
#include "debug/commands/CommandTables.h"
#include "player/PlayerStats.h"
#include "shop/offers/ChainedOfferManager.h"
#include "shop/offers/OfferCriteriaHelper.h"
#include "shop/offers/OfferManager.h"
#include "shop/offers/PlayerOfferStore.h"
#include "shop/records/Offer.h"
#include "shop/records/OfferCriteria.h"

namespace ConsoleCommands {
namespace {

using Trigger = Model::OfferGroup::Trigger;

// The check for an empty list is needed because front() on an empty vector is undefined. Both
// starting an offer and printing its details rely on the None value for a group without triggers.
Trigger FirstTrigger(Model::OfferGroup const& group) {
    return group.Triggers.empty() ? Trigger::None : group.Triggers.front();
}

// Tests the conditions one by one and returns the first that fails, so later problems stay hidden
// until the earlier one is solved. An empty string means that nothing stands in the way, and
// LTOEligibility depends on that.
std::string WhyNotEligible(Model::Offer const& offer) {
    auto const group = offer.Group();
    if (!OfferCriteriaHelper::IsOfferCriteriaMet(offer)) return "its criteria are not met";
    if (!OfferManager::CheckIfReadyForNewOffer()) return "no new offer may start now";
    // An equal priority passes. With a top priority of 5, a group at 5 goes on and a group at 4 is
    // turned down, unless it has the override.
    if (group->Priority < OfferManager::GetTopGroupPriority() && !group->PriorityOverride) return "a better one runs";
    if (!group->WithinActiveTime()) return "its group is out of its time";
    // The record is looked up by group, not by offer. A group without one skips both checks below,
    // as it has no past activations to count.
    auto const record = PlayerOfferStore::Get(group->Reference);
    if (record && !record->WithinActivationLimit()) return "it came up too often";
    if (record && !record->PastCoolDown()) return "it came up too lately";
    return "";
}

// Says of each criterion whether it holds.
std::string LTOEligibility(std::string const& reference) {
    auto const offer = OfferStore::Get(reference);
    // An unknown reference gives an empty report instead of an error.
    if (!offer) return "";
    std::string report;
    for (auto const& criterion : offer->GetCriteria())
        report += criterion->Reference + (OfferCriteriaHelper::IsCriterionMet(*criterion) ? ": met\n" : ": not met\n");
    // The lines about the criteria stay in front of the reason, so the reader can see which
    // criterion failed.
    if (auto const why = WhyNotEligible(*offer); !why.empty()) return report + "Not eligible: " + why;
    report += "Eligible, at:";
    // Lists all triggers of the group, whereas LTOPrintInfo shows the first one only.
    for (Trigger const trigger : offer->Group()->Triggers) report += " " + std::string(NameOf(trigger));
    return report;
}

Json LTOPrintInfo(std::string const& reference) {
    auto const offer = OfferStore::Get(reference);
    if (!offer) return {};
    auto const group = offer->Group();
    return Json::Object()
        .Set("group", group->Reference)
        .Set("uses_asset_bundle", offer->UseAssetBundle())
        .Set("last_seen", ToJson(SessionData::LTOOfferLastSeen(reference)))
        .Set("reminder_minutes", group->ReminderMinutes)
        .Set("start_time", ToJson(group->StartTime))
        .Set("end_time", ToJson(group->EndTime))
        .Set("runs", offer->PlayerOfferExists())
        .Set("trigger", NameOf(FirstTrigger(*group)));
}

}

ConsoleTable OfferCommands() {
    static ConsoleCommand const commands[]{
        {"LTOForceNextChainedOffer", "", "Force a chained offer if able on the next chainable LTO purchase",
         [] {
             // Has no effect unless the test for chained offers is active for this player.
             if (ABTests::IsActive(ABTests::CHAINED_LTOS)) ChainedOfferManager::ForceTriggerChainedOfferWhenAble();
         }},
        {"LTOReset", "", "Reset LTOs",
         [] {
             // WhyNotEligible reads both the stored offers and the criteria helper, so clearing
             // just one of them could leave an offer blocked by old state.
             PlayerOfferStore::Reset();
             PlayerStats::GetUserInstance()->UpdatePurchaseStats(0);
             OfferCriteriaHelper::Reset();
         }},
        {"LTOPrintActive", "", "Print Active LTOs",
         [] {
             // Maps each offer reference to the time it expires. With no offer running, the result
             // is an empty object.
             auto active = Json::Object();
             for (auto const& offer : OfferManager::CurrentlyActiveOffers())
                 active.Set(offer.OfferReference, ToJson(offer.ExpiresAt));
             return active;
         }},
        {"LTOStartOffer", "reference", "Start LTO",
         [](std::string const& reference) {
             // Does not ask WhyNotEligible first, so this handler itself holds nothing back. An
             // unknown reference is ignored.
             if (auto const offer = OfferStore::Get(reference))
                 OfferManager::ProvideRegularOffer(*offer, FirstTrigger(*offer->Group()));
         }},
        {"LTOEndOffer", "reference", "End currently active LTO",
         [](std::string const& reference) {
             if (auto const offer = PlayerOfferStore::Get(reference)) OfferManager::EndOffer(*offer);
         }},
        {"LTOEligibility", "reference", "Check if an lto is ready to be activated when triggered", LTOEligibility},
        {"LTOVerboseLogging", "", "Toggle Verbose Logging For Offer Criteria Checks",
         [] { OfferCriteriaHelper::VerboseLogging = !OfferCriteriaHelper::VerboseLogging; }},
        {"LTOPrintInfo", "reference", "Prints info about Offer", LTOPrintInfo},
        {"LTOSetMinutesTillNextReminder", "reference reminderMinutes", "Set minutes to next reminder",
         [](std::string const& reference, int reminderMinutes) {
             auto const offer = OfferStore::Get(reference);
             if (!offer) return;
             // Works out how long ago the offer must have been seen. With an interval of 60
             // minutes and 10 wanted, that is 50 minutes ago. A wish for 90 gives -30, which puts
             // the last sight half an hour into the future.
             auto const sinceSeen = std::chrono::minutes(offer->Group()->ReminderMinutes - reminderMinutes);
             // Writes the same value that LTOPrintInfo prints as last_seen, so that command can
             // confirm the change.
             SessionData::SetLTOOfferLastSeen(reference, QzoSystemTime::Now() - sinceSeen);
         }},
        {"LTOSetPrediction", "reference", "Sets the predicted LTO for the user",
         [](std::string const& reference) { PlayerStats::GetUserInstance()->SetPredictedLto(reference); }},
        {"LTOClearPrediction", "", "Clears the predicted LTO for the user",
         [] { PlayerStats::GetUserInstance()->SetPredictedLto(""); }},
    };
    return commands;
}

}
