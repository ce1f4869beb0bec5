// One of the interruptions that `kills` finds: the player has paid, and the game hears of it with the next start.
#include <gtest/gtest.h>

#include "tools/Workshop.h"

TEST(Kills, WhatWasPaidComesOnce) {
    std::string const said = Workshop().Run("kills", "--change 1 --each 1 gems");
    EXPECT_TRUE(said.starts_with("ok gems")) << said;
}
