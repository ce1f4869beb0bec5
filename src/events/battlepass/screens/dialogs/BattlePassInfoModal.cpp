/*
 * Opens the help dialog and fills in its line about the point limit. Initialize takes no data: it
 * asks the store for the first active pass and that pass for the limits of the current user.
 * Without a pass there are no limits, and nothing is reported.
 */
#include "events/battlepass/screens/dialogs/BattlePassInfoModal.h"

#include "app/Quizora.h"
#include "events/battlepass/BattlePassReports.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "ui/ScreenKit.h"

template <> struct Describe<BattlePassInfoModal> {
    using Self = BattlePassInfoModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "BattlePassInfoModal";
    static constexpr FieldList fields{Member<&Self::pointLimitDescriptionContainer>,
                                      Member<&Self::pointLimitDescription>};
};
template struct Registered<BattlePassInfoModal>;

void BattlePassInfoModal::Initialize() {
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    auto const pass = Model::PlayerBattlePassStore::FirstActive();
    auto const limits = pass ? pass->PointLimits(*Quizora::User) : nullptr;
    // Hides the line when no limit holds, as its text would have no numbers.
    pointLimitDescriptionContainer->SetActive(limits != nullptr);
    if (pass) QuizoraLogger::BattlePassInfoModalOpen(*pass);
    // The text gives the period in days: 168 hours become 7.
    if (limits)
        pointLimitDescription->SetText(
            TranslationStore::Format("battle_pass.help_modal.line_2_option_1",
                                     {limits->MaximumPointsEarnableDuringPeriod, limits->LimitPeriodInHours / 24}));
}
