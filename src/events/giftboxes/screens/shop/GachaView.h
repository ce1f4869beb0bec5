// The lobby's tab of gift boxes for gems, the cheapest first.
#pragma once
#include "lobby/screens/navigation/LobbyNavigationPanel.h"

class ScrollList;

class GachaView : public LobbyNavigationPanel {
public:
    void InitializeBoxes();
    void OnShow(bool fromNavigationBar) override;

private:
    friend struct Describe<GachaView>;

    void HoldStillForTutorial();

    Ref<ScrollList> scrollList;
};
