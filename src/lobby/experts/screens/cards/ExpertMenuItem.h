// An expert's card, wherever one is shown: the portrait in the frame of its rarity, and as the options say its stars,
// the cards towards its next level and whether it rests. Whoever shows it refreshes it.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"

class ExpertTimerIconDisplay;
class Image;
class JButton;
class Slider;
class Text;
namespace Model {
struct Expert;
struct PlayerExpert;
}
namespace Utilities {
class PrefabInstantiator;
}
namespace View {
class ExpertItem;
}

struct ExpertOptionsData {
    bool ShowSlider = false;
    bool ShowCornerLevel = false;
    bool ShowCardCount = false;
    bool GreyOutUnowned = false;
    bool AddLevelPlusOne = false; // the corner shows the stars of the next level
    bool ShowMaxLevelBar = false;
    bool ShowSliderStates = false; // "Upgrade" and "Locked"
    bool ShowTimer = false;
};

class ExpertMenuItem : public Component {
public:
    using ExpertOptionsData = ::ExpertOptionsData;
    using ExpertRow = std::shared_ptr<Model::Expert const>;
    using ClickAction = std::function<void(ExpertRow const&)>;

    void Setup();
    void Initialize(ExpertRow shown, std::int64_t cardAmount, ClickAction onClick, ExpertOptionsData options);
    void Refresh(std::int64_t cardAmount);
    void RefreshTimerImages();
    ExpertRow const& Expert() const { return expert; }

    // Without an action, taps go through the card.
    void SetOnClickAction(ClickAction action);
    void SetOnClickToShowExpertInfo() { SetOnClickAction(OpenExpertInfoModal); }
    static void OpenExpertInfoModal(ExpertRow const& expert);

    void UpdateSlider(int cardAmount, int needed, bool suppressStates = false);
    void AnimateCardProgress(int cardsGranted, float time, float delay = 0);
    void UpdateGlow(bool on);

private:
    friend struct Describe<ExpertMenuItem>;

    void UpdateBackground();
    void ShowOwned(int cardAmount);
    void ShowUnowned();
    bool IsMaxed() const;

    std::shared_ptr<ColorDictionary const> insideFrameColorDictionary;
    std::shared_ptr<ColorDictionary const> outsideFrameColorDictionary;
    std::shared_ptr<ColorDictionary const> rarityColorDictionary;
    std::shared_ptr<SpriteDictionary const> expertFrameDictionary;
    Color sliderNormalColor;
    Color sliderUpgradeColor;
    Ref<Utilities::PrefabInstantiator> expertInstantiator;
    Ref<Image> insideFrameImage;
    Ref<Image> outsideFrameImage;
    Ref<Image> sliderFillImage;
    Ref<Image> glowImage;
    Ref<Image> coverImage;
    Ref<Image> starLevelImage;
    Ref<SceneObject> upgradeIcon;
    Ref<SceneObject> cornerLevel;
    Ref<SceneObject> maxedBar;
    Ref<Slider> cardSlider;
    Ref<ExpertTimerIconDisplay> expertTimerIconDisplay;
    Ref<Text> cornerLevelText;
    Ref<Text> cardCountText;
    Ref<Text> lockedText;
    Ref<JButton> button;

    Ref<View::ExpertItem> expertItem;
    ExpertRow expert;
    std::shared_ptr<Model::PlayerExpert> playerExpert;
    std::string rarityString;
    ExpertOptionsData optionsData;
    int cardsShown = 0; // the bar itself stops at its maximum
    int cardsNeeded = 0;
};
