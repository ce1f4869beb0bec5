// Accounts, and the tokens that all other services ask for. One gets into an account with a
// guest's secret, or with the one id that it has of a platform. Secrets are kept as digests only.
#pragma once
#include "data/local/Connection.h"
#include "engine/values/Json.h"

#include <httplib.h>
#include <map>
#include <mutex>
#include <set>

class LoginService {
public:
    static constexpr std::int64_t tokenSeconds = 3600;

    explicit LoginService(std::filesystem::path const& file);
    void Serve(httplib::Server& server);

    // Nobody for a token that is forged or too old.
    std::optional<std::string> PlayerOf(httplib::Request const& request) const;
    // The same, or a Refusal.
    std::string RequirePlayer(httplib::Request const& request) const;
    // In milliseconds since 1970; none for an unknown player.
    std::optional<std::int64_t> LastOnline(std::string const& user);
    // It is his own, or he has tried to link a credential of it.
    bool HasProvedToOwn(std::string const& user, std::string const& account);

    // Only a platform can tell whose proof a request shows. Those of a platform that was not added are all refused.
    using Verifier = std::function<std::optional<std::string>(Json const& proof)>;
    void AddPlatform(std::string const& kind, Verifier verifier);
    // His name and picture; the account stays.
    void ForgetPerson(std::string const& user);
    // The player's devices must sign in anew.
    void RevokeRefreshTokens(std::string const& user);

private:
    using Request = httplib::Request;
    using Answer = Json (LoginService::*)(Request const& request);
    httplib::Server::Handler Handle(Answer answer);

    Json LogIn(Request const& request);
    Json Refresh(Request const& request);
    Json Link(Request const& request);
    Json Unlink(Request const& request);
    Json LinkedProviders(Request const& request);
    Json MapFacebookIds(Request const& request);
    Json Rename(Request const& request);
    Json SetAvatar(Request const& request);

    std::string IdentityOf(std::string const& kind, Json const& proof) const;
    std::optional<std::string> OwnerOf(std::string const& kind, std::string const& identity);
    void Attach(std::string const& user, std::string const& kind, std::string const& identity);
    std::string NewUser(std::string const& user);
    std::optional<std::string> LostUser(Json const& proof);
    Json NewAccessToken(std::string const& user);
    std::string Signature(std::string_view text) const;

    std::mutex mutex;
    Com::Tarv::Sqlite::Connection data;
    std::string signingKey;
    std::map<std::string, Verifier> platforms;
    std::set<std::pair<std::string, std::string>> provedAccounts;
};
