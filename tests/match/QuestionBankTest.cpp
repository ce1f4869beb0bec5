/*
 * Checks how questions get into the bank, how they are picked for a ladder and how new packs
 * arrive from a server. The tests build small packs with PackOf, store them through QuestionStore
 * and read them back by reference; many first take the existing questions out of the global pool,
 * so that only their own can be picked. The store is shared state, and the order of storing,
 * marking as seen and picking decides the outcome. The service tests run the same store against a
 * local server and drive the network by hand until the check reports its end.
 */
#include "MatchFixture.h"
#include "backend/Loopback.h"
#include "backend/questions/QuestionService.h"
#include "core/web/WebController.h"
#include "engine/assets/Packaged.h"
#include "engine/services/Device.h"
#include "engine/services/Http.h"
#include "engine/services/MainThread.h"
#include "match/questions/FtueChooseCategoriesQuestionPicker.h"
#include "match/questions/PickACategoryFeatureLogic.h"
#include "match/questions/PlayerChooseQuestionCategories.h"
#include "match/questions/QuestionStore.h"
#include "match/questions/records/FtueQuestions.h"
#include "services/login/tokens/TokenHelper.h"

using namespace testing;
using Subject = Model::Question::SubjectType;
namespace Database = Com::Tarv::Sqlite::Database;

