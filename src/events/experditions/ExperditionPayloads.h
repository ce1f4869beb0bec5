// What travels on the bus for experditions.
#pragma once
#include "core/flow/EventKey.h"
#include "events/experditions/ExperditionLogicInstance.h"

struct ExperditionChooseExpertModalData {
    std::shared_ptr<ExperditionLogicInstance> Logic;
    ExperditionMissionViewData Mission;
    Callback OnHelpButtonPressed;
    std::function<void(std::vector<ExpertStore::Row> const&)> OnExpertsSelected; // none, when the player closes it
};

struct ExperditionMissionInfoModalData {
    std::shared_ptr<ExperditionLogicInstance> Logic;
    ExperditionMissionViewData Mission;
    Callback OnHelpButtonPressed;
    std::function<void(int cost)> OnSpeedUpButtonPressed; // once the dialog is gone
};

namespace EventKeys {
inline constexpr EventKey<ExperditionChooseExpertModalData> ShowExperditionChooseExpertModal{
    "ShowExperditionChooseExpertModal"};
inline constexpr EventKey<ExperditionMissionInfoModalData> ShowExperditionMissionInfoModal{
    "ShowExperditionMissionInfoModal"};
}
