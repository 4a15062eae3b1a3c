/*
 * Drives delayed tasks and condition tasks by hand and compares the log that their actions write.
 * Delayed tasks go through a TaskManager, which Wait moves on by some seconds. Condition tasks go
 * through a TaskPool with a single agent, so the log also shows the order in which they get it.
 * There a start writes the task's name, completion "+ " and failure "- ", so one string tells the
 * whole course.
 */
#include <gtest/gtest.h>

#include "framework/steps/ConditionTriggerTask.h"
#include "framework/steps/TaskManager.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
struct DelayedTasks : testing::Test {
    TaskManager tasks;
    std::string log;
    Action<> Say(const char* word) {
        return Always([this, word] { log += word; });
    }
    // The second argument, the real time, stays 0, so the delays here run on the first.
    void Wait(float seconds) { tasks.Update(seconds, 0); }
};

TEST_F(DelayedTasks, RunOnceInTheOrderInWhichTheyWereAdded) {
    EXPECT_EQ(tasks.AddDelayTriggerTask(1, Say("a")), 1);
    tasks.AddDelayTriggerTask(0.5f, Say("b"));
    EXPECT_EQ(tasks.AddDelayTriggerTask(0, Say("c")), 3);
    EXPECT_EQ(log, "");
    Wait(0.25f);
    EXPECT_EQ(log, "c");
    // At 1 second the delays of 0.5 and 1 are both due; the task added first goes first, so "a"
    // comes before "b".
    Wait(0.75f);
    Wait(9);
    EXPECT_EQ(log, "cab");
}

TEST_F(DelayedTasks, CanBeCancelledInTheFrameInWhichTheyWereAdded) {
    const int early = tasks.AddDelayTriggerTask(0, Say("cancelled"));
    EXPECT_TRUE(tasks.RemoveDelayTriggerTask(early));
    EXPECT_FALSE(tasks.RemoveDelayTriggerTask(early));
    tasks.AddDelayTriggerTask(0, Say("cleared"));
    // With true as its last argument a task still has its action run although the tasks are
    // cleared. The log is read after the wait, so the moment is left open.
    tasks.AddDelayTriggerTask(0, Say("told "), true);
    tasks.ClearAllDelayTriggerTasks();
    Wait(1);
    EXPECT_EQ(log, "told ");
}

TEST_F(DelayedTasks, ActionsMayCancelAddAndFail) {
    ExpectError("delayed task: broken task");
    int first = 0, third = 0;
    // The ids are captured by reference because they are assigned after this action is made. A
    // running task can't be removed, a later one can, and the fifty new ones wait for the next
    // update. The throw must not keep "second" from its turn.
    auto busy = Always([&] {
        EXPECT_FALSE(tasks.RemoveDelayTriggerTask(first));
        EXPECT_TRUE(tasks.RemoveDelayTriggerTask(third));
        for (int i = 0; i < 50; ++i) tasks.AddDelayTriggerTask(0, Say("n"));
        throw std::runtime_error("broken task");
    });
    first = tasks.AddDelayTriggerTask(0, busy);
    tasks.AddDelayTriggerTask(0, Say("second"));
    third = tasks.AddDelayTriggerTask(0, Say("third"));
    Wait(0);
    EXPECT_EQ(log, "second");
    Wait(0);
    EXPECT_EQ(log, "second" + std::string(50, 'n'));
}

TEST_F(DelayedTasks, AnActionMayClearTheRest) {
    tasks.AddDelayTriggerTask(0, Always([&] { tasks.ClearAllDelayTriggerTasks(); }));
    tasks.AddDelayTriggerTask(0, Say("dropped"));
    tasks.AddDelayTriggerTask(5, Say("told"), true);
    Wait(0);
    Wait(9);
    EXPECT_EQ(log, "told");
}

struct ConditionTasks : testing::Test {
    TaskPool pool{1};
    std::string log;
    bool ready = false;

    Action<> Say(std::string word) {
        return Always([this, word] { log += word; });
    }
    // A time-out of 0 sets no limit: "last" below is still waiting after many real seconds.
    int Queue(std::string name, int priority = 0, float timeOut = 0) {
        auto task = std::make_unique<ConditionTriggerTask>(
            Say(name), [this] { return ready; }, Say("+ "), Say("- "), timeOut);
        task->priority = priority;
        return pool.AddTask(std::move(task));
    }
    void Update(int times = 1, float real = 0) {
        for (; times > 0; --times) pool.Update(0, real);
    }
};

TEST_F(ConditionTasks, RunOneAfterAnotherByPriority) {
    ready = true;
    Queue("a", 0);
    Queue("b", 5);
    Queue("c", 0);
    Update();
    EXPECT_EQ(log, "b");
    // These two updates finish "b" and start "a", which goes before "c" because equal priorities
    // keep the order of adding.
    Update(2);
    EXPECT_EQ(log, "b+ a");
    Update(9);
    EXPECT_EQ(log, "b+ a+ c+ ");
    EXPECT_EQ(pool.FreeAgentCount(), 1);
}

TEST_F(ConditionTasks, FailWhenTheirRealTimeRunsOut) {
    Queue("a", 0, 2);
    Update();
    Update(2, 1);
    // Exactly 2 seconds have passed and the task still runs; the update to 2.5 fails it.
    EXPECT_EQ(log, "a");
    Update(1, 0.5f);
    EXPECT_EQ(log, "a- ");
}

TEST_F(ConditionTasks, AnErrorNeverKeepsTheChainFromItsEnd) {
    ExpectError("check of a condition task: no answer");
    ExpectError("end of a condition task: no client");
    ExpectError("start of a condition task: no client");
    auto broken = Always([] { throw std::runtime_error("no client"); });
    auto add = [&](Action<> start, std::function<bool()> check, Action<> complete, float timeOut) {
        pool.AddTask(
            std::make_unique<ConditionTriggerTask>(start, check, complete, Say("- "), timeOut));
    };
    add(
        broken, [] { return true; }, Say("+ "), 0);
    add(
        broken, [] { return false; }, Say("+ "), 0);
    add(
        {}, []() -> bool { throw std::runtime_error("no answer"); }, Say("+ "), 1);
    add(
        {}, [] { return true; }, broken, 0);
    Queue("last");
    Update(20, 1);
    // A broken start completes if its condition holds ("+ ") and otherwise fails without a
    // time-out ("- "). The broken check ends as a failure, the broken completion writes nothing,
    // and "last" still gets the agent.
    EXPECT_EQ(log, "+ - - last");
}

TEST_F(ConditionTasks, RemovingARunningTaskFreesItsAgent) {
    const int first = Queue("a");
    const int second = Queue("b");
    Update();
    EXPECT_EQ(pool.GetTaskInfo(first)->status, TaskStatus::Doing);
    EXPECT_EQ(pool.GetTaskInfo(second)->status, TaskStatus::Todo);
    EXPECT_TRUE(pool.RemoveTask(first));
    EXPECT_FALSE(pool.GetTaskInfo(first));
    Update();
    // Neither "+ " nor "- " follows the "a": removing a task runs neither of its endings.
    EXPECT_EQ(log, "ab");
    EXPECT_EQ(pool.RemoveAllTasks(), 1);
}
}  // namespace
