/*
 * Fetches the player's test groups from the service, keeps them in a file and in memory, and hands
 * them out as a list or as a map by test. A fetch runs from FetchAssignments through RollAll to
 * Accept, which parses the answer and saves it. Readers go through ABAssignments, which loads the
 * file on first use. Both sides meet in `saved`: new groups replace the pointer and leave the old
 * list alone, so whoever still holds that one sees no change. Fetching and reading throw until
 * Initialize has made the client.
 */
#include "data/targeting/ABAssignments.h"

#include "core/diagnostics/Log.h"
#include "core/numbers/Numbers.h"
#include "engine/frame/RunState.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Log.h"
#include "engine/services/SafeFile.h"
#include "engine/values/JsonRecords.h"

#include <algorithm>

namespace Com::Tarv::Trebbit {
namespace {

constexpr std::string_view rollAllPath = "/api/assignments/roll_all/entities/USER";
using Assignments = std::vector<ABAssignment>;
using Client = ApiClient::ApiClient;

std::unique_ptr<class TrebbitClient> client;
// Null means not loaded yet. A player without groups has an empty list here, for which the file
// isn't read again.
std::shared_ptr<Assignments const> saved;

class TrebbitClient : Client {
public:
    using Client::Client;

    void RollAll(std::string const& userId, ABTests::Texts const& criteria,
                 std::function<void(HttpResponse const&)> done) {
        Request({.Method = "POST",
                 .Address = std::string(rollAllPath) + "/" + userId,
                 .Headers = {{"Accept", "application/json"}, {"Content-Type", "application/json"}},
                 .Body = Json::Object().Set("filter_criteria", ToJson(criteria)).Write()},
                std::move(done));
    }
};

void EnsureIsInitialized() {
    if (!client) throw InvalidOperation("Trebbit: call ABTests.Initialize() before using the library.");
}

std::filesystem::path FilePath() { return DataFolder::Place("com.tarv.trebbit.store"); }

// All or nothing: one null item fails the whole list, so neither the file nor an answer is ever
// taken by half.
Assignments Parse(std::string_view text) {
    auto const json = Json::Parse(text);
    if (!json.IsArray()) throw InvalidFormat("A list of assignments was expected");
    Assignments assignments;
    for (auto const& item : json.Items()) {
        if (item.IsNull()) throw InvalidFormat("An assignment is missing");
        assignments.push_back(FromJson<ABAssignment>(item));
    }
    return assignments;
}

// A damaged file counts as none; the next fetch replaces it.
Assignments LoadFile() {
    try {
        auto const text = SafeFile::Read(FilePath());
        return text ? Parse(*text) : Assignments();
    } catch (std::exception const& damage) {
        Com::Tarv::Utilities::Log::Exception("Trebbit: the saved groups", damage);
        return {};
    }
}

// Only groups that were really assigned are kept.
void Save(Assignments assignments) {
    std::erase_if(assignments, [](ABAssignment const& one) { return one.AssignedGroup.value_or("").empty(); });
    // The file comes first. If writing throws, `saved` keeps the groups it had, and Accept reports
    // false.
    SafeFile::Write(FilePath(), ToJson(assignments).Write());
    saved = std::make_shared<Assignments const>(std::move(assignments));
}

// A failed request and an unusable answer both end as a logged false, and the groups in memory
// stay as they were.
bool Accept(HttpResponse const& response) {
    auto const request = "Trebbit: POST " + std::string(rollAllPath);
    if (!response.Succeeded()) {
        Log::Error(request + " failed - status: " + NumberText(response.Status) +
                   " message: " + response.Body.value_or(response.Error));
        return false;
    }
    try {
        Save(Parse(response.Body.value_or("")));
        return true;
    } catch (std::exception const& error) {
        Log::Error(request + " gave no usable groups: " + error.what() + "\n" + response.Body.value_or(""));
        return false;
    }
}
}

void ABTests::Initialize(std::unique_ptr<ApiClient::IApiConfig> config) {
    if (client) throw InvalidOperation("Trebbit has already been Initialized.");
    client = std::make_unique<TrebbitClient>(std::move(config));
    // Dropping both at the stop lets the next run call Initialize again and read its groups from
    // the file.
    RunStates::AtStop([] {
        client.reset();
        saved.reset();
    });
}

bool ABTests::Initialized() { return client != nullptr; }

void ABTests::FetchAssignments(std::string const& userId, Texts const& filterCriteria,
                               std::function<void(bool)> onComplete) {
    EnsureIsInitialized();
    client->RollAll(userId, filterCriteria, [onComplete = std::move(onComplete)](HttpResponse const& response) {
        // Saving comes before the callback, which can therefore read the new groups at once.
        bool const accepted = Accept(response);
        if (onComplete) onComplete(accepted);
    });
}

std::shared_ptr<Assignments const> ABTests::ABAssignments() {
    EnsureIsInitialized();
    if (!saved) saved = std::make_shared<Assignments const>(LoadFile());
    return saved;
}

ABTests::Texts ABTests::ABGroups() {
    Texts groups;
    // The local pointer keeps this list alive for the whole loop. When a test occurs twice in it,
    // the later entry wins.
    auto const assignments = ABAssignments();
    for (auto const& assignment : *assignments)
        if (assignment.TestName)
            groups.insert_or_assign(*assignment.TestName, assignment.GroupName);
        else
            Log::Warning("Trebbit: a group without a test is passed over");
    return groups;
}

// Needs no client. Without the reset, readers would go on getting the deleted groups from memory.
void ABTests::DeleteAllData() {
    std::filesystem::remove(FilePath());
    saved.reset();
}

}
