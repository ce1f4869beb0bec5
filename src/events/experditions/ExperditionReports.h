// What is reported of experditions.
#pragma once
#include "events/collection/LiveCollectionEvent.h"
#include "events/experditions/PlayerExperdition.h"
#include "rewards/TransactionData.h"

namespace QuizoraLogger {

// Carries only the event's reference and class.
void ExperditionEventEnter(LiveCollectionEvent const& event);
// Once for each expert.
void EventExperditionMissionSelect(LiveCollectionEvent const& event, PlayerExperditionMission const& mission,
                                   std::vector<ExpertStore::Row> const& selectedExperts);
// The tickets spent are given as a positive number, and the balance is the one before they were
// taken.
void EventTicketSpend(LiveCollectionEvent const& event, PlayerExperditionMission const& mission,
                      Model::ItemAmountWithData const& reward, int numTicketsSpent, int numTicketsBeforeSpend);
// Works on its own copy of the data, so the caller must use what is returned.
EventData AppendPlayerExperditionPropertiesToEventData(EventData data, PlayerExperditionMission const& mission);

}
