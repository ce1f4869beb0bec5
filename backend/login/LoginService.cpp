/*
 * Keeps accounts, credentials and token digests in an SQLite file and answers the requests to sign
 * in, link and rename. LogIn and Link turn a proof into an identity, look up its owner and attach
 * it to a user; LogIn and Refresh then hand out an access token. The other handlers find their
 * player through RequirePlayer, which checks the token's signature and age without a query. Handle
 * holds the one mutex for the whole of a request, and the public methods that touch shared state
 * take the same mutex.
 */
#include "backend/login/LoginService.h"

#include "backend/Refusal.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimeTools.h"
#include "engine/services/Crypto.h"
#include "engine/services/Guid.h"

#include <regex>

namespace {

constexpr std::string_view guest = "guest";

std::string NewSecret() { return Crypto::Hex(Crypto::RandomBytes(24)); }
std::string DigestOf(std::string const& secret) { return Crypto::Hex(Crypto::Sha256(secret)); }
std::int64_t MillisecondsNow() { return DateTimeExtensions::MillisecondsSinceEpoch(DeviceClock::UtcNow()); }
Json Done() { return Json::Object().Set("message", "OK").Set("status", 200); }

// Takes the first column of the first row; nothing when there is no row.
std::optional<std::string> FirstText(Com::Tarv::Sqlite::Rows rows) {
    return rows.Next() ? std::optional(rows.Get<std::string>(0)) : std::nullopt;
}

Refusal LinkConflict(char const* reason, std::string const& otherUser) {
    return {409,
            Json::Object().Set("conflictingUser", otherUser).Set("reason", reason).Set("result", "NOT_LINKED").Write()};
}

}

LoginService::LoginService(std::filesystem::path const& file)
    : data(file) {
    data.Execute("BEGIN;"
                 "CREATE TABLE IF NOT EXISTS signing (key TEXT NOT NULL);"
                 "CREATE TABLE IF NOT EXISTS users (id TEXT PRIMARY KEY NOT NULL, name TEXT, avatar TEXT);"
                 "CREATE TABLE IF NOT EXISTS visits (user TEXT PRIMARY KEY NOT NULL, time INTEGER NOT NULL);"
                 "CREATE TABLE IF NOT EXISTS credentials (kind TEXT NOT NULL, identity TEXT NOT NULL, "
                 "user TEXT NOT NULL, PRIMARY KEY (kind, identity));"
                 "CREATE TABLE IF NOT EXISTS refresh_tokens (digest TEXT PRIMARY KEY NOT NULL, user TEXT NOT NULL);");
    // Inserts a key only while the table is empty. The key thus outlasts a restart, and so do the
    // tokens signed with it. It also guarantees the row that is read below.
    data.Execute({"INSERT INTO signing SELECT @0 WHERE NOT EXISTS (SELECT * FROM signing);", {NewSecret()}});
    data.Execute("COMMIT;");
    signingKey = *FirstText(data.Query({"SELECT key FROM signing;"}));
}

void LoginService::Serve(httplib::Server& server) {
    server.Post("/pelm/api/login/(\\w+)", Handle(&LoginService::LogIn));
    server.Post("/pelm/api/refresh", Handle(&LoginService::Refresh));
    server.Get("/pelm/api/link/providers", Handle(&LoginService::LinkedProviders));
    server.Post("/pelm/api/link/(\\w+)", Handle(&LoginService::Link));
    server.Post("/pelm/api/unlink/(\\w+)", Handle(&LoginService::Unlink));
    server.Get("/pelm/api/facebook/identityMapping", Handle(&LoginService::MapFacebookIds));
    server.Post("/pelm/api/users/update", Handle(&LoginService::Rename));
    server.Post("/pelm/api/avatars", Handle(&LoginService::SetAvatar));
    server.Put("/pelm/api/avatars", Handle(&LoginService::SetAvatar));
}

