// What stands in a section of the shop, below its header. Each kind answers the calls that concern it.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "shop/store/StoreSectionData.h"

#include <optional>

struct MiniStoreData;

class StoreSectionContentBase : public EventListeningBehaviour {
public:
    virtual void Initialize(StoreSectionData const& data) { currencyData = data; }
    StoreSectionData const& CurrencyData() const { return currencyData; }

    virtual void OnShow() {}
    // Whether there are any. None from a content that is not about offers.
    virtual std::optional<bool> UpdateOffers() { return std::nullopt; }
    virtual void DisableAdsBanner() {}

    // When the mini store opens.
    virtual void UpdateOptionalInfoMessage(std::optional<std::string> const&) {}
    virtual void PassLoggingContextToPurchases(std::shared_ptr<MiniStoreData const> const&) {}
    virtual void PassOutOfCurrencyMinistoreOptionalMessage(std::optional<std::string> const&) {}

private:
    StoreSectionData currencyData;
};
