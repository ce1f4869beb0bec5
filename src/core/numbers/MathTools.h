// The arithmetic of prices, rewards and paths across the screen. Single precision is kept where the game counts in it,
// since players would see the difference.
#pragma once
#include "core/numbers/Numbers.h"
#include "engine/values/Geometry.h"

namespace MathTools {

// To an amount that reads well when it is shortened: with two decimal places 1,234,567 becomes 1,230,000 ("1.23M").
std::int64_t RoundToCashDisplayFriendlyValue(std::int64_t cash, int maxDecimalPlaces = 2);

// What is less than `allowedDelta` beyond a whole number counts as that number.
int CorrectFloatingPointImprecisionCeil(float value, float allowedDelta = 0.00001f);
int CorrectFloatingPointImprecisionFloor(float value, float allowedDelta);
template <std::floating_point T> bool ApproximatelyWithinRange(T number1, T number2, T allowedDifference) {
    return number2 - allowedDifference <= number1 && number1 <= number2 + allowedDifference;
}

// These wrap at their width.
int IntegerMidpoint(int number1, int number2);
std::int64_t Pow(int base, int exponent);

// Where `val` lies between the two, from 0 to 1 and beyond; and back.
float InverseLerpLong(std::int64_t from, std::int64_t to, std::int64_t val);
std::int64_t LerpLong(std::int64_t from, std::int64_t to, float lerp, bool clamp01 = true);

// From one value through a middle one, reached at `midpoint`, to the last, while t goes from 0 to 1.
float FloatLerpThreePoint(float from, float mid, float to, float t, float midpoint = 0.5f);
float FloatSmoothStepThreePoint(float from, float mid, float to, float t, float midpoint = 0.5f);
Vector3 Vector3LerpThreePoint(Vector3 from, Vector3 mid, Vector3 to, float t, float midpoint = 0.5f);

// A curve that leaves p0 toward p1 and reaches p3 from p2.
Vector2 Calculate2DBezierPoint(float t, Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3);
// A curve from p1 to p2 that would go on smoothly to its neighbours. The second form also tells its direction there.
Vector2 CatMullRom2D(float t, Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3);
Vector2 CatMullRom2D(float t, Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, Vector2& tangent);
}

// Multiples of `mod`. A `mod` of 0 raises DivisionByZero.
namespace NumericExtensions {

// The nearest one; from the middle to the one that is an even multiple.
int RoundTo(int number, int mod);
int RoundTo(float number, int mod);
std::int64_t RoundTo(std::int64_t number, std::int64_t mod);
inline std::int64_t RoundTo(std::int64_t number, int mod) { return RoundTo(number, std::int64_t{mod}); }

// Toward zero.
int RemoveRemainder(int number, int mod);
int RemoveRemainder(float number, int mod);
// Up to the next one. The fraction of a float is dropped first.
int Ceiling(int number, int mod);
int Ceiling(float number, int mod);
// 12345 with two digits left is 12000.
int RemoveRemainderAfterDigits(int number, int digits);

// A multiple itself goes up by a whole one.
float RoundToNextMultiple(float number, float multiple);
float RoundToPreviousMultiple(float number, float multiple);

template <Number T> constexpr bool IsWithin(T number, T min, T max) { return min <= number && number <= max; }
constexpr float AsPercentageFraction(int number) { return static_cast<float>(number) / 100; }
template <class T> T const& SwitchOnEven(int number, T const& evenChoice, T const& oddChoice) {
    return number & 1 ? oddChoice : evenChoice;
}

// All its digits, never an exponent: 0.00001 rather than 1E-05.
std::string ToStringNoScientificNotation(float number);
std::string ToStringNoScientificNotation(double number);
}

namespace Tarv::Core::TarvMath {

inline bool AlmostEqual(float a, float b) { return std::abs(a - b) < 0.001f; }
}
