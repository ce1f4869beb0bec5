/*
 * Turns amounts, percentages, time spans and names into the texts a player reads. Cash and Commas
 * meet in Written, which works in whole numbers and sets the separators of the player's language.
 * Functions that use NumberText directly show plain digits without groups. Percentages and
 * durations are computed in floating point, and take just the decimal mark or percent sign from
 * the culture.
 */
#include "ui/format/TextFormatter.h"

#include "core/numbers/MathTools.h"
#include "core/texts/Format.h"
#include "core/texts/Language.h"
#include "core/texts/StringExtensions.h"
#include "core/texts/Utf8.h"
#include "services/language/records/Translation.h"

namespace TextFormatter {
namespace {
__extension__ using Wide = __int128;

struct NumberCulture {
    std::string_view groupSeparator;
    char decimalSeparator;
    std::size_t laterGroups; // the digits of every group but the last, which has three
    std::string percentSign = "\u00a0%";
};

NumberCulture GetNumberFormatCulture() {
    auto const language = Language::Key();
    if (language == "de" || language == "es") return {".", ',', 3};
    if (language == "ru") return {" ", ',', 3};
    // With groups of two after the first three digits, 1234567 reads "12,34,567"; elsewhere it
    // reads "1,234,567".
    return {",", '.', Language::Region() == "IN" ? 2u : 3u, "%"};
}

Wide Magnitude(Wide number) { return number < 0 ? -number : number; }

Wide PowerOfTen(int exponent) {
    Wide power = 1;
    while (exponent-- > 0) power *= 10;
    return power;
}

// `scaled` is the number times ten to the `decimals`. Zeros at the end of the decimals are left out.
std::string Written(Wide scaled, int decimals) {
    NumberCulture const culture = GetNumberFormatCulture();
    Wide const unit = PowerOfTen(decimals);
    std::string text = NumberText(static_cast<std::uint64_t>(Magnitude(scaled) / unit));
    // Works from the right, so the positions still to come don't shift. For 1234567 separators go
    // in at 4 and then at 1; with later groups of two, at 4 and then at 2.
    for (std::size_t left = text.size(), group = 3; left > group; group = culture.laterGroups)
        text.insert(left -= group, culture.groupSeparator);
    if (auto const rest = static_cast<std::uint64_t>(Magnitude(scaled) % unit); rest != 0) {
        // The rest loses its leading zeros as a number and needs them back: 1050 with three
        // decimals is 1 and 50, which becomes "1.050" and then "1.05". As the rest isn't 0, the
        // trimming stops before the separator.
        text += culture.decimalSeparator + WithZeros(NumberText(rest), static_cast<std::size_t>(decimals));
        text.erase(text.find_last_not_of('0') + 1);
    }
    return scaled < 0 ? "-" + text : text;
}

double Rounded(double value, int decimals) {
    double const unit = std::pow(10.0, std::clamp(decimals, 0, 15));
    // A half goes to the even neighbour, so 0.125 with two decimals gives 0.12.
    return RoundHalfToEven(value * unit) / unit;
}

std::string TwoDigits(std::int64_t number) { return WithZeros(NumberText(std::abs(number)), 2); }

std::string Points(std::string const& points, std::optional<TextType> size) {
    return points + " " + (size ? Size("pts", TextHelper::GetSize(*size)) : "pts");
}

// Each part is what remains after the larger ones, cut towards zero: 25 hours and 1 minute are 1
// day, 1 hour, 1 minute and 0 seconds. The parts of a negative span are negative or zero.
struct SpanParts {
    explicit SpanParts(TimeSpan span)
        : days(static_cast<int>(span / 24h))
        , hours(static_cast<int>(span / 1h % 24))
        , minutes(static_cast<int>(span / 1min % 60))
        , seconds(static_cast<int>(span / 1s % 60)) {}
    int days, hours, minutes, seconds;
};
}

std::string Cash(std::int64_t cash, int maxDecimalPlaces, bool useCeiling) {
    // The lowest 64-bit number has no positive counterpart, so std::abs below can't take it.
    // Commas can, as it widens the number first.
    if (cash == std::numeric_limits<std::int64_t>::min()) return Commas(cash);
    int const decimals = std::clamp(maxDecimalPlaces, 0, 18);
    // The first step that the amount reaches is used, so the loop relies on a table that runs from
    // large to small. An amount below every step is written in full.
    for (auto const& step : GetNumberAbbreviationsTable()) {
        if (std::abs(cash) < step.First) continue;
        Wide const scaled = cash * PowerOfTen(decimals);
        // Division cuts towards zero. With a step of 1000 and one decimal, 1250 gives 12500 / 1000
        // = 12, so "1.2", or "1.3" when rounding up. A negative amount has no positive remainder,
        // as cutting has already rounded it up.
        bool const goesUp = useCeiling && scaled % step.First > 0;
        return Written(scaled / step.First + goesUp, decimals) + step.Second;
    }
    return Commas(cash);
}

std::string CashInFull(std::int64_t cash) { return cash < 100'000 ? Commas(cash) : Cash(cash); }

std::string CashMultiplier(int cash, int multiplier) { return CashMultiplier(cash, NumberText(multiplier)); }
std::string CashMultiplier(int cash, std::string const& multiplier) { return Cash(cash) + " × " + multiplier; }

std::string CashFraction(std::int64_t numerator, std::int64_t denominator, bool useCeilingNumerator,
                         bool useCeilingDenominator) {
    return Cash(numerator, 2, useCeilingNumerator) + " / " + Cash(denominator, 2, useCeilingDenominator);
}

std::string CollectibleFraction(int numerator, int denominator) {
    // Just the numerator is shortened; the denominator keeps all its digits.
    return Cash(numerator, 1) + "/" + NumberText(denominator);
}

std::string UnlocalizedRealMoneyPrice(int cents) {
    // 1999 becomes "$19.99" and 1905 "$19.05", with a point in every language.
    return "$" + NumberText(cents / 100) + "." + TwoDigits(cents % 100);
}

std::string Commas(std::int64_t amount) { return Written(amount, 0); }
std::string CommaFraction(std::int64_t numerator, std::int64_t denominator) {
    return Commas(numerator) + " / " + Commas(denominator);
}
std::string Fraction(int numerator, int denominator) { return Commas(numerator) + "/" + Commas(denominator); }
std::string Count(std::int64_t number, bool space) { return (space ? "× " : "×") + Commas(number); }
std::string AbbreviatedCount(std::int64_t number, bool space) { return (space ? "× " : "×") + Cash(number, 1); }
std::string LeadingCount(std::int64_t number, bool space) {
    // A single item needs no count, so 1 and anything below it give an empty text.
    return number <= 1 ? "" : Commas(number) + (space ? " ×" : "×");
}
std::string CappedNumber(std::int64_t number, std::int64_t cap) {
    // The cap itself is still shown exactly; the plus begins one above it.
    return number > cap ? TrailingPlus(NumberText(cap)) : NumberText(number);
}
std::string NumLeft(int num) { return TranslationStore::Format("num_left", {Commas(num)}); }
std::string PointsFormattedWithCommas(std::int64_t points, std::optional<TextType> size) {
    return Points(Commas(points), size);
}
std::string PointsFormattedLikeCash(std::int64_t points, std::optional<TextType> size) {
    return Points(Cash(points), size);
}
// Zero counts as positive and reads "+0".
std::string Signed(int number) { return (number < 0 ? "" : "+") + NumberText(number); }
std::string CultureInvariantDecimal(float num) { return DisplayText(num); }
std::string Decimal(float number) {
    auto text = DisplayText(number);
    std::ranges::replace(text, '.', GetNumberFormatCulture().decimalSeparator);
    return text;
}
std::string Range(int low, int high) { return Range(NumberText(low), NumberText(high)); }
std::string Range(float low, float high) { return Range(DisplayText(low), DisplayText(high)); }
std::string Range(std::string const& low, std::string const& high) { return low + "–" + high; }

std::string BytesToString(std::int64_t bytes) {
    constexpr char const* units[]{" B", " KB", " MB", " GB"};
    auto value = static_cast<double>(std::max<std::int64_t>(bytes, 0));
    std::size_t unit = 0;
    // 1536 bytes become "1.5 KB". The loop stops at the last unit, so 2048 GB stay in GB. A
    // negative size is shown as 0.
    for (; value >= 1024 && unit + 1 < std::size(units); ++unit) value /= 1024;
    return DisplayText(Rounded(value, 1)) + units[unit];
}

// 0.53 comes to a little less than 53 hundredths, and 0.07 to a little more than 7.
static constexpr float IMPRECISION = 0.001f;

std::string WholePercent(int percent) { return NumberText(percent) + GetNumberFormatCulture().percentSign; }
std::string Percent(float percentage, bool floor) {
    float const hundredths = percentage * 100;
    // The small addition keeps 0.53 at 53 where rounding down would give 52. Without `floor` the
    // hundredths are shown unrounded.
    return DisplayText(double{floor ? std::floor(hundredths + IMPRECISION) : hundredths}) +
           GetNumberFormatCulture().percentSign;
}
std::string BonusPercent(float percentage, bool floor) { return LeadingPlus(Percent(percentage, floor)); }
std::string CeilingPercent(float percentage) {
    // The subtraction keeps 0.07 at 7 instead of 8. A true excess of less than a thousandth of a
    // percent is dropped with it.
    return DisplayText(double{std::ceil(percentage * 100 - IMPRECISION)}) + GetNumberFormatCulture().percentSign;
}

std::string RoundedPercent(float percentage, int decimalPlaces, bool useMoreDecimalPlacesIfRoundedToZero,
                           bool zeroPadDecimalPlaces) {
    double const hundredths = percentage * 100;
    int decimals = decimalPlaces;
    // Adds decimals until something other than 0 shows: 0.0004 is 0.04 percent, which is 0 with
    // one decimal and 0.04 with two. The limit of 15 is the one Rounded keeps, and it ends the
    // loop for still smaller numbers.
    if (useMoreDecimalPlacesIfRoundedToZero && percentage != 0)
        while (decimals < 15 && Rounded(hundredths, decimals) == 0) ++decimals;
    double const number = Rounded(hundredths, decimals);
    std::string text = NumericExtensions::ToStringNoScientificNotation(number);
    // Padding turns 50 with two places into "50.00". It is left out when the loop above has added
    // decimals.
    if (zeroPadDecimalPlaces && decimals == decimalPlaces && decimals > 0)
        text = FormatValue(number).Text("0." + std::string(static_cast<std::size_t>(decimals), '0'));
    auto const culture = GetNumberFormatCulture();
    std::ranges::replace(text, '.', culture.decimalSeparator);
    return text + culture.percentSign;
}

std::string LongDuration(TimeSpan duration) {
    if (duration < 24h) return DurationHHMMSS(duration);
    // From 24 hours on, whole days are shown, rounded and not cut: 30 hours are 1 day and 47 hours
    // are 2.
    auto const days = RoundToInt(TotalDays(duration));
    return NumberText(days) + " " + Language::Translate(days > 1 ? "day_plural" : "day_singular");
}

std::string DurationHHMMSS(TimeSpan duration) {
    // Days are left out, so 25 hours would read "01:00:00"; LongDuration calls this for less than
    // a day.
    SpanParts const span(duration);
    return TwoDigits(span.hours) + ":" + TwoDigits(span.minutes) + ":" + TwoDigits(span.seconds);
}

std::string AbbreviatedDuration(TimeSpan duration, int decimalPlaces) {
    auto const in = [&](double total, std::string_view unit) {
        return Decimal(static_cast<float>(Rounded(total, decimalPlaces))) + Language::Translate(unit);
    };
    // The whole parts choose the unit, and the total then gives the fraction: 90 minutes have an
    // hour part of 1 and show as 1.5 hours. Seconds stay whole, and a negative span shows 0 of
    // them.
    SpanParts const span(duration);
    if (span.days >= 1) return in(TotalDays(duration), "day_abbreviation");
    if (span.hours >= 1) return in(TotalHours(duration), "hour_abbreviation");
    if (span.minutes >= 1) return in(TotalMinutes(duration), "minute_abbreviation");
    return in(std::max(span.seconds, 0), "second_abbreviation");
}

int Duration(TimeSpan duration, DurationUnit& unit) {
    SpanParts const span(duration);
    auto const in = [&](DurationUnit largest, int count) {
        unit = largest;
        return count;
    };
    // The largest unit that isn't empty is reported and the rest is cut off, so 47 hours are 1
    // with the unit Days.
    if (span.days > 0) return in(DurationUnit::Days, span.days);
    if (span.hours > 0) return in(DurationUnit::Hours, span.hours);
    if (span.minutes > 0) return in(DurationUnit::Minutes, span.minutes);
    return in(DurationUnit::Seconds, span.seconds);
}

bool DurationStringsMatch(TimeSpan spanA, TimeSpan spanB) {
    SpanParts const a(spanA), b(spanB);
    // The largest part that either span has decides, in keeping with what Duration returns: 1 day
    // 2 hours matches 1 day 9 hours, but not 23 hours. Two spans without a positive part match.
    for (auto const part : {&SpanParts::days, &SpanParts::hours, &SpanParts::minutes, &SpanParts::seconds})
        if (a.*part > 0 || b.*part > 0) return a.*part == b.*part;
    return true;
}

// 135 gives "2h 15m". Hours don't turn into days, so 1500 gives "25h 0m".
std::string Minutes(int minutes) { return NumberText(minutes / 60) + "h " + NumberText(minutes % 60) + "m"; }

std::string LeaderboardPlace(int place) {
    constexpr char const* suffixes[]{"place_suffix.fourth_or_more", "place_suffix.first", "place_suffix.second",
                                     "place_suffix.third"};
    int const last = place % 10;
    // The tens digit rules out 11 to 13 and also 111 to 113, which take the suffix of fourth or
    // more, while 21 takes that of first.
    bool const special = last >= 1 && last <= 3 && place % 100 / 10 != 1;
    return NumberText(place) + Language::Translate(suffixes[special ? last : 0]);
}

// Without a space, find gives npos and the whole name is returned.
std::string FirstWordOnly(std::string_view fullName) { return std::string(fullName.substr(0, fullName.find(' '))); }

std::string FirstNameLastInitial(std::string const& firstName, std::string_view lastName) {
    return Com::Tarv::Utilities::TextFormatter::FirstNameLastInitial(firstName, lastName);
}

std::string Truncate(std::string_view text, int length) {
    // Decoded first so that the cut counts characters and can't split one of several bytes. The
    // dots come on top of the length: "abcdef" cut to 3 gives "abc...".
    std::u32string const characters = Utf8::Decode(text);
    auto const kept = static_cast<std::size_t>(std::max(length, 0));
    return characters.size() > kept ? Utf8::Encode(characters.substr(0, kept)) + "..." : std::string(text);
}

std::string ReverseLines(std::string_view text) {
    std::string reversed;
    // Takes lines off the end, so "a\nb\nc" becomes "c\nb\na". The carriage return of a Windows
    // line end is dropped, and the first line is added after the loop, since no line break stands
    // before it.
    for (std::size_t end; (end = text.rfind('\n')) != text.npos;) {
        reversed.append(text.substr(end + 1)).push_back('\n');
        text = text.substr(0, end);
        if (text.ends_with('\r')) text.remove_suffix(1);
    }
    return reversed.append(text);
}

std::string Colour(std::string const& text, Color const& colour) {
    return "<color=#" + colour.Hex() + ">" + text + "</color>";
}
std::string Size(std::string const& text, int fontSize) {
    return "<size=" + NumberText(fontSize) + ">" + text + "</size>";
}
}
