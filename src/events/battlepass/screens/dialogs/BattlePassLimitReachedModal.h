// Tells that no more crowns come today, and how many would with the premium pass.
#pragma once
#include "events/battlepass/BattlePassPayloads.h"
#include "ui/dialogs/GenericModal.h"

class BattlePassLimitReachedModal : public GenericModal {
public:
    void Initialize(BattlePassPromptModalData const& data);

private:
    friend struct Describe<BattlePassLimitReachedModal>;

    Ref<Text> progressBarLimit;
    Ref<Text> description;
    Ref<JButton> goNowButton;
    Ref<SceneObject> okButton; // in its place where the pass cannot be bought
};
