/*
 * Checks a queue of named steps of which one plays at a time. Steps are registered with a priority
 * and a start action, ExecuteProcess starts the first, and EndProcess runs the finish action and
 * starts the next one by itself. Start and finish actions append to one log, so "a-ab" reads as a
 * started, a finished, b started. Leases and handovers tie the end of a step to the closing of a
 * popup.
 */
#include <gtest/gtest.h>

#include "framework/steps/HandOver.h"
#include "framework/steps/ProcessManager.h"

namespace {
struct ProcessQueue : testing::Test {
    ProcessManager steps;
    std::string log;

    Action<> Say(const std::string& word) {
        return Always([this, word] { log += word; });
    }
    void Queue(const std::string& name, int priority = 0) {
        // The start action logs the bare name and the finish action the name with a dash in front.
        steps.Register(name, priority, Say(name), Say("-" + name), {});
    }
};

TEST_F(ProcessQueue, RunsByPriorityThenInOrderOfRegistration) {
    Queue("a", 5);
    Queue("b", 10);
    Queue("c", 5);
    EXPECT_EQ(log, "");
    steps.ExecuteProcess();
    steps.ExecuteProcess();  // one plays
    EXPECT_EQ(log, "b");
    EXPECT_TRUE(steps.EndProcess("b"));
    EXPECT_TRUE(steps.EndProcess("a"));
    // Both a and c have priority 5, so c follows a because it was registered later.
    EXPECT_EQ(steps.CurrentProcessName(), "c");
    EXPECT_TRUE(steps.EndProcess("c"));
    EXPECT_EQ(log, "b-ba-ac-c");
    EXPECT_TRUE(steps.ProcessEnd());
    EXPECT_FALSE(steps.EndProcess("c"));
}

TEST_F(ProcessQueue, AStepThatPlaysIsNeitherOvertakenNorEndedForAnother) {
    Queue("low", 1);
    steps.ExecuteProcess();
    Queue("high", 9);
    steps.ExecuteProcess();
    EXPECT_EQ(log, "low");
    EXPECT_TRUE(steps.EndProcess("high"));  // still waiting: skipped when its turn comes
    EXPECT_EQ(steps.GetProcessInfo("low")->processStatus, ProcessStatus::Playing);
    steps.EndProcess("low");
    // Once low is over, high is passed by without its start or finish action.
    EXPECT_EQ(log, "low-low-high");
    EXPECT_EQ(steps.Count(), 0);
}

TEST_F(ProcessQueue, GoesOnWhenAStepFailsToStartOrItsOwnerIsGone) {
    auto owner = std::make_unique<Living>();
    steps.Register("fails", 3, Always([] { throw std::runtime_error("no such popup"); }));
    steps.Register("orphan", 2, On(owner.get(), [this] { log += "never"; }));
    Queue("next", 1);
    owner.reset();
    steps.ExecuteProcess();
    // The updates give the queue its chance to move past the step that threw and the one whose
    // owner is gone.
    steps.Update(0, 0);
    steps.Update(0, 0);
    EXPECT_EQ(log, "next");
    // The one left is "next", which is still playing.
    EXPECT_EQ(steps.Count(), 1);
}

TEST_F(ProcessQueue, CancelledStepsAreDroppedWithoutTheirFinishAction) {
    Queue("a");
    Queue("b");
    Queue("c");
    steps.ExecuteProcess();
    // A playing step cannot be unregistered singly, whereas a waiting one can.
    EXPECT_FALSE(steps.Unregister("a"));
    EXPECT_TRUE(steps.Unregister("b"));
    steps.EndProcess("a");
    EXPECT_EQ(log, "a-ac");
    // By now c is playing, and unlike Unregister this call removes it too.
    EXPECT_EQ(steps.UnregisterAll(), 1);
    EXPECT_FALSE(steps.EndProcess("c"));
}

TEST_F(ProcessQueue, StandsStillWhilePausedAndGoesOnByItself) {
    Queue("a");
    steps.SetPause(true);
    steps.ExecuteProcess();
    steps.Update(0, 0);
    EXPECT_EQ(log, "");
    steps.SetPause(false);
    // The earlier ExecuteProcess had no effect, so after the pause it is the update that starts
    // the step.
    steps.Update(0, 0);
    EXPECT_EQ(log, "a");
}

TEST_F(ProcessQueue, BlocksInputWhileAStepWantsIt) {
    steps.SetProcessCallBack(Say("["), Say("]"));
    bool wanted = true;
    Queue("free", 2);
    steps.Register("locked", 1, Say("locked"), Always([&](bool& lock) { lock = wanted; }));
    steps.ExecuteProcess();
    steps.EndProcess("free");
    // The lock action captured this by reference, so a call from here on answers false.
    wanted = false;
    steps.EndProcess("locked");
    EXPECT_EQ(log, "[free]-free[locked]");
}

TEST_F(ProcessQueue, AStepQueuedBehindAnotherFollowsIt) {
    Queue("a", 5);
    Queue("z", 5);
    // Although registered after z at the same priority, b runs right behind a. A step that names
    // an unknown predecessor runs last here.
    steps.RegisterAfter("a", "b", Say("b"));
    steps.RegisterAfter("unknown", "last", Say("last"));
    for (auto name : {"a", "b", "z"}) {
        // EndProcess has already started the next step in later rounds, so this call then changes
        // nothing.
        steps.ExecuteProcess();
        steps.EndProcess(name);
    }
    EXPECT_EQ(log, "a-abz-zlast");
}

TEST_F(ProcessQueue, ALeaseEndsItsOwnStepWhateverBecomesOfThePopup) {
    Queue("a");
    Queue("a");
    steps.ExecuteProcess();
    ActionList hidden;
    hidden.Append(steps.Lease("a").WhenHidden());
    {
        // Takes the waiting actions out of the list. Destroyed without To or Run, it runs them
        // itself, which ends the first a and starts the second.
        HandOver rest(hidden.Take());
        EXPECT_EQ(log, "a");
    }  // the next form never came, and nobody ran what waited for its end
    EXPECT_EQ(log, "a-aa");

    // Belongs to the a playing now and not to the name, so it must not end the third a queued
    // below.
    StepLease second = steps.Lease("a");
    steps.EndProcess("a");
    Queue("a");
    steps.ExecuteProcess();
    second.End();  // its step is over; the new one of the same name plays on
    EXPECT_EQ(steps.GetProcessInfo("a")->processStatus, ProcessStatus::Playing);
}

TEST_F(ProcessQueue, WhatWaitsForAFormMovesToTheNextOrRunsAtOnce) {
    ActionList first, second;
    first.Append(Say("done"));
    HandOver rest(first.Take());
    rest.To(second);
    // To has moved the action into the second list, so nothing is left here to run.
    rest.Run();
    EXPECT_EQ(log, "");
    HandOver failed(second.Take());
    failed.Run();
    EXPECT_EQ(log, "done");
}
}  // namespace
