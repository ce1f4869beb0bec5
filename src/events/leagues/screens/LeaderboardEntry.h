// One row of every standings list: a player, or the line between two zones of a league. Rows are used again and again,
// so each drawing settles all that the other kind leaves behind.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"
#include "engine/values/Color.h"
#include "engine/values/Describe.h"
#include "events/leagues/LeaderboardEntryData.h"

class ItemAmountDisplay;
class JButton;
class Text;
class TileStampImage;
class UserAvatarDisplay;
namespace Utilities {
class PrefabInstantiator;
}

class LeaderboardEntry : public Component {
public:
    using Data = LeaderboardEntryData;

    // A record with neither a player nor a line leaves the row as it was.
    void Refresh(Data const& data, View::LeaderboardType leaderboardType);
    // The height it will have, before it is drawn.
    void TakeRoomFor(Data const& data);
    void SetRank(std::int64_t rank);
    void TweenRank(int prevRank, int newRank, float duration, float delay);
    // Fetched late, for rows that can be seen.
    void LoadAvatar();

private:
    friend struct Describe<LeaderboardEntry>;
    void PopulateAsEntry(Data::EntryData const& data, View::LeaderboardType leaderboardType);
    void PopulateAsDivider(Data::DividerData const& data);
    void SetRewardsIcon(std::vector<Model::ItemAmountWithData> const& possibleRewards, bool forceShowRewardIconSpace);
    void SetBackground(bool isSelf, std::string const& stamp);
    void InitializeAvatar(Data::EntryData const& data);

    Ref<SceneObject> mainContent;
    Ref<SceneObject> dividerContent;
    Ref<Text> scoreText;
    Ref<Text> rankText;
    Ref<Text> nameText;
    Ref<Utilities::PrefabInstantiator> rewardIconInstantiator;
    Ref<UserAvatarDisplay> avatar;
    Ref<JButton> profileButton;
    Ref<TileStampImage> background;
    std::shared_ptr<Sprite const> regularBackground;
    std::shared_ptr<Sprite const> selfBackground;
    float selfGrowth = 0; // the player's own row is wider
    Color rankColor;
    Ref<SceneObject> dividerPromoteIcons;
    Ref<SceneObject> dividerDemoteIcons;
    Ref<SceneObject> dividerRewardsPlus;
    Ref<Text> dividerDescriptionText;
    Ref<ItemAmountDisplay> dividerRewardDisplay;
};
