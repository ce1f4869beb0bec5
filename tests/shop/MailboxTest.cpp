// The mailbox on the home panel.
#include "tests/shop/ShopJourney.h"

using MailboxTest = ShopJourney;

TEST_F(MailboxTest, TheMailboxPaysEachMessageOnce) {
    Start();
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewAdminGrantItem("hard_currency", 25, ""));
    game->Tap("mailbox/button");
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
    game->PlayOnUntil([before = Ref(Scenes::Running().Top())](Sight const&) { return !before; }, "the reload");
    game->Restart();
    game->ReachLobby();
    EXPECT_EQ(Gems(), 25);
    EXPECT_EQ(MailboxMessageStore::AllValid().size(), 2u);
}
