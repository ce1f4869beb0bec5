// The ranking of an expert event. The player's own row sticks to the edge of the list behind which it lies.
#pragma once
#include "events/guests/screens/ExpertEventUserEntry.h"

class CanvasGroup;
class LiveCollectionEvent;
class ScrollList;

class ExpertEventUserList : public Component {
public:
    static constexpr int MAX_LEADERBOARD_SIZE = 50;
    static constexpr int AVATAR_LOADING_LEAD = 5; // rows whose pictures are fetched before they show

    void Initialize(std::shared_ptr<LiveCollectionEvent> event);
    // Without data there is a message in place of the list.
    void UpdateEntries(ExpertEventLeaderboardService::LeaderboardViewData const* data);
    void Update() override;

private:
    friend struct Describe<ExpertEventUserList>;
    using Entry = ExpertEventUserEntry::Entry;
    enum class Edge { None, Top, Bottom };
    static constexpr int ROWS_A_FRAME = 4; // fifty at once would make the page stutter

    bool DrawRows();
    void GoToOwnRow();
    void OnVisibilityChanged(float firstVisible, float lastVisible);
    Edge EdgeOfOwnRow(float firstVisible, float lastVisible) const;
    void SetUserEntryAnchor(Edge edge);
    void LoadAvatars(int from, int to);

    Ref<ScrollList> scrollList;
    Ref<CanvasGroup> fade; // of the list
    Ref<SceneObject> noDataMessage;
    Ref<SceneObject> userEntryTopAnchorBackground;
    Ref<SceneObject> userEntryBottomAnchorBackground;
    Ref<ExpertEventUserEntry> userEntry;

    std::shared_ptr<LiveCollectionEvent> evnt;
    int selfIndex = -1;
    int lastLoadedAvatarIdx = 0;
    bool userIsOnlyEntry = false;
    std::vector<Entry> entries;
    std::vector<Entry> drawn; // what each row shows
    bool allDrawn = true;
    std::int64_t ownScoreShown = -1;
};
