/*
 * Fills the podium with the first entries of a board. The section walks through its places, hides
 * those without an entry, looks up the reward for each rank and passes both to the winner, which
 * sets the texts, the prize and the avatar. It reads entries from the front, so the list must
 * still hold the podium players, in order of rank.
 */
#include "events/leagues/screens/LeaderboardWinner.h"

#include "core/flow/keys/LobbyKeys.h"
#include "data/settings/SettingsStore.h"
#include "events/leagues/records/Leaderboard.h"
#include "lobby/cosmetics/PlayerProfileViewData.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<LeaderboardWinner> {
    static constexpr std::string_view name = "LeaderboardWinner";
    static constexpr FieldList fields{Member<&LeaderboardWinner::scoreText>, Member<&LeaderboardWinner::nameText>,
                                      Member<&LeaderboardWinner::reward>, Member<&LeaderboardWinner::avatar>};
};
template struct Registered<LeaderboardWinner>;

template <> struct Describe<View::LeaderboardWinnersSection> {
    static constexpr std::string_view name = "LeaderboardWinnersSection";
    static constexpr FieldList fields{Member<&View::LeaderboardWinnersSection::winners>};
};
template struct Registered<View::LeaderboardWinnersSection>;

void LeaderboardWinner::Refresh(std::optional<Model::ItemAmount> const& prize, LeaderboardEntryData const& entry,
                                View::LeaderboardType leaderboardType) {
    // The entry must be a player; a line between zones has no record to read here.
    auto const& player = *entry.Entry;
    // Places are used again for other boards, so a missing prize has to hide the former one.
    reward->Owner().SetActive(prize.has_value());
    if (prize) reward->Initialize(*prize, {.TextFormatter = NumberText<std::int64_t>});
    scoreText->SetText(TextFormatter::Commas(player.Score));
    nameText->SetText(player.Name);

    // Set before the avatar is initialized and loaded below.
    avatar->ImageFetchPixelSize = SettingsStore::GetInt(Model::Settings::FACEBOOK_PROFILE_PICTURE_LARGE_PX);
    if (player.IsSelf) {
        avatar->InitializeForLocalUser(true);
    } else {
        // For another player the tier and the loading are separate steps; the local user takes
        // neither here.
        avatar->InitializeForStranger(player.FbId, player.Hat, player.Frame, true, player.Name);
        avatar->SetLeagueTier(player.LeagueTier);
        avatar->LoadAvatarForStranger();
    }
    avatar->SetOnClickAction(EventManager::Action(EventKeys::ShowPlayerProfileView, player.Profile(leaderboardType)));
    avatar->ToggleLeagueTier(true);
}

void View::LeaderboardWinnersSection::Refresh(Model::Leaderboard const& leaderboard,
                                              std::vector<LeaderboardEntryData> const& entries,
                                              LeaderboardType leaderboardType) {
    for (std::size_t i = 0; i < winners.size(); ++i) {
        // With three places and two entries, the third place is hidden and keeps its old content.
        winners[i]->Owner().SetActive(i < entries.size());
        if (i >= entries.size()) continue;
        // Ranks start at 1, so index 0 asks for the reward of rank 1. No reward becomes an empty
        // prize.
        auto const reward = leaderboard.RewardForRank(static_cast<int>(i) + 1);
        winners[i]->Refresh(reward ? std::optional(reward->ItemAmount()) : std::nullopt, entries[i], leaderboardType);
    }
}
