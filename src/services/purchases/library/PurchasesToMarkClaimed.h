// Purchases that were granted, and whose claim the service has not acknowledged yet. The next start claims them again
// instead of delivering them. Their file exists for as long as there are any.
#pragma once
#include <string>
#include <vector>

namespace Com::Tarv::Iap {

class PurchasesToMarkClaimed {
public:
    void LoadPurchasesFromDisk();

    void AddToQueue(std::string const& purchaseId);
    void RemoveFromQueue(std::string const& purchaseId);
    bool QueueContainsPurchaseId(std::string const& purchaseId) const;

private:
    void SaveToDisk() const;

    std::vector<std::string> purchasesToClaim;
};

}
