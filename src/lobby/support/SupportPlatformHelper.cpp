#include "lobby/support/SupportPlatformHelper.h"

#include "app/Quizora.h"
#include "core/device/Android.h"
#include "core/device/DeviceInformation.h"
#include "core/web/BrowserPage.h"
#include "core/web/WebController.h"
#include "data/settings/SettingsStore.h"
#include "data/targeting/ABAssignments.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "services/authentication/QzoAuthService.h"
#include "services/language/LanguageService.h"

namespace Utilities::SupportPlatformHelper {
namespace {

using Services::Language::LanguageService::GetLangSpecificValueForCurrentLang;

// NameOf gives an empty name for a number outside the enum, so 99 ends up as CategoryGeneral.
std::string_view CategoryName(int index) {
    std::string_view const name = NameOf(static_cast<HelpCategories>(index));
    return name.empty() ? NameOf(HelpCategories::CategoryGeneral) : name;
}

// Counted in UTC, so the day does not hang on the device's time zone: 23:30 in a zone five hours
// behind is already the next day. Without a stored date the text is empty.
std::string InstallDate() {
    auto const date = Model::User::StoredInstallDate();
    return date ? date->ToUniversalTime().ToString("yyyy-MM-dd") : "";
}

Json CaseTags() {
    Json tags = Json::Array();
    tags.Add("game:quizora");
    // A test without a group keeps its tag, with nothing after the colon.
    for (auto const& [test, group] : Com::Tarv::Trebbit::ABTests::ABGroups()) tags.Add(test + ":" + group.value_or(""));
    return tags;
}

// Help can be asked for before anybody has signed in.
Json CaseOf(int categoryIndex, std::string const& message, std::string const& email) {
    auto const& user = Quizora::User;
    // Stats that have not loaded count as 0 spent, which also sets "spender" and "ltv" to 0. "vip"
    // includes the limit itself: with a limit of 100, 100 is enough and 99 is not.
    int const spent = PlayerStats::Loaded() ? PlayerStats::GetUserInstance()->TotalSpent : 0;
    return Json::Object({
        {"category", CategoryName(categoryIndex)},
        {"clan_id", 0},
        {"email", email},
        {"game_name", Tarv::Platform::Android::AppName()},
        {"guid", user ? QzoAuthService::Instance().UserId() : "-1"},
        {"install_date", InstallDate()},
        {"level", std::to_string(user ? user->Level : 0)},
        {"name", user ? AuthUserData::UserName() : "Guest"},
        {"platform", Tarv::Legacy::TarvDevice::GetPlatform()},
        {"secured", !QzoAuthService::Instance().AuthenticatedAsGuestOnly()},
        {"spender", spent > 0 ? 1 : 0},
        {"subject", message},
        {"tags", CaseTags()},
        {"text", message},
        {"user_agent", Tarv::Legacy::TarvDevice::UserAgentString()},
        {"userstats", "user_stats"},
        {"version", Tarv::Platform::Android::AppVersion()},
        {"language", GetLangSpecificValueForCurrentLang("support_name")},
        {"vip", spent >= SettingsStore::GetInt(Model::Settings::AID_VIP_TOTAL_SPEND_LIMIT)},
        {"ltv", spent},
    });
}
}

void SendSupportMessage(int categoryIndex, std::string const& message, std::string const& email, Callback success,
                        Callback failure) {
    // The callbacks are captured by copy because the answer comes after this function has
    // returned. There is no retry here; a response without success goes to the failure callback.
    WebController::SendRequest({
        .endpointUrl = AID_URL,
        .OnComplete = [=](auto const& response, auto const&) { SafeInvoke(response.Success ? success : failure); },
        .timeoutSeconds = 10,
        .m_parameters = CaseOf(categoryIndex, message, email),
    });
}

void OpenFAQ() { OpenBrowserPage(GetLangSpecificValueForCurrentLang("faq_url")); }

}
