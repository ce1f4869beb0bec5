// Makes the shipped depots from the rows in assets/refdata: refdata ROWS PACKAGED
#include "app/refdata/Stores.h"
#include "data/refdata/StoreRegistry.h"
#include "data/refdata/depots/DepotCompiler.h"
#include "data/refdata/depots/DepotFileManager.h"
#include "engine/assets/Sprites.h"
#include "engine/services/SafeFile.h"

#include <iostream>

using namespace Com::Tarv::RefData;

int main(int count, char** arguments) try {
    if (count != 3) throw std::invalid_argument("refdata ROWS PACKAGED");
    std::filesystem::path const folder = std::filesystem::path(arguments[2]) / "Refdata";

    StoreRegistry registry;
    RegisterStores(registry);
    auto const pictures = Sprites::Names();
    DepotCompiler compiler(registry.Stores(), {pictures.begin(), pictures.end()});
    auto const depots = compiler.Compile(ReadSourceRows(arguments[1]));
    for (auto const& error : compiler.Errors()) std::cerr << error << '\n';
    if (!compiler.Errors().empty()) return 1;

    std::filesystem::create_directories(folder);
    std::string everything;
    for (auto const& [reference, content] : depots) {
        SafeFile::Write(DepotFileManager::GetResourcesDepotFilePath(folder, reference), content);
        everything += content;
    }
    // With other rows the game replaces the depots that it has in its cache.
    SafeFile::Write(folder / "revision", std::to_string(std::hash<std::string>{}(everything)));
} catch (std::exception const& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
