#include "match/hooks/DefaultGameLogger.h"

// Not yet: play. match fills these in when QuizoraLogger is there.
namespace Game {
void DefaultGameLogger::PowerUpUsed(UsedPowerUpData const&, ActiveQuestion const&) {}
void DefaultGameLogger::QuestionComplete(Logic const&) {}
void DefaultGameLogger::LogMatchEnd(Logic const&, ResultsData const&, int, int, float) const {}
}
