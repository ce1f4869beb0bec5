// The month's gifts, and the button that claims today's. It follows the server's day while it is open.
#pragma once
#include "events/calendar/DailyCalendarHelper.h"
#include "ui/dialogs/GenericModal.h"

class DailyCalendarItem;
class ItemAmountDisplay;
class Text;
class TweenAnimator;
namespace Utilities {
class MultiPrefabInstantiator;
}
namespace View {
class SimpleClock;
}

struct DailyCalendarModalData {
    bool AutoTrigger = false; // nobody asked for it
};

class DailyCalendarModal : public GenericModal {
public:
    using Data = DailyCalendarModalData;
    void Initialize(Data const& data, Callback closeAction);

private:
    friend struct Describe<DailyCalendarModal>;

    void UpdateCalendar();
    void InitializeItems();
    void UpdateNextRewardItem();
    DailyCalendarItem& CurrentItem() const;
    void LogModal();
    void CollectReward();
    void UpdateCurrentDayItem(DailyCalendarItem& item);
    // Draws everything anew when the time is over.
    TimeSpan TimeUntil(DateTime CalendarDisplayData::*end);

    Ref<TweenAnimator> tweenAnimator;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<Utilities::MultiPrefabInstantiator> calendarItems;
    Ref<Text> rewardTitleText;
    Ref<Text> modalTitleText;
    Ref<SceneObject> nextRewardTimer;
    Ref<JButton> collectButton;
    Ref<View::SimpleClock> calendarClock;
    Ref<View::SimpleClock> nextRewardClock;

    Data data;
    CalendarDisplayData calendarData;
    std::vector<Ref<DailyCalendarItem>> items;
    bool logCompleted = false;
};
