/*
 * Reads the build's settings on the first call of Instance and shares that one changeable object
 * from then on.
 */
#include "core/device/TarvSettings.h"

#include "engine/assets/Packaged.h"
#include "engine/frame/Guard.h"
#include "engine/values/JsonRecords.h"

TarvSettings& TarvSettings::Instance() {
    static TarvSettings settings = LoadFromDisk();
    return settings;
}

TarvSettings TarvSettings::LoadFromDisk() {
    TarvSettings settings;
    // If parsing throws, the assignment never happens and the defaults stay.
    if (auto const file = Packaged::Read("release/TarvSettings.json"))
        Guard("TarvSettings", [&] { settings = FromJson<TarvSettings>(Json::Parse(*file)); });
    return settings;
}
