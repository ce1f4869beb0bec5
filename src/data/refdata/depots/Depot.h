// One depot file turned into the rows that this player sees.
#pragma once
#include "data/refdata/RowStore.h"
#include "data/targeting/UserFilters.h"

namespace Com::Tarv::RefData {

// In the order of the depot, with the player's own values, without the inactive rows. What can't be read fails with
// InvalidFormat, a value for an unknown column with KeyNotFound.
std::vector<std::shared_ptr<void>> ReadDepot(std::string bytes, RowType const& type,
                                             UserFilters::Criteria const& altValueCriteria);

}
