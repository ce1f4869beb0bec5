/*
 * Packs small sets of files into bundles, unpacks or downloads them again, and checks what can be
 * found in them, what stays in the cache and what outlives them. The fixture starts the engine
 * without a screen and points the data folder at a temporary one, where downloads are kept under
 * bundles. Downloads come from a server inside the test itself, and the helper Fetch runs frames
 * until the callback has answered. Later steps of a test often build on what earlier ones left in
 * the cache, so their order matters.
 */
#include "engine/assets/AssetBundle.h"

#include <gtest/gtest.h>

#include "backend/Loopback.h"
#include "backend/bundles/BundleServer.h"
#include "engine/Engine.h"
#include "engine/assets/AssetTable.h"
#include "engine/assets/Sprites.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/services/DataFolder.h"
#include "support/Support.h"

namespace {
// Two pixels wide in the small form, four in the large one.
std::string Png(int width) {
    // Four bytes a pixel and a single row, so a width of 2 needs 8 bytes.
    std::vector<std::uint8_t> const white(static_cast<std::size_t>(width) * 4, 255);
    auto const png = Texture::FromPixels(width, 1, white)->ToPng();
    return {png.begin(), png.end()};
}

// The one sprite has a size of 2 × 1 in both forms, but its page is 2 pixels wide in form 1 and 4
// in form 2. The width of the texture therefore tells the tests which page was taken.
Packaged::Files Easter() {
    return {
        {"atlases/all.json", R"({"pages": {"1": [2, 1], "2": [4, 1]}, "sprites": [{"name": "Icon", "size": [2, 1],
            "border": [0, 0, 0, 0], "pivot": [0.5, 0.5], "padding": [0, 0, 0, 0],
            "rects": {"1": [0, 0, 2, 1], "2": [0, 0, 4, 1]}}]})"},
        {"atlases/all@1.png", Png(2)},
        {"atlases/all@2.png", Png(4)},
        {"templates/Banner.xml", R"(<object name="Banner"><Image sprite="easter/Icon"/></object>)"},
    };
}

class AssetBundleTest : public testing::Test {
protected:
    void SetUp() override {
        Engine::Start({.width = 1280, .height = 2272, .screen = false});
        DataFolder::Set(folder.Path());
    }
    // Makes a plain return value of the callback. The outer optional says whether an answer has
    // come at all, the pointer inside whether it was a bundle, so a failed download ends the loop
    // with null. The callback writes to a local variable, which is why this must not return before
    // it has run.
    static std::shared_ptr<AssetBundle> Fetch(std::string const& address, int version) {
        std::optional<std::shared_ptr<AssetBundle>> answer;
        AssetBundle::Fetch(address, version, [&](std::shared_ptr<AssetBundle> bundle) { answer = std::move(bundle); });
        EXPECT_FALSE(answer) << "answered inside the call";
        while (!answer) Engine::Frame(0.01);
        return *answer;
    }
    // Made anew with the fixture for each test, so a bundle cached by one isn't found by the next.
    TempFolder folder;
};
}

TEST_F(AssetBundleTest, WhatWasTakenOutOfItLivesOnWithoutIt) {
    auto bundle = AssetBundle::Unpack(AssetBundle::Pack("easter", Easter()));
    ASSERT_TRUE(bundle);
    auto const icon = bundle->Find<Sprite>("Icon");
    auto const banner = bundle->Find<Template>("Banner")->Build();
    EXPECT_EQ(icon->texture->Width(), 4);
    EXPECT_EQ(banner->Get<Image>()->OwnSprite(), icon);
    // Names are looked up by kind: Banner is a template and Icon a picture, so asking for the
    // wrong kind gives null.
    EXPECT_FALSE(bundle->Find<Sprite>("Banner"));
    EXPECT_FALSE(bundle->Find<Template>("Icon"));

    // Takes the bundle's names out of the common lists. The picture and the built object were
    // fetched before and hold what they need themselves.
    bundle.reset();
    EXPECT_FALSE(Sprites::Has("easter/Icon"));
    EXPECT_FALSE(Packaged::Has("templates/easter/Banner.xml"));
    EXPECT_EQ(banner->Get<Image>()->OwnSprite()->texture->Width(), 4);
}

TEST_F(AssetBundleTest, ASmallDeviceGetsTheSmallPictures) {
    Packaged::Files files = Easter();
    // The list still names both pages, but only the one of 2 pixels is packed, so the sprite has
    // to be taken from there.
    files.erase("atlases/all@2.png");
    auto const bundle = AssetBundle::Unpack(AssetBundle::Pack("easter", files));
    EXPECT_EQ(bundle->Find<Sprite>("Icon")->texture->Width(), 2);
}

