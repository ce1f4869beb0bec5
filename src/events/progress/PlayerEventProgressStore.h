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
// A free slot, else that of a forgotten event, else a new one; when all are taken, that of the event that ends first.
Slot GetNew();

}
