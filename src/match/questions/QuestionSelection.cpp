// How QuestionStore draws questions. It counts the rows that fit and takes one at a random offset, both on an index:
// that stays quick in a large bank, and the same seed draws the same questions.
#include "core/chance/Random.h"
#include "core/collections/ListExtensions.h"
#include "core/texts/Language.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "match/questions/QuestionStore.h"
#include "services/language/LocaleManager.h"

namespace QuestionStore {
namespace {

constexpr char const* authoredDifficulty = "difficulty";
constexpr char const* measuredDifficulty = "accurate_difficulty";

// The rows of a pick's pack, language, level and subjects. Further conditions narrow them.
class FittingRows {
public:
    FittingRows(Data const& data, char const* difficultyColumn) {
        auto const locale = LocaleManager::Locale();
        condition = "pack_reference = " + Bind(data.PackReference);
        // LIKE can't use the index, so it is asked of the few packs and not of every question.
        condition += " AND locale IN (SELECT locale FROM question_packs WHERE locale LIKE " + Bind(locale);
        if (!OnlyLocalizedContent(locale)) condition += " OR locale LIKE " + Bind(Language::Key());
        condition += ")";
        if (data.Difficulty != 0) Where(difficultyColumn + (" = " + Bind(data.Difficulty)));
        if (!data.CategoriesFilter.empty())
            Where("subject IN " +
                  BindList(ListExtensions::Map(data.CategoriesFilter, Model::Question::SerializeSubjectType)));
    }

    FittingRows& Where(std::string const& more) {
        condition += " AND " + more;
        return *this;
    }
    FittingRows& Without(std::vector<std::string> const& references) {
        return references.empty() ? *this : Where("reference NOT IN " + BindList(references));
    }

    int Count() const { return Com::Tarv::Sqlite::Database::CountQuery("SELECT COUNT(*)" + From(), values); }
    int CountUpTo(int enough) const {
        auto limited = *this;
        auto const query = "SELECT COUNT(*) FROM (SELECT 1" + From() + " LIMIT " + limited.Bind(enough) + ")";
        return Com::Tarv::Sqlite::Database::CountQuery(query, limited.values);
    }
    // Those shown longest ago come first.
    std::vector<Model::Question> At(int offset) const {
        auto one = *this;
        auto const query = "SELECT * FROM questions WHERE rowid = (SELECT rowid" + From() +
                           " ORDER BY seen LIMIT 1 OFFSET " + one.Bind(offset) + ")";
        return Com::Tarv::Sqlite::Database::Query<Model::Question>(query, one.values);
    }

private:
    std::string From() const { return " FROM questions WHERE " + condition; }
    std::string Bind(Com::Tarv::Sqlite::Value value) {
        values.push_back(std::move(value));
        return "@" + NumberText(values.size() - 1);
    }
    // As one parameter, so that the statement is the same for lists of any length.
    std::string BindList(std::vector<std::string> const& texts) {
        return "(SELECT value FROM json_each(" + Bind(ToJson(texts).Write()) + "))";
    }

    std::string condition;
    Com::Tarv::Sqlite::Values values;
};

void NoteLowStock(Data const& data, FittingRows unseen) {
    int const enough = std::max(LOW_QUESTION_THRESHOLD, data.Quantity);
    if (unseen.Without(data.FilteredOutQuestions).CountUpTo(enough) < enough) ForceNewPackRequired();
}

// Among `count` rows from the first on. The few rows that must not come are drawn like any other and put aside, which
// spares the index a look at each row.
void DrawUntilEnough(Data const& data, FittingRows const& rows, int first, int count,
                     std::vector<Model::Question>& picked) {
    std::set<int> drawn;
    while (std::ssize(picked) < data.Quantity && std::ssize(drawn) < count) {
        int place = Torvick::Rand().Next(count - static_cast<int>(drawn.size()));
        for (int const taken : drawn) place += taken <= place;
        drawn.insert(place);
        for (auto& question : rows.At(first + place))
            if (!ListExtensions::Contains(data.FilteredOutQuestions, question.Reference) &&
                !ListExtensions::Contains(data.AlreadyTaken, question.Reference) &&
                std::ranges::find(picked, question.Reference, &Model::Question::Reference) == picked.end())
                picked.push_back(std::move(question));
    }
}

void DrawUnseen(Data const& data, FittingRows rows, std::vector<Model::Question>& picked) {
    if (std::ssize(picked) >= data.Quantity) return;
    rows.Where("seen = 0 AND inactive = 0");
    DrawUntilEnough(data, rows, 0, rows.Count(), picked);
}

// From the half that was shown longest ago, and from the other when that has too few.
void DrawSeen(Data const& data, FittingRows rows, std::vector<Model::Question>& picked) {
    if (std::ssize(picked) >= data.Quantity) return;
    rows.Where("seen > 0 AND inactive = 0");
    int const count = rows.Count(), longAgo = (count + 1) / 2;
    DrawUntilEnough(data, rows, 0, longAgo, picked);
    DrawUntilEnough(data, rows, longAgo, count - longAgo, picked);
}

}

std::vector<Model::Question> Pick(Data const& data) {
    bool const measured = ABTests::IsActive(ABTests::ACCURATE_DIFFICULTY);
    FittingRows const rows(data, measured ? measuredDifficulty : authoredDifficulty);
    if (!data.PreferLocal) NoteLowStock(data, FittingRows(rows).Where("seen = 0"));

    std::vector<Model::Question> picked;
    DrawUnseen(data, rows, picked);
    if (measured) DrawUnseen(data, FittingRows(data, authoredDifficulty), picked);
    if (data.OnlyUnseen) return picked;
    DrawSeen(data, rows, picked);
    // Questions that nobody has measured must not leave a rung empty once they are seen.
    if (measured) DrawSeen(data, FittingRows(data, authoredDifficulty), picked);
    return picked;
}

std::optional<Model::Question> PickOne(Data data) {
    data.Quantity = 1;
    auto picked = Pick(data);
    return picked.empty() ? std::nullopt : std::optional(std::move(picked.front()));
}

}
