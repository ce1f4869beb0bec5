/*
 * Shows progress towards a maximum, with a mark at the amount from which the bank is ready.
 * Initialize stores both limits and places the mark; SetProgress then compares against them, so it
 * has to come second. All amounts must be in the same unit.
 */
#include "events/piggybank/screens/PiggyBankProgressBar.h"

#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/ProgressBar.h"

template <> struct Describe<PiggyBankProgressBar> {
    using Self = PiggyBankProgressBar;
    static constexpr std::string_view name = "PiggyBankProgressBar";
    static constexpr FieldList fields{
        Member<&Self::progressBar>,
        Field{"readyMark", &Self::readyProgressIndicator},
        Field{"fill", &Self::sliderFillBackground},
        Field{"readyIcon", &Self::readyStatusIcon},
        Field{"notReadyIcon", &Self::notReadyStatusIcon},
        Member<&Self::readyBackground>,
        Member<&Self::notReadyBackground>,
    };
};
template struct Registered<PiggyBankProgressBar>;

void PiggyBankProgressBar::Initialize(std::int64_t ready, std::int64_t max) {
    progressBar->Initialize(static_cast<float>(max));
    maxProgress = max;
    readyProgress = ready;
    SetReadyProgressIndicatorPosition();
}

void PiggyBankProgressBar::SetReadyProgressIndicatorPosition() {
    // Without a maximum there is no share to work out, and the division below would fail; the mark
    // stays where it was.
    if (maxProgress <= 0) return;
    RectTransform& mark = readyProgressIndicator->Transform();
    // The mark moves along the width by the ready share: at a width of 400, ready 10 of 40 gives x
    // = 100. Its height is kept.
    mark.SetAnchoredPosition(
        {Transform().Size().x * static_cast<float>(readyProgress) / static_cast<float>(maxProgress),
         mark.AnchoredPosition().y});
}

void PiggyBankProgressBar::SetProgress(float progress) {
    progressBar->SetText(TextFormatter::Commas(ToInteger<std::int64_t>(progress)));
    progressBar->SetProgress(progress);
    // Reaching the mark exactly is enough. Icons and fill hang on this one answer, so they change
    // together.
    bool const ready = progress >= static_cast<float>(readyProgress);
    readyStatusIcon->SetActive(ready);
    notReadyStatusIcon->SetActive(!ready);
    sliderFillBackground->SetSprite(ready ? readyBackground : notReadyBackground);
}
