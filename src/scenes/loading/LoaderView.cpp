/*
 * Drives the loading screen: Start sets up texts and version, then Update fades the content in and
 * passes on the load progress from LevelManager.
 */
#include "scenes/loading/LoaderView.h"

#include "engine/frame/Time.h"
#include "engine/services/Device.h"
#include "scenes/LevelManager.h"
#include "scenes/loading/LoadingComponents.h"
#include "ui/ScreenKit.h"

template <> struct Describe<LoaderView> {
    static constexpr std::string_view name = "LoaderView";
    static constexpr FieldList fields{Member<&LoaderView::content>, Member<&LoaderView::loadingComponents>,
                                      Member<&LoaderView::appVersionId>};
};
template struct Registered<LoaderView>;

void LoaderView::Start() {
    loadingComponents->Initialize();
    loadingComponents->CycleTexts("loader");
    appVersionId->SetText(TranslationStore::Format("splash.version_id", {Device::ProductVersion}));
}

void LoaderView::Update() {
    // Most loads take a few frames, in which logo and bar would only flash.
    constexpr float delay = 0.25f, fade = 0.2f;
    secondsShown += Time::Delta();
    // Alpha is 0 up to 0.25 s, 0.5 at 0.35 s and 1 from 0.45 s on; the clamp cuts off values
    // outside that range.
    content->SetAlpha(std::clamp((secondsShown - delay) / fade, 0.f, 1.f));
    // Keeps the highest value seen, so the bar never runs backwards: after 0.6, a reading of 0.4
    // still shows 0.6.
    lastKnownLoadProgress = std::max(lastKnownLoadProgress, LevelManager::Instance().CurrentSceneLoadProgress());
    loadingComponents->SetProgress(lastKnownLoadProgress);
}
