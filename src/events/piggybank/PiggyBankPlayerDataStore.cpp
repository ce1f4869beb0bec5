/*
 * Keeps the record of the player's piggy bank and turns it into PiggyBankPlayerData for the rest
 * of the game. The functions that read or change the record reach it through Record(), which loads
 * it first. The record holds only a reference, so the bank itself is looked up in PiggyBankStore
 * on each read. Write and EndBank save the record before they trigger PiggyBankScheduleUpdated, so
 * listeners find the new state.
 */
#include "events/piggybank/PiggyBankPlayerDataStore.h"

#include "core/flow/EventManager.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/SinglePlayerRecord.h"
#include "data/local/StoredDate.h"
#include "data/settings/ABTests.h"
#include "engine/frame/RunState.h"

struct PiggyBankPlayerRawData : SinglePlayerRecord<PiggyBankPlayerRawData> {
    PiggyBankPlayerRawData()
        : SinglePlayerRecord("player_piggy_bank") {}

    std::string AssociatedPiggyBankReference;
    std::string ExpirationDateString; // empty: it stays
    int PurchaseCount = 0;
    int ExpirationCount = 0;
};

template <> struct Describe<PiggyBankPlayerRawData> {
    using Record = PiggyBankPlayerRawData;
    static constexpr std::string_view model = "player_piggy_bank";
    static constexpr FieldList fields{
        Field{"piggy_bank_reference", &Record::AssociatedPiggyBankReference},
        Member<&Record::ExpirationDateString>,
        Field{"lifetime_piggy_bank_purchases", &Record::PurchaseCount},
        Member<&Record::ExpirationCount>,
    };
};

namespace Model {

bool PiggyBankPlayerData::HasExpired() const { return ExpirationDate < QzoSystemTime::Now(); }
TimeSpan PiggyBankPlayerData::TimeRemaining() const { return ExpirationDate - QzoSystemTime::Now(); }

// True as soon as one reason rules out starting a timer: the test is off, the bank stays forever,
// the limit of expirations is reached, or a date is already set. With an ExpiryLimit of 3, a bank
// that follows three expirations gets no timer.
bool PiggyBankPlayerData::TimerTriggered() const {
    return ABTests::IsInactive(ABTests::PIGGY_BANK_EXPIRE) || Bank->IsAvailableForeverOnceStarted() ||
           ExpirationCount >= Bank->ExpiryLimit || Expires();
}

namespace PiggyBankPlayerDataStore {
namespace {

struct PiggyBankBadge {
    bool silenced = false;
};

PiggyBankPlayerRawData& Record() {
    Load();
    return *PiggyBankPlayerRawData::Instance();
}

}

void Load(bool force) { PiggyBankPlayerRawData::Load(force); }
void Unload() { PiggyBankPlayerRawData::Unload(); }

// Also false when the record names a bank that PiggyBankStore does not have.
bool HasValidPlayerData() { return PiggyBankStore::Contains(Record().AssociatedPiggyBankReference); }

PiggyBankPlayerData GetLastRecordedPiggyBankPlayerData() {
    auto const& record = Record();
    DateTime const expires = record.ExpirationDateString.empty()
                                 ? DateTime::MaxValue()
                                 : ReadStoredDate("PiggyBankPlayerDataStore", record.ExpirationDateString);
    // A date that makes no sense must not take the points away.
    return {PiggyBankStore::Get(record.AssociatedPiggyBankReference),
            expires == DateTime() ? DateTime::MaxValue() : expires, record.ExpirationCount};
}

std::optional<PiggyBankPlayerData> Current() {
    return HasValidPlayerData() ? std::optional(GetLastRecordedPiggyBankPlayerData()) : std::nullopt;
}

// The data must have a bank, as its reference is read unchecked. PurchaseCount is left as it was.
void Write(PiggyBankPlayerData const& data) {
    auto& record = Record();
    record.AssociatedPiggyBankReference = data.Bank->Reference;
    // MaxValue is stored as an empty string, and reading turns that back into MaxValue.
    record.ExpirationDateString = data.Expires() ? TimeTools::StringFromDate(data.ExpirationDate) : "";
    record.ExpirationCount = data.ExpirationCount;
    record.Write();
    EventManager::Trigger(EventKeys::PiggyBankScheduleUpdated);
}

// Clears only the reference; the old date and expiration count stay in the record until the next
// Write replaces them.
void EndBank() {
    Record().AssociatedPiggyBankReference.clear();
    Record().Write();
    EventManager::Trigger(EventKeys::PiggyBankScheduleUpdated);
}

void RecordBreak() {
    // EndBank saves the record, so the new count and the cleared reference are written together.
    ++Record().PurchaseCount;
    EndBank();
}

int LifetimePiggyBankPurchaseCount() { return Record().PurchaseCount; }

bool CanShowNotification() { return !RunState<PiggyBankBadge>().silenced; }
void SilenceNotification() { RunState<PiggyBankBadge>().silenced = true; }

}

}
