// What every scene does with rewards: the views that show them, and what follows.
#include "scenes/BaseController.h"

#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "ui/ScreenKit.h"

// Not yet: app. The bodies below follow as the views of the other features land.
void BaseController::ListenForRewards() {
    Listen(EventKeys::LevelUp, [this](int level) { OnLevelUp(level); });
}
void BaseController::ShowBoxOpenView(BoxOpenViewData const&) {}
void BaseController::ShowObtainRewardsView(View::ObtainRewardsViewData const&) {}
void BaseController::ShowStampCardProgressionView(View::StampCardProgressionViewData const&) {}
void BaseController::ShowPostRewardAnimations(ShowPostRewardAnimationsData const&) {}
void BaseController::ShowRatingPromptModal(RatingTrigger const&, Callback onClose) { SafeInvoke(onClose); }
void BaseController::OnLevelUp(int) {}
void BaseController::InitializePlayerItemProducerLifecycle() {}
void BaseController::ListenToGiftBoxCells() {}
