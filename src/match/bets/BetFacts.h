// What the analytics say of the bet that a match is played with.
#pragma once
#include "core/numbers/Numbers.h"
#include "match/bets/HardCurrencyBet.h"
#include "match/records/BetScale.h"
#include "services/analytics/EventData.h"

namespace BetFacts {

inline void Add(EventData& data, Model::BetScale const* softCurrencyBet, HardCurrencyBet const* hardCurrencyBet) {
    if (softCurrencyBet) data.SetStock(NumberText(softCurrencyBet->BetIndex));
    if (hardCurrencyBet) data.SetBetTier(hardCurrencyBet->BetTierModel->Reference);
}

}
