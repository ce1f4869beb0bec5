/*
 * Answers whether an offer group's record runs, may run again or belongs to a set puzzle, and ends
 * it or marks it as seen. Offer and group are looked up by reference on each call, and the
 * questions that depend on them answer false when the lookup fails. Activation changes only the
 * object at hand, while End and MarkAsSeen go through AsItStands to the stored record.
 */
#include "shop/offers/PlayerOffer.h"

#include "core/texts/StringExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/SessionData.h"
#include "events/puzzles/records/SetLto.h"
#include "shop/offers/PlayerOfferStore.h"
#include "shop/records/Offer.h"

namespace Model {

static std::string TriggerText(OfferGroup::Trigger trigger) { return StringExtensions::Underscore(NameOf(trigger)); }

// The count goes up on this very object, so a group's total survives only if its former record is
// activated again; a newly constructed one starts at 1.
void PlayerOffer::ActivateForOffer(std::string offerReference, Model::OfferGroup::Trigger trigger, DateTime expiresAt) {
    OfferReference = std::move(offerReference);
    ++TimesActivated;
    Trigger = TriggerText(trigger);
    ExpiresAt = expiresAt;
    HasBeenSeen = false;
}

std::shared_ptr<Model::Offer const> PlayerOffer::Offer() const { return OfferStore::Get(OfferReference); }

std::shared_ptr<Model::OfferGroup const> PlayerOffer::OfferGroup() const {
    auto const offer = Offer();
    return offer ? offer->Group() : nullptr;
}

bool PlayerOffer::Active() const { return ExpiresAt > QzoSystemTime::Now(); }

TimeSpan PlayerOffer::TimeRemaining() const { return std::max(ExpiresAt - QzoSystemTime::Now(), TimeSpan::zero()); }

bool PlayerOffer::WithinActivationLimit() const {
    auto const group = OfferGroup();
    // Zero means no limit. With a limit of 3, counts 0 to 2 pass and 3 does not.
    return group && (group->MaxActivations == 0 || TimesActivated < group->MaxActivations);
}

bool PlayerOffer::PastCoolDown() const {
    auto const group = OfferGroup();
    // The pause counts from the end of the last run: ended at 12:00 with 60 minutes, the group is
    // free from 13:00.
    return group && QzoSystemTime::Now() - ExpiresAt >= std::chrono::minutes(group->CoolDownMinutes);
}

bool PlayerOffer::IsTrigger(Model::OfferGroup::Trigger trigger) const { return Trigger == TriggerText(trigger); }

bool PlayerOffer::IsSetLtoOffer() const {
    auto const offer = Offer();
    if (!offer) return false;
    auto const sells = [&](std::string const& row) {
        auto const tiles = SetLtoRowStore::Get(row);
        // The rows list group references, so every offer of such a group counts as a tile.
        return tiles && std::ranges::count(tiles->OffersReference, offer->GroupReference) > 0;
    };
    auto const holds = [&](std::string const& puzzle) {
        auto const picture = SetLtoPuzzleStore::Get(puzzle);
        return picture && std::ranges::any_of(picture->RowsOfOffersReference, sells);
    };
    return SetLtoStore::Find([&](SetLto const& set) { return std::ranges::any_of(set.PuzzlesReference, holds); }) !=
           nullptr;
}

// If a screen still holds offer A while its group has moved on to B, the references differ and the
// caller leaves B's record alone.
static std::optional<PlayerOffer> AsItStands(PlayerOffer const& seen) {
    auto const offer = seen.Offer();
    auto const stored = offer ? PlayerOfferStore::Get(offer->GroupReference) : std::nullopt;
    return stored && stored->OfferReference == seen.OfferReference ? stored : std::nullopt;
}

void PlayerOffer::End() const {
    auto stored = AsItStands(*this);
    if (!stored) return;
    // Ended by time rather than removed, which keeps the activation count and starts the cool-down
    // now. Active compares strictly, so the offer is over at this very instant.
    stored->ExpiresAt = QzoSystemTime::Now();
    PlayerOfferStore::Write(*stored);
}

void PlayerOffer::MarkAsSeen() const {
    SessionData::UpdateLTOOfferLastSeen(OfferReference);
    auto stored = AsItStands(*this);
    // Only the first sighting is written to the store; the session data above is updated each
    // time.
    if (!stored || std::exchange(stored->HasBeenSeen, true)) return;
    PlayerOfferStore::Write(*stored);
}

}
