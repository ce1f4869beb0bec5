// Stands in for the licensor, who hears who plays the game, and for the vendor who keeps his players' consents. It
// keeps the newest events, decrypted, and the newest consents in memory. A game without his key tells it nothing.
#pragma once
#include "engine/values/Json.h"

#include <deque>
#include <mutex>

namespace httplib {
class Server;
}

class LicensorService {
public:
    struct Consent {
        std::string Person; // as the headers name him
        Json Body;
    };

    void Serve(httplib::Server& server);

    // With "path", the end of the address that an event came to. The oldest first.
    std::vector<Json> Events() const;
    std::vector<Consent> Consents() const;
    // What the game is told when it asks for newer texts of the consent dialog.
    void SetConsentTexts(std::string texts);

private:
    // The status of the answer.
    int Accept(std::string const& path, std::string const& envelope);

    mutable std::mutex mutex;
    std::deque<Json> events;
    std::deque<Consent> consents;
    std::string consentTexts;
};
