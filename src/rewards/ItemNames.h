// Items, their rarities and their kinds in the words of the player's language.
#pragma once
#include "core/texts/EnumNames.h"
#include "rewards/records/Item.h"

namespace EnumExtensions {

inline std::string DisplayString(Model::Item::Rarities rarity) {
    return Language::Translate("item_rarity." + Utf8::ToLower(MemberName(rarity)));
}
inline std::string DisplayStringPlural(Model::Item::Types type) {
    return Language::Translate("item_type_plural." + Utf8::ToLower(MemberName(type)));
}
// The rarer, the higher; -1 for what is no rarity.
inline int SortingIndex(Model::Item::Rarities rarity) { return NameOf(rarity).empty() ? -1 : static_cast<int>(rarity); }
}

namespace ItemNameHelper {

// An expert's card bears the expert's name.
std::string GetItemName(Model::Item const& item);
// Inside a sentence coins, gems and the points of events are ordinary words: "Get 10 gems". Other names keep their
// capital.
std::string GetItemNameInSentence(Model::Item const& item);
// "Lifeline", "Expert" or "Gift box"; empty for every other kind.
std::string GetItemTypeName(Model::Item::Types type);
// As it stands on a card: "Rare"
std::string GetLocalizedRarityString(Model::Item::Rarities rarity);
}

namespace TextFormatter {
// Money as cash, other things as "x3"; a single box, cosmetic or die needs no number.
std::string ItemAmount(Model::Item::Types itemType, std::int64_t num);
}