TEST_F(AssetBundleTest, ABundleNeverTakesThePlaceOfTheGamesOwnPictures) {
    Packaged::Files files = Easter();
    std::string& list = files["atlases/all.json"];
    // Six characters are replaced, as the quotes count. Packed under the name icons, the sprite
    // would be called icons/coin, which the game has already.
    list.replace(list.find("\"Icon\""), 6, "\"coin\"");
    std::shared_ptr<Sprite const> const own = Sprites::Find("icons/coin");
    // Held in a variable so that the bundle is still there when the name is looked up again.
    auto const bundle = AssetBundle::Unpack(AssetBundle::Pack("icons", files));
    EXPECT_EQ(Sprites::Find("icons/coin"), own);
}

TEST_F(AssetBundleTest, IsDownloadedOnceAVersion) {
    Complaints::Expect("an asset bundle in the cache");
    Loopback server;
    std::string content = AssetBundle::Pack("easter", Easter());
    // Counted in the server's handler while this thread runs frames, hence atomic. The handler
    // also refers to content, so a change to that string changes what the next download gets.
    std::atomic<int> asked = 0;
    server.Routes().Get("/easter", [&](httplib::Request const&, httplib::Response& response) {
        ++asked;
        response.set_content(content, "application/octet-stream");
    });
    server.Start();
    std::string const address = server.Address("/easter");

    EXPECT_FALSE(AssetBundle::IsCached(address, 1));
    EXPECT_TRUE(Fetch(address, 1)->Find<Sprite>("Icon"));
    EXPECT_TRUE(AssetBundle::IsCached(address, 1));
    EXPECT_TRUE(Fetch(address, 1));
    EXPECT_EQ(asked, 1);

    // What came broken is not kept.
    content.resize(content.size() / 2);
    // Needs a new version number, as version 1 would come from the cache without a question to the
    // server.
    EXPECT_FALSE(Fetch(address, 2));
    EXPECT_FALSE(AssetBundle::IsCached(address, 2));

    // Only what was used last finds room.
    content = AssetBundle::Pack("easter", Easter());
    // With a second limit of 0, storing version 3 pushes out version 1 but keeps the newcomer.
    AssetBundle::LimitCache(-1, 0);
    EXPECT_TRUE(Fetch(address, 3));
    EXPECT_FALSE(AssetBundle::IsCached(address, 1));
    AssetBundle::LimitCache(-1, -1);

    // One that can't be read is answered, too, and fetched anew the next time.
    std::filesystem::path const cached = std::filesystem::directory_iterator(folder / "bundles")->path();
    // The first entry of the folder is version 3, the one left after the limit. A directory under
    // the same name is there but can't be read as a file.
    std::filesystem::remove(cached);
    std::filesystem::create_directory(cached);
    EXPECT_FALSE(Fetch(address, 3));
    EXPECT_TRUE(Fetch(address, 3));

    // Nor is anybody left waiting where the cache can't be made, as on a full disk.
    std::filesystem::remove_all(folder / "bundles");
    // A plain file now stands where the folder belongs, so nothing can be stored. The callback
    // must still come, with null, or Fetch would wait forever.
    std::ofstream(folder / "bundles") << "in the way";
    EXPECT_FALSE(AssetBundle::IsCached(address, 3));
    EXPECT_FALSE(Fetch(address, 3));
}

TEST_F(AssetBundleTest, MakingRoomLeavesOtherDownloadsAlone) {
    Loopback server;
    std::atomic<bool> released = false;
    // Both routes share this answer, but the slow one holds its request open until released is
    // set, so its download is under way while the quick ones finish.
    auto const answer = [&](httplib::Request const& request, httplib::Response& response) {
        while (request.path == "/slow" && !released) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        response.set_content(AssetBundle::Pack("easter", Packaged::Files{{"texts/Greeting.txt", "Happy Easter"}}),
                             "application/octet-stream");
    };
    server.Routes().Get("/slow", answer).Get("/quick", answer);
    server.Start();
    AssetBundle::LimitCache(-1, 0);

    std::optional<std::shared_ptr<AssetBundle>> slow;
    AssetBundle::Fetch(server.Address("/slow"), 1, [&](std::shared_ptr<AssetBundle> bundle) { slow = bundle; });
    EXPECT_TRUE(Fetch(server.Address("/quick"), 1));
    // Another version of the same address, so with the limit of 0 room is made again while the
    // slow download is still open.
    EXPECT_TRUE(Fetch(server.Address("/quick"), 2));
    released = true;
    while (!slow) Engine::Frame(0.01);
    EXPECT_TRUE(*slow);
    AssetBundle::LimitCache(-1, -1);
}

TEST_F(AssetBundleTest, TheLocalServerHandsOutThoseOfThisBuild) {
    Loopback server;
    BundleServer::Serve(server.Routes());
    server.Start();
    EXPECT_TRUE(Fetch(server.Address("/Android/temp_assets.sd/v1/temp_assets.sd"), 1)->Find<Template>("Season"));
    // A name the server doesn't know must be answered with null, too.
    EXPECT_FALSE(Fetch(server.Address("/Android/none/v1/none"), 1));
}
