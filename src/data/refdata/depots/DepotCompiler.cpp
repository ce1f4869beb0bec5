/*
 * Turns JSON source rows into depots, the packed form that a store loads. `ReadSourceRows` gathers
 * the files by model; `Compile` first collects the references of all models, then packs the rows
 * of each store once for each of its depots, in that depot's language, and compresses the result.
 * A faulty row is noted in `errors` and left out, so a returned depot is complete only when there
 * are no errors. `known` carries the collected references from `CollectNames` to the checks in
 * `RowPacker`.
 */
#include "data/refdata/depots/DepotCompiler.h"

#include "core/numbers/Numbers.h"
#include "core/texts/StringExtensions.h"
#include "core/time/TimeTools.h"
#include "data/refdata/DepotReferences.h"
#include "data/refdata/IStore.h"
#include "data/refdata/RecordType.h"
#include "data/refdata/depots/RowPatterns.h"
#include "data/targeting/UserFilters.h"
#include "engine/services/SafeFile.h"

#include <algorithm>
#include <lz4.h>
#include <msgpack.hpp>

namespace fs = std::filesystem;

namespace Com::Tarv::RefData {
namespace {

using Packer = msgpack::packer<msgpack::sbuffer>;
constexpr std::string_view altValuesKey = "alt_values";
constexpr std::string_view textColumn = "en"; // holds the text in whatever language the depot has

// What is wrong with a value, and where in its row.
struct RowError : InvalidFormat {
    using InvalidFormat::InvalidFormat;
};

// Each level puts its place in front while the error travels up. A number out of range in an
// alternative value for `price` thus reads "alt_values: price: The number is too large".
template <class Work> void Inside(std::string_view place, Work work) {
    try {
        work();
    } catch (std::exception const& error) {
        throw RowError(std::string(place) + ": " + error.what());
    }
}

class RowPacker {
public:
    RowPacker(msgpack::sbuffer& buffer, KnownNames const& names)
        : packer(buffer)
        , known(names) {}

    void PackEntity(RecordType const& model, Json const& row) {
        auto document = row;
        // Taken out of the copy, because `PackRecord` refuses every name that isn't a column.
        document.Remove(altValuesKey);
        auto const& altValues = row[altValuesKey];
        // A msgpack map states its number of entries up front, so the count must match what is
        // packed below.
        packer.pack_map(altValues.IsNull() ? 1 : 2);
        packer.pack("document");
        PackRecord(model, document);
        if (altValues.IsNull()) return;
        packer.pack(altValuesKey);
        packer.pack_array(static_cast<uint32_t>(altValues.Size()));
        for (auto const& altValue : altValues.Items()) Inside(altValuesKey, [&] { PackAltValue(model, altValue); });
    }

private:
    void PackRecord(RecordType const& type, Json const& values) {
        // Without this a misspelt field would vanish silently and its column get the default.
        for (auto const& [name, value] : values.Members())
            if (!type.Find(name)) throw RowError(name + ": " + std::string(type.name) + " has no such field");
        // Values go by position, without names: the order of `columns` is part of the format, and
        // a reader needs the same one.
        packer.pack_array(static_cast<uint32_t>(type.columns.size()));
        for (auto const& column : type.columns) Inside(column.name, [&] { PackColumn(column, values[column.name]); });
    }

    void PackColumn(Column const& column, Json const& value) {
        Pack(*column.type, value);
        if (column.refersTo.empty()) return;
        if (value.IsText()) CheckReference(column.refersTo, value.AsText());
        if (value.IsArray())
            for (auto const& reference : value.Items()) CheckReference(column.refersTo, reference.AsText());
    }

    void CheckReference(std::string_view model, std::string const& reference) const {
        auto const rows = known.find(model);
        // Passes an empty reference and any model without an entry in `known`. Once `CompileAlone`
        // has emptied `known`, every reference passes.
        if (reference.empty() || rows == known.end() || rows->second.contains(reference)) return;
        throw RowError("There is no " + std::string(model) + " \"" + reference + "\"");
    }

    void PackAltValue(RecordType const& model, Json const& altValue) {
        for (auto const& [name, value] : altValue.Members())
            if (name != "trigger" && name != "args" && name != "attribute" && name != "value")
                throw RowError(name + ": an alternative value has no such field");
        auto const& attribute = altValue["attribute"].AsText();
        auto const* column = model.Find(attribute);
        if (!column) throw RowError(std::string(model.name) + " has no field \"" + attribute + "\"");
        if (auto const& trigger = altValue["trigger"].AsText(); !UserFilters::Exists(trigger))
            throw RowError("trigger: There is no filter \"" + trigger + "\"");
        packer.pack_map(4);
        // The order matters: `AltValue` looks up the column when it meets "value", so "attribute"
        // has to be packed before it.
        for (auto name : {"trigger", "args", "attribute"}) packer.pack(name), packer.pack(altValue[name].AsText());
        packer.pack("value");
        Inside(attribute, [&] { PackColumn(*column, altValue["value"]); });
    }

