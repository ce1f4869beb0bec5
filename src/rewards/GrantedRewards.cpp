/*
 * Adds up, joins and empties the results of a grant, and keeps count of what was shown. Totals are
 * worked out anew on each call from base amounts, bonuses and the lists of boxes and cards. The
 * tracker, in contrast, is filled once, on first use, so what is appended or popped later doesn't
 * change what it expects. Plain copies share it through the pointer.
 */
#include "rewards/GrantedRewards.h"

using Model::ItemAmounts;

ItemAmounts Model::GrantedItems::Total() const {
    ItemAmounts total = BaseItemAmounts;
    for (auto const& bonus : BonusItemAmounts) total.Add({bonus.Item, bonus.Amount});
    return total;
}

std::optional<Model::ItemAmount> Model::GrantedItems::GetBaseItemAmount(std::size_t index) const {
    auto const amounts = BaseItemAmounts.AsItemAmountsList();
    return index < amounts.size() ? std::optional(amounts[index]) : std::nullopt;
}

void GiftBoxRewards::AddRewards(std::string const& reference, std::vector<Model::GrantedItems> const& rewards) {
    // Creates the kind if it is new, even when no rewards are given; such an empty kind stays
    // until it is popped.
    auto& list = (*this)[reference];
    list.insert(list.end(), rewards.begin(), rewards.end());
}

void GiftBoxRewards::AddRewards(GiftBoxRewards const& others) {
    for (auto const& [reference, rewards] : others) AddRewards(reference, rewards);
}

std::optional<Model::GrantedItems> GiftBoxRewards::PopNextAtReference(std::string const& reference) {
    auto* const list = get_if(reference);
    if (!list) return std::nullopt;
    std::optional<Model::GrantedItems> last;
    if (!list->empty()) {
        last = std::move(list->back());
        list->pop_back();
    }
    // The list dies with its entry, so this has to follow the move out of it. A kind that was
    // empty from the start goes here too.
    if (list->empty()) erase(reference);
    return last;
}

std::optional<Model::GrantedItems> GiftBoxRewards::PopNext() {
    // The key is copied because the call may erase the very entry it belongs to. Each pass returns
    // a reward or removes an empty kind, so the loop ends.
    while (!empty())
        if (auto next = PopNextAtReference(std::string(begin()->first))) return next;
    return std::nullopt;
}

// The newest come first: asking for 3 where 2 are left gives those 2, last added in front. Zero or
// less gives none.
std::vector<Model::GrantedItems> GiftBoxRewards::PopMultipleAtReference(std::string const& reference, int wanted) {
    std::vector<Model::GrantedItems> popped;
    for (; wanted > 0; --wanted) {
        auto next = PopNextAtReference(reference);
        if (!next) break;
        popped.push_back(std::move(*next));
    }
    return popped;
}

ItemAmounts GiftBoxRewards::Total() const {
    ItemAmounts total;
    for (auto const& [reference, rewards] : *this)
        for (auto const& granted : rewards) total.AddItemAmounts(granted.Total());
    return total;
}

ItemAmounts GrantedRewards::AllItemsGranted() const {
    ItemAmounts all = GrantedItems.Total();
    all.AddItemAmounts(GiftBoxRewards.Total());
    all.AddItemAmounts(RandomCardRewards.Total());
    return all;
}

// The other's streak bonus, potential extra cards and tracker stay behind as well.
void GrantedRewards::Append(GrantedRewards const& other) {
    GrantedItems.BaseItemAmounts.AddItemAmounts(other.GrantedItems.BaseItemAmounts);
    RandomCardRewards.AddRewards(other.RandomCardRewards);
    GiftBoxRewards.AddRewards(other.GiftBoxRewards);
}

GrantedRewards GrantedRewards::GetDeepCopyOf(GrantedRewards const& rewards) {
    GrantedRewards copy = rewards;
    copy.GrantedItems.PotentialExtraGiftBoxCards.clear();
    // A shared tracker would let amounts recorded on the copy count for the original; the copy
    // builds its own when it is first asked.
    copy.tracker = nullptr;
    copy.future = {};
    return copy;
}

GrantedRewards GrantedRewards::Without(Model::Item::Types type) const {
    GrantedRewards rest = GetDeepCopyOf(*this);
    // Clears the bonuses along with the base amounts, and only the latter are filled in again.
    rest.GrantedItems = {};
    for (auto const& amount : GrantedItems.BaseItemAmounts.AsItemAmountsList())
        if (ItemStore::TypeOf(amount.ItemReference) != type) rest.GrantedItems.BaseItemAmounts.Add(amount);
    return rest;
}

std::shared_ptr<GrantedRewards::AnimatedRewardsTracker> const& GrantedRewards::Tracker() {
    if (!tracker) {
        tracker = std::make_shared<AnimatedRewardsTracker>(AllItemsGranted());
        // Future amounts are read only here, so they must be set before anything asks for the
        // tracker.
        tracker->ToAnimate.AddItemAmounts(future);
    }
    return tracker;
}

// With 10 to animate and 4 recorded, 6 are left. Recording more than was expected makes this
// negative.
int GrantedRewards::GetLeftToAnimate(std::string_view itemReference) {
    return Tracker()->ToAnimate.Amount(itemReference) - Tracker()->Animated.Amount(itemReference);
}

void GrantedRewards::RecordAnimated(std::string const& itemReference, int amount) {
    Tracker()->Animated.Add({itemReference, amount});
}
