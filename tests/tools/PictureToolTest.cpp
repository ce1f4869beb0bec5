/*
 * Runs the `pictures` tool on a small table, a palette, a drawing and an icon set, then looks at
 * what it wrote. The fixture lays out the input in a folder of its own, and a test may replace a
 * piece of it before it calls Draw(). Good input is judged by the atlas description and by single
 * pixels of the pages, at both scales. Bad input is judged by the complaint, which Draw() returns
 * as text and which is empty after a success.
 */
#include <gtest/gtest.h>

#include "Workshop.h"
#include "engine/graphics/Picture.h"
#include "engine/values/Json.h"

namespace {
std::string const table = R"(<pictures>
  <finish name="warm" fill="sun #ff0000" lip="4 #00f"/>
  <atlas name="frames">
    <box name="buttons/*" finish="warm" size="40 30" radius="8" shadow="5 10 #000" pressed="true"/>
    <drawing name="dot" file="dot.svg" size="12"/>
    <icons set="tiny" folder="icons" size="16">square renamed=square</icons>
  </atlas>
  <drawing name="backgrounds/dot" file="dot.svg" size="20 30"/>
</pictures>)";

struct Pictures : testing::Test {
    Pictures() {
        shop.Write("pictures.xml", table);
        // The finish in the table fills with `sun`, a name that gets its yellow only from this
        // palette, while its second colour is written out in the table.
        shop.Write("colours.xml", R"(<colours><colour key="sun" value="#ffff00"/></colours>)");
        shop.Write("dot.svg",
                   R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 2 2"><circle cx="1" cy="1" r="1"/></svg>)");
        shop.Write("sets/tiny/package.json", R"({"version": "1.0"})");
        shop.Write(
            "sets/tiny/icons.json",
            R"({"icons": {"square": {"body": "<path fill='#0f0' d='M0 0h8v8H0z'/>"}}, "width": 8, "height": 8})");
    }
    // Each @ becomes the folder of this test's shop. The output goes into the same folder on each
    // call, so a second Draw() finds what the first one left.
    std::string Draw() { return shop.Run("pictures", "@/pictures.xml @/colours.xml @/sets @/out"); }

    Workshop shop;
};

// A file that cannot be opened reads as an empty string, so a lack of output shows up in the
// parsing or the comparison that follows.
std::string ReadText(std::filesystem::path const& file) {
    std::ifstream in(file);
    return {std::istreambuf_iterator<char>(in), {}};
}

// Reads the pixel at a fraction of a sprite's rectangle, which is given as left, top, width and
// height in pixels of the page. With four bytes to a pixel, row 2 and column 3 of a page 100 wide
// start at byte 4 * (2 * 100 + 3) = 812. Both fractions must stay below 1, or the pixel lies
// outside the sprite.
std::array<int, 4> PixelAt(Picture const& page, Json const& rect, float x, float y) {
    auto const at = [&](int i) { return static_cast<float>(rect[static_cast<std::size_t>(i)].AsDouble()); };
    int const column = static_cast<int>(at(0) + x * at(2)), row = static_cast<int>(at(1) + y * at(3));
    auto const* pixel = &page.pixels[static_cast<std::size_t>(4 * (row * page.width + column))];
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}
}

