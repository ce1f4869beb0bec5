// Proposes experts for a mission: first the commonest who meet what is still asked for, then the commonest of the rest.
#pragma once
#include "events/experditions/records/Experdition.h"

namespace ExperditionsMissionAssigner {

using Experts = std::vector<ExpertStore::Row>;

// Those already selected stay. It stops where no single expert meets all that is open.
Experts AssignExperts(Model::ExperditionMission const& mission, Model::ExperditionMissionCategory const& category,
                      Experts const& candidates, Experts const& alreadySelected = {});

}
