// The world that the shipped rows describe: prices, prizes and promises that a player relies on.
#include "ShippedGame.h"
#include "data/settings/SettingsStore.h"
#include "engine/assets/Packaged.h"
#include "events/collection/records/CollectionRewards.h"
#include "events/giftboxes/records/GiftBox.h"
#include "lobby/experts/records/Expert.h"
#include "lobby/goals/records/MetaGoal.h"
#include "lobby/stages/records/Stage.h"
#include "match/questions/records/FtueQuestions.h"
#include "rewards/records/AlternateReward.h"
#include "services/language/LocaleManager.h"
#include "services/language/PlayerLocaleInfo.h"
#include "shop/records/Purchase.h"
#include "shop/records/VIPProduct.h"

namespace {

class FirstWorldTest : public ShippedGame {};

TEST_F(FirstWorldTest, EachStageAsksAndPaysMoreThanTheOneBefore) {
    int level = 0;
    int cost = 0;
    for (auto const& stage : StageStore::CampaignStages()) {
        SCOPED_TRACE(stage->Reference);
        // exchange returns the value of the stage before and stores the new one, so each stage is
        // compared with its neighbour: levels 1, 3, 4 check 1 > 0, 3 > 1 and 4 > 3. This needs the
        // stages in campaign order.
        EXPECT_GT(stage->UnlockLevel, std::exchange(level, stage->UnlockLevel));
        EXPECT_GT(stage->BaseCost.Amount, std::exchange(cost, stage->BaseCost.Amount));
        // Starts again for each stage, because payouts must rise within a ladder, not from one
        // stage to the next.
        int payout = 0;
        for (auto const& tier : stage->RewardTiers) {
            EXPECT_GE(tier.SoftCurrency, stage->BaseCost.Amount);
            EXPECT_GT(tier.SoftCurrency, std::exchange(payout, tier.SoftCurrency));
        }
    }
    // After the loop this is the level of the last stage. It is still 0 if there were no stages,
    // so an empty store fails here too.
    EXPECT_GT(level, 1);
}

TEST_F(FirstWorldTest, EveryGiftBoxHasSomethingToDraw) {
    for (auto const& box : GiftBoxStore::All()) {
        SCOPED_TRACE(box->Reference);
        auto const rules =
            GiftBoxTypeConstraintsStore::All([&](auto const& rule) { return rule.Id == box->TypeConstraintId; });
        // The minimums of all rules must fit into the box together: rules with 1 and 2 promise 3
        // cards, so the box must hold at least 3.
        int promised = 0;
        for (auto const& rule : rules) promised += rule->Min;
        EXPECT_LE(promised, box->ItemCount);
        EXPECT_GT(promised, 0);
        for (auto const& card : GiftBoxItemStore::All([&](auto const& each) { return each.Id == box->ItemPoolId; }))
            EXPECT_TRUE(std::ranges::any_of(rules,
                                            [&](auto const& rule) {
                                                // A rule admits a card either by naming its very
                                                // item or by the item's type, and one such rule is
                                                // enough.
                                                return rule->ItemReference == card->Reward ||
                                                       rule->ItemType == ItemStore::TypeOf(card->Reward);
                                            }))
                << card->Reference << " can never be drawn";
    }
    // Without boxes the loop above would check nothing and pass.
    EXPECT_GT(GiftBoxStore::Count(), 0);
}

// A legend is trained with the stars of the other experts of its stage.
TEST_F(FirstWorldTest, EveryLegendCanReachItsLastLevel) {
    for (auto const& legend : ExpertStore::All([](auto const& expert) { return expert.Legendary; })) {
        // Keyed by expert and subject, because an expert can list the same subject several times.
        // Only the highest number counts: 2, 3 and 5 stars in one subject give 5, not 10.
        std::map<std::pair<std::string, std::string>, int> best;
        for (auto const& expert : ExpertStore::All()) {
            if (expert->Legendary || expert->UnlockStageReference != legend->UnlockStageReference) continue;
            for (auto const& stat : expert->StatInfo) {
                auto& stars = best[{expert->Reference, stat.SubjectString}];
                stars = std::max(stars, stat.Stars);
            }
        }
        int stars = 0;
        for (auto const& [subject, count] : best) stars += count;
        // Only the CardCost of the last step is compared. The costs of the earlier steps are not
        // added to it.
        EXPECT_GE(stars, ExpertLevelInfoStore::Get(legend->LevelInfoReference)->StatLevel.back().CardCost)
            << legend->Reference;
    }
}

// Nothing else checks the references that stand in settings.
// Guests belong to no stage. Each has a way for every tier of players: bars without a gap, whose points rise, and the
// first of which is full when the guest arrives. No box holds his cards.
TEST_F(FirstWorldTest, EveryGuestArrivesWithTheFirstFullBar) {
    // Counts ways, not different guests: a guest with three ways adds three, which is where 6 * 3
    // comes from.
    int guests = 0;
    for (auto const& way : CollectionEventRewardSegmentStore::All()) {
        auto const& tiers = way->CollectionRewardTiers;
        // The first tier that pays out an expert marks the way as a guest's. A tier may have no
        // reward, so that is tested before its item is looked at. Ways without such a tier are
        // left alone.
        auto const guest = std::ranges::find_if(tiers, [](auto const& tier) {
            return tier.Reward && ItemStore::TypeOf(tier.Reward->ItemReference) == Model::Item::Types::Expert;
        });
        if (guest == tiers.end()) continue;
        SCOPED_TRACE(way->Reference);
        ++guests;
        EXPECT_TRUE(ExpertStore::Get(guest->Reward->ItemReference)->IsLimitedTimeExpert());
        EXPECT_FALSE(
            GiftBoxItemStore::Find([&](auto const& card) { return card.Reward == guest->Reward->ItemReference; }));
        // The guest is in bar 0 and the next tier in bar 1, so he is the last prize of the first
        // bar.
        EXPECT_TRUE(guest->Bucket == 0 && std::next(guest)->Bucket == 1);
        EXPECT_EQ(tiers.front().Bucket, 0);
        for (std::size_t i = 1; i < tiers.size(); ++i) {
            // Points start over with each bar. Bars 0, 0, 1 with points 10, 30, 5 are fine, as 5
            // is compared with 0 and not with 30. A step from bar 0 to bar 2 would be a gap.
            bool const sameBar = tiers[i].Bucket == tiers[i - 1].Bucket;
            EXPECT_TRUE(sameBar || tiers[i].Bucket == tiers[i - 1].Bucket + 1);
            EXPECT_GT(tiers[i].BasePoints, sameBar ? tiers[i - 1].BasePoints : 0);
        }
    }
    EXPECT_EQ(guests, 6 * 3);
}

TEST_F(FirstWorldTest, SettingsNameWhatThereIs) {
    auto const named = [](std::string_view setting) { return SettingsStore::GetString(setting).value_or(""); };
    EXPECT_TRUE(MetaGoalPoolStore::Contains(named(Model::Settings::META_GOAL_POOL)));
    EXPECT_TRUE(ItemStore::Contains(named(Model::Settings::REWARDED_REPLACE_INTERSTITIALS_REWARD_ITEM_REFERENCE)));
    EXPECT_TRUE(
        VIPProductStore::Contains(named(Model::Settings::VIP_SIMPLE_VIP_FREE_TRIAL_PRODUCT_VIP_PRODUCT_REFERENCE)));
    EXPECT_TRUE(PurchaseStore::Contains(named(Model::Settings::VIP_SIMPLE_VIP_PAID_PRODUCT_PURCHASE_REFERENCE)));
    for (auto setting : {Model::Settings::GIFTBOX_PRECEDENCE_CAMPAIGN_MODE, Model::Settings::GIFTBOX_PRECEDENCE_SHOP}) {
        // These settings hold several references in one text, divided by '|', and each is looked
        // up by itself so that a failure names the wrong box.
        std::istringstream boxes(named(setting));
        for (std::string box; std::getline(boxes, box, '|');) EXPECT_TRUE(GiftBoxStore::Contains(box)) << box;
    }
    EXPECT_TRUE(AlternateRewardStore::Contains("default_alternate"));
}

TEST_F(FirstWorldTest, TheFirstQuestionsAreThereInEveryLanguage) {
    for (std::string const language : {"en", "de", "es", "hi", "ru"}) {
        // The order matters: the language is set first, then the store is loaded again, so that
        // its questions can be compared with the question file of the same language.
        LocaleManager::InitializeForTesting(language, std::make_shared<Services::Language::PlayerLocaleInfo>());
        FtueQuestionStore::Load(true);
        auto const questions = *Packaged::Read("questions/canned_content_" + language + ".json");
        auto const expectQuestion = [&](std::string const& reference) {
            // The quotes belong to the search. Without them a reference would also be found inside
            // a longer one that contains it.
            EXPECT_THAT(questions, testing::HasSubstr("\"" + reference + "\"")) << language;
        };
        EXPECT_GT(FtueQuestionStore::Count(), 0);
        for (auto const& question : FtueQuestionStore::All()) expectQuestion(question->QuestionReference);
        // The setting holds the English reference. Other languages add their code to it, such as
        // "_de" for German.
        expectQuestion(*SettingsStore::GetString(Model::Settings::QUESTION_PICKER_QUILLBY_QUESTION) +
                       (language == "en" ? "" : "_" + language));
    }
    // The loop leaves the last language set in a manager that outlives this test, so it is cleaned
    // up for whatever runs next.
    LocaleManager::Cleanup();
}

}
