// Keeps dialogs of certain classes out of sight while something else has the screen, such as a box that opens. Each
// reason has its own list; a class shows again once no reason names it.
#pragma once
#include <string>
#include <typeinfo>
#include <vector>

// Dialog classes by their names without a namespace. A name also stands for the classes derived from it.
using ModalTypes = std::vector<std::string>;
std::string ModalTypeName(std::type_info const& type);

namespace ModalHider {

inline ModalTypes const MODALS_TO_HIDE_DURING_BOX_OPEN_VIEW_FLOW{
    "PurchaseConfirmationModal", "DailyCalendarModal",           "ItemClaimModal",      "DiceRollModal",
    "MiniChallengeResultsModal", "TargetBlasterRankChangeModal", "TugOfWarRewardsModal"};
inline ModalTypes const& MODALS_TO_HIDE_DURING_EXPERT_UPGRADE_VIEW = MODALS_TO_HIDE_DURING_BOX_OPEN_VIEW_FLOW;

void RegisterModalsToHide(std::string const& reason, ModalTypes const& types);
void Unregister(std::string const& reason, ModalTypes const& types);
// Those of all reasons.
ModalTypes HiddenNow();
// At a change of scene: a view that was cut short never takes its reason back.
void ForgetAllReasons();

}
