// Groups of A/B tests that a tool could choose for this device. There are none so far: `drive --set` and the console's
// SetSetting switch tests on and off.
#pragma once
#include "engine/values/JsonRecords.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Utilities::ABTestTester {

struct ABTestInfo {
    std::string Name;
    std::vector<std::map<std::string, Json>> ABGroupInfo; // each has its own name under "name"

    // None for a group whose name is no text.
    std::vector<std::optional<std::string>> Groups() const {
        std::vector<std::optional<std::string>> names;
        for (auto const& group : ABGroupInfo) {
            auto const name = group.find("name");
            bool const hasName = name != group.end() && name->second.IsText();
            names.push_back(hasName ? std::optional(name->second.AsText()) : std::nullopt);
        }
        return names;
    }
};

inline std::vector<std::string> GetAllAbTestNames() { return {}; }
inline void AssignLocalABTestGroup(std::string const& /*testName*/, int /*groupIndex*/) {}
inline void ClearLocalABAssignments() {}
inline bool AnyLocalABTestsApplied() { return false; }

}

template <> struct Describe<Utilities::ABTestTester::ABTestInfo> {
    using Info = Utilities::ABTestTester::ABTestInfo;
    static constexpr FieldList fields{Member<&Info::Name>, Field{"abGroups", &Info::ABGroupInfo}};
};
