/*
 * Offers the premium pass for sale, either because the player asked or as a prompt. Initialize
 * chooses the rewards and lines to show from the event's settings, and SetRewardsAndTranslations
 * fits them into the places the dialog has. SetupPurchaseButtons then decides whether the regular
 * purchase, the one with progress, or both are on sale, and SetupButton ties each to its price and
 * action. Reports are sent only for a prompt.
 */
#include "events/battlepass/screens/dialogs/BattlePassPurchaseModal.h"

#include "data/settings/ABTests.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/BattlePassPerks.h"
#include "events/battlepass/BattlePassReports.h"
#include "events/battlepass/BattlePassRewardFlow.h"
#include "rewards/screens/items/ItemDisplay.h"
#include "shop/purchases/PurchaseExtensions.h"
#include "ui/ScreenKit.h"

template <> struct Describe<BattlePassPurchaseModal> {
    using Self = BattlePassPurchaseModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "BattlePassPurchaseModal";
    static constexpr FieldList fields{
        Member<&Self::descriptionEntries>,
        Member<&Self::rewardNames>,
        Member<&Self::rewards>,
        Member<&Self::purchaseButton>,
        Member<&Self::purchaseWithProgressButton>,
        Member<&Self::purchaseProgressTag>,
        Member<&Self::purchaseProgressTagText>,
        Member<&Self::purchaseWithProgressProgressTag>,
        Member<&Self::purchaseWithProgressProgressTagText>,
    };
};
template struct Registered<BattlePassPurchaseModal>;

void BattlePassPurchaseModal::Initialize(BattlePassPurchaseModalData const& data) {
    if (data.IsPrompt) QuizoraLogger::BattlePassPerksModalOpen(data.Pass);
    SetCloseAndBackButtonAction([this, data] {
        if (data.IsPrompt) QuizoraLogger::BattlePassPerksModalLeave(data.Pass);
        Dismiss(data.OnClose);
    });
    auto const& event = *data.Pass.BattlePassEvent;
    // Without a purchase that unlocks the paid rewards, the lines and rewards are left as they
    // are, but the buttons are still set up.
    if (auto const purchase = BattlePassEvents::PurchaseToUnlockPaidRewards(event)) {
        // A prompt uses the settings of the perks dialog. If it has none, or the player opened the
        // dialog, the settings of the purchase dialog apply.
        if (auto const prompt = data.IsPrompt ? BattlePassEvents::PerksModalSettings(event) : nullptr)
            SetRewardsAndTranslations(prompt->RewardsDisplayedInPurchaseModalReference,
                                      prompt->DescriptionsDisplayedInPurchaseModalReference, *purchase);
        else if (auto const asked = BattlePassEvents::PurchaseModalSettings(event))
            SetRewardsAndTranslations(asked->RewardsDisplayedInPurchaseModalReference,
                                      asked->DescriptionsDisplayedInPurchaseModalReference, *purchase);
    }
    SetupPurchaseButtons(data);
}

// What the dialog has no room for is left out.
void BattlePassPurchaseModal::SetRewardsAndTranslations(std::vector<std::string> const& items,
                                                        std::vector<std::string> lines,
                                                        Model::Purchase const& purchase) {
    // The line about the slot goes before the places are filled, so the lines after it move up and
    // leave no gap. This is why the lines are taken by value.
    if (!ABTests::IsActive(ABTests::EXTRA_BOX_SLOT_PERK)) std::erase(lines, "battle_pass.purchase_modal.slot_perk");
    auto const perk = BattlePassPerks::SoldWith<BattlePassEventGiftboxTimeDiscountPerkStore>(purchase);
    for (std::size_t index = 0; index < descriptionEntries.size(); ++index) {
        // With 4 places and 3 lines the fourth is hidden; with 5 lines the fifth is not shown.
        descriptionEntries[index]->SetActive(index < lines.size());
        if (index >= lines.size()) continue;
        // Only this line has a place for a number: the discount of the perk sold with the
        // purchase, or 0 without such a perk.
        bool const namesTheTime = lines[index] == "battle_pass.purchase_modal.giftbox_time_perk";
        rewardNames[index]->SetText(
            namesTheTime ? TranslationStore::Format(lines[index], {perk ? perk->DiscountTimePercentage : 0})
                         : TranslationStore::GetText(lines[index]));
    }
    for (std::size_t index = 0; index < rewards.size(); ++index) {
        // Rewards follow the same rule as the lines, and each one shown stands for a single item.
        rewards[index]->Owner().SetActive(index < items.size());
        if (index < items.size())
            rewards[index]->Initialize(Model::ItemAmount{items[index], 1}, {.ReplaceByAlt = false});
    }
}

