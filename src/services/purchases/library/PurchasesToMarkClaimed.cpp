/*
 * Keeps the ids of granted purchases whose claim the service has not acknowledged, in memory and
 * in a file that outlives the run. Each change rewrites the file as a JSON list, and loading
 * merges it into the list in memory without duplicates.
 */
#include "services/purchases/library/PurchasesToMarkClaimed.h"

#include "core/collections/JsonPayload.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Log.h"
#include "engine/services/SafeFile.h"

namespace Com::Tarv::Iap {

static std::filesystem::path ClaimQueueFile() { return DataFolder::Place("purchase_ids_to_claim.bin"); }

// Trouble with the file costs nothing: the game knows what it has granted, and only claims a repeated delivery.
void PurchasesToMarkClaimed::LoadPurchasesFromDisk() try {
    // No file reads as an empty list, the usual case when nothing is owed.
    auto const text = SafeFile::Read(ClaimQueueFile()).value_or("[]");
    for (auto const& id : JsonSerializable::DeserializeFrom<std::vector<std::string>>(text))
        if (!QueueContainsPurchaseId(id)) purchasesToClaim.push_back(id);
} catch (std::exception const& error) {
    ::Log::Warning(std::string("The purchases to claim can't be read: ") + error.what());
}

// An empty list removes the file, and removing one that doesn't exist is no error.
void PurchasesToMarkClaimed::SaveToDisk() const try {
    if (purchasesToClaim.empty())
        std::filesystem::remove(ClaimQueueFile());
    else
        SafeFile::Write(ClaimQueueFile(), JsonSerializable::Serialize(purchasesToClaim));
} catch (std::exception const& error) {
    ::Log::Warning(std::string("The purchases to claim can't be saved: ") + error.what());
}

void PurchasesToMarkClaimed::AddToQueue(std::string const& purchaseId) {
    // An id sent again keeps its single place, but the file is still written, which makes up for
    // an earlier save that failed.
    if (!QueueContainsPurchaseId(purchaseId)) purchasesToClaim.push_back(purchaseId);
    SaveToDisk();
}

void PurchasesToMarkClaimed::RemoveFromQueue(std::string const& purchaseId) {
    std::erase(purchasesToClaim, purchaseId);
    SaveToDisk();
}

bool PurchasesToMarkClaimed::QueueContainsPurchaseId(std::string const& purchaseId) const {
    return std::ranges::find(purchasesToClaim, purchaseId) != purchasesToClaim.end();
}

}