    // Null, which also stands for a field left out, becomes nil for texts, records and lists, and
    // zero, false or the default date for the rest.
    void Pack(ValueType const& type, Json const& value) {
        using enum ValueType::Kind;
        switch (type.kind) {
        case Text:
            if (value.IsNull())
                packer.pack_nil();
            else
                packer.pack(value.AsText());
            break;
        case Integer: packer.pack(value.IsNull() ? 0 : Whole(value)); break;
        case Flag: packer.pack(!value.IsNull() && value.AsBool()); break;
        // Narrowed to 32 bits: 16777217 comes out as 16777216.
        case Number: packer.pack(value.IsNull() ? 0.0f : static_cast<float>(value.AsDouble())); break;
        case Date: PackDate(value.IsNull() ? DateTime() : DateTime::ParseIso(value.AsText())); break;
        case Choice: packer.pack(value.IsNull() ? 0 : Chosen(type, value.AsText())); break;
        case Record:
            if (value.IsNull())
                packer.pack_nil();
            else
                PackRecord(type.record(), value);
            break;
        case List: PackList(type, value); break;
        }
    }

    static int32_t Whole(Json const& value) {
        auto const number = value.AsInteger();
        // Up to 2147483647 passes; 2147483648 is refused instead of wrapping round.
        if (!std::in_range<int32_t>(number)) throw RowError("The number is too large");
        return static_cast<int32_t>(number);
    }

    static int32_t Chosen(ValueType const& type, std::string const& name) {
        if (auto const number = type.choice(name)) return *number;
        throw RowError("\"" + name + "\" is none of the names");
    }

    void PackDate(DateTime date) {
        timespec time{};
        time.tv_sec = DateTimeExtensions::SecondsSinceEpoch(date.WithKind(DateTimeKind::Utc));
        // A tick is 100 ns, ten million to the second: 12,345,678 ticks leave 2,345,678 beyond the
        // whole second, which makes 234,567,800 ns.
        time.tv_nsec = date.Ticks() % 10'000'000 * 100;
        packer.pack(time);
    }

    void PackList(ValueType const& type, Json const& value) {
        if (value.IsNull()) return void(packer.pack_nil());
        packer.pack_array(static_cast<uint32_t>(value.Size()));
        std::size_t index = 0;
        for (auto const& item : value.Items())
            Inside("[" + NumberText(index++) + "]", [&] { Pack(type.element(), item); });
    }

