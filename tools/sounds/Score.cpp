/*
 * Reads a score into notes counted in beats and writes them as a MIDI file with a single track,
 * held in a string. The constructor does all the reading: each play line walks its words with a
 * cursor that carries time, note length and shift, and phrases go through the same walk, so they
 * can contain phrases. A play line takes effect at once, so its bar length and phrases must stand
 * above it. The tempo is applied only at the end, and the last one holds for the whole piece.
 */
#include "Score.h"

#include "craft/Process.h"
#include <algorithm>
#include <cmath>
#include <sstream>

namespace {

constexpr int drumChannel = 9;
constexpr int ticksPerBeat = 480;

// The strings are the slow ones: in this sound font number 48 drowns the tune, and its two sides cancel each other.
std::map<std::string, int> const instruments{
    {"piano", 0},        {"celesta", 8},     {"glockenspiel", 9}, {"music-box", 10}, {"vibraphone", 11},
    {"marimba", 12},     {"xylophone", 13},  {"bells", 14},       {"guitar", 24},    {"bass", 32},
    {"finger-bass", 33}, {"synth-bass", 38}, {"cello", 42},       {"pizzicato", 45}, {"harp", 46},
    {"timpani", 47},     {"strings", 49},    {"choir", 52},       {"trumpet", 56},   {"brass", 61},
    {"horn", 60},        {"clarinet", 71},   {"flute", 73},       {"whistle", 78},   {"pad", 89},
    {"kalimba", 108}};

std::map<std::string, int> const drums{
    {"kick", 36},     {"stick", 37},  {"snare", 38},      {"clap", 39},      {"low-tom", 45}, {"hat", 42},
    {"open-hat", 46}, {"tom", 47},    {"crash", 49},      {"high-tom", 50},  {"ride", 51},    {"tambourine", 54},
    {"shaker", 70},   {"claves", 75}, {"high-block", 76}, {"low-block", 77}, {"triangle", 81}};

// "3", "1/2" or "1.5"
double ToLength(std::string const& text) {
    auto slash = text.find('/');
    double length = ToNumber(text.substr(0, slash));
    if (slash != text.npos) length /= ToNumber(text.substr(slash + 1));
    if (!(length > 0)) throw Failure("'" + text + "' is not a length");
    return length;
}

// c4 is the middle of the piano; # and b move by a half tone.
int ToKey(std::string const& name) {
    if (auto drum = drums.find(name); drum != drums.end()) return drum->second;
    // The place in this string is the number of half tones above c, with a blank for each black
    // key: e is 4, f is 5, b is 11.
    auto step = std::string("c d ef g a b").find(name.empty() ? '?' : name[0]);
    if (step == std::string::npos || name[0] == ' ' || name.size() < 2)
        throw Failure("'" + name + "' is neither a note, a drum nor a phrase");
    int key = static_cast<int>(step);
    std::size_t next = 1;
    if (name[next] == '#')
        ++key, ++next;
    else if (name[next] == 'b' && name.size() > 2)
        --key, ++next;
    // c4 is 0 + 12 * 5 = 60, and eb4 is 4 - 1 + 60 = 63.
    return key + 12 * (static_cast<int>(ToNumber(name.substr(next))) + 1);
}

// Highest byte first, as MIDI files want it: 480 in two bytes is 1, 224.
void Append(std::string& bytes, unsigned value, int count) {
    for (int i = count; i-- > 0;) bytes += static_cast<char>(value >> 8 * i & 255);
}

// Seven bits to a byte, highest first, with the top bit set on all but the last: 480 becomes 0x83
// 0x60. The test looks at everything from the shift upwards, so a zero group in the middle is
// still written. This holds up to 28 bits.
void AppendDelay(std::string& bytes, unsigned ticks) {
    for (int shift = 21; shift > 0; shift -= 7)
        if (ticks >> shift) bytes += static_cast<char>((ticks >> shift & 127) | 128);
    bytes += static_cast<char>(ticks & 127);
}

}

