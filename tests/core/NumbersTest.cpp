/*
 * Pins down the edges of number parsing, number text and narrowing conversions. The cases are
 * independent, share no state, and pick values where rounding, stray characters or range limits
 * decide the result.
 */
#include "core/numbers/Numbers.h"

#include <gtest/gtest.h>

TEST(Numbers, ReadWholeTextsOnly) {
    EXPECT_EQ(ReadNumber<int>(" +42 "), 42);
    EXPECT_EQ(ReadNumber<double>("-1.5e3"), -1500.0);
    for (char const* text : {"", " ", "4 2", "42x", "+-1", "0x10", "1,5"}) {
        EXPECT_EQ(ReadNumber<int>(text), std::nullopt) << text;
        EXPECT_THROW(ParseNumber<int>(text), InvalidFormat) << text;
    }
    // Well-formed but one above the largest 32-bit int, so it is Overflow rather than
    // InvalidFormat.
    EXPECT_THROW(ParseNumber<int>("2147483648"), Overflow);
}

TEST(Numbers, ShowAsPlayersKnowThem) {
    EXPECT_EQ(NumberText(0.1f), "0.1");
    EXPECT_EQ(NumberText(0.1 + 0.2), "0.30000000000000004");
    EXPECT_EQ(DisplayText(0.1 + 0.2), "0.3");
    EXPECT_EQ(DisplayText(1.0f / 3), "0.3333333");
    // Eight digits are more than the seven a float is shown with, so 1.2345678 is rounded up and
    // gets an exponent.
    EXPECT_EQ(DisplayText(12345678.0f), "1.234568E+07");
    EXPECT_EQ(DisplayText(-HUGE_VAL), "-Infinity");
}

TEST(Numbers, StopAtTheEndsOfTheirRange) {
    EXPECT_EQ(ToInteger<int>(-2.9), -2);
    EXPECT_EQ(ToInteger<int>(3e9f), 2147483647);
    EXPECT_EQ(ToInteger<std::int64_t>(9.3e18), std::numeric_limits<std::int64_t>::max());
    EXPECT_EQ(ToInteger<unsigned>(-1.0), 0u);
    EXPECT_EQ(ToInteger<int>(std::nan("")), 0);
    EXPECT_EQ(Clamped<int>(std::int64_t{1} << 40), 2147483647);
    EXPECT_EQ(Clamped<unsigned>(-5), 0u);
    // Halves go to the even neighbour: 2.5 falls to 2, while -3.5 goes to -4.
    EXPECT_EQ(RoundHalfToEven(2.5), 2);
    EXPECT_EQ(RoundHalfToEven(-3.5f), -4);
}
