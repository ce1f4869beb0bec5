/*
 * Reads the device id from its file and, when there is none that will do, makes a new one and
 * writes it there. Load lets through only text in the shape that IsId accepts.
 */
#include "services/analytics/runtime/OndexDeviceId.h"

#include "core/numbers/Numbers.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Guid.h"
#include "engine/services/SafeFile.h"
#include "services/analytics/runtime/Logger.h"

namespace Com::Tarv::Ondex::OndexDeviceId {
namespace {

// Guid::Empty serves as the pattern: the same length, dashes in the same places, and lowercase hex
// digits elsewhere. Capitals are turned down.
bool IsId(std::string_view text) {
    return std::ranges::equal(text, std::string_view(Guid::Empty), [](char letter, char pattern) {
        return pattern == '-' ? letter == '-'
                              : std::string_view("0123456789abcdef").find(letter) != std::string_view::npos;
    });
}

std::optional<std::string> Load(std::filesystem::path const& file) {
    try {
        auto const text = SafeFile::Read(file, 1024);
        // Having no file is normal at a first start, so it gives no warning.
        if (!text) return std::nullopt;
        if (IsId(Trimmed(*text))) return std::string(Trimmed(*text));
    } catch (std::filesystem::filesystem_error const&) {
        // One that can't be read is as good as one that says nonsense.
    }
    Logger::Warning("OndexDeviceId couldn't be loaded from disk. Generating a new one.");
    return std::nullopt;
}
}

std::string Obtain() {
    auto const file = DataFolder::Place("ondex_device_id.txt");
    if (auto const kept = Load(file)) return *kept;
    std::string const id = Guid::New();
    try {
        SafeFile::Write(file, id + "\n");
    } catch (std::filesystem::filesystem_error const& error) {
        // The new id still serves this run, but a later start may have to make another.
        Logger::Warning(std::string("OndexDeviceId couldn't be saved: ") + error.what());
    }
    return id;
}
}
