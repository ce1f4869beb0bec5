/*
 * Keeps the player's tug of war records in one RecordList and finds them by event reference.
 * FindOrMake adds a record when there is none, and only then clears out those of past events.
 */
#include "events/tugofwar/PlayerTugOfWar.h"

#include "core/collections/ListExtensions.h"
#include "data/local/RecordList.h"
#include "events/EventService.h"

namespace PlayerTugOfWarStore {

using Records = RecordList<Model::PlayerTugOfWar>;

void Load(bool force) { Records::Load(force); }
void Unload() { Records::Unload(); }

std::shared_ptr<Model::PlayerTugOfWar> Find(std::string_view eventReference) {
    return ListExtensions::Find(Records::All(),
                                [&](auto const& record) { return record->Reference == eventReference; });
}

std::shared_ptr<Model::PlayerTugOfWar> FindOrMake(std::string const& eventReference) {
    if (auto record = Find(eventReference)) return record;
    // Few enough may stay: a clock that is wrong knows no event from its future.
    constexpr std::ptrdiff_t enough = 10;
    // With 9 records the new one is simply added; with 10, those whose event is no longer found go
    // first. Records of known events stay, so the list can grow beyond ten.
    if (std::ssize(Records::All()) >= enough)
        std::erase_if(Records::All(), [](auto const& record) {
            bool const isOver = !EventService::GetEvent(record->Reference);
            if (isOver) record->Delete();
            return isOver;
        });
    return Records::All().emplace_back(std::make_shared<Model::PlayerTugOfWar>(eventReference));
}

}
