// Yes-or-no questions about the player, by which the server chooses who gets another value: "InAbTestGroup" with
// "vip,b" holds for the players in group b of the test vip.
//
// No is an answer; a question that can't be answered fails with a UserFiltersException.
#pragma once
#include "core/Failures.h"
#include "core/collections/OrderedMap.h"

#include <optional>

namespace Com::Tarv::UserFilters {

using Text = std::optional<std::string>;
// What is known of the player, by name: the version, the platform, the group in every test.
using Criteria = OrderedMap<std::string, Text>;

bool Test(Text const& filter, Text const& args, Criteria const& filterCriteria);
bool Exists(std::string_view filter);

struct UserFiltersException : Failure {
    using Failure::Failure;
};
struct FilterCriteriaNotFoundException : UserFiltersException {
    using UserFiltersException::UserFiltersException;
};
struct FilterCriteriaMalformedException : UserFiltersException {
    using UserFiltersException::UserFiltersException;
};
struct InvalidArgsException : UserFiltersException {
    using UserFiltersException::UserFiltersException;
};

}
