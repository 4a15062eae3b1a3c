/*
 * Checks an event queue that holds fired events until Update and picks the receivers at delivery,
 * not at firing. The fixture owns one EventManager and three listeners bound to it. Listeners
 * record the ChangeNum values they hear, so plain vectors show both the order and the number of
 * deliveries. Handlers made with On belong to a listener and can be unsubscribed, while those
 * wrapped in Always have no owner. FireNow skips the queue and runs the handlers before it
 * returns.
 */
#include <gtest/gtest.h>

#include "framework/events/EventManager.h"
#include "framework/events/GameEvents.h"

namespace {
struct Listener : Living {
    explicit Listener(EventManager& events) : events(events) {}
    void Hear(const CoinNumChangeEventArgs& args) { heard.push_back(args.ChangeNum); }
    void HearAndLeave(const CoinNumChangeEventArgs& args) {
        Hear(args);
        // On builds a fresh handler here, so it has to compare equal to the subscribed one by
        // owner and method.
        events.Unsubscribe<CoinNumChangeEventArgs>(On(this, &Listener::HearAndLeave));
    }
    void Follow() { events.Subscribe<CoinNumChangeEventArgs>(On(this, &Listener::Hear)); }
    void Leave() { events.Unsubscribe<CoinNumChangeEventArgs>(On(this, &Listener::Hear)); }

    EventManager& events;
    std::vector<int> heard;
};

struct EventTest : testing::Test {
    EventManager events;
    Listener first{events}, second{events}, third{events};

    template <class F>
    void OnCoins(F handler) {
        events.Subscribe<CoinNumChangeEventArgs>(Always(handler));
    }
    void Fire(int coins) { events.Fire(CoinNumChangeEventArgs{coins}); }
    void Update() { events.Update(0, 0); }
};

TEST_F(EventTest, WaitsForTheUpdateAndReachesWhoeverIsSubscribedThen) {
    first.Follow();
    // The second identical subscription must not add an entry, since the single Leave below has to
    // remove the listener completely.
    first.Follow();
    Fire(5);
    first.Leave();
    second.Follow();
    EXPECT_TRUE(second.heard.empty());
    Update();
    EXPECT_TRUE(first.heard.empty());
    EXPECT_EQ(second.heard, std::vector{5});
    EXPECT_EQ(events.EventCount(), 0);
}

TEST_F(EventTest, DeliversEventsFiredByHandlersInTheSameUpdateBehindTheQueue) {
    OnCoins([this](const CoinNumChangeEventArgs& args) {
        // The 3 is fired while 1 is being delivered and 2 still waits, so it lands behind 2 but
        // inside the same Update.
        if (args.ChangeNum == 1) Fire(3);
    });
    first.Follow();
    Fire(1);
    Fire(2);
    Update();
    EXPECT_EQ(first.heard, (std::vector{1, 2, 3}));
}

TEST_F(EventTest, HandlersMayLeaveAndTakeOthersAlongWhileAnEventIsDelivered) {
    events.Subscribe<CoinNumChangeEventArgs>(On(&first, &Listener::HearAndLeave));
    // Runs after first and ahead of second, so second is gone before event 1 reaches it. The third
    // listener must still hear both events although two entries before it vanished.
    OnCoins([this] { second.Leave(); });
    second.Follow();
    third.Follow();
    Fire(1);
    Fire(2);
    Update();
    EXPECT_EQ(first.heard, std::vector{1});
    EXPECT_TRUE(second.heard.empty());
    EXPECT_EQ(third.heard, (std::vector{1, 2}));
}

TEST_F(EventTest, ANewHandlerHearsTheRunningEventUnlessItsSubscriberWasTheLast) {
    OnCoins([this] { first.Follow(); });
    // This idle handler keeps the subscribing one from being last, so the delivery is still under
    // way when first joins. In the second manager the subscriber is last, and the newcomer hears
    // nothing.
    OnCoins([] {});
    events.FireNow(CoinNumChangeEventArgs{1});
    EXPECT_EQ(first.heard, std::vector{1});

    EventManager others;
    Listener late(others);
    others.Subscribe<CoinNumChangeEventArgs>(Always([&] { late.Follow(); }));
    others.FireNow(CoinNumChangeEventArgs{1});
    EXPECT_TRUE(late.heard.empty());
}

TEST_F(EventTest, AFailingHandlerLeavesNoTraceOfItsDelivery) {
    ReferencePool::ClearAll();
    OnCoins([] { throw std::runtime_error("broken handler"); });
    first.Follow();
    Fire(1);
    EXPECT_THROW(Update(), std::runtime_error);
    EXPECT_THROW(events.FireNow(CoinNumChangeEventArgs{2}), std::runtime_error);
    EXPECT_TRUE(first.heard.empty());
    EXPECT_EQ(ReferencePool::GetAllReferencePoolInfos().at(0).usingReferenceCount, 0);
    first.Leave();  // was next in both deliveries
    second.Follow();
    EXPECT_EQ(events.Count<CoinNumChangeEventArgs>(), 2);
}

TEST_F(EventTest, ForgetsHandlersWhoseOwnerIsGone) {
    auto gone = std::make_unique<Listener>(events);
    gone->Follow();
    first.Follow();
    // The owner dies without unsubscribing. Its handler must be skipped and drop out of the count.
    gone.reset();
    Fire(4);
    Update();
    EXPECT_EQ(first.heard, std::vector{4});
    EXPECT_EQ(events.Count<CoinNumChangeEventArgs>(), 1);
}

TEST_F(EventTest, CommonEventsCarryTheirTypeAndData) {
    std::vector<std::string> heard;
    events.Subscribe<CommonEventArgs>(Always([&](const CommonEventArgs& args) {
        heard.push_back(EnumName(args.Type) + ":" + std::to_string(args.UserDatas.size()));
    }));
    first.Follow();
    events.Fire(CommonEventType::EnterGuide);
    // Two user data entries give the 2 in "ChangeSkin:2".
    events.Fire(CommonEventType::ChangeSkin, {7, "summer"});
    Update();
    EXPECT_EQ(heard, (std::vector<std::string>{"EnterGuide:0", "ChangeSkin:2"}));
    EXPECT_TRUE(first.heard.empty());
}
}  // namespace
