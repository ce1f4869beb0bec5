// Encrypted events on their way to the licensor. They stay on this device until he has confirmed them, the newest ones
// if there are very many.
#pragma once
#include <set>
#include <string>
#include <vector>

namespace Krev {

class EventStore {
public:
    // Reads what earlier starts left behind in the preferences. The name is that of its requests in the log.
    EventStore(std::string key, std::string name);

    // Nothing is sent before it is known where to.
    void SetEndpoint(std::string address) { endpoint = std::move(address); }
    void Add(std::string const& envelope);
    void Remove(std::string const& envelope);
    void Clear();
    // What is under way is not sent a second time.
    void TransmitAll();

    std::vector<std::string> const& Events() const { return events; }

private:
    void Transmit(std::string const& envelope);
    void SaveToPrefs() const;

    std::string prefsKey;
    std::string requests;
    std::string endpoint;
    std::vector<std::string> events;
    std::set<std::string> underWay;
};

}
