// Kits that can sign in, in place of those that this machine lacks.
#pragma once
#include "backend/LocalServer.h"
#include "backend/login/LoginService.h"
#include "services/social/platforms/FacebookSdk.h"
#include "services/social/platforms/GamesService.h"

// Puts itself in the kit's place when constructed and clears that place when destroyed, so it has
// to live as long as the game may ask for the kit. Requests are answered inside the call, before
// it returns, from the public fields, which a test sets beforehand.
class TestFacebook : public FacebookSdk {
public:
    TestFacebook() { Replace(this); }
    ~TestFacebook() override { Replace(nullptr); }

    static void TrustedBy(LocalServer& services) {
        // A proof holds only if its token is "token of " followed by the id in the same proof, the
        // prefix that CurrentAccessToken puts before Id. Any other token gives nullopt, and thus
        // no account id.
        services.Get<LoginService>().AddPlatform("facebook", [](Json const& proof) -> std::optional<std::string> {
            std::string const id = proof["facebook_id"].Write();
            return proof["access_token"] == Json("token of " + id) ? std::optional(id) : std::nullopt;
        });
    }

    bool IsAvailable() const override { return true; }
    bool IsInitialized() const override { return true; }
    void LogInWithReadPermissions(std::vector<std::string> const&, OnResult done) override {
        // Set before `done` runs, so that the callback already finds the token through
        // CurrentAccessToken. A cancelled attempt also ends an earlier login.
        loggedIn = !Cancels;
        done({.Cancelled = Cancels});
    }
    void LogOut() override { loggedIn = false; }
    std::optional<AccessToken> CurrentAccessToken() const override {
        return loggedIn ? std::optional(AccessToken{"token of " + Id, Id}) : std::nullopt;
    }
    void GraphGet(std::string const& path, Parameters const&, OnResult done) override {
        // The order matters: a path with "picture" anywhere in it gets the shared texture, or an
        // error while none is set. Only the exact path "me/friends" gets Friends, and whatever
        // remains gets the fixed profile.
        if (path.find("picture") != path.npos) return done({.Error = Picture ? "" : "No picture", .Picture = Picture});
        if (path == "me/friends") return done({.RawResult = Friends});
        done({.RawResult = R"({"email": "ada@example.org", "first_name": "Ada", "last_name": "Lovelace"})"});
    }

    std::string Id = "1815";
    std::string Friends = R"({"data": []})";
    bool Cancels = false;
    std::shared_ptr<Texture const> Picture; // everybody's

private:
    bool loggedIn = false;
};

// Signs in one fixed user without asking. His Id travels as the auth code from
// RequestServerSideAccess, and the login service that TrustedBy has set up takes the text of that
// code as the account's id, so "g42" comes out as "g42". Authenticate must therefore run before
// access is requested.
class TestGamesService : public GamesService {
public:
    TestGamesService() { Replace(this); }
    ~TestGamesService() override { Replace(nullptr); }

    static void TrustedBy(LocalServer& services) {
        services.Get<LoginService>().AddPlatform("google_play",
                                                 [](Json const& proof) { return proof["auth_code"].AsText(); });
    }

    bool IsAvailable() const override { return true; }
    User LocalUser() const override { return user; }
    void Authenticate(std::function<void(bool)> done) override {
        // Filled in before `done`, so that a callback that asks LocalUser at once sees the
        // authenticated user.
        user = {.Authenticated = true, .Id = "g42", .UserName = "Grace"};
        done(true);
    }
    void RequestServerSideAccess(bool, std::function<void(std::string const&)> done) override { done(user.Id); }

private:
    User user;
};
