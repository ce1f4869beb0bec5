// A few of the interruptions that `kills` finds for each valuable action.
#include <gtest/gtest.h>

#include "tools/Workshop.h"

TEST(Kills, LoseNothingAndPayNothingTwice) {
    std::string const said = Workshop().Run("kills", "--player third-day --each 3 gems coins");
    EXPECT_TRUE(said.find("ok gems") != said.npos && said.find("ok coins") != said.npos) << said;
}
