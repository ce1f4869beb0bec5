// The player has come to the end of an event's path: it says whether the path begins anew.
#pragma once
#include "core/flow/EventKey.h"
#include "events/EventFwd.h"
#include "ui/dialogs/GenericModal.h"
#include "ui/instantiators/PrefabInstantiator.h"

class SpecialRewardList;

struct CollectionEventCompletedModalData {
    std::shared_ptr<LiveCollectionEvent> Event;
    int CurCycle = 0; // the one that is complete
    Callback OnClose{};
};

class CollectionEventCompletedModal : public GenericModal {
public:
    using Data = CollectionEventCompletedModalData;

    void Initialize(Data const& data);

protected:
    void OnShowComplete() override;

private:
    friend struct Describe<CollectionEventCompletedModal>;

    Ref<SceneObject> frame;
    Ref<Image> topDecorationIcon;
    Ref<Utilities::PrefabInstantiator> bannerTemplateContainer;
    Ref<Text> eventTitleText;
    Ref<Text> descriptionText;
    Ref<SpecialRewardList> rewards;
    float heightWithRewards = 0;
    float heightWithoutRewards = 0;
};

namespace EventKeys {
inline constexpr EventKey<CollectionEventCompletedModalData> ShowCollectionEventCompletedModal{
    "ShowCollectionEVentCompletedModal"};
}
