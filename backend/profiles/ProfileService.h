// Named texts about each player. He reads and writes his own; of others he sees level, league and last visit, and the
// purse only of an account that he has proved to be his, too.
#pragma once
#include "data/local/Connection.h"
#include "engine/values/Json.h"

#include <httplib.h>
#include <mutex>

class InventoryService;
class LoginService;

class ProfileService {
public:
    ProfileService(std::filesystem::path const& file, LoginService& login, InventoryService& inventory);
    void Serve(httplib::Server& server);

    void ForgetFields(std::string const& user);

private:
    using Request = httplib::Request;
    using Answer = Json (ProfileService::*)(std::string const& user, Request const& request);
    httplib::Server::Handler Handle(Answer answer);

    Json OwnFields(std::string const& user, Request const& request);
    Json StoreFields(std::string const& user, Request const& request);
    Json QueryUsers(std::string const& user, Request const& request);
    Json PublicFields(std::string const& user, bool withPurse);

    LoginService& accounts;
    InventoryService& belongings;
    std::mutex mutex;
    Com::Tarv::Sqlite::Connection data;
};
