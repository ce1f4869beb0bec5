// Numbers, money, percentages, durations and places as the player reads them. Language and region are asked anew on
// every call.
#pragma once
#include "core/texts/NumberAbbreviations.h"
#include "core/texts/TextHelper.h"
#include "core/time/TimeSpan.h"
#include "engine/values/Color.h"

namespace TextFormatter {
// Money: 1,234,567 reads 1.23M. Decimals are cut, not rounded.
std::string Cash(std::int64_t cash, int maxDecimalPlaces = 2, bool useCeiling = false);
// In full below 100,000, where there is room for it: 1,120, but 112K.
std::string CashInFull(std::int64_t cash);
// The amount is an int here, where Cash takes 64 bits, so a sum above 2,147,483,647 doesn't fit
// and must not be passed.
std::string CashMultiplier(int cash, int multiplier);
std::string CashMultiplier(int cash, std::string const& multiplier);
// The ceiling flags are separate for the two numbers and both are off by default. As both are
// plain bools, the compiler won't notice if a call swaps them.
std::string CashFraction(std::int64_t numerator, std::int64_t denominator, bool useCeilingNumerator = false,
                         bool useCeilingDenominator = false);
std::string CollectibleFraction(int numerator, int denominator);
// The price is a whole number of cents: 4.99 goes in as 499.
std::string UnlocalizedRealMoneyPrice(int cents);

// Whole numbers and counts.
std::string Commas(std::int64_t amount);
std::string CommaFraction(std::int64_t numerator, std::int64_t denominator);
std::string Fraction(int numerator, int denominator);
// The space flag is off by default here but on in AbbreviatedCount and LeadingCount, so pass it
// explicitly when one call replaces another.
std::string Count(std::int64_t number, bool space = false);
std::string AbbreviatedCount(std::int64_t number, bool space = true);
std::string LeadingCount(std::int64_t number, bool space = true);
std::string CappedNumber(std::int64_t number, std::int64_t cap);
std::string NumLeft(int num);
std::string PointsFormattedWithCommas(std::int64_t points, std::optional<TextType> size = {});
std::string PointsFormattedLikeCash(std::int64_t points, std::optional<TextType> size = {});
std::string Signed(int number);
std::string CultureInvariantDecimal(float num);
std::string Decimal(float number); // 1.5, in German 1,5
std::string Range(int low, int high);
// Both ends must have the same type. Range(1, 2.5f) fits this overload and the int one equally
// well and doesn't compile, and neither does a pair of doubles.
std::string Range(float low, float high);
std::string Range(std::string const& low, std::string const& high);
std::string BytesToString(std::int64_t bytes);

// Takes the percentage itself, 25 for a quarter, where Percent takes 0.25.
std::string WholePercent(int percent);
// From fractions: 0.25 reads 25%.
std::string Percent(float percentage, bool floor = true);
std::string BonusPercent(float percentage, bool floor = true);
std::string CeilingPercent(float percentage);
std::string RoundedPercent(float percentage, int decimalPlaces, bool useMoreDecimalPlacesIfRoundedToZero,
                           bool zeroPadDecimalPlaces);

// Durations.
enum class DurationUnit { Days, Hours, Minutes, Seconds };
std::string LongDuration(TimeSpan duration); // "3 days", or "05:10:00" on the last day
std::string DurationHHMMSS(TimeSpan duration);
std::string AbbreviatedDuration(TimeSpan duration, int decimalPlaces = 0); // "3h"
// The number returned means little without its unit, which comes back through the reference, so
// the caller has to pass a variable.
int Duration(TimeSpan duration, DurationUnit& unit);
bool DurationStringsMatch(TimeSpan spanA, TimeSpan spanB);
std::string Minutes(int minutes);

// Places and names. Lengths count code points.
std::string LeaderboardPlace(int place);
std::string FirstWordOnly(std::string_view fullName);
std::string FirstNameLastInitial(std::string const& firstName, std::string_view lastName);
std::string Truncate(std::string_view text, int length);
std::string ReverseLines(std::string_view text);
// Only a text of length zero is replaced; a single space is kept. The result is a copy and
// outlives both arguments.
inline std::string ReplaceIfEmpty(std::string const& text, std::string const& ifEmpty) {
    return text.empty() ? ifEmpty : text;
}

// Decorations.
std::string Colour(std::string const& text, Color const& colour);
std::string Size(std::string const& text, int fontSize);
// The text goes between the tags unescaped, so any tags it already holds stay in it.
inline std::string Bold(std::string const& text) { return "<b>" + text + "</b>"; }
inline std::string Parenthesize(std::string const& text) { return "(" + text + ")"; }
// LeadingParen and TrailingParen add one half each, for text that is put together in pieces. Both
// on the same text give what Parenthesize gives.
inline std::string LeadingParen(std::string const& text) { return "(" + text; }
inline std::string TrailingParen(std::string const& text) { return text + ")"; }
// "or" becomes "- or -" with spaces inside, while LeadingDash adds none and turns "5" into "-5".
inline std::string Dashes(std::string const& text) { return "- " + text + " -"; }
inline std::string LeadingDash(std::string const& text) { return "-" + text; }
// In UTF-8 the bullet takes three bytes and × two, so the length in bytes grows by more than the
// characters seen.
inline std::string LeadingBullet(std::string const& text) { return "• " + text; }
inline std::string LeadingMult(std::string const& text) { return "×" + text; }
inline std::string TrailingMult(std::string const& text) { return text + "×"; }
// The sign is added without a look at the text: "5" becomes "+5", but "-5" becomes "+-5".
inline std::string LeadingPlus(std::string const& text) { return "+" + text; }
inline std::string TrailingPlus(std::string const& text) { return text + "+"; }
}
