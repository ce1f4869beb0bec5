// What travels with EventKeys::ShowExpertUnlockAnimation: the expert who is new, and what follows his arrival.
#pragma once
#include "core/Callback.h"

#include <memory>

namespace Model {
struct PlayerExpert;
}

struct ExpertUnlockAnimationData {
    std::shared_ptr<Model::PlayerExpert> Expert;
    Callback OnClose;
};
