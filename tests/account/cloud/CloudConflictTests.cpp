/*
 * Checks the decision between the save on the device and the one in the cloud. Each case gives two
 * versions, the origin of the copy and the moment; the versions are first reduced to an order,
 * which then goes into the decision with the rest.
 */
#include "account/cloud/CloudConflict.h"

#include <gtest/gtest.h>

#include "tests/harness/ExpectedErrors.h"

namespace {
using enum CloudDecision;
using enum CloudConflict::Moment;

struct Case {
    const char *name, *ownVersion, *cloudVersion;
    bool isOwnCopy;
    CloudConflict::Moment moment;
    CloudDecision decision;
};
struct CloudConflictTest : testing::TestWithParam<Case> {};

TEST_P(CloudConflictTest, VersionOriginAndAgeDecideWhichSaveCounts) {
    // The cases with an empty and with an unreadable version may log these; the others need not.
    AllowErrors("comparing versions: no version");
    AllowErrors("comparing versions: stoi");
    const Case& each = GetParam();
    const int order = CloudConflict::CheckVersion(each.ownVersion, each.cloudVersion);
    EXPECT_EQ(CloudConflict::Decide(order, each.isOwnCopy, each.moment), each.decision);
}

// Versions count by number, not as text: 1.2.10 is newer than 1.2.9, though it sorts before it. A
// newer version asks for an update, except for the device's own copy right after signing in, which
// is uploaded over. 1.3 lacks a third number and is treated like "abc": the player is asked.
INSTANTIATE_TEST_SUITE_P(
    Saves, CloudConflictTest,
    testing::Values(Case{"OwnCopy", "1.2.9", "1.2.9", true, Playing, Upload},
                    Case{"AnotherDevice", "1.2.9", "1.2.9", false, Playing, AskPlayer},
                    Case{"OlderGame", "1.2.10", "1.2.9", false, AfterSignIn, AskPlayer},
                    Case{"NewerGame", "1.2.9", "1.2.10", false, Playing, UpdateApp},
                    Case{"NewerGameAfterSignIn", "1.2.9", "1.3.0", false, AfterSignIn, UpdateApp},
                    Case{"OwnCopyOfNewerGame", "1.2.9", "2.0.0", true, Playing, UpdateApp},
                    Case{"OwnCopyOfNewerGameAfterSignIn", "1.2.9", "2.0.0", true, AfterSignIn,
                         Upload},
                    Case{"NoDocument", "1.2.9", "", true, Playing, Upload},
                    Case{"TwoNumbers", "1.2.9", "1.3", false, Playing, AskPlayer},
                    Case{"HugeNumbers", "1.2.9", "300000.0.0", false, Playing, UpdateApp},
                    Case{"NoVersion", "1.2.9", "abc", false, Playing, AskPlayer}),
    [](const auto& each) { return each.param.name; });
}  // namespace
