/*
 * Checks a pool that hands out objects, clears them on return and reuses their memory. The
 * counters of the first pool listed show how many objects were added, are in use, lie free or were
 * removed, so the constructor clears the pools before each test.
 */
#include <gtest/gtest.h>

#include "framework/core/FrameworkError.h"
#include "framework/core/ReferencePool.h"

namespace {
struct Note : IReference {
    void Clear() override { text.clear(); }
    std::string text;
};

struct ReferencePoolTest : testing::Test {
    ReferencePoolTest() { ReferencePool::ClearAll(); }
    ReferencePoolInfo Info() { return ReferencePool::GetAllReferencePoolInfos().at(0); }
};

TEST_F(ReferencePoolTest, ReusesClearedInstancesAndEndsOldReferences) {
    auto note = ReferencePool::Acquire<Note>();
    note->text = "old";
    Note* memory = note.get();
    Ref<Note> old = memory;
    note.reset();
    auto next = ReferencePool::Acquire<Note>();
    EXPECT_EQ(next.get(), memory);
    EXPECT_EQ(next->text, "");
    // The address is the same as before, yet a reference from the earlier use must not come alive
    // again.
    EXPECT_FALSE(old);
    // The second Acquire reused the free object, so just one was ever added.
    EXPECT_EQ(Info().addReferenceCount, 1);
    EXPECT_EQ(Info().usingReferenceCount, 1);
}

TEST_F(ReferencePoolTest, RefusesASecondRelease) {
    // Taken out of its handle, the object is returned by hand and not a second time by the handle.
    Note* note = ReferencePool::Acquire<Note>().release();
    ReferencePool::Release(note);
    EXPECT_THROW(ReferencePool::Release(note), FrameworkError);
    EXPECT_EQ(Info().unusedReferenceCount, 1);
    // Handed out twice, one object would serve two owners.
    auto first = ReferencePool::Acquire<Note>(), second = ReferencePool::Acquire<Note>();
    EXPECT_NE(first.get(), second.get());
}

TEST_F(ReferencePoolTest, DropsNoMoreThanWhatIsFree) {
    ReferencePool::Add<Note>(2);
    ReferencePool::Remove(typeid(Note), 5);
    // Five are asked for but two are free, so two are removed and the count does not drop below
    // zero.
    EXPECT_EQ(Info().removeReferenceCount, 2);
    EXPECT_EQ(Info().unusedReferenceCount, 0);
}
}  // namespace
