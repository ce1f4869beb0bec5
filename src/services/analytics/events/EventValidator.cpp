/*
 * Judges whether an event may call itself valid, and collects the reasons when it may not. Each
 * check goes through Judge, which adds a message on failure and returns the result, so an outer
 * check adds its message after the inner one. The checks of a kind read the event's own keys
 * through GetOwn; what callers added with AddEventData does not count. IsBaseValid looks at the
 * context, the type and the name instead.
 */
#include "services/analytics/events/EventValidator.h"

namespace Com::Tarv::Ondex::EventValidator {
namespace {

// Returns what it was given, so a check can be judged and returned in one expression. Success
// leaves the verdict untouched.
bool Judge(bool holds, std::string_view check, LogValidation& verdict) {
    if (!holds) verdict.AddClientErrorMessage(std::string(check) + " deemed log invalid");
    return holds;
}

// Compares plain ASCII ranges, so the result does not depend on the locale.
bool IsLowerAlpha(char letter) { return letter >= 'a' && letter <= 'z'; }
bool IsAlpha(char letter) { return IsLowerAlpha(letter) || (letter >= 'A' && letter <= 'Z'); }
bool IsPartOfAName(char letter) { return IsLowerAlpha(letter) || (letter >= '0' && letter <= '9') || letter == '_'; }

// A text of five letters is split around its middle sign and both halves come back here with two:
// "en-US" gives "en" and "US". Other lengths fail, so "eng" and "zh-Hans" do not pass.
bool IsLanguage(std::string_view text) {
    if (text.size() == 2) return std::ranges::all_of(text, IsAlpha);
    return text.size() == 5 && (text[2] == '-' || text[2] == '_') && IsLanguage(text.substr(0, 2)) &&
           IsLanguage(text.substr(3));
}

// Stops at the first key that fails, so there is one message however many texts are missing. The
// message does not name the key.
bool HasTexts(BaseEvent const& event, std::initializer_list<std::string_view> keys, LogValidation& verdict) {
    return std::ranges::all_of(keys, [&](auto key) { return ValidateStringNotEmpty(event.GetOwn(key), verdict); });
}

bool HasAmount(BaseEvent const& event, std::string_view key, LogValidation& verdict) {
    return ValidatePositiveNumber(event.GetOwn(key).AsDouble(), verdict);
}
}

// A missing key arrives here as null and fails like an empty text.
bool ValidateStringNotEmpty(Json const& text, LogValidation& verdict) {
    return Judge(text.IsText() && !text.AsText().empty(), "ValidateStringNotEmpty", verdict);
}

bool ValidatePositiveNumber(double number, LogValidation& verdict) {
    // Zero passes in spite of the name. NaN fails, because its comparison with 0 is false.
    return Judge(number >= 0, "ValidatePositiveNumber", verdict);
}

bool ValidateEventTypeOrName(std::string const& text, LogValidation& verdict) {
    // Has to come first: front() and back() below may not be called on an empty text.
    if (!Judge(!text.empty(), "ValidateStringNotEmpty", verdict)) return false;
    // "full_game_reset" passes; "_reset", "reset_" and "Reset" do not.
    return Judge(text.front() != '_' && text.back() != '_' && std::ranges::all_of(text, IsPartOfAName),
                 "ValidateEventTypeOrName", verdict);
}

bool ValidateLanguage(Json const& text, LogValidation& verdict) {
    return Judge(text.IsText() && IsLanguage(text.AsText()), "ValidateLanguage", verdict);
}

bool IsBaseValid(BaseEvent const& event, RuntimeContext const& context, LogValidation& verdict) {
    // Level is widened because the list needs one type for all its values. Lives are not checked.
    auto const amounts = {std::int64_t{context.Level}, context.SoftCurrency, context.HardCurrency, context.Xp};
    // Stops at the first failure. A level of -1 gives "ValidatePositiveNumber deemed log invalid,
    // IsBaseValid deemed log invalid", and type and name are not looked at.
    bool const holds =
        std::ranges::all_of(
            amounts, [&](auto amount) { return ValidatePositiveNumber(static_cast<double>(amount), verdict); }) &&
        ValidateEventTypeOrName(event.Type(), verdict) && ValidateEventTypeOrName(event.Name(), verdict);
    return Judge(holds, "IsBaseValid", verdict);
}

bool IsABJoinValid(BaseEvent const& event, LogValidation& verdict) {
    return Judge(HasTexts(event, {"experiment_name", "experiment_group"}, verdict), "IsABJoinValid", verdict);
}

bool IsAdRequestValid(BaseEvent const& event, LogValidation& verdict) {
    return Judge(HasTexts(event, {"provider"}, verdict), "IsAdRequestValid", verdict);
}

bool IsAdResponseValid(BaseEvent const& event, LogValidation& verdict) {
    return Judge(HasTexts(event, {"provider"}, verdict), "IsAdResponseValid", verdict);
}

bool IsApplicationInstallValid(BaseEvent const& event, LogValidation& verdict) {
    // BaseEvent::Apply fills this key from the context's locale; without a locale it is null and
    // the event is judged invalid.
    return Judge(ValidateLanguage(event.GetOwn("language"), verdict), "IsApplicationInstallValid", verdict);
}

bool IsApplicationOpenValid(BaseEvent const& event, LogValidation& verdict) {
    return Judge(ValidateLanguage(event.GetOwn("language"), verdict), "IsApplicationOpenValid", verdict);
}

bool IsApplicationUpdateUserIdValid(BaseEvent const& event, LogValidation& verdict) {
    // This message alone carries the prefix "EventValidator.", which matters to whoever compares
    // verdicts as whole texts.
    return Judge(ValidateLanguage(event.GetOwn("language"), verdict), "EventValidator.IsApplicationUpdateUserIdValid",
                 verdict);
}

bool IsApplicationTagInstallSourceValid(BaseEvent const& event, LogValidation& verdict) {
    // All seven must be there and not empty; an unknown one needs some text in its place.
    return Judge(HasTexts(event,
                          {"source_type", "tracker_name", "network", "campaign", "adgroup", "creative", "click_label"},
                          verdict),
                 "IsApplicationTagInstallSourceValid", verdict);
}

bool IsCurrencyTransactionValid(BaseEvent const& event, LogValidation& verdict) {
    // A quantity of zero passes and a negative one does not, so the direction of a transaction
    // cannot be told by the sign here.
    return Judge(HasAmount(event, "quantity", verdict), "IsCurrencyTransactionValid", verdict);
}

bool IsIAPRequestValid(BaseEvent const& event, LogValidation& verdict) {
    // The price is looked at only when both texts hold.
    bool const holds =
        HasTexts(event, {"tarv_transaction_id", "product_id"}, verdict) && HasAmount(event, "usd_price", verdict);
    return Judge(holds, "IsIAPRequestValid", verdict);
}

bool IsIAPResponseValid(BaseEvent const& event, LogValidation& verdict) {
    // Asks for a product_name too, which the request does not need.
    bool const holds = HasTexts(event, {"tarv_transaction_id", "product_name", "product_id"}, verdict) &&
                       HasAmount(event, "usd_price", verdict);
    return Judge(holds, "IsIAPResponseValid", verdict);
}

bool IsItemTransactionValid(BaseEvent const& event, LogValidation& verdict) {
    // The quantity is judged first, then the item, then the amount before. That last one may be
    // zero, as for a first grant.
    bool const holds = HasAmount(event, "quantity", verdict) && HasTexts(event, {"item"}, verdict) &&
                       HasAmount(event, "amount_before_event", verdict);
    return Judge(holds, "IsItemTransactionValid", verdict);
}

bool IsLTOReceiveEventValid(BaseEvent const& event, LogValidation& verdict) {
    // "name" is a key in the event's data here, not what event.Name() returns; IsBaseValid judges
    // that one.
    return Judge(HasTexts(event, {"name", "product_name"}, verdict), "IsLTOReceiveEventValid", verdict);
}
}
