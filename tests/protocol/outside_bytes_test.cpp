#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

#include "fuzz/outside_bytes.h"

TEST(OutsideBytes, WhatTheFuzzerFoundIsTakenCalmly)
{
    int cases = 0;
    for (const auto& file : std::filesystem::directory_iterator(SOURCE_DIR "/tests/protocol/fuzz/cases")) {
        SCOPED_TRACE(file.path().filename());
        std::ifstream stream(file.path(), std::ios::binary);
        EXPECT_NO_THROW(takeOutsideBytes(std::string(std::istreambuf_iterator<char>(stream), {})));
        ++cases;
    }
    EXPECT_GT(cases, 0);
}
