/*
 * Fills one cell of the calendar with its reward and switches the objects that show its state.
 * InitializeItem sets the whole cell from the day's data; ToggleSelectedContent and ClaimItem
 * later change only the marks and leave the reward as drawn.
 */
#include "events/calendar/screens/DailyCalendarItem.h"

#include "lobby/cosmetics/CosmeticItemSources.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<DailyCalendarItem> {
    static constexpr std::string_view name = "DailyCalendarItem";
    static constexpr FieldList fields{Member<&DailyCalendarItem::rewardDisplay>, Member<&DailyCalendarItem::overlay>,
                                      Member<&DailyCalendarItem::checkMark>,
                                      Member<&DailyCalendarItem::selectedContent>};
};
template struct Registered<DailyCalendarItem>;

void DailyCalendarItem::InitializeItem(CalendarDisplayDataDay const& day, std::string const& calendarSource) {
    // A cosmetic that the player had already was paid out as something else.
    Model::ItemAmount const shown = day.IsClaimed
                                        ? Model::CosmeticItemSources::GrantedItemFromSource(day.Reward, calendarSource)
                                        : Model::ItemAmount(day.Reward.ItemReference, day.Reward.Amount());
    bool const currency = ItemStore::IsCurrency(shown.ItemReference);
    // The flag is copied into the formatter, which may outlive this call.
    rewardDisplay->Initialize(shown, {.TextFormatter = [currency](std::int64_t count) {
                                  return currency ? TextFormatter::Commas(count) : TextFormatter::Count(count);
                              }});
    // Asks about the item shown, not the one promised: a cosmetic that was paid out as something
    // else keeps its amount.
    if (ItemStore::TypeOf(shown.ItemReference) == Model::Item::Types::Cosmetic) rewardDisplay->OverrideTextByItemType();
    overlay->SetActive(day.IsClaimed);
    // Cells start unselected; the modal afterwards marks the current one while its gift can be
    // claimed.
    selectedContent->SetActive(false);
}

void DailyCalendarItem::ClaimItem() {
    overlay->SetActive(true);
    selectedContent->SetActive(false);
}

void DailyCalendarItem::ToggleSelectedContent(bool on) { selectedContent->SetActive(on); }

SceneObject& DailyCalendarItem::RewardObject() const { return rewardDisplay->Owner(); }
