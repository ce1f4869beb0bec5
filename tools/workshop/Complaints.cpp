/*
 * Gathers crash reports as they are raised and missing texts when asked, and holds both against
 * one list of expected words that the whole process shares.
 */
#include "tools/workshop/Complaints.h"

#include "engine/services/CrashReporter.h"
#include "services/language/records/Translation.h"

static std::vector<std::string> expected;

Complaints::Complaints() {
    CrashReporter::Reports().Add(
        *this, [this](CrashReport const& report) { heard.push_back(report.Origin + ": " + report.Message); });
}

void Complaints::Expect(std::string words) { expected.push_back(std::move(words)); }
void Complaints::ExpectNothing() { expected.clear(); }

std::vector<std::string> Complaints::Take() {
    for (auto const& key : TranslationStore::MissingKeys()) heard.push_back("There is no text \"" + key + "\"");
    TranslationStore::ForgetMissingKeys();
    // The words are compared only now, so those expected after a report came in still cover it.
    for (auto const& words : expected)
        std::erase_if(heard, [&](std::string const& text) { return text.find(words) != text.npos; });
    return std::exchange(heard, {});
}
