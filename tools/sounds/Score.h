// A piece of music as a person writes it, and as a MIDI file for the synthesizer.
//
//   tempo 108                       beats a minute
//   bar 4                           beats a bar; every | is checked against it
//   loop                            the end flows into the beginning; without it the piece ends and fades
//   level -6                        how loud its loudest moment is, in decibels
//   phrase Tune  1/2: e5 g5 1: c6 - | a5:2 c5+e5+g5:2 |
//   play marimba 90  Tune Tune+5 Tune*2
//
// "1/2:" sets the length of the notes behind it, "a5:2" that of one note, - is a rest, + makes a chord, ! an accent and
// ? a soft note. Phrases can be repeated (*2) and moved by half tones (+5, -3). The number after an instrument is how
// hard it plays (1 to 127). Drums have names: kick, snare, hat and so on.
#pragma once
#include "craft/Failure.h"
#include <map>
#include <optional>
#include <string>
#include <vector>

class Score {
public:
    explicit Score(std::string const& path);

    bool Loops() const { return loops; }
    double Seconds() const { return beats * 60 / tempo; }
    // Music stays well below the effects.
    int Level() const { return level.value_or(loops ? -9 : -4); }
    std::string Midi() const;

private:
    struct Note {
        double Start = 0, Length = 0;
        int Channel = 0, Key = 0, Force = 0;
    };
    struct Part {
        int Channel = 0, Program = 0;
    };
    struct Word {
        std::string Text;
        int Line = 0;
    };
    struct Cursor {
        int Channel = 0, Force = 0;
        double Now = 0, Length = 1;
        int Shift = 0;
    };

    void ReadLine(std::vector<Word> const& words);
    void ReadPart(std::vector<Word> const& words);
    void PlayAll(std::vector<Word> const& words, std::size_t first, Cursor& cursor);
    void PlayPhrase(Word const& word, Cursor& cursor);
    void PlayNotes(Word const& word, Cursor& cursor);
    [[noreturn]] void Refuse(Word const& word, std::string const& what) const;

    std::string file;
    double tempo = 100, bar = 4, beats = 0;
    std::optional<int> level;
    bool loops = false;
    std::map<std::string, std::vector<Word>> phrases;
    std::vector<Part> parts;
    std::vector<Note> notes;
};
