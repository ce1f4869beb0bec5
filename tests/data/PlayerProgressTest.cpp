/*
 * Checks what the game remembers about a player: loose values, streaks, statistics, questions, the
 * mailbox and the session. Each case acts on the stores of a LoadedGame and moves its clock with
 * Pass, so dates and gaps are exact. Restart stands between writing and reading wherever something
 * must come from the database. Some cases change tables or stored rows by hand to bring about
 * states that the stores wouldn't produce themselves.
 */
#include "data/local/SessionData.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "engine/services/Preferences.h"
#include "match/questions/QuestionStore.h"
#include "player/PlayerStats.h"
#include "player/PlayerStreaksProgress.h"
#include "rewards/LateRewards.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "support/InTimeZone.h"
#include "support/Support.h"
#include "tests/data/LoadedGame.h"

using Subject = Model::Question::SubjectType;

namespace {

struct PlayerProgressTest : testing::Test {
    // Each test gets a new device that starts at noon of the 1st of March 2027, UTC.
    LoadedGame game;
};

TEST_F(PlayerProgressTest, LooseValuesKeepTheirTypeAcrossRestarts) {
    UserDataStore::Set("level", 12);
    UserDataStore::Set("flag", true);
    UserDataStore::Set("percent", 0.1f);
    // Too large for 32 bits.
    UserDataStore::Set("score", std::int64_t{1} << 40);
    UserDataStore::Set("list", R"(["a","b"])");
    UserDataStore::Set("token", "t", false);
    UserDataStore::Set("gone", 1);
    UserDataStore::Delete("gone");
    game.Restart();
    // Numbers are stored as text, and the type is chosen when reading.
    EXPECT_EQ(PlayerData::ReadAsDictionary("user_data", "level")->Write(), R"({"value":"12"})");
    EXPECT_EQ(UserDataStore::GetInt("level"), 12);
    EXPECT_EQ(UserDataStore::GetString("flag"), "True");
    EXPECT_TRUE(UserDataStore::GetBool("flag"));
    // Exactly equal, not just close: the text must hold enough digits to give the same float back.
    EXPECT_EQ(UserDataStore::GetFloat("percent"), 0.1f);
    EXPECT_EQ(UserDataStore::GetLong("score"), std::int64_t{1} << 40);
    EXPECT_EQ(UserDataStore::GetObject<std::vector<std::string>>("list").size(), 2u);
    // The value is there but is a list and no number, so the fallback counts.
    EXPECT_EQ(UserDataStore::GetObject<int>("list", 5), 5);
    EXPECT_FALSE(UserDataStore::Exists("gone"));
    EXPECT_EQ(UserDataStore::GetInt("missing", 5), 5);
    // A missing value without a fallback throws, and so does one that can't be read as the wanted
    // type.
    EXPECT_THROW(UserDataStore::GetInt("missing"), KeyNotFound);
    EXPECT_THROW(UserDataStore::GetBool("token"), InvalidFormat);
}

TEST_F(PlayerProgressTest, DatesAreReadInTheFormsOfOlderVersionsToo) {
    auto const moment = DateTime::Utc(2020, 1, 15, 13, 5, 7);
    auto const fallback = DateTime::Utc(1999, 1, 1);
    // The same moment in four forms: 15:05 at +02:00 is 13:05 in UTC, and 1:05 PM is 13:05. With
    // 15 as the day, it is plain which of the two numbers is the month.
    for (auto const& [text, date] : {std::pair{"2020-01-15T13:05:07.000Z", moment},
                                     {"2020-01-15T15:05:07.000+02:00", moment},
                                     {"01/15/2020 13:05:07", moment},
                                     {"15/01/2020 1:05:07 PM", moment},
                                     {"", DateTime()},
                                     {"garbage", fallback}}) {
        UserDataStore::Set("date", text);
        EXPECT_EQ(UserDataStore::GetDateTime("date", fallback), date) << text;
    }
    // The fallback is for text that can't be read. A value that is missing gives an empty date
    // instead.
    EXPECT_EQ(UserDataStore::GetDateTime("missing", fallback), DateTime());
    Model::BackwardsCompatibleDateTimeUserData("date").Set(moment);
    // Whatever form was read, writing uses the one in UTC with milliseconds.
    EXPECT_EQ(UserDataStore::GetString("date"), "2020-01-15T13:05:07.000Z");
}

TEST_F(PlayerProgressTest, StreaksGrowByTheDayAndBreakAfterAGap) {
    auto const streaks = PlayerStreaksProgress::Instance();
    auto const visitAndPlay = [&] {
        streaks->UpdateLoginStreak();
        // Logging in comes before playing: it is the step that ends the streak of games after a
        // missed day.
        streaks->UpdateLastGamePlayedTimeAndStreakUponLoggingIn();
        streaks->UpdateLastGamePlayedTimeAndStreakAfterPlayingGame();
        return std::pair(streaks->CurrentLoginStreak, streaks->CurrentDailyGamePlayedStreak);
    };
    game.Pass(11h + 59min); // 23:59
    EXPECT_EQ(visitAndPlay(), std::pair(1, 1));
    // 00:01 on the 2nd: the date counts, not the hours between, so two minutes are enough for the
    // next day.
    game.Pass(2min);
    EXPECT_EQ(visitAndPlay(), std::pair(2, 2));
    // 20:01 on the same day changes nothing.
    game.Pass(20h);
    EXPECT_EQ(visitAndPlay(), std::pair(2, 2));
    // On the 3rd the player logs in but doesn't play.
    game.Pass(24h);
    streaks->UpdateLoginStreak();
    EXPECT_EQ(PlayerStats::GetUserInstance()->LastLoginTime(), game.now);
    game.Pass(24h);
    streaks->UpdateLoginStreak();
    EXPECT_EQ(streaks->CurrentLoginStreak, 4);
    streaks->UpdateLastGamePlayedTimeAndStreakUponLoggingIn();
    // Logins on four dates in a row give 4, but the last game was on the 2nd, so the streak of
    // games is over.
    EXPECT_EQ(streaks->CurrentDailyGamePlayedStreak, 0);
    // From the 4th to the 6th: the 5th is missing, and both streaks start again at 1.
    game.Pass(48h);
    EXPECT_EQ(visitAndPlay(), std::pair(1, 1));

    // Without the server's time the next day doesn't count, since the device's clock can be set by
    // hand.
    QzoSystemTime::RemoveServerTime();
    game.Pass(24h);
    EXPECT_EQ(visitAndPlay(), std::pair(1, 1));
    streaks->UpdateTopPrizeWinStreak(true);
    streaks->UpdateTopPrizeWinStreak(true);
    game.Restart();
    EXPECT_EQ(PlayerStreaksProgress::Instance()->CurrentTopPrizeWinStreak, 2);
}

TEST_F(PlayerProgressTest, AClockThatWasAheadBreaksNoStreak) {
    auto const streaks = PlayerStreaksProgress::Instance();
    auto const visitAndPlayAfter = [&](TimeSpan span) {
        game.Pass(span);
        streaks->UpdateLoginStreak();
        streaks->UpdateLastGamePlayedTimeAndStreakUponLoggingIn();
        streaks->UpdateLastGamePlayedTimeAndStreakAfterPlayingGame();
        return std::pair(streaks->CurrentLoginStreak, streaks->CurrentDailyGamePlayedStreak);
    };
    visitAndPlayAfter(0h);
    EXPECT_EQ(visitAndPlayAfter(96h), std::pair(1, 1)) << "a real gap";
    EXPECT_EQ(visitAndPlayAfter(24h), std::pair(2, 2));
    EXPECT_EQ(visitAndPlayAfter(24h), std::pair(3, 3));
    // Each round goes ahead and back by the same span, so all three start from the same moment.
    for (TimeSpan const ahead : {TimeSpan(1h), TimeSpan(24h), TimeSpan(24h * 10)}) {
        auto const before = std::pair(streaks->CurrentLoginStreak, streaks->CurrentDailyGamePlayedStreak);
        visitAndPlayAfter(ahead);
        // Pairs compare the login streak first and the streak of games only where the logins are
        // equal.
        EXPECT_GE(visitAndPlayAfter(-ahead), before) << TotalHours(ahead);
    }
}

TEST_F(PlayerProgressTest, EveningsInARowAreAStreakWhereverThePlayerLives) {
    auto const streaks = PlayerStreaksProgress::Instance();
    InTimeZone const home("America/New_York");
    // 23:00 in UTC, which is 18:00 in New York.
    game.Pass(DateTimeExtensions::StartOfNextDay(game.now) - 1h - game.now);
    streaks->UpdateLoginStreak();
    // 01:00 on the 3rd in UTC, but 20:00 on the 2nd in New York. Counted by UTC dates, the 2nd
    // would be a gap.
    game.Pass(26h); // two dates later in Greenwich, and the next evening here
    streaks->UpdateLoginStreak();
    EXPECT_EQ(streaks->CurrentLoginStreak, 2);
    // The evening of the 4th in New York: here the 3rd really is missing.
    game.Pass(48h);
    streaks->UpdateLoginStreak();
    EXPECT_EQ(streaks->CurrentLoginStreak, 1);
}

TEST_F(PlayerProgressTest, StatisticsFollowWhatThePlayerDoes) {
    auto stats = PlayerStats::GetUserInstance();
    // Nothing has been bought yet, so there is no number of days, not even 0.
    EXPECT_FALSE(stats->GetNumDaysSinceLastSpend(game.now));
    EXPECT_FALSE(stats->IsRecentSpenderForAds());
    stats->UpdatePurchaseStats(500);
    EXPECT_EQ(stats->UserValue, 500);
    stats->UpdatePurchaseStats(600);
    EXPECT_EQ(stats->UserValue, 300);
    EXPECT_EQ(stats->LargestPurchase, 500);
    game.Pass(60h);
    // 60 hours are two and a half days, and only whole ones count.
    EXPECT_EQ(stats->GetNumDaysSinceLastSpend(game.now), 2);
    EXPECT_TRUE(stats->IsRecentSpenderForAds());

    // Read from the settings, so the expected rate below follows them.
    float const fading = SettingsStore::GetFloat("player_stats.category_point_modifier");
    stats->UpdateQuestionCountForSubject(Subject::History, 4, false);
    EXPECT_EQ(stats->GetCorrectRate(Subject::History), 0);
    stats->UpdateQuestionCountForSubject(Subject::History, 14, true);
    stats->UpdateQuestionCountForSubject(Subject::None, 14, true);
    game.Restart();
    stats = PlayerStats::GetUserInstance();
    EXPECT_EQ(stats->GetQuestionCountForSubject(Subject::History), 2);
    // A question weighs its index plus one: 5 for the wrong one at index 4, 15 for the right one
    // at index 14. The older points fade by the modifier when the next answer comes.
    EXPECT_FLOAT_EQ(stats->GetCorrectRate(Subject::History), 15 / (15 + fading * 5));
    EXPECT_TRUE(PlayerData::ReadAsDictionary("player_stats", "player_stats")->Find("category.correct_history"));

    stats->RawAverageCorrectQuestions = 7.5f;
    EXPECT_EQ(stats->AverageCorrectQuestions(), 7.5f); // of 15, too
    stats->AverageFinalTierPercent = 0.34f;
    // 0.34 of 15 is 5.1, which gives 6.
    EXPECT_EQ(stats->AverageFinalTierIndex("stage_01"), 6); // of 15
    EXPECT_EQ(stats->AverageFinalTierIndex("no such stage"), 0);
    float const rtp = stats->GlobalRtp;
    // A game that cost nothing has no ratio of winnings to cost and leaves the figure alone.
    stats->UpdatePlayerRtp({.SoftCurrencyWon = 100, .Cost = {"soft_currency", 0}}, 0.5f);
    EXPECT_EQ(stats->GlobalRtp, rtp);
    stats->UpdatePlayerRtp({.SoftCurrencyWon = 150, .Cost = {"soft_currency", 100}}, 0.5f);
    // 150 won for 100 is 1.5. At a weight of 0.5 that adds 0.75 to half of the old figure.
    EXPECT_FLOAT_EQ(stats->GlobalRtp, 0.75f + rtp / 2);
    stats->MigrateGlobalRtpV14();
    EXPECT_FLOAT_EQ(stats->GlobalRtp, 0.75f + rtp / 2);
}

TEST_F(PlayerProgressTest, QuestionsAreThereFromTheStartAndRememberThatTheyWereSeen) {
    auto question = QuestionStore::GetQuestion("en_00005");
    ASSERT_TRUE(question);
    EXPECT_EQ(question->Answers.size(), 4u);
    EXPECT_EQ(question->Difficulty, 1);
    EXPECT_FALSE(question->IsThemed());
    QuestionStore::MarkSeen(*question);

    Factory::Pack pack{.Reference = "update", .Locale = "en", .ActiveVersion = 2, .Global = true};
    // The first question replaces a shipped one, with its subject in small letters and a grade
    // that is no number. The other two lack a text or a reference.
    pack.Categories.push_back({{{.Reference = "en_00005", .Text = "New words", .Subject = "science", .Grade = "x"},
                                {.Reference = "no text", .Subject = "Science"},
                                {.Text = "No reference", .Subject = "Science"}}});
    // They get real answers, so that only the missing parts can be the reason for leaving a
    // question out.
    for (auto& written : pack.Categories[0].Questions) written.Answers = question->Answers;
    QuestionStore::StorePack(pack);
    // Two unusable questions don't hold up the rest of the pack.
    EXPECT_TRUE(QuestionStore::IsPackReady("update"));
    question = QuestionStore::GetQuestion("en_00005");
    EXPECT_EQ(question->Text, "New words");
    EXPECT_EQ(question->Subject(), Subject::Science);
    // The grade "x" can't be read and becomes 0, where the shipped question had 1.
    EXPECT_EQ(question->Difficulty, 0);
    // The new words replace the old ones, but what the player has seen stays.
    EXPECT_TRUE(question->Seen);
    EXPECT_FALSE(QuestionStore::GetQuestion("no text"));
}

TEST_F(PlayerProgressTest, EveryLanguageHasAQuestionForEachRung) {
    for (auto const* language : {"en", "de", "es", "hi", "ru"}) {
        QuestionStore::LoadInitialQuestions(language, true);
        std::set<int> rungs;
        for (auto const& question : Com::Tarv::Sqlite::Database::Query<Model::Question>(
                 "SELECT * FROM questions WHERE locale = @0;", {language})) {
            // Themed questions don't fill a rung, but the checks below hold for them as well.
            if (!question.IsThemed()) rungs.insert(question.Difficulty);
            EXPECT_NE(question.Subject(), Subject::None) << question.Reference;
            EXPECT_EQ(question.Answers.size(), 4u) << question.Reference;
            EXPECT_EQ(std::ranges::count(question.Answers, true, &Model::Answer::Correct), 1) << question.Reference;
        }
        // A set counts each difficulty once, so 15 means that no rung is without a question.
        EXPECT_EQ(rungs.size(), 15u) << language;
    }
}

// As if the game had been killed right after making its tables.
TEST_F(PlayerProgressTest, MissingPackagedQuestionsComeWithTheNextLoad) {
    namespace Database = Com::Tarv::Sqlite::Database;
    Database::NonQuery("DELETE FROM questions;");
    // The packs must go as well: one that is still listed there counts as known and isn't read
    // again.
    Database::NonQuery("DELETE FROM question_packs;");
    game.Restart();
    EXPECT_TRUE(QuestionStore::GetQuestion("en_00005"));
}

TEST_F(PlayerProgressTest, ANewBuildBringsNewQuestions) {
    // One pack is made unknown, and one question is taken from a pack that stays known.
    Com::Tarv::Sqlite::Database::NonQuery("DELETE FROM question_packs WHERE reference = 'en_canned';");
    Com::Tarv::Sqlite::Database::NonQuery("DELETE FROM questions WHERE reference = 'en_00005';");
    auto const packs = [] { return Com::Tarv::Sqlite::Database::All<Factory::Pack>().size(); };
    auto const known = packs();
    game.Restart();
    // With the same build the packaged files aren't looked at again, so the pack stays away.
    EXPECT_EQ(packs(), known);
    // The preference remembers which packaged questions were loaded last. A different text makes
    // the game take its own for new.
    Preferences::SetText("packaged_questions_en", "those of the last build");
    game.Restart();
    EXPECT_GT(packs(), known);
    EXPECT_FALSE(QuestionStore::GetQuestion("en_00005")) << "A pack that is known was read again";
}

TEST_F(PlayerProgressTest, TheMailboxFillsItsGapsAndSkipsWhatItCannotRead) {
    Complaints::Expect("is no date");
    auto const store = [](char const* reference, char const* json) {
        PlayerData::WriteEntry("mailbox_message", reference, Json::Parse(json), true);
    };
    store("1", R"({"received_date":"yesterday"})");
    store("2", R"({"received_date":"2027-03-01T12:00:00.000Z","quantity":5,"item_reference":"soft_currency"})");
    game.Restart();
    // The letter with the unreadable date is left out, and the other one still arrives.
    EXPECT_EQ(MailboxMessageStore::Count(), 1);
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewFacebookSignInReward());
    EXPECT_EQ(MailboxMessageStore::Count(), 2);
    EXPECT_FALSE(Model::MailboxMessage::NewFacebookIncentive()->Open(game.Player()));
    EXPECT_EQ(MailboxMessageStore::All().front()->Open(game.Player())->AllItemsGranted().Amount("soft_currency"), 5);
    // Letter 2 has been opened, so its number is free for the next one.
    EXPECT_EQ(MailboxMessageStore::GetAvailableReference(), "2");
}

