// Runs one of the tools that make assets on a small folder of files, as the build does with assets/.
#pragma once
#include <cstdio>
#include <fstream>
#include <string>
#include <unistd.h>

#include "support/Support.h"

class Workshop {
public:
    Workshop() { setenv("XDG_CACHE_HOME", (folder / "cache").c_str(), 1); }

    void Write(std::string const& name, std::string const& text) {
        std::filesystem::create_directories((folder / name).parent_path());
        std::ofstream(folder / name) << text;
    }

    // What the tool complains about; empty when it did its work. Every @ in the arguments stands for the folder.
    std::string Run(std::string const& tool, std::string arguments) {
        for (std::size_t at; (at = arguments.find('@')) != std::string::npos;)
            arguments.replace(at, 1, folder.Path().string());
        auto const programs = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        return Output(programs / tool, arguments + " 2>&1");
    }

    std::string Output(std::filesystem::path const& program, std::string const& arguments) {
        std::string said;
        FILE* pipe = popen((program.string() + " " + arguments).c_str(), "r");
        for (int letter; (letter = fgetc(pipe)) != EOF;) said += static_cast<char>(letter);
        int const status = pclose(pipe);
        return status == 0 || !said.empty() ? said : "failed without a word";
    }

    std::filesystem::path operator/(std::string_view name) const { return folder / name; }

private:
    TempFolder folder;
};

struct Mistake {
    std::string text;
    std::string replacement;
    std::string complaint;
};

inline std::string With(std::string text, Mistake const& mistake) {
    return text.replace(text.find(mistake.text), mistake.text.size(), mistake.replacement);
}
