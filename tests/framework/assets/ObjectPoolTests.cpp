/*
 * Follows pooled scene objects from spawning through return and reuse to expiry. The fixture
 * offers one small layout, Spark, and spawns it into the pool "Effects" beneath the object sky.
 * Spawning answers through callbacks some frames later, so the helper Spawn runs frames until an
 * object has arrived. Pool counts and Ref values, which become empty when an object is given back
 * or destroyed, then show what the pool did.
 */
#include "tests/framework/assets/AssetWorld.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
struct ObjectPoolTest : AssetWorld {
    Ref<SceneObject> spawned;
    int failures = 0;
    SceneObject* sky = nullptr;

    // The layout is written before the engine starts. The parent's scale of one half would show if
    // it leaked into the scale or position of a spawned object.
    ObjectPoolTest() {
        Write("assets/layout/Spark.xml", "<Image/>");
        Start();
        sky = &SceneObject::Create("sky");
        sky->GetTransform().SetScale(0.5f);
    }
    ObjectPoolComponent& Pools() { return *GameManager::ObjectPool; }
    SceneObject* Spawn(const std::string& address = "Spark") {
        // Emptied first, so that the loop waits for the new object and not for the last one. After
        // three frames without success the result is null.
        spawned = nullptr;
        Pools().Spawn(address, "Effects", {0.1f, 0.2f}, sky,
                      On(&hearer, [this](SceneObject& made) { spawned = &made; }),
                      On(&hearer, [this] { ++failures; }));
        for (int i = 0; i < 3 && !spawned; ++i) Frame();
        return spawned.Get();
    }
};

TEST_F(ObjectPoolTest, GivesTheSameObjectAgainAndEndsOldReferences) {
    SceneObject* first = Spawn();
    ASSERT_TRUE(first);
    const Ref<SceneObject> kept = first;
    SceneObject* second = Spawn();
    EXPECT_NE(second, first);
    Pools().Unspawn("Effects", *first);
    // Giving an object back ends the references to it although the object itself lives on in the
    // pool. A former user therefore can't reach into its next use.
    EXPECT_FALSE(kept);
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(Spawn(), first);
    EXPECT_EQ(first->GetParent(), sky);
    EXPECT_EQ(first->GetTransform().GetScale(), Vector2(1, 1));
    EXPECT_NEAR(first->GetTransform().GetPosition().y, 0.2f, 1e-4);
    // Spawn hands the object over switched off, and its user has to activate it. SpawnWithRecycle
    // below hands it over active.
    EXPECT_FALSE(first->IsActiveSelf());
    EXPECT_EQ(Pools().GetObjectPool("Effects")->Count(), 2);
}

TEST_F(ObjectPoolTest, AFailedSpawnAnswersToo) {
    EXPECT_FALSE(Spawn("Nothing"));
    EXPECT_EQ(failures, 1);
    sky->Destroy();
    sky = &SceneObject::Create("other sky");
    auto& gone = SceneObject::Create("gone");
    // The parent is destroyed while the layout loads, so there is no place for the object and the
    // failure callback is called.
    Pools().Spawn("Spark", "Effects", {}, &gone, {}, On(&hearer, [this] { ++failures; }));
    gone.Destroy();
    Frames(3);
    EXPECT_EQ(failures, 2);
}

TEST_F(ObjectPoolTest, WhatNobodyWaitsForGoesBack) {
    {
        // The listener is gone before the object arrives. The object then goes to the pool as a
        // free one and doesn't stay beneath sky without a user.
        Living impatient;
        Pools().Spawn("Spark", "Effects", {}, sky, On(&impatient, [](SceneObject&) {}));
    }
    Frames(3);
    EXPECT_EQ(sky->ChildCount(), 0);
    EXPECT_EQ(Pools().GetObjectPool("Effects")->CanReleaseCount(), 1);
}

