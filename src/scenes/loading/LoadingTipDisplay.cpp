/*
 * Shows a random tip that suits the player's level and swaps it at a fixed interval until stopped.
 * StartDisplay runs Cycle as a routine, which calls ShowAnotherTip and then waits, over and over.
 * The last tip is remembered across a stop, so a restart does not pick it again.
 */
#include "scenes/loading/LoadingTipDisplay.h"

#include "app/Quizora.h"
#include "app/records/LoadingTip.h"
#include "core/chance/Random.h"
#include "data/settings/SettingsStore.h"
#include "player/User.h"
#include "services/authentication/AuthProvidersHolder.h"
#include "ui/ScreenKit.h"

template <> struct Describe<LoadingTipDisplay> {
    using Self = LoadingTipDisplay;
    static constexpr std::string_view name = "LoadingTipDisplay";
    static constexpr FieldList fields{Member<&Self::card>, Member<&Self::icon>, Member<&Self::tipsText>};
};
template struct Registered<LoadingTipDisplay>;

static std::string GetContent(Model::LoadingTip const& tip) {
    if (tip.ContentType != Model::LoadingTip::ContentTypes::FormatWithNativeGamePlatformName)
        return TranslationStore::GetText(tip.ContentReference);
    // The provider's name is itself a translation key, so it is looked up before it goes into the
    // tip.
    return TranslationStore::Format(tip.ContentReference,
                                    {TranslationStore::GetText(AuthProvidersHolder::Native().ProviderName())});
}

void LoadingTipDisplay::StartDisplay() {
    if (!tipsUpdateRoutine) tipsUpdateRoutine = StartRoutine(Cycle());
}

void LoadingTipDisplay::StopDisplay() {
    // Empties the handle before stopping the routine, so StartDisplay can start a new one and a
    // second stop does nothing.
    if (auto routine = std::exchange(tipsUpdateRoutine, std::nullopt)) routine->Stop();
}

Routine LoadingTipDisplay::Cycle() {
    // Read once for each start, so a changed setting counts from the next StartDisplay. The floor
    // of 0.1 seconds keeps a zero or negative setting from swapping tips without a pause.
    float const period = std::max(0.1f, SettingsStore::GetFloat(Model::Settings::LOADER_TIPS_UPDATE_PERIOD_SECONDS));
    for (;;) {
        ShowAnotherTip();
        co_await Seconds(period);
    }
}

// When there is no other, the one that shows stays.
void LoadingTipDisplay::ShowAnotherTip() {
    // Without a user the level is 0, which leaves the tips whose MinLevel is 0 or less.
    int const level = Quizora::User ? Quizora::User->Level : 0;
    auto const candidates = LoadingTipStore::All([&](Model::LoadingTip const& tip) {
        // A MaxLevel of 0 means no upper bound. At level 5 a tip with MinLevel 3 and MaxLevel 0
        // passes, and one with 1 and 4 does not.
        return tip.Reference != lastLoadingTip && tip.MinLevel <= level && (tip.MaxLevel == 0 || tip.MaxLevel >= level);
    });
    if (candidates.empty()) return;
    auto const& tip = *candidates[static_cast<std::size_t>(Torvick::Rand().Next(static_cast<int>(candidates.size())))];
    lastLoadingTip = tip.Reference;
    card->SetActive(true);
    tipsText->SetText(GetContent(tip));
    icon->SetSprite(Sprites::Find("tips/" + tip.IconReference));
}
