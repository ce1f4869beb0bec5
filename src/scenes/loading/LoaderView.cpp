#include "scenes/loading/LoaderView.h"

#include "engine/services/Device.h"
#include "scenes/LevelManager.h"
#include "scenes/loading/LoadingComponents.h"
#include "ui/ScreenKit.h"

template <> struct Describe<LoaderView> {
    static constexpr std::string_view name = "LoaderView";
    static constexpr FieldList fields{Field{"loadingComponents", &LoaderView::loadingComponents},
                                      Field{"appVersionId", &LoaderView::appVersionId}};
};
template struct Registered<LoaderView>;

void LoaderView::Start() {
    loadingComponents->Initialize();
    loadingComponents->CycleTexts("loader");
    appVersionId->SetText(TranslationStore::Format("splash.version_id", {Device::ProductVersion}));
}

void LoaderView::Update() {
    lastKnownLoadProgress = std::max(lastKnownLoadProgress, LevelManager::Instance().CurrentSceneLoadProgress());
    loadingComponents->SetProgress(lastKnownLoadProgress);
}
