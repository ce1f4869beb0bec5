/*
 * Draws a player's missions in two passes: first each mission as often as its minimum asks, then
 * single draws by weight up to the wanted number. The second pass counts what the first put in, so
 * their order matters. Each drawn mission then gets a category and a reward by weight, and only
 * references are kept.
 */
#include "events/experditions/ExperditionMissionFactory.h"

#include "core/chance/DataStructureTools.h"
#include "engine/services/Guid.h"

namespace ExperditionMissionFactory {
namespace {

using Missions = std::vector<ExperditionMissionStore::Row>;

// None for an empty list.
template <class Row> Row ByWeight(std::vector<Row> const& rows, Random& rand) {
    OrderedMap<Row, float> weights;
    // A negative weight counts as 0.
    for (auto const& row : rows) weights[row] = static_cast<float>(std::max(row->Weight, 0));
    return DataStructureTools::ChooseByWeight(weights, rand);
}

Missions SelectMissionsToSatisfyMinConstraints(Missions const& pool) {
    Missions selected;
    // The wanted number plays no part here: minimums of 2 and 3 give five missions even if four
    // are wanted, and the second pass then adds none.
    for (auto const& mission : pool)
        selected.insert(selected.end(), std::clamp(mission->MinConstraint, 0, 100), mission);
    return selected;
}

void SelectMissionsByWeightWhileSatisfyingMaxConstraints(Missions const& pool, Missions& selected, int wanted,
                                                         Random& rand) {
    while (std::ssize(selected) < wanted) {
        Missions candidates = pool;
        // With a maximum of 2 and one already in from its minimum, a mission can come once more.
        std::erase_if(candidates, [&](auto const& mission) {
            return std::ranges::count(selected, mission) >= mission->MaxConstraint;
        });
        if (candidates.empty()) return;
        selected.push_back(ByWeight(candidates, rand));
    }
}

}

std::vector<PlayerExperditionMission> ConstructMissions(Model::Experdition const& experdition, Random& rand) {
    auto const pool = experdition.MissionPool();
    Missions selected = SelectMissionsToSatisfyMinConstraints(pool);
    SelectMissionsByWeightWhileSatisfyingMaxConstraints(pool, selected, experdition.NumMissions, rand);
    std::vector<PlayerExperditionMission> missions;
    for (auto const& mission : selected) {
        auto const category = ByWeight(mission->MissionCategoriesPool(), rand);
        auto const reward = category ? ByWeight(category->MissionRewardPool(), rand) : nullptr;
        // Without a category or a reward the mission is dropped, so the list can be shorter than
        // the selection.
        if (reward) missions.push_back({Guid::New(), mission->Reference, category->Reference, reward->Reference});
    }
    return missions;
}

}