Score::Score(std::string const& path)
    : file(path) {
    std::istringstream lines(ReadFile(path));
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        if (line.starts_with('#')) continue;
        std::vector<Word> words;
        for (auto& text : Split(line, ' ')) words.push_back({text, number});
        if (words.empty()) continue;
        try {
            ReadLine(words);
        } catch (Failure const& failure) {
            // A message that begins with the file name already has its place, which is nearer to
            // the mistake than the first word of this line.
            if (std::string(failure.what()).starts_with(file)) throw;
            Refuse(words.front(), failure.what());
        }
    }
    if (notes.empty()) throw Failure({file, number}, "nothing is played");
}

void Score::ReadLine(std::vector<Word> const& words) {
    auto& command = words[0].Text;
    auto value = [&] { return words.size() > 1 ? ToLength(words[1].Text) : throw Failure("a number is missing"); };
    if (command == "tempo")
        tempo = value();
    else if (command == "bar")
        bar = value();
    else if (command == "level")
        level = static_cast<int>(ToNumber(words.at(1).Text));
    else if (command == "loop")
        loops = true;
    else if (command == "phrase" && words.size() > 2)
        phrases[words[1].Text] = {words.begin() + 2, words.end()};
    else if (command == "play" && words.size() > 3)
        ReadPart(words);
    else
        throw Failure("'" + command + "' is not understood");
}

void Score::ReadPart(std::vector<Word> const& words) {
    // A fresh cursor starts at beat 0, so all play lines sound together from the beginning.
    Cursor cursor;
    cursor.Force = static_cast<int>(ToNumber(words[2].Text));
    if (words[1].Text == "drums") {
        cursor.Channel = drumChannel;
    } else {
        auto instrument = instruments.find(words[1].Text);
        if (instrument == instruments.end()) Refuse(words[1], "there is no instrument '" + words[1].Text + "'");
        // Steps over the drum channel: parts 0 to 8 keep their number, part 9 gets channel 10 and
        // part 14 gets 15. Each play line for an instrument takes a channel of its own, while drum
        // lines share one.
        cursor.Channel = static_cast<int>(parts.size()) + (parts.size() >= drumChannel);
        if (cursor.Channel > 15) Refuse(words[1], "more than 15 instruments play");
        parts.push_back({cursor.Channel, instrument->second});
    }
    PlayAll(words, 3, cursor);
    beats = std::max(beats, cursor.Now);
}

void Score::PlayAll(std::vector<Word> const& words, std::size_t first, Cursor& cursor) {
    for (auto word = words.begin() + static_cast<std::ptrdiff_t>(first); word != words.end(); ++word) {
        try {
            if (word->Text == "|") {
                // The distance to the nearest bar line, negative just before it, so the rounding
                // left by thirds of a beat passes on both sides. With a bar of 4, beat 8 gives 0,
                // while beat 4.5 gives 0.5 and is refused.
                double over = std::remainder(cursor.Now, bar);
                if (std::abs(over) > 0.01) Refuse(*word, "the bar ends at beat " + std::to_string(cursor.Now));
            } else if (word->Text.ends_with(':')) {
                cursor.Length = ToLength(word->Text.substr(0, word->Text.size() - 1));
            } else if (std::isupper(static_cast<unsigned char>(word->Text[0]))) {
                PlayPhrase(*word, cursor);
            } else {
                PlayNotes(*word, cursor);
            }
        } catch (Failure const& failure) {
            if (std::string(failure.what()).starts_with(file)) throw;
            Refuse(*word, failure.what());
        }
    }
}

