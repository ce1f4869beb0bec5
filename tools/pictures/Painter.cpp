/*
 * Turns sprites into PNG files and returns their paths in the order of the sprites. Paint first
 * prepares all of them, which checks the icons and builds the SVG texts, and draws only if none
 * failed. A picture is kept in the cache under its ingredients, the text of all that Prepare
 * counts as shaping it, so sprites with the same ingredients share one. Draw hands the SVG to
 * rsvg-convert and refuses an empty result.
 */
#include "Painter.h"

#include "Picture.h"
#include <cstring>
#include <fstream>
#include <regex>
#include <sstream>

namespace {

// Puts the drawing inside another one that recolours it and leaves room for its shadow.
std::string Filtered(Sprite const& sprite, std::string const& svg) {
    auto open = svg.find("<svg");
    if (sprite.Filter.empty() || open == svg.npos) return svg;
    std::ostringstream area, out;
    // The view is measured in units, two pixels to each, and starts at minus the overhang, so the
    // drawing keeps its place at 0, 0.
    area << -sprite.Overhang.Left << ' ' << -sprite.Overhang.Top << ' ' << sprite.PixelWidth() / 2 << ' '
         << sprite.PixelHeight() / 2;
    // The text after "<svg" is joined to a new tag that already has a width and height. The
    // drawing's own tag must not have them too, as XML allows an attribute once. Whatever stood
    // before the tag is dropped.
    out << "<svg xmlns='http://www.w3.org/2000/svg' viewBox='" << area.str() << "'><filter id='dress' "
        << "filterUnits='userSpaceOnUse' x='-100' y='-100' width='3000' height='3000' "
        << "color-interpolation-filters='sRGB'>" << sprite.Filter << "</filter><g filter='url(#dress)'><svg width='"
        << sprite.Width << "' height='" << sprite.Height << "'" << svg.substr(open + 4) << "</g></svg>";
    return out.str();
}

// A drawing may place icons by their middles: <icon of="fluent-emoji:owl" at="270 200" size="120" turn="-8"/>
std::string WithIcons(std::string drawing, IconSets& icons) {
    static std::regex const placed(R"re(<icon of="(.+?)" at="(.+?)" size="([0-9]+)"(?: turn="(.+?)")?/>)re");
    std::string done;
    // The matches point into `drawing`, so all that is needed of them goes into `done` before the
    // rest replaces it.
    for (std::smatch found; std::regex_search(drawing, found, placed); drawing = found.suffix()) {
        auto const icon = icons.Svg(found[1]);
        if (!icon) throw Failure("there is no icon '" + found[1].str() + "'");
        // The icon is a square of side 1 around 0, 0, so it is scaled and turned about its middle
        // and then moved. At "270 200" with size 120 and no turn it covers 210 to 330 across and
        // 140 to 260 down.
        done += found.prefix().str() + "<g transform='translate(" + found[2].str() + ") rotate(" +
                (found[4].matched ? found[4].str() : "0") + ") scale(" + found[3].str() +
                ")'><svg x='-0.5' y='-0.5' width='1' height='1'" + icon->substr(std::strlen("<svg")) + "</g>";
    }
    return done + drawing;
}

}

std::vector<std::filesystem::path> Painter::Paint(std::vector<Sprite const*> const& sprites) {
    std::vector<Task> tasks;
    // Mistakes are gathered, one a line, so that a single run shows them all.
    std::string mistakes;
    for (auto sprite : sprites) {
        try {
            tasks.push_back(Prepare(*sprite));
        } catch (Failure const& failure) {
            mistakes += (mistakes.empty() ? "" : "\n") + std::string(failure.what());
        }
    }
    if (!mistakes.empty()) throw Failure(mistakes);

    std::vector<std::filesystem::path> pictures(tasks.size());
    ForEach(tasks.size(), [&](std::size_t i) {
        // Writes to its own place in the list, which has its full size already, so the order of
        // drawing doesn't matter.
        pictures[i] = cache.Get(tasks[i].Ingredients, ".png", [&](auto& png) { Draw(tasks[i], png); });
    });
    return pictures;
}

Painter::Task Painter::Prepare(Sprite const& sprite) {
    try {
        // For an icon the name with the set's version stands in for its text: a new version gives
        // a new key, and the large set need not be read.
        auto source = sprite.Icon.empty() ? sprite.Svg : icons.Identity(sprite.Icon);
        std::ostringstream ingredients;
        ingredients << sprite.Width << ' ' << sprite.PixelWidth() << 'x' << sprite.PixelHeight() << ' ' << sprite.Filter
                    << ' ' << sprite.Language << source;
        Task task{&sprite, ingredients.str(), ""};
        // The SVG stays empty here, as a picture in the cache needs no drawing.
        if (cache.Has(task.Ingredients, ".png")) return task;
        auto svg = sprite.Icon.empty() ? WithIcons(sprite.Svg, icons) : icons.Svg(sprite.Icon);
        if (!svg) throw Failure("there is no icon '" + sprite.Icon + "'");
        task.Svg = Filtered(sprite, *svg);
        return task;
    } catch (Failure const& failure) {
        throw Failure(sprite.Origin, failure.what());
    }
}

void Painter::Draw(Task const& task, std::filesystem::path const& png) const {
    auto svg = png.string() + ".svg";
    // The stream is a temporary, closed at the end of this statement, so the file is complete
    // before the converter reads it.
    std::ofstream(svg) << task.Svg;
    try {
        auto const& language = task.What->Language;
        Run({"rsvg-convert", "--accept-language", language.empty() ? "en" : language, "--unlimited", "--width",
             std::to_string(task.What->PixelWidth()), "--height", std::to_string(task.What->PixelHeight()), "--output",
             png, svg});
        // The converter can succeed without having drawn anything visible; that counts as a
        // failure here.
        if (Picture::Read(png).Empty()) throw Failure("nothing is drawn");
        std::filesystem::remove(svg);
    } catch (Failure const& failure) {
        std::filesystem::remove(svg);
        // Removes a partial or empty picture, so that none is left at this path after a failure.
        std::filesystem::remove(png);
        throw Failure(task.What->Origin, "'" + task.What->Name + "': " + failure.what());
    }
}
