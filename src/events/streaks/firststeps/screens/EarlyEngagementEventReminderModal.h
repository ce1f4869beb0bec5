// Reminds a new player of his first event: the next prize, how far it is, and how long there is time.
#pragma once
#include "events/streaks/firststeps/EarlyEngagementEventReminderModalData.h"
#include "ui/dialogs/GenericModal.h"

class ItemAmountDisplay;
class ProgressBar;
namespace View {
class SimpleClock;
}

class EarlyEngagementEventReminderModal : public GenericModal {
public:
    using Data = EarlyEngagementEventReminderModalData;

    void Initialize(Data const& data);

private:
    friend struct Describe<EarlyEngagementEventReminderModal>;

    void SetupTimer(DateTime end);

    Ref<JButton> goButton;
    Ref<View::SimpleClock> timer;
    Ref<ProgressBar> progressBar;
    Ref<ItemAmountDisplay> rewardDisplay;
};