TEST_F(ObjectPoolTest, FreeObjectsExpireAndThoseInUseStay) {
    Spawn();
    // The first spawned object stays in use and the second becomes free. After 11 seconds both are
    // there; after 24 the free one has expired.
    Pools().Unspawn("Effects", *Spawn());
    auto& pool = *Pools().GetObjectPool("Effects");
    Frame(11);
    EXPECT_EQ(pool.Count(), 2);
    Frame(13);
    EXPECT_EQ(pool.Count(), 1);
    Pools().CreateObjectPool("Slots", ObjectPoolManager::Never, 4, ObjectPoolManager::Never);
    // Preloading 8 into a pool for 4 raises its capacity to 8. As its times are set to Never, the
    // free objects outlast a million seconds.
    Pools().PreloadObjectPool("Slots", "Spark", sky, 8);
    Frame();
    Frame(1e6);
    EXPECT_EQ(Pools().GetObjectPool("Slots")->CanReleaseCount(), 8);
    EXPECT_EQ(Pools().GetObjectPool("Slots")->Capacity(), 8);
}

TEST_F(ObjectPoolTest, ACallerMayReleaseFreeObjectsButNoneInUse) {
    const Ref<SceneObject> inUse = Spawn();
    SceneObject *first = Spawn(), *second = Spawn();
    for (SceneObject* each : {first, second}) Pools().Unspawn("Effects", *each);
    auto& pool = *Pools().GetObjectPool("Effects");
    EXPECT_FALSE(pool.ReleaseObject(*inUse));
    pool.SetCapacity(1);
    // The surplus is 3 objects minus the capacity of 1. The callback gets the free objects and
    // releases those it leaves in the list; with "first" taken out, just the second goes.
    pool.Release(Always([=](std::vector<ObjectPool::Object>& free, int surplus, double) {
        EXPECT_EQ(surplus, 2);
        std::erase_if(free, [=](auto& each) { return each.instance == first; });
    }));
    EXPECT_EQ(pool.Count(), 2) << "the second is gone";
    EXPECT_TRUE(pool.ReleaseObject(*first));
    EXPECT_TRUE(inUse);
}

TEST_F(ObjectPoolTest, ASmallerPoolAndAShorterExpiryAreAppliedAtOnce) {
    Pools().Unspawn("Effects", *Spawn());
    auto& pool = *Pools().GetObjectPool("Effects");
    clock->Advance(5);
    Frame();
    // Capacity alone doesn't remove an object that was free for a mere 5 seconds. The shorter
    // expiry of 4 below does, without another frame. Negative values are reported and change
    // nothing.
    pool.SetCapacity(0);
    EXPECT_EQ(pool.Count(), 1) << "it has not expired";
    ExpectError("Capacity is invalid");
    pool.SetCapacity(-1);
    ExpectError("ExpireTime is invalid.");
    pool.SetExpireTime(-1);
    EXPECT_EQ(pool.Count(), 1);
    pool.SetExpireTime(4);
    EXPECT_EQ(pool.Count(), 0);
}

TEST_F(ObjectPoolTest, ATimedObjectIsTakenBackOnceAndNotFromItsNextUser) {
    Ref<SceneObject> timed;
    Pools().SpawnWithRecycle("Spark", "Effects", 2, {}, sky,
                             On(&hearer, [&](SceneObject& made) { timed = &made; }));
    Frames(3);
    ASSERT_TRUE(timed && timed->IsActive());
    // The object goes back before its 2 seconds are over, and the pool hands the free one out
    // again. The 3 seconds that follow must not let the old timer take it from its new user.
    Pools().Unspawn("Effects", *timed);
    SceneObject* next = Spawn();
    next->SetActive(true);
    for (int i = 0; i < 12; ++i) Frame(0.25);
    EXPECT_TRUE(next->IsActive());
}

TEST_F(ObjectPoolTest, APoolTakesItsObjectsAlong) {
    const Ref<SceneObject> inUse = Spawn();
    EXPECT_TRUE(Pools().DestroyObjectPool("Effects"));
    EXPECT_FALSE(inUse);
    EXPECT_FALSE(Pools().DestroyObjectPool("Effects"));
    const Ref<SceneObject> stray = &SceneObject::Create("stray");
    // With its pool gone, an object given back is destroyed, so it doesn't stay in the scene.
    Pools().Unspawn("Effects", *stray);
    EXPECT_FALSE(stray);
}
}  // namespace
