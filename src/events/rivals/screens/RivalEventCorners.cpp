/*
 * Draws both players and the gloves for two paths. A new duel goes through ShowSearch, with an
 * empty spinning corner, and then RevealOpponent; a duel that already exists goes through Show,
 * which fills everything at once. ShowLead serves later score changes.
 */
#include "events/rivals/screens/RivalEventCorners.h"

#include "events/rivals/screens/RivalEventGlovesIcon.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<RivalEventCorners> {
    using Self = RivalEventCorners;
    static constexpr std::string_view name = "RivalEventCorners";
    static constexpr FieldList fields{
        Member<&Self::colors, Optional>, Member<&Self::userAvatar>, Member<&Self::opponentAvatar>,
        Member<&Self::opponentName>,     Member<&Self::gloves>,
    };
};
template struct Registered<RivalEventCorners>;

void RivalEventCorners::SetUpPlayerAvatar(RivalEventHelper::TeamColor playerColor) {
    // The colours are laid out with blue on the left, where the player is, so a red player gets
    // them mirrored by a scale of -1. The field is optional, hence the check.
    if (colors) colors->Transform().SetScale({playerColor == RivalEventHelper::TeamColor::Blue ? 1.0f : -1.0f, 1});
    userAvatar->InitializeForLocalUser();
    userAvatar->ToggleUserLevel(true);
    userAvatar->ToggleLeagueTier(true);
}

void RivalEventCorners::ShowSearch(RivalEventHelper::TeamColor playerColor) {
    SetUpPlayerAvatar(playerColor);
    // No scores are passed, so the gloves take the winning pose.
    gloves->Initialize(playerColor);
    opponentAvatar->InitializeEmpty();
    opponentAvatar->ToggleFrameSpin(true);
    opponentAvatar->EnableMissingAvatarIcon();
    opponentName->SetText(TranslationStore::GetText("pvp.opponent_search_desc"));
}

// Touches neither the player's corner nor the gloves, so ShowSearch has to come first. The spin it
// started is stopped here.
void RivalEventCorners::RevealOpponent(RivalOpponentData const& opponent) {
    SetUpOpponentAvatar(opponent);
    opponentAvatar->ToggleFrameSpin(false);
    TweenHelper::PopForAttention(opponentAvatar->Owner(), 1.2f, 0.6f);
}

void RivalEventCorners::Show(ActiveRivalry const& rivalry) {
    SetUpPlayerAvatar(rivalry.TeamColor);
    SetUpOpponentAvatar(rivalry.Opponent);
    ShowLead(rivalry);
}

void RivalEventCorners::ShowLead(ActiveRivalry const& rivalry) const {
    gloves->Initialize(rivalry.TeamColor, rivalry.PlayerScore, rivalry.Opponent.CurrentScore);
}

// The photo is fetched anew when the rivalry was begun in an earlier session.
void RivalEventCorners::SetUpOpponentAvatar(RivalOpponentData const& opponent) {
    opponentAvatar->InitializeForStranger(opponent.FacebookId, opponent.Hat, opponent.Frame);
    if (opponent.Photo) {
        opponentAvatar->SetAvatar(opponent.Photo, false);
    } else {
        // The guest face fills the corner while the photo loads. An opponent with an empty
        // FacebookId has nothing to load and keeps it.
        opponentAvatar->SetGuestFace(opponent.Name);
        if (!opponent.FacebookId.empty()) opponentAvatar->LoadAvatarForStranger();
    }
    opponentAvatar->ToggleUserLevel(true);
    opponentAvatar->SetFullUserLevels(opponent.Level());
    auto const tier = opponent.LeagueTier();
    // The badge needs both the opponent's consent to show it and a tier that exists; tier may be
    // null here.
    opponentAvatar->ToggleLeagueTier(opponent.ShowLeagueTier() && tier);
    opponentAvatar->SetLeagueTier(tier);
    opponentName->SetText(opponent.Name);
}
