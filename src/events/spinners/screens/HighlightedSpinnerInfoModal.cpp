#include "events/spinners/screens/HighlightedSpinnerInfoModal.h"

#include "services/analytics/reports/LiveEventReports.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<HighlightedSpinnerInfoModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "HighlightedSpinnerInfoModal";
    static constexpr FieldList fields{Member<&HighlightedSpinnerInfoModal::infoButton>,
                                      Member<&HighlightedSpinnerInfoModal::line1>};
};
template struct Registered<HighlightedSpinnerInfoModal>;

void HighlightedSpinnerInfoModal::Initialize(Data const& data) {
    line1->SetText(TranslationStore::Format("spinner.help_modal.line_1", {data.HoursPerFreeSpin}));
    infoButton->SetAction(data.OnInfo);
    SetCloseAndBackButtonAction([this] { Dismiss(); });
}

void HighlightedSpinnerInfoModal::OnShowComplete() {
    GenericModal::OnShowComplete();
    QuizoraLogger::HighlightedSpinnerHelpModalAppear();
}
