// A small world of reference data for tests: the cakes of a bakery, and what its people say in six languages.
#pragma once
#include "core/time/DateTime.h"
#include "core/web/ServiceConfig.h"
#include "data/refdata/IRefDataConfig.h"
#include "data/refdata/RefDataService.h"
#include "data/refdata/StoreRegistry.h"
#include "data/refdata/StoreSource.h"
#include "data/refdata/depots/DepotCompiler.h"
#include "data/refdata/depots/DepotFileManager.h"
#include "data/settings/SettingsStore.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Preferences.h"
#include "support/Support.h"

#include <fstream>

namespace Bakery {
// Sweet is 0, so a cake whose row gives no taste starts as Sweet through Taste{}. Sour is 5, not
// 1, so a value can't be mistaken for its position in the Names table.
enum class Tastes : int32_t { Sweet, Sour = 5 };

struct Topping {
    std::string Name;
    int Pieces = 0;
};

// Between them the fields cover text, numbers, a flag, an enum, a date, an optional record and
// lists of references and of records, so one model takes the compiler through each of these kinds.
struct Cake {
    std::string Reference;
    std::string Name;
    int Price = 0;
    bool Active = false;
    float Weight = 0;
    Tastes Taste{};
    DateTime Since;
    std::optional<Topping> Top;
    std::vector<std::string> GoesWith;
    std::vector<Topping> Layers;
};

struct Greeting {
    std::string Reference;
    std::string En;
};
}

// Rows spell a taste by these texts. A text outside the table, such as "Bitter", is a compile
// error.
template <> struct Names<Bakery::Tastes> {
    static constexpr std::pair<Bakery::Tastes, std::string_view> entries[]{{Bakery::Tastes::Sweet, "Sweet"},
                                                                           {Bakery::Tastes::Sour, "Sour"}};
};

template <> struct Describe<Bakery::Topping> {
    static constexpr std::string_view name = "Topping";
    static constexpr FieldList fields{Field{"name", &Bakery::Topping::Name}, Field{"pieces", &Bakery::Topping::Pieces}};
};

template <> struct Describe<Bakery::Cake> {
    using Cake = Bakery::Cake;
    static constexpr std::string_view name = "Cake";
    // To<...> marks a text as a reference into another model. On a list it holds for each element:
    // with goes_with ["plum", "tea"] in the row plum, the cake may name itself, and only "tea" is
    // reported.
    static constexpr FieldList fields{
        Field{"reference", &Cake::Reference},
        Field{"name", &Cake::Name, To<Bakery::Greeting>},
        Field{"price", &Cake::Price},
        Field{"active", &Cake::Active},
        Field{"weight", &Cake::Weight},
        Field{"taste", &Cake::Taste},
        Field{"since", &Cake::Since},
        Field{"top", &Cake::Top},
        Field{"goes_with", &Cake::GoesWith, To<Cake>},
        Field{"layers", &Cake::Layers},
    };
};

template <> struct Describe<Bakery::Greeting> {
    static constexpr std::string_view name = "Greeting";
    // This makes the compiler ask for the text in further languages, though the struct has a
    // member for English alone. A greeting with en, de, es and hi but no ru is rejected.
    static constexpr bool localized = true;
    static constexpr FieldList fields{Field{"reference", &Bakery::Greeting::Reference},
                                      Field{"en", &Bakery::Greeting::En}};
};

struct CakeStore : ReferenceStore<Bakery::Cake> {
    using ReferenceStore::Store;
};
struct GreetingStore : ReferenceStore<Bakery::Greeting> {
    using ReferenceStore::Store;
};
struct TestSettings : SettingsStore {
    using SettingsStore::Store;
};

// The game installed on a device: what it ships, what it has on disk, and who plays.
class BakeryGame {
public:
    using IStores = std::vector<Com::Tarv::RefData::IStore*>;

    std::string Version = "1.0";
    std::string Revision = "first build";
    std::string Locale = "en_US";
    std::string Language = "en";
    Com::Tarv::UserFilters::Criteria Player;
    // Both Compile and the registration at Start go through this list, so a test that changes it
    // must do so before either.
    IStores Stores{&CakeStore::Store(), &TestSettings::Store(), &GreetingStore::Store()};

