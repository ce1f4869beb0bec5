// What the game must remember of the player's part in a tug of war: points on their way to the scoreboards, and how the
// event ended. There is one record for each event, until the event's row is gone.
#pragma once
#include "data/local/PlayerData.h"

#include <memory>

namespace Model {

struct PlayerTugOfWar : PlayerRecord<PlayerTugOfWar> {
    using PlayerRecord::PlayerRecord;
    static constexpr int UNKNOWN = -1;

    // The board counts each id once, however often it comes. Until the first try, more points may join.
    struct Post {
        std::string Id;
        int Points = 0;
        bool ForTeam = false; // for the team on the board of the two; else for the player among his own
        bool Tried = false;
    };
    std::vector<Post> Waiting;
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

template <> struct Describe<Model::PlayerTugOfWar::Post> {
    using Record = Model::PlayerTugOfWar::Post;
    static constexpr FieldList fields{Member<&Record::Id>, Member<&Record::Points>, Member<&Record::ForTeam>,
                                      Member<&Record::Tried>};
};

template <> struct Describe<Model::PlayerTugOfWar> {
    using Record = Model::PlayerTugOfWar;
    static constexpr std::string_view model = "player_tug_of_war";
    static constexpr FieldList fields{
        Member<&Record::Waiting>,
        Member<&Record::TeamResultRank>,
        Member<&Record::VsResultRank>,
        Member<&Record::ResultSent>,
    };
};
