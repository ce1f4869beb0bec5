// A place on the podium of a scoreboard.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"
#include "events/leagues/LeaderboardEntryData.h"

class ItemAmountDisplay;
class Text;
class UserAvatarDisplay;

class LeaderboardWinner : public Component {
public:
    // The entry must hold a player. Without a reward the prize display is hidden.
    void Refresh(std::optional<Model::ItemAmount> const& reward, LeaderboardEntryData const& entry,
                 View::LeaderboardType leaderboardType);

private:
    friend struct Describe<LeaderboardWinner>;

    Ref<Text> scoreText;
    Ref<Text> nameText;
    Ref<ItemAmountDisplay> reward;
    Ref<UserAvatarDisplay> avatar;
};

namespace Model {
struct Leaderboard;
}

namespace View {

class LeaderboardWinnersSection : public Component {
public:
    // LeaderboardView cuts this many rows from its list and shifts the player's index by it, even
    // when fewer places are filled.
    int Count() const { return static_cast<int>(winners.size()); }
    // Expects the whole list by rank, before the podium rows are cut; entries beyond the last
    // place are ignored.
    void Refresh(Model::Leaderboard const& leaderboard, std::vector<LeaderboardEntryData> const& entries,
                 LeaderboardType leaderboardType);

private:
    friend struct Describe<LeaderboardWinnersSection>;

    std::vector<Ref<LeaderboardWinner>> winners; // the first place first
};

}
