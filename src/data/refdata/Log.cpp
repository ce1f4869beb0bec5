#include "data/refdata/Log.h"

#include "engine/services/CrashReporter.h"
#include "engine/services/Log.h"

namespace Com::Tarv::RefData {

void Log::Info(std::string const& msg) { ::Log::Info("RefData: " + msg); }
void Log::Warning(std::string const& msg) { ::Log::Warning("RefData: " + msg); }
void Log::Error(std::string const& msg) { ::Log::Error("RefData: " + msg); }
void Log::Exception(std::exception const& e) { CrashReporter::Report("reference data", e); }

}
