// What the two dialogs about a mission share: the tickets in hand, the reward, what the mission asks for, and the
// places of the experts.
#pragma once
#include "events/experditions/ExperditionPayloads.h"
#include "ui/dialogs/GenericModal.h"

class ChooseExpertItem;
class ExpertRarityCriteriaIcon;
class Image;
class ItemAmountDisplay;
class ScrollList;
class SubjectDisplay;
class Text;

class ExperditionMissionModal : public GenericModal {
protected:
    using Experts = std::vector<ExpertStore::Row>;

    void ShowMission(ExperditionLogicInstance const& logic, ExperditionMissionViewData const& shown, Callback onHelp);
    void ShowExperts(Experts const& experts);
    void ShowRequirements(ExperditionLogicInstance::RequirementFulfillmentData const& met);

    ExperditionMissionViewData mission;

private:
    friend struct Describe<ExperditionMissionModal>;
    static void ShowCheckmark(SceneObject& mark, bool on);

    Ref<Text> ownedCollectionPointAmountText;
    Ref<Image> collectionPointWalletIcon;
    Ref<Text> modalTitle;
    Ref<JButton> helpButton;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<SubjectDisplay> subjectCriteriaGraphic;
    Ref<SceneObject> subjectCriteriaCheckmark;
    Ref<ExpertRarityCriteriaIcon> rarityCriteriaIcon;
    Ref<SceneObject> rarityCriteriaCheckmark;
    Ref<Text> rarityText;
    Ref<Text> chooseExpertText;
    std::vector<Ref<ChooseExpertItem>> chosenExpertSockets;
};

// Chooses experts for a mission that is ready, by hand or by the game, and sends them.
class ExperditionChooseExpertModal : public ExperditionMissionModal {
public:
    using Data = ExperditionChooseExpertModalData;
    void Initialize(Data const& newData);

private:
    friend struct Describe<ExperditionChooseExpertModal>;
    Experts GetSortedExpertsToDisplay() const;
    void ShowOwnedExperts();
    void ToggleSelectExpert(ExpertStore::Row const& expert);
    void SelectionChanged();
    void AutoSelectExperts();
    void StartMission();

    Ref<ScrollList> ownedExperts;
    Ref<JButton> startMissionButton;
    Ref<Text> startMissionButtonCostText;
    Ref<Image> startMissionButtonCollectionPointIcon;
    Ref<JButton> autoSelectButton;

    Data data;
    Experts selected;
};

// A mission under way, which gems can bring to its end.
class ExperditionMissionInfoModal : public ExperditionMissionModal {
public:
    using Data = ExperditionMissionInfoModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<ExperditionMissionInfoModal>;

    Ref<Text> speedUpCost;
    Ref<JButton> speedUpButton;
};
