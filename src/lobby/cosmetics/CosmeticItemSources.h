// Where each cosmetic was won. A claimed reward can then show what it really gave: the hat, or what was paid in its
// place because the player had it already.
#pragma once
#include "rewards/GrantedRewards.h"

namespace Model::CosmeticItemSources {

void Load(bool force = false);
void Unload();
bool Loaded();

// An item keeps its first source.
void RememberSource(GrantedItems const& granted, std::string const& source);
void SetSource(std::string const& itemReference, std::string const& source);

bool IsItemFromSource(std::string const& itemReference, std::string const& source);
ItemAmount GrantedItemFromSource(ItemAmountWithData reward, std::string const& source);

}
