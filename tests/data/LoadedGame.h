// A player's device with the game loaded on it: real reference data, a real database, and a clock that stands still
// until it is moved.
#pragma once
#include "app/Quizora.h"
#include "app/refdata/RefDataConfig.h"
#include "app/refdata/Stores.h"
#include "core/chance/Random.h"
#include "core/time/DeviceClock.h"
#include "core/time/QzoSystemTime.h"
#include "core/web/ServiceConfig.h"
#include "data/local/PlayerDataHelper.h"
#include "data/refdata/RefDataService.h"
#include "data/refdata/StoreRegistry.h"
#include "data/refdata/depots/DepotCompiler.h"
#include "data/targeting/ABAssignments.h"
#include "engine/assets/Packaged.h"
#include "engine/services/Guid.h"
#include "engine/services/SafeFile.h"
#include "player/User.h"
#include "services/language/LocaleManager.h"
#include "services/language/PlayerLocaleInfo.h"
#include "tests/data/PlayerDevice.h"

// Sets up the whole game for a test and takes it down again. The constructor pins the clocks to
// now, prepares the texts, ships the reference data into a folder of its own and ends with Start,
// which loads the player data. Restart reopens the database between Stop and Start and leaves
// clock and reference data as they are. Much of this state is global, so two of these must not
// live at the same time.
class LoadedGame {
public:
    // Rows for some models in place of the shipped ones: {"item": [{"reference": "hat"}]}
    explicit LoadedGame(std::string_view rows = "{}", std::filesystem::path const& existingDevice = {})
        : device(existingDevice) {
        // The clock reads now at each call, so Pass moves it at once. The lambda holds this
        // object, which is why the destructor has to replace it.
        DeviceClock::Replace([this] { return now; });
        QzoSystemTime::SetServerTime(now);
        namespace Trebbit = Com::Tarv::Trebbit;
        // The destructor doesn't undo this, so a later LoadedGame in the same process finds it
        // done.
        if (!Trebbit::ABTests::Initialized()) Trebbit::ABTests::Initialize(std::make_unique<ServiceConfig>("/trebbit"));
        LocaleManager::InitializeForTesting("en", std::make_shared<Services::Language::PlayerLocaleInfo>());
        Ship(rows);
        ReferenceData().Initialize(std::make_unique<Config>(depots.Path()));
        ReferenceData().LoadAll();
        // A folder that is there already may hold drawn names, and the same seed would draw them a
        // second time.
        if (existingDevice.empty()) SeedChance();
        Start();
    }
    ~LoadedGame() {
        // The player data goes first, while the reference data it was loaded with is still there.
        Stop();
        ReferenceData().Forget();
        LocaleManager::Cleanup();
        Guid::SetSource({});
        DeviceClock::Replace({});
    }

    void Restart() {
        Stop();
        device.Restart();
        Start();
    }
    Model::User& Player() { return *Quizora::User; }
    void Pass(TimeSpan span) { now += span; }

    TempFolder depots;
    PlayerDevice device;
    DateTime now = DateTime::Utc(2027, 3, 1, 12);

private:
    struct Config : RefDataConfig {
        explicit Config(std::filesystem::path shipped)
            : folder(std::move(shipped)) {}
        std::filesystem::path GetResourcesDataPath() override { return folder; }
        std::filesystem::path folder;
    };

    // Names are drawn, too, and what a box holds follows from that of its match.
    static void SeedChance() {
        Torvick::Rand() = Random(1);
        // Names have a generator of their own, so drawing one doesn't shift the sequence of
        // Torvick::Rand.
        Guid::SetSource([names = Random(2)](std::size_t count) mutable {
            std::string bytes(count, '\0');
            std::ranges::generate(bytes, [&] { return static_cast<char>(names.Next(256)); });
            return bytes;
        });
    }

    // Copies the shipped files, then overwrites one for each model in rows: {"item": [...]}
    // replaces refdata-item alone, and {} replaces nothing.
    void Ship(std::string_view rows) {
        using namespace Com::Tarv::RefData;
        std::filesystem::copy(Packaged::Folder() / "Refdata", depots.Path());
        SourceRows source;
        Json const json = Json::Parse(rows);
        for (auto const& [model, list] : json.Members())
            for (auto const& row : list.Items()) source[model].push_back({model, row});
        StoreRegistry registry;
        RegisterStores(registry);
        DepotCompiler compiler(registry.Stores());
        for (auto const& [model, list] : json.Members()) {
            auto const made = compiler.CompileAlone(model, source[model]);
            for (auto const& error : compiler.Errors()) throw std::runtime_error(error);
            SafeFile::Write(depots / ("refdata-" + model), made.at(model + "-55.0.0"));
        }
    }

    static Com::Tarv::RefData::RefDataService& ReferenceData() {
        return Com::Tarv::RefData::RefDataService::Instance();
    }
    static void Start() {
        PlayerDataHelper::LoadAll();
        PlayerDataHelper::SetupPlayerDataReliantServices();
    }
    static void Stop() {
        PlayerDataHelper::UnloadAll();
        Quizora::User = nullptr;
    }
};
