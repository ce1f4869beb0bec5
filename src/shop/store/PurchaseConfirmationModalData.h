// What the dialog before a purchase shows and does. It is about a purchase of the catalogue, or about any other
// exchange of one item for another:
//
//     EventManager::Trigger(EventKeys::ShowPurchaseConfirmationModal,
//                           PurchaseConfirmationModalData::Builder::BuilderForStoreContext(purchase, true)
//                               .SetPurchaseButtonActionForStoreContext({purchase, "store"})
//                               .Build());
#pragma once
#include "core/flow/EventKey.h"
#include "shop/records/ShopPlacements.h"
#include "shop/store/SavingsDiscount.h"
#include "shop/store/StorePurchaseData.h"

#include <variant>

// Carries what the dialog before a purchase shows, and what its button does, from the caller to
// the dialog. The nested builder gathers it: a static starter for one of the two contexts, chained
// setters for the optional parts, one button action, then Build. The result travels as a shared
// pointer with the event that shows the dialog; the event that dismisses it carries nothing.
struct OutOfCurrencyModalData;
struct Sprite;

struct PurchaseConfirmationModalData {
    // Only declared here: the builder holds one of these structs by value, so it can't be defined
    // until the struct is complete.
    class Builder;

    // The button sends a request, and the dialog waits for its answer.
    struct StoreAction {
        StorePurchaseData Request;
        Callback OnPurchaseFlowStarted;
    };
    // The button lets the caller take the price and grant the goods.
    struct GenericAction {
        // A snapshot from when the action was set; it does not follow later changes of the
        // player's balance.
        bool CanAfford = false;
        std::shared_ptr<OutOfCurrencyModalData> OutOfCurrency;
        std::function<GrantedRewards()> ConsumeInputAndGrantOutput;
        Callback OnPurchaseSuccess;
    };

    // Null when the builder was started for a generic exchange.
    std::shared_ptr<Model::Purchase const> Purchase;
    Model::ItemAmountWithData InputItem;
    // Stays a default item if the purchase has no output.
    Model::ItemAmountWithData MainOutputItem;
    std::vector<Model::ItemAmountWithData> OtherOutputItems;
    std::shared_ptr<Sprite const> SpecificOutputItemSprite;
    // Filled by the store context; the generic one leaves it without a value.
    std::optional<std::string> SpecificPriceString;
    std::string Name;
    // No value means that none was given, which is not the same as 0 left.
    std::optional<int> RemainingQuantity;
    // Comes on top of MainOutputItem, whose amount excludes it: 100 there and 20 here are 120 in
    // all.
    std::optional<std::int64_t> VipBonusQuantity;
    bool ShowBonusSticker = false;
    bool ShowSavingsSticker = false;
    ::SavingsDiscount SavingsDiscount;
    bool ShowRarityLabel = false;
    bool ShowStoreTopper = false;
    bool AllowImmediateDiceRolls = false;
    // The store context does not take this over from the purchase; it stays None until
    // SetEfficiencyBadgeType is called.
    StoreBadgeType BadgeType = StoreBadgeType::None;
    // Starts as monostate, meaning not chosen yet, which Build rejects. Setting one action
    // replaces the other.
    std::variant<std::monostate, StoreAction, GenericAction> PurchaseButtonAction;
};

// The setters return the builder by reference. A chain that begins with a temporary must therefore
// reach Build within the same expression, or the builder be kept in a variable first.
class PurchaseConfirmationModalData::Builder {
public:
    static Builder BuilderForGenericContext(Model::ItemAmountWithData input, Model::ItemAmountWithData output);
    static Builder BuilderForStoreContext(std::shared_ptr<Model::Purchase const> purchase,
                                          bool allowImmediateDiceRolls);

    Builder& SetCustomOutputItemSprite(std::shared_ptr<Sprite const> sprite) {
        return Set(data.SpecificOutputItemSprite, std::move(sprite));
    }
    Builder& SetRemainingQuantity(std::optional<int> quantity) { return Set(data.RemainingQuantity, quantity); }
    Builder& SetEfficiencyBadgeType(StoreBadgeType type) { return Set(data.BadgeType, type); }
    // Both stickers share one SavingsDiscount, so the figures of the later call replace those of
    // the earlier one.
    Builder& ShowBonusSticker(::SavingsDiscount savings) {
        return Set(data.ShowBonusSticker, true).Set(data.SavingsDiscount, savings);
    }
    Builder& ShowSavingsSticker(::SavingsDiscount savings) {
        return Set(data.ShowSavingsSticker, true).Set(data.SavingsDiscount, savings);
    }
    // Only the flag is cleared; the discount figures stay.
    Builder& HideBonusSticker() { return Set(data.ShowBonusSticker, false); }
    Builder& HideSavingsSticker() { return Set(data.ShowSavingsSticker, false); }
    Builder& ShowRarityLabel() { return Set(data.ShowRarityLabel, true); }
    Builder& HideRarityLabel() { return Set(data.ShowRarityLabel, false); }
    Builder& ShowStoreTopper() { return Set(data.ShowStoreTopper, true); }
    Builder& HideStoreTopper() { return Set(data.ShowStoreTopper, false); }

    // One of these two is needed.
    Builder& SetPurchaseButtonActionForGenericContext(bool canAfford,
                                                      std::shared_ptr<OutOfCurrencyModalData> outOfCurrencyModalData,
                                                      std::function<GrantedRewards()> consumeInputAndGrantOutput,
                                                      Callback onPurchaseSuccess = {});
    Builder& SetPurchaseButtonActionForStoreContext(StorePurchaseData request, Callback onPurchaseFlowStarted = {});

    // The builder is empty afterwards.
    std::shared_ptr<PurchaseConfirmationModalData> Build();

private:
    // T is deduced from both arguments, so the value must have exactly the type of the member.
    // That is why SetRemainingQuantity takes an optional and not a plain int.
    template <class T> Builder& Set(T& member, T value) {
        member = std::move(value);
        return *this;
    }

    PurchaseConfirmationModalData data;
};

namespace EventKeys {
inline constexpr EventKey<std::shared_ptr<PurchaseConfirmationModalData>> ShowPurchaseConfirmationModal{
    "ShowPurchaseConfirmationModal"};
inline constexpr EventKey<> DismissPurchaseConfirmationModal{"DismissPurchaseConfirmationModal"};
}
