// Offers packs of questions beyond those that ship with the game: one list, and each pack at an address of its own.
#pragma once
#include "engine/values/Json.h"
#include "match/questions/records/Pack.h"

#include <filesystem>
#include <map>
#include <mutex>

namespace httplib {
class Server;
}

class QuestionService {
public:
    static constexpr char const* Path = "/factory/api/packs";

    // Every JSON file in the folder is a pack. They are read at the first request.
    explicit QuestionService(std::filesystem::path packFolder)
        : folder(std::move(packFolder)) {}
    void Serve(httplib::Server& server);

    // A new pack, or another version of one that is on offer.
    void Offer(std::string const& packText);

private:
    struct OfferedPack {
        Factory::Pack Listing; // without its address and its questions
        std::string Text;
    };
    std::map<std::string, OfferedPack>& Packs();
    void Keep(std::string const& packText);
    Json List(std::string const& host);

    std::filesystem::path folder;
    std::mutex mutex;
    bool folderRead = false;
    std::map<std::string, OfferedPack> packs; // by reference
};
