// After a miss: the player can still stay on his tier, for gems.
#pragma once
#include "events/blaster/TargetBlasterPayloads.h"
#include "ui/dialogs/GenericModal.h"

class TargetBlasterTierList;

// Initialize must run before the dialog shows, as the other methods read the event and results it
// stores.
class TargetBlasterStreakSaverModal : public GenericModal {
public:
    using Data = TargetBlasterStreakSaverModalData;

    void Initialize(Data const& shown);

protected:
    void OnShowComplete() override;
    void OnHideComplete() override;

private:
    friend struct Describe<TargetBlasterStreakSaverModal>;

    bool UserCanAffordToSave() const;
    void SaveStreak();
    void Close();

    Ref<Text> title;
    Ref<Text> blurb;
    Ref<JButton> saveButton;
    Ref<TargetBlasterTierList> tierList;
    // The results in here are what OnClose receives, after they have gone through the save.
    Data data;
    // Keeps the miss from playing again when the dialog reappears.
    bool missShown = false;
};
