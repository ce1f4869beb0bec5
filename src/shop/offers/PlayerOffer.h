// What the player has had of one offer group: which offer came last, until when it runs, and how often the group came
// up. It is a copy. What changes it asks the store for the record as it stands, so that an old copy never brings back
// an offer that has ended.
#pragma once
#include "core/time/DateTime.h"
#include "shop/records/OfferGroup.h"

namespace Model {

struct PlayerOffer {
    std::string OfferReference;
    DateTime ExpiresAt;
    int TimesActivated = 0;
    std::string Trigger; // "enter_lobby"
    bool HasBeenSeen = false;

    PlayerOffer() = default;
    PlayerOffer(std::string offerReference, Model::OfferGroup::Trigger trigger, DateTime expiresAt) {
        ActivateForOffer(std::move(offerReference), trigger, expiresAt);
    }
    // Starts it for that offer. It is for the caller to store it.
    void ActivateForOffer(std::string offerReference, Model::OfferGroup::Trigger trigger, DateTime expiresAt);

    // None once they have left the reference data.
    std::shared_ptr<Model::Offer const> Offer() const;
    std::shared_ptr<Model::OfferGroup const> OfferGroup() const;

    bool Active() const;
    bool Expired() const { return !Active(); }
    TimeSpan TimeRemaining() const;
    bool WithinActivationLimit() const;
    bool PastCoolDown() const;
    bool IsTrigger(Model::OfferGroup::Trigger trigger) const;
    // A tile of a set puzzle: it shows there and nowhere else.
    bool IsSetLtoOffer() const;

    // These two write to the store.
    void End() const;
    void MarkAsSeen() const;
};

}
