// Experts are found, trained, asked, rested and rushed.
#include "core/flow/EventManager.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/SettingsStore.h"
#include "engine/objects/Scene.h"
#include "lobby/experts/DuplicateMaxedExpertHelper.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/arrival/LegendaryExpertNotification.h"
#include "lobby/experts/screens/picker/ExpertAnswerModal.h"
#include "lobby/experts/screens/picker/UseExpertModal.h"
#include "lobby/experts/screens/picker/UseExpertModalItem.h"
#include "lobby/experts/screens/tab/ExpertModal.h"
#include "lobby/experts/screens/tab/ExpertSection.h"
#include "lobby/stages/records/Stage.h"
#include "rewards/RewardPayloads.h"
#include "scenes/BaseModals.h"
#include "tests/lobby/LobbyPlayer.h"
#include "ui/ScreenKit.h"

#include <gmock/gmock.h>

using namespace LobbyPlayer;

namespace {

constexpr char const* Mirel = "expert_mirel_tavisk"; // common, rests an hour
constexpr char const* Osric = "expert_osric_vane";   // the first stage's legend

// Every test starts in the lobby of a new game, with one gem buying ten minutes of rest. The
// helpers look experts up by reference each time, so a test sees the present state and not an old
// copy.
struct Experts : testing::Test {
    void SetUp() override { EnterLobby(game); }

    static auto Owned(std::string const& reference) { return PlayerExpertStore::Get(reference); }
    static BaseModals& Modals() { return *Scenes::FindObject("Lobby")->GetBelow<BaseModals>(); }

    static void GiveRegularsOf(std::string const& stage, int but = 0) {
        // Legends are passed over before the counter is touched, so only regular experts use it
        // up. With but = 1 the first regular is left out and the other five are given.
        for (auto const& expert : PlayerExpertStore::GetExpertsForStage(stage))
            if (!expert->Legendary && but-- <= 0) Give(expert->Reference);
    }
    static void Open(std::string const& reference) {
        EventManager::Trigger(EventKeys::ShowExpertModal, ExpertStore::Get(reference));
    }