namespace {

// Names the questions by reference and number, so PackOf("q", 2, 7) holds q0 and q1, both of level
// 7. The pack has one category even with 0 questions, which is why callers may use Categories[0]
// at once.
Factory::Pack PackOf(std::string const& reference, int questions, int level) {
    Factory::Pack pack{.Reference = reference, .Locale = "en", .ActiveVersion = 1, .Global = true, .Categories = {{}}};
    for (int number = 0; number < questions; ++number)
        pack.Categories[0].Questions.push_back({.Reference = reference + std::to_string(number),
                                                .Text = "Why?",
                                                .Subject = "Science",
                                                .Grade = std::to_string(level),
                                                .Order = level,
                                                .Answers = {{"Because", true}, {"Why not", false}}});
    return pack;
}

// Keeps the order of the questions, so a test can check the sequence of a pick as well as its
// content.
std::vector<std::string> ReferencesOf(std::vector<Model::Question> const& questions) {
    std::vector<std::string> references;
    for (auto const& question : questions) references.push_back(question.Reference);
    return references;
}

class QuestionBankTest : public MatchFixture {};

TEST_F(QuestionBankTest, APackStoredAgainMendsItsQuestionsKeepsWhatWasSeenAndDropsTheBroken) {
    auto pack = PackOf("new", 3, 4);
    QuestionStore::StorePack(pack);
    // A copy taken from the store, since MarkSeen needs a variable to work on and not a temporary.
    auto seen = QuestionStore::GetQuestion("new0").value();
    QuestionStore::MarkSeen(seen);

    auto& questions = pack.Categories[0].Questions;
    questions[0].Text = "How?";
    questions.push_back(questions[1]);
    // The copy gets a reference of its own; otherwise it would be a second questions[1], and its
    // absence would prove nothing about the missing text.
    questions.back().Reference = "textless";
    questions.back().Text = "";
    // The version has not changed, yet the new text gets in: StorePack writes what it is given,
    // and the comparison of versions happens elsewhere, as in LoadInitialQuestions.
    QuestionStore::StorePack(pack);

    EXPECT_EQ(QuestionStore::GetQuestion("new0")->Text, "How?");
    EXPECT_TRUE(QuestionStore::GetQuestion("new0")->Seen);
    EXPECT_FALSE(QuestionStore::GetQuestion("textless"));
}

TEST_F(QuestionBankTest, ANewBuildBringsItsCorrectionsAndTakesQuestionsOut) {
    auto pack = PackOf("en_pack_7", 0, 4);
    // Borrows a finished question from PackOf and renames it, because these tests need references
    // with the pack number inside.
    auto const add = [&](std::string const& reference) {
        pack.Categories[0].Questions.push_back(PackOf("", 1, 4).Categories[0].Questions[0]);
        pack.Categories[0].Questions.back().Reference = reference;
    };
    for (auto const* reference : {"en_07001", "en_07002", "en_08001"}) add(reference);
    QuestionStore::StorePack(pack);
    auto seen = QuestionStore::GetQuestion("en_07001").value();
    QuestionStore::MarkSeen(seen);

    pack.Categories[0].Questions.clear();
    add("en_07001");
    QuestionStore::StorePack(pack);
    EXPECT_TRUE(QuestionStore::GetQuestion("en_07001")->Seen);
    EXPECT_FALSE(QuestionStore::GetQuestion("en_07001")->Inactive);
    // A question that its pack no longer brings stays in the store and is only marked inactive.
    // The one with 08 in its reference came in with the same pack but counts as another's, so its
    // absence here does not touch it.
    EXPECT_TRUE(QuestionStore::GetQuestion("en_07002")->Inactive);
    EXPECT_FALSE(QuestionStore::GetQuestion("en_08001")->Inactive) << "of another pack";

    Factory::Pack room = PackOf("room", 2, 4);
    room.Global = false;
    QuestionStore::StorePack(room);
    room.Categories[0].Questions.pop_back();
    QuestionStore::StorePack(room);
    // Packs outside the global pool follow the same rule: room1 was the last question, the one
    // taken out above.
    EXPECT_TRUE(QuestionStore::GetQuestion("room1")->Inactive);

    // The build that this device had before: another text, and version 1.
    Database::NonQuery("UPDATE questions SET clue = 'Which mistake?' WHERE reference = 'en_00001';");
    auto const text = [] { return QuestionStore::GetQuestion("en_00001")->Text; };
    QuestionStore::LoadInitialQuestions("en", true);
    EXPECT_EQ(text(), "Which mistake?") << "the same version";
    // Puts the stored version below the shipped one. Only this makes the next load write the
    // questions again and undo the changed text.
    Database::NonQuery("UPDATE question_packs SET active_version = 1;");
    QuestionStore::LoadInitialQuestions("en", true);
    EXPECT_NE(text(), "Which mistake?");
}

TEST_F(QuestionBankTest, APickTakesUnseenQuestionsFirstAndNoneThatDoesNotFit) {
    QuestionStore::ForceAllQuestionsAsNonGlobal();
    auto pack = PackOf("q", 4, 7);
    pack.Categories[0].Questions[3].Inactive = true;
    auto german = PackOf("de", 2, 7), themed = PackOf("themed", 2, 7);
    german.Locale = "de";
    themed.Global = false;
    // Just one pack fits the first pick below: the others fail by language, by not being global or
    // by level. Within it q3 is inactive and q2 filtered out, which leaves q1, unseen and
    // therefore first, and then q0. Asking for 9 returns these two and is no error.
    for (auto const& each : {pack, german, themed, PackOf("easy", 2, 1)}) QuestionStore::StorePack(each);
    auto seen = QuestionStore::GetQuestion("q0").value();
    QuestionStore::MarkSeen(seen);

    EXPECT_THAT(ReferencesOf(QuestionStore::Pick({.Difficulty = 7, .Quantity = 9, .FilteredOutQuestions = {"q2"}})),
                ElementsAre("q1", "q0"));
    // Naming a pack reaches its questions even though they are not global.
    EXPECT_THAT(QuestionStore::Pick({.Quantity = 9, .PackReference = "themed"}), SizeIs(2));
    EXPECT_THAT(QuestionStore::Pick({.Quantity = 9, .CategoriesFilter = {Subject::History}}), IsEmpty());
}

TEST_F(QuestionBankTest, OnceAllWereSeenTheHalfThatWasShownLongestAgoComesAgain) {
    QuestionStore::ForceAllQuestionsAsNonGlobal();
    QuestionStore::StorePack(PackOf("q", 6, 7));
    QuestionStore::ForceAllGlobalSeen();
    // Marks them again one after the other, so this order tells which were shown longest ago: q4,
    // q0 and q2 are the older half.
    for (auto const* reference : {"q4", "q0", "q2", "q5", "q1", "q3"}) {
        auto question = QuestionStore::GetQuestion(reference).value();
        QuestionStore::MarkSeen(question);
    }
    auto const pick = [](int quantity) {
        return ReferencesOf(QuestionStore::Pick({.Difficulty = 7, .Quantity = quantity}));
    };
    std::set<std::string> first;
    // One draw shows one question, so many are collected. If the draws are even, 60 of them
    // practically cannot miss one of the three, and a question from the newer half would show up
    // as an extra element.
    for (int draw = 0; draw < 60; ++draw) first.insert(pick(1).at(0));
    EXPECT_THAT(first, UnorderedElementsAre("q4", "q0", "q2"));
    // A request for more than the older half brings the other questions as well, while OnlyUnseen
    // below never falls back to seen ones.
    EXPECT_THAT(pick(9), UnorderedElementsAre("q4", "q0", "q2", "q5", "q1", "q3"));
    EXPECT_THAT(QuestionStore::Pick({.Difficulty = 7, .Quantity = 9, .OnlyUnseen = true}), IsEmpty());
}

TEST_F(QuestionBankTest, ABankWithJustEnoughQuestionsFillsTheLadderWithoutAskingOneTwice) {
    QuestionStore::ForceAllQuestionsAsNonGlobal();
    // There are as many questions as rungs and all have level 3, so rungs of other levels must
    // take them too, and no question may be used up twice on the way.
    QuestionStore::StorePack(PackOf("q", 15, 3));
    auto const picked = ReferencesOf(QuestionPicker(15, false, true).Pick());
    EXPECT_THAT(std::set(picked.begin(), picked.end()), SizeIs(15));
}

TEST_F(QuestionBankTest, TheQuestionOfTheSecondLessonChangesPlacesWhenItWasPickedAnyway) {
    QuestionStore::ForceAllQuestionsAsNonGlobal();
    // One question for each level, named "1-0" to "15-0", so a reference tells on which rung it
    // would normally stand.
    for (int level = 1; level <= 15; ++level) QuestionStore::StorePack(PackOf(std::to_string(level) + "-", 1, level));
    PlayerStats::GetUserInstance()->SetGameCount(1);
    Set(std::string(Model::Settings::TUTORIAL_VERSION), "4");
    // Counts rungs from 1, so the question belongs at index 2. The ladder already has "9-0" at
    // index 8; placing it without an exchange would ask it twice and lose "3-0".
    Set("ftue_v4.game_2.quillby_question_number", "3");
    Set("question_picker.quillby_question", "9-0");
    auto const picked = ReferencesOf(QuestionPicker(15, false, false).Pick());
    EXPECT_EQ(picked.at(2), "9-0");
    EXPECT_EQ(picked.at(8), "3-0");
}

TEST_F(QuestionBankTest, ALadderOfOneRungOrATargetOfNothingDividesByNoZero) {
    // With one rung there is no step between lowest and highest, so a division by the number of
    // rungs minus one would be a division by zero.
    EXPECT_THAT(QuestionPicker(1, false, false).Pick(), SizeIs(1));
    Set("scale_difficulty.target_correct_questions", "0");
    EXPECT_THAT(QuestionPicker(15, false, false).Pick(), SizeIs(15));
}

TEST_F(QuestionBankTest, LaddersRiseAndAChosenSubjectCoversTheLowestRungs) {
    auto const ladder = QuestionPicker(15, false, false, CategorySelection{Subject::ArtsAndLiterature, 3}).Pick();
    ASSERT_THAT(ladder, SizeIs(15));
    for (int rung = 0; rung < 15; ++rung) {
        // The chosen subject must not disturb the climb: rungs 0 to 2 still have levels 1 to 3,
        // though their questions come from a single subject.
        EXPECT_EQ(ladder[rung].Difficulty, rung + 1);
        if (rung >= 3) continue;
        EXPECT_EQ(ladder[rung].Subject(), Subject::ArtsAndLiterature);
    }
}

TEST_F(QuestionBankTest, TheLevelsOfALadderFollowThePlayersSkill) {
    Set("ab_test.question_difficulty_curve", "0");
    Set("question_difficulty.max_remove", "-6");
    Set("question_difficulty.min_remove", "5");
    // Recorded before the average is read, because the targets below are multiples of that
    // average.
    PlayerStats::GetUserInstance()->RecordFinalTierAndCorrectQuestions(0, 15, 10);
    float const average = PlayerStats::GetUserInstance()->AverageCorrectQuestions();
    // Returns how many questions each level gets, with the level as index from 0 to 15, so the
    // numbers add up to the length of the ladder.
    auto const quotas = [](int questions, float target) {
        Set("scale_difficulty.target_correct_questions", std::to_string(target));
        return QuestionsDifficultiesCalculator(questions, true).GetQuestionsAtDifficulty();
    };
    // A target of nine times the average is far out of reach, so the full 5 levels are taken off
    // the top and fifteen questions spread over levels 1 to 10. In the next line the player is far
    // above the target; the -6 then adds six levels, and the single question moves from level 1 to
    // 7.
    EXPECT_THAT(quotas(15, average * 9), ElementsAre(0, 1, 1, 2, 1, 2, 1, 2, 1, 2, 2, 0, 0, 0, 0, 0));
    EXPECT_THAT(quotas(1, average / 9), ElementsAre(0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0));
    EXPECT_EQ(quotas(15, 0).back(), 1) << "no target, no scaling";
}

TEST_F(QuestionBankTest, ANewPlayerIsAskedAboutTheChosenSubjectsUntilEnoughOfThoseWereSeen) {
    Set("ab_test.ftue_choose_categories_v2", "1");
    PlayerStats::GetUserInstance()->SetGameCount(0);
    auto const choice = Model::PlayerChooseQuestionCategories::Instance();
    choice->EnableChooseCategoriesForPlayer();
    choice->SaveCategories({Subject::SportsAndHobbies, Subject::History});

    for (auto const& rung : Begin(never).Mode().TierInfos())
        EXPECT_THAT(rung.Question.Subject(), AnyOf(Subject::SportsAndHobbies, Subject::History));
    Play("rrrrrrrrrrrrrrr");
    EXPECT_TRUE(FtueChooseCategoriesQuestionStore::EligibleForFtueQuestions());
    Begin(never);
    // The first match uses up fifteen questions of the chosen subjects and leaves the player
    // eligible; after this second one enough have been seen.
    Play("rrrrrrrrrrrrrrr");
    EXPECT_FALSE(FtueChooseCategoriesQuestionStore::EligibleForFtueQuestions());
}

TEST_F(QuestionBankTest, OtherSubjectsCostMoreEachTimeAndARefusalCostsNothing) {
    ReachLevel(20);
    auto const logic = PickACategoryFeatureLogicFactory::ConstructForCampaignMode(StageStore::Get("stage_02"));
    // Enough for two rerolls at 2 and 4 gems. The gem that remains covers neither a third reroll
    // nor the choice of a category, and both refusals must leave it there.
    Own("hard_currency", 7);
    auto const first = logic.RollInitialCategories();
    auto const second = logic.RerollCategoriesAndChargeUser(first).value();
    // Serves as a condition although it returns a number: a count of 0 is false, so count_if finds
    // the subjects that the first offer already had.
    auto const offeredBefore = [&](auto const& offer) {
        return std::ranges::count(first.RolledCategories, offer.Subject,
                                  &PickACategoryFeatureLogic::SubjectAndCost::Subject);
    };
    EXPECT_LE(std::ranges::count_if(second.RolledCategories, offeredBefore), 1);

    auto const third = logic.RerollCategoriesAndChargeUser(second).value();
    EXPECT_FALSE(logic.RerollCategoriesAndChargeUser(third));
    EXPECT_FALSE(logic.ChargeUserToChooseCategory(third.RolledCategories[0]));
    EXPECT_EQ(Owned("hard_currency"), 7 - 2 - 4);
}

class QuestionServiceTest : public MatchFixture {
protected:
    // The routes are in place before the server starts, and the server runs before its address is
    // handed to the WebController. The token is set last, so any request made by a test already
    // carries a login.
    QuestionServiceTest() {
        service.Serve(server.Routes());
        server.Start();
        Device::SetNetwork(Device::Network::Online);
        WebController::Initialize(server.Address());
        Com::Tarv::Pelm::TarvAuthToken token;
        token.Id = "anna";
        token.AccessToken = "anna's token";
        token.ValidRefreshToken = true;
        Com::Tarv::Pelm::TokenHelper::SetAuthToken(token);
    }
    // An interference may refer to local variables of its test, so it must not stay in place for
    // the next one.
    ~QuestionServiceTest() override { Http::SetInterference({}); }

