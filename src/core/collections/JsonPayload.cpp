#include "core/collections/JsonPayload.h"

#include "core/diagnostics/Log.h"

void JsonFloatExporterOverride::Register() {
    JsonWriter::OnNotFinite([](double value) {
        Com::Tarv::Utilities::Log::Exception(
            "json", std::isnan(value) ? "Serializing a float with a NAN value to json is not supported!"
                                      : "Serializing a float with a value of Infinity to json is not supported!");
    });
}
