/*
 * Puts the prefix of its kind before a test's name and reads or writes that setting in
 * SettingsStore, as a bool for trials that are on or off and as a number for the others; nothing
 * is kept here.
 */
#include "data/settings/ABTests.h"

#include "core/numbers/Numbers.h"
#include "data/settings/SettingsStore.h"

namespace {
std::string Flag(std::string_view testName) { return std::string(ABTests::ABTEST_PREFIX).append(testName); }
std::string State(std::string_view testName) { return std::string(ABTestsNonBoolean::ABTEST_PREFIX).append(testName); }
}

bool ABTests::IsActive(std::string_view testName) { return SettingsStore::GetBool(Flag(testName)); }

bool ABTests::IsInactive(std::string_view testName) { return !IsActive(testName); }

void ABTests::SetActive(std::string_view testName, bool active) { SettingsStore::SetBool(Flag(testName), active); }

std::vector<std::string> ABTests::AllTestNames() {
    std::vector<std::string> names;
    for (auto const& key : SettingsStore::AllKeys()) {
        if (key.find(ABTEST_PREFIX) == std::string::npos) continue;
        auto const start = key.find('.') + 1;
        // Takes what stands between the first dot and the next: "ab_test.vip" starts at 8 and
        // gives "vip". Without a second dot the count is far too large, and substr stops at the
        // end of the key.
        names.push_back(key.substr(start, key.find('.', start) - start));
    }
    return names;
}

int ABTestsNonBoolean::GetState(std::string_view testName) { return SettingsStore::GetInt(State(testName)); }

bool ABTestsNonBoolean::IsState(std::string_view testName, int state) { return GetState(testName) == state; }

void ABTestsNonBoolean::SetState(std::string_view testName, int state) {
    SettingsStore::SetValue(State(testName), NumberText(state));
}
