/*
 * Rounds amounts, blends between values and computes points on curves, in functions that keep no
 * state and need no order of calls. The cash rounding, the two Long functions and the 64-bit
 * RoundTo widen to 128 bits before they subtract or multiply. The three-point functions share
 * Along, which finds the stretch, and Between, which blends inside it. The integer multiples pass
 * through RequireMultiple before they divide.
 */
#include "core/numbers/MathTools.h"

#include "core/texts/NumberAbbreviations.h"

namespace {

// The prefix keeps GCC and Clang from warning about this non-standard type in pedantic builds.
__extension__ using Wide = __int128;

// Clamps before narrowing, since the cast alone would drop the upper bits and leave an unrelated
// number.
std::int64_t WithinRange(Wide value) {
    using Range = std::numeric_limits<std::int64_t>;
    return static_cast<std::int64_t>(std::clamp<Wide>(value, Range::min(), Range::max()));
}

float Clamped01(float value) { return std::clamp(value, 0.0f, 1.0f); }

// Which of the two stretches t lies in, and how far along it.
struct Stretch {
    bool second;
    float part;
};
Stretch Along(float t, float midpoint) {
    t = Clamped01(t);
    if (t < midpoint) return {false, Clamped01(1 / midpoint * t)};
    return {true, Clamped01(1 / (1 - midpoint) * (t - midpoint))};
}

float Between(float from, float mid, float to, Stretch stretch) {
    return stretch.second ? Lerp(mid, to, stretch.part) : Lerp(from, mid, stretch.part);
}

template <class T> void RequireMultiple(T mod) {
    if (mod == 0) throw DivisionByZero("There are no multiples of 0.");
}

// The places behind the point written out, as many as the digits reach.
template <class T> std::string Positional(T number, int digits) {
    // Infinities and NaN have no digits to write out, and a negative zero would otherwise become
    // "-0".
    if (!std::isfinite(number) || number == 0) return DisplayText(number);
    // A double can need 309 digits before the point or 324 places after it.
    char buffer[400];
    // Scientific form with digits - 1 places leaves exactly `digits` significant ones. Reading
    // that back and writing it fixed drops the padding zeros: 123456789 as a float becomes
    // 1.234568e+08 and then "123456800".
    auto const rounded =
        std::to_chars(buffer, buffer + sizeof buffer, number, std::chars_format::scientific, digits - 1);
    T exact = 0;
    std::from_chars(buffer, rounded.ptr, exact);
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, exact, std::chars_format::fixed).ptr};
}
}

// Counts the amount in the smallest shown unit of the first threshold it reaches, so the table
// must list larger thresholds first. An amount below all of them comes back unchanged.
std::int64_t MathTools::RoundToCashDisplayFriendlyValue(std::int64_t cash, int maxDecimalPlaces) {
    // Widened before the sign is turned, because the lowest 64-bit number has no positive
    // counterpart.
    Wide const amount = cash < 0 ? -Wide(cash) : Wide(cash);
    for (auto const& [threshold, letters] : TextFormatter::GetNumberAbbreviationsTable()) {
        if (amount < threshold) continue;
        Wide parts = 1;
        for (int place = 0; place < maxDecimalPlaces; ++place) parts *= 10;
        Wide whole = amount * parts / threshold;
        Wide const twiceTheRest = amount * parts % threshold * 2;
        // Ties go to the even count. Against 1,000,000 with two places, 1,235,000 is 123 and a
        // half, becomes 124 and gives 1,240,000; 1,245,000 stays at 124.
        if (twiceTheRest > threshold || (twiceTheRest == threshold && whole % 2)) ++whole;
        Wide const rounded = whole * threshold / parts;
        return static_cast<std::int64_t>(cash < 0 ? -rounded : rounded);
    }
    return cash;
}

// Moving the value down first keeps a tiny excess from costing a whole step: 3.000005 gives 3,
// while 3.1 still gives 4.
int MathTools::CorrectFloatingPointImprecisionCeil(float value, float allowedDelta) {
    return ToInteger<int>(std::ceil(value - allowedDelta));
}

int MathTools::CorrectFloatingPointImprecisionFloor(float value, float allowedDelta) {
    return ToInteger<int>(std::floor(value + allowedDelta));
}

// Added as unsigned because signed overflow is undefined. The half is cut toward zero: 3 and 4
// give 3, -3 and -4 give -3.
int MathTools::IntegerMidpoint(int number1, int number2) {
    return static_cast<int>(static_cast<unsigned>(number1) + static_cast<unsigned>(number2)) / 2;
}

// Unsigned multiplication makes the wrapping well defined, and the cast back restores the sign: -2
// to the power 3 is -8. An exponent of 0 or less gives 1.
std::int64_t MathTools::Pow(int base, int exponent) {
    std::uint64_t product = 1;
    for (; exponent > 0; --exponent) product *= static_cast<std::uint64_t>(base);
    return static_cast<std::int64_t>(product);
}

// Equal ends return 0, as there is no distance to divide by.
float MathTools::InverseLerpLong(std::int64_t from, std::int64_t to, std::int64_t val) {
    if (from == to) return 0;
    return static_cast<float>(Wide(val) - from) / static_cast<float>(Wide(to) - from);
}

