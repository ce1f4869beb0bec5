// A running offer among the banners of the shop. A tap opens it.
#pragma once
#include "engine/assets/AssetTable.h"
#include "shop/offers/PlayerOffer.h"

class Image;
class JButton;
class LTOBundlePrefabModifier;
class Text;
namespace Utilities {
class MultiPrefabInstantiator;
}
namespace View {
class SavingStickersController;
class SimpleClock;
}

class LTOBanner : public Component {
public:
    // The index chooses among the frames of the shop.
    void Initialize(Model::PlayerOffer const& offer, int index, bool isMiniStore);

private:
    // Describe lists the private fields below and needs access to them.
    friend struct Describe<LTOBanner>;

    bool SetupPanelFrameFromAssetBundle(Model::Offer const& offer);
    void SetupDefaultPanelFrame(int index);
    void InitializeSingleLTO(Model::Offer const& offer);
    void OnBannerClick() const;

    // Entries at the same place in these three tables belong together and make up one look.
    std::shared_ptr<SpriteDictionary const> bannerFrames;
    std::shared_ptr<ColorDictionary const> backgroundLineColors;
    std::shared_ptr<ColorDictionary const> lightBeamColors;
    Ref<Utilities::MultiPrefabInstantiator> lTORewardInstantiator;
    Ref<JButton> bannerButton;
    Ref<Text> infoText;
    Ref<Text> titleText;
    // Exactly one of these two sections is active: this one for a single choice, the other
    // otherwise.
    Ref<SceneObject> lTOSection;
    Ref<SceneObject> choiceSection;
    Ref<View::SavingStickersController> savingStickers;
    Ref<View::SimpleClock> timer;
    Ref<SceneObject> panelFrameContainer;
    Ref<SceneObject> defaultPanelFrame;
    Ref<Image> backgroundFrame;
    Ref<Image> backgroundLineImage;
    std::vector<Ref<Image>> lightBeamImages;
    // Unless set otherwise, the title is white on the shop's frames and black on an offer's own
    // art.
    Color defaultTitleColor{1, 1, 1, 1};
    Color assetBundleTitleColor{0, 0, 0, 1};
    Ref<LTOBundlePrefabModifier> bundlePrefabModifier;

    // A copy from Initialize; its reference also tells the modal which offer to focus.
    Model::PlayerOffer playerOffer;
    // Decides which list of offers a tap hands over and which source it names.
    bool isMiniStore = false;
};
