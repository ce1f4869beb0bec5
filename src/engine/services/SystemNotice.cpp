#include "engine/services/SystemNotice.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

namespace {

std::function<bool(std::string const&, std::string const&)>& Receiver() {
    static std::function<bool(std::string const&, std::string const&)> receiver;
    return receiver;
}

// Desktops read a notice's text as markup, and the program that passes it on undoes backslashes.
std::string AsMarkup(std::string const& text) {
    std::string markup;
    for (char const letter : text) switch (letter) {
        case '&': markup += "&amp;"; break;
        case '<': markup += "&lt;"; break;
        case '\\': markup += "\\\\"; break;
        default: markup += letter;
        }
    return markup;
}

bool Start(std::vector<std::string> program) {
    std::vector<char*> arguments;
    for (auto& argument : program) arguments.push_back(argument.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    for (int const output : {STDOUT_FILENO, STDERR_FILENO})
        posix_spawn_file_actions_addopen(&files, output, "/dev/null", O_WRONLY, 0);
    pid_t process = 0;
    bool const started = posix_spawnp(&process, arguments[0], &files, nullptr, arguments.data(), environ) == 0;
    posix_spawn_file_actions_destroy(&files);
    // A desktop that hangs must not hold up the game, and one that is done wants to be asked how it ended.
    if (started) std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return started;
}

}

bool SystemNotice::Show(std::string const& title, std::string const& text) {
    if (Receiver()) return Receiver()(title, text);
    return Start({"notify-send", "--app-name=" + title, "--", title, AsMarkup(text)});
}

void SystemNotice::SetReceiver(std::function<bool(std::string const& title, std::string const& text)> receiver) {
    Receiver() = std::move(receiver);
}
