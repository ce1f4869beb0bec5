// Whether a prize of an event shows what is paid in its place: a hat that the player has already, unless it came from
// this very event.
#pragma once
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "rewards/AltRewardHelper.h"

inline bool ShowsAlternateOf(std::optional<Model::ItemAmountWithData> const& prize, std::string const& event) {
    return prize && ItemStore::TypeOf(prize->ItemReference) == Model::Item::Types::Cosmetic &&
           !AltRewardHelper::CanEarnMoreOf(*prize) &&
           !Model::CosmeticItemSources::IsItemFromSource(prize->ItemReference, event);
}
