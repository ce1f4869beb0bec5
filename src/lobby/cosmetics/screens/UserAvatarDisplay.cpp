/*
 * Shows a picture, cosmetics, name, level and league on one widget, for the local player, a
 * stranger or nobody. Each Initialize method starts with ResetDefaults, which also drops the event
 * listeners, so a widget can be used again for someone else. The local player's values are read at
 * once and then kept up by events; a stranger's picture is fetched only when LoadAvatarForStranger
 * is called. The counter of resets ties a fetch to the person it was made for, and isLocalUser
 * decides whether ToggleLeagueTier reads the player's own league.
 */
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"

#include "app/Quizora.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/flow/keys/LeagueKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "engine/controls/Slider.h"
#include "events/leagues/LeaguesHelper.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "player/User.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "services/authentication/AuthUserData.h"
#include "services/authentication/QzoAuthService.h"
#include "services/social/FacebookGateway.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/colours/TintGroup.h"
#include "ui/tween/TweenCollection.h"

template <> struct Describe<UserAvatarDisplay> {
    using Self = UserAvatarDisplay;
    static constexpr std::string_view name = "UserAvatarDisplay";
    static constexpr FieldList fields{
        Member<&Self::frameSpinAnimator>, Member<&Self::defaultAvatarIcon>, Member<&Self::missingAvatarIcon>,
        Member<&Self::avatarImage>,       Member<&Self::guestFaces>,        Member<&Self::leagueTierImage>,
        Member<&Self::leagueTierIcons>,   Member<&Self::tintGroup>,         Member<&Self::userNameText>,
        Member<&Self::levelText>,         Member<&Self::levelPanel>,        Member<&Self::levelSlider>,
        Member<&Self::avatarButton>,      Member<&Self::hatInstantiator>,   Member<&Self::frameInstantiator>,
    };
};
template struct Registered<UserAvatarDisplay>;

void UserAvatarDisplay::InitializeForLocalUser(bool clickable) {
    ResetDefaults();
    isLocalUser = true;
    avatarButton->SetInteractable(clickable);
    UpdateLocalAvatarDisplay();
}

void UserAvatarDisplay::InitializeForStranger(std::string facebookId, std::string const& hat, std::string const& frame,
                                              bool clickable, std::optional<std::string_view> name) {
    InitializeEmpty();
    avatarButton->SetInteractable(clickable);
    fbId = std::move(facebookId);
    UpdateEquippedItems(hat, frame);
    // With an id the default icon stays until a photo is loaded; the face is only for strangers
    // without one.
    if (fbId.empty() && name) SetGuestFace(*name);
}

void UserAvatarDisplay::InitializeEmpty() {
    ResetDefaults();
    isLocalUser = false;
    avatarButton->SetInteractable(false);
}

void UserAvatarDisplay::ResetDefaults() {
    // A picture still on its way now carries an older number and will not be shown.
    ++resets;
    DestroyDownloadedTexture();
    EnableDefaultAvatarIcon();
    SetCurrentLevelProgress(0);
    fbId.clear();
    avatarLoaded = false;
    ToggleFrameSpin(false);
    ToggleUsername(false);
    ToggleUserLevel(false);
    leagueTierImage->Owner().SetActive(false);
    UpdateEquippedItems("", "");
    RemoveListenersForAllEvents();
}

void UserAvatarDisplay::UpdateLocalAvatarDisplay() {
    auto const showPicture = [this] { SetAvatar(AuthUserData::Avatar(), false); };
    showPicture();
    // Keeps LoadAvatarForStranger from fetching anything for the local player.
    avatarLoaded = true;

    Listen(EventKeys::AvatarUpdate, showPicture);
    // The reset clears the display and removes these listeners too, so the whole setup is run
    // again.
    Listen(EventKeys::AvatarReset, [this] {
        ResetDefaults();
        UpdateLocalAvatarDisplay();
    });
    Listen(EventKeys::UserNameUpdate, [this](std::string const& name) { SetUserName(name); });
    Listen(EventKeys::LeaguesUpdated, [this] { UpdateLeagueTierIconForLocalUser(); });
    Listen(EventKeys::ItemEquipped, [this](auto const&) { UpdateEquippedItemsForLocalUser(); });

    SetUserName(AuthUserData::UserName());
    UpdateLevel(Quizora::User->Level, Quizora::User->XpForCurrentLevel());
    UpdateLeagueTierIconForLocalUser();
    UpdateEquippedItemsForLocalUser();
}

