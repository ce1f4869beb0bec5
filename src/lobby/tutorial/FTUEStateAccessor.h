// Where the tutorial stands, for rules that are tested without one.
#pragma once
#include "lobby/tutorial/FTUEManager.h"

// Offers questions only, so a rule that holds one can't move the tutorial through it.
class IFTUEStateAccessor {
public:
    virtual ~IFTUEStateAccessor() = default;
    virtual bool IsAnyFTUEActive() const = 0;
    virtual bool IsSpecificFTUEActive(std::string const& ftueReference) const = 0;
    virtual bool IsComplete(std::string const& ftueReference) const = 0;
};

// Keeps no state: each answer comes from FTUEManager at the moment of the call.
class FTUEStateAccessor final : public IFTUEStateAccessor {
public:
    bool IsAnyFTUEActive() const override { return FTUEManager::IsActive(); }
    // Also true for the first step of a chain while a later one is active.
    bool IsSpecificFTUEActive(std::string const& ftueReference) const override {
        return FTUEManager::IsActive(ftueReference);
    }
    bool IsComplete(std::string const& ftueReference) const override { return FTUEManager::IsComplete(ftueReference); }
};
