// Two boxing gloves that lean towards whoever leads.
#pragma once
#include "engine/objects/Component.h"
#include "events/rivals/ActiveRivalry.h"

#include <optional>

template <class T> struct Describe;

class RivalEventGlovesIcon : public Component {
public:
    // Without scores it shows how the player would like it.
    void Initialize(RivalEventHelper::TeamColor playerColor, std::optional<std::int64_t> playerScore = {},
                    std::optional<std::int64_t> opponentScore = {});

private:
    friend struct Describe<RivalEventGlovesIcon>;

    Ref<SceneObject> glovesContainer;
    float rotationForWinning = 0;
    float rotationForLosing = 0;
    float rotationForTie = 0;
};