// The mutex is not recursive: an answer that called LastOnline, HasProvedToOwn or another locking
// method would lock it twice. PlayerOf and RequirePlayer take no lock, so answers may call them.
httplib::Server::Handler LoginService::Handle(Answer answer) {
    return [this, answer](Request const& request, httplib::Response& response) {
        std::lock_guard lock(mutex);
        AnswerInTransaction(data, response, [&] { return (this->*answer)(request); });
    };
}

// The kind must be spelled as in the request's path, since IdentityOf looks it up by that word.
// Adding a kind again replaces its verifier.
void LoginService::AddPlatform(std::string const& kind, Verifier verifier) {
    std::lock_guard lock(mutex);
    platforms[kind] = std::move(verifier);
}

// The time is that of the last access token made for him, by LogIn or Refresh, not of his last
// request.
std::optional<std::int64_t> LoginService::LastOnline(std::string const& user) {
    std::lock_guard lock(mutex);
    auto rows = data.Query({"SELECT time FROM visits WHERE user = @0;", {user}});
    return rows.Next() ? std::optional(rows.Get<std::int64_t>(0)) : std::nullopt;
}

// The pairs come from Link and live in memory only, so after a restart he has to try the link
// again.
bool LoginService::HasProvedToOwn(std::string const& user, std::string const& account) {
    std::lock_guard lock(mutex);
    return user == account || provedAccounts.contains({user, account});
}

// Tokens.

std::string LoginService::Signature(std::string_view text) const {
    return Crypto::ToBase64Url(Crypto::HmacSha256(signingKey, text));
}

// Builds a JWT: header, claims and signature, each in base64url and joined by dots. The claims
// count in seconds, visits and timestamp in milliseconds: at 5000500 ms, iat is 5000 and exp 8600.
Json LoginService::NewAccessToken(std::string const& user) {
    std::int64_t const now = MillisecondsNow();
    data.Execute({"INSERT OR REPLACE INTO visits (user, time) VALUES (@0, @1);", {user, now}});
    Json const claims =
        Json::Object().Set("iss", "pelm").Set("sub", user).Set("iat", now / 1000).Set("exp", now / 1000 + tokenSeconds);
    std::string const text =
        Crypto::ToBase64Url(R"({"alg":"HS256","typ":"JWT"})") + "." + Crypto::ToBase64Url(claims.Write());
    return Json::Object().Set("access_token", text + "." + Signature(text)).Set("timestamp", std::to_string(now));
}

// Works on the signing key alone, which does not change after construction, and therefore needs
// neither lock nor query.
std::optional<std::string> LoginService::PlayerOf(Request const& request) const {
    constexpr std::string_view scheme = "Bearer ";
    std::string const header = request.get_header_value("Authorization");
    auto const end = header.rfind('.');
    // A missing header reads as empty text and ends here. The scheme has no dot, so a dot that is
    // found lies behind it and the length below cannot wrap around.
    if (!header.starts_with(scheme) || end == header.npos) return std::nullopt;
    std::string const text = header.substr(scheme.size(), end - scheme.size());
    // Digests are compared, so that the time this takes tells nothing of the signature.
    if (DigestOf(header.substr(end + 1)) != DigestOf(Signature(text))) return std::nullopt;
    // Parsed only after the signature has matched, so the claims are those that NewAccessToken
    // wrote, and decoding them can be relied on.
    Json const claims = Json::Parse(*Crypto::FromBase64Url(text.substr(text.find('.') + 1)));
    // The second named by exp already counts as too late.
    if (claims["exp"].AsInteger() <= MillisecondsNow() / 1000) return std::nullopt;
    return claims["sub"].AsText();
}

std::string LoginService::RequirePlayer(Request const& request) const {
    if (auto const user = PlayerOf(request)) return *user;
    throw Refusal{401, "Nobody is signed in with this token"};
}

// The refresh token itself stays as it is and can be used again until RevokeRefreshTokens deletes
// it.
Json LoginService::Refresh(Request const& request) {
    std::string const digest = DigestOf(Json::Parse(request.body)["refresh_token"].AsText());
    auto const user = FirstText(data.Query({"SELECT user FROM refresh_tokens WHERE digest = @0;", {digest}}));
    if (!user) throw Refusal{401, "This refresh token is not known"};
    return NewAccessToken(*user);
}

