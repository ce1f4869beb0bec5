// The service that hands out new packs of questions: one list says what there is and where each pack lies.
#pragma once
#include "core/Callback.h"
#include "match/questions/records/Pack.h"

#include <optional>

namespace Factory {

// Nothing when the service can't be reached or gives no valid answer.
void FetchPackList(std::function<void(std::optional<std::vector<Pack>> const&)> callback);
void FetchQuestionPack(std::string const& address, std::function<void(std::optional<Pack> const&)> callback);

// What a player has, and what he could do with.
struct Needs {
    std::string PlayerLocale; // "en_US"
    std::vector<Pack> OwnedPacks;
    bool NewPackRequired = false; // he has seen nearly all questions
    bool OnlyLocalized = false;   // where he lives, packs of the language alone don't do
};
// Newer versions of what he has, packs for his country, and one of his language when he needs it. The completion runs
// in any case, after the last pack.
void FetchPacks(Needs const& needs, std::function<void(Pack const&)> storePack, Callback onComplete);

// For the debug console: every listed pack that is missing or out of date.
void FetchAllGlobalPacks(std::vector<Pack> ownedPacks, std::function<void(Pack const&)> storePack);

// One pack by its name, for an event with questions of its own.
void FetchPack(std::string const& reference, std::function<void(std::optional<Pack> const&)> callback);

}
