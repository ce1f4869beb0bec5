// Messages that offer the membership: when they come, and the bonus that they promise.
#include "core/flow/EventListeningBehaviour.h"
#include "core/flow/keys/ShopKeys.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/vip/PlayerVIPTargetedMessagingTracker.h"
#include "shop/vip/VIPHelper.h"
#include "shop/vip/VIPTargetedMessagingHelper.h"
#include "shop/vip/VipUpsellModalData.h"
#include "tests/match/MatchFixture.h"

namespace {

namespace Messages = VIPTargetedMessagingHelper;
using Types = Model::VIPBenefit::Types;

// The listeners stand in for the dialogs: they note what would be shown and cancel it at once. So
// a request is over when its call returns, and the tests can check `heard` and `done` without
// waiting.
class VipMessageTest : public MatchFixture {
protected:
    VipMessageTest() {
        ReachLevel(8);
        listener->Listen(EventKeys::ShowVipTargetedMessageModal, [this](auto const& data) {
            heard = data.TargetedBenefit->Reference;
            bonus = data.OptionalRetroactiveBonus;
            SafeInvoke(data.OnShown);
            SafeInvoke(data.OnCancel);
        });
        listener->Listen(EventKeys::ShowVipUpsellModal, [this](auto const& data) {
            heard = "upsell";
            SafeInvoke(data->OnCancel);
        });
    }
    // The handlers write to `heard` and `bonus`, which are destroyed before `listener` because
    // they are declared after it. So the listening has to end here, ahead of the members.
    ~VipMessageTest() override { listener.Destroy(); }

    // The rungs with boxes, once the opponent is out.
    std::vector<int> Boxes() const {
        std::vector<int> rungs;
        for (auto const& rung : match->Logic().TierInfos())
            if (rung.HasGiftBox()) rungs.push_back(rung.TierIdx);
        return rungs;
    }
    // Climbs so far above the silver box, and ends the match. What the results then offer.
    std::string OfferAfter(int aboveSilver, char lastMove) {
        Begin(1);
        Play("rr");
        // The second box is the silver one. The boxes are read only now, after the two moves that
        // put the opponent out.
        int const silver = Boxes().at(1);
        // With silver at rung 4, `aboveSilver` 1 gives four more "r" before the last move, and -1
        // gives two. The sum must not fall below zero, or the cast makes a huge length of it.
        Play(std::string(static_cast<std::size_t>(silver + aboveSilver - 1), 'r') + lastMove);
        match->TransitionToResults();
        // Forgets what was heard during the match, so that only the results' offer counts. `bonus`
        // isn't cleared and keeps the last message's value.
        heard.clear();
        bool done = false;
        for (auto const& action : match->Results()->GetAdditionalActionsSortedByPriority())
            if (action->Priority() == 2) action->Play([&] { done = true; });
        // The action may report its end only if a message was really heard, and must do so then.
        EXPECT_EQ(done, !heard.empty());
        return heard;
    }
    // `done` has to be called even when no message comes, or whoever waits for it would never go
    // on.
    std::string Show(Types type) {
        heard.clear();
        bool done = false;
        Messages::ShowTargetedMessageModalForBenefitType(type, [&] { done = true; });
        EXPECT_TRUE(done);
        return heard;
    }

    HiddenListener listener{"VipMessageTest"};
    std::string heard;
    std::shared_ptr<VipRetroactiveBonus const> bonus;
};

}

TEST_F(VipMessageTest, WhoeverLosesTheSilverBoxHearsThatMembersKeepIt) {
    VIPHelper::OnUpsellPromptShown(); // the first offer has been made
    // Long enough that no earlier offer holds the message back, so the silences below have their
    // own reasons.
    game.Pass(1000h);
    EXPECT_EQ(OfferAfter(1, 'a'), "") << "the player left with it";
    EXPECT_EQ(OfferAfter(-1, 'w'), "") << "it was never reached";
    Set("ab_test.milestone_silver_box", "1");
    EXPECT_EQ(OfferAfter(1, 'w'), "") << "it was safe";
    Set("ab_test.milestone_silver_box", "0");

    EXPECT_EQ(OfferAfter(1, 'w'), "milestone");
    ASSERT_TRUE(bonus);
    EXPECT_GT(bonus->Amount.Amount(), 0);
    EXPECT_EQ(OfferAfter(1, 'w'), "") << "right after another";
    game.Pass(1000h);
    // Time alone isn't enough: a number of matches must have been played, too. The ten recorded
    // below make up for them.
    EXPECT_EQ(OfferAfter(1, 'w'), "") << "after too few matches";
    for (int played = 0; played < 10; ++played) Messages::RecordGamePlayed();
    EXPECT_EQ(OfferAfter(1, 'w'), "milestone");
}

TEST_F(VipMessageTest, AMessageComesOnlyWhileTheMembershipIsOnSale) {
    Set("ab_test.vip_targeted_modals", "0");
    EXPECT_EQ(Show(Types::RemoveAds), "");
    Set("ab_test.vip_targeted_modals", "1");
    EXPECT_EQ(Show(Types::FasterFreeBox), "") << "it has no message";
    EXPECT_EQ(Show(Types::RemoveAds), "no_ads");
    // The same request right after the first stays silent, since messages keep a distance in time.
    EXPECT_EQ(Show(Types::RemoveAds), "");
    // With that distance over, the silence below can only come from the membership.
    game.Pass(1000h);
    VIPHelper::RedeemVipProduct(*VIPPurchaseData::ForPaidProduct(VIPHelper::GetSimpleVIPPurchase()).VipProduct);
    EXPECT_EQ(Show(Types::RemoveAds), "") << "to a member";
}

TEST_F(VipMessageTest, TheBonusComesWithTheMembershipAndOnlyFromItsMessage) {
    auto const coins = Owned("soft_currency");
    auto const sold = VIPHelper::GetSimpleVIPPurchase();
    auto const promised = std::make_shared<VipRetroactiveBonus const>(VipRetroactiveBonus{{"soft_currency", 320}});
    Com::Tarv::Iap::Purchase payment{.PurchaseId = "first", .ProductId = sold->Reference};
    VIPHelper::BeginVipIapPurchaseFlow(sold, "test", promised);
    // The promise must outlast a restart, as the payment may arrive in a later run of the game.
    game.Restart(); // before the payment comes
    ASSERT_TRUE(PurchaseGrants::Fulfill(payment, {.Purchase = sold}));
    game.Restart();
    EXPECT_TRUE(VIPHelper::CheckIfVipIsActiveAndUpdateExpiryTracking());
    EXPECT_EQ(Owned("soft_currency"), coins + 320);

    // A new id, so that this isn't taken for the first payment again. The promise was used up by
    // that one, so the coins stay the same.
    payment.PurchaseId = "second";
    ASSERT_TRUE(PurchaseGrants::Fulfill(payment, {.Purchase = sold}));
    EXPECT_EQ(Owned("soft_currency"), coins + 320);
}
