/*
 * Fills a sales dialog that praises one benefit, lists the tier's others and may add a badge for a
 * retroactive bonus. Initialize registers the callbacks through the base class, sets the texts,
 * then wires the buy button to BuyButtonClick and logs the appearance. OnShown waits in a field
 * until OnShowComplete, which empties the field as it calls it.
 */
#include "shop/vip/screens/VipTargetedMessageModal.h"

#include "core/collections/ListExtensions.h"
#include "rewards/ItemNames.h"
#include "shop/PurchaseReports.h"
#include "shop/ShopNames.h"
#include "shop/purchases/PurchaseExtensions.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<VipTargetedMessageModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "VipTargetedMessageModal";
    static constexpr FieldList fields{
        Member<&VipTargetedMessageModal::benefitIcons>,
        Member<&VipTargetedMessageModal::benefitIcon>,
        Member<&VipTargetedMessageModal::buyButton>,
        Member<&VipTargetedMessageModal::titleText>,
        Member<&VipTargetedMessageModal::descriptionText>,
        Member<&VipTargetedMessageModal::otherBenefitsText>,
        Member<&VipTargetedMessageModal::durationText>,
        Member<&VipTargetedMessageModal::retroactiveBonusBadge>,
        Member<&VipTargetedMessageModal::retroactiveBonusBadgeEmphasisFontSize>,
    };
};
template struct Registered<VipTargetedMessageModal>;

static std::string DescriptionOf(Model::VIPBenefit const& benefit) {
    std::string const& text = benefit.TargetedMessagingData->RawDescriptionReference;
    // Only the text for bonus coins is formatted with a number, the multiplier as a percentage;
    // other types use the translation as it stands.
    if (benefit.Type != Model::VIPBenefit::Types::BonusCoinsFromShop) return TranslationStore::GetText(text);
    return TranslationStore::Format(text, {TextFormatter::Percent(benefit.BonusCoinsFromShopMultiplier, true)});
}

static std::string OtherBenefits(Model::VIPTier const& tier, Model::VIPBenefit const& praised) {
    // Compares by Reference and not by pointer, so the praised benefit is left out even if the
    // tier holds it as another object.
    auto const others = ListExtensions::Filter(
        tier.Benefits(), [&](auto const& benefit) { return benefit->Reference != praised.Reference; });
    return ListExtensions::Join(
        others, "\n", [](auto const& benefit) { return TextFormatter::LeadingBullet(benefit->DescriptionLong()); });
}

void VipTargetedMessageModal::Initialize(VipTargetedMessageModalData const& message) {
    auto const& benefit = *message.TargetedBenefit;
    auto const& sold = message.VipPurchaseData;
    onShown = message.OnShown;
    AwaitPurchase(message.OnPurchaseSuccess, message.OnPurchaseFailure);
    // Closing hands OnCancel to Dismiss, so neither of the purchase callbacks runs.
    SetCloseAndBackButtonAction([this, onCancel = message.OnCancel] { Dismiss(onCancel); });

    titleText->SetText(TranslationStore::GetText(benefit.TargetedMessagingData->TitleReference));
    descriptionText->SetText(DescriptionOf(benefit));
    // A day has 24 * 60 = 1440 minutes, so 43200 minutes are shown as 30 days.
    durationText->SetText(TranslationStore::Format("vip.upsell_modal.time_amount.default",
                                                   {sold.VipProduct->DurationMinutes / (24 * 60)}));
    // The tier here and the Purchase below are dereferenced without a check, so the message must
    // bring both. BuyButtonClick therefore takes the path through the store.
    otherBenefitsText->SetText(OtherBenefits(*sold.VipProduct->VIPTier(), benefit));
    benefitIcon->SetSprite(benefitIcons->Get(benefit.IconReference));
    ShowBonus(message);

    std::string const product = sold.ProductNameForLogging();
    std::string const type = EnumExtensions::LoggingReference(benefit.Type);
    buyButton->SetLabel(PurchaseExtensions::PriceString(*sold.Purchase));
    // The capture copies the purchase data that `sold` refers to, since the message need not live
    // until the tap.
    buyButton->SetAction([=, this, bonus = message.OptionalRetroactiveBonus] {
        QuizoraLogger::VipModalClick(product, "triggered", type);
        BuyButtonClick(sold, "vip_" + type, bonus);
    });
    QuizoraLogger::VipModalAppear(product, "triggered", type);
}

void VipTargetedMessageModal::ShowBonus(VipTargetedMessageModalData const& message) {
    auto const& bonus = message.OptionalRetroactiveBonus;
    // Without a bonus the badge is hidden and its text is left alone.
    retroactiveBonusBadge->SetActive(bonus != nullptr);
    if (!bonus) return;
    auto const item = ItemStore::Get(bonus->Amount.ItemReference);
    std::string const amount =
        TranslationStore::Format("vip.message.bonus.amount", {TextFormatter::Cash(bonus->Amount.Amount()),
                                                              ItemNameHelper::GetItemNameInSentence(*item)});
    // The amount stands on a line of its own, bold and in the badge's emphasis size, inside a
    // blurb that belongs to the benefit.
    retroactiveBonusBadge->UpdateText(TranslationStore::Format(
        message.TargetedBenefit->TargetedMessagingData->RetroactiveBonusBlurbReference,
        {"\n" + TextFormatter::Bold(TextFormatter::Size(amount, retroactiveBonusBadgeEmphasisFontSize)) + "\n"}));
}

// It also comes back from beneath other dialogs, such as the store's.
void VipTargetedMessageModal::OnShowComplete() { SafeInvoke(std::exchange(onShown, {})); }
