/*
 * Works out what an offer shows, how long it would run and whether its art is wanted. A record
 * holds references and text keys, so group, criteria, purchases and texts are looked up in their
 * stores when a method needs them. Descriptions of lifeline, event and league offers are completed
 * with what goes on at that moment. Running time and art depend on the dates of the group, and the
 * player's own record is found by group too.
 */
#include "shop/records/Offer.h"

#include "core/collections/ListExtensions.h"
#include "core/texts/Format.h"
#include "core/texts/StringExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/assets/Template.h"
#include "events/EventService.h"
#include "events/leagues/LeaguesHelper.h"
#include "rewards/ItemNames.h"
#include "services/language/records/Translation.h"
#include "shop/offers/PlayerOfferStore.h"
#include "shop/records/OfferCriteria.h"
#include "shop/records/OfferGroup.h"
#include "shop/records/Purchase.h"
#include "shop/store/StoreItemHelper.h"

namespace Model {

std::shared_ptr<Purchase const> OfferChoice::Purchase() const { return PurchaseStore::Get(PurchaseReference); }
std::shared_ptr<Purchase const> OfferChoice::OldPurchase() const { return PurchaseStore::Get(OldPurchaseReference); }

SavingsDiscount OfferChoice::Savings() const {
    auto const sold = Purchase();
    if (!sold) return {};
    float value = 0;
    for (auto const& entry : sold->GetFinalOutput())
        value += StoreItemHelper::GetEquivalentHardCurrencyValue(entry.ItemAmount());
    // Matters as it stands for real money; otherwise the result is a plain ratio: items worth 300
    // gems at a price worth 100 give 3.
    auto const price = static_cast<float>(sold->GetInputQuantity());
    // What costs gems is worth as many gems.
    if (!sold->InAppPurchase())
        return SavingsDiscount(
            value / StoreItemHelper::GetEquivalentHardCurrencyValue({sold->InputItem, sold->GetInputQuantity()}));

    auto const pack = ABTests::IsActive(ABTests::OFFER_BADGE_UPDATE)
                          ? StoreItemHelper::SmallestPurchase(ItemStore::HARD_CURRENCY, true)
                          : StoreItemHelper::ClosestPurchase(ItemStore::HARD_CURRENCY, price, true);
    if (!pack) return {};
    // The bonus of a first purchase is left out, as it would raise the gems of the pack and make
    // the offer look less of a bargain.
    auto const gems = ListExtensions::First(pack->GetFinalOutputWithoutFirstTimeBonus()).Amount();
    return {static_cast<float>(gems), static_cast<float>(pack->GetInputQuantity()), value, price};
}

std::shared_ptr<OfferGroup const> Offer::Group() const { return OfferGroupStore::Get(GroupReference); }

std::vector<std::shared_ptr<OfferCriteria const>> Offer::GetCriteria() const {
    return OfferCriteriaStore::All([&](OfferCriteria const& criterion) { return criterion.Group == CriteriaGroup; });
}

// Who stands at the top can only stay there.
std::string Offer::Name() const {
    auto const group = Group();
    bool const staysOnTop =
        Type == Types::League && group->NameReference == "lto_league_stay_name" && LeaguesHelper::IsAtMaxTier();
    return staysOnTop ? TranslationStore::GetText("lto_league_promote_name") : group->Name();
}

// It names the tier that the player may keep, or reach.
static std::string GetLeagueTierSpecificDescription(OfferGroup const& group, LeagueTier const& current) {
    std::string const& kind = group.DescriptionReference;
    bool const stays = kind == "lto_league_stay_description" || kind == "lto_league_almost_over_description";
    bool const onTop = stays && LeaguesHelper::IsAtMaxTier();
    // The texts for staying, almost over and demotion name the tier one above the current index:
    // at index 3 they speak of tier 4. On top, and for other texts, it stays 3.
    int const index = current.Index + (!onTop && (stays || kind == "lto_league_demote_description") ? 1 : 0);
    auto const& tiers = LeaguesHelper::GetActiveLeague()->Tiers;
    // Searches by the tier's own Index, not by its place in the list. If none has it, the
    // placeholder is filled with nothing.
    auto const tier = std::ranges::find(tiers, index, &LeagueTier::Index);
    return Format(onTop ? TranslationStore::GetText("lto_league_stay_top_tier_description") : group.Description(),
                  {tier == tiers.end() ? "" : tier->Name()});
}

static std::shared_ptr<OfferCriteria const> FirstOf(Offer const& offer,
                                                    std::initializer_list<OfferCriteria::Criteria> kinds) {
    // The order of the criteria decides, not that of the kinds: if two fit, the one that comes
    // first in the store's answer is returned.
    for (auto const& criterion : offer.GetCriteria())
        if (std::ranges::count(kinds, criterion->Criterion)) return criterion;
    return nullptr;
}

std::string Offer::Description() const {
    using enum OfferCriteria::Criteria;
    std::string const text = Group()->Description();
    if (Type == Types::Powerup) {
        // The criterion that the offer answers also names the item for the text. If no such item
        // is found, the text goes back with its placeholder unfilled.
        auto const answered = FirstOf(*this, {PowerUpBottomedOut, PowerUpImpulsed, PowerUpDesired});
        auto const item = answered ? ItemStore::Get(answered->SpecificValue) : nullptr;
        return item ? Format(text, {ItemNameHelper::GetItemName(*item)}) : text;
    }
    if (Type == Types::EventEnd) {
        auto const answered = FirstOf(*this, {MinutesToEventEnd});
        auto const event = std::dynamic_pointer_cast<LiveCollectionEvent>(
            answered ? EventService::GetActiveEventByFeatureReference(answered->SpecificValue) : nullptr);
        auto const points = event ? ItemStore::Get(event->CollectionPointReference()) : nullptr;
        return points ? Format(text, {event->Name(), ItemNameHelper::GetItemName(*points)}) : text;
    }
    // GetLeagueTierSpecificDescription reads the tiers of the active league without a check of its
    // own, so this one must come first.
    if (Type == Types::League && LeaguesHelper::GetActiveLeague())
        if (auto const tier = LeaguesHelper::MostRecentTier()) return GetLeagueTierSpecificDescription(*Group(), *tier);
    return text;
}

ShopPlacements Offer::ShopPlacement() const {
    for (auto const& [placement, name] : Names<ShopPlacements>::entries)
        if (StringExtensions::EqualIgnoringCase(name, ShopPlacementString)) return placement;
    return ShopPlacements::None;
}

bool Offer::IsShopPlacementValid(ShopPlacements placement) const {
    // An offer whose placement is not recognised yields None too, so without this line it would
    // match when asked for None.
    if (placement == ShopPlacements::None) return false;
    return ShopPlacement() == ShopPlacements::All || ShopPlacement() == placement;
}

OfferChoice const* Offer::GetChoiceByPurchaseReference(std::string_view purchaseReference) const {
    auto const choice = std::ranges::find(Choices, purchaseReference, &OfferChoice::PurchaseReference);
    return choice == Choices.end() ? nullptr : &*choice;
}

std::string Offer::GetLoggingReference(std::string const& purchaseReference) const {
    // With two choices, offer "a" bought as "b" is logged as "a.b"; with a single choice just as
    // "a".
    return Choices.size() > 1 ? Reference + "." + purchaseReference : Reference;
}

// Without an end there is nothing to cut off.
TimeSpan Offer::CalcDurationMinutesFromCurrent(DateTime now) const {
    auto const group = Group();
    TimeSpan duration = std::chrono::minutes(group->DurationMinutes);
    if (group->HardCutoff && group->EndTime != DateTime()) {
        // The time left caps the duration: 120 minutes with the end 50 minutes away become 50.
        // After the end the value is negative.
        duration = std::min(duration, group->EndTime - now);
        if (int const step = SettingsStore::GetInt(Settings::LTO_ROUNDING_INTERNVAL_MINUTES); step >= 1)
            duration = TimeSpanExtensions::Round(duration, std::chrono::minutes(step));
    }
    // The minimum comes last and so wins over the cutoff: with 50 minutes left and a minimum of
    // 60, the offer runs 60, past the end of its group.
    return std::max<TimeSpan>(duration, std::chrono::minutes(group->MinDurationMinutes));
}

bool Offer::PlayerOfferExists() const {
    // The record belongs to the group, so another running offer of the same group counts as well.
    auto const record = PlayerOfferStore::Get(GroupReference);
    return record && record->Active();
}

// Its art.

AssetBundleInfo const& Offer::BundleInfo() const {
    static Model::AssetBundleInfo const none;
    return AssetBundleInfo ? *AssetBundleInfo : none;
}

bool Offer::NeedsTempAssets() const {
    auto const isDrawnApart = [](ItemAmountWithData const& entry) {
        auto const type = ItemStore::TypeOf(entry.ItemReference);
        return type == Item::Types::Expert || type == Item::Types::Cosmetic;
    };
    return std::ranges::any_of(Choices, [&](OfferChoice const& choice) {
        auto const sold = choice.Purchase();
        return sold && std::ranges::any_of(sold->Output, isDrawnApart);
    });
}

// What runs, and what starts soon.
bool Offer::ShouldLoadContent() const {
    auto const group = Group();
    if (!ABTests::IsActive(ABTests::LTO) || !group) return false;
    DateTime const soon =
        QzoSystemTime::Now() + std::chrono::hours(SettingsStore::GetInt(Settings::ASSET_BUNDLE_PRELOAD_TIME_HOURS));
    // Preloading asks about the moment that lies the set hours ahead: with 6 hours, a group that
    // starts in 5 and ends in 30 is loaded now. An offer that the player still has keeps its art
    // after the group's time.
    return group->WithinActiveTime() || (group->StartTime <= soon && soon <= group->EndTime) || PlayerOfferExists();
}

void Offer::PrepareContent(Callback onComplete) const {
    // Where nothing is to be fetched the callback runs at once, so the caller need not tell the
    // two cases apart.
    if (ShouldLoadContent() && AssetBundleNeedsToDownloadOrLoad())
        return DownloadOrLoadAssetBundle(false, std::move(onComplete));
    SafeInvoke(onComplete);
}

// This and the three getters below ask for art by a fixed name, which the asset has to carry.
std::shared_ptr<Template const> Offer::PanelHeaderForegroundPrefab() const {
    return GetAsset<Template>("PanelHeaderForeground");
}
std::shared_ptr<Template const> Offer::PanelHeaderBackgroundPrefab() const {
    return GetAsset<Template>("PanelHeaderBackground");
}
std::shared_ptr<Template const> Offer::PanelFrameBackgroundPrefab() const {
    return GetAsset<Template>("PanelFrameBackground");
}
std::shared_ptr<Template const> Offer::BannerPanelFramePrefab() const { return GetAsset<Template>("BannerPanelFrame"); }

}
