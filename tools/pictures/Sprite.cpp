/*
 * Reads the picture tables into atlases of sprites, each with either an SVG document or the name
 * of an icon. ReadRows stores finishes and passes the other rows to ReadSprites, where a method
 * for each kind starts from Common, fills in the drawing and hands the sprite to Add. Add puts it
 * into the atlas pushed last, so an atlas has to be pushed before its children are read. Finishes
 * and names are shared by all the tables: a finish must stand before the boxes that use it, and a
 * name may occur once.
 */
#include "Sprite.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <sstream>

namespace {

class Reader {
public:
    Reader(std::string const& path, Palette const& palette)
        : file(path)
        , palette(palette) {}

    // The table, then the tables of the features in the folder "features" beside it, which share its finishes.
    std::vector<Atlas> Read() {
        // The main table goes first, so that its finishes are there for the boxes of the features.
        ReadRows(file);
        // A directory lists its entries in no fixed order; the set sorts them, which keeps the
        // order of the atlases the same from run to run.
        std::set<std::filesystem::path> more;
        std::error_code none;
        auto const folder = std::filesystem::path(file.Path()).parent_path() / "features";
        // With the error code a missing folder yields an empty loop instead of an exception.
        for (auto& entry : std::filesystem::directory_iterator(folder, none))
            if (entry.path().extension() == ".xml") more.insert(entry.path());
        for (auto& path : more) ReadRows(XmlFile(path));
        // A member is not moved on return by itself. Read leaves the reader without its atlases
        // and is meant to be called once.
        return std::move(atlases);
    }

private:
    void ReadRows(XmlFile const& table) {
        for (auto& row : Row(table, table.Root()).Children()) {
            alone = row.Kind() != "atlas";
            if (row.Kind() == "finish") {
                ReadFinish(row);
            } else if (alone) {
                ReadSprites(row);
            } else {
                // The attributes are checked before the children, which are rows with known fields
                // of their own.
                atlases.push_back({row.Text("name"), false, {}});
                row.Finish();
                for (auto& child : row.Children()) ReadSprites(child);
                if (atlases.back().Sprites.empty()) row.Refuse("name", "names an atlas without pictures");
            }
        }
    }

    void ReadFinish(Row& row) {
        auto name = row.Text("name");
        // A second finish of the same name replaces the first for the rows after it.
        finishes[name] = ReadLook(row, palette, {});
        row.Finish();
    }

    void ReadSprites(Row& row) {
        if (row.Kind() == "box")
            AddBoxes(row);
        else if (row.Kind() == "glyph")
            AddGlyph(row);
        else if (row.Kind() == "drawing")
            AddDrawing(row);
        else if (row.Kind() == "icon")
            AddIcon(row);
        else if (row.Kind() == "icons")
            AddIcons(row);
        else
            throw Failure(row.At(), "<" + std::string(row.Kind()) + "> is not known here");
    }

    // <box name="buttons/sunny" finish="sunny" size="80 88" radius="28" pressed="true"/>
    // With several finishes the name holds a star in their place.
    void AddBoxes(Row& row) {
        auto name = row.Text("name");
        auto names = Split(row.Text("finish", ""), ' ');
        auto pressed = row.Flag("pressed");
        // Without a finish the loop still has to run once, for the plain box.
        if (names.empty()) names.emplace_back();
        for (auto& finish : names) {
            // Checked first because the lookup with [] below would quietly create an empty look
            // for a misspelt name.
            if (!finish.empty() && !finishes.contains(finish)) row.Refuse("finish", "knows no '" + finish + "'");
            auto own = name;
            if (auto star = own.find('*'); star != own.npos) own.replace(star, 1, finish);
            auto sprite = Common(row, own);
            Box box{sprite.Width, sprite.Height, {}, 0, ReadLook(row, palette, finishes[finish])};
            std::ranges::copy(row.Numbers("radius", 4), box.Radii.begin());
            sprite.Overhang = box.Reach();
            if (!row.Has("border")) SetBorder(sprite, box);
            sprite.Svg = box.Svg(sprite.Overhang);
            // Add takes a copy, so the same sprite can be changed into its pressed form below.
            Add(sprite);
            if (!pressed) continue;
            // The lip's depth must be read before the look is replaced. The box sinks by what the
            // lip loses: from 6 to 2 it moves by 4, and if the lip goes altogether, by all 6.
            auto lip = box.Dress.Lip ? box.Dress.Lip->Down : 0;
            box.Dress = Pressed(box.Dress);
            box.Sunk = lip - (box.Dress.Lip ? box.Dress.Lip->Down : 0);
            sprite.Name += "-pressed";
            // The pressed look can reach less or more far, so overhang and document are made anew;
            // size and border stay those of the unpressed box.
            sprite.Overhang = box.Reach();
            sprite.Svg = box.Svg(sprite.Overhang);
            Add(sprite);
        }
        row.Finish();
    }

