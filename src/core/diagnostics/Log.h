// Tells the developers of a problem that the game can live with: a store that lacks an entry, an event nobody wrote.
// The report names who complains and how the game came there; play goes on.
//
//     Com::Tarv::Utilities::Log::Exception("StageStore", "No stage " + reference);
#pragma once
#include "core/diagnostics/StackTraceHelper.h"
#include "engine/services/Log.h"

namespace Com::Tarv::Utilities::Log {

void Exception(std::string_view name, std::string_view message) noexcept;
void Exception(std::string_view name, std::string_view message, std::string_view stackTrace) noexcept;
}

namespace Tarv::Core::TarvLogger {

inline void Log(std::string_view message) { ::Log::Info(message); }
inline void LogWarning(std::string_view message) { ::Log::Warning(message); }
inline void LogError(std::string_view message) { ::Log::Error(message); }
}
