#include "shop/MissingRow.h"

#include "engine/frame/RunState.h"
#include "engine/services/Log.h"

void LogMissingRow(std::string_view model, std::string_view reference) {
    struct Logged : std::set<std::string> {};
    std::string const line = "There is no " + std::string(model) + " \"" + std::string(reference) + "\"";
    if (RunState<Logged>().insert(line).second) Log::Warning(line);
}
