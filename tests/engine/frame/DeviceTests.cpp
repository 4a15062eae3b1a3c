/*
 * Gives addresses that must be refused to OpenUrl and listens to the log, since the refusal shows
 * only there.
 */
#include "engine/frame/Device.h"

#include <gtest/gtest.h>

#include "engine/base/EngineLog.h"

namespace {
struct AddressTest : testing::TestWithParam<const char*> {};

TEST_P(AddressTest, UnsafeAddressIsNotOpened) {
    Living hearer;
    std::string said;
    EngineLog::Heard().Add(On(&hearer, [&](LogLevel, const std::string& line) { said = line; }));
    Device::OpenUrl(GetParam());
    // Position 0: the line has to begin with these words.
    EXPECT_EQ(said.find("address not opened"), 0u) << said;
}

INSTANTIATE_TEST_SUITE_P(Refused, AddressTest,
                         testing::Values("file:///etc/passwd", "/usr/bin/true", "javascript:1",
                                         " https://a.b", ""));
}  // namespace
