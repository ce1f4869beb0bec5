/*
 * Drives a progress bar in whole steps and feeds it lines of text picked by the settings.
 * Initialize gives the bar its range and has to come before SetProgress, which scales by the same
 * number of steps. CycleTexts hands over a list and a period, and StopTexts ends that cycling.
 */
#include "scenes/loading/LoadingComponents.h"

#include "data/settings/SettingsStore.h"
#include "scenes/loading/LoadingTipDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/progress/ProgressBar.h"

template <> struct Describe<LoadingComponents> {
    static constexpr std::string_view name = "LoadingComponents";
    static constexpr FieldList fields{Member<&LoadingComponents::loadingTipDisplay>,
                                      Member<&LoadingComponents::progressBar>};
};
template struct Registered<LoadingComponents>;

constexpr float stepsOfLoadingBar = 1000;

void LoadingComponents::Initialize() {
    progressBar->Initialize(stepsOfLoadingBar);
    progressBar->SetText("");
    SetProgress(0);
}

void LoadingComponents::SetProgress(float progress) {
    // Rounds down to a whole step: 0.4567 becomes 456 of 1000, and the last step is reached at 1
    // and not before.
    progressBar->SetProgress(std::floor(progress * stepsOfLoadingBar));
}

void LoadingComponents::CycleTexts(std::string const& group) {
    std::string const prefix = group + ".progress_bar_text_";
    std::vector<std::string> texts;
    constexpr int mostTexts = 50;
    // A count of 3 reads the texts numbered 0, 1 and 2. A count above 50 is cut to 50, and zero or
    // less leaves the list empty.
    for (int i = 0; i < std::min(SettingsStore::GetInt(prefix + "count"), mostTexts); ++i)
        texts.push_back(TranslationStore::GetText(prefix + std::to_string(i)));
    progressBar->SetCyclingText(std::move(texts), SettingsStore::GetFloat(prefix + "update_period_seconds"));
}

void LoadingComponents::StopTexts() { progressBar->KillCyclingTextCoroutine(); }
