/*
 * Checks choosing by chance, drawing numbers in a range and reading lists of whole numbers.
 * FakeRandom plays back draws given as fractions, so a case can say which element a draw must hit
 * and how many draws were taken. The choosers that exclude get no generator here, so their checks
 * hold for whatever is drawn.
 */
#include "core/chance/DataStructureTools.h"
#include "support/FakeRandom.h"
#include "support/TestClock.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace DataStructureTools;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

TEST(WeightedDraw, GoesAlongTheWeights) {
    struct {
        float a, b;
        double draw;
        char expected;
    } const cases[]{
        {1, 3, 0.5, 'b'}, {1, 3, 0.2, 'a'}, {1, 3, 0.25, 'b'},         {0, 0, 0.5, 'b'},
        {0, 1, 0.0, 'b'}, {1, 0, 0.9, 'a'}, {1, 0, 0.9999999999, 'b'}, // rounds up to the whole sum
    };
    // With weights 1 and 3 a draw of 0.25 falls on 1.0, exactly where 'a' ends, and goes to 'b'.
    // When no weight lies beyond the point, as with two zeros, the last key is the answer.
    for (auto const& [a, b, draw, expected] : cases) {
        FakeRandom random({draw});
        EXPECT_EQ(ChooseByWeight(OrderedMap<char, float>{{'a', a}, {'b', b}}, random), expected) << a << b << draw;
    }
    FakeRandom random({0.5});
    // An empty map gives the default key, yet still uses up one draw.
    EXPECT_EQ(ChooseByWeight(OrderedMap<int, float>(), random), 0);
    EXPECT_EQ(random.Taken(), 1u);
}

TEST(WeightedDraw, KeptWeightsDrawTheirOwnWay) {
    Model::Weights<char> weights;
    FakeRandom zero({0}), quarter({0.25});
    EXPECT_THROW(weights.Pick(zero), OutOfRange);
    weights.Set('z', 2);
    weights.Set('z', 0);
    weights.Set('a', 1);
    weights.Set('b', 3);
    EXPECT_EQ(weights.TotalWeight(), 4);
    // A weight set to 0 keeps its place here and wins a draw of 0, whereas ChooseByWeight passes
    // over a leading zero.
    EXPECT_EQ(weights.Pick(zero), 'z');
    EXPECT_EQ(weights.Pick(quarter), 'a');
    EXPECT_THROW(weights.Get('x'), KeyNotFound);
}

TEST(Random, StaysInItsRange) {
    // Halves round to the even number and the upper end can be reached: 2.5 gives 2, 3.5 gives 4
    // and 9.9 gives 10.
    for (auto const& [draw, expected] : {std::pair(0.25, 2), {0.35, 4}, {0.99, 10}, {0.0, 0}}) {
        FakeRandom random({draw});
        EXPECT_EQ(RandomExtensions::Next(random, std::int64_t{0}, std::int64_t{10}), expected);
    }
    constexpr auto least = std::numeric_limits<std::int64_t>::min(), most = std::numeric_limits<std::int64_t>::max();
    FakeRandom low({0}), high({0.99999999999999989});
    EXPECT_EQ(RandomExtensions::Next(low, least, most), least);
    EXPECT_GT(RandomExtensions::Next(high, least, most), most - 10000);
    EXPECT_EQ(high.Next(-2147483647, 2147483647), 2147483646);
    EXPECT_EQ(high.Next(0), 0);
    EXPECT_THROW(high.Next(-1), OutOfRange);
}

TEST(Random, TheSameSeedDrawsTheSameForGood) {
    Random random(12345);
    EXPECT_THAT((std::array{random.Next(1000), random.Next(1000), random.Next(1000)}), ElementsAre(929, 890, 316));
    TestClock clock(DateTime(0x0123'4567'89AB'ABCD, DateTimeKind::Utc));
    DeviceClock::Replace([&] { return clock.Now(); });
    int const seed = GetRandomSeed();
    EXPECT_GE(seed, 0);
    EXPECT_LE(seed, 0xFFFF);
}

TEST(Choosing, LeavesOutWhatIsExcluded) {
    using Ints = std::vector<int>;
    for (int round = 0; round < 50; ++round) {
        EXPECT_NE(ChooseFromListWhileExcluding(2, 5), 2);
        EXPECT_EQ(ChooseFromListWhileExcluding(1, Ints{1, 7, 1}), 7);
    }
    EXPECT_EQ(ChooseFromListWhileExcluding(0, 1), 0);
    // Each exclusion takes away one occurrence, so the second 1 can still be chosen.
    EXPECT_THAT(ChooseMultipleElementsFromListWhileExcluding(Ints{1, 2}, Ints{1, 1, 2, 3}, 2),
                UnorderedElementsAre(1, 3));
    // Only the 3 is left where two are wanted, and the answer is empty, not a shorter list.
    EXPECT_THAT(ChooseMultipleElementsFromListWhileExcluding(Ints{1, 2}, Ints{1, 2, 3}, 2), ElementsAre());

    int total = 0;
    for (auto const& [key, quantity] : RandomizeQuantities(Ints{1, 2, 3}, 20, 4)) {
        EXPECT_GE(quantity, 4);
        total += quantity;
    }
    EXPECT_EQ(total, 20);
}

TEST(NumberLists, AreReadAsTheyWereWritten) {
    EXPECT_EQ(Join(",", {3, -10, 25}), "3,-10,25");
    EXPECT_THAT(SplitToIntArray(',', "3,-10, 25"), ElementsAre(3, -10, 25));
    for (char const* text : {"", "1,,2", "1,2,"}) EXPECT_THROW(SplitToIntArray(',', text), InvalidFormat);
    EXPECT_THROW(SplitToIntArray(',', "99999999999"), Overflow);
}
