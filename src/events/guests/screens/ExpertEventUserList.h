// The ranking of an expert event. The player's own row sticks to the edge of the list behind which it lies.
#pragma once
#include "events/guests/screens/ExpertEventUserEntry.h"

class LiveCollectionEvent;
class ScrollList;

class ExpertEventUserList : public Component {
public:
    static constexpr int MAX_LEADERBOARD_SIZE = 50;
    static constexpr int AVATAR_LOADING_LEAD = 5; // rows whose pictures are fetched before they show

    void Initialize(std::shared_ptr<LiveCollectionEvent> event);
    // Without data there is a message in place of the list.
    void UpdateEntries(ExpertEventLeaderboardService::LeaderboardViewData const* data);

private:
    friend struct Describe<ExpertEventUserList>;
    enum class Edge { None, Top, Bottom };

    void ShowOwnRow(ExpertEventUserEntry::Entry const& entry, std::shared_ptr<Sprite const> const& icon);
    void OnVisibilityChanged(float firstVisible, float lastVisible);
    Edge EdgeOfOwnRow(float firstVisible, float lastVisible) const;
    void SetUserEntryAnchor(Edge edge);
    void LoadAvatars(int from, int to);

    Ref<ScrollList> scrollList;
    Ref<SceneObject> noDataMessage;
    Ref<SceneObject> userEntryTopAnchorBackground;
    Ref<SceneObject> userEntryBottomAnchorBackground;
    Ref<ExpertEventUserEntry> userEntry;

    std::shared_ptr<LiveCollectionEvent> evnt;
    int selfIndex = -1;
    int lastLoadedAvatarIdx = 0;
    bool userIsOnlyEntry = false;
    std::int64_t ownScoreShown = -1;
};
