// Every scene can give an expert the whole screen.
#include "scenes/BaseController.h"

#include "lobby/experts/ExpertUnlockAnimationData.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/arrival/ExpertUpgradeView.h"
#include "ui/ScreenKit.h"

// Made when the scene first needs it.
static ExpertUpgradeView& ActivateExpertView(BaseModals& modals) {
    // The lookup starts at the object that new views are also placed under, so a later request
    // finds the view made by the first one, and Initialize runs once for each view made.
    auto* view = modals.Owner().GetBelow<ExpertUpgradeView>(true);
    if (!view) {
        view = Template::Get("experts/ExpertUpgradeView")->Instantiate(&modals.Owner()).Get<ExpertUpgradeView>();
        view->Initialize();
    }
    view->Owner().SetActive(true);
    return *view;
}

// Without an expert, OnClose runs at once, so a flow waiting for the view to close goes on.
void BaseController::ShowExpertUnlockView(ExpertUnlockAnimationData const& data) {
    // On a full disk he has been taken back before he could arrive.
    if (!data.Expert) return void(SafeInvoke(data.OnClose));
    ActivateExpertView(Modals()).PlayUnlockAnimation(data.Expert, data.OnClose);
}

void BaseController::ShowExpertUpgradeView(std::shared_ptr<Model::PlayerExpert> const& expert, Callback onClose) {
    ActivateExpertView(Modals()).PlayUpgradeAnimation(expert, std::move(onClose));
}

// A reference that the store doesn't know ends in onClose at once. Otherwise the view also gets
// the other experts of the stage where this one unlocks: from four experts, one of them legendary,
// three are passed on.
void BaseController::ShowLegendaryExpertUpgradeView(std::string const& expertReference, Callback onClose) {
    auto const expert = PlayerExpertStore::Get(expertReference);
    if (!expert) return void(SafeInvoke(onClose));
    auto stageExperts = PlayerExpertStore::GetExpertsForStage(expert->Expert()->UnlockStageReference);
    std::erase_if(stageExperts, [](auto const& other) { return other->Legendary; });
    ActivateExpertView(Modals()).PlayLegendaryExpertAnimation(expert, stageExperts, std::move(onClose));
}
