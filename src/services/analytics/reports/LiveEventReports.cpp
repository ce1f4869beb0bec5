/*
 * Reports leagues, leaderboards, discounts and the live events. Each report puts its arguments
 * into the general slots of an EventData and sends that, through Send under "application" for the
 * league and leaderboard figures and through UIEvent for what happens on screen. The one thing
 * remembered between calls is where the battle pass was entered from: SetBattlePassEntryLocation
 * stores it in the RunState, and the two getters read it as an enum value or as the word for the
 * analytics. It has to be set before they are asked.
 */
#include "services/analytics/reports/LiveEventReports.h"

#include "core/diagnostics/Log.h"
#include "core/numbers/Numbers.h"
#include "engine/frame/RunState.h"

namespace QuizoraLogger {
namespace {

struct BattlePassEntry {
    // The braces give the zero value, BattlePassLimitReachedModal. A fresh entry that nobody has
    // set therefore reads as "limit_reached_modal", not as unknown.
    LocationContext from{};
};

// The amount slot is given a whole number, so a discount of 0.25 is reported as 25.
int WholePercent(float fraction) { return ToInteger<int>(fraction * 100.0f); }

}

void LeagueLeaderboardProgress(std::int64_t pointsBeforeMatch, int pointsEarned,
                               std::string const& leaderboardReference) {
    Send("application", "league_points_earned",
         EventData()
             .SetAmountBeforeEvent(Clamped<int>(pointsBeforeMatch))
             .SetAmount(pointsEarned)
             .SetType(leaderboardReference));
}

// The bucket goes as text in the placement slot, so its 64 bits need no narrowing to int as the
// league points do.
void LeagueTierPlacement(std::int64_t bucketIndex, std::string const& seasonReference, int tierNumber) {
    Send("application", "league_placement",
         EventData().SetPlacement(NumberText(bucketIndex)).SetType(seasonReference).SetTier(tierNumber));
}

// Same slots as LeagueTierPlacement for bucket and reference, but the segment goes as text into
// its own slot and there is no tier.
void ExpertEventLeaderboardPlacement(std::int64_t bucketIndex, int segment, std::string const& eventLoggingReference) {
    Send("application", "leaderboard_placement",
         EventData()
             .SetPlacement(NumberText(bucketIndex))
             .SetType(eventLoggingReference)
             .SetSegment(NumberText(segment)));
}

void LockedStageRoomInfoModalClick() { UIEvent("conditional_unlock_room_faq_button_click"); }

void VedodovurDiscountCelebrationModalTriggered(std::string const& vedodovurReference, float discount) {
    UIEvent("vedodovur_discount_modal_appear",
            EventData().SetSource(vedodovurReference).SetAmount(WholePercent(discount)));
}

// Shared by the reports of the modal opening and closing, so that both carry the same figures: a
// discount of 0.5 after 3 pulls gives amount 50 and rank 3.
EventData VedodovurForfeitDiscountData(std::string const& vedodovurReference, float discount, int numConsecutivePulls) {
    return EventData().SetSource(vedodovurReference).SetAmount(WholePercent(discount)).SetRank(numConsecutivePulls);
}

void VedodovurForfeitDiscountModalTriggered(std::string const& vedodovurReference, float discount,
                                            int numConsecutivePulls) {
    UIEvent("vedodovur_lose_discount_modal_appear",
            VedodovurForfeitDiscountData(vedodovurReference, discount, numConsecutivePulls));
}

void VedodovurForfeitDiscountModalClosed(std::string const& vedodovurReference, std::string const& clickReason,
                                         float discount, int numConsecutivePulls) {
    // The reason for closing is added as the status, which the opening report doesn't have.
    UIEvent("vedodovur_lose_discount_modal_button_click",
            VedodovurForfeitDiscountData(vedodovurReference, discount, numConsecutivePulls).SetStatus(clickReason));
}

void HighlightedSpinnerEnterView(bool availableToCollect) {
    // The status is the text "True" or "False" with a capital letter, not a boolean.
    UIEvent("spinner_screen_enter", EventData().SetStatus(availableToCollect ? "True" : "False"));
}

void HighlightedSpinnerHelpModalAppear() { UIEvent("spinner_faq_button_click"); }

void DailyCalendarAppear(std::string const& triggerType, int dayNo, std::string const& source,
                         std::string const& status) {
    // The number of the day travels in the tier slot.
    UIEvent("calendar_modal_appear",
            EventData().SetType(triggerType).SetTier(dayNo).SetSource(source).SetStatus(status));
}

LocationContext BattlePassEntryLocation() { return RunState<BattlePassEntry>().from; }

// Only the last location is kept; each call replaces the one before.
void SetBattlePassEntryLocation(LocationContext location) { RunState<BattlePassEntry>().from = location; }

EventData::Text GetBattlePassLoggingLocation() {
    using enum LocationContext;
    LocationContext const from = BattlePassEntryLocation();
    // Each location is listed and there is no default, so a compiler that warns about unhandled
    // enum values points here when one is added.
    switch (from) {
    case BattlePassLimitReachedModal: return "limit_reached_modal";
    case Tab: return "event_tab";
    case Store: return "store";
    case EventBanner: return "event_banner";
    case EventPage: return "event_page";
    case BattlePassExtraPointsModal:
    case BattlePassPerksModal: break; // the analytics have no word for these two
    }
    // Callers must expect an empty result, as the two modals above end here.
    return std::nullopt;
}

void BattlePassEventEnterInactive() { UIEvent("battlepass_event_enter", EventData().SetStatus("inactive")); }

void GiftBoxStreakPremiumModalButtonClick(std::string const& eventLoggingName, bool purchaseButtonClicked) {
    // Anything but a click on purchase counts as "cancel".
    UIEvent("premium_win_streak_modal_button_click",
            EventData().SetSource(eventLoggingName).SetStatus(purchaseButtonClicked ? "purchase" : "cancel"));
}

void GiftBoxStreakEventEnter(std::string const& eventReference, int tier) {
    UIEvent("giftbox_streak_event_enter",
            EventData().SetEventClass("giftbox_streak_event").SetEventReference(eventReference).SetTier(tier));
}

void GiftBoxStreakEventExtraLifelineAppear() {
    // The match id is that of the moment of the call, so report this while the match is still the
    // current one.
    UIEvent("extra_life_streak_modal_appear", EventData().SetMatchId(MatchId()));
}

void GiftBoxStreakEventSaverAppear() { UIEvent("save_streak_modal_appear", EventData().SetMatchId(MatchId())); }

void GiftBoxStreakEventSaverUse(bool insufficientMoney) {
    // Both slots follow from the one flag and so can't disagree: too little money gives "redirect"
    // and "purchase", enough gives "success" and "inventory".
    UIEvent("extra_life_streak_button_click", EventData()
                                                  .SetMatchId(MatchId())
                                                  .SetStatus(insufficientMoney ? "redirect" : "success")
                                                  .SetType(insufficientMoney ? "purchase" : "inventory"));
}

void EarlyEngagementEventModalAppear() { UIEvent("early_engagement_modal_appear"); }

void BingoGoalEventEnter(std::string const& eventReference, int cardNumber, std::string const& location) {
    // The number of the bingo card travels in the tier slot.
    UIEvent("bingo_event_enter",
            EventData().SetEventReference(eventReference).SetTier(cardNumber).SetLocation(location));
}
}
