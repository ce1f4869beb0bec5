// What the build was made for: which store sells it and what it supports. The build writes the packaged file
// "release/TarvSettings.json"; without one the defaults hold. Keys that sign a build never go into it.
#pragma once
#include "engine/values/Describe.h"

#include <string>
#include <vector>

struct TarvSettings {
    std::string AndroidKeystoreName;
    std::string AndroidKeystorePassword; // stays empty in the game
    std::string AndroidKeyaliasName;
    std::vector<std::string> ScenesToBuild;
    bool BuildPlatformAmazon = false;
    bool BuildPlatformAmazonSandbox = false;
    std::string GooglePlayPublicKey;
    std::string IOSSKU;
    std::string MacSKU;
    bool SupportsPlatformiOS = true;
    bool SupportsPlatformMac = false;
    bool SupportsPlatformAndroid = false;
    bool SupportsPlatformAmazon = false;
    bool SupportsFacebook = false;
    bool SupportsPurchases = false;

    // Read on first use.
    static TarvSettings& Instance();

private:
    static TarvSettings LoadFromDisk();
};

template <> struct Describe<TarvSettings> {
    static constexpr std::string_view name = "TarvSettings";
    static constexpr FieldList fields{
        Field{"androidKeystoreName", &TarvSettings::AndroidKeystoreName},
        Field{"androidKeyaliasName", &TarvSettings::AndroidKeyaliasName},
        Field{"scenesToBuild", &TarvSettings::ScenesToBuild},
        Field{"buildPlatformAmazon", &TarvSettings::BuildPlatformAmazon},
        Field{"buildPlatformAmazonSandbox", &TarvSettings::BuildPlatformAmazonSandbox},
        Field{"googlePlayPublicKey", &TarvSettings::GooglePlayPublicKey},
        Field{"iOSSKU", &TarvSettings::IOSSKU},
        Field{"macSKU", &TarvSettings::MacSKU},
        Field{"supportsPlatformiOS", &TarvSettings::SupportsPlatformiOS},
        Field{"supportsPlatformMac", &TarvSettings::SupportsPlatformMac},
        Field{"supportsPlatformAndroid", &TarvSettings::SupportsPlatformAndroid},
        Field{"supportsPlatformAmazon", &TarvSettings::SupportsPlatformAmazon},
        Field{"supportsFacebook", &TarvSettings::SupportsFacebook},
        Field{"supportsPurchases", &TarvSettings::SupportsPurchases},
    };
};