void BattlePassPurchaseModal::SetupPurchaseButtons(BattlePassPurchaseModalData const& data) {
    auto const& event = *data.Pass.BattlePassEvent;
    auto const offered = BattlePassEvents::PremiumPassPurchases(event);
    // True only when there is an offer, which lets the next line read the offer without a check of
    // its own.
    bool const withProgress = offered && ABTests::IsActive(ABTests::BP_WITH_PROGRESS);
    bool const onlyWithProgress =
        withProgress && (offered->RemoveRegularPurchaseButton || ForceRemoveRegularPurchaseButton);
    auto const regular = BattlePassEvents::PurchaseToUnlockPaidRewards(event);
    auto const larger = BattlePassEvents::PurchaseToUnlockPaidRewardsWithProgress(event);
    // With progress on sale beside the regular purchase, each has its own button. When only
    // progress is sold, it takes the regular button and this one is hidden. With no progress on
    // sale, this one is hidden too and the regular purchase stands alone.
    SetupButton(*purchaseWithProgressButton, data, withProgress && !onlyWithProgress ? larger : nullptr,
                BattlePassRewardFlow::AttemptPurchasePremiumRewardsWithProgress);
    if (onlyWithProgress)
        SetupButton(*purchaseButton, data, larger, BattlePassRewardFlow::AttemptPurchasePremiumRewardsWithProgress);
    else
        SetupButton(*purchaseButton, data, regular, BattlePassRewardFlow::AttemptPurchasePremiumRewards);

    // The tag about progress follows the larger purchase to whichever button sells it.
    purchaseProgressTag->SetActive(onlyWithProgress);
    purchaseWithProgressProgressTag->SetActive(!onlyWithProgress);
    // Adds the crowns that come with the purchase to those already made: 40 made and 25 bought
    // give 65, and the tag names the highest milestone that 65 can claim.
    std::uint32_t const crowns =
        data.Pass.MaxProgressMade() + (offered ? Clamped<std::uint32_t>(offered->NumOfCrownsWithPurchase) : 0);
    auto const tag = TranslationStore::Format("battle_pass.purchase_progress.tag_text",
                                              {data.Pass.HighestClaimableMilestoneForProgress(crowns)});
    // Both tags get the same text, since only the choice above decides which is shown.
    purchaseProgressTagText->SetText(tag);
    purchaseWithProgressProgressTagText->SetText(tag);
}

void BattlePassPurchaseModal::SetupButton(JButton& button, BattlePassPurchaseModalData const& data,
                                          Purchase const& purchase, void (*attempt)(Model::BattlePassEvent const&)) {
    // A missing purchase hides the button, and its old label and action stay untouched.
    button.Owner().SetActive(purchase != nullptr);
    if (!purchase) return;
    button.SetLabel(PurchaseExtensions::PriceString(*purchase));
    // The action keeps its own copy of the data and the function to call, so one method serves
    // both kinds of purchase.
    button.SetAction([this, data, attempt] {
        if (data.IsPrompt) QuizoraLogger::BattlePassPerksModalButton(data.Pass);
        // The dialog is dismissed before the purchase is attempted.
        Dismiss(data.OnClose);
        attempt(*data.Pass.BattlePassEvent);
    });
}
