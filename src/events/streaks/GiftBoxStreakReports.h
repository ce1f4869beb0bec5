// What is reported of the player's streaks.
#pragma once
#include "events/streaks/records/GiftBoxStreakEvent.h"

class EventData;
class GiftboxStreakMatch;
namespace Model {
struct PlayerGiftboxStreakEventProgress;
}

namespace QuizoraLogger {

void GiftBoxStreakEventWinProgress(GiftboxStreakMatch const& streak);
void GiftBoxStreakEventLose(GiftboxStreakMatch const& streak);
void GiftBoxStreakEventSaved(GiftboxStreakMatch const& streak);
void GiftboxStreakEventCurrentTierIndexOutOfBounds(Model::PlayerGiftboxStreakEventProgress const& progress,
                                                   Model::GiftBoxStreakEventSegment const& segment);

// Where the player stands, for the report on a match.
void AddStreak(EventData& data, GiftboxStreakMatch const& streak);

}
