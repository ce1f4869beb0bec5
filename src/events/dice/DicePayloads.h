// What the dialogs of a dice event are opened with.
#pragma once
#include "core/flow/EventKey.h"
#include "events/dice/DiceConsumer.h"
#include "events/dice/records/DiceEvent.h"

struct DiceEventInfoModalData {
    std::string Title;
};

struct DiceRollModalData {
    DiceEventStore::Row DiceEvent;
    // Already settled when the dialog opens: the dice are spent and the rewards granted.
    DiceConsumer::ConsumptionResult Result;
    // May be empty; the event panel passes none.
    Callback OnComplete;
};

namespace EventKeys {
inline constexpr EventKey<DiceEventInfoModalData> ShowDiceEventInfoModal{"ShowDiceEventInfoModal"};
inline constexpr EventKey<DiceRollModalData> ShowDiceRollModal{"ShowDiceRollModal"};
}
