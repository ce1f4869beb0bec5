// What the device remembers of one way to sign in.
#pragma once
#include "core/time/DateTime.h"

namespace Com::Tarv::Pelm {

struct CredentialData {
    // None for a text that is no credential, or one without an id or a time.
    static std::optional<CredentialData> Parse(std::string_view text);
    std::string Write() const;

    std::string Id; // a guest's secret, or the player's id at that provider
    DateTime TimeAdded;
    std::string PlayerName;
};

}