    // The middle that stretches: a narrow strip across, since soft shadows bend far into the sides, but all of
    // the height between the corners, so that the fill changes evenly. A disc is scaled as a whole.
    static void SetBorder(Sprite& sprite, Box const& box) {
        auto [tl, tr, br, bl] = box.Radii;
        if (sprite.Width == sprite.Height && 2 * tl >= sprite.Width) return;
        // For 80 by 88 with radius 28 the sides are 40 - 1 = 39, which leaves 2 units to stretch
        // across. Bottom and top are min(28, 43) = 28. The minimum matters for large corners:
        // radius 40 at height 64 gives 31, so that the two borders do not meet.
        float side = std::floor(sprite.Width / 2) - 1;
        sprite.Border = {side, std::min(std::ceil(std::max(bl, br)), std::floor(sprite.Height / 2) - 1), side,
                         std::min(std::ceil(std::max(tl, tr)), std::floor(sprite.Height / 2) - 1)};
    }

    // <glyph name="glyphs/check" size="32" line="5" d="M7 17l6 6 12-14"/>: a white sign, to be tinted where it is
    // shown. Without a line it is filled.
    void AddGlyph(Row& row) {
        auto sprite = Common(row, row.Text("name"));
        auto line = row.Number("line", 0);
        std::ostringstream svg;
        svg << "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 " << sprite.Width << ' ' << sprite.Height
            << "'><path stroke-linecap='round' stroke-linejoin='round' fill-rule='evenodd' "
            << (line > 0 ? "fill='none' stroke='#fff' stroke-width='" + row.Text("line") + "'" : "fill='#fff'")
            << " d='" << row.Text("d") << "'/></svg>";
        sprite.Svg = svg.str();
        row.Finish();
        Add(sprite);
    }

    // With languages it becomes a picture for each: "popups/gems-de" shows the words that the file has in German.
    void AddDrawing(Row& row) {
        auto sprite = Common(row, row.Text("name"));
        // The folder is that of the main table, for the rows of feature tables too.
        auto drawing = std::filesystem::path(file.Path()).parent_path() / row.Text("file");
        if (!exists(drawing)) row.Refuse("file", "names " + drawing.string() + ", which does not exist");
        if (row.Has("padding")) {
            auto sides = row.Numbers("padding", 4);
            sprite.Overhang = {sides[0], sides[1], sides[2], sides[3]};
        }
        // Comes after the padding: a blur or a shadow replaces the overhang set there.
        ReadFilter(row, sprite);
        auto const languages = Split(row.Text("languages", ""), ' ');
        row.Finish();
        sprite.Svg = ReadFile(drawing);
        // From here on failures, such as a name used twice, point at the drawing and not at the
        // row.
        sprite.Origin = {drawing.string(), 1};
        if (languages.empty()) Add(sprite);
        // The plain name is kept aside, or the second language would be appended to the first.
        for (auto const name = sprite.Name; auto& language : languages) {
            sprite.Name = name + "-" + language;
            sprite.Language = language;
            Add(sprite);
        }
    }

    // <icon name="icons/gift-sky" of="fluent-emoji:wrapped-gift" size="96" hue="165"/>
    void AddIcon(Row& row) {
        auto sprite = Common(row, row.Text("name"));
        sprite.Icon = row.Text("of");
        ReadFilter(row, sprite);
        row.Finish();
        Add(sprite);
    }

