/*
 * Follows the references of a tutorial step to its text and its successor, and gathers the steps
 * about events.
 */
#include "lobby/tutorial/records/FTUE.h"

#include "services/language/records/Translation.h"

std::string Model::FTUE::Text() const { return TextReference.empty() ? "" : TranslationStore::GetText(TextReference); }

FTUEStore::Row Model::FTUE::NextStep() const { return FTUEStore::Get(NextStepReference); }

// Names that the store doesn't know are left out; the rest keep this order.
std::vector<FTUEStore::Row> FTUEStore::EventAssociated() {
    std::vector<Row> steps;
    for (auto const* name :
         {"ftue_first_event", "ftue_event_carousel", "ftue_first_event_complete", "ftue_event_points"})
        if (auto step = Get(name)) steps.push_back(std::move(step));
    return steps;
}