void LoginService::ForgetPerson(std::string const& user) {
    std::lock_guard lock(mutex);
    data.Execute({"UPDATE users SET name = NULL, avatar = NULL WHERE id = @0;", {user}});
}

// Access tokens already handed out work until they expire, up to tokenSeconds later, because
// PlayerOf does not ask the database.
void LoginService::RevokeRefreshTokens(std::string const& user) {
    std::lock_guard lock(mutex);
    data.Execute({"DELETE FROM refresh_tokens WHERE user = @0;", {user}});
}

// Credentials.

std::string LoginService::IdentityOf(std::string const& kind, Json const& proof) const {
    // A guest's identity is the digest of his secret, so the credentials table never holds the
    // secret itself.
    if (kind == guest) return DigestOf(proof["credential"].AsText());
    auto const platform = platforms.find(kind);
    // A kind without a verifier and a proof that its verifier rejects end in the same refusal.
    if (auto const identity = platform == platforms.end() ? std::nullopt : platform->second(proof)) return *identity;
    throw Refusal{401, "The platform does not confirm this sign-in"};
}

std::optional<std::string> LoginService::OwnerOf(std::string const& kind, std::string const& identity) {
    return FirstText(data.Query({"SELECT user FROM credentials WHERE kind = @0 AND identity = @1;", {kind, identity}}));
}

// Kind and identity form the primary key, so a credential that belonged to someone else moves to
// this user instead of being doubled.
void LoginService::Attach(std::string const& user, std::string const& kind, std::string const& identity) {
    data.Execute(
        {"INSERT OR REPLACE INTO credentials (kind, identity, user) VALUES (@0, @1, @2);", {kind, identity, user}});
}

// A plain INSERT, which fails for an id that is already listed; LostUser therefore counts first.
std::string LoginService::NewUser(std::string const& user) {
    data.Execute({"INSERT INTO users (id) VALUES (@0);", {user}});
    return user;
}

// When this service has lost its file, a guest's device still knows who he is.
std::optional<std::string> LoginService::LostUser(Json const& proof) {
    // The whole text must have this form, in lower case: 8, 4, 4, 4 and 12 hex digits. Static, so
    // that the pattern is compiled once.
    static std::regex const made("[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}");
    std::string const user = proof["user_id"].IsText() ? proof["user_id"].AsText() : "";
    if (!std::regex_match(user, made)) return std::nullopt;
    // An id that is still listed yields nothing, and LogIn goes on as if none had been named.
    if (data.Number({"SELECT COUNT(*) FROM users WHERE id = @0;", {user}}) > 0) return std::nullopt;
    return NewUser(user);
}

// A guest without a credential gets one, and with it an account; so does whoever comes from a platform for the first
// time. Nobody gets into an account that is listed by naming it.
Json LoginService::LogIn(Request const& request) {
    std::string const kind = request.matches[1];
    Json proof = Json::Parse(request.body);
    bool const newGuest = kind == guest && proof["credential"].AsText().empty();
    // Put into the proof before IdentityOf runs, so that the new secret's digest is what gets
    // attached and the secret itself can be returned at the end.
    if (newGuest) proof.Set("credential", NewSecret());

    std::string const identity = IdentityOf(kind, proof);
    auto user = OwnerOf(kind, identity);
    if (!user) {
        // The order matters: a guest whose id is gone from the table gets it back first. Only then
        // is an unknown secret refused, and only new guests and platform users reach the fresh id.
        if (kind == guest) user = LostUser(proof);
        if (!user && kind == guest && !newGuest) throw Refusal{401, "This guest is not known"};
        if (!user) user = NewUser(Guid::New());
        Attach(*user, kind, identity);
    }

    std::string const refreshToken = NewSecret();
    // Each sign-in adds a token of its own, so several devices of a player stay signed in side by
    // side.
    data.Execute({"INSERT INTO refresh_tokens (digest, user) VALUES (@0, @1);", {DigestOf(refreshToken), *user}});
    return NewAccessToken(*user)
        .Set("refresh_token", refreshToken)
        .Set("credential", kind == guest ? proof["credential"].AsText() : "");
}

