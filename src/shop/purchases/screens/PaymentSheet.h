// The simulated store's question before a payment. The back key says no.
#pragma once
#include "engine/values/Describe.h"
#include "services/purchases/billing/Billing.h"
#include "ui/SystemSheet.h"

class JButton;
class Text;

class PaymentSheet : public SystemSheet {
public:
    void Initialize(Com::Tarv::Iap::StoreProductWrapper const& product, std::function<void(bool paid)> onAnswer);

private:
    friend struct Describe<PaymentSheet>;

    void OnBackKey() override { Answer(false); }
    void Answer(bool paid);

    Ref<Text> productName;
    Ref<Text> price;
    Ref<JButton> payButton;
    Ref<JButton> cancelButton;
    std::function<void(bool)> onAnswer;
};
