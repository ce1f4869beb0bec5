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
    ownScoreShown = -1;
    scrollList->ClearEventHandlers();
    scrollList->OnVisibilityUpdated().Add(*this, [this](float first, float last) { OnVisibilityChanged(first, last); });
    scrollList->AddItems<ExpertEventUserEntry>(MAX_LEADERBOARD_SIZE);
}

void ExpertEventUserList::UpdateEntries(ExpertEventLeaderboardService::LeaderboardViewData const* data) {
    noDataMessage->SetActive(!data);
    scrollList->Owner().SetActive(data != nullptr);
    if (!data) return SetUserEntryAnchor(Edge::None);
    userIsOnlyEntry = data->Entries.size() == 1;
    selfIndex = data->SelfRank - 1;
    auto const icon = evnt->CollectionPointIcon();
    scrollList->ForEach<ExpertEventUserEntry>([&](ExpertEventUserEntry& row, int index) {
        bool const shown = std::cmp_less(index, data->Entries.size());
        row.Owner().SetActive(shown);
        if (shown) row.UpdateDisplay(data->Entries[static_cast<std::size_t>(index)], icon);
    });
    for (auto const& entry : data->Entries)
        if (entry.IsSelf) ShowOwnRow(entry, icon);
    lastLoadedAvatarIdx = 0; // the rows have forgotten their pictures
    scrollList->ForceVisibilityUpdate();
}

// The list goes to the player when it is first shown, and again when he has scored.
void ExpertEventUserList::ShowOwnRow(ExpertEventUserEntry::Entry const& entry,
                                     std::shared_ptr<Sprite const> const& icon) {
    userEntry->UpdateDisplay(entry, icon);
    bool const isFirst = ownScoreShown < 0;
    if (std::exchange(ownScoreShown, entry.Score) == entry.Score || (isFirst && selfIndex <= 0)) return;
    scrollList->ScrollToItemOnFrameEnd(selfIndex, 200, isFirst ? 0 : 0.6f);
}

void ExpertEventUserList::OnVisibilityChanged(float firstVisible, float lastVisible) {
    auto const toOneDecimal = [](float position) { return RoundHalfToEven(position * 10) / 10; };
    SetUserEntryAnchor(EdgeOfOwnRow(toOneDecimal(firstVisible), toOneDecimal(lastVisible)));
    int const first = ToInteger<int>(firstVisible);
    LoadAvatars(std::max(lastLoadedAvatarIdx, first), ToInteger<int>(lastVisible) + AVATAR_LOADING_LEAD);
}

ExpertEventUserList::Edge ExpertEventUserList::EdgeOfOwnRow(float firstVisible, float lastVisible) const {
    if (userIsOnlyEntry || selfIndex < 0) return Edge::None;
    auto const own = static_cast<float>(selfIndex);
    if (lastVisible <= own) return Edge::Bottom;
    bool const above = selfIndex == 0 ? firstVisible > 0 : firstVisible >= own;
    return above ? Edge::Top : Edge::None;
}

void ExpertEventUserList::SetUserEntryAnchor(Edge edge) {
    userEntryTopAnchorBackground->SetActive(edge == Edge::Top);
    userEntryBottomAnchorBackground->SetActive(edge == Edge::Bottom);
    userEntry->Owner().SetActive(edge != Edge::None);
    if (edge == Edge::None) return;
    RectTransform& row = userEntry->Transform();
    float const y = edge == Edge::Top ? 1 : 0;
    row.SetAnchors({row.AnchorMin().x, y}, {row.AnchorMax().x, y});
    row.SetPivot({row.Pivot().x, y});
}

void ExpertEventUserList::LoadAvatars(int from, int to) {
    int const last = std::min(scrollList->ItemCount() - 1, to);
    for (int index = from; index <= last; ++index)
        if (auto* const row = scrollList->GetItemAtIndex<ExpertEventUserEntry>(index); row && row->Owner().ActiveSelf())
            row->LoadAvatar();
    lastLoadedAvatarIdx = std::max(0, last);
}
