/*
 * Picks the translation key for an item, a kind or a rarity and has it translated. The name inside
 * a sentence is the ordinary name, lowered where the language allows it, so changes to GetItemName
 * show up there too.
 */
#include "rewards/ItemNames.h"

#include "events/EventService.h"
#include "events/tugofwar/TugOfWar.h"
#include "lobby/experts/records/Expert.h"
#include "ui/format/TextFormatter.h"

std::string ItemNameHelper::GetItemName(Model::Item const& item) {
    // An expert that the store doesn't know goes on to the item's own name below.
    auto const expert = item.Type == Model::Item::Types::Expert ? ExpertStore::Get(item.Reference) : nullptr;
    if (expert) return Language::Translate(expert->NameReference);
    auto const event = item.Type == Model::Item::Types::CollectionPoint
                           ? EventService::GetMostRecentEventWithPointType(item.Reference)
                           : nullptr;
    // Points get a special name only if an event was found and it has tug of war boards.
    return Language::Translate(event && event->Row().TugOfWarBoards
                                   ? TugOfWar::NameOfPoints(*event, item.NameRawReference)
                                   : item.NameRawReference);
}

std::string ItemNameHelper::GetItemNameInSentence(Model::Item const& item) {
    bool const money = item.Reference == ItemStore::SOFT_CURRENCY || item.Reference == ItemStore::HARD_CURRENCY;
    bool const isCounted = money || item.Type == Model::Item::Types::CollectionPoint;
    // German writes nouns with a capital anywhere in a sentence.
    bool const nounsHaveCapitals = Language::Key() == "de";
    return isCounted && !nounsHaveCapitals ? Utf8::ToLower(GetItemName(item)) : GetItemName(item);
}

std::string ItemNameHelper::GetItemTypeName(Model::Item::Types type) {
    using enum Model::Item::Types;
    if (type == PowerUp) return Language::Translate("item.lifeline");
    if (type == Expert) return Language::Translate("item.expert");
    if (type == GiftBox) return Language::Translate("item.gift_box");
    return "";
}

std::string ItemNameHelper::GetLocalizedRarityString(Model::Item::Rarities rarity) {
    // The key follows the member's name, as in "item.card.rare" for Rare, so renaming a member
    // needs new texts.
    return Language::Translate("item.card." + Utf8::ToLower(EnumExtensions::MemberName(rarity)));
}

std::string TextFormatter::ItemAmount(Model::Item::Types itemType, std::int64_t num) {
    using Types = Model::Item::Types;
    if (itemType == Types::Currency) return Cash(num);
    bool const comesSingly = itemType == Types::GiftBox || itemType == Types::Cosmetic || itemType == Types::Dice;
    // One box, or none, gives an empty text; two go through Count.
    return comesSingly && num <= 1 ? "" : Count(num);
}
