/*
 * Keeps named texts per player in an SQLite table and answers three HTTP routes about players. The
 * routes go through Handle, which finds the signed-in player and runs one member function under
 * the mutex. OwnFields and StoreFields work on the table. QueryUsers builds its answer from
 * LoginService and InventoryService instead, so texts that a player stored do not show up there.
 */
#include "backend/profiles/ProfileService.h"

#include "backend/Refusal.h"
#include "backend/inventory/InventoryService.h"
#include "backend/login/LoginService.h"

ProfileService::ProfileService(std::filesystem::path const& file, LoginService& login, InventoryService& inventory)
    : accounts(login)
    , belongings(inventory)
    , data(file) {
    // The key over user and name leaves one value per field, which is what lets INSERT OR REPLACE
    // in StoreFields overwrite the old one.
    data.Execute("CREATE TABLE IF NOT EXISTS fields (user TEXT NOT NULL, name TEXT NOT NULL, value TEXT NOT NULL, "
                 "PRIMARY KEY (user, name));");
}

void ProfileService::Serve(httplib::Server& server) {
    server.Get("/userprofiles/api/user/([^/]+)", Handle(&ProfileService::OwnFields));
    server.Post("/userprofiles/api/fields/?", Handle(&ProfileService::StoreFields));
    server.Post("/userprofiles/api/query_users/?", Handle(&ProfileService::QueryUsers));
}

httplib::Server::Handler ProfileService::Handle(Answer answer) {
    return [this, answer](Request const& request, httplib::Response& response) {
        // The handlers share one connection, so the lock covers the whole answer. ForgetFields
        // takes the same non-recursive mutex and must not be called from inside a handler.
        std::lock_guard lock(mutex);
        AnswerInTransaction(data, response, [&] { return (this->*answer)(accounts.RequirePlayer(request), request); });
    };
}

Json ProfileService::OwnFields(std::string const& user, Request const& request) {
    if (request.matches[1] != user) throw Refusal{403, "This profile is somebody else's"};
    // Commas at both ends make only whole names match: "level,xp" becomes ",level,xp,", where
    // ",xp," is found but ",x," is not.
    std::string const wanted = "," + request.get_param_value("fields") + ",";
    Json fields = Json::Object();
    for (auto rows = data.Query({"SELECT name, value FROM fields WHERE user = @0;", {user}}); rows.Next();) {
        auto const name = rows.Get<std::string>(0);
        if (!request.has_param("fields") || wanted.find("," + name + ",") != wanted.npos)
            fields.Set(name, rows.Get<std::string>(1));
    }
    return fields;
}

Json ProfileService::StoreFields(std::string const& user, Request const& request) {
    Json const fields = Json::Parse(request.body);
    for (auto const& [name, value] : fields.Members())
        data.Execute(
            {"INSERT OR REPLACE INTO fields (user, name, value) VALUES (@0, @1, @2);", {user, name, value.AsText()}});
    return Json::Object();
}

void ProfileService::ForgetFields(std::string const& user) {
    std::lock_guard lock(mutex);
    data.Execute({"DELETE FROM fields WHERE user = @0;", {user}});
}

Json ProfileService::QueryUsers(std::string const& user, Request const& request) {
    Json const query = Json::Parse(request.body);
    Json profiles = Json::Array();
    for (Json const& id : query["user_ids"].Items()) {
        Json const known = PublicFields(id.AsText(), accounts.HasProvedToOwn(user, id.AsText()));
        // Unknown ids are left out, so the answer can be shorter than the list that was asked for.
        if (known.IsNull()) continue;
        Json profile = Json::Object().Set("user_id", id);
        // A field that PublicFields did not give is skipped without an error, as is the purse of
        // an account not proved to be the asker's.
        for (Json const& field : query["fields"].Items())
            if (Json const* value = known.Find(field.AsText())) profile.Set(field.AsText(), *value);
        profiles.Add(std::move(profile));
    }
    return profiles;
}

// Null for an unknown player.
Json ProfileService::PublicFields(std::string const& user, bool withPurse) {
    auto const lastOnline = accounts.LastOnline(user);
    if (!lastOnline) return {};
    Json fields = Json::Object().Set("last_online", std::to_string(*lastOnline));
    // Without the record or its member the field stays unset. Values go out as text, so a quantity
    // of 250 becomes "250".
    auto const copy = [&](char const* field, std::string const& key, char const* member) {
        Json const record = belongings.Record(user, key);
        if (Json const* value = record.IsObject() ? record.Find(member) : nullptr)
            fields.Set(field, value->IsText() ? value->AsText() : value->Write());
    };
    copy("level", "user_data:level", "value");
    copy("league_tier", "user_data:leagues.most_recent_tier_ref", "value");
    copy("xp", "player_item:xp", "quantity");
    if (withPurse) {
        copy("soft_currency", "player_item:soft_currency", "quantity");
        copy("hard_currency", "player_item:hard_currency", "quantity");
    }
    return fields;
}