// The way is cut toward zero before it is added, so 0 to 10 at 0.55 gives 5. It is a float, so
// about seven of its digits count.
std::int64_t MathTools::LerpLong(std::int64_t from, std::int64_t to, float lerp, bool clamp01) {
    float const way = (clamp01 ? Clamped01(lerp) : lerp) * static_cast<float>(Wide(to) - from);
    return WithinRange(Wide(from) + ToInteger<std::int64_t>(way));
}

float MathTools::FloatLerpThreePoint(float from, float mid, float to, float t, float midpoint) {
    return Between(from, mid, to, Along(t, midpoint));
}

float MathTools::FloatSmoothStepThreePoint(float from, float mid, float to, float t, float midpoint) {
    auto [second, s] = Along(t, midpoint);
    return Between(from, mid, to, {second, s * s * (3 - 2 * s)});
}

Vector3 MathTools::Vector3LerpThreePoint(Vector3 from, Vector3 mid, Vector3 to, float t, float midpoint) {
    Stretch const stretch = Along(t, midpoint);
    return {Between(from.x, mid.x, to.x, stretch), Between(from.y, mid.y, to.y, stretch),
            Between(from.z, mid.z, to.z, stretch)};
}

// The ends are returned as given, free of rounding, also for t outside 0 to 1.
Vector2 MathTools::Calculate2DBezierPoint(float t, Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3) {
    if (t <= 0) return p0;
    if (t >= 1) return p3;
    float const u = 1 - t;
    return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
}

Vector2 MathTools::CatMullRom2D(float t, Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3) {
    Vector2 ignored;
    return CatMullRom2D(t, p0, p1, p2, p3, ignored);
}

// Outside 0 to 1 the nearer end is returned and `tangent` keeps the caller's value; at exactly 0
// and 1 it is computed.
Vector2 MathTools::CatMullRom2D(float t, Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, Vector2& tangent) {
    if (t < 0) return p1;
    if (t > 1) return p2;
    Vector2 const linear = p2 - p0;
    Vector2 const square = p0 * 2 - p1 * 5 + p2 * 4 - p3;
    Vector2 const cubic = p1 * 3 - p0 - p2 * 3 + p3;
    // The derivative of the line below, not scaled to length 1. At t = 0 it is half of p2 - p0, at
    // t = 1 half of p3 - p1, which is why neighbouring pieces join smoothly.
    tangent = (linear + square * (2 * t) + cubic * (3 * t * t)) * 0.5f;
    return (p1 * 2 + linear * t + square * (t * t) + cubic * (t * t * t)) * 0.5f;
}

int NumericExtensions::RoundTo(int number, int mod) { return RoundTo(static_cast<float>(number), mod); }

int NumericExtensions::RoundTo(float number, int mod) {
    RequireMultiple(mod);
    // With mod 10, 25 gives 2.5 and so 20, while 35 gives 3.5 and so 40.
    return Clamped<int>(ToInteger<std::int64_t>(RoundHalfToEven(number / static_cast<float>(mod))) * mod);
}

std::int64_t NumericExtensions::RoundTo(std::int64_t number, std::int64_t mod) {
    RequireMultiple(mod);
    // Divided in single precision, so about seven digits count.
    float const quotient = static_cast<float>(number) / static_cast<float>(mod);
    return WithinRange(Wide(ToInteger<std::int64_t>(RoundHalfToEven(quotient))) * mod);
}

// The remainder is taken in 64 bits because the lowest int % -1 overflows as int. With mod 5, 17
// gives 15 and -17 gives -15.
int NumericExtensions::RemoveRemainder(int number, int mod) {
    RequireMultiple(mod);
    return static_cast<int>(number - std::int64_t{number} % mod);
}

int NumericExtensions::RemoveRemainder(float number, int mod) { return RemoveRemainder(ToInteger<int>(number), mod); }

// With mod 5, 12 leaves 2 and becomes 12 + 5 - 2 = 15. The sum may pass the largest int, hence the
// 64 bits and the clamp.
int NumericExtensions::Ceiling(int number, int mod) {
    RequireMultiple(mod);
    std::int64_t const rest = std::int64_t{number} % mod;
    return rest == 0 ? number : Clamped<int>(std::int64_t{number} + mod - rest);
}

// So 10.7 with mod 5 stays at 10.
int NumericExtensions::Ceiling(float number, int mod) { return Ceiling(ToInteger<int>(number), mod); }

// The minus sign is not counted as a digit: -9876 with one digit left has a surplus of 3 and
// becomes -9000. The clamp is for a surplus of 10, where the power of ten no longer fits an int.
int NumericExtensions::RemoveRemainderAfterDigits(int number, int digits) {
    int const surplus = static_cast<int>(NumberText(number).size()) - (number < 0) - digits;
    return surplus > 0 ? RemoveRemainder(number, Clamped<int>(MathTools::Pow(10, surplus))) : number;
}

float NumericExtensions::RoundToNextMultiple(float number, float multiple) {
    return number + multiple - std::fmod(number, multiple);
}

float NumericExtensions::RoundToPreviousMultiple(float number, float multiple) {
    return number - std::fmod(number, multiple);
}

// The digit counts are those of DisplayText, so the two texts round alike and differ in notation.
std::string NumericExtensions::ToStringNoScientificNotation(float number) { return Positional(number, 7); }
std::string NumericExtensions::ToStringNoScientificNotation(double number) { return Positional(number, 15); }
