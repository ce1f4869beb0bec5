// Pictures that were looked at once and found good. What a test draws is compared with the one in tests/pictures/:
//
//     EXPECT_TRUE(LooksLike("text", Window::Screenshot()));
//
// A picture that differs is left in build/pictures/. With QUIZORA_KEEP_PICTURES=1 it becomes the new good one: look
// first.
#pragma once
#include <gtest/gtest.h>

struct Picture;

testing::AssertionResult LooksLike(std::string const& name, Picture const& seen);