// The picture.

void UserAvatarDisplay::LoadAvatarForStranger(std::function<void(Picture)> onLoaded) {
    if (avatarLoaded || fbId.empty()) return;
    // Set before the fetch, so a second call does nothing while the first is under way or after it
    // failed; a reset allows another.
    avatarLoaded = true;
    auto const show = [self = Ref(*this), askedAt = resets, onLoaded](std::shared_ptr<Texture const> const& texture) {
        Picture const picture = texture ? Sprite::Whole(texture) : nullptr;
        // A fetch made at reset count 3 is dropped when the widget has been reset to 4 since, or
        // is gone. The callback below still gets the picture.
        if (picture && self && self->resets == askedAt) self->SetAvatar(picture, true);
        if (onLoaded) onLoaded(picture);
    };
    FacebookGateway::FetchFbProfilePicture(fbId, show, ImageFetchPixelSize);
}

void UserAvatarDisplay::SetAvatar(Picture picture, bool discardable) {
    if (Destroyed()) return;
    if (!picture) return EnableDefaultAvatarIcon();
    avatarImage->SetSprite(std::move(picture));
    discardAvatar = discardable;
    ShowOnly(*avatarImage);
}

void UserAvatarDisplay::SetGuestFace(std::string_view name) {
    // The hash picks an index: with 8 faces, a hash of 29 gives 29 % 8 = 5. The table must not be
    // empty, since the remainder by zero is undefined.
    SetAvatar((*guestFaces)[std::hash<std::string_view>()(name) % guestFaces->Length()], false);
}

void UserAvatarDisplay::EnableDefaultAvatarIcon() { ShowOnly(*defaultAvatarIcon); }
void UserAvatarDisplay::EnableMissingAvatarIcon() { ShowOnly(*missingAvatarIcon); }

// One of the three images is active at a time, and the button's target graphic follows it, so that
// it isn't left on a hidden one.
void UserAvatarDisplay::ShowOnly(Image& shown) {
    for (Ref<Image> const& image : {defaultAvatarIcon, missingAvatarIcon, avatarImage})
        image->Owner().SetActive(image == &shown);
    avatarButton->ButtonComponent().SetTargetGraphic(&shown);
}

void UserAvatarDisplay::DestroyDownloadedTexture() {
    // Clears the flag in the same step, so a picture is let go once; one that was set as not
    // discardable is left in the image.
    if (std::exchange(discardAvatar, false)) avatarImage->SetSprite(nullptr);
}

// Hat and frame.

static void Wear(Utilities::PrefabInstantiator& slot, std::string const& item) {
    // Emptied first, so an empty reference leaves the slot bare.
    slot.DestroyObject();
    if (!item.empty()) ItemIconHelper::Instance().SetIcon(slot, ItemIconDescriptor(item));
}

void UserAvatarDisplay::UpdateEquippedItems(std::string const& hat, std::string const& frame) {
    Wear(*hatInstantiator, hat);
    Wear(*frameInstantiator, frame);
}

void UserAvatarDisplay::UpdateEquippedItemsForLocalUser() {
    using enum Model::EquippableItem::Slots;
    UpdateEquippedItems(Model::EquippedItems::GetEquippedItemRef(Hat), Model::EquippedItems::GetEquippedItemRef(Frame));
}

void UserAvatarDisplay::ToggleFrameSpin(bool on) { frameSpinAnimator->SetEnabled(on); }

// Name, level and league.

