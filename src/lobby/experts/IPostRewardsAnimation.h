// Something to show once rewards have been revealed, such as the legendary expert whom they have brought along.
#pragma once
#include "core/Callback.h"

class IPostRewardsAnimation {
public:
    virtual ~IPostRewardsAnimation() = default;
    virtual bool EligibleToShow() const = 0;
    virtual void Show(Callback onComplete) = 0;
};
