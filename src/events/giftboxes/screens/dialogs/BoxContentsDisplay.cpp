/*
 * Turns a gift box record into the texts of its promise. Coin amounts are scaled by the box's
 * level and its own modifier before they are formatted, and the guaranteed cards go to one label
 * for each rarity.
 */
#include "events/giftboxes/screens/dialogs/BoxContentsDisplay.h"

#include "rewards/ItemNames.h"
#include "rewards/RewardScaler.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<BoxContentsDisplay> {
    using Self = BoxContentsDisplay;
    static constexpr std::string_view name = "BoxContentsDisplay";
    static constexpr FieldList fields{
        Member<&Self::currencyAmountText>,
        Member<&Self::cardAmountText>,
        Member<&Self::rarityLabels>,
    };
};
template struct Registered<BoxContentsDisplay>;

void BoxContentsDisplay::Initialize(Model::GiftBox const& box, int boxLevel) {
    auto const coins = [&](int amount) {
        return TextFormatter::Cash(RewardScaler::ScaleSoftCurrencyForGiftBox(amount, boxLevel, box.CoinScaleMod));
    };
    // The formatted texts are compared, not the numbers, so two amounts that read the same after
    // formatting appear once and not as a range.
    std::string const least = coins(box.MinSoftCurrency()), most = coins(box.MaxSoftCurrency());
    currencyAmountText->SetText(least == most ? least : TextFormatter::Range(least, most));
    cardAmountText->SetText(TextFormatter::Count(box.ItemCount));
    ShowRarities(box);
}

// A box that promises nothing better still holds a common card.
void BoxContentsDisplay::ShowRarities(Model::GiftBox const& box) {
    using enum Model::Item::Rarities;
    constexpr Model::Item::Rarities rarities[]{Common, Uncommon, Rare, Epic};
    // The counts stand in the same order as the rarities above. Minimums of 2 uncommon, 1 rare and
    // 0 epic give 0, 2, 1, 0, which shows the two middle labels only.
    int counts[]{0, box.MinCardsOfRarity(Uncommon), box.MinCardsOfRarity(Rare), box.MinCardsOfRarity(Epic)};
    if (std::ranges::max(counts) <= 0) counts[0] = 1;
    // The shorter list sets the limit, so a layout with fewer labels, or none, is never read past
    // its end.
    for (std::size_t index = 0; index < std::min(rarityLabels.size(), std::size(rarities)); ++index) {
        rarityLabels[index]->Owner().SetActive(counts[index] > 0);
        rarityLabels[index]->UpdateText(TextFormatter::Count(counts[index]) + " " +
                                        ItemNameHelper::GetLocalizedRarityString(rarities[index]));
    }
}
