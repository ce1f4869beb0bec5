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
#include "engine/services/SafeFile.h"
#include "engine/values/Json.h"
#include "support/Support.h"

#include <fstream>

using namespace Com::Tarv::RefData;

namespace {

// When each cached file was written.
std::map<std::filesystem::path, std::filesystem::file_time_type> Cache(TempFolder const& device) {
    // Path and time together: two of these maps are equal only if no file was added, removed or
    // written at another time in between.
    std::map<std::filesystem::path, std::filesystem::file_time_type> files;
    for (auto const& file : std::filesystem::directory_iterator(device / "refds"))
        files[file.path()] = file.last_write_time();
    return files;
}

TEST(GameRefDataTest, AFreshGameLoadsAllItsStores) {
    Complaints::Expect("the shipped one takes its place");
    TempFolder device;
    DataFolder::Set(device.Path());
    Preferences::Reload();
    auto& service = RefDataService::Instance();
    // Forget comes first, since an initialized service refuses a second Initialize. Together they
    // act like closing and reopening the game, while the files on the device stay.
    auto const start = [&] {
        service.Forget();
        service.Initialize(std::make_unique<RefDataConfig>());
    };
    start();
    EXPECT_THROW(SettingsStore::Load(), InvalidOperation) << "the player's groups are needed first";
    Com::Tarv::Trebbit::ABTests::Initialize(std::make_unique<ServiceConfig>("/trebbit"));
    service.LoadAll();
    EXPECT_EQ(SettingsStore::GetInt(Model::Settings::QUESTIONS), 15);

    // The order in which depots are deployed and asked for, and stores load.
    StoreRegistry registry;
    RegisterStores(registry);
    EXPECT_EQ(registry.Stores().size(), 129u);
    auto const depots = registry.DepotReferences();
    ASSERT_EQ(depots.size(), 144u);
    // Positions 125 and 126 mark a seam: depots named after a model alone give way to those led by
    // a language, which leaves 144 - 126 = 18 of the second kind. A new store shifts these
    // numbers.
    EXPECT_EQ(depots[0], "achievement-55.0.0");
    EXPECT_EQ(depots[44], "f_t_u_e-55.0.0");
    EXPECT_EQ(depots[125], "v_i_p_tier-55.0.0");
    EXPECT_EQ(depots[126], "de-ftue_choose_categories_question-55.0.0");
    EXPECT_EQ(depots[143], "ru-translation-55.0.0");
    // `rmd5` maps a depot to the name of its file under `refds`, and its members must stand in the
    // registry's order.
    auto const deployed = Json::Parse(*SafeFile::Read(device / "rmd5"));
    ASSERT_EQ(deployed.Size(), depots.size());
    EXPECT_TRUE(std::ranges::equal(deployed.Members(), depots, {}, &Json::Member::name));

    auto const cache = Cache(device);
    start();
    EXPECT_EQ(Cache(device), cache) << "a second start copies nothing";

    // Opening the stream empties the file first. No start follows, so LoadAll itself has to cope
    // with the damage; the file removed further down is met by a new start instead.
    std::ofstream(device / "refds" / deployed["settings-55.0.0"].AsText()) << "damaged";
    service.LoadAll();
    EXPECT_EQ(SettingsStore::Count(), 507);
    std::filesystem::remove(device / "refds" / deployed["stage-55.0.0"].AsText());
    start();
    service.LoadAll();
    EXPECT_TRUE(service.Loaded());
    service.Forget();
}

TEST(GameRefDataTest, AGroupMayNotPassForSomethingElse) {
    Complaints::Expect("the saved groups");
    TempFolder device;
    DataFolder::Set(device.Path());
    Com::Tarv::Trebbit::ABTests::Initialize(std::make_unique<ServiceConfig>("/trebbit"));
    Com::Tarv::Trebbit::ABTests::DeleteAllData();
    // One assignment is named like a criterion that the game sets itself, one has no test name,
    // and two are for the same test. The game's own platform must win over the first, and the
    // later of the two `vip` groups counts.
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
    // The first dot splits a line: `Cake.price` would put `price` under `Cake`, and further dots
    // stay in the column.
    for (std::string line; std::getline(file, line);)
        known[line.substr(0, line.find('.'))].insert(line.substr(line.find('.') + 1));

    StoreRegistry registry;
    RegisterStores(registry);
    for (auto const* store : registry.Stores()) {
        std::set<std::string, std::less<>> columns;
        for (auto const& column : store->Model().columns) columns.emplace(column.name);
        // A column too many fails as well as one too few. A model that the file does not list gets
        // an empty set here, so it fails as soon as it has a column.
        EXPECT_EQ(columns, known[std::string(store->Model().name)]) << store->Model().name;
    }
}

}
