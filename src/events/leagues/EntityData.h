// How a player looks to others on boards and in leagues: it travels as JSON beside his score.
#pragma once
#include "engine/values/Describe.h"

#include <memory>
#include <string>

namespace Model {
struct LeagueTier;
}

namespace LeaderboardHelper {

struct EntityData {
    std::string Name;
    std::string FbId;
    std::string LeagueTier; // the reference of a tier of the active league
    std::string AvatarHat;
    std::string AvatarFrame;
    std::string ScoreboardStamp;

    // The signed-in player, as he is now.
    static EntityData SelfData();
    static EntityData DefaultData();
    // What can't be read is somebody of whom nothing is known.
    static EntityData Parse(std::string_view json);
    std::string AsJson() const;

    // None when the active league has no such tier.
    std::shared_ptr<Model::LeagueTier const> GetLeagueTier() const;
};

}

template <> struct Describe<LeaderboardHelper::EntityData> {
    using Record = LeaderboardHelper::EntityData;
    static constexpr FieldList fields{
        Member<&Record::Name>,
        Field{"fbid", &Record::FbId},
        Member<&Record::LeagueTier>,
        Field{"hat", &Record::AvatarHat},
        Field{"frame", &Record::AvatarFrame},
        Field{"stamp", &Record::ScoreboardStamp},
    };
};
