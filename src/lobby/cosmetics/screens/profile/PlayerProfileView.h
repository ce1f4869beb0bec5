// The page about one player: looks, level, winnings, experts, and how well each subject goes. The numbers of another
// player come from the server.
#pragma once
#include "engine/assets/AssetTable.h"
#include "lobby/cosmetics/PlayerProfileViewData.h"
#include "lobby/screens/home/HomeSubView.h"

class JButton;
class NotificationBadge;
class PlayerProfileLevelItem;
class Text;
class TileStampImage;
class UserAvatarDisplay;

namespace View {
class LeaguesIconDisplay;
class PlayerProfileCategoryStatsItem;
class PlayerProfileExpertCollectionItem;

class PlayerProfileView : public HomeSubView {
public:
    using Data = PlayerProfileViewData;
    static constexpr float TIMEOUT_TIME = 30;

    void Initialize();
    void SetBackAction(Callback action);
    void SetDisplayData(Data shown);
    void OnHidden() override { AbandonRequest(); }

private:
    friend struct Describe<PlayerProfileView>;

    void RequestPublicRecords();
    void OnObtainedRemotePlayerData(std::vector<Json> const& records);
    void OnObtainedRemotePlayerDataFailed();
    void AbandonRequest();
    void ForceGoBack();

    void DisplayLoadingSection(bool loading);
    void UpdateDisplay();
    void UpdateExpertCollection();

    Ref<JButton> backButton;
    Ref<JButton> customizeButton;
    Ref<NotificationBadge> customizeNotification;
    std::vector<Ref<SceneObject>> sections;
    Ref<SceneObject> loadingSection;
    Ref<UserAvatarDisplay> avatar;
    Ref<TileStampImage> background;
    Ref<Text> nameFieldText;
    Ref<PlayerProfileLevelItem> levelSection;
    Ref<Text> topPrizeWinsText;
    Ref<LeaguesIconDisplay> league;
    std::vector<Ref<PlayerProfileExpertCollectionItem>> expertCollection; // from Common on
    std::vector<Ref<PlayerProfileCategoryStatsItem>> categoryFields;      // from Lifestyle on

    Data data;
    int request = 0; // the outcome of an earlier one belongs to a page that was left
    bool hasObtainedResponseFromServer = false;
};

}
