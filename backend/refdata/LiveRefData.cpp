/*
 * Compiles rows of reference data into depots and serves them from memory, together with a
 * manifest of checksums and the players' test groups. Changes by Publish, Set or Exchange go
 * through the compiler first and reach the depots only if it reports no errors. Rows from the
 * sources of AddRows are kept apart from the written ones and refreshed at each manifest request.
 * The public methods and the answers lock the mutex, while the private helpers rely on their
 * caller for that.
 */
#include "backend/refdata/LiveRefData.h"
#include "core/Failures.h"
#include "data/refdata/IStore.h"
#include "data/refdata/depots/DepotFileManager.h"
#include "engine/assets/Packaged.h"
#include "engine/services/Crypto.h"
#include "engine/services/SafeFile.h"

#include <algorithm>
#include <sstream>

LiveRefData::LiveRefData(std::vector<Com::Tarv::RefData::IStore*> stores)
    : compiler(stores) {
    std::map<std::string, std::string> shipped;
    // A depot whose file can't be read is left out, and requests for it then get 404.
    for (auto const* store : stores)
        for (auto const& depot : store->DepotReferences())
            if (auto content = SafeFile::Read(Com::Tarv::RefData::DepotFileManager::GetResourcesDepotFilePath(
                    Packaged::Folder() / "Refdata", depot)))
                shipped[depot] = std::move(*content);
    Keep(std::move(shipped));
}

LiveRefData::LiveRefData(std::vector<Com::Tarv::RefData::IStore*> stores, Com::Tarv::RefData::SourceRows sourceRows)
    : compiler(std::move(stores)) {
    Publish(std::move(sourceRows));
}

void LiveRefData::Publish(Com::Tarv::RefData::SourceRows newRows) {
    std::scoped_lock const lock(mutex);
    // Compiling comes before any member is replaced, so an error leaves rows and depots as they
    // were.
    auto compiled = compiler.Compile(newRows);
    if (!compiler.Errors().empty()) throw InvalidFormat(compiler.Errors().front());
    rows = std::move(newRows);
    // With nothing noted as added, the next manifest request sees the sources' rows as new and
    // compiles them in again.
    added.clear();
    Keep(std::move(compiled));
}

// Replaces depots by reference and leaves the others alone, which Recompile needs because it
// brings the depots of one model only.
void LiveRefData::Keep(std::map<std::string, std::string> compiled) {
    for (auto& [reference, content] : compiled)
        depots[reference] = {Crypto::Hex(Crypto::Md5(content)), std::move(content)};
}

void LiveRefData::Serve(httplib::Server& server) {
    server.Get("/refds/api/depots/manifest",
               [this](auto const& request, auto& response) { AnswerManifest(request, response); });
    server.Get("/refds/depots/(.+)", [this](auto const& request, auto& response) { AnswerDepot(request, response); });
    server.Post("/trebbit/api/assignments/roll_all/entities/USER/(.*)",
                [this](auto const& request, auto& response) { AnswerGroups(request, response); });
}

void LiveRefData::Set(std::string const& model, std::string const& reference, std::string const& field, Json value) {
    std::scoped_lock const lock(mutex);
    auto& modelRows = RowsOf(model);
    auto const row =
        std::ranges::find_if(modelRows, [&](auto const& each) { return each.Values["reference"] == Json(reference); });
    if (row == modelRows.end()) throw KeyNotFound("There is no row " + reference);
    // Recompile works on the stored rows, so the change must be made first and taken back if it
    // fails. The depots need no such step, as a failed compile does not touch them.
    Json const before = row->Values;
    row->Values.Set(field, std::move(value));
    try {
        Recompile(model);
    } catch (...) {
        row->Values = before;
        throw;
    }
}

Json LiveRefData::Row(std::string const& model, std::string const& reference) {
    std::scoped_lock const lock(mutex);
    // Looks through the written rows only, not those from the sources of AddRows.
    for (auto const& row : RowsOf(model))
        if (row.Values["reference"] == Json(reference)) return row.Values;
    return {};
}

