// Preferences, faults and loads made on purpose, and what the game shows of itself.
#include "core/diagnostics/Log.h"
#include "core/time/QzoSystemTime.h"
#include "debug/commands/CommandTables.h"
#include "engine/assets/Template.h"
#include "engine/objects/Ref.h"
#include "engine/services/Preferences.h"
#include "events/QuizoraLiveFakeEventService.h"
#include "services/bundles/TempAssetBundle.h"

namespace ConsoleCommands {
namespace {

// A month, a day or an hour that is left out is that of this moment.
void QzoLiveBannerSet(bool showSetting, int durationInHours, int startTimeDay, int startTimeHour, int startTimeMinutes,
                      int startTimeMonth) {
    // Read once, so that all parts filled in from the present belong to the same moment, even when
    // a minute ends in between.
    DateTime const now = QzoSystemTime::Now();
    // Days and months start at 1, so 0 can mean left out; for hours and minutes 0 is a real value,
    // and only a negative number means that. On 5 March at 14:37, an hour of 20 alone gives 5
    // March 20:37, and with minutes 0 it gives 20:00. The year is that of the present in each
    // case.
    DateTime const start = DateTime::Utc(
        now.Year(), startTimeMonth < 1 ? now.Month() : startTimeMonth, startTimeDay < 1 ? now.Day() : startTimeDay,
        startTimeHour < 0 ? now.Hour() : startTimeHour, startTimeMinutes < 0 ? now.Minute() : startTimeMinutes);
    Services::Event::QuizoraLiveFakeEventService::DebugSetSettings(showSetting, start, durationInHours);
}

void ToggleClientStats(bool active) {
    // Found by its tag each time, so no pointer has to be kept that could outlive the display.
    auto const shown = Scenes::WithTag("ClientStatsDisplay");
    // Creates the display only when there is none, so asking for it twice does not stack two.
    // Switching it off when it is absent does nothing either.
    if (active && shown.empty())
        Scenes::KeepForever(Template::Get("app/ClientStatsDisplay")->Instantiate());
    else if (!active && !shown.empty())
        Destroy(*shown.front());
}

// The blocks stay for as long as the program runs, and are written to: memory that nobody touches costs nothing.
void AllocateMemory(int mB) {
    // Each block has 1000000 bytes, so 50 adds 50 million. Blocks from earlier calls remain, and a
    // second call comes on top of them.
    for (int i = 0; i < mB; ++i) arrayHolder.emplace_back(1'000'000, std::byte{1});
}

// The reader is a template argument, so that one function serves whole numbers and decimals and
// still fits into a table row.
template <class Value, Value (*read)(std::string_view, Value)> std::optional<Value> Preference(std::string const& key) {
    // The key is checked first because the reader would answer a missing one with its fallback,
    // Value(), which is 0. This way a stored 0 prints as 0, and a missing key gives nothing.
    return Preferences::Has(key) ? std::optional(read(key, Value())) : std::nullopt;
}

}

ConsoleTable DiagnosticCommands() {
    static ConsoleCommand const commands[]{
        {"TempAssetToggleForceNotReady", "", "Force Temp asset bundle to return not ready",
         [] { TempAssetBundle::DebugForceNotReady() = !TempAssetBundle::DebugForceNotReady(); }},
        {"LogCrashReporterException", "customMsg=", "Log an exception with custom message",
         [](std::string const& customMsg) {
             // Without a message of its own the entry gets "test msg", so that it never appears
             // blank in the log.
             Com::Tarv::Utilities::Log::Exception("Testing", customMsg.empty() ? "test msg" : customMsg);
         }},
        {"ThrowException", "", "Throw a null reference exception", [] { Ref<SceneObject>()->Name(); }},
        {"AllocateMemory", "mB", "Allocate memory to test ram capacity", AllocateMemory},
        {"ToggleClientStats", "active=true", "Toggle Client Stats Module on/off", ToggleClientStats},

        {"QzoLiveBannerPrintInfo", "", "Print info regarding Quizora Live Fake Banner",
         Services::Event::QuizoraLiveFakeEventService::GetDebugInfo},
        {"QzoLiveBannerSet",
         "showSetting durationInHours startTimeDay=0 startTimeHour=-1 startTimeMinutes=-1 startTimeMonth=0",
         "Set settings for Quizora Live Banner. Unset fields will default to today", QzoLiveBannerSet},

        {"PreferencesGetString", "key", "Print a text of the preferences",
         [](std::string const& key) {
             // Written out here because Preference needs a reader that also takes a fallback,
             // while GetText is called with the key alone. A missing key gives nothing here as
             // well.
             return Preferences::Has(key) ? std::optional(Preferences::GetText(key)) : std::nullopt;
         }},
        {"PreferencesSetString", "key value", "Set a text of the preferences",
         [](std::string const& key, std::string const& value) { Preferences::SetText(key, value); }},
        {"PreferencesGetInt", "key", "Print a whole number of the preferences", Preference<int, Preferences::GetInt>},
        {"PreferencesSetInt", "key value", "Set a whole number of the preferences",
         [](std::string const& key, int value) { Preferences::SetInt(key, value); }},
        {"PreferencesGetFloat", "key", "Print a number of the preferences", Preference<float, Preferences::GetFloat>},
        {"PreferencesSetFloat", "key value", "Set a number of the preferences",
         [](std::string const& key, float value) { Preferences::SetFloat(key, value); }},
    };
    return commands;
}

}
