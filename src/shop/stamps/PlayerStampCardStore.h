// The player's stamp cards, one for each design at most. A card's stamps stand in the record of its reward track.
#pragma once
#include "shop/stamps/PlayerStampCard.h"

namespace Model::PlayerStampCardStore {

inline constexpr std::string_view MODEL = "player_stamp_card";

void Load(bool force = false);
void Unload();

std::vector<PlayerStampCard> All();
inline bool IsEmpty() { return All().empty(); }
// The one that the shop shows.
std::optional<PlayerStampCard> FirstActive();

void Write(PlayerStampCard const& card);
void Delete(PlayerStampCard const& card);

}
