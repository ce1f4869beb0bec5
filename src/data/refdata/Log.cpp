/*
 * Puts one prefix before each message and hands it to the global log, while exceptions go to the
 * log in Utilities.
 */
#include "data/refdata/Log.h"

#include "core/diagnostics/Log.h"
#include "engine/services/Log.h"

namespace Com::Tarv::RefData {

void Log::Info(std::string const& msg) { ::Log::Info("RefData: " + msg); }
void Log::Warning(std::string const& msg) { ::Log::Warning("RefData: " + msg); }
void Log::Error(std::string const& msg) { ::Log::Error("RefData: " + msg); }
void Log::Exception(std::exception const& e) { Com::Tarv::Utilities::Log::Exception("reference data", e); }

}
