/*
 * Draws one ranking board at a time and keeps its rows, podium, clocks and the player's own row in
 * step with the cached league or score data. Opening the page or choosing a tab asks for data that
 * is missing and then calls Refresh, which settles the visible sections and turns to the league
 * path or the regular one. Both paths set the user flags before they call Populate, which replaces
 * the listed rows and draws the first changed ones; Update draws the others over the next frames.
 * Scrolling reads the same flags to place the player's own row, and fetches avatars ahead of the
 * view.
 */
#include "events/leagues/screens/LeaderboardView.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/flow/keys/LeagueKeys.h"
#include "core/time/DeviceClock.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "engine/layout/LayoutElement.h"
#include "events/leagues/LeaderboardHelper.h"
#include "events/leagues/LeaguePayloads.h"
#include "events/leagues/LeagueSeason.h"
#include "events/leagues/LeagueStandings.h"
#include "events/leagues/screens/LeaderboardEntry.h"
#include "events/leagues/screens/LeaderboardWinner.h"
#include "lobby/screens/navigation/TabButton.h"
#include "lobby/support/NativeSharingManager.h"
#include "player/User.h"
#include "scenes/accounts/FacebookSignInModal.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/authentication/QzoAuthService.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/lists/ScrollList.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::LeaderboardLeaguesSection> {
    using Self = View::LeaderboardLeaguesSection;
    static constexpr std::string_view name = "LeaderboardLeaguesSection";
    static constexpr FieldList fields{
        Member<&Self::tierIcon>,          Member<&Self::tierNameText>,    Member<&Self::seasonTimeRemainingClock>,
        Member<&Self::seeAllTiersButton>, Member<&Self::leagueTierIcons>,
    };
};
template struct Registered<View::LeaderboardLeaguesSection>;

// Reference is described under the name "board". This stands before the description of
// LeaderboardView, whose leaderboards field is a list of these tabs.
template <> struct Describe<View::LeaderboardTab> {
    static constexpr FieldList fields{Field{"board", &View::LeaderboardTab::Reference},
                                      Member<&View::LeaderboardTab::Type>, Member<&View::LeaderboardTab::Button>};
};

template <> struct Describe<View::LeaderboardView> {
    using Self = View::LeaderboardView;
    static constexpr std::string_view name = "LeaderboardView";
    static constexpr FieldList fields{
        Member<&Self::backButton>,
        Member<&Self::leaguesInfoButton>,
        Member<&Self::inviteButton>,
        Member<&Self::scrollList>,
        Member<&Self::userEntry>,
        Member<&Self::userEntryTopAnchorBackground>,
        Member<&Self::userEntryBottomAnchorBackground>,
        Member<&Self::loadingMessage>,
        Member<&Self::noLeaderboardMessage>,
        Member<&Self::miniInfoSection>,
        Member<&Self::timer>,
        Member<&Self::timerLabelText>,
        Member<&Self::titleText>,
        Member<&Self::leaguesLockedSection>,
        Member<&Self::leaguesLockedSectionText>,
        Member<&Self::leaguesComingSoonSection>,
        Member<&Self::leaguesComingSoonTimer>,
        Member<&Self::infoSection>,
        Member<&Self::infoSectionShortHeight>,
        Member<&Self::infoSectionTallHeight>,
        Member<&Self::leaderboards>,
        Member<&Self::winners>,
        Member<&Self::leaguesInfo>,
    };
};
template struct Registered<View::LeaderboardView>;

