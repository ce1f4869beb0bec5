/*
 * Reads sound recipes into a list of effects and has sox turn each one into a wav file. An
 * unindented line opens a sound, and the indented lines below it add to that last one. Making a
 * sound renders each layer into a draft file, mixes the drafts and then removes them. The words
 * meant for sox are passed on unchecked, so a mistake in them shows only then.
 */
#include "Effects.h"

#include "craft/Process.h"
#include <filesystem>
#include <sstream>

// Neither name nor place goes in, so renaming a sound or moving its lines leaves this text as it
// was.
std::string Effect::Recipe() const {
    std::string recipe = Level;
    for (auto& layer : Layers) {
        recipe += "\nlayer";
        for (auto& word : layer) recipe += " " + word;
    }
    recipe += "\nthen";
    for (auto& word : Finish) recipe += " " + word;
    return recipe;
}

void Effect::Make(std::string const& file) const {
    std::vector<std::string> mix{"sox", "-D"}, made;
    // sox mixes only two or more inputs, so a lone layer goes without -m.
    if (Layers.size() > 1) mix.push_back("-m");
    try {
        for (auto& layer : Layers) {
            made.push_back(file + std::to_string(made.size()) + ".wav");
            std::vector<std::string> play{"sox", "-R", "-n", "-r", "44100", "-c", "1", "-b", "24", made.back()};
            play.insert(play.end(), layer.begin(), layer.end());
            Run(play);
            mix.push_back(made.back());
        }
        mix.insert(mix.end(), {"-t", "wav", "-b", "16", file});
        mix.insert(mix.end(), Finish.begin(), Finish.end());
        // Comes after the finish, so that the peak lands on the level whatever the finish did to
        // it.
        mix.insert(mix.end(), {"gain", "-n", Level});
        Run(mix);
    } catch (Failure const& failure) {
        throw Failure(Origin, "'" + Name + "': " + failure.what());
    }
    for (auto& layer : made) std::filesystem::remove(layer);
}

std::vector<Effect> ReadEffects(std::string const& path) {
    std::vector<Effect> effects;
    std::istringstream lines(ReadFile(path));
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        Place place{path, ++number};
        auto words = Split(line, ' ');
        if (words.empty() || words[0] == "#") continue;
        if (!line.starts_with(' ')) {
            if (words.size() != 2) throw Failure(place, "a sound starts with its name and its level");
            // Called for its check alone; the level stays text, as sox is given it.
            ToNumber(words[1]);
            effects.push_back({words[0], words[1], place, {}, {}});
        } else if (effects.empty()) {
            throw Failure(place, "this layer belongs to no sound");
        } else if (words[0] == "then") {
            effects.back().Finish.assign(words.begin() + 1, words.end());
        } else {
            effects.back().Layers.push_back(words);
        }
    }
    for (auto& effect : effects)
        if (effect.Layers.empty()) throw Failure(effect.Origin, "'" + effect.Name + "' has no layer");
    return effects;
}
