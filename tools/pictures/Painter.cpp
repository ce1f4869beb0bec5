#include "Painter.h"

#include "Picture.h"
#include <fstream>
#include <sstream>

namespace {

// Puts the drawing inside another one that recolours it and leaves room for its shadow.
std::string Filtered(Sprite const& sprite, std::string const& svg) {
    auto open = svg.find("<svg");
    if (sprite.Filter.empty() || open == svg.npos) return svg;
    std::ostringstream area, out;
    area << -sprite.Overhang.Left << ' ' << -sprite.Overhang.Top << ' ' << sprite.PixelWidth() / 2 << ' '
         << sprite.PixelHeight() / 2;
    out << "<svg xmlns='http://www.w3.org/2000/svg' viewBox='" << area.str() << "'><filter id='dress' "
        << "filterUnits='userSpaceOnUse' x='-100' y='-100' width='3000' height='3000' "
        << "color-interpolation-filters='sRGB'>" << sprite.Filter << "</filter><g filter='url(#dress)'><svg width='"
        << sprite.Width << "' height='" << sprite.Height << "'" << svg.substr(open + 4) << "</g></svg>";
    return out.str();
}

}

std::vector<std::filesystem::path> Painter::Paint(std::vector<Sprite const*> const& sprites) {
    std::vector<Task> tasks;
    for (auto sprite : sprites) tasks.push_back(Prepare(*sprite));

    std::vector<std::filesystem::path> pictures(tasks.size());
    ForEach(tasks.size(), [&](std::size_t i) {
        pictures[i] = cache.Get(tasks[i].Ingredients, ".png", [&](auto& png) { Draw(tasks[i], png); });
    });
    return pictures;
}

Painter::Task Painter::Prepare(Sprite const& sprite) {
    try {
        auto source = sprite.Icon.empty() ? sprite.Svg : icons.Identity(sprite.Icon);
        std::ostringstream ingredients;
        ingredients << sprite.Width << ' ' << sprite.PixelWidth() << 'x' << sprite.PixelHeight() << ' ' << sprite.Filter
                    << ' ' << source;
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
    try {
        Run({"rsvg-convert", "--unlimited", "--width", std::to_string(task.What->PixelWidth()), "--height",
             std::to_string(task.What->PixelHeight()), "--output", png, svg});
        if (Picture::Read(png).Empty()) throw Failure("nothing is drawn");
        std::filesystem::remove(svg);
    } catch (Failure const& failure) {
        std::filesystem::remove(svg);
        std::filesystem::remove(png);
        throw Failure(task.What->Origin, "'" + task.What->Name + "': " + failure.what());
    }
}
