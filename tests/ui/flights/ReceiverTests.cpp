/*
 * Checks the places where rewards land: two simple receivers with a callback, and the one that
 * slides in at the bottom right. For the latter a plug-in supplies picture, timing and reactions,
 * and the manager picks it by receiver type. A test announces icons through Show, delivers them by
 * calling OnFlyHit or OnFlyEnd itself, and follows the receiver's position and the plug-in's
 * story.
 */
#include "engine/motion/Particles.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/RewardBehaviours.h"
#include "plugins/receivers/CustomBottomRightReceiver.h"
#include "plugins/receivers/CustomBottomRightReceiverManager.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/ui/flights/FlightTest.h"
#include "ui/flights/receivers/FlyReceiver.h"

namespace {
const MergeItemData Token{1, 10702, 1};

TEST_F(FlightTest, OneReceiverKeepsItsCallbackAndTheOtherForgetsIt) {
    auto& lasting = SceneObject::Create("lasting").Add<FlyReceiverWithPunchAndEffect>();
    auto& once = SceneObject::Create("once").Add<SimpleFlyReceiver>();
    int ends[2] = {};
    lasting.RegisterOnFlyEndCallback(On(ear, [&] { ++ends[0]; }));
    once.RegisterOnFlyEndCallback(On(ear, [&] { ++ends[1]; }));
    // Both receivers get three landings after a single registration. The first calls back each
    // time, the second drops its callback after the first call.
    for (int i = 0; i < 3; ++i) lasting.OnFlyEnd(Token), once.OnFlyEnd(Token);
    EXPECT_EQ(ends[0], 3);
    EXPECT_EQ(ends[1], 1);
}

// Catches tickets, once a feature has plugged it in.
struct TicketReceiver : CustomBottomRightReceiverBehaviour {
    bool active = true;
    std::string address = "RotateCoin";
    ReceiverSlide slide;
    // The calls are written down one after another, so a test can compare their order as well as
    // their number.
    std::string story;
    bool Active() const override { return active; }
    ::ReceiverType ReceiverType() const override { return ::ReceiverType::LotteryWheelV2Ticket; }
    std::string AddressableAddress() const override { return address; }
    // With this an icon's end counts as a hit too, so OnFlyEnd adds a "hit" to the story and uses
    // up one awaited icon.
    bool UseFlyEndAsFlyHit() const override { return true; }
    ReceiverSlide Slide() const override { return slide; }
    void OnInit(CustomBottomRightReceiver&) override { story += "init "; }
    void OnShow(CustomBottomRightReceiver&) override { story += "show "; }
    void OnHide(CustomBottomRightReceiver&) override { story += "hide "; }
    void OnFlyHit(CustomBottomRightReceiver&, const MergeItemData&) override { story += "hit "; }
};

struct BottomReceiverTest : FlightTest {
    CustomBottomRightReceiverManager& manager =
        SceneObject::Create("manager").Add<CustomBottomRightReceiverManager>();
    // The collection is a singleton that creates the plug-in. The reference lets a test change its
    // fields between two calls of Show.
    TicketReceiver& tickets = CustomContentBehaviourCollection::Instance().Add<TicketReceiver>();