    // Recolours a picture by hue (degrees), grey (0 to 1) and light (1 leaves it as it is), all but its foot (a part
    // of the height); blurs it, or lets it cast a shadow.
    void ReadFilter(Row& row, Sprite& sprite) {
        // In SVG a step without an input takes the result of the one before, and the first takes
        // the picture itself. The order of these blocks is therefore the order of the effects.
        std::ostringstream filter;
        if (row.Has("hue")) filter << "<feColorMatrix type='hueRotate' values='" << row.Number("hue", 0) << "'/>";
        if (row.Has("grey")) filter << "<feColorMatrix type='saturate' values='" << 1 - row.Number("grey", 0) << "'/>";
        if (row.Has("light")) {
            filter << "<feComponentTransfer>";
            for (char channel : {'R', 'G', 'B'})
                filter << "<feFunc" << channel << " type='linear' slope='" << row.Number("light", 1) << "'/>";
            filter << "</feComponentTransfer>";
        }
        if (row.Has("foot")) {
            // An feOffset without a shift just crops. At height 100 and foot 0.2 the cut is at 80:
            // the recoloured part runs from -100 for 180 units, and the untouched source continues
            // from 80 down. The wide margins keep what lies outside the size.
            auto const top = sprite.Height * (1 - row.Number("foot", 0));
            filter << "<feOffset x='-100' y='-100' width='3000' height='" << top + 100
                   << "' result='top'/><feOffset in='SourceGraphic' x='-100' y='" << top
                   << "' width='3000' height='3000' result='foot'/><feMerge><feMergeNode in='top'/><feMergeNode "
                      "in='foot'/></feMerge>";
        }
        if (row.Has("blur")) {
            auto blur = row.Number("blur", 0);
            filter << "<feGaussianBlur stdDeviation='" << blur / 2 << "'/>";
            sprite.Overhang = Reach({{0, blur, {}}});
        }
        if (auto shadow = ReadShade(row, "shadow", palette)) {
            // The picture so far is set aside, then blurred and moved down. The flood of colour is
            // cut to that shape, and the merge lays the picture back on top of it. The overhang of
            // the shadow replaces that of a blur.
            filter << "<feOffset result='picture'/><feGaussianBlur stdDeviation='" << shadow->Blur / 2
                   << "'/><feOffset dy='" << shadow->Down << "' result='dark'/><feFlood flood-color='"
                   << shadow->Tint.Hex << "' flood-opacity='" << shadow->Tint.Alpha
                   << "'/><feComposite operator='in' in2='dark'/><feMerge><feMergeNode/><feMergeNode "
                      "in='picture'/></feMerge>";
            sprite.Overhang = Reach({*shadow});
        }
        sprite.Filter = filter.str();
    }

    // <icons set="fluent-emoji" folder="icons" size="64">coin gem-stone ...</icons>; NEW=ICON gives another name.
    void AddIcons(Row& row) {
        auto set = row.Text("set"), folder = row.Text("folder");
        for (auto& [word, place] : row.Words()) {
            // "coin" names both the picture and the icon; "gem=gem-stone" makes folder/gem from
            // the icon gem-stone. Without an equals sign, substr up to npos takes the whole word.
            auto equals = word.find('=');
            auto sprite = Common(row, folder + "/" + word.substr(0, equals));
            sprite.Icon = set + ":" + (equals == word.npos ? word : word.substr(equals + 1));
            ReadFilter(row, sprite);
            // Replaces the row's place from Common, so that a failure names the line of this word
            // in a long list.
            sprite.Origin = place;
            Add(sprite);
        }
        row.Finish();
    }

    Sprite Common(Row& row, std::string const& name) {
        Sprite sprite;
        sprite.Name = name;
        sprite.Origin = row.At();
        auto size = row.Numbers("size", 2);
        // One number stands for a square. Whole units give whole, even pixel counts at two pixels
        // a unit.
        if (size[0] < 1 || size[1] < 1 || std::floor(size[0]) != size[0] || std::floor(size[1]) != size[1])
            row.Refuse("size", "must be whole and positive");
        sprite.Width = size[0];
        sprite.Height = size[1];
        if (row.Has("border")) std::ranges::copy(row.Numbers("border", 4), sprite.Border.begin());
        if (row.Has("pivot")) std::ranges::copy(row.Numbers("pivot", 2), sprite.Pivot.begin());
        // The borders may fill the size exactly, with no middle left.
        if (sprite.Border[0] + sprite.Border[2] > sprite.Width || sprite.Border[1] + sprite.Border[3] > sprite.Height)
            row.Refuse("border", "is wider than the picture");
        return sprite;
    }

    void Add(Sprite sprite) {
        if (!names.insert(sprite.Name).second)
            throw Failure(sprite.Origin, "there is another picture named '" + sprite.Name + "'");
        // The atlas takes its name before the sprite is moved away in the next line.
        if (alone) atlases.push_back({sprite.Name, true, {}});
        atlases.back().Sprites.push_back(std::move(sprite));
    }

    XmlFile file;
    Palette const& palette;
    std::map<std::string, Look> finishes;
    std::set<std::string> names;
    std::vector<Atlas> atlases;
    bool alone = false; // outside of an atlas every picture has a file of its own
};

}

std::vector<Atlas> ReadTable(std::string const& path, Palette const& palette) { return Reader(path, palette).Read(); }
