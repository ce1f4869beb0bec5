// The game's own reference data, as it ships.
#include "app/refdata/RefDataConfig.h"
#include "app/refdata/Stores.h"
#include "core/Failures.h"
#include "core/web/ServiceConfig.h"
#include "data/refdata/RecordType.h"
#include "data/refdata/RefDataService.h"
#include "data/refdata/StoreRegistry.h"
#include "data/settings/SettingsStore.h"
#include "data/targeting/ABAssignments.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Preferences.h"
#include "support/Support.h"

#include <fstream>

using namespace Com::Tarv::RefData;

namespace {

TEST(GameRefDataTest, AFreshGameLoadsAllItsStores) {
    TempFolder device;
    DataFolder::Set(device.Path());
    Preferences::Reload();
    auto& service = RefDataService::Instance();
    service.Initialize(std::make_unique<RefDataConfig>());
    EXPECT_THROW(SettingsStore::Load(), InvalidOperation) << "the player's groups are needed first";

    Com::Tarv::Trebbit::ABTests::Initialize(std::make_unique<ServiceConfig>("/trebbit"));
    service.LoadAll();
    EXPECT_EQ(SettingsStore::Count(), 507);
    EXPECT_EQ(SettingsStore::GetInt("questions"), 15);
    service.Forget();
}

TEST(GameRefDataTest, AGroupMayNotPassForSomethingElse) {
    TempFolder device;
    DataFolder::Set(device.Path());
    Com::Tarv::Trebbit::ABTests::DeleteAllData();
    std::ofstream(device / "com.tarv.trebbit.store") << R"([
        {"testName": "platform", "groupName": "a", "assignedGroup": "a"},
        {"groupName": "lost", "assignedGroup": "lost"},
        {"testName": "vip", "groupName": "a", "assignedGroup": "a"},
        {"testName": "vip", "groupName": "b", "assignedGroup": "b"}])";
    auto const player = RefDataConfig().GetAltValueCriteria();
    EXPECT_EQ(player.at("platform"), "android");
    EXPECT_EQ(player.at("vip"), "b");
    EXPECT_EQ(player.at("version"), player.at("app_version"));

    for (auto damaged : {"null", "{}", "[{", "[null]", "[3]"}) {
        Com::Tarv::Trebbit::ABTests::DeleteAllData();
        std::ofstream(device / "com.tarv.trebbit.store") << damaged;
        EXPECT_TRUE(Com::Tarv::Trebbit::ABTests::ABGroups().empty()) << damaged;
    }
}

// The server replaces values by the name of their column: these are the names it knows.
TEST(GameRefDataTest, EveryModelHasTheColumnsThatTheServerKnows) {
    std::map<std::string, std::set<std::string, std::less<>>, std::less<>> known;
    std::ifstream file("tests/data/refdata/columns.txt");
    for (std::string line; std::getline(file, line);)
        known[line.substr(0, line.find('.'))].insert(line.substr(line.find('.') + 1));

    StoreRegistry registry;
    RegisterStores(registry);
    for (auto const* store : registry.Stores()) {
        std::set<std::string, std::less<>> columns;
        for (auto const& column : store->Model().columns) columns.emplace(column.name);
        EXPECT_EQ(columns, known[std::string(store->Model().name)]) << store->Model().name;
    }
}

}
