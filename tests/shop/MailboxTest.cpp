// The mailbox on the home panel.
#include "data/local/PlayerDataHelper.h"
#include "engine/graphics/Texture.h"
#include "tests/shop/ShopJourney.h"
#include "tools/workshop/TestPlatforms.h"
#include "ui/ScreenKit.h"

using MailboxTest = ShopJourney;

// Puts messages into the player's mailbox and opens them through the lobby's buttons, then checks
// what was paid and what is left. A message must pay once and stay gone after a restart, while
// unopened ones remain. A friend's reward must get its sender's name and picture from Facebook and
// keep the name in the stored message.
TEST_F(MailboxTest, TheMailboxPaysEachMessageOnce) {
    Start();
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewAdminGrantItem("hard_currency", 25, ""));
    game->Tap("mailbox/button");
    // Opening the mailbox is enough to mark the message as seen; it need not be claimed.
    EXPECT_EQ(MailboxMessageStore::UnseenCount(), 0);
    game->Tap("GiftEntry/letter/open");
    game->Tap("content/claim");
    AwaitNoDialog();
    EXPECT_EQ(Gems(), 25);
    EXPECT_FALSE(game->See().Find("GiftEntry/letter/open"));

    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewAdminGrantItem("xp", 5, ""));
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewFacebookInviteReward("Anna", ""));
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewFacebookSignInReward());
    Look("mailbox");
    game->Tap("GiftEntry/letter/open");
    // Holds a reference to the present top scene that turns false when the scene goes away, which
    // is how the reload is noticed.
    game->PlayOnUntil([before = Ref(Scenes::Running().Top())](Sight const&) { return !before; }, "the reload");
    game->Restart();
    game->ReachLobby();
    EXPECT_EQ(Gems(), 25);
    // Four messages were added and two opened, so two are left.
    EXPECT_EQ(MailboxMessageStore::AllValid().size(), 2u);
}

TEST_F(MailboxTest, AFriendsRewardShowsHerNameAndPicture) {
    constexpr int side = 128;
    std::vector<std::uint8_t> pixels(4 * side * side);
    // Four bytes make a pixel and the fourth is its opacity, so the picture is opaque with a
    // varied pattern.
    for (std::size_t i = 0; i < pixels.size(); ++i)
        pixels[i] = static_cast<std::uint8_t>(i % 4 == 3 ? 255 : i * i / 997);
    TestFacebook facebook;
    facebook.Picture = Texture::FromPixels(side, side, pixels);
    Start();
    facebook.LogInWithReadPermissions({}, [](auto const&) {});
    // The name is left empty and only the id given, so the name shown has to come from Facebook.
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewFacebookInviteReward("", "1906"));
    game->Tap("mailbox/button");
    game->WaitFor("Ada");
    Look("mailbox-friend");
    auto const showsHer = [&](Image const* image) {
        return image->ShownSprite() && image->ShownSprite()->texture == facebook.Picture;
    };
    EXPECT_EQ(std::ranges::count_if(Scenes::Running().Top().GetAllBelow<Image>(), showsHer), 1);
    PlayerDataHelper::FullReload();
    // The name was written into the message, so it survives the reload.
    EXPECT_EQ(MailboxMessageStore::AllValid().at(0)->SourceName, "Ada");
}
