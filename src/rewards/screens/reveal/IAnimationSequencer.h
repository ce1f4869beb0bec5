// Puts what is to be shown of a grant into a queue, which the caller starts.
#pragma once
#include "core/flow/ActionQueue.h"

class IAnimationSequencer {
public:
    virtual ~IAnimationSequencer() = default;

    virtual ActionQueue SequenceAnimation() = 0;
};
