/*
 * Fills the league table in Initialize and sets it in motion in BeforeShow. Initialize turns the
 * old and the new rank into row indices, since the list also holds rows that are no players;
 * BeforeShow uses them either to scroll to the final row or to let the row climb. The final result
 * can be closed by the player, while the other form closes itself when the climb is over.
 */
#include "events/leagues/screens/LeagueRankChangeModal.h"

#include "core/time/TimeTools.h"
#include "events/leagues/LeagueStandings.h"
#include "events/leagues/screens/LeaderboardEntry.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<LeagueRankChangeModal> {
    using Base = GenericModal;
    using Self = LeagueRankChangeModal;
    static constexpr std::string_view name = "LeagueRankChangeModal";
    static constexpr FieldList fields{
        Member<&Self::leagueIcon>, Member<&Self::title>,        Member<&Self::scrollList>,  Member<&Self::leagueIcons>,
        Member<&Self::timer>,      Member<&Self::timerSection>, Member<&Self::closeButton>,
    };
};
template struct Registered<LeagueRankChangeModal>;

namespace {

constexpr float OFFSET_OF_PLAYER = 200; // from the list's upper edge

// Who was never ranked climbs from the foot of the table.
int PreviousRank(std::int64_t rank) {
    constexpr int never = 100;
    // Ranks 0 and 250 both become 100, and 37 stays 37. The range is checked in 64 bits, so the
    // cast can't cut a large value.
    return rank < 1 || rank > never ? never : static_cast<int>(rank);
}

// The row of the player on that place, with the lines between the players counted in.
int IndexOfPlace(std::vector<LeaderboardEntryData> const& rows, int rank) {
    int last = 0;
    // With the rows player, player, line, player, rank 3 gives index 3. A rank below 1 counts as
    // 1, one beyond the table gives the last player, and an empty table gives 0.
    for (int i = 0, place = 0; i < std::ssize(rows) && place < std::max(rank, 1); ++i)
        if (rows[static_cast<std::size_t>(i)].Entry) last = i, ++place;
    return last;
}

}

void LeagueRankChangeModal::Initialize(Data const& data) {
    auto const& standings = data.LeagueData;
    closeAction = data.CloseAction;
    isFinalResult = data.IsFinalResult;
    animated = false;
    // Taking the action out leaves an empty one behind, so a second dismissal can't hand it on
    // again.
    SetCloseAndBackButtonAction([this] { Dismiss(std::exchange(closeAction, {})); });
    SetDismissability(isFinalResult ? ModalDismissability::Dismissable : ModalDismissability::NotDismissable);
    closeButton->SetActive(isFinalResult);

    std::string const name = standings.LeagueTier->Name();
    leagueIcon->SetSprite(leagueIcons->Get(standings.LeagueTier->IconReference));
    title->SetText(isFinalResult ? TranslationStore::Format("league_rank_change_modal.results_title", {name}) : name);
    timerSection->SetActive(!isFinalResult);
    if (!isFinalResult) {
        // The end time is copied into the callback, which goes on ticking after this call. Past
        // the end it shows zero, not a negative time.
        timer->Initialize([end = standings.SeasonEndTime] { return std::max(TimeSpan{}, TimeTools::TimeUntil(end)); });
        timer->StartTicking();
    }

    auto const rows = LeaguesHelper::RowsOf(standings, false);
    prevRank = PreviousRank(standings.RankChangeData.PrevRank);
    newRank = Clamped<int>(standings.RankChangeData.NewRank);
    startIndex = IndexOfPlace(rows, prevRank);
    endIndex = IndexOfPlace(rows, newRank);
    scrollList->AddItemsAndInit<LeaderboardEntry>(
        rows, [](LeaderboardEntry& row, auto const& shown, int) { row.Refresh(shown, View::LeaderboardType::League); });
}

// Once: when it comes back from below another dialog, all has been seen.
void LeagueRankChangeModal::BeforeShow() {
    if (std::exchange(animated, true)) return;
    if (isFinalResult) return scrollList->ScrollToItemOnFrameEnd(endIndex, OFFSET_OF_PLAYER, 0.5f);
    StartRankChangeAnimation();
}

// Ten places a second, but neither too short to see nor too long to wait for.
void LeagueRankChangeModal::StartRankChangeAnimation() {
    // From 37 to 30 would be 0.7 s and becomes 1 s; from 100 to 85 takes 1.5 s; from 100 to 40
    // would be 6 s and becomes 2 s.
    float const duration = std::clamp(static_cast<float>(std::abs(newRank - prevRank)) * 0.1f, 1.f, 2.f);
    auto* const row = scrollList->GetItemAtIndex<LeaderboardEntry>(endIndex);
    // The row at endIndex is the player's in the new order. It has to show the old rank through
    // ANIM_DELAY, until the tween begins to count.
    row->SetRank(prevRank);
    row->TweenRank(prevRank, newRank, duration, ANIM_DELAY);
    scrollList->AnimateOrderChange(startIndex, endIndex, OFFSET_OF_PLAYER, ANIM_DELAY, duration, false);
    // A climb of 1 s closes the dialog after 1 + 1 + 2.5 = 4.5 s. Initialize forbade dismissal, so
    // that is lifted first.
    AfterAWhile(duration + ANIM_DELAY + DELAY_AFTER_ANIM, [this] {
        SetDismissability(ModalDismissability::Dismissable);
        Dismiss(std::exchange(closeAction, {}));
    });
}
