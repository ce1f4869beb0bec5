/*
 * Serves question packs from memory, as a list and one by one. Packs reads the folder at its first
 * call and later returns the same map, to which Offer adds through Keep. Packs, Keep and List take
 * no lock themselves, so their callers must hold the mutex.
 */
#include "backend/questions/QuestionService.h"

#include "engine/services/SafeFile.h"
#include "engine/values/JsonRecords.h"

#include <httplib.h>

void QuestionService::Serve(httplib::Server& server) {
    server.Get(Path, [this](httplib::Request const& request, httplib::Response& response) {
        std::lock_guard const lock(mutex);
        response.set_content(List(request.local_addr + ":" + std::to_string(request.local_port)).Write(),
                             "application/json");
    });
    server.Get(std::string(Path) + R"(/([\w-]+))",
               [this](httplib::Request const& request, httplib::Response& response) {
                   std::lock_guard const lock(mutex);
                   auto const pack = Packs().find(request.matches[1].str());
                   response.status = pack == Packs().end() ? 404 : 200;
                   if (pack != Packs().end()) response.set_content(pack->second.Text, "application/json");
               });
}

void QuestionService::Offer(std::string const& packText) {
    std::lock_guard const lock(mutex);
    // The folder has to be read first; otherwise a later first read could replace this pack with
    // an older file of the same reference.
    Packs();
    Keep(packText);
}

auto QuestionService::Packs() -> std::map<std::string, OfferedPack>& {
    // The flag is set whether or not the folder exists, so it is looked for only once.
    if (std::exchange(folderRead, true) || !std::filesystem::is_directory(folder)) return packs;
    for (auto const& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == ".json") Keep(SafeFile::Read(file.path()).value());
    return packs;
}

void QuestionService::Keep(std::string const& packText) {
    auto listing = FromJson<Factory::Pack>(Json::Parse(packText));
    // The list needs no questions; the full text is kept beside it for the pack's own address.
    listing.Categories.clear();
    packs[listing.Reference] = {listing, packText};
}

Json QuestionService::List(std::string const& host) {
    std::vector<Factory::Pack> list;
    for (auto const& [reference, pack] : Packs()) {
        // The address is set on a copy, since it depends on the host that this request reached.
        list.push_back(pack.Listing);
        list.back().Url = "http://" + host + Path + "/" + reference;
    }
    return ToJson(list);
}