    // The members at the end of the class are already built when this body runs, so device has its
    // path. The data folder is switched before the preferences are reloaded.
    BakeryGame() {
        DataFolder::Set(device.Path());
        Preferences::Reload();
    }
    // The body runs before the members are destroyed, so the service lets go while the game and
    // its two folders still exist.
    ~BakeryGame() { Service().Forget(); }

    // `rows` is JSON by model: {"cake": [{...}]}.
    void Ship(std::string_view rows) { Ship(Rows(rows)); }
    // Compile finishes before the first Write, so a wrong row throws without touching the depots
    // shipped earlier. Nothing is deleted: a depot that the new rows don't produce stays as it
    // was.
    void Ship(Com::Tarv::RefData::SourceRows const& rows) {
        std::filesystem::create_directories(shipped.Path());
        for (auto const& [reference, content] : Compile(rows))
            Write(Com::Tarv::RefData::DepotFileManager::GetResourcesDepotFilePath(shipped.Path(), reference), content);
    }
    std::map<std::string, std::string> Compile(Com::Tarv::RefData::SourceRows const& rows) {
        Com::Tarv::RefData::DepotCompiler compiler(Stores);
        auto depots = compiler.Compile(rows);
        if (!compiler.Errors().empty()) throw std::runtime_error(compiler.Errors().front());
        return depots;
    }
    // Each row is given its model's name plus ".json" as its file, which is why compile errors
    // begin with "cake.json".
    static Com::Tarv::RefData::SourceRows Rows(std::string_view text) {
        Com::Tarv::RefData::SourceRows rows;
        auto const json = Json::Parse(text);
        for (auto const& [model, list] : json.Members())
            for (auto const& row : list.Items()) rows[model].push_back({model + ".json", row});
        return rows;
    }

    // A new start of the process.
    void Start() {
        // Only the service starts afresh. The files in both folders stay, so a second Start meets
        // what the first one left on the device.
        Service().Forget();
        Service().Initialize(std::make_unique<Config>(*this));
    }

    static Com::Tarv::RefData::RefDataService& Service() { return Com::Tarv::RefData::RefDataService::Instance(); }

    // The cached files by name.
    std::map<std::string, std::string> Cache() const {
        std::map<std::string, std::string> files;
        // The iterator throws if there is no refds folder yet, so call this only after something
        // has been cached.
        for (auto const& entry : std::filesystem::directory_iterator(device / "refds"))
            files[entry.path().filename()] = Read(entry.path());
        return files;
    }
    std::filesystem::path OnDevice(std::string_view name) const { return device / name; }
    std::filesystem::path Shipped(std::string_view name) const { return shipped / name; }

    // An existing file is replaced. The stream is a temporary that closes at the end of the
    // statement, so the content can be read back at once. The parent folder must exist.
    static void Write(std::filesystem::path const& file, std::string_view content) {
        std::ofstream(file, std::ios::binary) << content;
    }
    // A file that can't be opened reads as an empty text, the same as an empty file.
    static std::string Read(std::filesystem::path const& file) {
        std::ifstream stream(file, std::ios::binary);
        return {std::istreambuf_iterator<char>(stream), {}};
    }

private:
    // The service owns the Config, which only refers to the game. The getters look at the game's
    // fields when they are called, so a test can change Version or Player after Start and the next
    // call returns the new value.
    struct Config : Com::Tarv::RefData::IRefDataConfig {
        BakeryGame& game;
        explicit Config(BakeryGame& which)
            : game(which) {}

        void RegisterStores(Com::Tarv::RefData::IStoreRegistry& registry) override {
            for (auto* store : game.Stores) registry.RegisterStore(*store);
        }
        std::filesystem::path GetResourcesDataPath() override { return game.shipped.Path(); }
        Com::Tarv::UserFilters::Criteria GetAltValueCriteria() override { return game.Player; }
        std::string GetLocale() override { return game.Locale; }
        std::string GetLangKey() override { return game.Language; }
        std::string GetAppVersion() override { return game.Version; }
        std::string GetGitRevision() override { return game.Revision; }
        std::unique_ptr<Com::Tarv::ApiClient::IApiConfig> GetRefdsApiConfig() override {
            return std::make_unique<ServiceConfig>("/refds");
        }
    };

    TempFolder device;
    TempFolder shipped;
};
