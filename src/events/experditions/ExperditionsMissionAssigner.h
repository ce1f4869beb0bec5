// Proposes experts for a mission: first the commonest who meet what is still asked for, then the commonest of the rest.
#pragma once
#include "events/experditions/records/Experdition.h"

namespace ExperditionsMissionAssigner {

using Experts = std::vector<ExpertStore::Row>;

// Those already selected stay. Where nobody meets all that is open, one who knows the subject and a rare one do it
// together; it stops where they can't.
Experts AssignExperts(Model::ExperditionMission const& mission, Model::ExperditionMissionCategory const& category,
                      Experts const& candidates, Experts const& alreadySelected = {});

}
