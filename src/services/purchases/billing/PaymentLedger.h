// The simulated store's book of one player's payments, in a file of this device. A payment stays in it until the game
// has confirmed it and the purchase service has heard of it.
#pragma once
#include <string>
#include <vector>

namespace Com::Tarv::Iap {

struct Payment {
    std::string Player;
    std::string Product;
    std::string Transaction;
    double Price = 0;
    std::string Currency;
    bool Deferred = false;
    bool Reported = false;
    bool Confirmed = false;

    bool IsOpen() const { return !Deferred && !Confirmed; }
};

class PaymentLedger {
public:
    explicit PaymentLedger(std::string player);

    std::vector<Payment> Payments() const;
    // A product has one at most.
    Payment const* Find(std::string const& product) const;
    // Adds or replaces the product's payment. It is on disk when this returns, or nothing has changed and this throws.
    void Put(Payment payment);

private:
    std::string player;
    std::vector<Payment> ofAllPlayers;
};

}
