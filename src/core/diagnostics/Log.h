// Tells the developers of a problem that the game can live with: a store that lacks an entry, an event nobody wrote.
// The report names who complains and how the game came there; play goes on.
//
//     Com::Tarv::Utilities::Log::Exception("StageStore", "No stage " + reference);
#pragma once
#include "core/diagnostics/StackTraceHelper.h"
#include "engine/services/Log.h"

namespace Com::Tarv::Utilities::Log {

// What a problem may have to do with.
inline constexpr std::string_view LogTypes[]{"Network",     "View",  "Controller", "Logic",  "Utility",
                                             "Performance", "Audio", "Analytics",  "Content"};

void Exception(std::string_view name, std::string_view message) noexcept;
void Exception(std::string_view name, std::exception const& error) noexcept;
void Exception(std::string_view name, std::string_view message, std::string_view stackTrace) noexcept;
}

namespace Tarv::Core::TarvLogger {

enum class LogLevel { Info, Warning, Error, None };

// To the game's one log; a line of level None goes nowhere.
void Log(std::string_view message, LogLevel errorLevel = LogLevel::Info);
inline void LogWarning(std::string_view message) { Log(message, LogLevel::Warning); }
inline void LogError(std::string_view message) { Log(message, LogLevel::Error); }
}
