/*
 * Fills the info section of a first event with a text for its goal and the player's count so far.
 * Both come from the ladder that belongs to the event shown, so an event he is not taking part in
 * gets no progress line.
 */
#include "events/streaks/firststeps/screens/EarlyEngagementEventInfo.h"

#include "events/streaks/firststeps/EarlyEngagementEvents.h"
#include "ui/ScreenKit.h"

template <> struct Describe<EarlyEngagementEventInfo> {
    using Self = EarlyEngagementEventInfo;
    using Base = EventViewInfoSection;
    static constexpr std::string_view name = "EarlyEngagementEventInfo";
    static constexpr FieldList fields{Member<&Self::eventDescriptionText>, Member<&Self::eventProgressText>};
};
template struct Registered<EarlyEngagementEventInfo>;

void EarlyEngagementEventInfo::Initialize(std::shared_ptr<IEvent> const& evnt) {
    using GoalTypes = Model::EarlyEngagementEvent::GoalTypes;
    EventViewInfoSection::Initialize(evnt);
    auto const ladder = EarlyEngagementEvents::LadderOf(*evnt);
    GoalTypes const goal = ladder ? ladder->Player().AssociatedEvent->GoalType : GoalTypes::None;
    // Set both ways, so a section filled again for another event shows the line once more.
    eventProgressText->Owner().SetActive(goal != GoalTypes::None);
    // A missing ladder also ends here, which is why it can be used below without another check.
    if (goal == GoalTypes::None) return;
    bool const anyMatch = goal == GoalTypes::GamesPlayed;
    eventDescriptionText->SetText(TranslationStore::GetText(
        anyMatch ? "early_engagement_event.description" : "early_engagement_event.description_matches_won"));
    eventProgressText->SetText(TranslationStore::Format(anyMatch ? "early_engagement_event.matches_played"
                                                                 : "early_engagement_event.matches_won",
                                                        {std::to_string(ladder->Player().CurrentProgress)}));
}
