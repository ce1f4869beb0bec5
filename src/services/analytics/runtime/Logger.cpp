/*
 * Prefixes the runtime's messages with "Ondex: " and passes on those at or above a minimum level,
 * which is Warning until SetMinimumLevel changes it; Debug writes at Info and is therefore silent
 * by default.
 */
#include "services/analytics/runtime/Logger.h"

#include "engine/frame/RunState.h"

namespace Com::Tarv::Ondex::Logger {
namespace {

struct Threshold {
    LogLevel minimumLevel = LogLevel::Warning;
};

void WriteAt(LogLevel level, std::string_view text) {
    if (level >= RunState<Threshold>().minimumLevel)
        ::Tarv::Core::TarvLogger::Log("Ondex: " + std::string(text), level);
}
}

void SetMinimumLevel(LogLevel level) { RunState<Threshold>().minimumLevel = level; }
void Debug(std::string_view text) { WriteAt(LogLevel::Info, text); }
void Warning(std::string_view text) { WriteAt(LogLevel::Warning, text); }
void Error(std::string_view text) { WriteAt(LogLevel::Error, text); }
}
