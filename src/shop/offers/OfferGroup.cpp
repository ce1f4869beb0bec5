/*
 * Finds the texts and offers of a group, tells whether its time and trigger fit, and picks its
 * best offer. The manager asks for the time and the trigger first, and for the offer after that.
 */
#include "shop/records/OfferGroup.h"

#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "services/language/records/Translation.h"
#include "shop/offers/OfferCriteriaHelper.h"
#include "shop/records/Offer.h"

namespace Model {

std::shared_ptr<OfferGroup const> ChainedOfferPool::OfferGroup() const {
    return OfferGroupStore::Get(OfferGroupReference);
}

std::string OfferGroup::Name() const { return TranslationStore::GetText(NameReference); }
std::string OfferGroup::Description() const { return TranslationStore::GetText(DescriptionReference); }

std::vector<std::shared_ptr<Offer const>> OfferGroup::Offers() const {
    return OfferStore::All([&](Offer const& offer) { return offer.GroupReference == Reference; });
}

bool OfferGroup::WithinActiveTime() const {
    DateTime const now = QzoSystemTime::Now();
    // A date left at its default leaves that side open; both ends belong to the active time.
    return (StartTime == DateTime() || StartTime <= now) && (EndTime == DateTime() || now <= EndTime);
}

bool OfferGroup::MatchesTriggerAndParameter(Trigger trigger, std::string_view parameter) const {
    // A parameter belongs to the trigger at the same place in the other list. With triggers A, B
    // and parameters "x", "y", B fits "y" but not "x". An empty parameter asks about the trigger
    // alone.
    auto const place = std::ranges::find(Triggers, trigger) - Triggers.begin();
    if (std::cmp_equal(place, Triggers.size())) return false;
    return parameter.empty() || (std::cmp_less(place, TriggerParameters.size()) &&
                                 TriggerParameters[static_cast<std::size_t>(place)] == parameter);
}

std::shared_ptr<Offer const> OfferGroup::GetHighestPriorityEligibleOffer() const {
    auto const eligible = ListExtensions::Filter(
        Offers(), [](auto const& offer) { return OfferCriteriaHelper::IsOfferCriteriaMet(*offer); });
    return ListExtensions::MaxItem(eligible, [](auto const& offer) { return offer->Priority; });
}

}
