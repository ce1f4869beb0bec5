/*
 * Starts the event collection for a signed-in player and reports a Facebook connection to it.
 * Start hands over the player's id, the product version and the stage. ReportFacebookConnection
 * checks its conditions before it asks Facebook for the person, and passes on the email and names
 * when the answer arrives.
 */
#include "services/consent/GameDataCollection.h"

#include "core/web/BuildSettings.h"
#include "engine/services/Device.h"
#include "services/authentication/AuthProvidersHolder.h"
#include "services/authentication/QzoAuthService.h"
#include "services/consent/DataCollection.h"
#include "services/social/FacebookGateway.h"

using namespace Com::Tarv::BuildScripts;
using Krev::DataCollection::Stage;

void GameDataCollection::Start() {
    if (QzoAuthService::Instance().AuthStatus() != QzoAuthService::Status::Authenticated) return;
    // Whatever isn't Production counts as Dev; CryptoVerify is not chosen here.
    bool const live = BuildSettings::GetActiveEnvironment().name == EnvironmentName::Production;
    Krev::DataCollection::Init(QzoAuthService::Instance().UserId(), "quizora_tarv", Device::ProductVersion,
                               live ? Stage::Prod : Stage::Dev);
}

// This device may still know a person at Facebook who is not this player, or who has asked to be forgotten.
void GameDataCollection::ReportFacebookConnection() {
    if (!Krev::DataCollection::Enabled() || !FacebookGateway::LoggedIn() ||
        !AuthProvidersHolder::Facebook().Authenticated() || Krev::DataCollection::FacebookConnectionTracked())
        return;
    FacebookGateway::FetchFbInfo([](FacebookSdk::Result const& result) {
        if (!result.Succeeded()) return;
        Json const person = Json::Parse(result.RawResult);
        // A member that is absent or not a text becomes an empty text, so a person without an
        // email is still reported.
        auto const textOf = [&](char const* member) {
            Json const* const text = person.Find(member);
            return text && text->IsText() ? text->AsText() : "";
        };
        Krev::DataCollection::TrackFacebookConnected(textOf("email"), textOf("first_name"), textOf("last_name"));
    });
}
