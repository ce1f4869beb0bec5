#include "services/attribution/InstallAttribution.h"

#include "services/attribution/Attribution.h"
#include "services/authentication/QzoAuthService.h"

namespace Utilities::InstallAttribution {

namespace Attribution = Com::Tarv::InstallAttribution::Attribution;

void SetupInstallAttribution() {
    // Not yet: consent. The data collection would hear the name of the attribution source here, or "organic".
}

void TrackEvent(std::string const& eventToken) {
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
