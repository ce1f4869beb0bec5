// The foot of an expert event's page. Where the page shows the ranking, the guest stands here.
#pragma once
#include "events/screens/page/EventViewInfoSection.h"

class ExpertMenuItem;

class ExpertEventViewInfoSection : public EventViewInfoSection {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt) override;

private:
    friend struct Describe<ExpertEventViewInfoSection>;
    void InitializeExpertIcon();
    void OnExpertDataUpdated();

    Ref<SceneObject> expertItemContainer;
    Ref<SceneObject> eventIconContainer;
    Ref<ExpertMenuItem> expertItem;
    Ref<JButton> expertDetailsButton;
    Ref<SceneObject> lockObject;
    std::shared_ptr<LiveCollectionEvent> collectionEvent;
};
