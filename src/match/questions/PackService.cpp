/*
 * Fetches the list of question packs, picks the ones a player should get, downloads them and
 * passes each readable one to the caller's store function. All of it is asynchronous: the public
 * functions return before the answers arrive, so their callbacks hold copies of what they need. A
 * list or pack that fails to arrive or to parse turns into an empty optional on the way, and the
 * callers treat that as nothing to fetch or store. No state is kept between calls; what the player
 * owns comes in with each request.
 */
#include "match/questions/PackService.h"

#include "core/collections/JsonPayload.h"
#include "core/scheduling/GroupLock.h"
#include "core/web/SimpleWWW.h"
#include "core/web/WebController.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/Guard.h"
#include "engine/services/Log.h"

namespace Factory {
namespace {
using namespace Tarv::Library::Web;

constexpr char const* ROUTE = "/factory/api/packs";
constexpr std::size_t languageLength = 2; // a longer locale names a country as well

template <class T> std::optional<T> Read(std::string const& text) {
    return JsonPayload::ParseAnswer<T>("question", text);
}

// A question that can't be read costs only itself.
Json WithReadableQuestions(Json pack) {
    // The categories are built afresh and carry over nothing but their questions; any other field
    // of a category is dropped here. One whose questions are null or all unreadable stays, with an
    // empty list.
    Json categories = Json::Array();
    for (Json const& category : pack["categories"].Items()) {
        Json readable = Json::Array();
        if (!category["questions"].IsNull())
            for (Json const& question : category["questions"].Items())
                if (Read<Question>(question.Write())) readable.Add(question);
        categories.Add(Json::Object().Set("questions", std::move(readable)));
    }
    pack.Set("categories", std::move(categories));
    return pack;
}

// The try spans the whole function, so text that isn't JSON and JSON that doesn't fit a pack both
// end in the catch.
std::optional<Pack> ParsePack(std::string const& text) try {
    return FromJson<Pack>(WithReadableQuestions(Json::Parse(text)));
} catch (JsonError const& error) {
    JsonPayload::LogUnreadableAnswer("question", error);
    return std::nullopt;
}

// Stored as it is, an answer without questions would count as owned and never be asked for again.
std::optional<Pack> ReadPack(std::string const& text) {
    auto pack = ParsePack(text);
    auto const hasQuestions = [](Category const& category) { return !category.Questions.empty(); };
    // A pack that failed to parse has been logged already and leaves without the second warning.
    // Otherwise it needs a reference, a locale and at least one question in some category.
    if (!pack ||
        (!pack->Reference.empty() && !pack->Locale.empty() && std::ranges::any_of(pack->Categories, hasQuestions)))
        return pack;
    Log::Warning("The question service sent a pack without a name, a language or questions");
    return std::nullopt;
}

// The pointer leads into the owned packs of the needs passed in, so it must not outlive them.
Pack const* Owned(Needs const& needs, Pack const& listed) {
    auto const found = std::ranges::find(needs.OwnedPacks, listed.Reference, &Pack::Reference);
    return found == needs.OwnedPacks.end() ? nullptr : &*found;
}

bool IsUpdate(Needs const& needs, Pack const& listed) {
    auto const* owned = Owned(needs, listed);
    return owned && owned->ActiveVersion < listed.ActiveVersion;
}

bool IsNewForHisCountry(Needs const& needs, Pack const& listed) {
    // Locales of more than two letters count here, and the listed one only has to contain the
    // player's, not equal it. Two-letter ones are left to the language rule, where "en" fits a
    // player with "en_US".
    return listed.Global && listed.Locale.size() > languageLength &&
           listed.Locale.find(needs.PlayerLocale) != std::string::npos && !Owned(needs, listed);
}

bool IsNewForHisLanguage(Needs const& needs, Pack const& listed) {
    return listed.Global && listed.Locale.size() == languageLength && needs.PlayerLocale.starts_with(listed.Locale) &&
           !Owned(needs, listed);
}

template <class Wanted>
void Choose(Needs const& needs, std::vector<Pack> const& list, int limit, Wanted wanted, std::vector<std::string>& to) {
    for (auto const& listed : list)
        if (limit > 0 && wanted(needs, listed)) {
            to.push_back(listed.Url);
            --limit;
        }
}

std::vector<std::string> AddressesFor(Needs const& needs, std::vector<Pack> const& list) {
    std::vector<std::string> addresses;
    int const updates = SettingsStore::GetInt(Model::Settings::MAX_PACK_UPDATE_FETCH_AMOUNT);
    int const forCountry = SettingsStore::GetInt(Model::Settings::MAX_LOCALE_PACK_FETCH_AMOUNT);
    // The three rules can't pick the same listed pack twice: updates need an owned pack, the other
    // two need one that isn't owned, and those two differ in the length of the locale.
    Choose(needs, list, updates, IsUpdate, addresses);
    Choose(needs, list, forCountry, IsNewForHisCountry, addresses);
    Choose(needs, list, needs.NewPackRequired && !needs.OnlyLocalized ? 1 : 0, IsNewForHisLanguage, addresses);
    return addresses;
}

void FetchAllSpecifiedQuestionPacks(std::vector<std::string> const& addresses,
                                    std::function<void(Pack const&)> const& storePack, Callback const& onComplete) {
    if (addresses.empty()) return void(SafeInvoke(onComplete));
    GroupLock everything([onComplete] { SafeInvoke(onComplete); });
    // All keys are drawn before the first request, so a download that ends early can't pass for
    // the last one.
    auto const keys = everything.GetNewKeys(static_cast<int>(addresses.size()));
    for (std::size_t i = 0; i < addresses.size(); ++i)
        FetchQuestionPack(addresses[i], [storePack, done = keys[i]](std::optional<Pack> const& pack) {
            if (pack) Guard("a pack of questions", [&] { storePack(*pack); });
            // Must run for a failed download too, or the completion would wait for a key that
            // never comes back.
            done();
        });
}

}

void FetchPackList(std::function<void(std::optional<std::vector<Pack>> const&)> callback) {
    auto const read = [callback](WebResponse const& response, auto const&) {
        callback(response.Success ? Read<std::vector<Pack>>(response.ResponseText) : std::nullopt);
    };
    WebController::SendRequest({.endpointUrl = ROUTE, .OnComplete = read, .sendType = TarvRequestType::GET});
}

void FetchQuestionPack(std::string const& address, std::function<void(std::optional<Pack> const&)> callback) {
    SimpleWWW::Get(
        address, [callback](std::string const& text) { callback(ReadPack(text)); },
        [callback] { callback(std::nullopt); });
}

void FetchPacks(Needs const& needs, std::function<void(Pack const&)> storePack, Callback onComplete) {
    // Copies the needs, since the list arrives after this function has returned. Without a list
    // there are no addresses, and the completion runs straight away.
    FetchPackList([=](std::optional<std::vector<Pack>> const& list) {
        FetchAllSpecifiedQuestionPacks(list ? AddressesFor(needs, *list) : std::vector<std::string>(), storePack,
                                       onComplete);
    });
}

void FetchAllGlobalPacks(std::vector<Pack> ownedPacks, std::function<void(Pack const&)> storePack) {
    FetchPackList([needs = Needs{.OwnedPacks = std::move(ownedPacks)}, storePack](auto const& list) {
        std::vector<std::string> addresses;
        // Neither locale, the global mark nor the fetch limits of the settings count here.
        for (auto const& listed : list.value_or(std::vector<Pack>()))
            if (!Owned(needs, listed) || IsUpdate(needs, listed)) addresses.push_back(listed.Url);
        FetchAllSpecifiedQuestionPacks(addresses, storePack, {});
    });
}

void FetchPack(std::string const& reference, std::function<void(std::optional<Pack> const&)> callback) {
    FetchPackList([=](std::optional<std::vector<Pack>> const& list) {
        // The return ends the search at the first match, so the callback gets one answer: the
        // download's, or nothing when no listed pack has that name. Whether the player owns it
        // already isn't looked at.
        for (auto const& listed : list.value_or(std::vector<Pack>()))
            if (listed.Reference == reference) return FetchQuestionPack(listed.Url, callback);
        callback(std::nullopt);
    });
}

}
