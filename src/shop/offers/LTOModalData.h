// Opens the dialog of limited-time offers, from any screen:
//
//     EventManager::Trigger(EventKeys::ShowLTOModal, {OfferManager::CurrentlyActiveOffers(), "storeBanner"});
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "shop/offers/PlayerOffer.h"

struct LTOModalData {
    std::vector<Model::PlayerOffer> PlayerOffers;
    std::string ActivationSource; // for the reports
    std::string OfferToFocus{};   // its reference; the first one if it is not among them
    bool SuppressPostAnimations = false;
    // When all is over, also what a purchase brings to see.
    Callback OnClose{};
};

namespace EventKeys {
inline constexpr EventKey<LTOModalData> ShowLTOModal{"ShowLTOModal"};
}
