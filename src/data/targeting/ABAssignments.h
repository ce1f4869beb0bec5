// Which group of every running test the player belongs to. The service draws the groups, the device remembers them, and
// reference data gives each group its own values. Whether a test is active is asked of `ABTests` in data/settings.
#pragma once
#include "core/collections/OrderedMap.h"
#include "core/web/ApiClient.h"
#include "engine/values/Describe.h"

#include <memory>

namespace Com::Tarv::Trebbit {

struct ABAssignment {
    std::optional<std::string> TestName;
    std::optional<std::string> State;
    std::optional<std::string> GroupName;
    std::optional<std::string> AssignedGroup;
};

namespace ABTests {
using Texts = OrderedMap<std::string, std::optional<std::string>>;

// Once, before the first store loads. All but DeleteAllData need it.
void Initialize(std::unique_ptr<ApiClient::IApiConfig> config);
bool Initialized();

// Hears in the end whether new groups were saved. Stores show them after their next load.
void FetchAssignments(std::string const& userId, Texts const& filterCriteria, std::function<void(bool)> onComplete);

// A list once taken keeps its content.
std::shared_ptr<std::vector<ABAssignment> const> ABAssignments();
Texts ABGroups(); // the name of the group by the name of the test

void DeleteAllData();
}
}

template <> struct Describe<Com::Tarv::Trebbit::ABAssignment> {
    using ABAssignment = Com::Tarv::Trebbit::ABAssignment;
    static constexpr std::string_view name = "ABAssignment";
    static constexpr FieldList fields{
        Field{"testName", &ABAssignment::TestName},
        Member<&ABAssignment::State>,
        Field{"groupName", &ABAssignment::GroupName},
        Field{"assignedGroup", &ABAssignment::AssignedGroup},
    };
};
