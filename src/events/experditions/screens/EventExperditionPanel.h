// The page of an experdition: the player's tickets, and the missions to send experts on.
#pragma once
#include "events/experditions/ExperditionPayloads.h"
#include "events/screens/page/BasicEventPanel.h"

class Image;
class Text;
namespace Utilities {
class MultiPrefabInstantiator;
}

namespace View {

class EventExperditionPanel : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;
    void OnShown() override;
    void LateUpdate() override;

private:
    friend struct Describe<EventExperditionPanel>;

    // Only raises a flag, so it may be called repeatedly or while updates are blocked; LateUpdate
    // does the work.
    void RequestViewUpdate() { pendingViewUpdate = true; }
    void UpdateView();
    void UpdateMissionList();
    void WatchExpiry();
    void OpenExpertPickerModal(ExperditionMissionViewData const& mission);
    // Flows that set viewUpdatesBlocked have to end here. Otherwise the list stays unchanged until
    // OnShown unblocks it.
    void UnblockViewUpdates();
    void OpenMissionInfoModal(ExperditionMissionViewData const& mission);
    void TrySpeedingUpExperdition(std::string const& mission, int cost);
    void GetTickets();
    void Claim(std::string const& mission);
    void RemoveFromList(std::string const& mission, Callback const& onComplete);

    Ref<Utilities::MultiPrefabInstantiator> missionInstantiator;
    Ref<SceneObject> rayBlocker;
    Ref<Text> ticketWalletText;
    Ref<Image> ticketWalletIcon;

    // Null if the event is no LiveCollectionEvent or no logic could be created for it; the page
    // then lists nothing. The dialogs share this instance.
    std::shared_ptr<ExperditionLogicInstance> logic;
    Callback help;
    // The missions as last drawn, not as they stand now; WatchExpiry depends on that difference.
    std::vector<ExperditionMissionViewData> missions;
    bool pendingViewUpdate = false;
    bool viewUpdatesBlocked = false; // while experts are chosen, or a claimed mission leaves the list
};

}
