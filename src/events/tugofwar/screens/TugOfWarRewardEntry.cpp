/*
 * Shows one reward tier: the ranks it covers, what they earn, and whether the player stands among
 * them. Initialize keeps a copy of the tier, and UpdateCurrentUserTier tests the rank against that
 * copy, so Initialize has to come first. After that the marking can be repeated for each new rank.
 */
#include "events/tugofwar/screens/TugOfWarRewardEntry.h"

#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "lobby/experts/screens/cards/ExpertMenuIconDisplay.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"

template <> struct Describe<TugOfWarRewardEntry> {
    using Self = TugOfWarRewardEntry;
    static constexpr std::string_view name = "TugOfWarRewardEntry";
    static constexpr FieldList fields{
        Member<&Self::userReward>,        Member<&Self::teamReward>,       Member<&Self::rankRange>,
        Member<&Self::defaultBackground>, Member<&Self::activeBackground>, Member<&Self::avatar>,
    };
};
template struct Registered<TugOfWarRewardEntry>;

// "1", "2-3", "26+".
static std::string RangeOf(Model::TugOfWarBoardInfo::RewardTierData const& tier) {
    std::string const first = NumberText(tier.MinRank);
    // A MaxRank below 1 marks a tier without a lower end: MinRank 26 and MaxRank 0 give "26+".
    if (tier.MaxRank < 1) return first + "+";
    return tier.MaxRank == tier.MinRank ? first : first + "-" + NumberText(tier.MaxRank);
}

void TugOfWarRewardEntry::Initialize(Model::TugOfWarBoardInfo::RewardTierData const& tierData) {
    tier = tierData;
    rankRange->SetText(RangeOf(tier));
    userReward->Initialize(tier.UserReward, {.HideAmountTextIfOneOrLess = true, .Type = tier.IconType});
    teamReward->Initialize(tier.TeamReward, {.HideAmountTextIfOneOrLess = true});
    SetupExpertOnClickForInfoModal();
}

// Takes its icon from teamReward, so it runs after that display has received the reward.
void TugOfWarRewardEntry::SetupExpertOnClickForInfoModal() {
    ExpertMenuIconDisplay::LetExpertTellAboutHimself(teamReward->InstantiatedIcon());
}

// Sets both backgrounds on each call, so an entry that the player has left returns to its default
// look.
void TugOfWarRewardEntry::UpdateCurrentUserTier(int rank) {
    bool const isOwn = tier.RankIsWithinRange(rank);
    activeBackground->SetActive(isOwn);
    defaultBackground->SetActive(!isOwn);
    avatar->Owner().SetActive(isOwn);
    if (isOwn) avatar->InitializeForLocalUser();
}
