// One of the screens of the game scene, which shows one at a time: matchmaking, a choice of subject, the ladder, the
// question, the mini store.
#pragma once
#include <any>
#include <string>

class ISubViewController {
public:
    virtual ~ISubViewController() = default;

    // Only the mini store is given something: a std::shared_ptr<MiniStoreData>.
    virtual void Show(std::any const& data) = 0;
    virtual void Hide() = 0;
    virtual std::string GetLoggingName() const = 0;
};
