/*
 * Fills one row of a leaderboard, which shows either a player or a divider between two zones.
 * Refresh first switches between the two halves and takes over the height of the shown one, then
 * fills it. A row can be refreshed again with other data, so the steps also undo what the last
 * fill left, such as button actions, the reward icon and the background. The pictures of strangers
 * come by a separate call, LoadAvatar.
 */
#include "events/leagues/screens/LeaderboardEntry.h"

#include "core/flow/keys/LobbyKeys.h"
#include "core/scene/LayoutExtensions.h"
#include "lobby/cosmetics/PlayerProfileViewData.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/graphics/TileStampImage.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<LeaderboardEntry> {
    using Self = LeaderboardEntry;
    static constexpr std::string_view name = "LeaderboardEntry";
    static constexpr FieldList fields{
        Member<&Self::mainContent>,
        Member<&Self::dividerContent>,
        Member<&Self::scoreText>,
        Member<&Self::rankText>,
        Member<&Self::nameText>,
        Member<&Self::rewardIconInstantiator>,
        Member<&Self::avatar>,
        Member<&Self::profileButton>,
        Member<&Self::background>,
        Member<&Self::regularBackground>,
        Member<&Self::selfBackground>,
        Member<&Self::selfGrowth>,
        Member<&Self::rankColor>,
        Member<&Self::dividerPromoteIcons>,
        Member<&Self::dividerDemoteIcons>,
        Member<&Self::dividerRewardsPlus>,
        Member<&Self::dividerDescriptionText>,
        Member<&Self::dividerRewardDisplay>,
    };
};
template struct Registered<LeaderboardEntry>;

void LeaderboardEntry::Refresh(Data const& data, View::LeaderboardType leaderboardType) {
    // With neither, the row stays as it was.
    if (!data.Entry && !data.Divider) return;
    TakeRoomFor(data);
    data.Entry ? PopulateAsEntry(*data.Entry, leaderboardType) : PopulateAsDivider(*data.Divider);
}

// An entry wins if both are set, here and in Refresh. The row's own height has to follow its shown
// half, for the two can differ.
void LeaderboardEntry::TakeRoomFor(Data const& data) {
    mainContent->SetActive(data.Entry.has_value());
    dividerContent->SetActive(!data.Entry);
    auto const& shown = (data.Entry ? mainContent : dividerContent)->Transform();
    RectTransformExtensions::SetSizeDeltaY(Transform(), shown.SizeDelta().y);
}

// A player.

void LeaderboardEntry::PopulateAsEntry(Data::EntryData const& data, View::LeaderboardType leaderboardType) {
    nameText->SetText(data.Name);
    scoreText->SetText(TextFormatter::Cash(data.Score));
    SetRank(data.Rank);
    SetRewardsIcon(data.PossibleRewards, data.Type == Data::EntryType::Leagues);
    SetBackground(data.IsSelf, data.Stamp);
    InitializeAvatar(data);

    // Without this, a row that showed another player before would keep that player's action when
    // the new one has no profile to show.
    profileButton->RemoveActions();
    profileButton->SetInteractable(data.ShowProfile);
    if (data.ShowProfile)
        profileButton->SetAction(EventManager::Action(EventKeys::ShowPlayerProfileView, data.Profile(leaderboardType)));
}

void LeaderboardEntry::SetRank(std::int64_t rank) {
    rankText->Owner().SetActive(rank > 0);
    rankText->SetText(NumberText(rank));
}

// Counts only in the text, say from 12 to 9. A rank that SetRank has hidden stays hidden.
void LeaderboardEntry::TweenRank(int prevRank, int newRank, float duration, float delay) {
    TweenHelper::TweenCount(*rankText, prevRank, newRank, duration, [](std::int64_t rank) {
        return NumberText(rank);
    })->SetDelay(delay);
}

void LeaderboardEntry::SetRewardsIcon(std::vector<Model::ItemAmountWithData> const& possibleRewards,
                                      bool forceShowRewardIconSpace) {
    rewardIconInstantiator->DestroyObject();
    // Only the first gift box gets an icon; other rewards don't show in the row.
    auto const box = std::ranges::find(possibleRewards, Model::Item::Types::GiftBox,
                                       [](auto const& reward) { return ItemStore::TypeOf(reward.ItemReference); });
    bool const hasBox = box != possibleRewards.end();
    // The outline of an empty place.
    rewardIconInstantiator->Owner().SetActive(hasBox || forceShowRewardIconSpace);
    // A box shows its icon without the outline. With no box, a league row shows the outline alone,
    // and other rows hide the place altogether.
    rewardIconInstantiator->Owner().Get<Image>()->SetEnabled(!hasBox);
    if (hasBox) ItemIconHelper::Instance().SetIcon(*rewardIconInstantiator, ItemIconDescriptor(*box));
}

void LeaderboardEntry::SetBackground(bool isSelf, std::string const& stamp) {
    background->SetSprite(isSelf ? selfBackground : regularBackground);
    // Sets 0 for others too, or a reused row would keep the growth of the player's own.
    background->Transform().SetSizeDelta({isSelf ? selfGrowth : 0, 0});
    rankText->SetTint(isSelf ? Color{1, 1, 1, 1} : rankColor);
    background->ApplyProperties(stamp);
}

void LeaderboardEntry::InitializeAvatar(Data::EntryData const& data) {
    if (data.IsSelf) {
        avatar->InitializeForLocalUser();
    } else {
        avatar->InitializeForStranger(data.FbId, data.Hat, data.Frame, false, data.Name);
        avatar->SetLeagueTier(data.LeagueTier);
    }
    avatar->ToggleLeagueTier(true);
}

// Refresh doesn't call this. It is for after the fill, which tells the avatar whose picture it is.
void LeaderboardEntry::LoadAvatar() { avatar->LoadAvatarForStranger(); }

// A line between two zones.

void LeaderboardEntry::PopulateAsDivider(Data::DividerData const& data) {
    profileButton->RemoveActions();
    // A divider tells of a promotion or a demotion. With both set, its icons and texts stay as
    // they were.
    if (data.NumPromote && data.NumDemote) return;
    bool const hasReward = data.Reward.has_value();
    // A divider with nothing but a reward shows the promotion icons, too.
    dividerPromoteIcons->SetActive(data.NumPromote || hasReward);
    dividerDemoteIcons->SetActive(data.NumDemote.has_value());
    // "promote" becomes the key leagues_leaderboard_entry.divider.promote_description, with the
    // count and the tier's name as values. Without a tier the name is empty.
    auto const describe = [this](char const* what, int count, LeaguesHelper::Tier const& tier) {
        dividerDescriptionText->SetText(
            TranslationStore::Format(std::string("leagues_leaderboard_entry.divider.") + what + "_description",
                                     {count, tier ? tier->Name() : ""}));
    };
    if (data.NumPromote)
        describe("promote", *data.NumPromote, data.PromoteToTier);
    else if (data.NumDemote)
        describe("demote", *data.NumDemote, data.DemoteToTier);
    else
        dividerDescriptionText->SetText(
            TranslationStore::GetText("leagues_leaderboard_entry.divider.reward_only_description"));
    // The plus joins a promotion to its reward; a reward alone goes without.
    dividerRewardsPlus->SetActive(hasReward && data.NumPromote);
    dividerRewardDisplay->Owner().SetActive(hasReward);
    if (hasReward)
        dividerRewardDisplay->Initialize(*data.Reward, {.HideAmountTextForTypes = {}, .Type = ItemIconHelper::SINGLE});
}
