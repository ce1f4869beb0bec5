// What the question screen hands to the dialog of the second chance, and the decision that comes back.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "match/records/PowerUp.h"

namespace Model {
class PowerUpTracker;
}

struct LifelineUseData {
    // Redirect: the player lacks the gems, and the dialog stays.
    enum class UseStatuses { Success, Redirect };
    static constexpr char const* USE_TYPE_PURCHASE = "purchase";
    static constexpr char const* USE_TYPE_INVENTORY = "inventory";

    std::shared_ptr<Model::PowerUp const> Powerup;
    UseStatuses UseStatus = UseStatuses::Success;
    std::string UseType;
    bool Free = false;
};

struct TryAgainLifelineModalData {
    enum class TriggerTypes { Incorrect, Timeout };

    int QuestionIndex = 0;
    bool ExtraLifeEnabled = false;
    bool JumpQuestionEnabled = false;
    Model::PowerUpTracker const* PowerUpTracker = nullptr; // the match's, which outlives the dialog
    bool Free = false;
    TriggerTypes TriggerType = TriggerTypes::Incorrect;
    Callback CancelCallback;
    std::function<void(LifelineUseData const&)> OnUseCallback;
};

namespace EventKeys {
inline constexpr EventKey<TryAgainLifelineModalData> ShowTryAgainLifelineModal{"ShowTryAgainLifelineModal"};
}
