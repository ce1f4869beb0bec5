// Hats, frames and patterns, and the profile that shows them off.
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Texture.h"
#include "engine/objects/Scene.h"
#include "lobby/cosmetics/CosmeticItemHelper.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "lobby/cosmetics/PlayerProfileViewData.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "lobby/cosmetics/screens/wardrobe/CosmeticMenuItem.h"
#include "rewards/RewardPayloads.h"
#include "tests/lobby/LobbyPlayer.h"
#include "tools/workshop/TestPlatforms.h"

#include <gtest/gtest.h>
#include <random>

using namespace LobbyPlayer;
using Slots = Model::EquippableItem::Slots;
namespace Worn = Model::EquippedItems;

namespace {

// Of the lobby's avatars, shown or not.
long AvatarsWearing(std::string const& item) {
    // An avatar counts as wearing an item when an object of the item's name is found below it, so
    // this checks what was really attached and not what the records say.
    return std::ranges::count_if(Scenes::FindObject("Lobby")->GetAllBelow<UserAvatarDisplay>(true),
                                 [&](auto const* avatar) { return avatar->Owner().FindBelow(item) != nullptr; });
}

TEST(Wardrobe, AHatIsBoughtOnceAndWornEverywhere) {
    Driver game;
    EnterLobby(game);
    auto const hat = EquippableItemStore::Get("hat_cap");
    SpendAll("hard_currency");
    // With no gems the purchase gives back an empty payload.
    EXPECT_TRUE(CosmeticItemHelper::MakePurchase(*hat).IsEmpty());
    Give("hard_currency", 100);

    game.Tap("Style");
    game.Tap("Lv. 5");
    game.WaitFor("Rescue helmet");
    // The price on the card only opens the confirmation. The same price tapped there pays.
    game.Tap("30");
    game.WaitFor("PurchaseConfirmationModal");
    Photograph(game, "wardrobe-purchase");
    game.Tap("30");
    game.PlayOnUntil([](Sight const& sight) { return sight.Shows("CosmeticItemReceivedModal"); },
                     "the offer to wear it");
    Photograph(game, "wardrobe-received");
    game.Tap("ok");
    game.Wait(1);
    EXPECT_EQ(Worn::GetEquippedItemRef(Slots::Hat), "hat_cap");
    // At least two here, since a screen still open may hold an avatar of its own. After the
    // restart the count is exact.
    EXPECT_GE(AvatarsWearing("hat_cap"), 2);
    // The player has 100 - 30 = 70 gems left, enough for another hat at 30, so it is owning the
    // hat that refuses this. Neither the gems nor the single hat may change.
    EXPECT_TRUE(CosmeticItemHelper::MakePurchase(*hat).IsEmpty());
    EXPECT_EQ(Count("hard_currency"), 70);
    EXPECT_EQ(Count("hat_cap"), 1);

    // The hat must still be worn after a restart, so the choice has to be saved and not only
    // shown.
    game.Restart();
    game.ReachLobby();
    EXPECT_EQ(AvatarsWearing("hat_cap"), 2);
    game.Tap("Style");
    game.Wait(0.5);
    game.TapAt({0.2f, 0.48f}); // "nothing" comes first
    game.Wait(0.2);
    EXPECT_EQ(AvatarsWearing("hat_cap"), 0);
}

TEST(Wardrobe, EveryItemHasItsCardAndIsNewUntilItsShelfWasSeen) {
    for (auto const* lazily : {"0", "1"}) {
        // The whole case runs with the setting off and on, because both ways must give the same
        // cards and the same marks.
        Driver game({.Settings = {{"ab_test.load_optimizations", lazily}}});
        EnterLobby(game);
        // Hidden cards are counted too, so the cards must exist before the wardrobe is opened.
        EXPECT_EQ(Scenes::FindObject("Lobby")->GetAllBelow<CosmeticMenuItem>(true).size(),
                  EquippableItemStore::Count() + 3);
        for (auto const* item : {"hat_crown", "frame_winter", "stamp_hearts"}) Give(item);
        EXPECT_EQ(Worn::GetNewItemCount(), 3);

        // The hats and the frames are looked at, the stamps are not. That takes the count of new
        // items from 3 to 1 and leaves the stamp as the one still new.
        game.Tap("Style");
        game.Tap("New");
        game.Tap("Frame");
        Photograph(game, "wardrobe");
        game.Tap("Lobby");
        game.Wait(1);
        EXPECT_EQ(Worn::GetEquippedItemRef(Slots::Hat), "hat_crown");
        EXPECT_EQ(Worn::GetNewItemCount(), 1);
        EXPECT_TRUE(Worn::IsItemNew("stamp_hearts"));
    }
}

TEST(Wardrobe, SeveralNewThingsLeadThereAndNoneIsPutOn) {
    Driver game;
    EnterLobby(game);
    auto rewards = Give("hat_crown");
    // Both gifts go into one payload, so that they are presented together in a single dialog.
    rewards.Append(Give("frame_winter"));
    int completions = 0;
    EventManager::Trigger(EventKeys::ShowPostRewardAnimations, {rewards, [&] { ++completions; }});
    game.WaitFor("CosmeticItemReceivedModal");
    Photograph(game, "wardrobe-several");
    game.Tap("ok");
    game.Tap("Plain");
    EXPECT_EQ(completions, 1);
    // Counts cannot be negative, so a sum of 0 means that neither item is worn.
    EXPECT_EQ(AvatarsWearing("hat_crown") + AvatarsWearing("frame_winter"), 0);
}

TEST(Wardrobe, AClaimedRewardRemembersWhetherItGaveTheHatOrItsAlternate) {
    namespace Sources = Model::CosmeticItemSources;
    Driver game({.Player = "first-day"});
    Model::ItemAmountWithData reward("hat_crown", 1);
    reward.AlternateRewardReference = "owned_cosmetic";
    // Nothing is remembered for this hat yet, so the reward itself is the answer and not its
    // alternate.
    EXPECT_EQ(Sources::GrantedItemFromSource(reward, "summer").ItemReference, "hat_crown");

    Sources::RememberSource(Give("hat_crown").GrantedItems, "spring");
    // The hat already has a source, and a later one must not replace it. So the reward claimed in
    // spring still stands for the hat, while the same reward from summer stands for something
    // else, even after a restart.
    Sources::SetSource("hat_crown", "summer");
    game.Restart();
    game.ReachLobby();
    EXPECT_EQ(Sources::GrantedItemFromSource(reward, "spring").ItemReference, "hat_crown");
    EXPECT_NE(Sources::GrantedItemFromSource(reward, "summer").ItemReference, "hat_crown");
}

// Its pictures come when the test says so.
struct SlowPictures : TestFacebook {
    // Keeps the callback instead of answering. The place in the list is the order of asking, and
    // Answer takes that index.
    void GraphGet(std::string const&, Parameters const&, OnResult done) override { Asked.push_back(std::move(done)); }
    void Answer(std::size_t request) {
        // Four bytes for each pixel, 64 * 64 * 4 = 16384 in all. The generator starts from its
        // default seed, so every answer carries the same noise.
        std::vector<std::uint8_t> pixels(64 * 64 * 4);
        std::ranges::generate(pixels, std::mt19937());
        // Access by at() throws if the request was never made, instead of calling a callback that
        // is not there.
        Asked.at(request)({.Picture = Texture::FromPixels(64, 64, pixels)});
    }
    std::vector<OnResult> Asked;
};

TEST(Avatar, APictureThatComesLateIsNotShownForTheNextPlayer) {
    Driver game({.Player = "first-day"});
    SlowPictures pictures;
    auto& object = Template::Get("avatar/Avatar")->Instantiate(Scenes::FindObject("Lobby"));
    auto& avatar = *object.Get<UserAvatarDisplay>();
    auto const showsPhoto = [&] { return object.FindBelow("face")->ActiveSelf(); };
    int arrivals = 0;
    // One avatar is handed from the first stranger to the second before any picture has come, as
    // happens when a row of a list is used again.
    for (auto const* stranger : {"1", "2"}) {
        avatar.InitializeForStranger(stranger, "", "");
        avatar.LoadAvatarForStranger([&](auto const& picture) { arrivals += picture != nullptr; });
        // A second load for the same stranger must share the request under way: four loads, but
        // two requests.
        avatar.LoadAvatarForStranger();
    }
    ASSERT_EQ(pictures.Asked.size(), 2);

    // This is the picture of the first stranger, while the avatar already stands for the second.
    // It must not be shown, yet its callback still gets it, which is why two arrivals are counted
    // at the end.
    pictures.Answer(0);
    EXPECT_FALSE(showsPhoto());
    pictures.Answer(1);
    EXPECT_TRUE(showsPhoto());
    EXPECT_EQ(arrivals, 2);
}

// Each test gets a new game that already stands in the lobby. Visit opens another player's profile
// with a server answer of the test's choice.
struct Profile : testing::Test {
    void SetUp() override { EnterLobby(game); }

