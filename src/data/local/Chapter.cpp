/*
 * Moves a set of player_data rows out of the way and back. The rows are packed as JSON into one
 * record keyed "kind/name", and later written over whatever then stands in the table. Turn packs
 * the current rows before it unpacks the next ones, while FollowClock picks by date which ones
 * belong to now. Putting aside leaves the rows in the table, so only taking up changes them. Each
 * of the two writes inside one transaction, so a stop halfway can't leave a mixture.
 */
#include "data/local/Chapter.h"

#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/Database.h"
#include "data/local/Transaction.h"
#include "engine/frame/Guard.h"

struct ChapterRecord : PlayerRecord<ChapterRecord> {
    using PlayerData::DeleteRow;
    using PlayerRecord::PlayerRecord;

    std::string Kind;
    std::string Name;
    int Number = 0; // rises with each that is put aside
    Chapter::Content Rows;
};

// NamesOf selects by this model text; with another one it would find none of the chapters already
// put aside.
template <> struct Describe<ChapterRecord> {
    static constexpr std::string_view model = "player_chapter";
    static constexpr FieldList fields{
        Member<&ChapterRecord::Kind>,
        Member<&ChapterRecord::Name>,
        Member<&ChapterRecord::Number>,
        Member<&ChapterRecord::Rows>,
    };
};

namespace {

// Undoes the "model:reference" that ReadRows builds in SQL: "a:b:c" gives model a and reference
// b:c. Without a separator the reference is empty, which ReadRows takes for the whole model.
struct RowKey {
    std::string Model;
    std::string Reference;

    // References may hold colons of their own.
    static RowKey Of(std::string const& key) {
        auto const separator = key.find(PlayerData::MODEL_REFERENCE_SEPARATOR);
        return separator == key.npos ? RowKey{key, ""} : RowKey{key.substr(0, separator), key.substr(separator + 1)};
    }
};

// Each name is a model, for all its records, or one record's key.
Chapter::Content ReadRows(std::vector<std::string> const& names) {
    Chapter::Content content;
    // Each pass closes its cursor before the next query begins. A row that is named twice, by its
    // model and by its own key, is kept once.
    for (auto const& name : names) {
        auto const [model, reference] = RowKey::Of(name);
        auto rows = Com::Tarv::Sqlite::Database::RunReadCommand(
            {"SELECT model || ':' || reference, json FROM player_data "
             "WHERE model = @0 AND (@1 = '' OR reference = @1) AND deleted = 0;",
             {model, reference}});
        while (rows.Next())
            Guard("putting a record aside",
                  [&] { content.insert_or_assign(rows.Get<std::string>(0), Json::Parse(rows.Get<std::string>(1))); });
    }
    return content;
}

}

static std::string KeyOf(std::string const& kind, std::string const& name) { return kind + "/" + name; }

static std::shared_ptr<ChapterRecord> Find(std::string const& kind, std::string const& name) {
    return PlayerData::Read<ChapterRecord>(KeyOf(kind, name));
}

// By their keys alone: what they hold may be long.
static std::vector<std::string> NamesOf(std::string const& kind) {
    // The slash ends the kind, so that "day" does not find the chapters of "daytime".
    std::string const prefix = KeyOf(kind, "");
    std::vector<std::string> names;
    // LIKE would take the underscore in a kind such as giftbox_streak for any character, so the
    // start is compared literally.
    auto rows = Com::Tarv::Sqlite::Database::RunReadCommand(
        {"SELECT reference FROM player_data WHERE model = @0 AND deleted = 0 AND substr(reference, 1, @1) = @2;",
         {Describe<ChapterRecord>::model, static_cast<std::int64_t>(prefix.size()), prefix}});
    while (rows.Next()) names.push_back(rows.Get<std::string>(0).substr(prefix.size()));
    return names;
}

// In the order in which they were put aside.
static std::vector<std::shared_ptr<ChapterRecord>> ChaptersOf(std::string const& kind) {
    std::vector<std::shared_ptr<ChapterRecord>> found;
    // NamesOf has closed its cursor by now. The worker refuses a second query beside an open one.
    for (auto const& name : NamesOf(kind)) ListExtensions::AddIfNotNull(found, Find(kind, name));
    std::ranges::sort(found, {}, [](auto const& record) { return record->Number; });
    return found;
}

