/*
 * Fills one row of a ranking from a leaderboard entry and opens that player's profile when the row
 * is pressed. UpdateDisplay sets the parts anew on each call, hiding or emptying what the entry
 * lacks, so a row can be reused for another player. The picture is a separate step: LoadAvatar is
 * called by the list later, after UpdateDisplay has told the avatar whose it is.
 */
#include "events/guests/screens/ExpertEventUserEntry.h"

#include "core/flow/keys/LobbyKeys.h"
#include "core/scene/ImageElementExtensions.h"
#include "lobby/cosmetics/PlayerProfileViewData.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/graphics/TileStampImage.h"

template <> struct Describe<ExpertEventUserEntry> {
    using Self = ExpertEventUserEntry;
    static constexpr std::string_view name = "ExpertEventUserEntry";
    // The reward displays are listed as "rewards", not under their member's name, so renaming the
    // member leaves that key alone. Only the veil is optional, hence the null check in
    // UpdateDisplay.
    static constexpr FieldList fields{
        Member<&Self::eventIcon>,
        Member<&Self::nameText>,
        Member<&Self::scoreText>,
        Member<&Self::rankText>,
        Member<&Self::avatar>,
        Member<&Self::medal>,
        Member<&Self::medals>,
        Member<&Self::background>,
        Member<&Self::regularBackground>,
        Member<&Self::selfBackground>,
        Member<&Self::button>,
        Field{"rewards", &Self::rewardDisplays},
        Member<&Self::rewardVeil, Optional>,
        Member<&Self::medalsHideRanks>,
        Member<&Self::profileLocation>,
    };
};
template struct Registered<ExpertEventUserEntry>;

void ExpertEventUserEntry::UpdateDisplay(Entry const& entry, std::shared_ptr<Sprite const> icon) {
    eventIcon->SetSprite(std::move(icon));
    nameText->SetText(entry.UserName);
    scoreText->SetText(TextFormatter::Commas(entry.Score));
    SetMedal(entry.Rank);
    SetRewards(entry.PossibleRewards);
    if (rewardVeil) rewardVeil->SetActive(entry.RewardsVeiled);
    SetBackground(entry);
    SetAvatar(entry);
    // The entry and the location are copied into the action, so a later press does not depend on
    // the caller's entry still being there. The profile starts with a newly made stats object, as
    // the entry's stats are not passed.
    button->SetAction([entry, location = profileLocation] {
        EventManager::Trigger(EventKeys::ShowPlayerProfileView, {.UserName = entry.UserName,
                                                                 .FbId = entry.UserFbId,
                                                                 .EntityId = entry.EntityId,
                                                                 .Stats = std::make_shared<PlayerStats>(),
                                                                 .LeagueTier = entry.LeagueTier,
                                                                 .Hat = entry.Hat,
                                                                 .Frame = entry.Frame,
                                                                 .Stamp = entry.Stamp,
                                                                 .Location = location,
                                                                 .IsSelf = entry.IsSelf});
    });
}

void ExpertEventUserEntry::SetMedal(int rank) {
    // Medals are looked up by the rank written as text, and a rank without a sprite hides the
    // image.
    auto const won = medals->Get(NumberText(rank));
    ImageExtensions::SetSpriteHideIfNull(*medal, won);
    // With a medal for rank 2 and medalsHideRanks on, the number is hidden; rank 7 without a medal
    // shows it. A rank of 0 or less shows no number in either case.
    rankText->Owner().SetActive(rank > 0 && !(won && medalsHideRanks));
    rankText->SetText(NumberText(rank));
}

void ExpertEventUserEntry::SetRewards(std::vector<Model::ItemAmountWithData> const& rewards) {
    // Goes through the displays, not the rewards: with three displays and two rewards the third is
    // emptied, and a fourth reward would not be shown.
    for (std::size_t index = 0; index < rewardDisplays.size(); ++index)
        rewardDisplays[index]->Initialize(index < rewards.size() ? std::optional(rewards[index]) : std::nullopt,
                                          {.HideAmountTextIfOneOrLess = true});
}

void ExpertEventUserEntry::SetBackground(Entry const& entry) {
    background->SetSprite(entry.IsSelf ? selfBackground : regularBackground);
    background->ApplyProperties(entry.Stamp);
}

void ExpertEventUserEntry::SetAvatar(Entry const& entry) {
    // Both branches only set up the avatar. The league tier is set after them because it applies
    // to the player and to strangers alike.
    if (entry.IsSelf) {
        avatar->InitializeForLocalUser();
    } else {
        avatar->InitializeForStranger(entry.UserFbId, entry.Hat, entry.Frame, false, entry.UserName);
    }
    avatar->SetLeagueTier(entry.LeagueTier);
    avatar->ToggleLeagueTier(entry.LeagueTier != nullptr);
}

void ExpertEventUserEntry::LoadAvatar() { avatar->LoadAvatarForStranger(); }
