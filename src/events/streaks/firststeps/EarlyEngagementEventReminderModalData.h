// What the reminder of the player's first event shows: how far the next prize is.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "core/time/DateTime.h"
#include "rewards/records/ItemAmountWithData.h"

struct EarlyEngagementEventReminderModalData {
    int CurrentProgress = 0;
    int ProgressNeeded = 0;
    std::optional<Model::ItemAmountWithData> Reward;
    DateTime EndTime;
    Callback GoButtonAction;
    Callback OnComplete; // does not run when the player goes to the stages
};

namespace EventKeys {
inline constexpr EventKey<EarlyEngagementEventReminderModalData> ShowEarlyEngagementEventReminderModal{
    "ShowEarlyEngagementEventReminderModal"};
}
