// A tutorial that never began, for tests of what asks for it.
#pragma once
#include "lobby/tutorial/FTUEStateAccessor.h"

class FTUEStateAccessorStub final : public IFTUEStateAccessor {
public:
    bool IsAnyFTUEActive() const override { return false; }
    bool IsSpecificFTUEActive(std::string const&) const override { return false; }
    bool IsComplete(std::string const&) const override { return false; }
};