    void Visit(std::string const& answer, double delay = 0) {
        // The answer has to be in place before the event opens the profile, which is what asks for
        // it.
        game.Interfere("inventory/public", {false, HttpResponse{.Status = 200, .Body = answer}, delay});
        EventManager::Trigger(EventKeys::ShowPlayerProfileView, {.UserName = "Marlena",
                                                                 .EntityId = "7",
                                                                 .Hat = "hat_top",
                                                                 .Frame = "frame_sunny",
                                                                 .Stamp = "stamp_stars",
                                                                 .Location = "Leagues"});
    }

    // The total of 2500000 is what the page shows as $2.5M. The tests look for that text to know
    // whose numbers are on the screen.
    static constexpr char const* richPlayer = R"({"items": [{"reference": "player_item:xp", "quantity": 900},
        {"reference": "player_stats:player_stats", "total_winnings": 2500000}]})";
    Driver game;
};

TEST_F(Profile, AnotherPlayersNumbersComeFromTheServerAndNeverReachOnesOwnPage) {
    Visit(richPlayer);
    game.WaitFor("$2.5M");
    Photograph(game, "profile-other");
    EXPECT_FALSE(game.See().Find("customize"));
    game.Back();

    // The answer is held back so that the page is closed and the player's own is open by the time
    // it arrives.
    Visit(richPlayer, 5);
    game.Tap("back");
    game.Tap("avatar/picture");
    // Long enough for the late answer to come and for a failure dialog to show up, if the closed
    // page still caused one.
    game.Wait(35);
    EXPECT_TRUE(game.See().Shows("Total winnings"));
    EXPECT_FALSE(game.See().Shows("$2.5M"));
    EXPECT_TRUE(game.See().Dialogs.empty());
    game.Tap("customize");
    game.WaitFor("Plain");
}

TEST_F(Profile, AnAnswerThatIsLateOrUnreadableIsAFailureThatLeadsHome) {
    // Not JSON, JSON without items, a quantity that is no number, and a good answer that takes 100
    // while the dialog is awaited for 35.
    for (auto const& [answer, delay] :
         std::vector<std::pair<std::string, double>>{{"<html>", 0},
                                                     {"{}", 0},
                                                     {R"({"items": [{"reference": "a:xp", "quantity": "much"}]})", 0},
                                                     {richPlayer, 100}}) {
        SCOPED_TRACE(answer);
        Visit(answer, delay);
        game.WaitFor("ConfirmationModal", 35);
        game.Tap("ok");
        // The next round opens a profile from the lobby again, so this one must have fully
        // returned there.
        game.WaitUntil([&] { return game.See().IsLobbyAtRest(); }, "home");
    }
}

}
