/*
 * Checks how callbacks behave when their owner is gone, when they throw, and when they change the
 * container that is running them. Owners are Living objects: Retire() ends the present life, and a
 * Ref taken afterwards begins a new one at the same address. Where order matters, the callbacks
 * add letters to a Diary, so the final text shows which of them ran and when. Tests that provoke a
 * logged error announce it with ExpectError beforehand.
 */
#include "engine/base/Action.h"
#include "engine/base/Listeners.h"

#include "engine/base/Value.h"
#include "tests/engine/scene/SceneTest.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
struct Diary : Living {
    std::string text;
    void A() { text += 'a'; }
    void B() { text += 'b'; }
};

struct ActionTest : SceneTest {
    Diary diary;
    static Action<> Failing() {
        return [] { throw std::runtime_error("out of flour"); };
    }
};

TEST_F(ActionTest, ALambdaThatCapturesMustSayWhoseItIs) {
    const auto plain = [] {};
    const auto capturing = [this] { diary.A(); };
    EXPECT_TRUE((std::is_constructible_v<Action<>, decltype(plain)>));
    EXPECT_FALSE((std::is_constructible_v<Action<>, decltype(capturing)>));
}

TEST_F(ActionTest, EndsWithItsOwnerAndThenRunsItsStandIn) {
    Diary owner;
    const Action<> actions[] = {On(&owner, &Diary::A), On(owner, [&] { owner.B(); }),
                                On(
                                    &owner, [&] { diary.A(); }, [&] { diary.B(); })};
    for (auto& action : actions) action();
    owner.Retire();
    // This Ref gives the same memory a live user again, so the second round shows that an action
    // is tied to a life and not to an address. The first two actions now do nothing; the third
    // runs its second lambda, which turns diary.text from "a" into "ab".
    const Ref<Diary> nextLife = &owner;
    for (auto& action : actions) action();
    EXPECT_EQ(owner.text, "ab");
    EXPECT_EQ(diary.text, "ab");
}

TEST_F(ActionTest, RunsOnWhenItDropsItsOwnHolder) {
    auto held = std::make_shared<int>();
    const std::weak_ptr<int> watched = held;
    Action<> action;
    // Moving held in leaves the closure as its only owner, so watched expires exactly when the
    // closure is destroyed.
    action = On(diary, [&action, &watched, held = std::move(held)] {
        // Bound before the action is emptied, so the check below does not have to go through the
        // closure's captures.
        auto& stillWatched = watched;
        action = {};
        EXPECT_FALSE(stillWatched.expired());
    });
    action();
    EXPECT_TRUE(watched.expired());
}

TEST_F(ActionTest, ADeadReferenceThrowsAndTheBarrierCatchesIt) {
    ExpectError("baking: missing (anonymous namespace)::Diary");
    const Ref<Diary> old = &diary;
    diary.Retire();
    const Ref<Diary> fresh = &diary;
    EXPECT_TRUE(fresh);
    EXPECT_FALSE(old) << "the memory has another user now";
    EXPECT_THROW(old->A(), MissingObject);
    EXPECT_THROW(Ref<Diary>()->A(), MissingObject);
    EXPECT_FALSE(Safely("baking", [&] { old->A(); }));
    EXPECT_TRUE(LogSays("baking"));
    EXPECT_TRUE(LogSays("Diary"));
}

TEST_F(ActionTest, AListRunsOnceInOrderThoughOneFailsAndMayBeFilledAnew) {
    ExpectError("action list: out of flour");
    ActionList list;
    list.Append(On(&diary, &Diary::A));
    list.Append(Failing());
    // What is appended during a run waits for the next one: the second Run() adds the last "a",
    // and the third finds nothing left.
    list.Append(On(diary, [&] { list.Append(On(&diary, &Diary::A)); }));
    list.Append(On(&diary, &Diary::B));
    list.Append(On(&diary, &Diary::A));
    // Equal actions are matched by owner and method, and the last match goes: removing the first A
    // instead would give "ba" after the first run.
    EXPECT_TRUE(list.Remove(On(&diary, &Diary::A)));
    Diary other;
    EXPECT_FALSE(list.Remove(On(&other, &Diary::A)));
    list.Run();
    EXPECT_EQ(diary.text, "ab");
    EXPECT_TRUE(LogSays("out of flour"));
    list.Run();
    list.Run();
    EXPECT_EQ(diary.text, "aba");
}

TEST_F(ActionTest, AListIsHandedOnWholeAndLetsGoWhenItEndsUnrun) {
    const auto mask = std::make_shared<int>();
    ActionList first;
    first.Append(Always([mask] { ++*mask; }));
    {
        ActionList second;
        second.Append(first.Take());
        first.Run();
        // The two owners are mask itself and the closure, which Take() moved to second without
        // leaving a copy in first.
        EXPECT_EQ(mask.use_count(), 2);
    }
    EXPECT_EQ(mask.use_count(), 1);
    EXPECT_EQ(*mask, 0);
}

TEST_F(ActionTest, ListenersMayFailComeAndGoWhileTheyAreTold) {
    ExpectError("listener: out of flour");
    Listeners<> listeners;
    listeners.Add(Failing());
    Living once;
    // The first round gives "a", because a listener added while telling is not told until the next
    // round. The second adds "ab"; the retired owner keeps this lambda from adding B twice. With A
    // removed, the third adds "b".
    listeners.Add(On(once, [&] {
        once.Retire();
        listeners.Add(On(&diary, &Diary::B));
    }));
    listeners.Add(On(&diary, &Diary::A));
    listeners();
    listeners();
    EXPECT_TRUE(listeners.Remove(On(&diary, &Diary::A)));
    listeners();
    EXPECT_EQ(diary.text, "aabb");
}

TEST(Value, AWrongTypeReadsAsNone) {
    EXPECT_EQ(Value(5).Or(0), 5);
    // A stored int is not converted: asking for another type gives null, and Or() then falls back
    // to its argument.
    EXPECT_EQ(Value(5).As<float>(), nullptr);
    EXPECT_EQ(Value().Or(7), 7);
    EXPECT_EQ(Value("loaf").Or(std::string()), "loaf");
}
}  // namespace
