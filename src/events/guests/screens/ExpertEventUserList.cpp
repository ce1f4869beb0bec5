/*
 * Shows the ranking as scrolling rows and pins a copy of the player's own row to an edge while the
 * real one is out of sight. UpdateEntries only stores the new data; Update then draws a few
 * changed rows a frame until the list matches. Once it does, the list scrolls to the player if
 * needed and a forced visibility update places the pinned row and fetches the avatars.
 */
#include "events/guests/screens/ExpertEventUserList.h"

#include "core/numbers/MathTools.h"
#include "events/collection/LiveCollectionEvent.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<ExpertEventUserList> {
    using Self = ExpertEventUserList;
    static constexpr std::string_view name = "ExpertEventUserList";
    static constexpr FieldList fields{
        Member<&Self::scrollList>,
        Member<&Self::fade>,
        Member<&Self::noDataMessage>,
        Member<&Self::userEntryTopAnchorBackground>,
        Member<&Self::userEntryBottomAnchorBackground>,
        Member<&Self::userEntry>,
    };
};
template struct Registered<ExpertEventUserList>;

void ExpertEventUserList::Initialize(std::shared_ptr<LiveCollectionEvent> event) {
    evnt = std::move(event);
    selfIndex = -1;
    // -1 means that no score has been shown yet, which GoToOwnRow takes as the first showing.
    ownScoreShown = -1;
    entries.clear();
    // Must be emptied together with the scroll list: DrawRows relies on one drawn entry for each
    // row.
    drawn.clear();
    scrollList->Clear();
    // Without this, a second Initialize would leave two handlers on the list.
    scrollList->ClearEventHandlers();
    scrollList->OnVisibilityUpdated().Add(*this, [this](float first, float last) { OnVisibilityChanged(first, last); });
    fade->SetAlpha(0);
}

void ExpertEventUserList::UpdateEntries(ExpertEventLeaderboardService::LeaderboardViewData const* data) {
    noDataMessage->SetActive(!data);
    scrollList->Owner().SetActive(data != nullptr);
    // The former entries and rows stay as they are, so later data redraws only what differs.
    if (!data) return SetUserEntryAnchor(Edge::None);
    entries = data->Entries;
    if (entries.size() > MAX_LEADERBOARD_SIZE) entries.resize(MAX_LEADERBOARD_SIZE);
    userIsOnlyEntry = data->Entries.size() == 1;
    // Ranks count from 1 and indexes from 0. A rank of 0 becomes -1, which stands for no place.
    selfIndex = data->SelfRank - 1;
    // Reads the uncut data, so the pinned row is filled even if the player comes after the last
    // row kept.
    for (Entry const& entry : data->Entries)
        if (entry.IsSelf) userEntry->UpdateDisplay(entry, evnt->CollectionPointIcon());
    allDrawn = false;
}

void ExpertEventUserList::Update() {
    if (allDrawn || !DrawRows()) return;
    allDrawn = true;
    lastLoadedAvatarIdx = 0; // rows that were drawn anew have forgotten their pictures
    GoToOwnRow();
    // Runs the visibility handler even if nothing moved. It must follow the reset of
    // lastLoadedAvatarIdx, from which the handler starts loading.
    scrollList->ForceVisibilityUpdate();
}

// True once every row shows its player.
bool ExpertEventUserList::DrawRows() {
    int left = ROWS_A_FRAME;
    for (std::size_t index = 0; index < entries.size(); ++index) {
        if (index < drawn.size() && drawn[index] == entries[index]) continue;
        // Only rows that changed use up the allowance. Fifty new rows take thirteen frames: twelve
        // with four rows and a last one with two.
        if (left-- == 0) return false;
        if (index == drawn.size()) {
            scrollList->AddItem<ExpertEventUserEntry>();
            drawn.emplace_back();
        }
        drawn[index] = entries[index];
        scrollList->GetItemAtIndex<ExpertEventUserEntry>(static_cast<int>(index))
            ->UpdateDisplay(entries[index], evnt->CollectionPointIcon());
    }
    // Spare rows are hidden, not removed. If 50 entries shrink to 30, rows 30 to 49 wait there
    // with their drawn entries for a longer list.
    scrollList->ForEach<ExpertEventUserEntry>(
        [this](ExpertEventUserEntry& row, int index) { row.Owner().SetActive(std::cmp_less(index, entries.size())); });
    return true;
}

// When the list is first shown, and again when the player has scored.
void ExpertEventUserList::GoToOwnRow() {
    bool const isFirst = ownScoreShown < 0;
    auto const own = std::ranges::find(entries, true, &Entry::IsSelf);
    std::int64_t const score = own == entries.end() ? 0 : own->Score;
    // On the first showing the stored -1 differs from a score of 0 or more, so the list jumps
    // there without delay. Later it glides, and only if the score has changed.
    if (std::exchange(ownScoreShown, score) != score && selfIndex >= 0)
        scrollList->ScrollToItemOnFrameEnd(selfIndex, 200, isFirst ? 0 : 0.6f);
    if (isFirst) Tweens::Alpha(fade->Owner(), 1, 0.15f);
}

void ExpertEventUserList::OnVisibilityChanged(float firstVisible, float lastVisible) {
    // Rounding keeps tiny scroll offsets from deciding the edge: for own index 7, a last position
    // of 7.04 becomes 7 and still pins the row to the bottom.
    auto const toOneDecimal = [](float position) { return RoundHalfToEven(position * 10) / 10; };
    SetUserEntryAnchor(EdgeOfOwnRow(toOneDecimal(firstVisible), toOneDecimal(lastVisible)));
    int const first = ToInteger<int>(firstVisible);
    LoadAvatars(std::max(lastLoadedAvatarIdx, first), ToInteger<int>(lastVisible) + AVATAR_LOADING_LEAD);
}

ExpertEventUserList::Edge ExpertEventUserList::EdgeOfOwnRow(float firstVisible, float lastVisible) const {
    if (userIsOnlyEntry || selfIndex < 0) return Edge::None;
    auto const own = static_cast<float>(selfIndex);
    if (lastVisible <= own) return Edge::Bottom;
    // The first row needs its own test, since a position of 0 would satisfy "at or past 0" while
    // the row is in full view. For index 4, a first position of 4 pins it and 3.9 does not.
    bool const above = selfIndex == 0 ? firstVisible > 0 : firstVisible >= own;
    return above ? Edge::Top : Edge::None;
}

void ExpertEventUserList::SetUserEntryAnchor(Edge edge) {
    userEntryTopAnchorBackground->SetActive(edge == Edge::Top);
    userEntryBottomAnchorBackground->SetActive(edge == Edge::Bottom);
    userEntry->Owner().SetActive(edge != Edge::None);
    if (edge == Edge::None) return;
    RectTransform& row = userEntry->Transform();
    // Anchors and pivot take the same height, 1 for the top and 0 for the bottom, so the row lies
    // against that edge. The horizontal values are kept.
    float const y = edge == Edge::Top ? 1 : 0;
    row.SetAnchors({row.AnchorMin().x, y}, {row.AnchorMax().x, y});
    row.SetPivot({row.Pivot().x, y});
}

void ExpertEventUserList::LoadAvatars(int from, int to) {
    int const last = std::min(scrollList->ItemCount() - 1, to);
    for (int index = from; index <= last; ++index)
        if (auto* const row = scrollList->GetItemAtIndex<ExpertEventUserEntry>(index); row && row->Owner().ActiveSelf())
            row->LoadAvatar();
    // An empty list gives a last index of -1, which is stored as 0.
    lastLoadedAvatarIdx = std::max(0, last);
}
