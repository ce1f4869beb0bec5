// A won box finds no slot: reminds the player that the premium pass brings one more.
#pragma once
#include "events/battlepass/BattlePassPayloads.h"
#include "ui/dialogs/GenericModal.h"

class Box;

class BattlePassExtraBoxSlotPerkModal : public GenericModal {
public:
    void Initialize(BattlePassExtraBoxSlotPerkModalData const& data);

private:
    friend struct Describe<BattlePassExtraBoxSlotPerkModal>;

    std::vector<Ref<Box>> boxIcons;
};
