/*
 * Compares the points of the second and third stage boxes with the premium pass and without it.
 * Initialize reports the opening, chooses between the purchase button and the plain one, and looks
 * up the perk sold with the purchase that unlocks the paid rewards. ShowBox then turns each bonus
 * into a row of point icons, or hides the box.
 */
#include "events/battlepass/screens/dialogs/BattlePassExtraPointsPerksModal.h"

#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/BattlePassPerks.h"
#include "events/battlepass/BattlePassReports.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

template <> struct Describe<BattlePassExtraPointsPerksModal> {
    using Self = BattlePassExtraPointsPerksModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "BattlePassExtraPointsPerksModal";
    static constexpr FieldList fields{
        Member<&Self::goButton>,  Member<&Self::okButton>,
        Member<&Self::silverBox>, Member<&Self::silverBoxBattlePassPointInstantiator>,
        Member<&Self::goldenBox>, Member<&Self::goldenBoxBattlePassPointInstantiator>,
    };
};
template struct Registered<BattlePassExtraPointsPerksModal>;

void BattlePassExtraPointsPerksModal::Initialize(BattlePassPromptModalData const& data) {
    QuizoraLogger::BattlePassExtraPointModalOpen(data.Pass);
    SetCloseAndBackButtonAction([this, data] {
        // Leaving is reported only when there was a purchase to turn down.
        if (data.GoToPurchase) QuizoraLogger::BattlePassExtraPointModalLeave(data.Pass);
        Dismiss(data.OnClose);
    });
    // Just one of the two buttons shows. The go button needs GoToPurchase, so its action can call
    // it without a check.
    goButton->Owner().SetActive(static_cast<bool>(data.GoToPurchase));
    okButton->SetActive(!data.GoToPurchase);
    goButton->SetAction([this, data] {
        QuizoraLogger::BattlePassExtraPointModalButton(data.Pass);
        // The dialog is dismissed before the purchase path begins.
        Dismiss(data.OnClose);
        data.GoToPurchase();
    });
    auto const premium = BattlePassEvents::PurchaseToUnlockPaidRewards(*data.Pass.BattlePassEvent);
    auto const perk = premium ? BattlePassPerks::SoldWith<BattlePassEventPointIncreasePerkStore>(*premium) : nullptr;
    // Without a purchase or a perk the list is empty, and both boxes stay hidden.
    auto const bonuses = perk ? perk->BonusPointsFromStageGiftboxes : std::vector<int>();
    // Places count from zero, so 1 and 2 are the second and third box; the first is not shown.
    ShowBox(*silverBox, *silverBoxBattlePassPointInstantiator, bonuses, 1);
    ShowBox(*goldenBox, *goldenBoxBattlePassPointInstantiator, bonuses, 2);
}

// The first box of a stage brings one point, the second two, and so on.
void BattlePassExtraPointsPerksModal::ShowBox(SceneObject& box, Utilities::MultiPrefabInstantiator& points,
                                              std::vector<int> const& bonuses, std::size_t place) {
    // A list that is too short counts as no bonus. With bonuses 0, 1, 3, place 2 has bonus 3 and
    // shows 3 + 2 + 1 = 6 points.
    int const bonus = place < bonuses.size() ? bonuses[place] : 0;
    box.SetActive(bonus >= 1);
    // Clears the icons of an earlier call, which would otherwise add to the new ones.
    points.DestroyAllObjects();
    if (bonus >= 1) points.InstantiateMany(bonus + static_cast<int>(place) + 1);
}