TEST_F(PlayerProgressTest, AFullMailboxPaysTheLetterThatGivesWay) {
    auto const send = [&](std::string const& item, int amount) {
        // A minute between the letters gives each its own date, so it is clear which is the
        // oldest.
        game.Pass(1min);
        MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewAdminGrantItem(item, amount, ""));
    };
    auto const gems = game.Player().ItemCount("hard_currency");
    send("fossil_point", 5); // of an event that doesn't run
    send("hard_currency", 7);
    while (MailboxMessageStore::Count() < MailboxMessageStore::MAX_MESSAGES - 1) send("hard_currency", 1);
    // This takes the last free place, and it is the only letter without a reward.
    send("", 0);
    send("hard_currency", 1);
    EXPECT_EQ(game.Player().ItemCount("hard_currency"), gems) << "the one without a reward went";
    // Full again, and now each letter holds something. The points are the oldest but can't be paid
    // while their event isn't running, so the 7 gems give way and are credited.
    send("hard_currency", 1);
    EXPECT_EQ(game.Player().ItemCount("hard_currency"), gems + 7);
    // The paid reward is also kept here, so that the player can be told of it later.
    EXPECT_EQ(LateRewards::Take().AllItemsGranted().Amount("hard_currency"), 7);
    EXPECT_EQ(MailboxMessageStore::Count(), MailboxMessageStore::MAX_MESSAGES);
    EXPECT_EQ(MailboxMessageStore::All().front()->ItemReference, "fossil_point");
    // Opening gives nothing as long as the event isn't running, and the letter must not be used up
    // by it.
    EXPECT_TRUE(MailboxMessageStore::All().front()->Open(game.Player())->IsEmpty());
    EXPECT_FALSE(MailboxMessageStore::All().front()->Read) << "it waits for its event";
    MailboxMessageStore::MarkAllSeen();
    EXPECT_FALSE(MailboxMessageStore::All().front()->Seen) << "nobody could see it";
}

TEST_F(PlayerProgressTest, ASessionKnowsWhatItHasShown) {
    SessionData::LTOModalShownAutomatically = true;
    SessionData::UpdateLTOOfferLastSeen("spring");
    game.Pass(1h);
    SessionData::UpdateLTOOfferLastSeen("spring");
    // A reset clears the flag of the session, but how often and when an offer was seen stays.
    SessionData::ResetData();
    EXPECT_FALSE(SessionData::LTOModalShownAutomatically);
    EXPECT_EQ(SessionData::LTOOfferTimesSeen("spring"), 2);
    // The second sighting, an hour later, replaces the time of the first.
    EXPECT_EQ(SessionData::LTOOfferLastSeen("spring"), game.now);
    EXPECT_EQ(SessionData::LTOOfferTimesSeen("autumn"), 0);
}

}
