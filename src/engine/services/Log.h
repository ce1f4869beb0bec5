// What the game tells its developers, one line at a time, on the error output. Works from every thread.
//
//     Log::Warning("The shop has no row for " + reference);
//
// What went wrong in a way that developers must hear of from players goes to CrashReporter instead.
#pragma once
#include "engine/frame/Event.h"

#include <string>
#include <string_view>

namespace Log {
enum class Level { Info, Warning, Error, Exception };

struct Line {
    Level Severity = Level::Info;
    std::string Text;
    std::string StackTrace;
};

void Info(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text);
void Write(Line line);

// Lines below this level are dropped, for listeners too. Exceptions always come through.
void SetLowestLevel(Level level);

// Every line that came through, on the main thread; a line from another thread follows in the next frame.
Event<Line const&>& Lines();
}
