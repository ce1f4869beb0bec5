#include "engine/frame/Guard.h"

#include "engine/services/CrashReporter.h"

void ReportCaught(std::string_view origin) {
    try {
        throw;
    } catch (std::exception const& error) {
        CrashReporter::Report(origin, error);
    } catch (...) {
        CrashReporter::Report(origin, "Something that is no exception was thrown");
    }
}
