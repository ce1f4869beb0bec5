// The page of the rankings: one board at a time behind a row of tabs. It shows what the refreshes of the lobby have
// brought, and asks the services nothing itself.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/frame/Waiting.h"
#include "events/leagues/LeaderboardEntryData.h"
#include "lobby/screens/home/HomeSubView.h"

class Image;
class JButton;
class LayoutElement;
class LeaderboardEntry;
class ScrollList;
class Text;
struct SpriteName;
namespace LeaderboardService {
struct Entity;
struct LeaderboardScores;
}
namespace Model {
struct Leaderboard;
}

namespace View {

class LeaderboardWinnersSection;
class SimpleClock;
class TabButton;

// The cup of the player's league, and when its season ends.
class LeaderboardLeaguesSection : public Component {
public:
    void Initialize();
    void Refresh(LeaguesHelper::Tier const& leagueTier, DateTime seasonEndTime);

private:
    friend struct Describe<LeaderboardLeaguesSection>;

    Ref<Image> tierIcon;
    Ref<Text> tierNameText;
    Ref<SimpleClock> seasonTimeRemainingClock;
    Ref<JButton> seeAllTiersButton;
    std::shared_ptr<AssetTable<SpriteName> const> leagueTierIcons;

    LeaguesHelper::Tier currentTier;
};

// One tab. A league takes the place of the boards that it replaces.
struct LeaderboardTab {
    std::string Reference; // of its Model::Leaderboard
    LeaderboardType Type = LeaderboardType::Default;
    Ref<TabButton> Button;

    bool Enabled() const;
};

class LeaderboardView : public HomeSubView {
public:
    // Rows beyond the visible ones whose pictures are fetched, and for how long a board may be late.
    static constexpr int AVATAR_LOADING_LEAD = 5;
    static constexpr int DISPLAY_LOADING_MESSAGE_SECONDS = 5;

    void Initialize(Callback onBackButton);
    // Runs once, when the page has left the screen for good.
    void SetOnClosed(Callback action) { onClosed = std::move(action); }
    Callback TakeOnClosed() { return std::exchange(onClosed, {}); }
    // Draws the board that is chosen.
    void Refresh();

    void OnShown() override;
    void OnClosed() override { SafeInvoke(TakeOnClosed()); }
    void Update() override;

private:
    friend struct Describe<LeaderboardView>;
    LeaderboardTab const& CurrentLeaderboard() const { return leaderboards[currentLeaderboardIndex]; }
    bool IsLeague() const { return CurrentLeaderboard().Type == LeaderboardType::League; }
    void ChooseLeaderboard(std::size_t index);
    LeaderboardService::LeaderboardScores* CurrentScores() const;
    std::vector<LeaderboardService::Entity> const&
    EntitiesOf(LeaderboardService::LeaderboardScores const& scores) const;
    bool LeaderboardAvailable() const;

    void RefreshButtons();
    void AskForMissing();
    void ShowApplicableLeaguesLockedSection();
    void UpdateLoadingOrNotAvailableMessage();
    void PopulateForLeaguesLeaderboard();
    void PopulateForRegularLeaderboard();
    void Populate(std::vector<LeaderboardEntryData> entries, std::optional<LeaderboardEntryData> separateSelfEntity);
    void PopulateMiniInfoSection(Model::Leaderboard const* leaderboard);
    TimeSpan TimeRemaining() const;

    void DrawRows(int mostRows);
    void OnVisibilityChanged(float firstVisible, float lastVisible);
    void AnchorUserEntry(bool anchored, bool top);

    Ref<JButton> backButton;
    Ref<JButton> leaguesInfoButton;
    Ref<JButton> inviteButton;
    Ref<ScrollList> scrollList;
    Ref<LeaderboardEntry> userEntry; // stays at the edge while the player's own row is out of view
    Ref<SceneObject> userEntryTopAnchorBackground;
    Ref<SceneObject> userEntryBottomAnchorBackground;
    Ref<SceneObject> loadingMessage;
    Ref<SceneObject> noLeaderboardMessage;
    Ref<SceneObject> miniInfoSection;
    Ref<SimpleClock> timer;
    Ref<Text> timerLabelText;
    Ref<Text> titleText;
    Ref<SceneObject> leaguesLockedSection;
    Ref<Text> leaguesLockedSectionText;
    Ref<SceneObject> leaguesComingSoonSection;
    Ref<SimpleClock> leaguesComingSoonTimer;
    Ref<LayoutElement> infoSection;
    float infoSectionShortHeight = 0;
    float infoSectionTallHeight = 0;
    std::vector<LeaderboardTab> leaderboards;
    Ref<LeaderboardWinnersSection> winners;
    Ref<LeaderboardLeaguesSection> leaguesInfo;

    Callback onClosed;
    std::size_t currentLeaderboardIndex = 0;
    bool startAtTop = true;
    DateTime currentExpiration;
    DateTime waitingSince;

    // The rows: what they should show, and what they show already.
    std::vector<LeaderboardEntryData> listed;
    std::vector<std::optional<LeaderboardEntryData>> drawn;
    bool allDrawn = true;
    bool userNotOnList = false;
    bool userInWinners = false;
    bool userIsOnlyEntry = false;
    int userIndex = -1;
    int lastAvatarLoaded = 0;
};

}