    BottomReceiverTest() {
        Layout::Bind(manager);
        // The two places differ only in x, so the tests can tell the slide from that coordinate
        // alone.
        manager.bottomRightShownRef->SetPosition({0.3f, -0.8f});
        manager.bottomRightNotShownRef->SetPosition({0.9f, -0.8f});
    }
    CustomBottomRightReceiver* Show(ReceiverType type) {
        IItemFlyReceiver* receiver = nullptr;
        const bool shown = manager.TryShowReceiver(type, receiver);
        // The answer and the pointer must agree: a refusal leaves the pointer null, and Show then
        // returns null.
        EXPECT_EQ(shown, receiver != nullptr);
        return dynamic_cast<CustomBottomRightReceiver*>(receiver);
    }
    // Hides the Pass of the base, because here the manager has to be updated by hand after every
    // frame. 1/64 is exact in binary, so Pass(1) makes exactly 64 steps.
    void Pass(double seconds) {
        for (double passed = 0; passed < seconds; passed += 1.0 / 64) {
            Frame();
            manager.OnUpdate(1.0f / 64);
        }
    }
};

TEST_F(BottomReceiverTest, SlidesInOnceForSeveralIconsAndOutAfterTheLast) {
    CustomBottomRightReceiver* receiver = nullptr;
    // Three calls announce three icons but bring the receiver in once. It must stay until as many
    // have landed.
    for (int i = 0; i < 3; ++i) receiver = Show(ReceiverType::LotteryWheelV2Ticket);
    Pass(1);
    EXPECT_NEAR(receiver->GetTransform().GetPosition().x, 0.3f, 0.001f);
    receiver->OnFlyHit(Token);
    receiver->OnFlyEnd(Token);
    EXPECT_TRUE(receiver->IsShowing());
    receiver->OnFlyHit(Token);
    EXPECT_FALSE(receiver->IsShowing());
    Pass(1.1);
    EXPECT_NEAR(receiver->GetTransform().GetPosition().x, 0.9f, 0.001f);
    // A single "init show" for three icons, and three hits of which the second came through
    // OnFlyEnd. The last icon sends the receiver away before its own hit is told, hence "hide"
    // before the final "hit".
    EXPECT_EQ(tickets.story, "init show hit hit hide hit ");
}

TEST_F(BottomReceiverTest, PulsesToTheEndAlsoWhenTheRewardsHaveEndedWithTheLastIcon) {
    tickets.slide.staysAfterLastHit = 0.5f;
    CustomBottomRightReceiver* receiver = Show(ReceiverType::LotteryWheelV2Ticket);
    Pass(1);
    receiver->OnFlyHit(Token);
    // Hiding everything must not cut short the 0.5 s that the receiver stays after its last hit:
    // at 0.4 s it is still there, at 0.6 s it is gone.
    manager.HideAll();
    Pass(0.4);
    EXPECT_TRUE(receiver->IsShowing());
    Pass(0.2);
    EXPECT_FALSE(receiver->IsShowing());
}

TEST_F(BottomReceiverTest, ComesBackWithTheSamePictureWhileItStillLeaves) {
    CustomBottomRightReceiver* receiver = Show(ReceiverType::LotteryWheelV2Ticket);
    Pass(1);
    const int pictures = receiver->GetObject().ChildCount();
    EXPECT_GT(pictures, 0);
    receiver->OnFlyHit(Token);
    // Only 0.3 s into the way out, so the receiver is called back before it has left.
    Pass(0.3);
    Show(ReceiverType::LotteryWheelV2Ticket);
    Pass(1);
    EXPECT_NEAR(receiver->GetTransform().GetPosition().x, 0.3f, 0.001f);
    // The same number of children shows that the picture was kept and no second one was put on
    // top.
    EXPECT_EQ(receiver->GetObject().ChildCount(), pictures);
}

TEST_F(BottomReceiverTest, LeavesByItselfWhenAnIconNeverComes) {
    CustomBottomRightReceiver* common = Show(ReceiverType::Common);
    Pass(1.5);
    EXPECT_EQ(Show(ReceiverType::Common), common);
    // The second Show came at 1.5 s. After 1.9 s more the receiver still waits, and after 2.1 s it
    // has given up, so the wait is about 2 s from the latest call.
    Pass(1.9);
    EXPECT_TRUE(common->IsShowing()) << "each icon begins the wait anew";
    Pass(0.2);
    EXPECT_FALSE(common->IsShowing());
    // An icon that lands after all must not bring the receiver back.
    common->OnFlyHit(Token);
    EXPECT_FALSE(common->IsShowing());
}

TEST_F(BottomReceiverTest, ShowsNothingWithoutExactlyOneActivePlugIn) {
    ExpectError("BottomRight receiver");
    tickets.active = false;
    EXPECT_EQ(Show(ReceiverType::LotteryWheelV2Ticket), nullptr);
    tickets.active = true;
    // The new plug-in is active by default, so two now claim the same type and neither is chosen.
    CustomContentBehaviourCollection::Instance().Add<TicketReceiver>();
    EXPECT_EQ(Show(ReceiverType::LotteryWheelV2Ticket), nullptr);
}

TEST_F(BottomReceiverTest, TriesAgainWhenItsPictureCouldNotBeLoaded) {
    ExpectError("BottomRight receiver");
    tickets.address = "NoSuchContent";
    // Show still hands out a receiver here, since the failure is only known once loading has been
    // tried. It has to have stopped showing by the next check.
    CustomBottomRightReceiver* receiver = Show(ReceiverType::LotteryWheelV2Ticket);
    Pass(0.2);
    EXPECT_FALSE(receiver->IsShowing());
    tickets.address = "RotateCoin";
    // The address is asked for again on this call, so an earlier failure does not spoil the
    // receiver for good.
    Show(ReceiverType::LotteryWheelV2Ticket);
    Pass(0.2);
    EXPECT_TRUE(receiver->IsShowing());
    EXPECT_TRUE(receiver->IsLoaded());
}
}  // namespace
