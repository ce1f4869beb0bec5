// A strip of those who won a stage's top prize lately. It scrolls by itself, round and round, while its stage has the
// focus.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "engine/values/Describe.h"

#include <optional>

class ScrollList;
class UserAvatarDisplay;
namespace LeaderboardService {
struct Entity;
}

class TopPrizeWinnerItem : public Component {
public:
    // None is the gap between the end of the strip and its repetition.
    void Initialize(LeaderboardService::Entity const* winner);
    void LoadAvatar();

private:
    friend struct Describe<TopPrizeWinnerItem>;
    Ref<UserAvatarDisplay> avatar;
};

class TopPrizeWinnerView : public EventListeningBehaviour {
public:
    static constexpr int NumOnSingleScreen = 5;

    // It stays hidden while nobody is known who won there, and is built when it is first to be seen.
    void Initialize(std::string const& boardReference, bool show);
    void StartScroll();
    void EndScroll();
    void Update() override;

private:
    friend struct Describe<TopPrizeWinnerView>;
    void Refresh();
    void BuildList(std::vector<LeaderboardService::Entity> const& winners);

    Ref<ScrollList> scrollList;
    float scrollSpeed = 0; // in lengths of the strip a second

    std::string leaderboardReference;
    bool isWanted = false; // its stage is open
    bool hasFocus = false;
};
