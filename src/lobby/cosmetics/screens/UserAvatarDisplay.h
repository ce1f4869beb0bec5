// A player's picture with hat and frame, and where a screen asks for them the name, the level and the league. It shows
// the player of this device, whose changes it follows, or a stranger, or nobody.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "lobby/stages/records/Level.h"

class Animator;
class Image;
class JButton;
class Slider;
class Text;
class TintGroup;
struct Sprite;
struct SpriteName;
template <class Value> class AssetTable;
namespace Model {
struct LeagueTier;
}
namespace Utilities {
class PrefabInstantiator;
}

class UserAvatarDisplay : public EventListeningBehaviour {
public:
    using Picture = std::shared_ptr<Sprite const>;

    // 0 asks for the usual size.
    int ImageFetchPixelSize = 0;

    // Each forgets whoever was shown before, and hides name, level and league. Who has no photo has the face of his
    // name.
    void InitializeForLocalUser(bool clickable = false);
    void InitializeForStranger(std::string facebookId, std::string const& hat, std::string const& frame,
                               bool clickable = false, std::optional<std::string_view> name = {});
    void InitializeEmpty();
    void ResetDefaults();

    // Fetches once. The callback gets none when no picture came, and is not called when nothing was fetched.
    void LoadAvatarForStranger(std::function<void(Picture)> onLoaded = {});
    // None shows the default icon. A discardable picture is let go with the next reset.
    void SetAvatar(Picture picture, bool discardable);
    // For a stranger without a photo. The same name always has the same face.
    void SetGuestFace(std::string_view name);
    void EnableDefaultAvatarIcon();
    // For an opponent who is not known yet.
    void EnableMissingAvatarIcon();

    void UpdateEquippedItems(std::string const& hat, std::string const& frame);
    void UpdateEquippedItemsForLocalUser();
    void ToggleFrameSpin(bool on);

    void ToggleUsername(bool on);
    void SetUserName(std::string_view name);

    void ToggleUserLevel(bool on);
    SceneObject* GetLevelPanel() const { return levelPanel.Get(); }
    void SetFullUserLevels(int level);
    void SetCurrentLevelProgress(float fraction);
    void UpdateLevel(int level, LevelStore::XpPair xp);
    void ChangeLevelValues(std::int64_t totalXp);
    // Several levels at once are shown as one. A multiplier of 0.5 is twice as fast.
    void AnimateLevelValues(std::int64_t initialXp, std::int64_t finalXp, Callback onComplete = {},
                            float speedMultiplier = 1);

    void ToggleLeagueTier(bool on);
    void UpdateLeagueTierIconForLocalUser();
    void SetLeagueTier(std::shared_ptr<Model::LeagueTier const> const& tier);

    void SetOnClickAction(Callback action);
    void Darken(bool tween, Callback onComplete = {});
    void CancelDarkenTweens();

private:
    friend struct Describe<UserAvatarDisplay>;

    void UpdateLocalAvatarDisplay();
    void ShowOnly(Image& shown);
    void DestroyDownloadedTexture();
    void FillBar(float from, float to, float seconds, Callback onComplete);

    Ref<Animator> frameSpinAnimator;
    Ref<Image> defaultAvatarIcon;
    Ref<Image> missingAvatarIcon;
    Ref<Image> avatarImage;
    std::shared_ptr<AssetTable<SpriteName> const> guestFaces;
    Ref<Image> leagueTierImage;
    std::shared_ptr<AssetTable<SpriteName> const> leagueTierIcons;
    Ref<TintGroup> tintGroup;
    Ref<Text> userNameText;
    Ref<Text> levelText;
    Ref<SceneObject> levelPanel;
    Ref<Slider> levelSlider;
    Ref<JButton> avatarButton;
    Ref<Utilities::PrefabInstantiator> hatInstantiator;
    Ref<Utilities::PrefabInstantiator> frameInstantiator;

    bool isLocalUser = false;
    bool avatarLoaded = false;
    bool discardAvatar = false;
    std::string fbId;
    int resets = 0; // a picture that was asked for before the last one belongs to somebody else
};