    Driver game{{.Settings = {{"expert_cooldown_minutes_per_hc", "10"}}}};
};

TEST_F(Experts, EveryStageHasSixAndALegendWhoCanAllReachTheirLastLevel) {
    for (auto const& stage : StageStore::All([](auto const& row) { return row.IsCampaignStage; })) {
        SCOPED_TRACE(stage->Reference);
        auto const experts = PlayerExpertStore::GetExpertsForStage(stage->Reference);
        ASSERT_EQ(experts.size(), 7);
        ASSERT_EQ(std::ranges::count_if(experts, &Model::Expert::Legendary), 1);
        int starsOfTheSix = 0;
        for (auto const& expert : experts) {
            EXPECT_EQ(expert->Legendary, expert->Rarity() == Model::Item::Rarities::Legendary) << expert->Reference;
            // Starts at 2 because each level is compared with the one below it. A level that added
            // no stars would fail here.
            for (int level = 2; level <= expert->MaxLevel(); ++level)
                EXPECT_GT(expert->GetTotalStars(level), expert->GetTotalStars(level - 1)) << expert->Reference;
            if (!expert->Legendary) starsOfTheSix += expert->GetTotalStars(expert->MaxLevel());
        }
        auto const legend = *std::ranges::find_if(experts, &Model::Expert::Legendary);
        // The legend's card cost is counted in stars of the other six. If their stars at the last
        // level did not cover it, the legend could never be finished.
        EXPECT_GE(starsOfTheSix, legend->LevelInfo()->StatLevel.back().CardCost);
    }
}

TEST_F(Experts, TheFirstCardBecomesTheExpertAndTheOthersPayForLevels) {
    EXPECT_FALSE(Owned(Mirel));
    // The first of the three cards turns into the expert, which leaves two to pay for level 2.
    Give(Mirel, 3);
    ASSERT_TRUE(Owned(Mirel));
    EXPECT_EQ(Count(Mirel), 2);
    EXPECT_EQ(Quizora::User->UpgradeableExperts, 1);

    SpendAll("soft_currency");
    // An upgrade that fails for want of coins must leave the cards alone too.
    EXPECT_FALSE(Owned(Mirel)->Upgrade(*Quizora::User, "test"));
    EXPECT_EQ(Count(Mirel), 2);

    Give("soft_currency", 70);
    game.Tap("Experts");
    // This one opens the expert from the tab. The button in lower case, in the dialog, does the
    // upgrade.
    game.Tap("Upgrade");
    Photograph(game, "expert");
    game.Tap("upgrade");
    game.TapAt({0.5f, 0.5f}); // too early to close it
    game.WaitFor("Tap to continue");
    Photograph(game, "expert-upgraded");
    game.Back();
    game.Tap("Lobby");

    game.Restart();
    game.ReachLobby();
    EXPECT_EQ(Owned(Mirel)->Level, 2);
    EXPECT_EQ(Count(Mirel), 0);
    // At level 2 with no cards left, the next upgrade is refused.
    EXPECT_FALSE(Owned(Mirel)->Upgrade(*Quizora::User, "test"));
}

TEST_F(Experts, AFullSetBringsItsLegendOnceWhoRisesByTheOthersStars) {
    // All regulars but the first, who has to be Mirel: her card below completes the set. If the
    // order of the stage changed, the legend would not arrive and the assertion after it would
    // stop the test.
    GiveRegularsOf("stage_01", 1);
    EXPECT_FALSE(Owned(Osric));
    auto const rewards = Give(Mirel);
    ASSERT_TRUE(Owned(Osric));

    int completions = 0;
    ShowPostRewardAnimationsData const after{rewards, [&] { ++completions; }};
    EventManager::Trigger(EventKeys::ShowPostRewardAnimations, after);
    game.WaitFor("Tap to continue");
    Photograph(game, "expert-legendary");
    // The first showing waits for the player's tap before it reports that it is done.
    EXPECT_EQ(completions, 0);
    game.Tap("anywhere");
    // The same rewards again: the legend has been announced, so this completes at once, without a
    // frame in between.
    EventManager::Trigger(EventKeys::ShowPostRewardAnimations, after);
    EXPECT_EQ(completions, 2);

    Give("soft_currency", 1'000'000);
    // The set is complete again with each of these cards, but no second card of the legend may
    // come of it.
    Give(Mirel, 500);
    EXPECT_EQ(Count(Osric), 0);
    // There are coins enough, so what holds the legend back is the stars of the others.
    EXPECT_FALSE(Owned(Osric)->CanUpgrade(*Quizora::User));
    // Ends when an upgrade is refused. The check below makes sure that the last level was the
    // reason, not a lack of cards or coins.
    while (Owned(Mirel)->Upgrade(*Quizora::User, "test")) {
    }
    EXPECT_TRUE(Owned(Mirel)->IsMaxLevel());
    Open(Mirel);
    game.WaitFor(std::to_string(Count(Mirel)));
    Photograph(game, "expert-maxed");
    int const stars = Owned(Osric)->GetLegendaryStars();
    EXPECT_TRUE(Owned(Osric)->Upgrade(*Quizora::User, "test"));
    // Stars are a threshold and not a price: a legend's upgrade does not use them up.
    EXPECT_EQ(Owned(Osric)->GetLegendaryStars(), stars);

    auto const instead = DuplicateMaxedExpertHelper::GetReplacementItem({Mirel, 4});
    // A card for an expert at the last level is of no use, so a lifeline takes its place, four for
    // four.
    EXPECT_THAT(DuplicateMaxedExpertHelper::VALID_REPLACEMENT_LIFELINES, testing::Contains(instead.ItemReference));
    EXPECT_EQ(instead.Amount, 4);
}

TEST_F(Experts, TheBannerCountsNewcomersAndIgnoresDuplicates) {
    auto& banner = *Template::Get("experts/LegendaryExpertNotification")
                        ->Instantiate(&Modals().Owner())
                        .Get<View::LegendaryExpertNotification>();
    Give("expert_tobin_marsh");
    // Tobin and Mirel are now owned, but only Mirel is in the rewards passed on. So the banner
    // starts from 1/6 and counts up to 2/6, and her second card adds nothing.
    Give(Mirel, 2);
    int completions = 0;
    banner.PlayAnimation(ExpertStore::Get(Osric), {{Mirel, 2}}, [&] { ++completions; });
    game.WaitFor("1/6");
    game.WaitFor("2/6");
    game.Picture("build/journeys/expert-banner.png");
    game.WaitUntil([&] { return completions == 1; }, "the banner's end");

    Give(Mirel, 2);
    banner.PlayAnimation(ExpertStore::Get(Osric), {{Mirel, 2}}, [&] { ++completions; });
    // Both cards are duplicates this time, so there is nothing to count and the callback runs
    // before the next frame.
    EXPECT_EQ(completions, 2);
}

TEST_F(Experts, ARestEndsByTimeByAdsOrForGems) {
    Give(Mirel);
    Owned(Mirel)->Use();
    game.MoveClock(35min);
    // Of 60 minutes 25 are left, and each ten begun cost a gem, which makes 3. The ad takes off 15
    // more, and the last 10 cost 1.
    EXPECT_EQ(Owned(Mirel)->CompleteCost(), 3);
    Owned(Mirel)->SpeedUpFromAd(15min);
    EXPECT_EQ(Owned(Mirel)->CompleteCost(), 1);

    Open(Mirel);
    game.WaitFor("Back in");
    Photograph(game, "expert-resting");
    game.MoveClock(10min);
    game.WaitUntil([&] { return !game.See().Shows("Back in"); }, "the end of the rest");
    game.Back();

    auto const gems = Count("hard_currency");
    Owned(Mirel)->Use();
    Open(Mirel);
    game.MoveClock(25min);
    // Gives the open dialog time to work out its price again: 35 minutes left make 4 gems.
    game.Wait(2);
    EXPECT_THAT(game.See().Find("rush")->Label, testing::HasSubstr("4")) << "the price follows the time";
    game.Tap("rush");
    EXPECT_TRUE(Owned(Mirel)->CanUse());
    EXPECT_EQ(Count("hard_currency"), gems - 4);

    Owned(Mirel)->Use();
    SpendAll("hard_currency");
    EXPECT_FALSE(Owned(Mirel)->QuickComplete(*Quizora::User));
    // A rush that cannot be paid must not end the rest.
    EXPECT_FALSE(Owned(Mirel)->CanUse());

    // After 90 minutes the hour of rest is over but the mission is not. That keeps the expert from
    // normal use, though not from a power-up.
    Owned(Mirel)->SetMissionReturnTimeWithDuration(120);
    game.MoveClock(90min);
    EXPECT_TRUE(Owned(Mirel)->CanUseForPowerUp());
    EXPECT_FALSE(Owned(Mirel)->CanUse());

    Owned(Mirel)->Use();
    // Set back by more than a year, the clock puts the end of the rest far beyond any hour. Such a
    // rest counts as over, or the expert would be locked for that year.
    game.MoveClock(-366 * 24h);
    EXPECT_TRUE(Owned(Mirel)->CanUse()) << "the clock had run ahead";
}

TEST_F(Experts, ThePickerListsTheReadyThenTheCertainThenTheWise) {
    // Two full sets of six bring their two legends with them. With the professor that makes the 15
    // rows expected below.
    for (auto const* stage : {"stage_01", "stage_02"}) GiveRegularsOf(stage);
    Give("expert_professor_quillby");
    // He knows the answer but is resting, so he must come last: being ready counts before being
    // right.
    Owned("expert_professor_quillby")->Use();
    Model::QuestionTierInfo const rung;
    Game::ActiveQuestion question;
    question.Question.Reference = "quillby"; // Mirel and the professor surely know it
    question.Question.SubjectString = "History";
    question.TierInfo = &rung;

    UseExpertModal::Data const data(PlayerExpertStore::All(), question, 15, "stage_01");
    EXPECT_EQ(data.Experts[0].PlayerExpert->Reference, Mirel);
    EXPECT_EQ(data.Experts[1].PlayerExpert->Reference, Osric);
    EXPECT_EQ(data.Experts.back().PlayerExpert->Reference, "expert_professor_quillby");

    auto& picker = *Modals().Show<UseExpertModal>(data);
    auto const rows = [&] { return picker.Owner().GetAllBelow<View::UseExpertModalItem>().size(); };
    // Only five rows are there at first and the rest follow over later frames. Hiding the picker
    // meanwhile must neither lose rows nor add them twice.
    EXPECT_EQ(rows(), 5);
    picker.Hide();
    game.Wait(1);
    picker.UnHide();
    Photograph(game, "expert-picker");
    EXPECT_EQ(rows(), 15);
    game.Tap("Always right");
    game.WaitUntil([&] { return game.See().Dialogs.empty(); }, "the picker to close");
}

TEST_F(Experts, TheLimitedTimeSectionComesWithItsFirstCardAndHoldsAllItsRows) {
    game.Tap("Experts");
    // Hidden sections are included, since this one stays inactive until the player owns a card
    // from it.
    auto& section = *Scenes::FindObject("Lobby")->GetAllBelow<View::ExpertSection>(true).back();
    EXPECT_FALSE(section.Owner().ActiveSelf());

    for (auto const& expert : PlayerExpertStore::GetExpertsForStage("stage_03")) section.AddNewExpert(expert);
    GiveRegularsOf("stage_03");
    // The layout needs some frames before the rectangles compared below are right.
    game.Wait(0.2);
    ASSERT_TRUE(section.Owner().ActiveSelf());
    for (auto const* card : section.Owner().GetAllBelow<ExpertMenuItem>())
        EXPECT_TRUE(PixelsOf(section.Owner()).Contains(PixelsOf(card->Owner()).Center()));
}

TEST_F(Experts, WrongLettersNeverHaveTheColourOfARightOne) {
    using enum Game::PowerUps::ExpertResponseType;
    Give(Mirel);
    auto const colourOfFirst = [&](ExpertAnswerModal::Data const& answer) {
        // Finds the first letter shown in the dialog and takes the tint of the image it stands on.
        return Modals().Show<ExpertAnswerModal>(answer)->Owner().FindBelow("first")->Parent()->Get<Image>()->Tint();
    };
    Color const right = colourOfFirst({Owned(Mirel), {2}, CORRECT});
    // Closes the first answer, so that the next one is shown by itself.
    game.Tap("ok");
    EXPECT_NE(colourOfFirst({Owned(Mirel), {0, 3}, REMOVE2}), right);
    Photograph(game, "expert-answer");
}

}
