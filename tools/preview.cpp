// Draws templates to pictures, to look at them as a player would: see `preview --help`.
#include <iostream>

#include "engine/Engine.h"
#include "engine/assets/Packaged.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Window.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Screen.h"
#include "engine/objects/Scene.h"
#include "engine/services/Log.h"
#include "tools/SpokenLanguage.h"
#include "tools/workshop/Driver.h"
#include "ui/layout/CanvasMatchScaleUpdater.h"

namespace fs = std::filesystem;

namespace {
struct Shape {
    std::string_view name;
    Vector2 pixels;
};
// Sizes are width and height in pixels. The first entry is the one used when no shape is asked
// for.
constexpr Shape shapes[]{{"phone", {1080, 1917}}, {"long", {1080, 2400}}, {"tablet", {1536, 2048}}};

// An empty `out` stands for a path made from the template's name, and an empty `player` for
// drawing without a running game.
struct Options {
    std::vector<std::string> templates;
    std::vector<Shape> shapes;
    fs::path out;
    std::string language = "en";
    std::string player;
    double seconds = 1;
};
}

static constexpr char const* usage =
    "preview [OPTION...] accounts/OfflineModal    draws this template, on a phone, into build/previews/\n"
    "preview [OPTION...] --gallery                every template, on every shape of screen\n"
    "A crash report or a missing text is named, and the exit code is not 0.\n"
    "Options:\n"
    "  --shape phone|long|tablet\n"
    "  --out FILE                another place for the picture\n"
    "  --language en|de|es|hi|ru\n"
    "  --player new|third-day|veteran\n"
    "                            inside a running game, for what shows the player's data\n"
    "  --seconds N               that pass before the picture is taken\n";

// Names are paths below the templates folder without the extension, as they are given on the
// command line: accounts/OfflineModal.xml becomes accounts/OfflineModal. Sorting makes the order
// independent of the file system.
static std::vector<std::string> AllTemplates() {
    std::vector<std::string> names;
    fs::path const folder = Packaged::Folder() / "templates";
    for (auto const& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".xml")
            names.push_back(entry.path().lexically_relative(folder).replace_extension());
    std::sort(names.begin(), names.end());
    return names;
}

// Words are taken from left to right and later ones win. --shape after --gallery narrows the
// gallery to one shape; before it, the gallery's full list replaces the choice. Templates named
// before --gallery are replaced as well, those after it are added.
static Options Read(std::span<char*> arguments) {
    Options options;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        std::string const word = arguments[i];
        auto const value = [&]() -> std::string {
            // Moves the loop's own index, so that the value is not read again as a template.
            if (++i == arguments.size()) throw std::invalid_argument(word + " needs a value");
            return arguments[i];
        };
        if (word == "--gallery") {
            options.templates = AllTemplates();
            options.shapes.assign(std::begin(shapes), std::end(shapes));
        } else if (word == "--out") {
            options.out = value();
        } else if (word == "--language") {
            options.language = value();
        } else if (word == "--player") {
            options.player = value();
        } else if (word == "--seconds") {
            // Text that does not start with a number makes stod throw, which ends the program
            // through the handler of main.
            options.seconds = std::stod(value());
        } else if (word == "--shape") {
            std::string const wanted = value();
            auto const shape =
                std::find_if(std::begin(shapes), std::end(shapes), [&](auto& s) { return s.name == wanted; });
            if (shape == std::end(shapes))
                throw std::invalid_argument("A screen is a phone, long or tablet, not " + wanted);
            options.shapes = {*shape};
        } else {
            options.templates.push_back(word);
        }
    }
    if (options.templates.empty()) throw std::invalid_argument("Which template? Name it, or say --gallery");
    if (options.shapes.empty()) options.shapes = {shapes[0]};
    return options;
}

static void Draw(std::string const& name, Shape const& shape, double seconds, fs::path const& file) {
    // Looked up before anything is set up, so that a wrong name ends the run without leaving a
    // picture for it.
    std::shared_ptr<Template const> const drawn = Template::Get(name);
    if (!drawn) throw std::invalid_argument("There is no template " + name);
    // The screen has its size before the canvas is made and the template is put under it.
    Screen::SetSize(shape.pixels);
    Scenes::Load("Preview");
    SceneObject& canvas = SceneObject::Create("canvas");
    canvas.Add<Canvas>();
    canvas.Add<CanvasMatchScaleUpdater>();
    drawn->Instantiate(&canvas);
    // Fixed steps make the picture independent of the machine's speed. Time is filled up to whole
    // frames: 0.05 seconds take two, and 0 takes none.
    for (double passed = 0; passed < seconds; passed += 1 / 30.) Engine::Frame(1 / 30.);
    fs::create_directories(file.parent_path());
    Window::Screenshot().Save(file);
    std::cout << file.string() << "\n";
}

// A complaint does not stop the run: the remaining pictures are still drawn, and the result turns
// false for the exit code. An exception from Draw does end it.
static bool DrawAll(Options const& options) {
    Complaints complaints;
    bool sound = true;
    for (std::string const& name : options.templates)
        for (Shape const& shape : options.shapes) {
            // With several shapes each needs a file of its own, such as
            // accounts/OfflineModal-tablet.png; a single shape goes without the suffix.
            std::string const suffix = options.shapes.size() > 1 ? "-" + std::string(shape.name) : "";
            Draw(name, shape, options.seconds,
                 options.out.empty() ? fs::path("build/previews") / (name + suffix + ".png")
                                     : fs::absolute(options.out));
            // Taken after each drawing, so that the message can name the template it belongs to.
            for (auto const& complaint : complaints.Take()) {
                std::cerr << "preview: " << name << ": " << complaint << "\n";
                sound = false;
            }
        }
    return sound;
}

// The handler belongs to the whole function, so bad arguments and failed drawings alike end as one
// line on the error stream and exit code 1.
int main(int count, char** arguments) try {
    if (count > 1 && std::string_view(arguments[1]) == "--help") {
        std::cout << usage;
        return 0;
    }
    Options const options = Read(std::span(arguments, static_cast<std::size_t>(count)).subspan(1));
    Log::SetLowestLevel(Log::Level::Warning);
    if (!options.player.empty()) {
        // The game must stay alive while the templates are drawn, so the drawing is done inside
        // this block. This way returns before the language and the engine are set up below.
        Driver const game({.Language = options.language, .Player = options.player});
        return DrawAll(options) ? 0 : 1;
    }
    SpokenLanguage const spoken(options.language);
    // The window starts hidden in the size of the phone; Draw sets the screen's size for each
    // shape.
    Engine::Start({.width = 1080, .height = 1917, .hidden = true});
    return DrawAll(options) ? 0 : 1;
} catch (std::exception const& error) {
    std::cerr << "preview: " << error.what() << "\n";
    return 1;
}
