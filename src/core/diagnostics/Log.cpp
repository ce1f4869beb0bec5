#include "core/diagnostics/Log.h"

#include "engine/services/CrashReporter.h"

void Com::Tarv::Utilities::Log::Exception(std::string_view name, std::string_view message) noexcept {
    Exception(name, message, StackTraceHelper::GetStackTraceString());
}

void Com::Tarv::Utilities::Log::Exception(std::string_view name, std::string_view message,
                                          std::string_view stackTrace) noexcept {
    CrashReporter::Report(name, message, stackTrace);
}
