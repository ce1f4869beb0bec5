// Whether the player agrees to ads that fit him, as the licensor asks it in countries whose law wants that. The
// question is asked once for each installation; its texts can be renewed by the licensor's service.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"

#include <string>
#include <vector>

namespace Krev::AdConsent {

struct Localization {
    std::string language; // "GERMAN", or "DEFAULT"
    std::string header;
    std::string body;
    std::string learnMoreText;
    std::string learnMoreLink;
    std::string confirmText;
    std::string optInText;
    std::string optOutText;
    std::string optOutDetails;
};

struct ConsentText {
    std::string lastUpdated; // a number that grows
    std::vector<Localization> texts;

    int Version() const;
    // The first entry in that language, else the last one that is the default, else the first of all.
    Localization const& In(std::string_view language) const;
};

// Asks where it must be asked. While the country is not known, nothing is decided.
void Show(Callback onPopupClosed = {});
bool HasGrantedConsent();
bool Answered();
void Answer(bool granted);

// What the service has sent last, or else what the game ships.
ConsentText Texts();
// In the form in which the texts name it.
std::string DeviceLanguage();
// Once a day at most; calls back when there are new ones.
void CheckForNewTexts(Callback onNewTexts);

}

struct AdConsentPopupData {
    Callback OnClosed{};
};

namespace EventKeys {
inline constexpr EventKey<AdConsentPopupData> ShowAdConsentPopup{"ShowAdConsentPopup"};
}
