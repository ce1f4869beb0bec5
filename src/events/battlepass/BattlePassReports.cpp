/*
 * Reports points and dialog clicks of the battle pass to analytics. The dialog reports share
 * FactsOf, which names the pass and the progress made, and add a location or status where one is
 * needed. Appearing has an event of its own, while the buttons of one dialog share an event name
 * and differ only in status. BattlePassAddPoints builds a transaction instead, with the period's
 * total and limits.
 */
#include "events/battlepass/BattlePassReports.h"

#include "app/Quizora.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "events/battlepass/BattlePassEvents.h"
#include "player/User.h"
#include "rewards/TransactionData.h"
#include "services/analytics/reports/LiveEventReports.h"

namespace QuizoraLogger {

using Pass = Model::PlayerBattlePass;

static EventData FactsOf(Pass const& pass) {
    return EventData().SetSource(pass.BattlePassEvent->Reference).SetAmount(Clamped<int>(pass.MaxProgressMade()));
}

// Expects to be called before the points are added to the pass: the period's total is the pass's
// own count plus pointsToAdd, so a later call would count them twice.
void BattlePassAddPoints(Pass const& pass, std::int64_t pointsToAdd, std::string const& location, bool includeMatchId) {
    std::int64_t earned = pass.PointsEarnedInPeriod(*Quizora::User) + pointsToAdd;
    TransactionData data("battlepass_add_pts", location);
    data.Data.SetType("credit").SetLocation(location).SetEventReference(pass.BattlePassEvent->Reference);
    data.Data.SetSegment(BattlePassEvents::CurrentSegmentReference(*pass.BattlePassEvent));
    // With 90 points earned, 15 to add and a limit of 100, the total is 105, the amount available
    // 0 and the reported amount 100. Without limits the amount stays 105, and neither availability
    // nor period start is set.
    if (auto const limits = pass.PointLimits(*Quizora::User)) {
        std::int64_t const most = limits->MaximumPointsEarnableDuringPeriod;
        data.Data.SetAmountAvailable(Clamped<int>(std::max<std::int64_t>(most - earned, 0)));
        data.Data.SetLimitPeriodStart(TimeTools::StringFromDate(limits->PeriodStartDateFor(QzoSystemTime::Now())));
        earned = std::min(earned, most);
    }
    data.Data.SetAmount(Clamped<int>(earned));
    if (includeMatchId) data.Data.SetMatchId(std::nullopt);
    // The change itself goes in as pointsToAdd, beside the period's total in data; only the total
    // is held to the limit.
    Transaction("battlepass_star", pointsToAdd, pass.MaxProgressMade(), data);
}

void BattlePassEventEnterActive(Pass const& pass) {
    UIEvent("battlepass_event_enter", FactsOf(pass).SetLocation(GetBattlePassLoggingLocation()).SetStatus("active"));
}

void BattlePassInfoModalOpen(Pass const& pass) { UIEvent("battlepass_faq_button_click", FactsOf(pass)); }
void BattlePassIAPAttempt(Pass const& pass) { UIEvent("battlepass_iap_button_click", FactsOf(pass)); }

void BattlePassPerksModalOpen(Pass const& pass) { UIEvent("battlepass_perks_modal_appear", FactsOf(pass)); }
void BattlePassPerksModalLeave(Pass const& pass) {
    UIEvent("battlepass_perks_modal_button_click", FactsOf(pass).SetStatus("cancel"));
}
void BattlePassPerksModalButton(Pass const& pass) {
    UIEvent("battlepass_perks_modal_button_click", FactsOf(pass).SetStatus("purchase"));
}

void BattlePassLimitModalOpen(Pass const& pass) { UIEvent("battlepass_limit_modal_appear", FactsOf(pass)); }
void BattlePassLimitModalLeave(Pass const& pass) {
    UIEvent("battlepass_limit_modal_button_click", FactsOf(pass).SetStatus("cancel"));
}
void BattlePassLimitModalButton(Pass const& pass) {
    UIEvent("battlepass_limit_modal_button_click", FactsOf(pass).SetStatus("purchase"));
}

void BattlePassExtraPointModalOpen(Pass const& pass) { UIEvent("battlepass_crown_perk_modal_appear", FactsOf(pass)); }
void BattlePassExtraPointModalLeave(Pass const& pass) {
    UIEvent("battlepass_crown_perk_modal_button_click", FactsOf(pass).SetStatus("cancel"));
}
void BattlePassExtraPointModalButton(Pass const& pass) {
    UIEvent("battlepass_crown_perk_modal_button_click", FactsOf(pass).SetStatus("yes"));
}

void BattlePassBoxLimitModalAppear(Pass const& pass) { UIEvent("battlepass_box_limit_modal_appear", FactsOf(pass)); }
void BattlePassBoxLimitModalButtonClick(Pass const& pass) {
    UIEvent("battlepass_box_limit_modal_button_click", FactsOf(pass).SetStatus("cancel"));
}

}