Json LoginService::Link(Request const& request) {
    std::string const user = RequirePlayer(request);
    std::string const kind = request.matches[1];
    // An earlier secret stays good: a device may still have nothing else.
    if (kind == guest) {
        std::string const secret = NewSecret();
        // The new digest makes a new row, so a user can have several guest credentials, while a
        // platform gives him one at most.
        Attach(user, kind, DigestOf(secret));
        return Json::Object().Set("credential", secret);
    }
    Json const proof = Json::Parse(request.body);
    std::string const identity = IdentityOf(kind, proof);
    auto const owner = OwnerOf(kind, identity);
    // A credential without an owner also differs from the user, so it comes in here too. With
    // force set, both conflicts are skipped and the link goes through.
    if (owner != user && proof["force"] != Json(true)) {
        // IdentityOf has confirmed the proof by now, so he holds a credential of the other
        // account. Noted before the throw, and in memory, where undoing database changes does not
        // reach it.
        if (owner) provedAccounts.emplace(user, *owner);
        if (owner) throw LinkConflict("CREDENTIAL_LINKED_TO_ANOTHER_USER", *owner);
        if (data.Number({"SELECT COUNT(*) FROM credentials WHERE user = @0 AND kind = @1;", {user, kind}}) > 0)
            throw LinkConflict("USER_LINKED_TO_ANOTHER_CREDENTIAL", "");
    }
    // Removes his former credential of this platform, which has another identity and would not be
    // replaced by Attach. A forced link also takes the new one from its previous owner.
    data.Execute({"DELETE FROM credentials WHERE user = @0 AND kind = @1;", {user, kind}});
    Attach(user, kind, identity);
    return Json::Object().Set("reason", "SUCCESS").Set("result", "LINKED");
}

// The word "all" in the path removes every kind, guest credentials included. RequirePlayer runs
// while the arguments are built, so without a valid token nothing is deleted.
Json LoginService::Unlink(Request const& request) {
    data.Execute({"DELETE FROM credentials WHERE user = @0 AND (kind = @1 OR @1 = 'all');",
                  {RequirePlayer(request), request.matches[1].str()}});
    return Done();
}

// DISTINCT matters for guests, who can have several rows of one kind.
Json LoginService::LinkedProviders(Request const& request) {
    Json providers = Json::Array();
    auto rows = data.Query({"SELECT DISTINCT UPPER(kind) FROM credentials WHERE user = @0 AND kind != 'apple';",
                            {RequirePlayer(request)}});
    while (rows.Next()) providers.Add(rows.Get<std::string>(0));
    return Json::Object().Set("providers", providers);
}

// Any signed-in player may ask, so the returned id is not used. Ids without an account are left
// out of the answer.
Json LoginService::MapFacebookIds(Request const& request) {
    RequirePlayer(request);
    Json mappings = Json::Object();
    // One client repeats the parameter, the other joins the ids by commas.
    for (std::size_t i = 0; i < request.get_param_value_count("facebookIds"); ++i) {
        // Both forms can be mixed: "7,8" followed by a second parameter "9" looks up three ids.
        std::istringstream ids(request.get_param_value("facebookIds", i));
        for (std::string id; std::getline(ids, id, ',');)
            if (auto const user = OwnerOf("facebook", id)) mappings.Set(id, *user);
    }
    return Json::Object().Set("mappings", mappings);
}

// RequirePlayer throws before the update runs, so the name changes only for the token's own
// player.
Json LoginService::Rename(Request const& request) {
    std::string const name = Json::Parse(request.body)["name"].AsText();
    data.Execute({"UPDATE users SET name = @1 WHERE id = @0;", {RequirePlayer(request), name}});
    return Json::Object().Set("name", name);
}

Json LoginService::SetAvatar(Request const& request) {
    data.Execute({"UPDATE users SET avatar = @1 WHERE id = @0;",
                  {RequirePlayer(request), Json::Parse(request.body)["image_url"].AsText()}});
    return Done();
}
