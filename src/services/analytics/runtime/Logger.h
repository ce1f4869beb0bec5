// The analytics runtime's own lines in the log, and the numbers it works by.
#pragma once
#include "core/diagnostics/Log.h"

namespace Com::Tarv::Ondex {

namespace Constants {
inline constexpr std::size_t MAX_BATCH_SIZE = 20;
inline constexpr std::size_t MAX_QUEUE_SIZE = 1000;
inline constexpr int MAX_REFUSALS = 3;
// In seconds.
inline constexpr float SYNC_DELAY = 15;
inline constexpr float REQUEST_TIMEOUT = 15;
inline constexpr float SESSION_ID_TIMEOUT = 300;
inline constexpr float INITIAL_DISPATCH_BACKOFF = 0.1f;
inline constexpr float MAX_DISPATCH_BACKOFF = 10;
inline constexpr float SAVE_TO_DISK_DELAY = 5;
}

using LogLevel = ::Tarv::Core::TarvLogger::LogLevel;

namespace Logger {
void SetMinimumLevel(LogLevel level);
void Debug(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text);
}
}
