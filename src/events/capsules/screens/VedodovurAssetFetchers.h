// What dresses the screen of a capsule machine. An event's machine brings its art in a bundle, a stage's wears that of
// its stage.
#pragma once
#include "events/capsules/records/VedodovurMachine.h"
#include "ui/instantiators/PrefabInstantiator.h"

// Makes an object in a slot; an empty one stands for nothing.
using VedodovurThemedObject = std::function<void(Utilities::PrefabInstantiator& slot)>;

// What comes back is a callable, not an object: nothing is made until the view runs it on one of
// its slots. The view hides a slot whose callable is empty, so an implementation can leave out a
// piece of art this way.
class IVedodovurAssetFetcher {
public:
    virtual ~IVedodovurAssetFetcher() = default;
    virtual VedodovurThemedObject MachineIcon() const = 0;
    virtual VedodovurThemedObject TopSectionBackground() const = 0;
    virtual VedodovurThemedObject MainSectionBackground() const = 0;
    virtual VedodovurThemedObject RewardPickerBackground() const = 0;
    virtual VedodovurThemedObject BottomSectionBackground() const = 0;
};

// Nothing at all while the bundle is not there.
class EventVedodovurAssetFetcher final : public IVedodovurAssetFetcher {
public:
    explicit EventVedodovurAssetFetcher(std::shared_ptr<Model::VedodovurMachine const> itsMachine)
        : machine(std::move(itsMachine)) {}
    VedodovurThemedObject MachineIcon() const override { return Named("MachineIconObject"); }
    VedodovurThemedObject TopSectionBackground() const override { return Named("TopSectionBackground"); }
    VedodovurThemedObject MainSectionBackground() const override { return Named("MainSectionBackground"); }
    VedodovurThemedObject RewardPickerBackground() const override { return Named("RewardPickerBackground"); }
    VedodovurThemedObject BottomSectionBackground() const override { return Named("BottomSectionBackground"); }

private:
    // The callers pass string literals, so the characters behind the view outlive the call.
    VedodovurThemedObject Named(std::string_view asset) const;

    // Shared, so the record stays alive as long as the fetcher does, and const, so dressing a
    // screen can't change it through here.
    std::shared_ptr<Model::VedodovurMachine const> machine;
};

class StubVedodovurAssetFetcher final : public IVedodovurAssetFetcher {
public:
    // A struct of its own because a class can't have a data member and a method of the same name.
    // A member left out at construction is an empty callable, and its slot is then hidden.
    struct Objects {
        VedodovurThemedObject MachineIcon;
        VedodovurThemedObject TopSectionBackground;
        VedodovurThemedObject MainSectionBackground;
        VedodovurThemedObject RewardPickerBackground;
        VedodovurThemedObject BottomSectionBackground;
    };
    explicit StubVedodovurAssetFetcher(Objects itsObjects)
        : objects(std::move(itsObjects)) {}
    // Hands out a copy, so the same stub can dress a screen more than once.
    VedodovurThemedObject MachineIcon() const override { return objects.MachineIcon; }
    VedodovurThemedObject TopSectionBackground() const override { return objects.TopSectionBackground; }
    VedodovurThemedObject MainSectionBackground() const override { return objects.MainSectionBackground; }
    VedodovurThemedObject RewardPickerBackground() const override { return objects.RewardPickerBackground; }
    VedodovurThemedObject BottomSectionBackground() const override { return objects.BottomSectionBackground; }

private:
    Objects objects;
};

// The view may hold no config at all; it then shows the overlay and uses an opacity of 1.
class IVedodovurMachineViewThemeConfig {
public:
    virtual ~IVedodovurMachineViewThemeConfig() = default;
    virtual bool ShowPrizeSectionBackgroundOverlay() const = 0;
    // The view clamps this to the range 0 to 1 before use, so 1.4 counts as 1 and -0.2 as 0.
    virtual float CompletionRewardBackgroundOpacity() const = 0;
};

// The view asks its config again when it is updated, so a change to these open fields shows at the
// next UpdateView.
struct StubVedodovurMachineViewThemeConfig final : IVedodovurMachineViewThemeConfig {
    StubVedodovurMachineViewThemeConfig(bool showOverlay, float opacity)
        : showPrizeSectionBackgroundOverlay(showOverlay)
        , completionRewardBackgroundOpacity(opacity) {}
    bool ShowPrizeSectionBackgroundOverlay() const override { return showPrizeSectionBackgroundOverlay; }
    float CompletionRewardBackgroundOpacity() const override { return completionRewardBackgroundOpacity; }

    bool showPrizeSectionBackgroundOverlay;
    float completionRewardBackgroundOpacity;
};

// What the template "ThemeConfig" in the bundle of an event's machine says.
class VedodovurMachineThemeConfig final : public Component, public IVedodovurMachineViewThemeConfig {
public:
    // None while the bundle is not there, or has none.
    static std::shared_ptr<IVedodovurMachineViewThemeConfig> Of(Model::VedodovurMachine const& machine);

    bool ShowPrizeSectionBackgroundOverlay() const override { return showPrizeSectionBackgroundOverlay; }
    float CompletionRewardBackgroundOpacity() const override { return completionRewardBackgroundOpacity; }

private:
    // Lets the description reach the private fields below.
    friend struct Describe<VedodovurMachineThemeConfig>;
    // These starting values match what the view falls back on when it has no config.
    bool showPrizeSectionBackgroundOverlay = true;
    float completionRewardBackgroundOpacity = 1;
};
