/*
 * Shows a full bar for the limit the player has reached, and the limit that the premium pass would
 * bring. Initialize reports the opening, sets the actions for leaving and for buying, then
 * compares the two limits. Both ways out dismiss the dialog with the caller's OnClose.
 */
#include "events/battlepass/screens/dialogs/BattlePassLimitReachedModal.h"

#include "app/Quizora.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/BattlePassPerks.h"
#include "events/battlepass/BattlePassReports.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<BattlePassLimitReachedModal> {
    using Self = BattlePassLimitReachedModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "BattlePassLimitReachedModal";
    static constexpr FieldList fields{Member<&Self::progressBarLimit>, Member<&Self::description>,
                                      Member<&Self::goNowButton>, Member<&Self::okButton>};
};
template struct Registered<BattlePassLimitReachedModal>;

void BattlePassLimitReachedModal::Initialize(BattlePassPromptModalData const& data) {
    QuizoraLogger::BattlePassLimitModalOpen(data.Pass);
    SetCloseAndBackButtonAction([this, data] {
        QuizoraLogger::BattlePassLimitModalLeave(data.Pass);
        Dismiss(data.OnClose);
    });
    // Exactly one of the two buttons shows, depending on whether there is a way to purchase.
    goNowButton->Owner().SetActive(static_cast<bool>(data.GoToPurchase));
    okButton->SetActive(!data.GoToPurchase);
    goNowButton->SetAction([this, data] {
        QuizoraLogger::BattlePassLimitModalButton(data.Pass);
        Dismiss(data.OnClose);
        // Reached only through a button that is hidden when GoToPurchase is empty.
        data.GoToPurchase();
    });

    auto const now = data.Pass.PointLimits(*Quizora::User);
    auto const premium = BattlePassEvents::PurchaseToUnlockPaidRewards(*data.Pass.BattlePassEvent);
    auto const perk = premium ? BattlePassPerks::SoldWith<BattlePassEventPointLimitPerkStore>(*premium) : nullptr;
    // Without a perk for limits, the premium pass changes nothing and the present limits stand.
    auto const later = perk ? BattlePassEventPointLimitsStore::Get(perk->PointLimitsReference) : now;
    int const limit = now ? now->MaximumPointsEarnableDuringPeriod : 0;
    // The limit is reached, so both numbers are the same. With 10 now and 15 from the perk, the
    // bar reads 10 of 10 and the text names 15.
    progressBarLimit->SetText(TextFormatter::Fraction(limit, limit));
    // Falls back to the present limit when no later one is found.
    description->SetText(TranslationStore::Format("battle_pass.limit_modal.line_2",
                                                  {later ? later->MaximumPointsEarnableDuringPeriod : limit}));
}
