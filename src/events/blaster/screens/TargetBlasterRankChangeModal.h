// After a match for a target: where it has taken the player on the event's ladder. It closes by itself.
#pragma once
#include "events/blaster/TargetBlasterPayloads.h"
#include "ui/dialogs/GenericModal.h"

class TargetBlasterTierList;
namespace View {
class SimpleClock;
}

class TargetBlasterRankChangeModal : public GenericModal {
public:
    using Data = TargetBlasterRankChangeModalData;
    static constexpr float TIME_TO_CLOSE = 2.5f;

    void Initialize(Data const& shown);
    bool HideWhenOtherModalShowsOnTop() const override { return false; }

protected:
    void OnShowComplete() override;

private:
    friend struct Describe<TargetBlasterRankChangeModal>;

    void AnimateTierList();

    Ref<Text> title;
    Ref<View::SimpleClock> clock;
    Ref<TargetBlasterTierList> tierList;
    Data data;
    bool animated = false;
};
