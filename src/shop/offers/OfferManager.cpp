/*
 * Starts, lists and ends the player's limited-time offers. Load reads the records and notes which
 * groups are shown; the lists, the limit and the priorities then look at running offers of those
 * groups. Trigger narrows the groups that fit a place down to a few offers, stores a record for
 * each and announces it. A purchase may queue a chained offer, which Trigger starts when the lobby
 * is entered while it is ready for new offers.
 */
#include "shop/offers/OfferManager.h"

#include "core/chance/DataStructureTools.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/SessionData.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "events/EventService.h"
#include "lobby/features/FeatureManager.h"
#include "services/bundles/TempAssetBundle.h"
#include "shop/offers/ChainedOfferManager.h"
#include "shop/offers/OfferCriteriaHelper.h"
#include "shop/offers/OfferReports.h"
#include "shop/offers/PlayerOfferStore.h"
#include "shop/records/Offer.h"
#include "shop/records/Purchase.h"

namespace OfferManager {
namespace {

using TriggerKind = Model::OfferGroup::Trigger;

// The groups whose offers are shown while they run. What ran when the game loaded without server time is not among
// them.
struct ShownGroups {
    bool Loaded = false;
    std::set<std::string> References;
};

// An end so far ahead was stored while the clock was wrong. What ended then would run again.
bool OutlivesItself(Model::PlayerOffer const& record) {
    auto const group = record.OfferGroup();
    if (!group || record.IsSetLtoOffer()) return false;
    // The longest run that the data allows. With a duration of 60 minutes, a minimum of 30 and no
    // chained runtime it is one hour, so a record with more than two days and one hour left is
    // ended. A negative chained runtime drops out of the maximum.
    TimeSpan const run = std::max<TimeSpan>(
        std::chrono::minutes(std::max(group->DurationMinutes, group->MinDurationMinutes)),
        std::chrono::seconds(ChainedOfferManager::GetDataForChainedOffer(*record.Offer()).RuntimeInSeconds));
    return record.TimeRemaining() > run + std::chrono::days(2);
}

void SweepOfferStore() {
    auto& shown = RunState<ShownGroups>().References;
    shown.clear();
    if (!ABTests::IsActive(ABTests::LTO) || !QzoSystemTime::HasServerTime()) return;
    for (auto const records = PlayerOfferStore::All(); auto const& [group, record] : records)
        if (OutlivesItself(record)) record.End();
    for (auto const& [group, record] : PlayerOfferStore::All())
        if (record.OfferGroup() && !record.IsSetLtoOffer()) shown.insert(group);
}

void Show(Model::PlayerOffer const& record) {
    RunState<ShownGroups>().References.insert(record.Offer()->GroupReference);
}

template <class Condition> bool AnyActive(Condition holds) {
    auto const& shown = RunState<ShownGroups>().References;
    return std::ranges::any_of(PlayerOfferStore::All(), [&](auto const& entry) {
        return shown.contains(entry.first) && entry.second.Active() && holds(entry.second);
    });
}

bool ShowsInMiniStore(Model::PlayerOffer const& record) {
    auto const group = record.OfferGroup();
    return group && group->ShowsInMiniStore;
}

bool ReminderIsDue(Model::PlayerOffer const& record) {
    int const minutes = record.OfferGroup()->ReminderMinutes;
    // With 30 minutes and an offer last seen at 12:00, the reminder is due from 12:30. A negative
    // number turns it off.
    return minutes >= 0 &&
           QzoSystemTime::Now() >= SessionData::LTOOfferLastSeen(record.OfferReference) + std::chrono::minutes(minutes);
}

void SortByRankThenExpiry(PlayerOffers& offers) {
    std::ranges::sort(offers, std::less(), [](Model::PlayerOffer const& record) {
        auto const group = record.OfferGroup();
        // Priority is negated so that the highest comes first, in 64 bits because the lowest int
        // has no positive counterpart. Among equals the earlier end goes first, then the reference
        // settles the order.
        return std::tuple(-std::int64_t{group->Priority}, record.ExpiresAt, group->Reference);
    });
}

// The last one that reaches the bar, which rises with each.
std::shared_ptr<Model::Offer const> PickNext(Groups const& groups, Offers const& picked, int& bar) {
    // With a low bar and eligible groups of priority 3, 7 and 5, the candidate is first 3, then 7,
    // and 5 falls below the bar. The bar stays at 7 for the next call, which then finds nothing
    // new unless another group has 7 or more, or PriorityOverride. Such a group gets in from below
    // without lowering the bar.
    std::shared_ptr<Model::Offer const> candidate;
    for (auto const& group : groups) {
        if (group->Priority < bar && !group->PriorityOverride) continue;
        auto const best = group->GetHighestPriorityEligibleOffer();
        if (!best || ListExtensions::Contains(picked, best)) continue;
        candidate = best;
        bar = std::max(bar, group->Priority);
    }
    return candidate;
}

bool SellsDice(Model::Offer const& offer) {
    return std::ranges::any_of(offer.Choices, [](auto const& choice) {
        auto const sold = choice.Purchase();
        return sold && std::ranges::count(sold->Output, ItemStore::DICE, &Model::ItemAmountWithData::ItemReference) > 0;
    });
}

}

void Load(bool force) {
    auto& shown = RunState<ShownGroups>();
    if (shown.Loaded && !force) return;
    PlayerOfferStore::Load(force);
    if (ABTests::IsActive(ABTests::CHAINED_LTOS)) ChainedOfferManager::LoadData();
    // Comes after both loads, as it compares the stored records with the runtimes of chained
    // offers.
    SweepOfferStore();
    shown.Loaded = true;
}

void Unload() {
    RunState<ShownGroups>() = {};
    ChainedOfferManager::Unload();
}

// What runs.

PlayerOffers CurrentlyActiveOffers() {
    auto const& shown = RunState<ShownGroups>().References;
    PlayerOffers offers;
    // Records without a group are left out here, so sorting and the other users of this list can
    // read the group unchecked.
    for (auto const& [group, record] : PlayerOfferStore::All())
        if (shown.contains(group) && record.Active() && record.OfferGroup()) offers.push_back(record);
    SortByRankThenExpiry(offers);
    return offers;
}

PlayerOffers CurrentlyActiveOffersShowableInMiniStore() {
    return ListExtensions::Filter(CurrentlyActiveOffers(), ShowsInMiniStore);
}

PlayerOffers CurrentlyUnseenActiveOffers() {
    return ListExtensions::Filter(CurrentlyActiveOffers(), [](auto const& record) { return !record.HasBeenSeen; });
}

PlayerOffers CurrentlyActiveOffersWithExpiredReminderTimer() {
    return ListExtensions::Filter(CurrentlyActiveOffers(), ReminderIsDue);
}

bool HasActiveOffer() {
    return AnyActive([](auto const&) { return true; });
}

bool HasActiveOfferShowableInMiniStore() { return AnyActive(ShowsInMiniStore); }

std::optional<Model::PlayerOffer> NextExpiringOffer() {
    auto const offers = CurrentlyActiveOffers();
    // The list is ordered by priority first, so this is the one that ends soonest among those of
    // the highest priority.
    return offers.empty() ? std::nullopt : std::optional(offers.front());
}

int ConcurrentOfferLimit() { return SettingsStore::GetInt(Model::Settings::LTO_MAX_CONCURRENT); }

bool AtConcurrentOfferLimit() { return std::cmp_greater_equal(CurrentlyActiveOffers().size(), ConcurrentOfferLimit()); }

int GetTopGroupPriority() {
    // With nothing running, the lowest int lets a group of whatever priority pass the bar.
    int top = std::numeric_limits<int>::min();
    for (auto const& record : CurrentlyActiveOffers()) top = std::max(top, record.OfferGroup()->Priority);
    return top;
}

bool CheckIfReadyForNewOffer() {
    return ABTests::IsActive(ABTests::LTO) && FeatureManager::IsAvailable("offers") && QzoSystemTime::HasServerTime() &&
           !AtConcurrentOfferLimit();
}

// What starts.

PlayerOffers Trigger(OfferTriggerData const& place) {
    PlayerOffers started;
    if (!CheckIfReadyForNewOffer()) return started;
    OfferCriteriaHelper::UpdateValuesBeforeCheckingOffers();
    int const freeSlots = ConcurrentOfferLimit() - static_cast<int>(CurrentlyActiveOffers().size());
    // Read from the inside out: groups that fit, their best offers, then those with art ready and
    // content of use. A slot freed by the later filters is not filled again in this round.
    auto picked = GetOffersThatRespectsContentRestrictions(
        GetOffersThatHaveItemAssetsReady(GetTopOffersInGroups(GetTriggeredGroups(place), freeSlots)));
    // Has to follow the picking, because it clears signals that the criteria have just read.
    OfferCriteriaHelper::UpdateValuesAfterCheckingOffers(place.Trigger);
    if (place.Trigger == TriggerKind::EnterLobby && ChainedOfferManager::HasQueuedOffers()) {
        ProvideChainedOffers();
        // The chained offers go first and may have taken a group. As there is one record for each
        // group, a regular offer of the same group would replace theirs.
        std::erase_if(picked, [](auto const& offer) { return offer->PlayerOfferExists(); });
    }

    for (auto const& offer : picked) {
        started.push_back(ProvideRegularOffer(*offer, place.Trigger));
        // Signals are used up by offers that start, so one dropped by a filter leaves them for
        // later.
        OfferCriteriaHelper::UpdateValuesBasedOnTriggeredOffer(*offer);
    }
    SortByRankThenExpiry(started);
    return started;
}

Groups GetTriggeredGroups(OfferTriggerData const& place) {
    return OfferGroupStore::All([&](Model::OfferGroup const& group) {
        if (!group.MatchesTriggerAndParameter(place.Trigger, place.Parameter) || !group.FilterCriteriaMet() ||
            !group.WithinActiveTime())
            return false;
        auto const former = PlayerOfferStore::Get(group.Reference);
        return !former || (former->WithinActivationLimit() && former->PastCoolDown());
    });
}

Offers GetTopOffersInGroups(Groups const& groups, int freeSlots) {
    Offers picked;
    // Starts at the highest priority that runs: while a 5 is running, a group of 4 needs
    // PriorityOverride to be picked.
    int bar = GetTopGroupPriority();
    while (std::cmp_less(picked.size(), freeSlots)) {
        auto const next = PickNext(groups, picked, bar);
        if (!next) break;
        picked.push_back(next);
    }
    // One that would be over at once would only use up its turn.
    std::erase_if(picked, [](auto const& offer) {
        return offer->CalcDurationMinutesFromCurrent(QzoSystemTime::Now()) <= TimeSpan::zero();
    });
    return picked;
}

Offers GetOffersThatHaveItemAssetsReady(Offers offers) {
    std::erase_if(offers, [](auto const& offer) { return offer->NeedsTempAssets() && !TempAssetBundle::IsReady(); });
    return offers;
}

// Dice are of use only while their event runs.
Offers GetOffersThatRespectsContentRestrictions(Offers offers) {
    if (!EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::DiceEvent))
        std::erase_if(offers, [](auto const& offer) { return SellsDice(*offer); });
    return offers;
}

