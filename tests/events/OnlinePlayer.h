// The player's device beside the services that it talks to. A test adds its own services to the server, and then the
// player goes online.
#pragma once
#include "backend/Loopback.h"
#include "backend/login/LoginService.h"
#include "core/web/WebController.h"
#include "engine/services/Crypto.h"
#include "engine/services/Device.h"
#include "engine/services/Http.h"
#include "engine/services/MainThread.h"
#include "services/authentication/AuthUserData.h"
#include "services/login/tokens/TokenHelper.h"
#include "tests/data/LoadedGame.h"

#include <gtest/gtest.h>

// Joins a loaded game to a server in the same process, so that tests exercise real requests and
// answers. The constructor puts the login service's routes on the server; a derived test adds its
// own before GoOnline starts it, points the game at its address and signs in. After that Frame or
// WaitUntil must be called to move requests along, since nothing else here does.
class OnlinePlayer : public testing::Test {
protected:
    explicit OnlinePlayer(std::string_view rows)
        : game(rows) {
        login.Serve(server.Routes());
    }
    void TearDown() override { server.Stop(); }

    void GoOnline() {
        server.Start();
        Device::SetNetwork(Device::Network::Online);
        ServiceConfig::Connect({server.Address(), AuthTokenInfo::AccessToken});
        WebController::Initialize(server.Address());
        SignIn();
    }
    void SignIn() {
        httplib::Client client(server.Address());
        std::string const proof = Json::Object().Set("credential", credential).Write();
        auto const answer = Json::Parse(client.Post("/pelm/api/login/guest", proof, "application/json")->body);
        // The credential of each answer is kept and sent with the next sign-in, so that one
        // identity carries on through Pass.
        credential = answer["credential"].AsText();
        Com::Tarv::Pelm::TarvAuthToken token;
        token.AccessToken = answer["access_token"].AsText();
        // An access token is three parts split by dots: what lies between the first dot and the
        // second holds the claims, and their "sub" is the player's id.
        auto const claims = token.AccessToken.substr(token.AccessToken.find('.') + 1);
        token.Id = Json::Parse(*Crypto::FromBase64Url(claims.substr(0, claims.find('.'))))["sub"].AsText();
        token.ValidRefreshToken = true;
        Com::Tarv::Pelm::TokenHelper::SetAuthToken(token);
    }
    void Pass(TimeSpan span) {
        game.Pass(span);
        QzoSystemTime::SetServerTime(game.now);
        // A long span may outlive the access token, so a new one is fetched once the clocks agree.
        SignIn();
    }
    static void Frame() {
        MainThread::RunPosted();
        Http::WaitForAnswers();
        Http::Step();
    }
    // For answers; false when they don't come.
    template <class Condition> static bool WaitUntil(Condition holds) {
        // Gives up after 3000 frames. The condition is asked once more at the end, so it must bear
        // being called repeatedly.
        for (int frame = 0; frame < 3000 && !holds(); ++frame) Frame();
        return holds();
    }

    LoadedGame game;
    LoginService login{":memory:"};
    // Declared after the login service and so destroyed before it, as its routes lead there.
    Loopback server;
    std::string credential;
};
