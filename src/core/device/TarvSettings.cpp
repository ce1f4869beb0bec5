#include "core/device/TarvSettings.h"

#include "engine/assets/Packaged.h"
#include "engine/frame/Guard.h"
#include "engine/values/JsonRecords.h"

TarvSettings& TarvSettings::Instance() {
    static TarvSettings settings = [] {
        TarvSettings read;
        if (auto const file = Packaged::Read("release/TarvSettings.json"))
            Guard("TarvSettings", [&] { read = FromJson<TarvSettings>(Json::Parse(*file)); });
        return read;
    }();
    return settings;
}
