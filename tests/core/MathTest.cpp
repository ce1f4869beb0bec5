/*
 * Checks rounding, the writing of numbers and the paths between points, mostly at halves, limits
 * and zero steps. Cash is rounded in steps that depend on the country Language supplies, which is
 * shared state, so the test that sets it also resets it.
 */
#include "core/numbers/MathTools.h"
#include "core/texts/Language.h"

#include <gtest/gtest.h>

using namespace MathTools;
using namespace NumericExtensions;

TEST(Cash, ReadsWellWhenItIsShortened) {
    struct {
        std::int64_t cash, rounded;
    } const cases[]{
        {999, 999},
        {1234, 1230},
        {1'234'567, 1'230'000},
        {1'235'000, 1'240'000},
        {1'225'000, 1'220'000},
        {-1'225'000, -1'220'000},
        {12'345'678, 12'350'000},
        {std::numeric_limits<std::int64_t>::max(), 9'220'000'000'000'000'000},
    };
    // The step is a hundredth of the unit shown: 12,345,678 is 1234.57 steps of 10,000 and becomes
    // 1235. Halves go to the even step, so 122.5 becomes 122.
    for (auto const& [cash, rounded] : cases) EXPECT_EQ(RoundToCashDisplayFriendlyValue(cash), rounded);

    Language::Supply({{}, [] { return "IN"; }});
    // For "IN" the step here is 100,000, so 123.46 steps become 123.
    EXPECT_EQ(RoundToCashDisplayFriendlyValue(12'345'678), 12'300'000);
    Language::Supply({});
}

TEST(Rounding, HalvesGoToTheEvenMultiple) {
    EXPECT_EQ(RoundTo(25, 10), 20);
    EXPECT_EQ(RoundTo(35, 10), 40);
    EXPECT_EQ(RoundTo(-25, 10), -20);
    EXPECT_EQ(RoundTo(2.6f, 5), 5);
    EXPECT_EQ(RoundTo(std::int64_t{123'456'789}, std::int64_t{1}), 123'456'792); // Seven digits count.
    EXPECT_EQ(Ceiling(12, 5), 15);
    EXPECT_EQ(Ceiling(15, 5), 15);
    EXPECT_EQ(Ceiling(10.5f, 5), 10);
    // The next multiple of 10 does not fit an int, so the number comes back unchanged.
    EXPECT_EQ(Ceiling(2147483647, 10), 2147483647);
    EXPECT_EQ(RemoveRemainder(-17, 5), -15);
    EXPECT_EQ(RemoveRemainderAfterDigits(-12345, 2), -12000);
    // Unlike Ceiling, this moves on even from an exact multiple.
    EXPECT_EQ(RoundToNextMultiple(10, 5), 15);
    EXPECT_EQ(RoundToPreviousMultiple(11, 5), 10);
    EXPECT_THROW(Ceiling(1, 0), DivisionByZero);
    EXPECT_THROW(RoundTo(1, 0), DivisionByZero);
    EXPECT_EQ(CorrectFloatingPointImprecisionCeil(3.000004f), 3);
    EXPECT_EQ(CorrectFloatingPointImprecisionCeil(3.00002f), 4);
}

TEST(Numbers, AreWrittenWithoutAnExponent) {
    EXPECT_EQ(ToStringNoScientificNotation(0.00001), "0.00001");
    EXPECT_EQ(ToStringNoScientificNotation(1.5e20), "150000000000000000000");
    EXPECT_EQ(ToStringNoScientificNotation(0.1 + 0.2), "0.3");
    EXPECT_EQ(ToStringNoScientificNotation(-1.0f / 3), "-0.3333333");
}

TEST(Ways, LeadThroughTheirPoints) {
    EXPECT_EQ(LerpLong(0, 100, 1.5f), 100);
    EXPECT_EQ(LerpLong(0, 100, 1.5f, false), 150);
    EXPECT_EQ(InverseLerpLong(0, 100, 150), 1.5f);
    // Equal ends give 0 instead of a division by zero.
    EXPECT_EQ(InverseLerpLong(5, 5, 7), 0);
    for (auto const& [t, expected] : {std::pair(0.25f, 5.0f), {0.5f, 10.0f}, {2.0f, 20.0f}, {-1.0f, 0.0f}})
        EXPECT_EQ(FloatLerpThreePoint(0, 10, 20, t), expected);
    EXPECT_EQ(FloatSmoothStepThreePoint(0, 10, 20, 0.25f), 5);
    // Each half eases by itself: 0.1 is a fifth of the first half and yields about 1.04, where a
    // straight line gives 2.
    EXPECT_LT(FloatSmoothStepThreePoint(0, 10, 20, 0.1f), 2);

    Vector2 const a{0, 0}, b{1, 2}, c{3, 2}, d{4, 0};
    // The curve runs from b to c; a and d only bend it.
    EXPECT_EQ(CatMullRom2D(0, a, b, c, d), b);
    EXPECT_EQ(CatMullRom2D(1, a, b, c, d), c);
    Vector2 direction;
    CatMullRom2D(0.5f, a, b, c, d, direction);
    EXPECT_FLOAT_EQ(direction.y, 0);
    EXPECT_GT(direction.x, 0);
    // At the middle the points weigh 1/8, 3/8, 3/8 and 1/8, so y is 0.75 + 0.75.
    EXPECT_EQ(Calculate2DBezierPoint(0.5f, a, b, c, d), (Vector2{2, 1.5f}));
}
