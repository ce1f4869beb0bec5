/*
 * Poses the gloves from the two scores and mirrors them for the player's colour. The three angles
 * are described fields, so they are set from outside the code.
 */
#include "events/rivals/screens/RivalEventGlovesIcon.h"

#include "ui/ScreenKit.h"

template <> struct Describe<RivalEventGlovesIcon> {
    using Self = RivalEventGlovesIcon;
    static constexpr std::string_view name = "RivalEventGlovesIcon";
    static constexpr FieldList fields{
        Member<&Self::glovesContainer>,
        Member<&Self::rotationForWinning>,
        Member<&Self::rotationForLosing>,
        Member<&Self::rotationForTie>,
    };
};
template struct Registered<RivalEventGlovesIcon>;

void RivalEventGlovesIcon::Initialize(RivalEventHelper::TeamColor playerColor, std::optional<std::int64_t> playerScore,
                                      std::optional<std::int64_t> opponentScore) {
    // One missing score counts as no score at all, which selects the winning pose.
    bool const scored = playerScore && opponentScore;
    // A player with 12000 against 9000 gets the winning angle, 9000 against 12000 the losing one;
    // equal scores, also 0 against 0, get the tie.
    glovesContainer->Transform().SetRotation(!scored || *playerScore > *opponentScore ? rotationForWinning
                                             : *playerScore < *opponentScore          ? rotationForLosing
                                                                                      : rotationForTie);
    // The blue glove is the left one.
    glovesContainer->Transform().SetScale({playerColor == RivalEventHelper::TeamColor::Blue ? 1.0f : -1.0f, 1});
}