void UserAvatarDisplay::ToggleUsername(bool on) { userNameText->Owner().SetActive(on); }
void UserAvatarDisplay::SetUserName(std::string_view name) { userNameText->SetText(name); }
void UserAvatarDisplay::ToggleUserLevel(bool on) { levelPanel->SetActive(on); }
void UserAvatarDisplay::SetFullUserLevels(int level) { levelText->SetText(std::to_string(level)); }

void UserAvatarDisplay::SetCurrentLevelProgress(float fraction) {
    levelSlider->SetValue(std::clamp(fraction, 0.f, 1.f));
}

void UserAvatarDisplay::UpdateLevel(int level, LevelStore::XpPair xp) {
    SetFullUserLevels(level);
    SetCurrentLevelProgress(LevelStore::BarOf(level, xp));
}

void UserAvatarDisplay::ChangeLevelValues(std::int64_t totalXp) {
    UpdateLevel(LevelStore::GetLevel(totalXp), LevelStore::GetXpPair(totalXp));
}

// Within one level the bar runs straight from old to new in 0.5 seconds. Otherwise it fills up,
// the number jumps and the bar starts again at 0, with 0.3 seconds for each run: from level 4 at
// 0.7 to level 7 at 0.2 it goes from 0.7 to 1, shows 7, then goes from 0 to 0.2.
void UserAvatarDisplay::AnimateLevelValues(std::int64_t initialXp, std::int64_t finalXp, Callback onComplete,
                                           float speedMultiplier) {
    int const finalLevel = LevelStore::GetLevel(finalXp);
    float const from = LevelStore::BarOf(initialXp);
    float const to = LevelStore::BarOf(finalXp);
    ChangeLevelValues(initialXp);
    if (LevelStore::GetLevel(initialXp) == finalLevel) return FillBar(from, to, 0.5f * speedMultiplier, onComplete);

    float const seconds = 0.3f * speedMultiplier;
    FillBar(from, 1, seconds, [=, this] {
        SetFullUserLevels(finalLevel);
        FillBar(0, to, seconds, onComplete);
    });
}

void UserAvatarDisplay::FillBar(float from, float to, float seconds, Callback onComplete) {
    Tweens::Value(Owner(), from, to, seconds, [this](float fraction) {
        SetCurrentLevelProgress(fraction);
    })->SetOnComplete(std::move(onComplete));
}

void UserAvatarDisplay::ToggleLeagueTier(bool on) {
    leagueTierImage->Owner().SetActive(on);
    // Comes after SetActive, because it hides the icon again when the player's level isn't
    // eligible for leagues.
    if (isLocalUser) UpdateLeagueTierIconForLocalUser();
}

void UserAvatarDisplay::UpdateLeagueTierIconForLocalUser() {
    if (!LeaguesHelper::EligibleForLeagues(Quizora::User->Level)) return leagueTierImage->Owner().SetActive(false);
    SetLeagueTier(LeaguesHelper::MostRecentTier());
}

void UserAvatarDisplay::SetLeagueTier(std::shared_ptr<Model::LeagueTier const> const& tier) {
    if (!tier) return;
    leagueTierImage->SetSprite(leagueTierIcons->Get(tier->IconReference));
    // When the table gives no sprite for the tier's icon, the image is switched off instead of
    // being drawn empty.
    leagueTierImage->SetEnabled(leagueTierImage->OwnSprite() != nullptr);
}

void UserAvatarDisplay::SetOnClickAction(Callback action) { avatarButton->SetAction(std::move(action)); }

void UserAvatarDisplay::Darken(bool tween, Callback onComplete) {
    // The hat and the frame may have changed since the group last looked.
    tintGroup->UnTint();
    tintGroup->ReinitializeComponents();
    // With a tween the callback goes along with its 0.2 seconds; without one the tint is immediate
    // and the callback is invoked before this returns.
    if (tween) return tintGroup->Tint(Utilities::TweenParams(0.2f, std::move(onComplete)));
    tintGroup->Tint();
    SafeInvoke(onComplete);
}

void UserAvatarDisplay::CancelDarkenTweens() { tintGroup->CancelAllRunningTweens(); }
