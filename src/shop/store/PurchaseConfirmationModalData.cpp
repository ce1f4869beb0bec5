/*
 * Fills the data of the confirmation dialog. A builder starts from a plain exchange, whose items
 * are taken as given, or from a catalogue purchase, whose name, price and settled output are
 * looked up. One of two setters then says what the button does, and Build hands the result over as
 * a shared object.
 */
#include "shop/store/PurchaseConfirmationModalData.h"

#include "rewards/ItemNames.h"
#include "services/language/records/Translation.h"
#include "shop/purchases/PurchaseExtensions.h"
#include "shop/records/Purchase.h"

using ConfirmationBuilder = PurchaseConfirmationModalData::Builder;

ConfirmationBuilder ConfirmationBuilder::BuilderForGenericContext(Model::ItemAmountWithData input,
                                                                  Model::ItemAmountWithData output) {
    Builder builder;
    // Must come before the output is moved away below. An unknown item leaves the name empty.
    if (auto const item = ItemStore::Get(output.ItemReference)) builder.data.Name = ItemNameHelper::GetItemName(*item);
    builder.data.InputItem = std::move(input);
    builder.data.MainOutputItem = std::move(output);
    return builder;
}

ConfirmationBuilder ConfirmationBuilder::BuilderForStoreContext(std::shared_ptr<Model::Purchase const> purchase,
                                                                bool allowImmediateDiceRolls) {
    Builder builder;
    auto& data = builder.data;
    data.Name = purchase->ProductName();
    data.InputItem = {purchase->InputItem, purchase->GetInputQuantity()};
    data.SpecificPriceString =
        data.InputItem.BaseAmount < 1 ? TranslationStore::GetText("free") : PurchaseExtensions::PriceString(*purchase);
    data.AllowImmediateDiceRolls = allowImmediateDiceRolls;

    // The main item is shown without the VIP bonus, which is kept apart: of 120 coins with 20 from
    // VIP, 100 go to MainOutputItem and 20 to VipBonusQuantity.
    auto const [output, vipBonus] = purchase->SettleOutput();
    if (!output.empty()) {
        data.MainOutputItem = output.front();
        data.OtherOutputItems.assign(output.begin() + 1, output.end());
    }
    // The bonus list skips items without a bonus, so its first entry may belong to one of the
    // other outputs.
    if (!vipBonus.empty() && vipBonus.front().ItemReference == data.MainOutputItem.ItemReference)
        data.VipBonusQuantity = vipBonus.front().Amount();
    // Moved last, because everything above still reads through the pointer.
    data.Purchase = std::move(purchase);
    return builder;
}

ConfirmationBuilder& ConfirmationBuilder::SetPurchaseButtonActionForGenericContext(
    bool canAfford, std::shared_ptr<OutOfCurrencyModalData> outOfCurrencyModalData,
    std::function<GrantedRewards()> consumeInputAndGrantOutput, Callback onPurchaseSuccess) {
    data.PurchaseButtonAction = GenericAction{canAfford, std::move(outOfCurrencyModalData),
                                              std::move(consumeInputAndGrantOutput), std::move(onPurchaseSuccess)};
    return *this;
}

ConfirmationBuilder& ConfirmationBuilder::SetPurchaseButtonActionForStoreContext(StorePurchaseData request,
                                                                                 Callback onPurchaseFlowStarted) {
    data.PurchaseButtonAction = StoreAction{std::move(request), std::move(onPurchaseFlowStarted)};
    return *this;
}

std::shared_ptr<PurchaseConfirmationModalData> ConfirmationBuilder::Build() {
    if (std::holds_alternative<std::monostate>(data.PurchaseButtonAction))
        throw MissingArgument("Attempting to initialize Purchase Confirmation Modal without a Purchase Button action");
    // Leaves default data behind, button action included, so a second Build throws until an action
    // is set again.
    return std::make_shared<PurchaseConfirmationModalData>(std::exchange(data, {}));
}
