// A player in the ranking of an event: place, name and points, and what the place would earn. Teams in a tug of war
// have the same rows, in another dress.
#pragma once
#include "engine/assets/AssetTable.h"
#include "events/guests/ExpertEventLeaderboardService.h"

class Image;
class ItemAmountDisplay;
class JButton;
class Text;
class TileStampImage;
class UserAvatarDisplay;

class ExpertEventUserEntry : public Component {
public:
    using Entry = ExpertEventLeaderboardService::LeaderboardViewDataEntry;

    void UpdateDisplay(Entry const& entry, std::shared_ptr<Sprite const> icon);
    // Fetched late, for rows that can be seen.
    void LoadAvatar();

private:
    friend struct Describe<ExpertEventUserEntry>;
    void SetMedal(int rank);
    void SetRewards(std::vector<Model::ItemAmountWithData> const& rewards);
    void SetBackground(Entry const& entry);
    void SetAvatar(Entry const& entry);

    Ref<Image> eventIcon;
    Ref<Text> nameText;
    Ref<Text> scoreText;
    Ref<Text> rankText;
    Ref<UserAvatarDisplay> avatar;
    Ref<Image> medal;
    std::shared_ptr<SpriteDictionary const> medals; // of the first three places
    Ref<TileStampImage> background;
    std::shared_ptr<Sprite const> regularBackground;
    std::shared_ptr<Sprite const> selfBackground;
    Ref<JButton> button;
    std::vector<Ref<ItemAmountDisplay>> rewardDisplays;
    Ref<SceneObject> rewardVeil;
    bool medalsHideRanks = true;
    std::string profileLocation = "ExpertEventLeaderboard"; // for the analytics
};
