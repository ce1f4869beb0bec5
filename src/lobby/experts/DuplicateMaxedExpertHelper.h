// Cards of an expert who can't rise any more are of no use: a box gives a lifeline of the same rarity for them. Whether
// the expert is at the top is for the caller to ask.
#pragma once
#include "core/chance/Random.h"
#include "events/giftboxes/records/GiftBox.h"
#include "rewards/records/Item.h"
#include "rewards/records/ItemAmountWithData.h"

namespace DuplicateMaxedExpertHelper {

inline constexpr char const* VALID_REPLACEMENT_LIFELINES[]{ItemStore::POWERUP_FIFTY_FIFTY, ItemStore::POWERUP_AUDIENCE,
                                                           ItemStore::POWERUP_QUESTION_SWAP,
                                                           ItemStore::POWERUP_EXTRA_LIFE};

// What is no expert, or has no lifeline of its rarity, stays as it is.
Model::ItemAmount GetReplacementItem(Model::ItemAmount const& cards, Random& random = Torvick::Rand());
Model::ItemAmountWithData GetReplacementItemAmountWithData(Model::ItemAmountWithData const& cards,
                                                           Random& random = Torvick::Rand());
Model::GiftBoxItem GetReplacementGiftBoxItem(Model::GiftBoxItem const& boxItem, Random& random = Torvick::Rand());
ItemStore::Row GetRandomLifelineOfRarity(Model::Item::Rarities rarity, Random& random = Torvick::Rand());

}
