/*
 * Checks the Text component on a real canvas: styles, fitting, the mesh, the cursor and embedded
 * pictures. Texts are made in code with Put or read from a template, and Build returns the mesh
 * before effects and FinishMesh have touched it. Tests that depend on the engine's own rhythm let
 * frames pass instead of building by hand. The last test compares a whole screenshot.
 */
#include "engine/text/Text.h"

#include "engine/OnScreen.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Window.h"
#include "engine/text/RichText.h"
#include "support/Pictures.h"

namespace {
// Leaves the mesh as it is and counts how often it is asked to change it, which is how often the
// text was built.
struct Rebuilds : Component, IMeshEffect {
    void ModifyMesh(Mesh&) override { ++count; }
    int count = 0;
};
}

class TextOnScreen : public OnScreen {
protected:
    // Anchors and pivot are all at the lower left, so the place is measured from that corner of
    // the canvas, with y going up.
    Text& Put(Rect place, std::string_view style, std::string_view words) {
        SceneObject& object = SceneObject::Create("text", &canvas->Owner());
        object.Transform().SetAnchors({0, 0}, {0, 0});
        object.Transform().SetPivot({0, 0});
        object.Transform().SetSize(place.Size());
        object.Transform().SetAnchoredPosition(place.Min());
        Text& text = object.Add<Text>();
        text.SetStyle(style);
        text.SetText(words);
        return text;
    }
    // Goes the way of a real template, so that the attributes are read as they would be from a
    // file. The object belongs to the canvas and outlives the template it was made from.
    Text& FromTemplate(std::string const& attributes) {
        auto const read = Template::Parse("test", "<object name=\"label\"><Text " + attributes + "/></object>");
        return *read->Instantiate(&canvas->Owner()).Get<Text>();
    }
    static Mesh Build(Text& text) {
        Mesh mesh;
        text.BuildMesh(mesh);
        return mesh;
    }
};

