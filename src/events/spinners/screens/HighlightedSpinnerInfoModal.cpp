/*
 * Fills the help dialog of the highlighted spinner from its data and lists each prize with its
 * share of the spins. Initialize hands every pair that Odds yields to a new
 * HighlightedSpinnerChance, which formats the amount and the percentage. The report that the
 * dialog was seen waits for OnShowComplete.
 */
#include "events/spinners/screens/HighlightedSpinnerInfoModal.h"

#include "events/spinners/HighlightedSpinnerFlow.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

// Declared a friend by the modal, because the fields it lists are private.
template <> struct Describe<HighlightedSpinnerInfoModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "HighlightedSpinnerInfoModal";
    static constexpr FieldList fields{Member<&HighlightedSpinnerInfoModal::infoButton>,
                                      Member<&HighlightedSpinnerInfoModal::line1>,
                                      Member<&HighlightedSpinnerInfoModal::odds>};
};
template struct Registered<HighlightedSpinnerInfoModal>;

template <> struct Describe<HighlightedSpinnerChance> {
    static constexpr std::string_view name = "HighlightedSpinnerChance";
    static constexpr FieldList fields{Member<&HighlightedSpinnerChance::reward>,
                                      Member<&HighlightedSpinnerChance::share>};
};
template struct Registered<HighlightedSpinnerChance>;

void HighlightedSpinnerInfoModal::Initialize(Data const& data) {
    line1->SetText(TranslationStore::Format("spinner.help_modal.line_1", {data.HoursPerFreeSpin}));
    infoButton->SetAction(data.OnInfo);
    // Rows of an earlier call go first, so that a second Initialize does not mix two sets of
    // chances.
    odds->DestroyAllObjects();
    // Three entries from Odds give three rows, made in the order in which Odds lists them.
    for (auto const& [reward, share] : Model::HighlightedSpinnerRewardSelection::Odds(*data.Rewards))
        odds->InstantiateOneOfMany<HighlightedSpinnerChance>()->Initialize(reward, share);
    SetCloseAndBackButtonAction([this] { Dismiss(); });
}

void HighlightedSpinnerInfoModal::OnShowComplete() {
    GenericModal::OnShowComplete();
    QuizoraLogger::HighlightedSpinnerHelpModalAppear();
}

void HighlightedSpinnerChance::Initialize(Model::ItemAmountWithData const& prize, float shareOfSpins) {
    reward->Initialize(prize, {.TextFormatter = TextFormatter::Commas});
    share->SetText(TextFormatter::RoundedPercent(shareOfSpins, 1, true, false));
}
