// How a collection event works, and what later runs of its path hold.
#pragma once
#include "core/flow/EventKey.h"
#include "events/EventFwd.h"
#include "ui/dialogs/GenericModal.h"

class SpecialRewardList;

struct CollectionEventInfoModalData {
    std::shared_ptr<LiveCollectionEvent> Event;
    Callback OnClose{};
};

class CollectionEventInfoModal : public GenericModal {
public:
    using Data = CollectionEventInfoModalData;

    void Initialize(Data const& data);

protected:
    void OnShowComplete() override;

private:
    friend struct Describe<CollectionEventInfoModal>;

    Ref<SceneObject> frame;
    Ref<Text> titleText;
    Ref<Image> pointIcon;
    Ref<SpecialRewardList> rewards;
    Ref<Text> noRewardsFooterText;
    float heightWithRewards = 0;
    float heightWithoutRewards = 0;
};

namespace EventKeys {
inline constexpr EventKey<CollectionEventInfoModalData> ShowCollectionEventInfoModal{"ShowCollectionEventInfoModal"};
}
