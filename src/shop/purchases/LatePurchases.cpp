/*
 * Collects purchases per player until someone takes them, and then shows one at a time. Show picks
 * between the claim modal and a plain message, and either way the purchase's own sequel runs when
 * the dialog is done, followed by onComplete.
 */
#include "shop/purchases/LatePurchases.h"

#include "core/flow/EventManager.h"
#include "rewards/RewardPayloads.h"
#include "rewards/records/Item.h"
#include "services/authentication/SamePlayer.h"
#include "services/language/records/Translation.h"
#include "ui/dialogs/ConfirmationModalData.h"

namespace {
struct Unseen {
    std::vector<StorePurchaseSuccessData> Purchases;
};
}

void LatePurchases::Add(StorePurchaseSuccessData purchase) {
    StateOfPlayer<Unseen>().Purchases.push_back(std::move(purchase));
}

std::vector<StorePurchaseSuccessData> LatePurchases::Take() {
    // Reading and emptying are one step, so a second call returns nothing until Add has run again.
    return std::exchange(StateOfPlayer<Unseen>().Purchases, {});
}

void LatePurchases::Show(StorePurchaseSuccessData const& purchase, Callback onComplete) {
    auto granted = purchase.GrantedRewards;
    if (purchase.Bonus) granted.Append(purchase.Bonus->Granted);
    // Holds copies, because the dialog calls it after this function has returned.
    Callback const follow = [purchase, onComplete = std::move(onComplete)] { purchase.ShowWhatFollows(onComplete); };
    // What a season's pass brings has no picture.
    auto& items = granted.GrantedItems.BaseItemAmounts;
    for (auto const& perk : items.ByType(Model::Item::Types::Perk)) items.erase(perk);
    // With a perk and 100 coins the claim modal shows just the coins. With a perk alone nothing is
    // left to picture, hence the message.
    if (granted.IsEmpty())
        EventManager::Trigger(EventKeys::ShowConfirmationModal, ConfirmationModalData::Saying("late_purchase", follow));
    else
        EventManager::Trigger(EventKeys::ShowItemClaimModal,
                              {.Title = TranslationStore::GetText("late_purchase.title"),
                               .GrantedRewards = granted,
                               .Description = TranslationStore::GetText("late_purchase.description"),
                               .OnComplete = follow});
}
