/*
 * Decodes the payload of an access token and works out the times of a response from it and from
 * the timestamp. DecodeJWT has to run first: until it succeeds, the issue and expiration times are
 * 0 and IsValid is false.
 */
#include "services/login/Models.h"

#include "core/collections/JsonPayload.h"
#include "core/diagnostics/Log.h"
#include "core/numbers/Numbers.h"
#include "engine/services/Crypto.h"
#include "services/login/ModelFields.h"

namespace Com::Tarv::Pelm {
namespace {

// Well before the calendar ends, so that the game's clock can be set to it and go on.
constexpr std::int64_t latestSecond = 100'000'000'000;

bool IsMoment(std::int64_t seconds) { return seconds > 0 && seconds < latestSecond; }

std::optional<std::string> PayloadOf(std::string_view token) {
    auto const first = token.find('.');
    // Without a first dot the search ends here, as npos + 1 would wrap to 0 and start again. In
    // "a.b.c" the dots are at 1 and 3, which leaves "b".
    auto const second = first == token.npos ? first : token.find('.', first + 1);
    if (second == token.npos) return std::nullopt;
    return Crypto::FromBase64Url(token.substr(first + 1, second - first - 1));
}

}

void TarvAuthResponse::DecodeJWT() {
    if (AccessToken.empty()) return;
    auto const payload = PayloadOf(AccessToken);
    if (auto const decoded = JsonPayload::Parse<TarvDecodedJWT>(payload.value_or("")))
        DecodedJWT = decoded;
    else // Nothing of the token may stand in the report.
        Utilities::Log::Exception("TarvAuthResponse",
                                  std::string("Could not decode JWT: \n") +
                                      (payload ? "its payload can't be read" : "it has no payload"));
}

// Only the range of both times is checked, not whether the token has run out.
bool TarvAuthResponse::IsValid() const { return IsMoment(GetIssueTimeSeconds()) && IsMoment(GetExpirationTime()); }

std::optional<std::int64_t> TarvAuthResponse::GetTimestampMilliseconds() const {
    // A JSON number is written out first, so 1700 and "1700" read the same.
    return ReadNumber<std::int64_t>(Timestamp.IsText() ? Timestamp.AsText() : Timestamp.Write());
}

std::int64_t TarvAuthResponse::GetServerTimeMilliSeconds() const {
    auto const timestamp = GetTimestampMilliseconds();
    // Milliseconds are brought to seconds for the check: 999 becomes 0, which is no moment.
    if (timestamp && IsMoment(*timestamp / 1000)) return *timestamp;
    return IsMoment(GetIssueTimeSeconds()) ? GetIssueTimeSeconds() * 1000 : 0;
}

std::optional<LinkResponse> LinkResponse::Parse(std::string_view text) {
    return JsonPayload::Parse<LinkResponse>(text);
}

std::optional<GuestLinkResponse> GuestLinkResponse::Parse(std::string_view text) {
    return JsonPayload::Parse<GuestLinkResponse>(text);
}

}