bool Chapter::Turn(std::string const& former, std::string const& next) const {
    if (former == next) return false;
    // TakeUp overwrites the rows that are copied here, so this must come first.
    PutAside(former);
    return TakeUp(next);
}

void Chapter::PutAside(std::string const& name) const { PutAside(name, ReadRows(rows)); }

void Chapter::PutAside(std::string const& name, Content const& content) const {
    if (name.empty()) return;
    auto before = ChaptersOf(kind);
    // A name put aside again replaces its own record and moves to the end, so its old record
    // counts neither for the number nor for the limit.
    std::erase_if(before, [&](auto const& record) { return record->Name == name; });
    ChapterRecord record(KeyOf(kind, name));
    record.Kind = kind;
    record.Name = name;
    // The list is sorted, so its last record has the highest number: after 3, 4 and 7 comes 8.
    record.Number = before.empty() ? 0 : before.back()->Number + 1;
    record.Rows = content;
    Com::Tarv::Sqlite::Transaction transaction;
    record.Write();
    // With a limit of ten and ten others, the one with the lowest number goes, and ten remain with
    // the new one.
    if (std::ssize(before) >= mostOfAKind) before.front()->Delete();
    transaction.Commit();
}

bool Chapter::TakeUp(std::string const& name) const {
    auto const record = Find(kind, name);
    if (!record) return false;
    Com::Tarv::Sqlite::Transaction transaction;
    // Rows that the chapter lacks belong to what stood here since, and would mix with those that
    // come back.
    for (auto const& [key, values] : ReadRows(rows))
        if (!record->Rows.contains(key)) ChapterRecord::DeleteRow(RowKey::Of(key).Model, RowKey::Of(key).Reference);
    for (auto const& [key, values] : record->Rows)
        PlayerData::WriteEntry(RowKey::Of(key).Model, RowKey::Of(key).Reference, values, true);
    record->Delete();
    transaction.Commit();
    return true;
}

std::optional<Chapter::Content> Chapter::Read(std::string const& name) const {
    auto const record = Find(kind, name);
    return record ? std::optional(record->Rows) : std::nullopt;
}

std::optional<Chapter::Content> Chapter::Take(std::string const& name) const {
    auto const record = Find(kind, name);
    if (!record) return std::nullopt;
    // Unlike TakeUp, this leaves the rows in the table alone; the caller decides where the content
    // goes.
    record->Delete();
    return record->Rows;
}

// Strictly later, whereas LatestBefore includes the date itself: with names for days 3, 5 and 8,
// asking for day 5 gives 8 here and 5 there.
std::optional<std::string> Chapter::EarliestAfter(DateTime date) const {
    std::string const limit = TimeTools::StringFromDate(date);
    std::string earliest;
    for (auto const& name : NamesOf(kind))
        if (name > limit && (earliest.empty() || name < earliest)) earliest = name;
    return earliest.empty() ? std::nullopt : std::optional(earliest);
}

bool Chapter::FollowClock(DateTime newest) const {
    DateTime const now = QzoSystemTime::Now();
    std::string const name = TimeTools::StringFromDate(newest);
    auto const latest = LatestBefore(now);
    // Say the rows are of day 8, the clock shows day 5 and day 3 was put aside: day 8 is put aside
    // and day 3 comes back. Once the clock shows day 9, day 8 is later than day 3 and returns.
    bool const others = latest && (newest > now || *latest > name);
    // Rows that lie ahead are put aside even if nothing can replace them; they then stay in the
    // table too, and the answer is false.
    if (others || newest > now) PutAside(name);
    return others && TakeUp(*latest);
}

std::optional<std::string> Chapter::LatestBefore(DateTime date) const {
    std::string const limit = TimeTools::StringFromDate(date); // such texts sort as the dates do
    std::string latest;
    for (auto const& name : NamesOf(kind))
        if (name <= limit) latest = std::max(latest, name);
    return latest.empty() ? std::nullopt : std::optional(latest);
}
