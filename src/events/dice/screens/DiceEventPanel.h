// The page of a dice event: the path of rewards. Dice that the player still holds, for instance because the game
// ended before they rolled, do so when it opens.
#pragma once
#include "events/dice/DicePayloads.h"
#include "events/screens/page/BasicEventPanel.h"
#include "ui/dialogs/GenericModal.h"

class DiceRewardsSection;
class Image;
class Text;

class DiceEventPanel : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;
    void OnShown() override;
    void OnHidden() override;

private:
    friend struct Describe<DiceEventPanel>;

    Ref<Image> eventPanelBackground;
    Ref<DiceRewardsSection> diceRewardsSection;
};

// How dice are won, and the way to the shop.
class DiceEventInfoModal : public GenericModal {
public:
    using Data = DiceEventInfoModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<DiceEventInfoModal>;

    Ref<Text> title;
    Ref<JButton> actionButton;
};
