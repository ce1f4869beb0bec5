// Tells how the season pass works.
#pragma once
#include "core/flow/EventKey.h"
#include "ui/dialogs/GenericModal.h"

class BattlePassInfoModal : public GenericModal {
public:
    // Needs no payload, as it looks up the active pass and the user itself.
    void Initialize();

private:
    friend struct Describe<BattlePassInfoModal>;

    // Hidden when the player has no point limits.
    Ref<SceneObject> pointLimitDescriptionContainer;
    Ref<Text> pointLimitDescription;
};

namespace EventKeys {
inline constexpr EventKey<> ShowBattlePassInfoModal{"ShowBattlePassInfoModal"};
}
