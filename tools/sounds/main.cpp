// Makes the game's sounds and music out of recipes and scores:
//
//   sounds RECIPES OUTPUT
//
// Each recipe in RECIPES/*.txt and each score in RECIPES/jingles/ and RECIPES/music/ becomes
// OUTPUT/sounds/NAME.wav, or NAME.ogg if it loops. Music is decoded while it plays; a short sound is read whole in the
// frame that first asks for it, and decoding it would take longer than that frame may.
#include "Effects.h"
#include "Score.h"
#include "craft/Cache.h"
#include "craft/Process.h"
#include <fstream>
#include <iostream>

namespace fs = std::filesystem;

namespace {

constexpr auto soundFont = "/usr/share/sounds/sf2/TimGM6mb.sf2";

// What sox does to a performance. The high-pass takes out the synthesizer's constant offset.
std::string Mastering(Score const& score) {
    auto const gain = " gain -n " + std::to_string(score.Level());
    if (!score.Loops()) return "highpass 25 reverse silence 1 0.05 0.3% fade t 0.1 reverse" + gain;
    // Quiet passages are lifted a little, and music stays well below the effects. Of two rounds the second is kept: it
    // begins as the first one ended, so the loop has no click.
    auto const seconds = std::to_string(score.Seconds());
    return "trim 0 " + seconds + " repeat 1 highpass 25 compand 0.05,0.4 6:-70,-70,-34,-24,-18,-14,0,-7 trim " +
           seconds + gain;
}

void Perform(Score const& score, std::string const& file) {
    auto const midi = file + ".mid", played = file + ".wav", rest = file + ".rest.wav";
    std::ofstream(midi, std::ios::binary) << score.Midi();
    Run({"fluidsynth", "-ni", "-q", "-r", "44100", "-g", "0.5", "-F", played, soundFont, midi});
    std::vector<std::string> command{"sox", "-D", played, "-t", "wav", "-b", "16", file};
    if (score.Loops()) {
        // What still rings at the end sounds on under the beginning, so that nobody hears the seam.
        Run({"sox", played, rest, "trim", std::to_string(score.Seconds())});
        command = {"sox", "-m", "-v", "1", played, "-v", "1", rest, "-t", "ogg", "-C", "4", file};
    }
    for (auto& word : Split(Mastering(score), ' ')) command.push_back(word);
    Run(command);
    for (auto& draft : {midi, played, rest}) fs::remove(draft);
}

struct Piece {
    std::string Name;
    std::string Extension;
    std::string Ingredients;
    std::function<void(std::string const&)> Make;
};

std::vector<Piece> Pieces(fs::path const& recipes) {
    std::vector<Piece> pieces;
    for (auto& entry : fs::directory_iterator(recipes)) {
        if (entry.path().extension() != ".txt") continue;
        for (auto& effect : ReadEffects(entry.path()))
            pieces.push_back({effect.Name, ".wav", effect.Recipe(), [=](auto& file) { effect.Make(file); }});
    }
    for (auto* folder : {"jingles", "music"})
        for (auto& entry : fs::directory_iterator(recipes / folder)) {
            Score score(entry.path());
            pieces.push_back({entry.path().stem(), score.Loops() ? ".ogg" : ".wav", score.Midi() + Mastering(score),
                              [=](auto& file) { Perform(score, file); }});
        }
    return pieces;
}

void MakeAll(fs::path const& recipes, fs::path const& output) {
    auto pieces = Pieces(recipes);
    auto place = [&](Piece const& piece) { return output / "sounds" / (piece.Name + piece.Extension); };
    std::set<fs::path> wanted;
    std::set<std::string> names;
    for (auto& piece : pieces) {
        if (!names.insert(piece.Name).second) throw Failure("there are two sounds named '" + piece.Name + "'");
        wanted.insert(place(piece));
    }
    Cache cache;
    ForEach(pieces.size(), [&](std::size_t i) {
        Deliver(cache.Get(pieces[i].Ingredients, pieces[i].Extension, pieces[i].Make), place(pieces[i]));
    });
    RemoveOthers(output / "sounds", wanted);
}

}

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "usage: sounds RECIPES OUTPUT\n";
        return 2;
    }
    try {
        MakeAll(arguments[1], arguments[2]);
    } catch (std::exception const& failure) {
        std::cerr << failure.what() << '\n';
        return 1;
    }
}
