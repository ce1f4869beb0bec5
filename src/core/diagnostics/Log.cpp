/*
 * Passes problem reports to the crash reporter and plain lines to the engine's log. A report that
 * brings neither an exception nor a stack trace gets a trace taken on the spot.
 */
#include "core/diagnostics/Log.h"

#include "engine/services/CrashReporter.h"

void Com::Tarv::Utilities::Log::Exception(std::string_view name, std::string_view message) noexcept {
    // The trace has to be taken here, while the caller is still on the stack; it starts with this
    // function.
    Exception(name, message, StackTraceHelper::GetStackTraceString());
}

void Com::Tarv::Utilities::Log::Exception(std::string_view name, std::exception const& error) noexcept {
    CrashReporter::Report(name, error);
}

void Com::Tarv::Utilities::Log::Exception(std::string_view name, std::string_view message,
                                          std::string_view stackTrace) noexcept {
    CrashReporter::Report(name, message, stackTrace);
}

void Tarv::Core::TarvLogger::Log(std::string_view message, LogLevel errorLevel) {
    switch (errorLevel) {
    case LogLevel::Info: return ::Log::Info(message);
    case LogLevel::Warning: return ::Log::Warning(message);
    case LogLevel::Error: return ::Log::Error(message);
    case LogLevel::None: return;
    }
}
