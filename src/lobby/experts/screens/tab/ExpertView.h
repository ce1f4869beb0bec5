// The lobby's tab of experts: every expert of the game, stage by stage, and those of a limited time.
#pragma once
#include "lobby/experts/records/Expert.h"
#include "lobby/screens/navigation/LobbyNavigationPanel.h"

class IExpertPanelSection;
class JButton;
class ScrollView;
class Text;
namespace Utilities {
class MultiPrefabInstantiator;
}
namespace View {
class ExpertSection;
class LimitedExpertEventSection;
}

class ExpertView : public LobbyNavigationPanel {
public:
    void Initialize();
    void UpdateDisplay();
    void RefreshTimersOnExperts();
    void FocusOnSection(IExpertPanelSection const& section);

    // How many experts have the cards for their next level.
    NotificationStatus Notification() const override;
    void OnShow(bool openedFromNavigationBar) override;

private:
    friend struct Describe<ExpertView>;

    void CreateLists();
    View::ExpertSection& AddSection(std::vector<ExpertStore::Row> const& experts, bool limitedTime);
    std::vector<ExpertStore::Row> GetExpertsToShowInLimitedTimeList() const;
    // Those of running events stand at the top, and are made anew.
    void RefreshLimitedTimeExpertEventSections();
    void UpdateLimitedTimeExpertSection();

    void ShowHelpForTheFirstTime();
    bool CheckUpgradeFTUE();
    void OnFTUEComplete();

    Ref<Text> expertCountText;
    Ref<ScrollView> scrollRect;
    Ref<JButton> helpButton;
    Ref<Utilities::MultiPrefabInstantiator> sectionInstantiator;

    std::vector<Ref<View::ExpertSection>> sectionList;
    Ref<View::ExpertSection> limitedTimeExpertSection;
    std::vector<Ref<View::LimitedExpertEventSection>> eventSections;
    std::vector<std::string> stagesToIncludeInLimitedTimeList;
};
