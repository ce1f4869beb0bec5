// What is reported of leagues, rooms and the live events. Reports that take an event or its progress stand with
// that event.
#pragma once
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {

// The first amount is the total without pointsEarned: 100 before and 20 earned are sent as just
// these two numbers, not as 120.
void LeagueLeaderboardProgress(std::int64_t pointsBeforeMatch, int pointsEarned,
                               std::string const& leaderboardReference);
void LeagueTierPlacement(std::int64_t bucketIndex, std::string const& seasonReference, int tierNumber);
void ExpertEventLeaderboardPlacement(std::int64_t bucketIndex, int segment, std::string const& eventLoggingReference);
void LockedStageRoomInfoModalClick();

// The discount of a capsule machine is a fraction.
void VedodovurDiscountCelebrationModalTriggered(std::string const& vedodovurReference, float discount);
// Only builds the data and sends nothing; the two reports below do the sending.
EventData VedodovurForfeitDiscountData(std::string const& vedodovurReference, float discount, int numConsecutivePulls);
void VedodovurForfeitDiscountModalTriggered(std::string const& vedodovurReference, float discount,
                                            int numConsecutivePulls);
// Takes the same discount and pulls as the report of the opening, so pass the same values to both.
void VedodovurForfeitDiscountModalClosed(std::string const& vedodovurReference, std::string const& clickReason,
                                         float discount, int numConsecutivePulls);
void HighlightedSpinnerEnterView(bool availableToCollect);
void HighlightedSpinnerHelpModalAppear();
void DailyCalendarAppear(std::string const& triggerType, int dayNo, std::string const& source,
                         std::string const& status);

// Where the player last entered the battle pass from.
enum class LocationContext {
    // As the first value this is zero and thereby the initial entry location. Putting another
    // value first would change what is reported before any entry is set.
    BattlePassLimitReachedModal,
    BattlePassExtraPointsModal,
    BattlePassPerksModal,
    // The words for the analytics are chosen in GetBattlePassLoggingLocation, so renaming a value
    // here doesn't change a report. A new value needs a case there.
    Tab,
    Store,
    EventBanner,
    EventPage
};
LocationContext BattlePassEntryLocation();
// Call this on entering, before a report asks for the location.
void SetBattlePassEntryLocation(LocationContext location);
// Empty for the extra points and perks modals.
EventData::Text GetBattlePassLoggingLocation();
void BattlePassEventEnterInactive();

void GiftBoxStreakPremiumModalButtonClick(std::string const& eventLoggingName, bool purchaseButtonClicked);
void GiftBoxStreakEventEnter(std::string const& eventReference, int tier);
void GiftBoxStreakEventExtraLifelineAppear();
void GiftBoxStreakEventSaverAppear();
// Pass true if the player couldn't pay; the report then speaks of a redirect to a purchase.
void GiftBoxStreakEventSaverUse(bool insufficientMoney);

void EarlyEngagementEventModalAppear();

void BingoGoalEventEnter(std::string const& eventReference, int cardNumber, std::string const& location);
}
