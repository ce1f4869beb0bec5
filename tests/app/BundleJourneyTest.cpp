// Pictures that are fetched while the game runs.
#include "services/bundles/TempAssetBundle.h"
#include "support/Support.h"
#include "tools/workshop/Driver.h"

namespace {

namespace Bundles = AssetBundles::AssetBundleManager;
// Two journeys put the simulated game through the download of the temporary bundle. In the first
// an attempt fails, a later call tries again, and requests are made before, during and after the
// bundle's presence in memory. In the second the device's memory decides which variant is loaded.
constexpr char const* banner = "QzoLiveEventBanner";

TEST(BundleJourneyTest, AFailedDownloadIsTriedAgainAndAssetsComeOnceItIsThere) {
    Driver game;
    game.WaitFor("guest");
    int answers = 0;
    game.Fault("temp_assets", "wrong");
    TempAssetBundle::UpdateState([&] { ++answers; });
    game.WaitUntil([&] { return answers == 1; }, "the failure");
    // A request for a bundle that is not there is over at once and empty, so its caller has no
    // wait that could hang.
    auto const tooEarly = Bundles::LoadAssetAsync<Sprite>(TempAssetBundle::CurrentName(), banner);
    EXPECT_TRUE(tooEarly.IsDone() && !tooEarly.Asset());

    TempAssetBundle::UpdateState([&] { ++answers; });
    game.WaitUntil(TempAssetBundle::IsReady, "the bundle");
    EXPECT_EQ(answers, 2);
    TempAssetBundle::DebugForceNotReady() = true;
    EXPECT_FALSE(TempAssetBundle::IsReady());

    auto const request = Bundles::LoadAssetAsync<Sprite>(TempAssetBundle::CurrentName(), banner);
    // The bundle goes while the request is still open, and the picture must arrive all the same.
    TempAssetBundle::UnloadTempAssetBundle();
    game.WaitUntil([&] { return request.IsDone(); }, "the picture");
    EXPECT_TRUE(request.Asset());
}

TEST(BundleJourneyTest, ADeviceWithLittleMemoryTakesTheLighterVariant) {
    Driver game({.Settings = {{"asset_bundle_variants.required_ram_hd_variant_megabytes", "2000000000"}}});
    game.Tap("guest");
    game.WaitUntil(TempAssetBundle::IsReady, "the bundle");
    EXPECT_TRUE(Bundles::Loaded("temp_assets.sd"));
    EXPECT_FALSE(Bundles::Loaded("temp_assets"));
}

}