// Tune+5*2-3 is played twice, moved by 5 - 3 = 2 half tones: the moves add up, while of several *
// the last one counts.
void Score::PlayPhrase(Word const& word, Cursor& cursor) {
    auto end = word.Text.find_first_of("+-*");
    auto phrase = phrases.find(word.Text.substr(0, end));
    if (phrase == phrases.end()) Refuse(word, "there is no phrase '" + word.Text.substr(0, end) + "' above");
    int times = 1, shift = 0;
    while (end != word.Text.npos) {
        auto next = word.Text.find_first_of("+-*", end + 1);
        int number = static_cast<int>(ToNumber(word.Text.substr(end + 1, next - end - 1)));
        if (word.Text[end] == '*')
            times = number;
        else
            shift += word.Text[end] == '+' ? number : -number;
        end = next;
    }
    // Added and not set, so a phrase within a phrase is moved by both.
    cursor.Shift += shift;
    double length = cursor.Length;
    for (int i = 0; i < times; ++i) {
        // Each round begins with one beat a note, whatever was set before, and the caller gets its
        // own length back afterwards. Now is not put back, since the phrase has used up that time.
        cursor.Length = 1;
        PlayAll(phrase->second, 0, cursor);
    }
    cursor.Length = length;
    cursor.Shift -= shift;
}

void Score::PlayNotes(Word const& word, Cursor& cursor) {
    auto text = word.Text;
    double length = cursor.Length;
    if (auto colon = text.find(':'); colon != text.npos) {
        length = ToLength(text.substr(colon + 1));
        text.resize(colon);
    }
    int force = cursor.Force;
    if (text.ends_with('!')) force += 22, text.pop_back();
    if (text.ends_with('?')) force -= 22, text.pop_back();
    if (text != "-")
        for (auto& name : Split(text, '+')) {
            int key = ToKey(name) + (cursor.Channel == drumChannel ? 0 : cursor.Shift);
            // Force 0 would end the note instead of starting it, and 128 doesn't fit into a MIDI
            // data byte.
            notes.push_back({cursor.Now, length, cursor.Channel, key, std::clamp(force, 1, 127)});
        }
    cursor.Now += length;
}

void Score::Refuse(Word const& word, std::string const& what) const { throw Failure({file, word.Line}, what); }

std::string Score::Midi() const {
    struct Event {
        unsigned Tick;
        bool Begins;
        std::string Bytes;
    };
    std::vector<Event> events;
    auto at = [](double beat) { return static_cast<unsigned>(std::lround(beat * ticksPerBeat)); };
    auto message = [](int kind, int channel, int first, int second) {
        return std::string{static_cast<char>(kind | channel), static_cast<char>(first), static_cast<char>(second)};
    };
    // A program change has two bytes, so the third is cut off. Marked as no beginning, it sorts
    // before the notes of tick 0.
    for (auto& part : parts) events.push_back({0, false, message(0xc0, part.Channel, part.Program, 0).substr(0, 2)});
    for (auto& note : notes) {
        events.push_back({at(note.Start), true, message(0x90, note.Channel, note.Key, note.Force)});
        // A note of one beat sounds for 456 of its 480 ticks, which leaves a gap before the same
        // key is struck again.
        events.push_back({at(note.Start + note.Length * 0.95), false, message(0x80, note.Channel, note.Key, 0)});
    }
    // At the same moment a note ends before the next one begins.
    std::stable_sort(events.begin(), events.end(), [](Event const& a, Event const& b) {
        return std::pair(a.Tick, a.Begins) < std::pair(b.Tick, b.Begins);
    });

    // The length is given because the text begins with a zero byte and would otherwise be empty.
    // Behind it come the microseconds of one beat, 600000 at tempo 100.
    std::string track{"\0\xff\x51\x03", 4};
    Append(track, static_cast<unsigned>(std::lround(60e6 / tempo)), 3);
    unsigned now = 0;
    for (auto& event : events) {
        AppendDelay(track, event.Tick - now);
        track += event.Bytes;
        now = event.Tick;
    }
    // The last notes ring out for four seconds.
    AppendDelay(track, at(beats + tempo / 15) - now);
    // Ends the track. The tempo / 15 beats in the delay before it are four seconds at any tempo:
    // at 120 they are 8 beats.
    track += {'\xff', '\x2f', '\0'};

    std::string midi = "MThd";
    Append(midi, 6, 4);
    Append(midi, 0, 2);
    Append(midi, 1, 2);
    Append(midi, ticksPerBeat, 2);
    midi += "MTrk";
    Append(midi, static_cast<unsigned>(track.size()), 4);
    return midi + track;
}