TEST_F(TextOnScreen, StylesGiveWhatATemplateLeavesOut) {
    Text& soft = FromTemplate(R"(style="soft" text="Win a box")");
    EXPECT_EQ(soft.Tint(), Color::Parse("#cfc3ff"));
    EXPECT_EQ(soft.FontSize(), 17);
    // FieldsChanged applies the style again, but must not undo a colour set by hand.
    soft.SetTint({1, 1, 1, 1});
    soft.FieldsChanged();
    EXPECT_EQ(soft.Tint(), (Color{1, 1, 1, 1})) << "a colour that was asked for stays";

    Text& own = FromTemplate(R"(style="soft" size="30" color="#ffffff" text="Win a box")");
    EXPECT_EQ(own.Tint(), (Color{1, 1, 1, 1}));
    EXPECT_EQ(own.FontSize(), 30);
    // A style chosen later in code replaces even a size that the template gave.
    own.SetStyle("soft");
    EXPECT_EQ(own.FontSize(), 17);
}

TEST_F(TextOnScreen, AsksForRoomAndFillsIt) {
    Text& text = Put({0, 0, 200, 60}, "body", "Which planet has the tallest volcano in the Solar System?");
    // The height of a single line, from which the expected heights below are derived.
    float const line = Text::Measure("X", {.font = "Open Sans Bold", .size = 21}).y;
    EXPECT_GT(text.PreferredWidth(), 500);
    // The preferred width is that of the text unbroken, but the preferred height is for the
    // present width of 200, where it takes four lines.
    EXPECT_FLOAT_EQ(text.PreferredHeight(), line * 4);
    EXPECT_EQ(text.LineCount(), 4);
    EXPECT_GT(text.TextBounds().height, 60);

    // Shrinks the letters until the four lines too tall for 60 fit, but not below size 10.
    text.SetBestFit(true);
    EXPECT_LE(text.TextBounds().height, 60.01f);
    EXPECT_LE(text.TextBounds().width, 200.01f);
    EXPECT_GE(text.ShownSize(), 10);
    text.Transform().SetSize({600, 60});
    EXPECT_EQ(text.ShownSize(), 21) << "never larger than its own size";

    Text& cut =
        FromTemplate(R"(style="body" overflow="Cut" verticalAlign="Top" text="1&#10;2&#10;3&#10;4&#10;5&#10;6")");
    // Only whole lines are kept: if a line were 28 high, 100 would hold 3 of the 6.
    EXPECT_EQ(cut.LineCount(), static_cast<int>(100 / line));
}

TEST_F(TextOnScreen, EveryLetterIsSixVertices) {
    Text& text = Put({0, 0, 300, 60}, "answer", "Ab c");
    Mesh mesh = Build(text);
    // The space has no picture, so four characters give three letters of six vertices.
    ASSERT_EQ(mesh.VertexCount(), 3u * 6);
    for (std::size_t i = 0; i < mesh.VertexCount(); i += 6) {
        auto const& at = mesh.positions;
        // Two triangles for each letter: upper left, upper right, lower right, then lower right,
        // lower left, upper left.
        Vector3 const upperLeft = at[i], lowerRight = at[i + 2];
        EXPECT_LT(upperLeft.x, lowerRight.x);
        EXPECT_GT(upperLeft.y, lowerRight.y);
        EXPECT_EQ(at[i + 1], (Vector3{lowerRight.x, upperLeft.y, 0}));
        EXPECT_EQ(at[i + 3], lowerRight);
        EXPECT_EQ(at[i + 4], (Vector3{upperLeft.x, lowerRight.y, 0}));
        EXPECT_EQ(at[i + 5], upperLeft);
    }

    // An effect lifts the last letter: outline and shadow, drawn below the letters, go with it.
    text.SetOutline(2, {0, 0, 0, 1});
    mesh = Build(text);
    // Vertices 12 to 17 are the third letter. They are moved between building and finishing, as an
    // effect would do it.
    for (std::size_t i = 12; i < 18; ++i) mesh.positions[i].y += 500;
    text.FinishMesh(mesh);
    ASSERT_EQ(mesh.VertexCount(), 3u * 6 * 3);
    // Each layer repeats the 18 vertices in the same order, so the raised letter is at the same
    // place in all three. The box is only 60 high, so 400 separates raised from unraised.
    for (std::size_t layer = 0; layer < 3; ++layer)
        for (std::size_t i = 0; i < 18; ++i) EXPECT_EQ(mesh.positions[layer * 18 + i].y > 400, i >= 12);
    // The second layer has the black of the outline. The letters themselves come last and so lie
    // on top.
    EXPECT_EQ(mesh.colors[18], (Color32{0, 0, 0, 255}));
    EXPECT_EQ(mesh.colors[36], (Color32{255, 255, 255, 255}));
}

TEST_F(TextOnScreen, LettersAreDrawnForTheSizeTheyRestAt) {
    Text& text = Put({0, 0, 300, 60}, "heading", "Win");
    auto const texelsPerPixel = [&] {
        Mesh const mesh = Build(text);
        // The width of the first letter in the texture, in texels. Divided by its width on the
        // canvas times the scale, it gives 1 when the letter is neither stretched nor shrunk.
        float const wide = (mesh.uv[0][1].x - mesh.uv[0][0].x) * static_cast<float>(text.MainTexture()->Width());
        return wide / ((mesh.positions[1].x - mesh.positions[0].x) * text.Transform().Scale().x);
    };
    EXPECT_NEAR(texelsPerPixel(), 1, 0.01f);
    text.Transform().SetScale({2, 2});
    // At twice the scale the letters are drawn twice as large, so the ratio stays 1.
    EXPECT_NEAR(texelsPerPixel(), 1, 0.01f);
    // One that is about to pop up has its letters ready.
    text.Transform().SetScale({0.1f, 0.1f});
    // The letters stay as large as at full scale: 1 / 0.1 = 10 texels for each pixel.
    EXPECT_NEAR(texelsPerPixel(), 10, 0.1f);
}

TEST_F(TextOnScreen, IsBuiltAnewOnlyWhenItLooksDifferent) {
    Text& text = Put({0, 0, 300, 60}, "heading", "Win");
    Rebuilds& rebuilds = text.Owner().Add<Rebuilds>();
    // Makes a change, lets five frames pass and returns how often the text was built in them.
    auto const during = [&](auto change) {
        int const before = rebuilds.count;
        change();
        Frames(5);
        return rebuilds.count - before;
    };
    // Lets the first build happen, so that it does not count for the checks below.
    during([] {});
    EXPECT_EQ(during([] {}), 0);
    EXPECT_EQ(during([&] { text.SetText("Win"); }), 0);
    EXPECT_EQ(during([&] { text.Transform().SetAnchoredPosition({20, 20}); }), 0);
    EXPECT_EQ(during([&] { text.SetText("Lose"); }), 1);
    EXPECT_EQ(during([] { Screen::SetSize({1280, 2272}); }), 1) << "sharp on the larger screen, too";
    // Grows from 1 to 1.45 over ten frames. Building for every step would be wasted work, so a
    // single build has to follow in the quiet frames afterwards.
    int const grown = during([&] {
        for (int i = 0; i < 10; ++i) {
            text.Transform().SetScale(Vector2{1, 1} * (1 + static_cast<float>(i) / 20));
            Frame();
        }
    });
    EXPECT_EQ(grown, 1) << "once it rests";
}

TEST_F(TextOnScreen, TheCursorStandsBetweenLetters) {
    for (std::string const words : {"Ann  Lee ", "हिन्दी नाम", "Жук"}) {
        Text& text = Put({0, 0, 300, 60}, "body", words);
        text.SetAlign(TextAlign::Left);
        // Lets even a cursor at 0 count as further right.
        float last = -1;
        for (int i = 0; i <= RichText::VisibleLength(words); ++i) {
            // The texts have no tags, so the length of a prefix is the byte behind its last
            // letter. It never falls inside a Hindi syllable, where no cursor may stand.
            std::size_t const byte = RichText::Prefix(words, i).size();
            Vector2 const cursor = text.CursorAt(byte);
            EXPECT_GT(cursor.x, last) << words << " at " << byte;
            // A point just right of the cursor and a little below its top has to lead back to the
            // same byte.
            EXPECT_EQ(text.ByteAt({cursor.x + 0.5f, cursor.y - 5}), byte) << words;
            last = cursor.x;
        }
    }
}

TEST_F(TextOnScreen, BehindALineBreakTheCursorStandsInTheNextLine) {
    Text& text = Put({0, 0, 300, 200}, "body", "Hi\n\nyou\n");
    // Byte 4 is the y, two lines below the start, so half the distance is the height of a line.
    float const first = text.CursorAt(0).y, height = (first - text.CursorAt(4).y) / 2;
    EXPECT_GT(height, 10);
    // Pairs of byte and line. Bytes 2 and 7 are line breaks and still belong to the line they end;
    // 3 is the empty line, and 8, the end of the text, already stands in a new one.
    for (auto const& [byte, line] : {std::pair{2u, 0}, {3u, 1}, {4u, 2}, {7u, 2}, {8u, 3}}) {
        Vector2 const cursor = text.CursorAt(byte);
        EXPECT_NEAR(cursor.y, first - height * static_cast<float>(line), 0.1f) << byte;
        EXPECT_EQ(text.ByteAt({cursor.x + 0.5f, cursor.y - 5}), byte);
    }
}

TEST_F(TextOnScreen, PicturesStandAmongTheLetters) {
    Text& text = Put({0, 0, 300, 60}, "body", "Win <sprite=icons/coin> 50 or <sprite=icons/gem-stone>!");
    // The pictures are objects below the text and are brought up to date when the mesh is built,
    // so they are looked for only afterwards.
    Build(text);
    auto const images = text.Owner().GetAllBelow<Image>();
    ASSERT_EQ(images.size(), 2u);
    EXPECT_EQ(images[1]->ShownSprite()->name, "icons/gem-stone");
    // The words between the two pictures have to take up room.
    EXPECT_GT(images[1]->Transform().LocalPosition().x, images[0]->Transform().LocalPosition().x + 50);
    text.SetText("Nothing");
    Build(text);
    // Pictures that the new text no longer mentions are removed.
    EXPECT_TRUE(text.Owner().GetAllBelow<Image>().empty());
}

TEST_F(TextOnScreen, LooksGood) {
    // The places below are meant for 640 by 1136; at 480 by 852 everything is shown at three
    // quarters of that.
    Engine::Start({.width = 480, .height = 852, .hidden = true});
    auto const fill = [&](Rect place, char const* color) {
        SceneObject& box = Box("box", place);
        box.Get<Graphic>()->SetTint(*Color::Parse(color));
    };
    // The background comes first, as later objects are drawn over earlier ones.
    fill({0, 0, 640, 1136}, "#3d2499");
    fill({20, 900, 600, 200}, "#f4f0ff");
    Put({60, 920, 520, 160}, "question", "Which planet has the <i>tallest</i> volcano in the Solar System?");
    fill({20, 770, 600, 100}, "#ffc02e");
    Put({20, 770, 600, 100}, "play", "PLAY");
    Put({20, 680, 600, 70}, "answer", "सौर मंडल का सबसे बड़ा ग्रह कौन सा है?");
    Put({20, 610, 600, 70}, "title", "Какая планета самая большая?");
    Put({20, 550, 600, 50}, "soft", "<s>old 499</s> <b>new</b> <color=#FFD75EFF>299</color> <size=30>+1</size>");
    Text& turned = Put({20, 400, 600, 120}, "celebration", "You won!");
    turned.SetOutline(4, *Color::Parse("#2a1a5e"));
    turned.Transform().SetRotation(4);
    Text& fitted = Put({20, 200, 200, 120}, "heading", "Shrunk until it fits, aligned to the lower right");
    fitted.SetBestFit(true);
    fitted.SetAlign(TextAlign::Right, TextVerticalAlign::Bottom);
    Put({260, 200, 360, 120}, "small",
        "Cards from the <sprite=icons/trophy> league and <sprite=icons/coin> 1,200 coins")
        .SetAlign(TextAlign::Left, TextVerticalAlign::Top);
    // Gives the texts time to be laid out and built before the picture is taken.
    Frames(3);
    EXPECT_TRUE(LooksLike("text", Window::Screenshot()));
}
