/*
 * Collects support cases in a file with one JSON object per line. Accept checks a case and appends
 * it, and ForgetCases rewrites the file without one player's cases. Both hold the mutex from
 * reading to writing, so no case gets lost between the two; Read itself takes no lock.
 */
#include "backend/support/SupportService.h"

#include "engine/services/SafeFile.h"

#include <fstream>
#include <httplib.h>

namespace {
constexpr std::size_t largestCase = 64 << 10;
constexpr int mostOfOneSender = 100;

// None for a line that was cut off.
std::optional<Json> CaseIn(std::string const& line) try {
    Json one = Json::Parse(line);
    return one.IsObject() ? std::optional(std::move(one)) : std::nullopt;
} catch (JsonError const&) {
    return std::nullopt;
}

bool EndsWithLine(std::filesystem::path const& file) {
    std::ifstream in(file, std::ios::binary);
    // Stepping back one byte fails in an empty file, which then counts as ended, so no blank line
    // is written.
    in.seekg(-1, std::ios::end);
    return !in || in.get() == '\n';
}
}

void SupportService::Serve(httplib::Server& server) {
    server.Post("/aid/api/opencase", [this](httplib::Request const& request, httplib::Response& response) {
        response.status = request.body.size() > largestCase ? 413 : Accept(request.body);
        response.set_content("{}", "application/json");
    });
}

int SupportService::Accept(std::string const& body) try {
    Json const sent = Json::Parse(body);
    if (!sent["email"].IsText() || !sent["text"].IsText() || !sent["category"].IsText()) return 400;
    std::lock_guard const lock(mutex);
    // This must be asked before the stream is opened, because opening creates the file.
    bool const isNew = !std::filesystem::exists(file);
    if (!isNew && std::filesystem::file_size(file) + body.size() > largestFile) return 507;
    auto const isHis = [&](Json const& one) { return one["guid"] == sent["guid"]; };
    // With 100 cases under the same guid already stored, the next one is refused.
    if (std::ranges::count_if(Read(), isHis) >= mostOfOneSender) return 429;
    std::ofstream out(file, std::ios::app);
    if (!isNew && !EndsWithLine(file)) out << '\n'; // the last one was cut off
    // Reading goes line by line, so Write has to give a single line. The flush makes a failed
    // write show in the stream's state before the status is chosen.
    out << sent.Write() << std::endl;
    return out ? 200 : 500;
} catch (JsonError const&) {
    return 400;
}

bool SupportService::ForgetCases(std::string const& player) try {
    std::lock_guard const lock(mutex);
    std::string kept;
    // Read skips lines it can't parse, so the rewrite drops those too.
    for (Json const& one : Read())
        if (one["guid"] != Json(player)) kept += one.Write() + "\n";
    if (std::filesystem::exists(file)) SafeFile::Write(file, kept);
    return true;
} catch (std::filesystem::filesystem_error const&) {
    return false;
}

std::vector<Json> SupportService::Cases() const {
    std::lock_guard const lock(mutex);
    return Read();
}

std::vector<Json> SupportService::Read() const {
    std::vector<Json> cases;
    std::ifstream in(file);
    for (std::string line; std::getline(in, line);)
        if (auto one = CaseIn(line)) cases.push_back(std::move(*one));
    return cases;
}
