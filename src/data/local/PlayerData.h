// A record of the player's progress: an item, a goal, a streak. Each is one row of a table that follows the player from
// device to device. A record class names its model and its members:
//
//     struct PlayerItem : PlayerRecord<PlayerItem> {
//         std::int64_t Quantity = 0;
//     };
//     template <> struct Describe<PlayerItem> {
//         static constexpr std::string_view model = "player_item";
//         static constexpr FieldList fields{Member<&PlayerItem::Quantity>};
//     };
//
//     auto gems = PlayerData::Read<PlayerItem>("gem");
//     gems->Quantity += 5;
//     gems->Write();
//
// Stores read their records once, when the game loads, and share them.
#pragma once
#include "engine/values/JsonRecords.h"

#include <set>

class PlayerData {
public:
    // The record's key among those of its model; never part of its JSON.
    std::string Reference;

    // Slots of one page in the paged collections.
    static constexpr int MAX_KEYS = 50;
    // Columns of the table.
    static constexpr char const* MODEL = "model";
    static constexpr char const* REFERENCE = "reference";
    static constexpr char const* DIRTY = "dirty";
    static constexpr char const* DELETED = "deleted";
    // Outside the table a row is named "model:reference".
    static constexpr char MODEL_REFERENCE_SEPARATOR = ':';
    using RowKeys = std::set<std::string>;

    // One row of the table. It is dirty until the server has it, and deleted until the server has forgotten it.
    struct DatabaseRecord {
        bool IsDirty = false;
        bool IsDeleted = false;
        std::string Reference;
        std::string Model;
        std::string Json;

        std::string Key() const { return Model + MODEL_REFERENCE_SEPARATOR + Reference; }
        // Nothing when the text can't be read; that has been reported then, and the row counts as damaged.
        std::optional<::Json> Content() const {
            std::optional<::Json> content;
            Read([&](::Json const& json) { content = json; });
            return content;
        }
        template <class Record> std::shared_ptr<Record> DeserializeData() const {
            std::shared_ptr<Record> record;
            Read([&](::Json const& json) { record = std::make_shared<Record>(FromJson<Record>(json)); });
            return record;
        }

    private:
        void Read(std::function<void(::Json const&)> const& convert) const;
    };

    // The default when there is no such record, or one that can't be read.
    template <class Record>
    static std::shared_ptr<Record> Read(std::string const& reference, std::shared_ptr<Record> defaultValue = nullptr) {
        auto const row = FindRow(Describe<Record>::model, reference);
        auto record = row ? row->template DeserializeData<Record>() : nullptr;
        if (!record) return defaultValue;
        record->Reference = reference;
        return record;
    }

    template <class Record> static std::vector<std::shared_ptr<Record>> ReadAllFromDB() {
        std::vector<std::shared_ptr<Record>> records;
        for (auto const& row : FindRows(Describe<Record>::model))
            if (auto record = row.template DeserializeData<Record>()) {
                record->Reference = row.Reference;
                records.push_back(std::move(record));
            }
        return records;
    }

    // Marks the records as deleted.
    static void DeleteAll();
    template <class Record> static void DeleteAll() { DeleteModel(Describe<Record>::model); }

    // What the synchronisation with the server works on.
    static std::optional<Json> ReadAsDictionary(std::string const& model, std::string const& reference);
    static void WriteEntry(std::string const& model, std::string const& reference, Json const& entry, bool setDirty);
    // Replaces everything by the server's copy: objects that name their row in the member "reference".
    static void WriteEntries(std::vector<Json> entries);

    // A row that could not be read once is held back, with whatever was written in its place, until the server's copy
    // of it has been asked for: the game went on as if it had never been there.
    static bool HasDamagedRows();
    // Those that the server has are put back; the others are free to go up again.
    static void RepairDamagedRows(std::vector<Json> const& serverCopy);

    // Without damaged ones.
    static std::vector<DatabaseRecord> ReadAllDirty();
    static int GetDirtyCount();
    // The server has the record as it stands here.
    template <class Record> static bool IsClean(Record const& record) {
        auto const row = FindRow(Describe<Record>::model, record.Reference);
        return row && !row->IsDirty;
    }
    static void SetAllDirtyFlags(bool dirty);
    // A row that was written again since it was read stays dirty.
    static void SetClean(std::vector<DatabaseRecord> const& uploaded);

    // False when the disk fails: then nothing may be loaded anew.
    static bool CanBeRead();

    static int GetDeletedCount();
    static RowKeys ReadAllDeleted() { return ReadDeleted(std::numeric_limits<int>::max()); }
    static RowKeys ReadDeleted(int numberOfEntriesToRead);
    // Removes deleted rows for good; one that came back to life meanwhile stays.
    static void DeleteLocal(RowKeys const& entriesToDelete);
    // The server may have deleted these rows: those that came back to life meanwhile must go up again.
    static void MarkRevivedAsDirty(RowKeys const& keys);
    static void DeleteAllLocal();

protected:
    PlayerData() = default;
    explicit PlayerData(std::string reference)
        : Reference(std::move(reference)) {}

    static void DeleteRow(std::string_view model, std::string const& reference);

private:
    static std::optional<DatabaseRecord> FindRow(std::string_view model, std::string const& reference);
    static std::vector<DatabaseRecord> FindRows(std::string_view model);
    static RowKeys DamagedKeys();
    static void DeleteModel(std::string_view model);
};

template <class Record> class PlayerRecord : public PlayerData {
public:
    PlayerRecord() = default;
    explicit PlayerRecord(std::string reference)
        : PlayerData(std::move(reference)) {}

    // Stored as a whole. A record written clean stays on this device until something marks it dirty.
    void Write(bool setDirty = true) const {
        WriteEntry(std::string(Describe<Record>::model), Reference, ToJson(static_cast<Record const&>(*this)),
                   setDirty);
    }
    // Writing a deleted record brings it back.
    void Delete() const { DeleteRow(Describe<Record>::model, Reference); }
};
