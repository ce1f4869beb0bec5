#include "player/GrantRules.h"

#include "lobby/cosmetics/EquippedItems.h"
#include "lobby/experts/PlayerExpertStore.h"

std::map<Model::Item::Types, Model::GrantRule>& Model::GrantRules() {
    static std::map<Item::Types, GrantRule> rules{
        {Item::Types::Expert, PlayerExpertStore::CardGrantRule()},
        {Item::Types::Cosmetic, EquippedItems::CosmeticGrantRule()},
    };
    return rules;
}