    // Nothing arrives by itself here: each round waits for answers, lets Http handle them and runs
    // what was posted to the main thread. The limit of 2000 rounds turns a check that never ends
    // into a failure instead of a hang. The assertion leaves only this function, and the calling
    // test goes on.
    static void Check() {
        bool done = false;
        QuestionStore::FetchPackIfRequired([&] { done = true; });
        for (int frame = 0; !done && frame < 2000; ++frame) {
            Http::WaitForAnswers();
            Http::Step();
            MainThread::RunPosted();
        }
        ASSERT_TRUE(done);
    }

    // Declared before the server and therefore destroyed after it, so the service is still there
    // as long as the server has its routes.
    QuestionService service{Packaged::Folder() / "server/packs"};
    Loopback server;
};

TEST_F(QuestionServiceTest, WhoRunsLowGetsOneNewPack) {
    // With unseen questions in plenty, the check has to end without fetching a pack. Marking them
    // all as seen is what makes the second check fetch one, and no more than one.
    Begin(5);
    Check();
    EXPECT_FALSE(QuestionStore::IsPackReady("en_pack_50"));

    QuestionStore::ForceAllGlobalSeen();
    Begin(5);
    Check();
    EXPECT_TRUE(QuestionStore::IsPackReady("en_pack_50"));
    EXPECT_FALSE(QuestionStore::IsPackReady("en_pack_51"));
    EXPECT_FALSE(Begin(5).Question().Question.Seen);
}

TEST_F(QuestionServiceTest, ANewerVersionReplacesAPackAndOneWithoutQuestionsStillEndsTheCheck) {
    auto pack = PackOf("mine", 1, 1);
    QuestionStore::StorePack(pack);
    pack.ActiveVersion = 2;
    // A newer version without questions must still bring the callback. It must not count as
    // received either, or the full pack with the same version 2 would be passed over below.
    service.Offer(ToJson(Factory::Pack{.Reference = "mine", .Locale = "en", .ActiveVersion = 2}).Write());
    Check();

    pack.Categories[0].Questions[0].Text = "How?";
    service.Offer(ToJson(pack).Write());
    Check();
    EXPECT_EQ(QuestionStore::GetQuestion("mine0")->Text, "How?");
}

TEST_F(QuestionServiceTest, AQuestionThatCannotBeReadOrShownCostsOnlyItself) {
    auto pack = PackOf("mine", 5, 1);
    // Makes the pack known without any questions, so the check has a reason to ask for its newer
    // version.
    QuestionStore::StorePack(Factory::Pack{.Reference = "mine", .Locale = "en"});
    auto& questions = pack.Categories[0].Questions;
    questions[1].Text = "a number";
    // The right answer is the fifth, beyond the four that can be shown, so nobody could answer
    // this question.
    questions[2].Answers = {{"1"}, {"2"}, {"3"}, {"4"}, {"on no button", true}};
    questions[3].Answers[0].Text = "";
    std::string text = ToJson(pack).Write();
    // The quotation marks are part of what is replaced, so the JSON then holds the bare number 7
    // where a text belongs. A typed Pack could not express that.
    std::string_view const illTyped = "\"a number\"";
    service.Offer(text);
    text.replace(text.find(illTyped), illTyped.size(), "7");
    // Answers requests for this pack with the altered text and lets the others through to the
    // server, which was given the intact version.
    Http::SetInterference([&](HttpRequest const& request) {
        if (request.Address.find("mine") == std::string::npos) return Http::Interference{};
        return Http::Interference{false, HttpResponse{.Status = 200, .Body = text}};
    });
    Check();
    // Three questions fall out, for a wrong type, an answer without a button and an empty answer,
    // while their neighbours before and after still arrive.
    EXPECT_THAT(ReferencesOf(QuestionStore::GetQuestions({"mine0", "mine1", "mine2", "mine3", "mine4"})),
                UnorderedElementsAre("mine0", "mine4"));
}

}
