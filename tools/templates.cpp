// Checks every template, table and animation the way the game reads them, so that a broken one fails the build and not
// the player. Each mistake is one line with file, line and field, and all pictures that are missing are told at once. A
// text that a template asks for must exist.
//
//     templates BUNDLES          the folder with the sources of the asset bundles
#include <iostream>

#include "engine/assets/AssetBundle.h"
#include "engine/assets/AssetTable.h"
#include "engine/assets/Packaged.h"
#include "engine/assets/Tables.h"
#include "engine/motion/AnimationController.h"
#include "engine/services/Log.h"
#include "engine/text/Font.h"
#include "engine/text/TextStyle.h"
#include "tools/SpokenLanguage.h"

namespace fs = std::filesystem;

static int mistakes = 0;
static bool picturesAreMissing = false;
// Empty while the packaged folders are checked. Nothing empties it again after the first bundle,
// so the bundles have to come last.
static std::string bundleAtHand;

// A path inside a bundle as the game names it is turned into that of its source: with a bundle
// called winter, templates/winter/shop.xml becomes assets/bundles/winter/templates/shop.xml. Other
// messages only get assets/ in front.
static void Report(std::string mistake) {
    std::string const inTheGame = "templates/" + bundleAtHand + "/";
    if (!bundleAtHand.empty() && mistake.starts_with(inTheGame))
        mistake.replace(0, inTheGame.size(), "bundles/" + bundleAtHand + "/templates/");
    std::cerr << "assets/" << mistake << "\n";
    ++mistakes;
}

// Calls `check` with the name of every file in a folder, without its ending.
static void CheckAll(fs::path const& folder, std::function<void(std::string const&)> const& check) {
    std::vector<fs::path> files;
    if (fs::exists(folder))
        for (auto const& entry : fs::recursive_directory_iterator(folder))
            if (entry.path().extension() == ".xml") files.push_back(entry.path());
    // The order in which a folder is listed isn't fixed; sorted, the mistakes come out in the same
    // order each time.
    std::sort(files.begin(), files.end());
    for (fs::path const& file : files) {
        try {
            // menus/shop.xml in the folder is checked as menus/shop. An exception ends the check
            // of that file alone, and the ones after it still get their turn.
            check(file.lexically_relative(folder).replace_extension().string());
        } catch (std::exception const& error) {
            Report(error.what());
        }
    }
}

static void CheckFonts() {
    for (TextStyle const& style : TextStyles::All())
        if (!Font::Named(style.font).Face())
            throw TemplateError("tables/textstyles.xml: the font " + style.font + " of " + style.name +
                                " can't be read");
}

// The lookups are made only for what they throw; their results are dropped. A kind without a
// branch here is itself a mistake, so a new kind of table needs its own.
static void CheckTable(std::string const& name) {
    std::string const kind = Tables::Kind(name);
    if (kind == "textstyles")
        CheckFonts();
    else if (name == "gradients")
        Tables::FindGradient("");
    else if (kind == "sprites")
        SpriteDictionary::Find(name);
    else if (kind == "templates")
        PrefabDictionary::Find(name);
    else if (kind == "colours")
        ColorDictionary::Find(name);
    else if (kind == "gradients")
        GradientDictionary::Find(name);
    else
        throw TemplateError("tables/" + name + ".xml:1: there are no tables of " + kind);
}

static void CheckTemplate(Template const& screen, std::string const& file) {
    // The missing keys are kept in one place for all templates. Without this, the file would be
    // blamed for those of the one before it.
    TranslationStore::ForgetMissingKeys();
    screen.Build();
    for (auto const& key : TranslationStore::MissingKeys()) Report(file + ": There is no text \"" + key + "\"");
}

static void CheckBundle(fs::path const& source) {
    std::string const name = bundleAtHand = source.filename().string();
    auto const bundle = AssetBundle::Load(name);
    if (!bundle) return Report("bundles/" + name + ": It isn't packed yet; `ninja assets` does it");
    // The names come from the sources and the templates from the packed bundle, so a source added
    // since the last packing is noticed.
    CheckAll(source / "templates", [&](std::string const& file) {
        std::string const path = "bundles/" + name + "/templates/" + file + ".xml";
        auto const screen = bundle->Find<Template>(file);
        screen ? CheckTemplate(*screen, path) : Report(path + ": It isn't packed yet");
    });
}

// The try around the whole body catches what fails outside CheckAll, such as a BUNDLES folder that
// isn't there.
int main(int count, char** arguments) try {
    if (count != 2) {
        std::cerr << "It is started as: templates BUNDLES\n";
        return 1;
    }
    Log::SetLowestLevel(Log::Level::Warning);
    SpokenLanguage const english("en");
    // Set before the first template is read. What is forgiven here still counts as a mistake, so
    // the program ends with 1.
    Template::ForgiveMissingAssets([](std::exception const& error) {
        Report(error.what());
        // Goes by the end of the message, so rewording it where it is thrown would lose the hint
        // printed at the end.
        picturesAreMissing |= std::string_view(error.what()).ends_with("names no picture");
    });
    fs::path const packaged = Packaged::Folder();
    CheckAll(packaged / "tables", CheckTable);
    CheckAll(packaged / "animations", [](std::string const& name) { AnimationController::Get(name); });
    CheckAll(packaged / "templates",
             [](std::string const& name) { CheckTemplate(*Template::Get(name), "templates/" + name + ".xml"); });
    for (auto const& bundle : fs::directory_iterator(arguments[1])) CheckBundle(bundle);
    if (picturesAreMissing)
        std::cerr << "A picture needs its row in assets/pictures/: icons/NAME in a list of pictures.xml, what only one "
                     "feature shows in features/, and what a bundle brings in its own pictures.xml.\n";
    return mistakes == 0 ? 0 : 1;
} catch (std::exception const& error) {
    std::cerr << "templates: " << error.what() << "\n";
    return 1;
}
