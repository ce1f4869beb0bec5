/*
 * Feeds three small banners to the shared carousel and keeps a queue of open rooms, of which the
 * first is on show. Initialize fills the queue and loads the room banner; UpdateBanners then
 * notices changes and reorders the carousel. When a room's time runs out, its banner only raises a
 * flag, and the next UpdateBanners moves the queue on.
 */
#include "lobby/screens/home/LobbySecondFromTopBannerCarousel.h"

#include "events/giftboxes/GiftBoxGrind.h"
#include "events/giftboxes/screens/banners/GiftBoxGrindBanner.h"
#include "lobby/LobbyUIConfigurationReader.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/rooms/screens/LockedStageBanner.h"
#include "ui/ScreenKit.h"
#include "ui/lists/GenericCarousel.h"

template <> struct Describe<LobbySecondFromTopBannerCarousel> {
    using Self = LobbySecondFromTopBannerCarousel;
    using Base = LobbyBannerCarousel;
    static constexpr std::string_view name = "LobbySecondFromTopBannerCarousel";
    static constexpr FieldList fields{Member<&Self::giftBoxGrindBanner>, Member<&Self::battlePassBanner>,
                                      Member<&Self::lockedStageBanner>};
};
template struct Registered<LobbySecondFromTopBannerCarousel>;

void LobbySecondFromTopBannerCarousel::Initialize(std::vector<LockedStageStore::Row> const& lockedStagesToShow,
                                                  GoToLockedStage goTo) {
    lockedStages.assign(lockedStagesToShow.begin(), lockedStagesToShow.end());
    goToLockedStage = std::move(goTo);
    giftBoxGrindBanner->Initialize(true, true);
    ReloadLockedStageBanner();
    UpdateBanners();
}

void LobbySecondFromTopBannerCarousel::UpdateBanners() {
    bool const completed = Model::GiftBoxGrind::IsCompleted();
    // The exchange stores the new value and returns the old one, so the display is updated only
    // when completion flips, in either direction.
    if (std::exchange(giftboxGrindBannerShowingClaim, completed) != completed) giftBoxGrindBanner->UpdateDisplay();
    // The exchange also clears the flag, so one expiry removes one room. The next room is then
    // loaded in its place.
    if (std::exchange(lockedStageTimeIsUp, false) && !lockedStages.empty()) {
        lockedStages.pop_front();
        ReloadLockedStageBanner();
    }
    bool const inMiddle = LobbyUIConfigurationReader::BattlePassBannerPosition() ==
                          LobbyUIConfigurationReader::BattlePassBannerPositions::MiddleCenter;
    // In another position the pass gets a default status, neither qualifying nor claimable, which
    // keeps its banner out of this carousel. The false means that it doesn't announce a coming
    // season here.
    auto const pass = inMiddle ? seasonPass.Update(*battlePassBanner, false) : LobbyBattlePassBanner::Status();
    UpdateCarouselOrder({{"gift_box_grind", giftBoxGrindBanner->Owner(), true, completed},
                         {"battle_pass", battlePassBanner->Owner(), pass.Qualifies, pass.Claimable},
                         {"locked_stage", lockedStageBanner->Owner(), !lockedStages.empty(), lockedStageShowingClaim}});
}

void LobbySecondFromTopBannerCarousel::ReloadLockedStageBanner() {
    auto const& store = Model::PlayerLockedStageStore::Instance();
    // Rooms that are no longer unlocked leave the queue wherever they stand in it, so the front
    // one is open when it is read below.
    std::erase_if(lockedStages, [&](auto const& room) { return !store.GetPlayerLockedStage(*room).IsUnlocked(); });
    lockedStageTimeIsUp = false;
    if (lockedStages.empty()) return;
    auto const room = store.GetPlayerLockedStage(*lockedStages.front());
    lockedStageShowingClaim = room.RewardTrack.HasUnclaimedReward();
    // The time callback only sets the flag, which leaves the queue alone while the banner is
    // running its own callback. The other callback copies the reference, as room is a local.
    lockedStageBanner->Show(
        room, [this] { lockedStageTimeIsUp = true; },
        [this, reference = room.LockedStage->Reference] { goToLockedStage(reference); });
}
