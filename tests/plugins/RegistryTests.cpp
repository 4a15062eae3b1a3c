/*
 * Exercises a registry of content behaviours: lookup by class, the split into active and inactive,
 * and what remains when a provider or a callback throws. The first two tests build a registry of
 * their own; the later ones add to the shared Content::Instance() and then move game time on with
 * Pass or Frame. Two kinds of behaviour are followed through that shared registry: those that
 * answer the spending of energy, and offers that take turns when an energy offer is left. A text
 * handed to ExpectError belongs to a failure that the test provokes on purpose.
 */
#include "engine/scene/SceneObject.h"
#include "player/fronts/BehaviourRecords.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/EnergyPackLeaveWithoutPurchaseBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/ui/UITest.h"

namespace {
using Content = CustomContentBehaviourCollection;

// Its state is switched through statics that all instances share, so a test that changes them must
// put them back. The value 0 in priorityThatFails makes none throw, as long as no Jungle is
// created with priority 0.
struct Jungle : GeneralMapTopPopupBehaviour {
    explicit Jungle(int priority) : GeneralMapTopPopupBehaviour(PopupRow{.priority = priority}) {}
    bool Active() const override {
        if (priorityThatFails == row.priority) throw std::runtime_error("no table");
        return isRunning;
    }
    static inline int priorityThatFails = 0;
    static inline bool isRunning = true;
};

// Keeps the order of the list it is given, so the expectations check the order as well as the
// members.
template <class T>
std::vector<int> Priorities(const std::vector<T*>& popups) {
    std::vector<int> all;
    for (T* popup : popups) all.push_back(popup->Priority());
    return all;
}
}  // namespace

TEST(ContentRegistry, ABehaviourBelongsToItsClassAndEachThatItDerivesFrom) {
    ExpectError("content behaviour: no table");
    Content content;
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{.priority = 1});
    EXPECT_EQ(Priorities(content.GetBehaviours<MapTopPopupBehaviour>()), (std::vector{1}));
    content.Add<Jungle>(3);
    content.Add<IsSmallBoardPropBehaviour>(200, 210);
    content.Add<Jungle>(2);
    // The result is in order of adding, not sorted by priority: 1, 3, 2.
    EXPECT_EQ(Priorities(content.GetBehaviours<MapTopPopupBehaviour>()), (std::vector{1, 3, 2}));
    EXPECT_EQ(Priorities(content.GetBehaviours<Jungle>()), (std::vector{3, 2}));
    // Asked for the common base, the registry returns all four additions: one plain popup, two
    // Jungles and the prop behaviour.
    EXPECT_EQ(content.GetBehaviours<CustomContentBehaviour>().size(), 4u);
    EXPECT_TRUE(content.GetBehaviours<MergeBehaviour>().empty());

    Jungle::isRunning = false;
    // The plain popup does not look at Jungle::isRunning, so it is the one that stays active.
    EXPECT_EQ(Priorities(content.GetActiveBehaviours<MapTopPopupBehaviour>()), (std::vector{1}));
    EXPECT_EQ(Priorities(content.GetInactiveBehaviours<MapTopPopupBehaviour>()),
              (std::vector{3, 2}));
    Jungle::isRunning = true;
    Jungle::priorityThatFails = 3;
    // Active() of the popup with priority 3 throws. It is left out, and the one with priority 2,
    // which was added after it, is still asked.
    EXPECT_EQ(Priorities(content.GetActiveBehaviours<MapTopPopupBehaviour>()), (std::vector{1, 2}));
    Jungle::priorityThatFails = 0;
}

TEST(ContentRegistry, AFailingProviderCostsOnlyWhatItHadNotAddedYet) {
    ExpectError("fails: a bad row");
    Content content;
    // Providers run in the order of this list, and each sees what earlier ones have added.
    content.RegisterContent(
        {{"first", [](Content& to) { to.Add<Jungle>(1); }},
         {"fails",
          [](Content& to) {
              // Added before the throw, so it stays in the registry.
              to.Add<Jungle>(2);
              throw std::runtime_error("a bad row");
          }},
         {"asks", [](Content& to) { to.Add<Jungle>(10 * to.GetBehaviours<Jungle>().size()); }}});
    EXPECT_EQ(Priorities(content.GetBehaviours<Jungle>()), (std::vector{1, 2, 20}));
}

namespace {
struct EnergySpent : UITest {
    std::string log;
    SceneObject& square = SceneObject::Create("square");

