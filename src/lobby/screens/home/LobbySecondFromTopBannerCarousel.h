// The small banners of the home panel: the medal meter, the season pass and an open room.
#pragma once
#include "lobby/screens/home/LobbyBannerCarousel.h"
#include "lobby/screens/home/LobbyBattlePassBanner.h"
#include "lobby/stages/records/LockedStage.h"

#include <deque>

namespace View {
class GiftBoxGrindBanner;
class LockedStageBanner;
}

class LobbySecondFromTopBannerCarousel : public LobbyBannerCarousel {
public:
    using GoToLockedStage = std::function<void(std::string const& reference)>;

    void Initialize(std::vector<LockedStageStore::Row> const& lockedStagesToShow, GoToLockedStage goTo);
    void UpdateBanners();
    // After the room's time limit or its track has changed.
    void ReloadLockedStageBanner();

private:
    friend struct Describe<LobbySecondFromTopBannerCarousel>;

    Ref<View::GiftBoxGrindBanner> giftBoxGrindBanner;
    Ref<View::BattlePassProgressBanner> battlePassBanner;
    Ref<View::LockedStageBanner> lockedStageBanner;

    // The first is on show; it leaves when its time is up.
    std::deque<LockedStageStore::Row> lockedStages;
    GoToLockedStage goToLockedStage;
    LobbyBattlePassBanner seasonPass;
    bool lockedStageShowingClaim = false;
    bool lockedStageTimeIsUp = false;
    bool giftboxGrindBannerShowingClaim = false;
};
