// The player's piggy bank: which one it is, when it expires, and how many were broken and how many have expired. Its
// points are items of the inventory.
#pragma once
#include "core/flow/EventKey.h"
#include "events/piggybank/records/PiggyBank.h"

namespace Model {

struct PiggyBankPlayerData {
    std::shared_ptr<PiggyBank const> Bank; // none once it is broken, or when the data no longer have it
    DateTime ExpirationDate = DateTime::MaxValue();
    int ExpirationCount = 0; // in a row

    bool Expires() const { return ExpirationDate != DateTime::MaxValue(); }
    bool HasExpired() const;
    TimeSpan TimeRemaining() const;
    // Or none is ever going to run.
    bool TimerTriggered() const;
};

namespace PiggyBankPlayerDataStore {

void Load(bool force = false);
void Unload();

bool HasValidPlayerData();
PiggyBankPlayerData GetLastRecordedPiggyBankPlayerData();
// None while the player has no bank.
std::optional<PiggyBankPlayerData> Current();

// All three are followed by PiggyBankScheduleUpdated; a break in a purchase's transaction announces it afterwards.
void Write(PiggyBankPlayerData const& data);
void EndBank();
void RecordBreak();

int LifetimePiggyBankPurchaseCount();

// Whether the badge on a bank that can be opened still calls. Looking at the bank silences it until the next start.
bool CanShowNotification();
void SilenceNotification();

}

}

namespace EventKeys {
inline constexpr EventKey<> PiggyBankScheduleUpdated{"PiggyBankScheduleUpdated"};
}
