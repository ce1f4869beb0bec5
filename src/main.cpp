// Opens the game in a window. Where nobody is there to play, it plays by itself:
//
//     game --play-by-itself SECONDS --pictures FOLDER
#include <iostream>

#include "app/Quizora.h"
#include "data/local/Database.h"
#include "engine/Engine.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Window.h"
#include "engine/objects/Scene.h"
#include "engine/services/CrashReporter.h"

static constexpr char const* firstScene = "Gallery";

// Frames of a fixed length, as fast as they go, with a picture every second.
static void PlayByItself(double seconds, std::filesystem::path const& pictures) {
    std::filesystem::create_directories(pictures);
    constexpr int framesPerSecond = 30;
    for (int frame = 0; frame < seconds * framesPerSecond && Engine::Frame(1. / framesPerSecond); ++frame)
        if (frame % framesPerSecond == framesPerSecond - 1)
            Window::Screenshot().Save(pictures / (std::to_string(100 + frame / framesPerSecond).substr(1) + ".png"));
}

int main(int count, char** arguments) {
    double alone = 0;
    std::filesystem::path pictures = "build/pictures";
    for (int i = 1; i + 1 < count; i += 2) {
        std::string_view const word = arguments[i];
        if (word == "--play-by-itself") alone = std::atof(arguments[i + 1]);
        if (word == "--pictures") pictures = arguments[i + 1];
    }
    try {
        CrashReporter::WatchForTheEnd();
        Template::ForgiveMissingAssets();
        Engine::Start();
        Quizora::SetUp();
        Scenes::Load(firstScene);
        if (alone > 0)
            PlayByItself(alone, pictures);
        else
            Engine::Run();
        Com::Tarv::Sqlite::Database::Close();
    } catch (std::exception const& error) {
        std::cerr << "Quizora can't go on: " << error.what() << "\n";
        return 1;
    }
}
