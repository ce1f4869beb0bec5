/*
 * Turns a benefit into the text shown to the player, and follows the references from a product to
 * its tier and from a tier through its collections to the benefits. The lists are built anew on
 * each call. A reference without a row is logged and left out, so callers can use the entries
 * without a null check.
 */
#include "shop/records/VIPBenefit.h"

#include "events/giftboxes/free/MoneyPot.h"
#include "services/language/records/Translation.h"
#include "shop/MissingRow.h"
#include "shop/records/VIPProduct.h"
#include "ui/format/TextFormatter.h"

namespace Model {

std::string VIPBenefit::DescriptionShort() const { return TranslationStore::GetText(DescriptionShortReference); }

std::string VIPBenefit::DescriptionLong() const {
    auto const withPercent = [this](float share) {
        return TranslationStore::Format(RawDescriptionLongReference, {TextFormatter::Percent(share, true)});
    };
    switch (Type) {
    case Types::FasterFreeBox: {
        // The text names the share of time saved: with 240 minutes normally and 180 for members, 1
        // - 180 / 240 gives 0.25. A normal interval of zero gives 0 instead of a division by zero.
        auto const normal = static_cast<float>(MoneyPot::IntervalInMinutesNotIncludingAnySpeedUps());
        return withPercent(normal > 0 ? 1 - static_cast<float>(FasterFreeBoxIntervalMins) / normal : 0);
    }
    case Types::BonusCoinsFromShop: return withPercent(BonusCoinsFromShopMultiplier);
    case Types::BonusCardsInShopBoxes: {
        auto const* cards = BonusCardsInShopBoxesAmount > 1 ? "vip.bonus_card.plural" : "vip.bonus_card.singular";
        return TranslationStore::Format(RawDescriptionLongReference,
                                        {BonusCardsInShopBoxesAmount, TranslationStore::GetText(cards)});
    }
    default: return TranslationStore::GetText(RawDescriptionLongReference);
    }
}

VIPBenefits VIPBenefitCollection::VIPBenefits() const {
    Model::VIPBenefits benefits;
    for (auto const& reference : VIPBenefitsReference) {
        if (auto benefit = VIPBenefitStore::Get(reference))
            benefits.push_back(std::move(benefit));
        else
            LogMissingRow("VIP benefit", reference);
    }
    return benefits;
}

// Keeps the order of the collections and drops no duplicates, so a search for the first benefit of
// a type depends on that order.
VIPBenefits VIPTier::Benefits() const {
    VIPBenefits benefits;
    for (auto const& collection : BenefitCollections)
        std::ranges::copy(collection.VIPBenefits(), std::back_inserter(benefits));
    return benefits;
}

std::shared_ptr<VIPTier const> VIPProduct::VIPTier() const { return VIPTierStore::Get(VipTierReference); }

}