Model::PlayerOffer ProvideRegularOffer(Model::Offer const& offer, TriggerKind trigger) {
    DateTime const now = QzoSystemTime::Now();
    // Goes on with the group's former record, since GetTriggeredGroups reads the activation limit
    // and the cooldown from it. A blank one serves the first time.
    auto record = PlayerOfferStore::Get(offer.GroupReference).value_or(Model::PlayerOffer());
    record.ActivateForOffer(offer.Reference, trigger, now + offer.CalcDurationMinutesFromCurrent(now));
    PlayerOfferStore::Add(record);
    // Must come before the update event, or listeners that ask for the active offers would not
    // find a newly shown group.
    Show(record);
    QuizoraLogger::OfferStarted(record);
    EventManager::Trigger(EventKeys::LTOUpdate);
    return record;
}

// What ends, and what follows.

void EndOffer(Model::PlayerOffer const& offer) {
    if (!offer.Active() && !offer.IsSetLtoOffer()) return;
    offer.End();
    EventManager::Trigger(EventKeys::LTOUpdate);
}

Model::PlayerOffer ProvideSetLtoOffer(Model::Offer const& offer, DateTime expiresAt) {
    // The caller sets the end. The group is not added to the shown ones, so this record alone does
    // not make it appear in the lists or count towards the limit.
    Model::PlayerOffer const record(offer.Reference, TriggerKind::None, expiresAt);
    PlayerOfferStore::Add(record);
    return record;
}

