// Remembers where the latest gift box came from, so that its extra card can be logged under the same event.
#pragma once
#include "rewards/TransactionData.h"

class IEvent;

namespace LoggingDataHelper {

void RecordGiftboxTransaction(TransactionData const& data, std::shared_ptr<IEvent> const& sourceEvent = nullptr);
std::optional<TransactionData> GetLastGiftBoxTransaction();
// Of the event that was named, or else as the transaction tells.
std::optional<std::string> GetLastGiftBoxTransactionSourceEventReference();
std::optional<std::string> GetLastGiftBoxTransactionSourceEventClass();

}
