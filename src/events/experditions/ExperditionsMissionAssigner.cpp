/*
 * Fills the places of a mission one by one, without ever taking back a choice. Each round looks at
 * which requirements are still open, keeps the experts who meet them, and takes the least rare of
 * those. It ends when the places are full or nobody fits, so the result may be too small or leave
 * a requirement open.
 */
#include "events/experditions/ExperditionsMissionAssigner.h"

#include "core/collections/ListExtensions.h"
#include "rewards/records/Item.h"

namespace ExperditionsMissionAssigner {

static Model::Item::Rarities RarityOf(ExpertStore::Row const& expert) {
    auto const item = ItemStore::Get(expert->Reference);
    return item ? item->Rarity : Model::Item::Rarities::None;
}

Experts AssignExperts(Model::ExperditionMission const& mission, Model::ExperditionMissionCategory const& category,
                      Experts const& candidates, Experts const& alreadySelected) {
    auto const knowsEnough = [&](Experts const& experts) {
        return category.GetSubjectRequirementFulfillmentStatusWithGivenExperts(experts).IsSatisfied;
    };
    auto const rareEnough = [&](Experts const& experts) { return mission.ExpertsSatisfyRarityRequirement(experts); };

    Experts assigned = alreadySelected;
    Experts pool;
    // Doubles are left out, so nobody can fill two places.
    for (auto const& expert : candidates)
        if (!ListExtensions::Contains(pool, expert) && !ListExtensions::Contains(assigned, expert))
            pool.push_back(expert);
    while (std::ssize(assigned) < category.NumExpertsRequired) {
        // Asked anew each round, for the last pick may have met a requirement. One that is met no
        // longer narrows the choice.
        bool const subjectOpen = !knowsEnough(assigned), rarityOpen = !rareEnough(assigned);
        auto const knowing = ListExtensions::Filter(
            pool, [&](ExpertStore::Row const& expert) { return !subjectOpen || knowsEnough({expert}); });
        auto fitting = ListExtensions::Filter(
            knowing, [&](ExpertStore::Row const& expert) { return !rarityOpen || rareEnough({expert}); });
        // With a single place left, an expert who only knows the subject would leave the rarity
        // open for good.
        bool const placeForTwo = category.NumExpertsRequired - std::ssize(assigned) >= 2;
        if (fitting.empty() && subjectOpen && placeForTwo &&
            std::ranges::any_of(pool, [&](ExpertStore::Row const& expert) { return rareEnough({expert}); }))
            fitting = knowing; // a rare one follows
        // Among equals the first wins, so the order of the candidates decides ties.
        auto const pick = std::ranges::min_element(fitting, {}, RarityOf);
        if (pick == fitting.end()) break;
        assigned.push_back(*pick);
        std::erase(pool, *pick);
    }
    return assigned;
}

}