    Packer packer;
    KnownNames const& known;
};

// "gift_box" for GiftBox: what its file is called.
std::string SourceName(IStore const& store) { return StringExtensions::Underscore(store.Model().name); }

Json TextIn(std::string const& language, Json const& texts) {
    auto const* text = texts.Find(language);
    // Only "en_IN" may borrow, and only from "en"; in any other language a missing text is an
    // error for the row.
    if (!text && language == "en_IN") text = texts.Find("en");
    if (!text) throw RowError(language + ": The text is missing in this language");
    return *text;
}

// The row as it stands in the depot of one language. A translation has its texts beside the reference, another row one
// for each language in place of the field.
Json InLanguage(std::string const& language, RecordType const& model, Json row) {
    for (auto const& column : model.columns)
        if (column.type->kind == ValueType::Kind::Text && row[column.name].IsObject())
            row.Set(column.name, TextIn(language, row[column.name]));
    if (!model.Find(textColumn)) return row;
    // Read before the languages are removed from the row. For "de", {"reference": "a", "en": "Hi",
    // "de": "Hallo"} becomes {"reference": "a", "en": "Hallo"}; a language left in place would be
    // refused by `PackRecord` as an unknown field.
    auto const text = TextIn(language, row);
    for (auto each : DepotReferences::Languages) row.Remove(each);
    row.Set(textColumn, text);
    return row;
}

// LZ4 blocks in an array whose first element states their sizes.
std::string Compressed(std::string_view document) {
    // Reserved for the worst case, since data that doesn't compress can grow, then cut to the
    // length LZ4 reports.
    std::string block(static_cast<std::size_t>(LZ4_compressBound(static_cast<int>(document.size()))), '\0');
    block.resize(static_cast<std::size_t>(LZ4_compress_default(
        document.data(), block.data(), static_cast<int>(document.size()), static_cast<int>(block.size()))));
    // Packed on its own first, because the extension header needs its length: a size of 300 takes
    // three bytes.
    msgpack::sbuffer size;
    msgpack::pack(size, document.size());
    msgpack::sbuffer file;
    Packer packer(file);
    packer.pack_array(2);
    packer.pack_ext(size.size(), 98);
    packer.pack_ext_body(size.data(), static_cast<uint32_t>(size.size()));
    packer.pack_bin(static_cast<uint32_t>(block.size()));
    packer.pack_bin_body(block.data(), static_cast<uint32_t>(block.size()));
    return {file.data(), file.size()};
}
}

SourceRows ReadSourceRows(fs::path const& folder, std::string_view onlyModel) {
    std::vector<fs::path> files;
    for (auto const& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".json") files.push_back(entry.path());
    // Directories are listed in no fixed order; sorting keeps the order of the rows the same from
    // run to run.
    std::ranges::sort(files);

    // Calls with each file of the model, or of every model.
    auto const forFiles = [&](std::string_view wanted, auto const& use) {
        for (auto const& file : files) {
            // Both gift_box.json at the top and gift_box/summer.json belong to gift_box; in a
            // subfolder the file's own name doesn't count.
            bool const inFolder = file.parent_path() != folder;
            std::string const model = inFolder ? file.parent_path().filename() : file.stem();
            if (wanted.empty() || model == wanted)
                Inside(file.string(), [&] { use(model, file, Json::Parse(SafeFile::Read(file).value_or("[]"))); });
        }
    };
    // Reads the files of the wanted model again on each call, and isn't bound by `onlyModel`, so
    // rows can draw on those of another model.
    auto const openRowsOf = [&](std::string const& model) {
        std::vector<Json> all;
        forFiles(model, [&](auto const&, auto const&, Json const& content) {
            for (Json& row : OpenRows(content)) all.push_back(std::move(row));
        });
        return all;
    };
    SourceRows rows;
    forFiles(onlyModel, [&](std::string const& model, fs::path const& file, Json const& content) {
        for (Json& row : FinishedRows(content, openRowsOf)) rows[model].push_back({file, std::move(row)});
    });
    return rows;
}

DepotCompiler::DepotCompiler(std::vector<IStore*> gameStores, std::set<std::string, std::less<>> pictures)
    : stores(std::move(gameStores)) {
    // Without a list there is no entry "Picture", and names of pictures go unchecked.
    if (!pictures.empty()) known["Picture"] = std::move(pictures);
}

std::map<std::string, std::string> DepotCompiler::Compile(SourceRows const& rows) {
    errors.clear();
    // Comes before any packing, as a row may name one of a model that is packed later.
    CollectNames(rows);
    std::map<std::string, std::string> depots;
    for (auto const* store : stores) {
        auto const found = rows.find(SourceName(*store));
        for (auto const& depot : store->DepotReferences())
            depots[depot] =
                CompileDepot(store->Model(), depot, found == rows.end() ? std::vector<SourceRow>() : found->second);
    }
    return depots;
}

std::map<std::string, std::string> DepotCompiler::CompileAlone(std::string_view model,
                                                               std::vector<SourceRow> const& rows) {
    errors.clear();
    // Only one model's rows are at hand, so no reference is checked. `CollectNames` doesn't run
    // either: missing or repeated references go unreported here.
    known.clear();
    std::map<std::string, std::string> depots;
    for (auto const* store : stores)
        if (SourceName(*store) == model)
            for (auto const& depot : store->DepotReferences())
                depots[depot] = CompileDepot(store->Model(), depot, rows);
    if (depots.empty()) errors.push_back("There is no model \"" + std::string(model) + "\"");
    return depots;
}

void DepotCompiler::CollectNames(SourceRows const& rows) {
    // Every store gets an entry, even without rows; otherwise references to its model would pass
    // unchecked.
    for (auto const* store : stores) known[std::string(store->Model().name)].clear();
    for (auto const& [name, modelRows] : rows) {
        auto const store = std::ranges::find_if(stores, [&](IStore const* each) { return SourceName(*each) == name; });
        if (store == stores.end()) {
            // Reported once for the model, at its first row; `front` needs one, and
            // `ReadSourceRows` makes an entry only together with a row.
            AddError(modelRows.front(), "There is no model \"" + name + "\"");
            continue;
        }
        auto& references = known[std::string((*store)->Model().name)];
        for (auto const& row : modelRows) {
            auto const& reference = row.Values["reference"];
            if (!reference.IsText() || reference.AsText().empty())
                AddError(row, "reference: Every row needs one");
            else if (!references.insert(reference.AsText()).second)
                AddError(row, "reference: Another row has the same");
        }
    }
}

std::string DepotCompiler::CompileDepot(RecordType const& model, std::string const& depot,
                                        std::vector<SourceRow> const& rows) {
    msgpack::sbuffer entities;
    uint32_t count = 0;
    for (auto const& row : rows) {
        // A buffer for each row: a failure halfway leaves no broken bytes among the entities.
        msgpack::sbuffer entity;
        try {
            // The language is what precedes the first hyphen, "de" for "de-GiftBox"; without a
            // hyphen the whole name is passed.
            RowPacker(entity, known).PackEntity(model, InLanguage(depot.substr(0, depot.find('-')), model, row.Values));
            entities.write(entity.data(), entity.size());
            ++count;
        } catch (std::exception const& error) {
            AddError(row, error.what());
        }
    }
    msgpack::sbuffer document;
    Packer packer(document);
    packer.pack_map(2);
    packer.pack("reference");
    packer.pack(depot);
    packer.pack("entities");
    // Written only now, as the header precedes the elements and counts just those that were
    // packed.
    packer.pack_array(count);
    document.write(entities.data(), entities.size());
    return Compressed({document.data(), document.size()});
}

void DepotCompiler::AddError(SourceRow const& row, std::string const& error) {
    auto const& reference = row.Values["reference"];
    errors.push_back(row.File.string() + ": " + (reference.IsText() ? reference.AsText() : "a row") + ": " + error);
}

}
