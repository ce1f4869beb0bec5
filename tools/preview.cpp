// Draws templates to pictures, to look at them as a player would.
//
//     preview dialogs/Confirmation                     one template, on a phone, into build/previews/
//     preview --gallery                                every template, on every shape of screen
//     preview --shape tablet --out shot.png NAME       one shape, one file
//     preview --language de NAME                       its texts in German
#include <cstdio>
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
#include "ui/layout/CanvasMatchScaleUpdater.h"

namespace fs = std::filesystem;

namespace {
struct Shape {
    std::string_view name;
    Vector2 pixels;
};
constexpr Shape shapes[]{{"phone", {1080, 1917}}, {"long", {1080, 2400}}, {"tablet", {1536, 2048}}};

struct Wish {
    std::vector<std::string> templates;
    std::vector<Shape> shapes;
    fs::path out;
    std::string language = "en";
    double seconds = 1;
};
}

static std::vector<std::string> AllTemplates() {
    std::vector<std::string> names;
    fs::path const folder = Packaged::Folder() / "templates";
    for (auto const& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".xml")
            names.push_back(entry.path().lexically_relative(folder).replace_extension());
    std::sort(names.begin(), names.end());
    return names;
}

static Wish Read(std::span<char*> arguments) {
    Wish wish;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        std::string const word = arguments[i];
        auto const value = [&]() -> std::string {
            if (++i == arguments.size()) throw std::invalid_argument(word + " needs a value");
            return arguments[i];
        };
        if (word == "--gallery") {
            wish.templates = AllTemplates();
            wish.shapes.assign(std::begin(shapes), std::end(shapes));
        } else if (word == "--out") {
            wish.out = value();
        } else if (word == "--language") {
            wish.language = value();
        } else if (word == "--seconds") {
            wish.seconds = std::stod(value());
        } else if (word == "--shape") {
            std::string const wanted = value();
            auto const shape =
                std::find_if(std::begin(shapes), std::end(shapes), [&](auto& s) { return s.name == wanted; });
            if (shape == std::end(shapes))
                throw std::invalid_argument("A screen is a phone, long or tablet, not " + wanted);
            wish.shapes = {*shape};
        } else {
            wish.templates.push_back(word);
        }
    }
    if (wish.templates.empty()) throw std::invalid_argument("Which template? Name it, or say --gallery");
    if (wish.shapes.empty()) wish.shapes = {shapes[0]};
    return wish;
}

static void Draw(std::string const& name, Shape const& shape, double seconds, fs::path const& file) {
    std::shared_ptr<Template const> const drawn = Template::Get(name);
    if (!drawn) throw std::invalid_argument("There is no template " + name);
    Screen::SetSize(shape.pixels);
    Scenes::Load("Preview");
    SceneObject& canvas = SceneObject::Create("canvas");
    canvas.Add<Canvas>();
    canvas.Add<CanvasMatchScaleUpdater>();
    drawn->Instantiate(&canvas);
    for (double passed = 0; passed < seconds; passed += 1 / 30.) Engine::Frame(1 / 30.);
    fs::create_directories(file.parent_path());
    Window::Screenshot().Save(file);
    std::cout << file.string() << "\n";
}

int main(int count, char** arguments) {
    try {
        Wish const wish = Read(std::span(arguments, static_cast<std::size_t>(count)).subspan(1));
        Log::SetLowestLevel(Log::Level::Warning);
        SpokenLanguage const spoken(wish.language);
        Engine::Start({.width = 1080, .height = 1917, .hidden = true});
        for (std::string const& name : wish.templates)
            for (Shape const& shape : wish.shapes) {
                std::string const suffix = wish.shapes.size() > 1 ? "-" + std::string(shape.name) : "";
                Draw(name, shape, wish.seconds,
                     wish.out.empty() ? fs::path("build/previews") / (name + suffix + ".png") : fs::absolute(wish.out));
            }
    } catch (std::exception const& error) {
        std::cerr << "preview: " << error.what() << "\n";
        return 1;
    }
}
