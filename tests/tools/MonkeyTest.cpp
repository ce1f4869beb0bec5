// A few short rounds of the monkey; `monkey --seed N` plays any of them again, and for longer.
#include <gtest/gtest.h>

#include "tools/workshop/Monkey.h"

class MonkeyTest : public testing::TestWithParam<int> {};

TEST_P(MonkeyTest, FindsNothing) {
    Driver game(Monkey::OptionsFor(GetParam()));
    Monkey monkey(game);
    monkey.Play(120);
    for (auto const& [path, what] : monkey.Findings().Blemishes()) ADD_FAILURE() << path << ": " << what;
}

// A player of the third day, a veteran with other switches, and a new player.
INSTANTIATE_TEST_SUITE_P(Seeds, MonkeyTest, testing::Values(1, 2, 3));
