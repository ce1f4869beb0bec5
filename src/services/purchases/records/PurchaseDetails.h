// What the analytics hear of a purchase for real money.
#pragma once
#include <optional>
#include <string>

namespace Services::Iap {

struct PurchaseDetails {
    std::string TarvTransactionId; // the id that the game gave the purchase
    std::string ProductName;       // its number in the store
    std::string ProductId;
    std::optional<std::string> LoggingName;
    std::optional<std::string> LoggingLocation;
    double USAPrice = 0;
    std::string LocalCurrency;
    double LocalPrice = 0;
    std::string ProviderTransactionId;
    bool ValidOnClient = true; // false when the store on the device reported a failure
    std::string PurchaseReference;
    int SegmentId = -1;
};

}
using Services::Iap::PurchaseDetails;
