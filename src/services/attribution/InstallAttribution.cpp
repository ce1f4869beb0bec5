/*
 * Links the game's account and data collection with the attribution: it passes on the source of
 * the install, events, revenue and who is signed in.
 */
#include "services/attribution/InstallAttribution.h"

#include "services/attribution/Attribution.h"
#include "services/authentication/QzoAuthService.h"
#include "services/consent/DataCollection.h"

namespace Utilities::InstallAttribution {

namespace Attribution = Com::Tarv::InstallAttribution::Attribution;

void SetupInstallAttribution() {
    auto const source = Attribution::GetAttributionSource();
    Krev::DataCollection::TrackAppInstall(source ? source->SourceName() : ATTRIBUTION_DEFAULT_SOURCE_NAME);
}

void TrackEvent(std::string const& eventToken) {
    // The kit copies the session parameters into an event as it is tracked, so they must be fresh
    // first; else it could carry the player before.
    UpdateUserIdSessionParameters();
    Attribution::TrackEvent(eventToken);
}

void TrackUsdRevenue(double usd) { Attribution::TrackUsdRevenue(static_cast<float>(usd)); }

void UpdateUserIdSessionParameters() {
    auto& account = QzoAuthService::Instance();
    Attribution::UpdateUserContext({.Authenticated = account.IsAuthenticated(),
                                    .UserId = account.UserId(),
                                    .UserName = AuthUserData::UserName(),
                                    .FacebookId = account.GetCredential(AuthProvidersHolder::Facebook())});
}
}
