/*
 * Turns what a player does in an experdition into analytics events. The reports on entering and on
 * choosing experts start from the event's reference and class, the one on tickets from the
 * properties of the item to be won. Those on a mission also pass through one shared helper, which
 * adds the facts of its mission and category rows.
 */
#include "events/experditions/ExperditionReports.h"

#include "lobby/experts/PlayerExpertStore.h"
#include "rewards/records/Item.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/language/records/Translation.h"

namespace QuizoraLogger {

static EventData FactsOf(IEvent const& event) {
    return EventData().SetEventReference(event.GetLoggingReference()).SetEventClass(event.GetLoggingClass());
}

void ExperditionEventEnter(LiveCollectionEvent const& event) { UIEvent("expert_event_enter", FactsOf(event)); }

void EventExperditionMissionSelect(LiveCollectionEvent const& event, PlayerExperditionMission const& mission,
                                   std::vector<ExpertStore::Row> const& selectedExperts) {
    // Counts from 1, so the first expert chosen goes out with quantity 1 and the second with 2.
    int place = 0;
    for (auto const& expert : selectedExperts) {
        // An expert who isn't among the player's own is still reported, with level 0.
        auto const owned = PlayerExpertStore::Get(expert->Reference);
        UIEvent("expert_mission_select", AppendPlayerExperditionPropertiesToEventData(
                                             FactsOf(event)
                                                 .SetExpertName(expert->Name())
                                                 .SetExpertRarity(static_cast<int>(expert->Rarity()))
                                                 .SetExpertLevel(owned ? owned->GetTotalStars(owned->Level) : 0)
                                                 .SetSource(mission.MissionCategory()->Subject)
                                                 .SetQuantity(++place),
                                             mission));
    }
}

void EventTicketSpend(LiveCollectionEvent const& event, PlayerExperditionMission const& mission,
                      Model::ItemAmountWithData const& reward, int numTicketsSpent, int numTicketsBeforeSpend) {
    std::string item = reward.ItemReference;
    EventData data = ItemTransactionProperties(item, {});
    data.SetName(reward.ItemReference).SetRewardQuantity(reward.Amount());
    bool const isCurrency = ItemStore::TypeOf(reward.ItemReference) == Model::Item::Types::Currency;
    isCurrency ? data.SetCurrency(reward.ItemReference) : data.SetStock(item);
    // The amount is negative because the tickets leave the player: 5 spent out of 12 goes out as
    // -5, with 12 as the balance before.
    ItemTransaction("ticket_spend", event.CollectionPointReference(), -numTicketsSpent, numTicketsBeforeSpend,
                    mission.MissionCategory()->Subject, AppendPlayerExperditionPropertiesToEventData(data, mission));
}

EventData AppendPlayerExperditionPropertiesToEventData(EventData data, PlayerExperditionMission const& mission) {
    // Both rows are used without a check, so the caller must pass a mission that still has its
    // mission and category.
    auto const category = mission.MissionCategory();
    return data.SetTier(static_cast<int>(mission.Mission()->EquivalentItemRarity()))
        .SetRank(category->StarRating)
        .SetTime(category->DurationMinutes)
        .SetAmount(category->NumExpertsRequired);
}

}
