/*
 * Reads the source rows of a model from the packaged folder at the first request and answers later
 * ones from memory.
 */
#include "backend/leagues/ShippedRows.h"

#include "data/refdata/depots/DepotCompiler.h"
#include "engine/assets/Packaged.h"

#include <mutex>

// The lock is held while reading, so a second caller waits rather than seeing a half-filled list.
// Entries of a std::map do not move, so references handed out earlier outlive the adding of other
// models.
std::vector<Json> const& ShippedRows(std::string_view model) {
    static std::mutex mutex;
    static std::map<std::string, std::vector<Json>, std::less<>> read;
    std::lock_guard const lock(mutex);
    auto const [rows, isNew] = read.try_emplace(std::string(model));
    if (isNew)
        for (auto& [name, written] : Com::Tarv::RefData::ReadSourceRows(Packaged::Folder() / "server/rows", model))
            for (auto& row : written) rows->second.push_back(std::move(row.Values));
    return rows->second;
}

Json const* ShippedRow(std::string_view model, std::string_view reference) {
    for (Json const& row : ShippedRows(model))
        if (row["reference"].AsText() == reference) return &row;
    return nullptr;
}

std::int64_t NumberIn(Json const& row, std::string_view field) {
    Json const* value = row.Find(field);
    return value ? value->AsInteger() : 0;
}