    EnergySpent() {
        auto& content = Content::Instance();
        // Stands first in the registry, so its error has to be contained for the later behaviours
        // to get their turn.
        content.Add<EnergyConsumeBehaviour>([] { return true; }, Always([](int, Transform&) {
                                                throw std::runtime_error("a bad event");
                                            }));
        // Its filter says no. Were it run all the same, its word would spoil the exact comparisons
        // of the log.
        content.Add<EnergyConsumeBehaviour>([] { return false; },
                                            Always([this] { log += "never"; }));
        content.Add<EnergyConsumeBehaviour>(
            [] { return true; }, Always([this](int energy, Transform& source) {
                EXPECT_EQ(&source, &square.GetTransform());
                // Spending 1 registers nothing, which gives the tests a case without a popup.
                if (energy > 1)
                    GameManager::Process->Register("won", 0, Always([this] { log += "popup "; }));
            }));
    }
    void Spend(int energy) {
        Content::InvokeActiveEnergyConsumeBehaviours(energy, square.GetTransform());
    }
};
}  // namespace

TEST_F(EnergySpent, PopupsThatItBringsComeASecondLaterAndTouchesWait) {
    ExpectError("energy was spent: a bad event");
    Spend(1);
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
    Spend(5);
    EXPECT_TRUE(UI().GlobalMaskPanelIsShown());
    Pass(0.6);
    // Comes 0.6 seconds into the wait that the first Spend(5) began.
    Spend(5);  // joins the wait
    EXPECT_EQ(log, "");
    // Now 1.1 seconds have passed since the first spending but 0.5 since the second: the wait was
    // not started anew.
    Pass(0.5);
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
    EXPECT_EQ(log, "popup ");
    // Both spendings registered a process named "won". The second runs when the first is ended.
    GameManager::Process->EndProcess("won");
    EXPECT_EQ(log, "popup popup ");
    Pass(1);
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
}

TEST_F(EnergySpent, TouchesAreFreeAgainWhenAllTasksAreCleared) {
    ExpectError("energy was spent: a bad event");
    Spend(5);
    // This drops the waiting task, so nothing would lift the mask later. It has to go together
    // with the task.
    GameManager::Task->ClearAllDelayTriggerTasks();
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
    // A new spending must begin a new wait, not join the one that was cleared.
    Spend(5);
    EXPECT_TRUE(UI().GlobalMaskPanelIsShown());
}

namespace {
// Keeps the time in memory. The instance is static and outlives a test, which is why the test sets
// usedUp to 0 first.
struct Records : BehaviourRecords {
    static Records& Instance() {
        static Records records;
        return records;
    }
    std::int64_t GetLastTimeUseUpAllBehaviourList() const override { return usedUp; }
    void SetLastTimeUseUpAllBehaviourList(std::int64_t time) override { usedUp = time; }
    std::int64_t usedUp = 0;
};
}  // namespace

TEST_F(UITest, OffersOnLeavingAnEnergyOfferTakeTurns) {
    BehaviourRecords::Install<Records>();
    Records::Instance().usedUp = 0;
    bool isRunning = false;
    using Offer = EnergyPackLeaveWithoutPurchaseBehaviour;
    std::string log;
    const auto say = [&](const char* word) { return Always([&log, word] { log += word; }); };
    auto& content = Content::Instance();
    // Added out of order on purpose: the log shows that the lowest priority goes first. The offer
    // with 20 is skipped while isRunning is false.
    content.Add<Offer>(Filter(), say("40 "), 40);
    content.Add<Offer>(Filter(), say("11 "), 11);
    content.Add<Offer>([&isRunning] { return isRunning; }, say("20 "), 20);
    content.Add<Offer>(Filter(), say("30 "), 30);

    const auto leave = [] { return Offer::TryTriggerRecommendedBehaviour() != nullptr; };
    EXPECT_TRUE(leave() && leave() && leave());
    // All three running offers have had their turn, so a fourth attempt finds none.
    EXPECT_FALSE(leave());
    EXPECT_EQ(log, "11 30 40 ");
    // Puts the turn back to the first offer but does not end the pause, as the refusal after 1799
    // shows.
    Offer::ResetLoopingIndex();
    isRunning = true;
    Frame(1799);
    EXPECT_FALSE(leave());
    // 1799 + 1 = 1800 is where the pause ends.
    Frame(1);
    EXPECT_TRUE(leave() && leave());
    // The offer with 20 is running now and takes its place between 11 and 30.
    EXPECT_EQ(log, "11 30 40 11 20 ");
}
