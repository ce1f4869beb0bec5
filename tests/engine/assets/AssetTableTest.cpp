/*
 * Checks tables of pictures and colours that are written as XML and looked up by key. A small
 * component with one table of each kind is built from a template, which finds the tables by name,
 * and the entries are then read back by position, key and default.
 */
#include "engine/assets/AssetTable.h"

#include <gtest/gtest.h>

#include "engine/assets/Packaged.h"
#include "engine/assets/Registered.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Sprite.h"

class Podium : public Component {
public:
    std::shared_ptr<SpriteDictionary const> frames;
    std::shared_ptr<ColorDictionary const> colors;
};
template <> struct Describe<Podium> {
    static constexpr std::string_view name = "Podium";
    static constexpr FieldList fields{Field{"frames", &Podium::frames}, Field{"colors", &Podium::colors}};
};
// Makes the component known by its described name, so that a template may use it as a tag.
template struct Registered<Podium>;

// Gives the message of the error, or "none" where the table was accepted, so that a missing error
// shows up as a wrong text.
static std::string MistakeIn(std::string const& table) {
    try {
        SpriteDictionary::Find(table);
        return "none";
    } catch (TemplateError const& error) {
        return error.what();
    }
}

TEST(AssetTableTest, GivesWhatDataNames) {
    // The files are handed over in memory. A table is asked for by its bare name: Frames stands
    // for tables/Frames.xml.
    Packaged::Add(std::make_shared<Packaged::Files const>(Packaged::Files{
        {"tables/Frames.xml", R"(<sprites><sprite key="gold" value="icons/coin"/>
            <sprite key="silver" value="icons/gem-stone"/></sprites>)"},
        {"tables/Rarities.xml", R"(<colours default="#102030"><colour key="Rare" value="#0000ff"/></colours>)"},
        {"tables/Broken.xml", "<sprites>\n<sprite key='gold' value='icons/nothing'/></sprites>"},
    }));
    auto const made =
        Template::Parse("Podium", R"(<object><Podium frames="Frames" colors="Rarities"/></object>)")->Build();
    SpriteDictionary const& frames = *made->Get<Podium>()->frames;
    EXPECT_EQ(frames.Length(), 2u);
    EXPECT_EQ(frames.First()->name, "icons/coin");
    EXPECT_EQ(frames[1]->name, "icons/gem-stone");
    EXPECT_EQ(frames.Get("silver")->name, "icons/gem-stone");
    EXPECT_EQ(frames.Get("gem-stone")->name, "icons/gem-stone") << "by its own name";
    // Keys are compared letter by letter, so Gold is not gold, and a picture that isn't found is
    // null.
    EXPECT_FALSE(frames.Get("Gold"));

    ColorDictionary const& colors = *made->Get<Podium>()->colors;
    EXPECT_EQ(colors.Get("Rare"), (Color{0, 0, 1}));
    // A colour has no null, so an unknown key gives the default of the table.
    EXPECT_EQ(colors.Get("Unknown").ToBytes(), (Color32{0x10, 0x20, 0x30, 255}));

    EXPECT_EQ(MistakeIn("Broken"), R"(tables/Broken.xml:2: sprites.sprite.value "icons/nothing" names no picture)");
    EXPECT_THROW(Template::Parse("Podium", R"(<object><Podium frames="Nowhere"/></object>)")->Build(), TemplateError);
}
