/*
 * Changes what the player owns and tells the rest of the game about it. Grant swaps a reward that
 * can't be earned any more, lets the rule for its type redeem it, or passes it on to UnsafeGrant,
 * which adds it to the inventory or has it opened; Consume takes items away. The quantities live
 * in PlayerItemStore, not in this object. UnsafeGrant and Consume raise OnItemUpdate only when
 * they get transaction data, but trigger InventoryChanged for any change they make.
 */
#include "player/User.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/numbers/Numbers.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/StoredDate.h"
#include "data/local/UserDataStore.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "events/streaks/gembash/GemBashEvents.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/goals/PlayerAchievementHelper.h"
#include "match/questions/PlayerChooseQuestionCategories.h"
#include "match/records/PowerUp.h"
#include "player/GrantRules.h"
#include "rewards/PlayerItemStore.h"

namespace Model {
namespace {

constexpr std::string_view boxReward = "gift_box_reward_receive";
constexpr std::string_view boxBonus = "gift_box_reward_receive_bonus";

std::int64_t Sum(std::int64_t quantity, std::int64_t more) {
    // Tested before adding, since signed overflow is undefined. At two below the maximum, adding 5
    // gives the maximum. `more` must not be negative, or the subtraction itself would overflow.
    constexpr auto most = std::numeric_limits<std::int64_t>::max();
    return quantity > most - more ? most : quantity + more;
}

GrantRule const* RuleFor(Item::Types type) {
    auto const rule = GrantRules().find(type);
    return rule == GrantRules().end() ? nullptr : &rule->second;
}

}

User::User(ItemUpdate::Listener itemUpdated) {
    // Added first, or the listener would miss the initial items that SetDefaultValues announces
    // below.
    if (itemUpdated) OnItemUpdate.AddForGood(std::move(itemUpdated));
    // Whoever owns something is no beginner, also when the row that says so was damaged.
    if (FirstTimePlaying() && PlayerItemStore::OwnsAnything())
        UserDataStore::Set(INITIAL_VALUES_SET, true);
    else if (FirstTimePlaying()) {
        SetDefaultValues();
        StoreInitialDataForChooseCategories();
    }
    // Comes after the initial items, because the level follows from the XP that is stored by then.
    UpdateCurrentLevel(TotalXp());
    MigrateLevelProgressionIfCurveChanged();
    if (PlayerExpertStore::Loaded()) CatchUpWithExperts();
}

// A legendary expert who is due comes without a celebration.
void User::CatchUpWithExperts() {
    PlayerExpertStore::UpdateLegendaryExpertData(*this);
    // Clearing the list of new experts right after the update is what leaves out the celebration.
    // The count comes last, as it depends on the updated experts.
    PlayerExpertStore::ClearNewLegendaryExperts();
    UpgradeableExperts = PlayerExpertStore::UpgradeableCount(*this, true);
}

bool User::FirstTimePlaying() { return !UserDataStore::Exists(INITIAL_VALUES_SET); }

void User::SetDefaultValues() {
    TransactionData const data("initial_item_receive", "admin_new_user");
    for (auto const& item : ItemStore::All()) {
        if (item->InitialValue < 1) continue;
        PlayerItemStore::SetQuantity(item->Reference, item->InitialValue);
        OnItemUpdate.Raise(item->Reference, item->InitialValue, 0, data);
    }
    UserDataStore::Set(INITIAL_VALUES_SET, true);
}

void User::StoreInitialDataForChooseCategories() {
    if (auto const categories = PlayerChooseQuestionCategories::Instance())
        categories->SetupChooseCategoriesStateForNewUser();
}

std::int64_t User::ItemCount(std::string const& itemReference) const {
    return PlayerItemStore::GetQuantity(itemReference);
}

int User::LifelineCount() const {
    std::int64_t count = 0;
    // Capped in both steps: the sum stops at the 64-bit maximum and the result at the largest int,
    // so huge quantities never wrap to a negative count.
    for (auto const& powerUp : PowerUpStore::AllKeys()) count = Sum(count, ItemCount(powerUp));
    return Clamped<int>(count);
}

GrantedRewards User::Grant(std::vector<ItemAmountWithData> const& rewards, TransactionData& data) {
    GrantedRewards granted;
    for (auto const& reward : rewards) granted.Append(Grant(reward, data, true));
    return granted;
}

GrantedRewards User::Grant(ItemsToGrant const& items, TransactionData& data) {
    GrantedRewards granted = Grant(items.BaseItemAmounts, data);
    for (auto const& bonus : items.BonusItemAmounts) {
        // This changes the caller's own data: from the first bonus item on, and also after the
        // return, it names the bonus event.
        if (data.EventName == boxReward) data.EventName = boxBonus;
        // Bonus items skip the swap and the Redeem rules of Grant, while the Open and Accompany
        // rules still apply to them.
        UnsafeGrant(bonus.Item, &data, bonus.Amount, true);
        granted.GrantedItems.BonusItemAmounts.push_back(bonus);
    }
    return granted;
}

GrantedRewards User::Grant(ItemAmountWithData const& stated, TransactionData& data, bool activeEventsOnly) {
    // The swap comes before the look at the rules, because the replacement may be of another type
    // and fall under another rule.
    auto const reward = stated.ReplaceWithAltIfCannotEarnMore();
    auto const* rule = RuleFor(ItemStore::TypeOf(reward.ItemReference));
    // A redeemed reward never reaches UnsafeGrant from here, so whatever has to be stored or
    // announced is up to the rule.
    if (rule && rule->Redeem) return rule->Redeem(*this, reward, data);
    if (data.EventName == boxReward)
        data.Data.SetStatus(reward.GiftBoxForcedDrawReference.empty() ? "NULL" : reward.GiftBoxForcedDrawReference);
    return UnsafeGrant(reward.ItemReference, &data, reward.Amount(), activeEventsOnly);
}

GrantedRewards User::UnsafeGrant(std::string const& itemReference, TransactionData* data, std::int64_t quantity,
                                 bool activeEventsOnly) {
    auto const item = ItemStore::Get(itemReference);
    if (quantity <= 0 || !item) return {};

    std::int64_t const before = ItemCount(itemReference);
    ItemGrant grant{itemReference, quantity, before, data, activeEventsOnly};
    GrantedRewards granted;
    auto const* rule = RuleFor(item->Type);
    // An item with an Open rule isn't added to the inventory here: the rule decides what the
    // player gets for it.
    if (rule && rule->Open) {
        granted = rule->Open(*this, grant);
    } else {
        // Accompany runs while the old quantity is still stored. The callback it returns runs once
        // the new one is in place and, for XP, after OnXpGrant.
        auto const afterwards = rule && rule->Accompany ? rule->Accompany(*this, grant) : Callback();
        PlayerItemStore::SetQuantity(itemReference, Sum(before, quantity));
        if (itemReference == ItemStore::XP) OnXpGrant(TotalXp(), data ? data->Source : "");
        SafeInvoke(afterwards);
    }
    granted.GrantedItems.BaseItemAmounts = ItemAmount{itemReference, Clamped<int>(quantity)};
    PlayerAchievementHelper::RecordItemsGranted();

    if (data) OnItemUpdate.Raise(itemReference, quantity, grant.QuantityBefore, *data);
    // The new quantity is read back, not calculated: an opened item may not have been added at
    // all, and a sum may have been capped.
    EventManager::Trigger(EventKeys::InventoryChanged, {itemReference, grant.QuantityBefore, ItemCount(itemReference)});
    return granted;
}

bool User::CanAfford(std::string const& itemReference, std::int64_t quantity) const {
    return ItemCount(itemReference) >= quantity;
}

bool User::CanAfford(ItemAmounts const& price) const {
    // An empty price can be afforded by anybody.
    return std::ranges::all_of(price.AsItemAmountsList(), [this](auto const& amount) { return CanAfford(amount); });
}

bool User::Consume(std::string const& itemReference, TransactionData const* data, std::int64_t quantity) {
    if (quantity == 0) return true;
    // A negative quantity would add items in the subtraction below, so it is refused. Zero has
    // succeeded before this, without any event.
    if (quantity < 0 || !CanAfford(itemReference, quantity)) return false;
    std::int64_t const before = ItemCount(itemReference);
    PlayerItemStore::SetQuantity(itemReference, before - quantity);
    if (itemReference == ItemStore::HARD_CURRENCY) {
        PlayerDynamicCriteriaStore::Instance().AddProgress(DynamicCriteria::FulfillmentType::SpendHardCurrency,
                                                           Clamped<int>(quantity));
        GemBashEvents::CountSpend(quantity);
    }
    if (data) OnItemUpdate.Raise(itemReference, -quantity, before, *data);
    EventManager::Trigger(EventKeys::InventoryChanged, {itemReference, before, before - quantity});
    return true;
}

bool User::Consume(ItemAmounts const& price, TransactionData const& data) {
    // The whole price is checked before anything is taken, so a player who lacks one of the items
    // keeps the others.
    if (!CanAfford(price)) return false;
    for (auto const& amount : price.AsItemAmountsList()) Consume(amount.ItemReference, &data, amount.Amount);
    return true;
}

bool User::ConsumeFreeItem(std::string const& itemReference, TransactionData& data) {
    // Nothing is taken from the inventory here; the use is only reported as a debit. With nobody
    // listening there is no one to report it to, hence false.
    if (OnItemUpdate.Empty()) return false;
    data.Data.SetType("debit");
    OnItemUpdate.Raise(itemReference, 1, ItemCount(itemReference), data);
    return true;
}

DateTime User::InstallDate() const { return StoredInstallDate().value_or(QzoSystemTime::Now()); }

std::optional<DateTime> User::StoredInstallDate() {
    if (!UserDataStore::Exists(START_DATE_KEY)) return std::nullopt;
    DateTime const date = ReadStoredDate("User", UserDataStore::GetString(START_DATE_KEY), DateTime::ParseIso);
    // A default date stands for none. InstallDate then falls back to the present, so the player
    // counts as installed just now.
    return date == DateTime() ? std::nullopt : std::optional(date);
}

// Measures the time that has passed, not calendar dates: 12 hours across a midnight are half a
// day.
int User::DaysSinceInstall() const { return ToInteger<int>(TotalDays(QzoSystemTime::Now() - InstallDate())); }

}
