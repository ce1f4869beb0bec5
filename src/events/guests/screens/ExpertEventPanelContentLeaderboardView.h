// The ranking on the page of an expert event.
#pragma once
#include "events/guests/screens/ExpertEventPanelContentView.h"

// Declared outside View, so the Ref below means the global type.
class ExpertEventUserList;

namespace View {

class ExpertEventPanelContentLeaderboardView : public ExpertEventPanelContentView {
public:
    void Initialize(std::shared_ptr<LiveCollectionEvent> collectionEvent, ::EventView& page,
                    Callback introComplete) override;

private:
    friend struct Describe<ExpertEventPanelContentLeaderboardView>;
    // Runs at the end of Initialize and again at each ranking update.
    void UpdateView();

    Ref<ExpertEventUserList> expertEventUserList;
};

}
