/*
 * Keeps payments in memory and in one JSON file that all players of the device share. The
 * constructor reads the file, Find and Payments pick out the owner's entries, and Put writes the
 * whole list back. So the entries of other players are carried along, or the next write would lose
 * them.
 */
#include "services/purchases/billing/PaymentLedger.h"

#include "core/collections/JsonPayload.h"
#include "core/collections/ListExtensions.h"
#include "engine/services/DataFolder.h"
#include "engine/services/SafeFile.h"

template <> struct Describe<Com::Tarv::Iap::Payment> {
    using Payment = Com::Tarv::Iap::Payment;
    static constexpr FieldList fields{
        Member<&Payment::Player>,   Member<&Payment::Product>,   Member<&Payment::Transaction>,
        Member<&Payment::Price>,    Member<&Payment::Currency>,  Member<&Payment::Deferred>,
        Member<&Payment::Reported>, Member<&Payment::Confirmed>,
    };
};

namespace Com::Tarv::Iap {

static std::filesystem::path LedgerFile() { return DataFolder::Place("store_payments.json"); }

// Without a file the ledger starts empty.
PaymentLedger::PaymentLedger(std::string owner)
    : player(std::move(owner))
    , ofAllPlayers(
          JsonSerializable::DeserializeFrom<std::vector<Payment>>(SafeFile::Read(LedgerFile()).value_or("[]"))) {}

// Returns copies, so a caller may call Put while looping over them.
std::vector<Payment> PaymentLedger::Payments() const {
    return ListExtensions::Filter(ofAllPlayers, [&](Payment const& payment) { return payment.Player == player; });
}

Payment const* PaymentLedger::Find(std::string const& product) const {
    for (Payment const& payment : ofAllPlayers)
        if (payment.Player == player && payment.Product == product) return &payment;
    // A found pointer leads into ofAllPlayers and holds only until the next Put, which replaces
    // the list.
    return nullptr;
}

void PaymentLedger::Put(Payment payment) {
    payment.Player = player;
    // The change is made on a copy and written first; if the write throws, the list in memory
    // still matches the file.
    auto changed = ofAllPlayers;
    std::erase_if(changed, [&](Payment const& old) { return old.Player == player && old.Product == payment.Product; });
    // A payment that is confirmed but not yet reported stays, and so does the reverse; once both
    // are true it is left out.
    if (!payment.Confirmed || !payment.Reported) changed.push_back(std::move(payment));
    SafeFile::Write(LedgerFile(), JsonSerializable::Serialize(changed));
    ofAllPlayers = std::move(changed);
}

}
