// The two corners of a rivalry: the player on the left, the opponent on the right, and the gloves between them.
#pragma once
#include "engine/objects/Component.h"
#include "events/rivals/ActiveRivalry.h"

class RivalEventGlovesIcon;
class Text;
class UserAvatarDisplay;
template <class T> struct Describe;

class RivalEventCorners : public Component {
public:
    // While nobody has been found yet.
    void ShowSearch(RivalEventHelper::TeamColor playerColor);
    void RevealOpponent(RivalOpponentData const& opponent);
    void Show(ActiveRivalry const& rivalry);
    // The gloves alone: the players stay as they are.
    void ShowLead(ActiveRivalry const& rivalry) const;

private:
    friend struct Describe<RivalEventCorners>;

    void SetUpPlayerAvatar(RivalEventHelper::TeamColor playerColor);
    void SetUpOpponentAvatar(RivalOpponentData const& opponent);

    Ref<SceneObject> colors; // blue on the left
    Ref<UserAvatarDisplay> userAvatar;
    Ref<UserAvatarDisplay> opponentAvatar;
    Ref<Text> opponentName;
    Ref<RivalEventGlovesIcon> gloves;
};