std::vector<Com::Tarv::RefData::SourceRow> LiveRefData::Exchange(std::string const& model,
                                                                 std::vector<Com::Tarv::RefData::SourceRow> newRows) {
    std::scoped_lock const lock(mutex);
    // RowsOf loads the shipped rows if need be, so the caller gets real former rows back even when
    // this model was not used before.
    auto before = std::exchange(RowsOf(model), std::move(newRows));
    try {
        Recompile(model);
    } catch (...) {
        RowsOf(model) = std::move(before);
        throw;
    }
    return before;
}

void LiveRefData::AddRows(std::function<Com::Tarv::RefData::SourceRows()> source) {
    std::scoped_lock const lock(mutex);
    // The source is first called at the next manifest request, with the mutex held, so it must not
    // call this object's locking methods.
    sources.push_back(std::move(source));
}

std::vector<Com::Tarv::RefData::SourceRow>& LiveRefData::RowsOf(std::string const& model) {
    if (!rows.contains(model))
        rows[model] = Com::Tarv::RefData::ReadSourceRows(Packaged::Folder() / "server/rows", model)[model];
    return rows[model];
}

void LiveRefData::Recompile(std::string const& model) {
    // This is a copy, so that the added rows do not end up among the written ones.
    auto all = RowsOf(model);
    all.insert(all.end(), added[model].begin(), added[model].end());
    auto compiled = compiler.CompileAlone(model, all);
    if (!compiler.Errors().empty()) throw InvalidFormat(compiler.Errors().front());
    Keep(std::move(compiled));
}

void LiveRefData::TakeAddedRows() {
    Com::Tarv::RefData::SourceRows now;
    // Models that had added rows get an empty entry first. If the sources now give none for such a
    // model, the comparison below still notices it, and its old rows disappear.
    for (auto const& [model, before] : added) now[model];
    for (auto const& source : sources)
        for (auto const& [model, more] : source()) now[model].insert(now[model].end(), more.begin(), more.end());
    auto const values = [](auto const& row) -> Json const& { return row.Values; };
    for (auto& [model, modelRows] : now) {
        // Compares the values in order and skips unchanged models, which saves compiling at every
        // manifest request.
        if (std::ranges::equal(modelRows, added[model], {}, values, values)) continue;
        // Recompile reads the added rows from the member, so they must be stored before it runs.
        added[model] = std::move(modelRows);
        Recompile(model);
    }
}

void LiveRefData::PutIntoGroup(std::string const& userId, std::string const& test, std::string const& group) {
    std::scoped_lock const lock(mutex);
    groups[userId].Add(Json::Object()
                           .Set("testName", test)
                           .Set("state", "active")
                           .Set("groupName", group)
                           .Set("assignedGroup", group));
}

void LiveRefData::AnswerManifest(httplib::Request const& request, httplib::Response& response) {
    std::scoped_lock const lock(mutex);
    // This has to come before the checksums are read, so that they fit the current rows.
    TakeAddedRows();
    auto list = Json::Array();
    std::istringstream references(request.get_param_value("depotReferences"));
    // Unknown references are dropped silently: "a,x,b" without a depot x lists a and b. The url
    // leaves out the /refds prefix under which Serve routes it.
    for (std::string reference; std::getline(references, reference, ',');)
        if (auto const depot = depots.find(reference); depot != depots.end())
            list.Add(Json::Object()
                         .Set("reference", reference)
                         .Set("url", "/depots/" + reference)
                         .Set("checksum", depot->second.Checksum));
    response.set_content(Json::Object().Set("buildId", "local").Set("depots", list).Write(), "application/json");
}

void LiveRefData::AnswerDepot(httplib::Request const& request, httplib::Response& response) {
    std::scoped_lock const lock(mutex);
    // The sources are not asked here, so the content fits the last manifest unless rows were
    // changed in between.
    auto const depot = depots.find(request.matches[1].str());
    if (depot == depots.end())
        response.status = 404;
    else
        response.set_content(depot->second.Content, "application/msgpack");
}

void LiveRefData::AnswerGroups(httplib::Request const& request, httplib::Response& response) {
    std::scoped_lock const lock(mutex);
    auto const player = groups.find(request.matches[1].str());
    response.set_content(player == groups.end() ? "[]" : player->second.Write(), "application/json");
}
