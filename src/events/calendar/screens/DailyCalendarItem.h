// One day of the calendar.
#pragma once
#include "engine/objects/Component.h"
#include "events/calendar/DailyCalendarHelper.h"

template <class T> struct Describe;
class ItemAmountDisplay;

class DailyCalendarItem : public Component {
public:
    // The source matters only for a claimed day, where it leads to what was really granted.
    void InitializeItem(CalendarDisplayDataDay const& day, std::string const& calendarSource);
    void ClaimItem();
    void ToggleSelectedContent(bool on);
    SceneObject& GetCheckMark() const { return *checkMark; }
    SceneObject& RewardObject() const;

private:
    // The description in the source file names the private fields below and needs access to them.
    friend struct Describe<DailyCalendarItem>;

    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<SceneObject> overlay;
    Ref<SceneObject> checkMark;
    Ref<SceneObject> selectedContent;
};
