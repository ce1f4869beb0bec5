// The guest on the page of an expert event: his card, what he is known for, and what he knows.
#pragma once
#include "events/guests/screens/ExpertEventPanelContentView.h"
#include "ui/instantiators/PrefabInstantiator.h"

class ExpertMenuItem;
class GridGroup;
class JButton;

namespace View {
class ExpertSubjectDisplay;

class ExpertEventPanelContentExpertView : public ExpertEventPanelContentView {
public:
    void Initialize(std::shared_ptr<LiveCollectionEvent> collectionEvent, ::EventView& page,
                    Callback introComplete) override;

protected:
    void ToggleInput(bool enabled) override;
    void UpdateState() override;

private:
    friend struct Describe<ExpertEventPanelContentExpertView>;
    void SetupViewForABTest();
    void ListenForExpertData();

    Ref<Utilities::PrefabInstantiator> expertFrameInstantiator;
    Ref<Text> nameText;
    Ref<Text> bioText;
    Ref<JButton> openModalButton;
    Ref<Utilities::MultiPrefabInstantiator> subjectSliderInstantiator;
    Ref<GridGroup> subjectGrid;

    // The marks on the bar take room from the rest.
    float gridSizeHeight = 0;
    float gridSizeWidth = 0;
    Ref<SceneObject> progressBarLayoutRect;
    float progressBarOffsetFromCentre = 0;

    Ref<ExpertMenuItem> expertItem;
    std::vector<Ref<ExpertSubjectDisplay>> subjectSliders;
};

}