void QueueChainedLtoOfferIfAble(Model::Offer const& offer, std::string const& originatingPurchaseReference) {
    auto const group = offer.Group();
    if (!ABTests::IsActive(ABTests::CHAINED_LTOS) || !group->ChainEnabled || AtConcurrentOfferLimit()) return;
    // The chance is a fraction: with 0.25, a draw of 0.1 goes on and one of 0.25 or more stops.
    // Forcing skips the draw.
    if (!ChainedOfferManager::ShouldForceChainedOffer() &&
        Random(DataStructureTools::GetRandomSeed()).NextDouble() >= group->ChainPercentChance)
        return;

    auto const pools = ChainedOfferManager::FilterEligiblePools(
        CurrentlyActiveOffers(), ListExtensions::Filter(group->ChainedOfferPools, &Model::ChainedOfferPool::Enabled));
    OrderedMap<int, float> weights;
    for (std::size_t i = 0; i < pools.size(); ++i)
        weights.insert_or_assign(static_cast<int>(i), static_cast<float>(pools[i].Weight));
    if (pools.empty()) return;
    auto const& pool = pools[static_cast<std::size_t>(DataStructureTools::ChooseByWeight(weights))];
    if (!pool.OfferGroup()) return;
    // Even a chained offer has to pass the priority bar set by what runs, meet its criteria and
    // have time left.
    auto const next = GetTopOffersInGroups({pool.OfferGroup()}, 1);
    if (!next.empty()) ChainedOfferManager::QueueOffer(*next.front(), offer, originatingPurchaseReference, pool);
}

// Only the newest is presented as new.
void ProvideChainedOffers() {
    DateTime const now = QzoSystemTime::Now();
    bool first = true;
    // Holds the new records and the clearing of the queue together, so that an offer is not stored
    // as started while it still waits. Commit has to stay last.
    Com::Tarv::Sqlite::Transaction transaction;
    for (auto const& queued : ChainedOfferManager::QueuedOffers()) {
        auto const& offer = *queued.ChainedOffer;
        TimeSpan const runtime = queued.RuntimeInSeconds >= 0 ? TimeSpan(std::chrono::seconds(queued.RuntimeInSeconds))
                                                              : offer.CalcDurationMinutesFromCurrent(now);
        Model::PlayerOffer const record(offer.Reference, TriggerKind::EnterLobby, now + runtime);
        PlayerOfferStore::Add(record);
        if (!std::exchange(first, false)) record.MarkAsSeen();
        Show(record);
        QuizoraLogger::OfferStarted(record, queued);
    }
    ChainedOfferManager::ClearQueue();
    transaction.Commit();
}

}
