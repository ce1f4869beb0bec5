// The slots that hold the player's progress in live events. Events reach theirs through `IEvent::Progress`.
#pragma once
#include "events/progress/PlayerEventProgress.h"

namespace PlayerEventProgressStore {

using Slot = std::shared_ptr<Model::PlayerEventProgress>;

inline constexpr int MAX_ITEMS = 25;

void Load(bool force = false);
void Unload();
bool Loaded();
void Replace(std::vector<Slot> records);
void Reset();

std::vector<Slot> All();
std::vector<std::string> AllActiveEventReferences();
// None when the event has no slot.
Slot Get(std::string_view eventReference);
// Takes a slot for the event: a free one, else a new one, else that of an event that the clock or the data don't know
// yet, or that has ended longest ago. What that one held is put aside: should it run again, since the clock was wrong,
// it goes on where it was.
Slot Begin(std::string const& eventReference, DateTime end);

}
