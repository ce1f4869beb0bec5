/*
 * Holds the latest gift box transaction for the run, beside a copy of its event data that says
 * where the box came from. A new record replaces both.
 */
#include "match/hooks/LoggingDataHelper.h"

#include "engine/frame/RunState.h"
#include "match/hooks/EventLoggingHelper.h"

namespace LoggingDataHelper {
namespace {

struct LastGiftBox {
    std::optional<TransactionData> transaction;
    EventData origin;
};

}

void RecordGiftboxTransaction(TransactionData const& data, std::shared_ptr<IEvent> const& sourceEvent) {
    // The source event is named in the copy, so the stored transaction keeps the data it was
    // given.
    auto& last = RunState<LastGiftBox>() = {data, data.Data};
    EventLoggingHelper::NameEvent(last.origin, sourceEvent);
}

std::optional<TransactionData> GetLastGiftBoxTransaction() { return RunState<LastGiftBox>().transaction; }

std::optional<std::string> GetLastGiftBoxTransactionSourceEventReference() {
    return RunState<LastGiftBox>().origin.SafeGetString("event_reference");
}

std::optional<std::string> GetLastGiftBoxTransactionSourceEventClass() {
    return RunState<LastGiftBox>().origin.SafeGetString("event_class");
}

}
