/*
 * Listens to a running game and writes a timed log and numbered pictures into a folder. The
 * constructor attaches all listeners; every twelfth computed frame leads to Look, which compares
 * the texts with those of the look before. Times in the log come from the counted frames.
 */
#include "tools/workshop/Film.h"

#include "engine/audio/Audio.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/Text.h"

#include <iomanip>

Film::Film(Driver& givenGame, std::filesystem::path givenFolder)
    : game(givenGame)
    , folder(std::move(givenFolder)) {
    constexpr int framesBetweenLooks = 12;
    std::filesystem::create_directories(folder);
    log.open(folder / "log.txt");
    Audio::Played().Add(*this, [this](std::string_view name) { Note("sound " + std::string(name)); });
    game.Started.Add(*this, [this] { Note("start"); });
    game.Tapping.Add(*this, [this](Vector2 pixel) {
        auto const* receiver = ReceiverOfTap(pixel);
        Note("tap " + (receiver ? receiver->Path() : "nothing"));
    });
    game.FrameComputed.Add(*this, [this](double) {
        if (++frames % framesBetweenLooks == 0) Look();
    });
}

// A screen is new when a text that no picture has yet has stood there since the last look.
void Film::Look() {
    Sight const sight = game.See();
    for (auto const& dialog : sight.Dialogs)
        if (std::ranges::count(dialogs, dialog) == 0) Note("dialog " + dialog);
    dialogs = sight.Dialogs;

    std::set<std::string> now;
    for (auto const& text : sight.Texts) now.insert(text->Owner().Path());
    auto const before = std::exchange(onScreen, now);
    // Asking for the same path in two looks in a row leaves out texts that only flash by.
    if (std::ranges::none_of(now, [&](auto const& path) { return before.contains(path) && !filmed.contains(path); }))
        return;
    // All texts on the picture count as filmed, also those that had only just appeared.
    filmed.merge(now);
    // Adding 1000 and dropping the first digit pads the number: picture 7 becomes "007.png", so
    // names sort in order.
    auto const name = std::to_string(1000 + ++pictures).substr(1) + ".png";
    game.Picture(folder / name);
    Note("picture " + name);
}

void Film::Note(std::string const& line) {
    // std::endl flushes each line, so the log is complete up to the point where a drive breaks
    // off.
    log << std::fixed << std::setprecision(1) << frames * Driver::frameSeconds << " " << line << std::endl;
}
