// How many of each item the player has. Rules go through Model::User, which knows what a grant or a spend brings with
// it.
#pragma once
#include "data/local/PlayerData.h"

namespace Model {

struct PlayerItem : PlayerRecord<PlayerItem> {
    using PlayerRecord::PlayerRecord;
    std::int64_t Quantity = 0;
};

}

template <> struct Describe<Model::PlayerItem> {
    static constexpr std::string_view model = "player_item";
    static constexpr FieldList fields{Member<&Model::PlayerItem::Quantity>};
};

namespace PlayerItemStore {

void Load(bool force = false);
void Unload();
// Quantities change without an announcement only when this does.
int TimesLoaded();
bool Loaded();

bool OwnsAnything();
// 0 for an item that the player never had.
std::int64_t GetQuantity(std::string_view itemReference);
// Written at once.
void SetQuantity(std::string const& itemReference, std::int64_t quantity);

}