namespace View {

// What a first look shows; the rows below follow, a few in each frame.
static constexpr int ROWS_IN_VIEW = 9;
static constexpr int ROWS_A_FRAME = 2;

// -1 when he isn't listed.
static int PlaceOfPlayer(std::vector<LeaderboardEntryData> const& rows) {
    // The result is an index into the rows given, not a rank: lines between zones count too, and
    // so do rows that the caller has already cut away.
    auto const own = std::ranges::find_if(rows, &LeaderboardEntryData::IsSelf);
    return own == rows.end() ? -1 : static_cast<int>(own - rows.begin());
}

void LeaderboardLeaguesSection::Initialize() {
    // The tier is read when the button is pressed, so it is the one from the latest Refresh;
    // before the first Refresh the index is 0.
    seeAllTiersButton->SetAction([this] {
        EventManager::Trigger(EventKeys::ShowLeaguesAllTiersModal,
                              LeaguesAllTiersModalData(currentTier ? currentTier->Index : 0, -1, {}));
    });
}

void LeaderboardLeaguesSection::Refresh(LeaguesHelper::Tier const& leagueTier, DateTime seasonEndTime) {
    currentTier = leagueTier;
    tierIcon->SetSprite(leagueTierIcons->Get(leagueTier->IconReference));
    tierNameText->SetText(leagueTier->Name());
    // The clock holds its own copy of the end time, so a new season needs another Refresh.
    seasonTimeRemainingClock->Initialize([seasonEndTime] { return TimeTools::TimeUntil(seasonEndTime); });
    seasonTimeRemainingClock->StartTicking();
}

// The tabs.

bool LeaderboardTab::Enabled() const {
    if (Type == LeaderboardType::Friends) return AuthProvidersHolder::Facebook().Available();
    // The League and ReplacedByLeague types exclude each other: an eligible player gets every tab
    // but the replaced ones, another player every tab but the league. Friends boards are settled
    // above and depend on Facebook alone.
    return LeaguesHelper::EligibleForLeaguesNotConsideringLevel() ? Type != LeaderboardType::ReplacedByLeague
                                                                  : Type != LeaderboardType::League;
}

void LeaderboardView::Initialize(Callback onBackButton) {
    backButton->SetAction(std::move(onBackButton));
    leaguesInfoButton->SetAction(EventManager::Action(EventKeys::ShowLeaguesInfoModal));
    inviteButton->SetAction([] {
        QuizoraLogger::UIEvent("leaderboard_invite_friend_button_click");
        NativeSharingManager::Share("friend_leaderboard", QuizoraLogger::LogNativeShareResult);
    });
    leaguesInfo->Initialize();
    for (std::size_t i = 0; i < leaderboards.size(); ++i)
        leaderboards[i].Button->SetAction([this, i] { ChooseLeaderboard(i); });
    // An enabled league tab is the first choice; otherwise the index stays at 0. Only the index is
    // set here, as drawing and asking wait for OnShown.
    auto const league = std::ranges::find(leaderboards, LeaderboardType::League, &LeaderboardTab::Type);
    if (league != leaderboards.end() && league->Enabled())
        currentLeaderboardIndex = static_cast<std::size_t>(league - leaderboards.begin());
    scrollList->OnVisibilityUpdated().Add(*this, [this](float first, float last) { OnVisibilityChanged(first, last); });
    for (auto const key : {EventKeys::LeaderboardsUpdated, EventKeys::LeaguesUpdated})
        Listen(key, [this] {
            // Updates that come while the page is hidden can be dropped, because OnShown refreshes
            // anyway.
            if (IsShown) Refresh();
        });
}

void LeaderboardView::ChooseLeaderboard(std::size_t index) {
    // Pressing the tab that is already chosen keeps the scroll position. The |= keeps an earlier
    // wish to start at the top that no Populate has used up yet, for instance because the board
    // had no data. The index has to change before the calls below, which read the current board.
    startAtTop |= std::exchange(currentLeaderboardIndex, index) != index;
    AskForMissing();
    Refresh();
    if (CurrentLeaderboard().Type == LeaderboardType::Friends &&
        !QzoAuthService::Instance().IsFullyAuthValidated(AuthProvidersHolder::Facebook()))
        EventManager::Trigger(EventKeys::ShowFacebookSignInModal, {});
}

void LeaderboardView::OnShown() {
    // Populate clears this flag, so later refreshes by event leave the list where the player has
    // scrolled it.
    startAtTop = true;
    AskForMissing();
    Refresh();
}

// The lobby asks as it starts, but an answer may get lost.
void LeaderboardView::AskForMissing() {
    // The wait starts anew even if nothing is asked below. Refresh has to come after this, since
    // its choice between the loading and the not available message counts from here.
    waitingSince = DeviceClock::Steady();
    if (LeaderboardAvailable() || !AuthTokenInfo::IsAuthenticated() || !QzoSystemTime::HasServerTime()) return;
    IsLeague() ? LeaguesHelper::UpdateLeagues() : LeaderboardHelper::UpdateLeaderboardScores();
}

void LeaderboardView::RefreshButtons() {
    for (std::size_t i = 0; i < leaderboards.size(); ++i) {
        leaderboards[i].Button->Owner().SetActive(leaderboards[i].Enabled());
        leaderboards[i].Button->SetSelected(i == currentLeaderboardIndex);
    }
}

// The board.

LeaderboardService::LeaderboardScores* LeaderboardView::CurrentScores() const {
    auto* const boards = LeaderboardHelper::LeaderboardScores();
    // Without a map the iterator is only a placeholder; the return tests boards first and never
    // compares it.
    auto const board =
        boards ? boards->find(CurrentLeaderboard().Reference) : LeaderboardHelper::ScoresByReference::iterator();
    return boards && board != boards->end() ? &board->second : nullptr;
}

std::vector<LeaderboardService::Entity> const&
LeaderboardView::EntitiesOf(LeaderboardService::LeaderboardScores const& scores) const {
    return CurrentLeaderboard().Type == LeaderboardType::Friends ? scores.Entities : scores.TopEntities;
}

bool LeaderboardView::LeaderboardAvailable() const {
    // The populate methods use the cached data without a null check, so they rely on this test
    // having passed in Refresh.
    if (IsLeague()) return LeaguesHelper::CachedLeagueData() && LeaguesHelper::CachedLeagueData()->League;
    auto const* scores = CurrentScores();
    return scores && !EntitiesOf(*scores).empty();
}

void LeaderboardView::Refresh() {
    bool const available = LeaderboardAvailable();
    titleText->SetText(TranslationStore::GetText(IsLeague() ? "leaderboards.leagues_title" : "leaderboards.title"));
    leaguesInfoButton->SetActive(IsLeague());
    RefreshButtons();

    scrollList->Owner().SetActive(true);
    infoSection->Owner().SetActive(true);
    leaguesLockedSection->SetActive(false);
    leaguesComingSoonSection->SetActive(false);
    if (IsLeague()) ShowApplicableLeaguesLockedSection();

    bool const podium = available && !IsLeague();
    infoSection->SetMinHeight(podium ? infoSectionTallHeight : infoSectionShortHeight);
    miniInfoSection->SetActive(podium);
    leaguesInfo->Owner().SetActive(available && IsLeague());
    winners->Owner().SetActive(podium);
    // Reads whether the locked and coming soon sections are active, so it has to follow the code
    // that settles them.
    UpdateLoadingOrNotAvailableMessage();
    if (available) return IsLeague() ? PopulateForLeaguesLeaderboard() : PopulateForRegularLeaderboard();
    // An empty list makes DrawRows hide the rows that exist and leaves Update nothing to do, so no
    // rows of the former board are drawn on. The drawn records stay, and a row that returns
    // unchanged needs no new drawing.
    listed.clear();
    DrawRows(0);
    AnchorUserEntry(false, false);
}

void LeaderboardView::ShowApplicableLeaguesLockedSection() {
    // Exactly one of three states results: locked when the level is too low, coming soon when the
    // level suffices but the player isn't registered, and otherwise the list with its info
    // section.
    bool const highEnough = LeaguesHelper::HighEnoughLevelForActiveLeague(Quizora::User->Level);
    bool const comingSoon = highEnough && !LeaguesHelper::UserRegistered();
    scrollList->Owner().SetActive(highEnough && !comingSoon);
    infoSection->Owner().SetActive(highEnough && !comingSoon);
    leaguesLockedSection->SetActive(!highEnough);
    leaguesComingSoonSection->SetActive(comingSoon);
    if (!highEnough)
        leaguesLockedSectionText->SetText(
            TranslationStore::Format("leagues_locked.unlock_at", {LeaguesHelper::ActiveLeagueUnlockLevel()}));
    if (comingSoon) {
        auto const* standings = LeaguesHelper::CachedLeagueData();
        // The clock reads this member at each call, so it must be set first; without standings the
        // default date is used.
        currentExpiration = standings ? standings->SeasonEndTime : DateTime();
        leaguesComingSoonTimer->Initialize([this] { return TimeRemaining(); });
        leaguesComingSoonTimer->StartTicking();
    }
}

void LeaderboardView::UpdateLoadingOrNotAvailableMessage() {
    bool const missing =
        !LeaderboardAvailable() && !leaguesLockedSection->ActiveSelf() && !leaguesComingSoonSection->ActiveSelf();
    // With 2.4 seconds gone of the 5, 2.6 remain and the next look comes after 2. Then 0.6 remain,
    // which the lower limit turns into a wait of 1, and the look after that finds the time used up
    // and shows that there is no board.
    TimeSpan const patience =
        waitingSince + std::chrono::seconds(DISPLAY_LOADING_MESSAGE_SECONDS) - DeviceClock::Steady();
    bool const loading = missing && patience > TimeSpan{};
    loadingMessage->SetActive(loading);
    noLeaderboardMessage->SetActive(missing && !loading);
    if (loading)
        Waiting::After(*this, std::max(1.0, std::floor(TotalSeconds(patience))),
                       [this] { UpdateLoadingOrNotAvailableMessage(); });
}

TimeSpan LeaderboardView::TimeRemaining() const {
    return std::max(TimeSpan{}, currentExpiration - QzoSystemTime::Now());
}

void LeaderboardView::PopulateForLeaguesLeaderboard() {
    auto const& standings = *LeaguesHelper::CachedLeagueData();
    currentExpiration = standings.SeasonEndTime;
    // Such a player sees the locked or the coming soon section and the list is hidden, so there
    // are no rows to fill.
    if (!LeaguesHelper::UserRegistered()) return;
    LeaguesHelper::ReportScoreAndRankSeen(standings.RankChangeData.NewScore, standings.RankChangeData.NewRank);

    auto rows = LeaguesHelper::RowsOf(standings, true);
    // The regular boards set these flags too, so values left by them must be cleared before
    // scrolling reads them.
    userNotOnList = userInWinners = false;
    // Counts the entries rather than the rows, which may also hold lines between zones.
    userIsOnlyEntry = standings.Entries.size() == 1;
    userIndex = PlaceOfPlayer(rows);
    leaguesInfo->Refresh(standings.LeagueTier, standings.SeasonEndTime);
    Populate(std::move(rows), {});
    // Comes last, when the page already holds the current standings.
    if (auto const result = LeaguesHelper::PendingSeasonResult())
        EventManager::Trigger(EventKeys::LeagueSeasonRollover, result);
}

void LeaderboardView::PopulateForRegularLeaderboard() {
    auto& scores = *CurrentScores();
    currentExpiration = TimeTools::DateTimeUtcFromSecondsSinceEpoch(scores.Leaderboard->EndTime);
    // Has to happen before the rows are made, because the place found below is taken for the rank.
    if (CurrentLeaderboard().Type == LeaderboardType::Friends) scores.RankEntities();
    auto const& entities = EntitiesOf(scores);
    auto rows = ListExtensions::Map(entities, LeaderboardEntryData::FromLeaderboardEntity);

    int const place = PlaceOfPlayer(rows);
    userNotOnList = place < 0;
    std::optional<LeaderboardEntryData> own;
    if (userNotOnList) {
        auto const* self = scores.FindSelf(entities);
        own = LeaderboardEntryData::FromLeaderboardEntity(self ? *self : LeaderboardHelper::SelfEntity(0, 0));
    }
    // With three winners, place 2 means rank 3 and is on the podium, while place 3 is not. A
    // player who isn't listed is judged by the rank of his separate record.
    userInWinners = (own ? own->Entry->Rank : place + 1) <= winners->Count();
    userIsOnlyEntry = rows.size() == 1 && !userNotOnList;
    // Counts from the first row below the podium: with three winners, place 7 becomes row 4. A
    // player on the podium gets a negative index, but userInWinners is tested first.
    userIndex = userNotOnList ? -1 : place - winners->Count();

    auto const board = LeaderboardStore::Get(CurrentLeaderboard().Reference);
    PopulateMiniInfoSection(board.get());
    // Needs the full list, so it must run before the podium rows are erased. The erasing is
    // limited to the rows there are, as a board may have fewer players than the podium has places.
    if (board) winners->Refresh(*board, rows, CurrentLeaderboard().Type);
    rows.erase(rows.begin(), rows.begin() + std::min<std::ptrdiff_t>(winners->Count(), std::ssize(rows)));
    Populate(std::move(rows), std::move(own));
}

void LeaderboardView::PopulateMiniInfoSection(Model::Leaderboard const* leaderboard) {
    bool const friends = CurrentLeaderboard().Type == LeaderboardType::Friends;
    bool const repeats = leaderboard && leaderboard->Repeats();
    timerLabelText->Owner().SetActive(repeats);
    timer->Owner().SetActive(repeats);
    inviteButton->SetActive(friends && !repeats);
    // Past this line leaderboard can't be null, since repeats is true only with a board.
    if (!repeats) return timer->StopTicking();
    std::string const name = TranslationStore::GetText(friends ? "leaderboard_facebook" : leaderboard->Name);
    timerLabelText->SetText(TranslationStore::Format("leaderboard.timer_label", {name}));
    timer->Initialize([this] { return TimeRemaining(); });
    timer->StartTicking();
}

// The rows. They are made once, and drawn again only where something has changed.

void LeaderboardView::Populate(std::vector<LeaderboardEntryData> entries,
                               std::optional<LeaderboardEntryData> separateSelfEntity) {
    // Copies the player's record before the entries are moved and cut to length, so a player
    // beyond the cut still has his row at the edge.
    if (int const place = PlaceOfPlayer(entries); !separateSelfEntity && place >= 0)
        separateSelfEntity = entries[static_cast<std::size_t>(place)];
    if (separateSelfEntity) userEntry->Refresh(*separateSelfEntity, CurrentLeaderboard().Type);

    listed = std::move(entries);
    auto const most = static_cast<std::size_t>(LeaderboardHelper::MaxEntries() + LeaguesHelper::MaxDividerEntries());
    if (listed.size() > most) listed.resize(most);
    // Rows may now show other players, so their avatars are asked for again from the start.
    lastAvatarLoaded = 0;
    DrawRows(ROWS_IN_VIEW);
    if (std::exchange(startAtTop, false)) scrollList->ResetScrollPositionOnFrameEnd();
    scrollList->ForceVisibilityUpdate();
}

void LeaderboardView::Update() {
    if (!allDrawn) DrawRows(ROWS_A_FRAME);
}

void LeaderboardView::DrawRows(int mostRows) {
    // Rows that exist take their new height at once, even if their content is drawn frames later,
    // so the list doesn't shift as Update catches up.
    for (std::size_t i = 0; i < drawn.size(); ++i) {
        auto* const row = scrollList->GetItemAtIndex<LeaderboardEntry>(static_cast<int>(i));
        row->Owner().SetActive(i < listed.size());
        if (i < listed.size()) row->TakeRoomFor(listed[i]);
    }
    allDrawn = false;
    for (std::size_t i = 0; i < listed.size(); ++i) {
        if (i < drawn.size() && drawn[i] == listed[i]) continue;
        // Only changed rows use up the allowance. With 30 new rows Populate draws 9, and the other
        // 21 take 11 frames at 2 a frame. Leaving here keeps allDrawn false, which makes Update go
        // on.
        if (mostRows-- <= 0) return;
        // Rows are made strictly in order, one list item for each element of drawn, so an index
        // fits both.
        if (i == drawn.size()) {
            scrollList->AddItem<LeaderboardEntry>();
            drawn.emplace_back();
        }
        scrollList->GetItemAtIndex<LeaderboardEntry>(static_cast<int>(i))
            ->Refresh(listed[i], CurrentLeaderboard().Type);
        drawn[i] = listed[i];
    }
    allDrawn = true;
}

// The player's own row stays at the edge beyond which it lies.

void LeaderboardView::OnVisibilityChanged(float firstVisible, float lastVisible) {
    // Rounding to tenths keeps tiny scroll offsets from switching the row: 11.97 counts as 12.
    auto const toTenths = [](float position) { return static_cast<float>(RoundHalfToEven(position * 10.0)) / 10; };
    float const first = toTenths(firstVisible);
    float const last = toTenths(lastVisible);
    auto const own = static_cast<float>(userIndex);
    // For row 12, a last position of 12.0 still counts as below the view and 12.1 doesn't. A lone
    // entry is never held at an edge.
    bool const belowView = !userIsOnlyEntry && last <= own;
    // Row 4 is held at the top once the first position reaches 4.0. Row 0 needs the extra case, or
    // it would be held there with the list not scrolled at all.
    bool const notYetPassed = userIsOnlyEntry || first < own || (userIndex == 0 && first <= own);
    if (userInWinners)
        AnchorUserEntry(false, false);
    else if (belowView || userNotOnList)
        AnchorUserEntry(true, false);
    else
        AnchorUserEntry(!notYetPassed, true);

    int const end = std::min(scrollList->ItemCount() - 1, static_cast<int>(last) + AVATAR_LOADING_LEAD);
    // Starts after the rows asked for last time: in a long list, a last position of 9 covers rows
    // up to 13, and the next call begins at 14.
    for (int i = std::max(lastAvatarLoaded, static_cast<int>(first)); i < end; ++i)
        if (auto* const row = scrollList->GetItemAtIndex<LeaderboardEntry>(i)) row->LoadAvatar();
    lastAvatarLoaded = std::max(0, end);
}

void LeaderboardView::AnchorUserEntry(bool anchored, bool top) {
    userEntryTopAnchorBackground->SetActive(anchored && top);
    userEntryBottomAnchorBackground->SetActive(anchored && !top);
    userEntry->Owner().SetActive(anchored);
    if (!anchored) return;
    RectTransform& place = userEntry->Transform();
    float const edge = top ? 1.f : 0.f;
    // Only the vertical values change, so the row keeps its horizontal anchors. The pivot moves to
    // the same edge, which keeps the row inside that edge.
    place.SetAnchors({place.AnchorMin().x, edge}, {place.AnchorMax().x, edge});
    place.SetPivot({place.Pivot().x, edge});
}

}
