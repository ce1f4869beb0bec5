/*
 * Holds what the record templates need no type for: logging an unreadable answer, reporting
 * numbers that aren't finite, and checking whether a body is JSON at all.
 */
#include "core/collections/JsonPayload.h"

#include "core/diagnostics/Log.h"
#include "engine/services/Log.h"

void JsonPayload::LogUnreadableAnswer(std::string_view service, JsonError const& error) {
    Log::Error("The " + std::string(service) + " service gave no valid answer. " + error.what());
}

void JsonFloatExporterOverride::Register() {
    JsonWriter::OnNotFinite([](double value) {
        Com::Tarv::Utilities::Log::Exception(
            "json", std::isnan(value) ? "Serializing a float with a NAN value to json is not supported!"
                                      : "Serializing a float with a value of Infinity to json is not supported!");
    });
}

bool JsonPayload::IsEmptyOrJson(std::string_view body) try {
    // Blanks alone count as empty and are not parsed; otherwise the parsed value is dropped, as
    // only the error matters.
    if (body.find_first_not_of(" \t\r\n") != body.npos) Json::Parse(body);
    return true;
} catch (JsonError const&) {
    return false;
}
