/*
 * Fills the dialog that offers the membership with its benefits, in default or in renewal wording.
 * Initialize registers the purchase callbacks, sets the texts, spreads the benefits over the rows
 * and wires the buy button to the base class. The offer's type chooses the wording, the reason for
 * showing it decides which prompt is noted, and both go to the log.
 */
#include "shop/vip/screens/VipUpsellModal.h"

#include "core/scene/ImageElementExtensions.h"
#include "shop/PurchaseReports.h"
#include "shop/vip/VIPHelper.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

template <> struct Describe<View::VipBenefitGraphic> {
    static constexpr std::string_view name = "VipBenefitGraphic";
    static constexpr FieldList fields{
        Member<&View::VipBenefitGraphic::icons>,
        Member<&View::VipBenefitGraphic::icon>,
        Member<&View::VipBenefitGraphic::descriptionText>,
    };
};
template struct Registered<View::VipBenefitGraphic>;

template <> struct Describe<VipUpsellModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "VipUpsellModal";
    static constexpr FieldList fields{
        Member<&VipUpsellModal::buyButton>,
        Member<&VipUpsellModal::mainDescriptionText>,
        Member<&VipUpsellModal::durationText>,
        Member<&VipUpsellModal::benefitsRows>,
    };
};
template struct Registered<VipUpsellModal>;

void View::VipBenefitGraphic::Initialize(std::string const& iconReference, std::string const& description) {
    // A reference without a sprite hides the icon, while the description is still set.
    ImageExtensions::SetSpriteHideIfNull(*icon, icons->Get(iconReference));
    descriptionText->SetText(description);
}

void VipUpsellModal::Initialize(VipUpsellModalData const& data) {
    AwaitPurchase(data.OnPurchaseSuccess, data.OnPurchaseFailure);
    SetCloseAndBackButtonAction([this, onCancel = data.OnCancel] { Dismiss(onCancel); });
    ShowTexts(data);
    // A product without a tier counts as one without benefits, which switches the rows off.
    auto const tier = data.VipPurchaseData.VipProduct->VIPTier();
    ShowBenefits(tier ? tier->Benefits() : Model::VIPBenefits());

    std::string const product = data.VipPurchaseData.ProductNameForLogging();
    std::string const reason = EnumExtensions::LoggingReference(data.ShowReason);
    std::string const type = EnumExtensions::LoggingReference(data.Type);
    // The purchase data is copied into the action, because `data` is only a reference and need not
    // live until the tap.
    buyButton->SetAction([=, this, sold = data.VipPurchaseData] {
        QuizoraLogger::VipModalClick(product, reason, type);
        BuyButtonClick(sold, "vip_" + type);
    });
    // Only these two reasons are reported to the helper; with another one the dialog is just
    // logged.
    if (data.ShowReason == ShowReason::RenewPrompt) VIPHelper::OnRenewPromptShown();
    if (data.ShowReason == ShowReason::UpsellPrompt) VIPHelper::OnUpsellPromptShown();
    QuizoraLogger::VipModalAppear(product, reason, type);
}

void VipUpsellModal::ShowTexts(VipUpsellModalData const& data) {
    bool const renew = data.Type == Type::Renew;
    // Whole days: 10080 minutes give 7, and a remainder of less than 1440 minutes is dropped.
    int const days = data.VipPurchaseData.VipProduct->DurationMinutes / (24 * 60);
    mainDescriptionText->SetText(TranslationStore::GetText(renew ? "vip.upsell_modal.upsell_description.renew"
                                                                 : "vip.upsell_modal.upsell_description.default"));
    durationText->SetText(TranslationStore::Format(
        renew ? "vip.upsell_modal.time_amount.renew" : "vip.upsell_modal.time_amount.default", {days}));
    buyButton->SetLabel(data.CostText);
}

void VipUpsellModal::ShowBenefits(Model::VIPBenefits const& benefits) {
    // Rounds up so that two rows hold everything: 5 benefits give 3 per row, so the first row
    // takes 0 to 2 and the second 3 and 4. A single benefit goes to the first row and the second
    // is switched off.
    std::size_t const perRow = (benefits.size() + 1) / 2;
    // Runs on from row to row, so no benefit is shown twice.
    std::size_t next = 0;
    for (auto const& row : benefitsRows) {
        // Cleared first, so that another Initialize does not add to the graphics of the last one.
        row->DestroyAllObjects();
        row->Owner().SetActive(next < benefits.size());
        for (std::size_t const end = std::min(next + perRow, benefits.size()); next < end; ++next)
            row->InstantiateOneOfMany<View::VipBenefitGraphic>()->Initialize(benefits[next]->IconReference,
                                                                             benefits[next]->DescriptionLong());
    }
}