TEST_F(Pictures, StandInAnAtlasThatSaysWhereTheyAre) {
    ASSERT_EQ(Draw(), "");
    Json const atlas = Json::Parse(ReadText(shop / "out/atlases/frames.json"));
    std::vector<std::string> names;
    for (Json const& sprite : atlas["sprites"].Items()) names.push_back(sprite["name"].AsText());
    EXPECT_EQ(names, (std::vector<std::string>{"buttons/warm", "buttons/warm-pressed", "dot", "icons/square",
                                               "icons/renamed"}));

    // The shadow reaches 10 to the sides and, 5 further down, 15 below.
    Json const& button = atlas["sprites"][0];
    EXPECT_EQ(button["padding"].Write(), "[10.0,15.0,10.0,5.0]");
    for (int scale : {1, 2}) {
        auto const form = std::to_string(scale);
        auto const page = Picture::Read(shop / ("out/atlases/frames@" + form + ".png"));
        ASSERT_TRUE(page);
        EXPECT_EQ(page->width, atlas["pages"][form][0].AsInteger());
        // The sprite includes its shadow: 40 + 10 + 10 = 60 wide and 30 + 5 + 15 = 50 high, times
        // the scale of the page.
        EXPECT_EQ(button["rects"][form][2].AsInteger(), scale * 60);
        EXPECT_EQ(button["rects"][form][3].AsInteger(), scale * 50);

        // The height is 0.4 and not 0.5 because the padding is uneven. Of 50 rows, 5 lie above the
        // button and 15 below, so its middle is at 5 + 15 = 20, and 20 / 50 = 0.4.
        auto const middle = PixelAt(*page, button["rects"][form], 0.5f, 0.4f);
        EXPECT_EQ(middle[0], 255);
        EXPECT_NEAR(middle[1], 128, 12) << "half way from yellow to red";
        EXPECT_EQ(PixelAt(*page, atlas["sprites"][3]["rects"][form], 0.5f, 0.5f), (std::array{0, 255, 0, 255}));
        // The circle fills its view box from side to side but leaves the corners free, so a pixel
        // close to the corner has to be fully transparent.
        EXPECT_EQ(PixelAt(*page, atlas["sprites"][2]["rects"][form], 0.02f, 0.02f)[3], 0) << "beside the dot";
    }
    EXPECT_TRUE(Picture::Read(shop / "out/pictures/backgrounds/dot@2.png"));
}

// Draws twice into one output folder with a picture renamed in between. The file of the old name
// has to go, although nothing but the tool's own second run could remove it.
TEST_F(Pictures, LeaveNothingBehindThatTheTableNoLongerNames) {
    ASSERT_EQ(Draw(), "");
    shop.Write("pictures.xml", With(table, {"backgrounds/dot", "backgrounds/other", ""}));
    ASSERT_EQ(Draw(), "");
    EXPECT_FALSE(exists(shop / "out/pictures/backgrounds/dot@1.png"));
    EXPECT_TRUE(exists(shop / "out/pictures/backgrounds/other@1.png"));
}

TEST_F(Pictures, TellFileLineAndFieldOfAMistake) {
    for (Mistake const& mistake : std::vector<Mistake>{
             {"</atlas>", "</atlos>", "pictures.xml:"},
             {"radius=", "raduis=", "pictures.xml:4: <box> field 'radius' is missing"},
             {"pressed=", "presed=", "pictures.xml:4: <box> field 'presed' is not known here"},
             {"5 10 #000", "5 10 night", "pictures.xml:4: <box> field 'shadow' 'night' is neither a colour"},
             {"finish=\"warm\"", "finish=\"cold\"", "pictures.xml:4: <box> field 'finish' knows no 'cold'"},
             {"dot.svg", "dott.svg", "pictures.xml:5: <drawing> field 'file' names"},
             {"size=\"12\"", "size=\"1,2\"", "pictures.xml:5: <drawing> field 'size' '1,2' is not a number"},
             {"renamed=square", "renamed=round", "pictures.xml:6: there is no icon 'tiny:round'"},
             {"renamed=", "square=", "pictures.xml:6: there is another picture named 'icons/square'"},
         }) {
        shop.Write("pictures.xml", With(table, mistake));
        // The text after << is evaluated only when the check fails, so the tool runs a second time
        // just to show what it said.
        EXPECT_NE(Draw().find(mistake.complaint), std::string::npos) << mistake.replacement << ": " << Draw();
    }
}

// Neither `round` nor `oval` is in the set. Both have to be named after a single run, so the tool
// may not stop at the first icon it cannot find.
TEST_F(Pictures, ThatAreMissingAreToldTogether) {
    shop.Write("pictures.xml", With(table, {"square renamed=square", "round renamed=oval", ""}));
    std::string const told = Draw();
    EXPECT_NE(told.find("pictures.xml:6: there is no icon 'tiny:round'"), std::string::npos) << told;
    EXPECT_NE(told.find("pictures.xml:6: there is no icon 'tiny:oval'"), std::string::npos) << told;
}

TEST_F(Pictures, ThatAreBrokenOrEmptyAreRefused) {
    // Three ways to have no picture: markup that breaks off, text that is no markup, and a sound
    // drawing with nothing in it. The last would otherwise give an invisible sprite without a
    // word.
    for (auto drawing : {"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 2 2'><circle", "no picture at all",
                         "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 2 2'/>"}) {
        shop.Write("dot.svg", drawing);
        EXPECT_NE(Draw().find("dot.svg:1: 'dot'"), std::string::npos) << drawing;
    }
}
