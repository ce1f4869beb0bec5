#include "Painter.h"
#include "Image.h"
#include <atomic>
#include <fcntl.h>
#include <fstream>
#include <iostream>
#include <mutex>
#include <spawn.h>
#include <sstream>
#include <sys/wait.h>
#include <thread>

namespace {

// Puts the drawing inside another one that recolours it and leaves room for its shadow.
std::string Filtered(Sprite const& sprite, std::string const& svg) {
    auto open = svg.find("<svg");
    if (sprite.Filter.empty() || open == svg.npos) return svg;
    std::ostringstream area, out;
    area << -sprite.Beyond.Left << ' ' << -sprite.Beyond.Top << ' ' << sprite.PixelWidth() / 2 << ' '
         << sprite.PixelHeight() / 2;
    out << "<svg xmlns='http://www.w3.org/2000/svg' viewBox='" << area.str() << "'><filter id='dress' "
        << "filterUnits='userSpaceOnUse' x='-100' y='-100' width='3000' height='3000' "
        << "color-interpolation-filters='sRGB'>" << sprite.Filter << "</filter><g filter='url(#dress)'><svg width='"
        << sprite.Width << "' height='" << sprite.Height << "'" << svg.substr(open + 4) << "</g></svg>";
    return out.str();
}

// Runs a program and gives what it complained about; empty when it went well.
std::string Run(std::vector<std::string> arguments, std::string const& complaints) {
    std::vector<char*> pointers;
    for (auto& argument : arguments) pointers.push_back(argument.data());
    pointers.push_back(nullptr);
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, 2, complaints.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    pid_t process = 0;
    int error = posix_spawnp(&process, pointers[0], &files, nullptr, pointers.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    if (error) return arguments[0] + " cannot be started: " + std::strerror(error);
    int status = 0;
    waitpid(process, &status, 0);
    auto said = ReadFile(complaints);
    std::filesystem::remove(complaints);
    if (status == 0) return "";
    return said.empty() ? arguments[0] + " failed" : said.substr(0, said.find_last_not_of('\n') + 1);
}

}

std::vector<std::filesystem::path> Painter::Paint(std::vector<Sprite const*> const& sprites) {
    std::vector<Task> tasks;
    for (auto sprite : sprites) tasks.push_back(Prepare(*sprite));

    std::vector<std::filesystem::path> pictures(tasks.size());
    std::atomic<std::size_t> next = 0;
    std::mutex mutex;
    std::string failures;
    auto work = [&] {
        for (std::size_t i; (i = next++) < tasks.size();) {
            try {
                pictures[i] = cache.Get(tasks[i].Ingredients, ".png", [&](auto& png) { Draw(tasks[i], png); });
            } catch (std::exception const& failure) {
                std::lock_guard lock(mutex);
                failures += (failures.empty() ? "" : "\n") + std::string(failure.what());
            }
        }
    };
    {
        std::vector<std::jthread> workers;
        for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) workers.emplace_back(work);
    }
    if (!failures.empty()) throw Failure(failures);
    return pictures;
}

Painter::Task Painter::Prepare(Sprite const& sprite) {
    try {
        auto source = sprite.Icon.empty() ? sprite.Svg : icons.Identity(sprite.Icon);
        std::ostringstream ingredients;
        ingredients << sprite.PixelWidth() << 'x' << sprite.PixelHeight() << ' ' << sprite.Filter << ' ' << source;
        Task task{&sprite, ingredients.str(), ""};
        if (cache.Has(task.Ingredients, ".png")) return task;
        auto svg = sprite.Icon.empty() ? sprite.Svg : icons.Svg(sprite.Icon);
        if (!svg) throw Failure("there is no icon '" + sprite.Icon + "'");
        task.Svg = Filtered(sprite, *svg);
        return task;
    } catch (Failure const& failure) {
        throw Failure(sprite.Origin, failure.what());
    }
}

void Painter::Draw(Task const& task, std::filesystem::path const& png) const {
    auto svg = png.string() + ".svg";
    std::ofstream(svg) << task.Svg;
    auto complaint = Run({"rsvg-convert", "--unlimited", "--width", std::to_string(task.What->PixelWidth()), "--height",
                          std::to_string(task.What->PixelHeight()), "--output", png, svg},
                         svg + ".log");
    std::filesystem::remove(svg);
    if (!complaint.empty()) throw Failure(task.What->Origin, "'" + task.What->Name + "': " + complaint);
    if (Image::Read(png).Empty()) {
        std::filesystem::remove(png);
        throw Failure(task.What->Origin, "'" + task.What->Name + "' draws nothing");
    }
}
