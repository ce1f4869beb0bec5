// The experts of one stage beside its legendary one, or those who came for a limited time. It is as high as its rows.
#pragma once
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "lobby/experts/screens/tab/IExpertPanelSection.h"

class GridGroup;
namespace Utilities {
class MultiPrefabInstantiator;
}

namespace View {

class ExpertSection : public Component, public IExpertPanelSection {
public:
    using ExpertRow = ExpertMenuItem::ExpertRow;

    void Initialize(std::vector<ExpertRow> const& experts, bool limitedTime, ExpertMenuItem::ClickAction onClick);
    void AddNewExpert(ExpertRow const& expert);

    void UpdateDisplay() override;
    void RefreshTimersOnExperts() override;
    RectTransform& GetLayoutRect() const override { return Owner().Transform(); }

    bool HasLegendaryExpert() const { return legendaryExpert != nullptr; }
    // None for an expert who stands elsewhere.
    ExpertMenuItem* CardOf(std::string_view expertReference) const;

private:
    friend struct Describe<ExpertSection>;

    void AddCard(ExpertMenuItem& card, ExpertRow const& expert);
    void UpdateLegendaryTexts(int ownedRegulars);

    std::shared_ptr<SpriteDictionary const> stageBackgroundSprites;
    std::shared_ptr<SpriteDictionary const> stageEmblems;
    int gridConstraintCountWithLegendary = 3;
    int gridConstraintCountWithoutLegendary = 4;
    Ref<Utilities::MultiPrefabInstantiator> expertListInstantiator;
    Ref<GridGroup> expertListGrid;
    Ref<Text> titleText;
    Ref<Image> emblemImage;
    Ref<Image> stageBackgroundImage;
    Ref<SceneObject> legendaryExpertSection;
    Ref<ExpertMenuItem> legendaryCard;
    Ref<SceneObject> legendaryLockedTextContainer;
    Ref<SceneObject> legendaryStarsUntilTextContainer;
    Ref<SceneObject> legendaryUpgradeContainer;
    Ref<Text> expertsObtainedForLegendaryText;
    Ref<Text> starsTillUpgradeAmountText;

    std::vector<Ref<ExpertMenuItem>> expertMenuItemList; // the legendary one's is the last
    ExpertRow legendaryExpert;                           // of a stage's section
    ExpertMenuItem::ClickAction onItemClickedAction;
    bool isLimitedTimeExpertSection = false;
};

}
