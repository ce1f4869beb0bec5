// A step that a feature adds to the results screen: a dialog, a change of rank, an offer.
#pragma once
#include "core/Callback.h"

class IResultsAction {
public:
    virtual ~IResultsAction() = default;
    // Higher ones play first.
    virtual int Priority() const = 0;
    // Calls back when the step is over, also when it shows nothing.
    virtual void Play(Callback onComplete) = 0;
};
