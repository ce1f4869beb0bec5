/*
 * Takes an event machine's themed objects and theme settings out of the machine's own assets, and
 * answers with an empty function or null where an asset is absent.
 */
#include "events/capsules/screens/VedodovurAssetFetchers.h"

#include "engine/assets/Registered.h"

template <> struct Describe<VedodovurMachineThemeConfig> {
    using Self = VedodovurMachineThemeConfig;
    static constexpr std::string_view name = "VedodovurMachineThemeConfig";
    static constexpr FieldList fields{
        Member<&Self::showPrizeSectionBackgroundOverlay>,
        Member<&Self::completionRewardBackgroundOpacity>,
    };
};
template struct Registered<VedodovurMachineThemeConfig>;

VedodovurThemedObject EventVedodovurAssetFetcher::Named(std::string_view asset) const {
    auto const found = machine->GetAsset<Template>(asset);
    if (!found) return {};
    // The template is captured by value, so the function can be called later without this fetcher.
    return [found](Utilities::PrefabInstantiator& slot) { slot.InstantiateObject(found); };
}

std::shared_ptr<IVedodovurMachineViewThemeConfig>
VedodovurMachineThemeConfig::Of(Model::VedodovurMachine const& machine) {
    auto const written = machine.GetAsset<Template>("ThemeConfig");
    auto const object = written ? written->Build() : nullptr;
    // Each step passes a null on, so a missing asset, a failed build and an object without the
    // component all end in the same null result.
    auto const* const config = object ? object->Get<VedodovurMachineThemeConfig>() : nullptr;
    if (!config) return nullptr;
    // The config belongs to an object that is held only in this function, so its two values are
    // copied into a stub that can outlive it.
    return std::make_shared<StubVedodovurMachineViewThemeConfig>(config->ShowPrizeSectionBackgroundOverlay(),
                                                                 config->CompletionRewardBackgroundOpacity());
}
