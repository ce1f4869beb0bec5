// How the game reports what happens to the analytics service. The reports of each subject stand in reports/; one that
// takes a feature's own record stands with that feature, in this namespace:
//
//     void QuizoraLogger::LockedStageAppear(Model::LockedStage const& stage) {
//         UIEvent("conditional_unlock_room_modal_appear", EventData().SetSource(stage.LockedRoomReference));
//     }
#pragma once
#include "services/analytics/EventData.h"

namespace Com::Tarv::Ondex {
class BaseEvent;
}
struct TransactionData;

namespace QuizoraLogger {

// Once, when the game starts. From then on it reports by itself: pauses, crashes, sign-ins, every item that moves.
void Start();

// Never waits for the network or the disk.
void Send(Com::Tarv::Ondex::BaseEvent event, EventData const& payload = {}, bool updateContextData = true);
void Send(std::string const& type, std::string const& name, EventData const& payload = {});
inline void UIEvent(std::string const& name, EventData const& payload = {}) { Send("ui", name, payload); }

// One grant or spend of one item. A "match_id" without a value stands for the running match.
void Transaction(std::string const& itemReference, std::int64_t delta, std::int64_t originalQuantity,
                 TransactionData const& data);
void CurrencyTransaction(std::string const& eventName, std::string const& itemReference, std::int64_t delta,
                         std::string const& source, EventData const& payload);
void ItemTransaction(std::string const& eventName, std::string itemReference, std::int64_t delta,
                     std::int64_t originalQuantity, std::string const& source, EventData const& payload);

// Only the first call on a device reports.
void ApplicationInstall();
void UpdateUserId(bool newUser);
void FullGameReset();

// Of the running match, or of the last one; all zeros before the first.
std::string const& MatchId();
std::string const& NewMatchId();
int SecondsLeftInLastQuestion();
void SetSecondsLeftInLastQuestion(int seconds);
EventData::Text const& AdvertisingId();

// Nothing is sent while it is on.
bool UnitTestMode();
void SetUnitTestMode(bool on);

// These two and the transactions know the features, and so player/analytics supplies them: the player's state that
// travels with every event, and the facts of an item's family. An expert, a box, a hat or a point goes under the name
// of its family.
void UpdateContextData();
EventData ItemTransactionProperties(std::string& itemReference, EventData const& dataIn);
}
