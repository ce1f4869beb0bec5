// How a tug of war ended for the player. There is one record for each event, until the event's row is gone.
#pragma once
#include "data/local/PlayerData.h"

#include <memory>

namespace Model {

struct PlayerTugOfWar : PlayerRecord<PlayerTugOfWar> {
    using PlayerRecord::PlayerRecord;
    static constexpr int UNKNOWN = -1;

    // The two halves of the result come one by one, and bring one message.
    int TeamResultRank = UNKNOWN; // the player's place in his team
    int VsResultRank = UNKNOWN;   // the team's
    bool ResultSent = false;
};

}

namespace PlayerTugOfWarStore {

void Load(bool force = false);
void Unload();
// Ask for them at each use: a reload makes new ones.
std::shared_ptr<Model::PlayerTugOfWar> Find(std::string_view eventReference);
std::shared_ptr<Model::PlayerTugOfWar> FindOrMake(std::string const& eventReference);

}

template <> struct Describe<Model::PlayerTugOfWar> {
    using Record = Model::PlayerTugOfWar;
    static constexpr std::string_view model = "player_tug_of_war";
    static constexpr FieldList fields{
        Member<&Record::TeamResultRank>,
        Member<&Record::VsResultRank>,
        Member<&Record::ResultSent>,
    };
};
