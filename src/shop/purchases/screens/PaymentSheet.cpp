/*
 * Shows the simulated store's payment question: OpenSheet creates the sheet and Initialize fills
 * it, then both buttons and the back key lead to Answer, which closes the sheet and hands on the
 * reply.
 */
#include "shop/purchases/screens/PaymentSheet.h"

#include "engine/objects/Scene.h"
#include "services/purchases/billing/SimulatedStore.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<PaymentSheet> {
    static constexpr std::string_view name = "PaymentSheet";
    static constexpr FieldList fields{Member<&PaymentSheet::productName>, Member<&PaymentSheet::price>,
                                      Member<&PaymentSheet::payButton>, Member<&PaymentSheet::cancelButton>};
};
template struct Registered<PaymentSheet>;

SceneObject& Com::Tarv::Iap::SimulatedStore::OpenSheet(StoreProductWrapper const& product,
                                                       std::function<void(bool)> onAnswer) {
    auto& sheet = Instantiate<PaymentSheet>(*Template::Get("shop/PaymentSheet"));
    Scenes::KeepForever(sheet.Owner());
    sheet.Initialize(product, std::move(onAnswer));
    return sheet.Owner();
}

void PaymentSheet::Initialize(Com::Tarv::Iap::StoreProductWrapper const& product, std::function<void(bool)> answer) {
    onAnswer = std::move(answer);
    productName->SetText(product.Title);
    price->SetText(product.LocalizedPriceString);
    payButton->SetAction([this] { Answer(true); });
    cancelButton->SetAction([this] { Answer(false); });
}

void PaymentSheet::Answer(bool paid) {
    // The callback is moved out first, because the sheet is given up before the callback runs and
    // its members should not be needed by then. A second answer finds the member empty and so
    // cannot report twice.
    auto const answer = std::exchange(onAnswer, {});
    Destroy(Owner());
    SafeInvoke(answer, paid);
}
