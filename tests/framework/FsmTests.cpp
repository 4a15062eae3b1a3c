/*
 * Checks state machines that a manager creates, updates and destroys on behalf of an owner object.
 * The states write short marks into one global string, so a whole life cycle reads as a line of
 * text. The manager finds a machine by the class of its owner plus an optional name. A machine
 * accepts state changes only after Start and only to states it was created with.
 */
#include <gtest/gtest.h>

#include "engine/base/Names.h"
#include "framework/core/FrameworkError.h"
#include "framework/core/states/Fsm.h"

namespace {
// Shared by the states of the whole file, so the fixture's constructor empties it before each
// test.
std::string story;

template <char Name>
struct State : FsmState {
    void Tell(const char* what) { story += std::string(1, Name) + what + " "; }
    void OnEnter(Fsm&) override { Tell("+"); }
    // The mark tells a leave caused by the end of the machine (!) from an ordinary change of state
    // (-).
    void OnLeave(Fsm&, bool isShutdown) override { Tell(isShutdown ? "!" : "-"); }
    void OnDestroy(Fsm&) override { Tell("~"); }
    void OnUpate(Fsm&, float, float) override { Tell("."); }
};
using Launch = State<'L'>;
using Menu = State<'M'>;

struct Leaver : FsmState {
    explicit Leaver(FsmManager& machines) : machines(machines) {}
    // Destroys the machine from within its own update, so the manager has to cope with its list
    // changing while it walks it.
    void OnUpate(Fsm& machine, float, float) override { machines.DestroyFsm(&machine); }
    FsmManager& machines;
};

Fsm::States TwoStates() {
    Fsm::States states;
    states.push_back(std::make_unique<Launch>());
    states.push_back(std::make_unique<Menu>());
    return states;
}

struct StateMachine : testing::Test {
    StateMachine() { story.clear(); }
    FsmManager machines;
    // Two separate owner classes are needed because the class is part of a machine's key.
    struct Village : Living {
    } owner;
    struct Shop : Living {
    } otherOwner;
};

TEST_F(StateMachine, LeavesOneStateAndEntersTheNext) {
    Fsm& machine = machines.CreateFsm(&owner, TwoStates());
    // No state is current before Start, so this update leaves no mark in the story.
    machines.Update(1, 1);
    machine.Start<Launch>();
    machines.Update(0.5f, 1);
    EXPECT_FLOAT_EQ(machine.CurrentStateTime(), 0.5f);
    machine.ChangeState<Menu>();
    EXPECT_EQ(machine.CurrentState(), machine.GetState<Menu>());
    // The time spent in Launch must not carry over into Menu.
    EXPECT_EQ(machine.CurrentStateTime(), 0);
    EXPECT_TRUE(machines.DestroyFsm(&machine));
    machines.Update(1, 1);
    // Destroying first leaves the current state (M!) and then destroys both states in the order
    // they were given.
    EXPECT_EQ(story, "L+ L. L- M+ M! L~ M~ ");
}

TEST_F(StateMachine, RefusesWhatItCannotDo) {
    Fsm& machine = machines.CreateFsm(&owner, TwoStates());
    EXPECT_THROW(machine.ChangeState<Menu>(), FrameworkError);
    machine.Start<Menu>();
    EXPECT_THROW(machine.Start<Launch>(), FrameworkError);
    // Leaver is not among the two states given at creation, so the change is refused and Menu
    // stays current.
    EXPECT_THROW(machine.ChangeState<Leaver>(), FrameworkError);
    EXPECT_THROW(machines.CreateFsm(&owner, TwoStates()), FrameworkError);
    EXPECT_EQ(machine.CurrentState(), machine.GetState<Menu>());
}

TEST_F(StateMachine, TellsMachinesApartByTheirOwnersClassAndTheirName) {
    Fsm& machine = machines.CreateFsm(&owner, TwoStates());
    Fsm& named = machines.CreateFsm(&owner, TwoStates(), "other");
    Fsm& foreign = machines.CreateFsm(&otherOwner, TwoStates());
    EXPECT_EQ(machines.GetFsm<Village>(), &machine);
    EXPECT_EQ(machines.GetFsm<Village>("other"), &named);
    EXPECT_EQ(machines.GetFsm<Shop>(), &foreign);
    // Living is the base of both owners, yet it finds nothing because the lookup wants the exact
    // class.
    EXPECT_FALSE(machines.HasFsm<Living>());
    EXPECT_EQ(named.FullName(), FullTypeName<Village>() + ".other");
    EXPECT_EQ(foreign.Owner<Shop>(), &otherOwner);
    EXPECT_EQ(machines.GetAllFsms(), (std::vector{&machine, &named, &foreign}));
    EXPECT_THROW(machines.CreateFsm<Village>(nullptr, TwoStates(), "third"), FrameworkError);
    EXPECT_TRUE(machines.DestroyFsm<Village>("other"));
    EXPECT_FALSE(machines.DestroyFsm<Village>("other"));
    EXPECT_EQ(machines.GetAllFsms(), (std::vector{&machine, &foreign}));
}

TEST_F(StateMachine, SharesDataAmongItsStates) {
    Fsm& machine = machines.CreateFsm(&owner, TwoStates());
    EXPECT_FALSE(machine.RemoveData("area"));
    EXPECT_TRUE(machine.GetData("area").Empty());
    machine.SetData("area", 3);
    EXPECT_TRUE(machine.HasData("area"));
    EXPECT_EQ(machine.GetData("area").Or(0), 3);
    EXPECT_TRUE(machine.RemoveData("area"));
    EXPECT_FALSE(machine.HasData("area"));
    EXPECT_THROW(machine.SetData("", 1), FrameworkError);
}

TEST_F(StateMachine, AStateMayEndItsOwnMachine) {
    Fsm::States states;
    states.push_back(std::make_unique<Leaver>(machines));
    machines.CreateFsm(&owner, std::move(states)).Start<Leaver>();
    machines.Update(0, 0);
    EXPECT_EQ(machines.Count(), 0);
}
}  // namespace
