#include "tools/workshop/Complaints.h"

#include "engine/services/CrashReporter.h"
#include "services/language/records/Translation.h"

static std::vector<std::string> expected;

Complaints::Complaints() {
    CrashReporter::Reports().Add(*this,
                                 [this](CrashReport const& report) { Hear(report.Origin + ": " + report.Message); });
}

void Complaints::Expect(std::string words) { expected.push_back(std::move(words)); }
void Complaints::ExpectNothing() { expected.clear(); }

void Complaints::Hear(std::string text) {
    auto const isNamed = [&](std::string const& words) { return text.find(words) != text.npos; };
    if (std::ranges::none_of(expected, isNamed)) heard.push_back(std::move(text));
}

std::vector<std::string> Complaints::Take() {
    for (auto const& key : TranslationStore::MissingKeys()) Hear("There is no text \"" + key + "\"");
    TranslationStore::ForgetMissingKeys();
    return std::exchange(heard, {});
}
