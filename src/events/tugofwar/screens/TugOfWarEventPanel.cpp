/*
 * Builds the page of one tug of war and keeps it current. Initialize fills the prize list, the
 * slider and the player table, shows the scores that are there, then listens for newer ones and
 * asks for them. New scores go through the table first, since the rank found there is handed on to
 * the prize rows. The tabs switch between two sections without loading anything.
 */
#include "events/tugofwar/screens/TugOfWarEventPanel.h"

#include "core/flow/keys/LeagueKeys.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/leagues/LeaderboardHelper.h"
#include "events/tugofwar/TugOfWar.h"
#include "events/tugofwar/screens/TugOfWarRewardEntry.h"
#include "events/tugofwar/screens/TugOfWarSlider.h"
#include "events/tugofwar/screens/TugOfWarUserList.h"
#include "lobby/screens/navigation/TabButton.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<TugOfWarEventPanel> {
    using Self = TugOfWarEventPanel;
    using Base = BasicEventPanel;
    static constexpr std::string_view name = "TugOfWarEventPanel";
    static constexpr FieldList fields{
        Member<&Self::slider>,          Member<&Self::userList>,      Member<&Self::rewardList>,
        Member<&Self::userSection>,     Member<&Self::rewardSection>, Member<&Self::userTabButton>,
        Member<&Self::rewardTabButton>,
    };
};
template struct Registered<TugOfWarEventPanel>;

void TugOfWarEventPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView&, JButton& infoButton, bool,
                                    Callback onIntroComplete) {
    auto const event = evnt->AsCollectionEvent();
    // Has to come before the lines below, which read the boards without a check.
    if (!event || !event->Row().TugOfWarBoards) throw InvalidOperation(evnt->Reference() + " is no tug of war.");
    // The rows have to exist before UpdateScores runs, for it hands them the player's rank.
    rewardList->AddItemsAndInit<TugOfWarRewardEntry>(
        event->Row().TugOfWarBoards->GetRewardTierData(TugOfWar::Team(*event)),
        [](TugOfWarRewardEntry& entry, auto const& tier, int) { entry.Initialize(tier); });
    slider->Initialize(event);
    userList->Initialize(event);
    UpdateScores();
    SelectTab(Tabs::Users);
    userTabButton->SetAction([this] { SelectTab(Tabs::Users); });
    rewardTabButton->SetAction([this] { SelectTab(Tabs::Rewards); });
    // Listening starts before the request below, so that its answer cannot be missed.
    Listen(EventKeys::LeaderboardsUpdated, [this] { UpdateScores(); });
    // The table of the two teams does not change the player's rank, so the prize rows are left
    // alone.
    Listen(EventKeys::TugOfWarVsBoardUpdate, [this] { userList->UpdateScores(); });
    // The lobby's own fetch may have been too early for the event, or long ago.
    LeaderboardHelper::UpdateLeaderboardScores();
    SetupInfo(infoButton, evnt);
    SafeInvoke(onIntroComplete);
}

void TugOfWarEventPanel::SelectTab(Tabs tab) {
    // Both tabs are set in one call, so one section shows and the other hides, whichever was open
    // before.
    userTabButton->SetSelected(tab == Tabs::Users);
    userSection->SetActive(tab == Tabs::Users);
    rewardTabButton->SetSelected(tab == Tabs::Rewards);
    rewardSection->SetActive(tab == Tabs::Rewards);
}

void TugOfWarEventPanel::UpdateScores() {
    userList->UpdateScores();
    // The rank is read after the table has taken in the scores; the other way round, the prize
    // rows would get the old rank.
    UpdateRewardTierInfo(userList->SelfRank());
}

void TugOfWarEventPanel::UpdateRewardTierInfo(int rank) {
    rewardList->ForEach<TugOfWarRewardEntry>([rank](auto& entry) { entry.UpdateCurrentUserTier(rank); });
}
