// How a collection event works, and what later runs of its path hold.
#pragma once
#include "core/flow/EventKey.h"
#include "events/EventFwd.h"
#include "ui/dialogs/GenericModal.h"

class SpecialRewardList;

struct CollectionEventInfoModalData {
    std::shared_ptr<LiveCollectionEvent> Event;
    // Empty when the info button opens the dialog. On the automatic first showing it clears the
    // panel's waiting flag and opens the wallet.
    Callback OnClose{};
};

class CollectionEventInfoModal : public GenericModal {
public:
    using Data = CollectionEventInfoModalData;

    // Needs a non-null Event, which it dereferences without a check.
    void Initialize(Data const& data);

protected:
    void OnShowComplete() override;

private:
    friend struct Describe<CollectionEventInfoModal>;

    Ref<SceneObject> frame;
    Ref<Text> titleText;
    Ref<Image> pointIcon;
    // Hides itself when the event has no special rewards; noRewardsFooterText is shown instead.
    Ref<SpecialRewardList> rewards;
    Ref<Text> noRewardsFooterText;
    // Height of frame when rewards has something to list; Initialize takes heightWithoutRewards
    // otherwise.
    float heightWithRewards = 0;
    float heightWithoutRewards = 0;
};

template <> struct Describe<CollectionEventInfoModal> {
    using Self = CollectionEventInfoModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "CollectionEventInfoModal";
    static constexpr FieldList fields{
        Member<&Self::frame>,
        Member<&Self::titleText>,
        Member<&Self::pointIcon>,
        Member<&Self::rewards>,
        Member<&Self::noRewardsFooterText>,
        Member<&Self::heightWithRewards>,
        Member<&Self::heightWithoutRewards>,
    };
};

namespace EventKeys {
inline constexpr EventKey<CollectionEventInfoModalData> ShowCollectionEventInfoModal{"ShowCollectionEventInfoModal"};
}
