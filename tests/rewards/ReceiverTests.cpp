/*
 * Checks where reward icons fly to and what becomes of them. The reward manager looks up a
 * receiver by the kind of reward, and the answer changes as receivers are shown, hidden, destroyed
 * or covered by an opaque screen. A top bar with counters slides in on demand and leaves after a
 * while, and icons in free flight can be called back by tag.
 */
#include "engine/assets/Layout.h"
#include "rewards/SimpleTopResourceBar.h"
#include "tests/rewards/RewardTest.h"
#include "ui/bars/CurrencyBars.h"
#include "ui/flights/FlyReward.h"
#include "ui/flights/receivers/FlyReceiver.h"
#include "ui/widgets/screen/OpaqueArea.h"

namespace {
struct Receivers : RewardTest {
    FlyReceiver& Make(ReceiverType type) {
        SceneObject& object = SceneObject::Create("receiver");
        // Kept inactive until its type is set, so that the receiver is not enabled with a type it
        // does not have.
        object.SetActive(false);
        auto& receiver = object.Add<SimpleFlyReceiver>();
        receiver.receiverType = type;
        object.SetActive(true);
        return receiver;
    }
};

TEST_F(Receivers, TheYoungestThatIsSeenGetsTheReward) {
    EXPECT_EQ(Rewards().GetReceiverByItemType(Coins(1)), nullptr);
    FlyReceiver &first = Make(ReceiverType::Coin), &second = Make(ReceiverType::Coin);
    // Of two that fit, the one made last is chosen. Hiding it hands the role back to the older
    // one.
    EXPECT_EQ(Rewards().GetReceiverByItemType(Coins(1)), &second);
    second.GetObject().SetActive(false);
    EXPECT_EQ(Rewards().GetReceiverByItemType(Coins(1)), &first);
    first.GetObject().Destroy();
    EXPECT_EQ(Rewards().GetReceiverByItemType(Coins(1)), nullptr);

    FlyReceiver& common = Make(ReceiverType::Common);
    // With no receiver of their own kind about, these two rewards go to the common one.
    EXPECT_EQ(Rewards().GetReceiverByItemType(MergeItemData::AccelerateItemData(1)), &common);
    EXPECT_EQ(Rewards().GetReceiverByItemType(MergeItemData::FromSinglePropID(1)), &common);
}

TEST_F(Receivers, CountersBeneathAnOpaqueScreenGetNothing) {
    FlyReceiver& beneath = Make(ReceiverType::Coin);
    SceneObject& screen = SceneObject::Create("screen");
    SceneObject& background = SceneObject::Create("background", &screen);
    // The opaque area needs an extent to cover the receiver with.
    background.GetTransform().SetSize({100, 100});
    background.Add<OpaqueArea>();
    const auto receiver = [] { return Rewards().GetReceiverByItemType(Coins(1)); };
    EXPECT_EQ(receiver(), nullptr);

    SceneObject& own = Make(ReceiverType::Coin).GetObject();
    // A receiver within the covering screen does not count as covered by it.
    own.SetParent(&screen);
    EXPECT_EQ(receiver(), own.Find<FlyReceiver>());
    screen.SetActive(false);
    EXPECT_EQ(receiver(), &beneath);
}

TEST_F(Receivers, CountersSlideInAboveScreensThatHaveNone) {
    // topRoot travels between the two reference nodes. The 960 of the layout reads as a height of
    // 1 in positions, so 1 means hidden and 0 means shown.
    auto& bar = *Layout::Build(R"(<SimpleTopResourceBar><Node name="topRoot"/>
            <Node name="topRootNotShownRef" y="960"/><Node name="topRootShownRef"/>
        </SimpleTopResourceBar>)",
                               "test", nullptr)
                     ->Find<SimpleTopResourceBar>();
    // Steps the game and the bar together at 60 frames a second; the bar's update is called by
    // hand here.
    const auto pass = [&](double seconds) {
        for (double passed = 0; passed < seconds; passed += 1.0 / 60) {
            game.Frame();
            bar.OnUpdate(1.0f / 60, 1.0f / 60);
        }
    };
    pass(0.5);
    const auto height = [&] { return bar.topRoot->GetPosition().y; };
    EXPECT_EQ(height(), 1);

    bar.ShowTopRewardRoot();
    pass(2);
    bar.ShowTopRewardRoot();
    // This is 4.9 seconds after the first call but 2.9 after the second, so the bar must still be
    // in place.
    pass(2.9);
    EXPECT_NEAR(height(), 0, 0.01f) << "each call keeps it for three seconds";
    // 3.2 seconds after the second call its time is just over. A call at this moment has to keep
    // the bar where it is.
    pass(0.3);
    bar.ShowTopRewardRoot();
    pass(0.02);
    EXPECT_NEAR(height(), 0, 0.01f) << "it has not left yet, and need not come anew";
    pass(5);
    EXPECT_NEAR(height(), 1, 0.01f);

    EXPECT_FALSE(bar.ApplyTopResourceScale(0.9f)) << "the present one";
    EXPECT_FALSE(bar.ApplyTopResourceScale(std::numeric_limits<float>::infinity()));
    // A finite scale that differs from the present one is the case that counts as a change.
    EXPECT_TRUE(bar.ApplyTopResourceScale(1));
}

TEST_F(Receivers, FreeFlightsGoBackToTheirPools) {
    Make(ReceiverType::Coin);
    const auto icons = [] { return Rewards().GetObject().FindAllBeneath<FlyReward>(true).size(); };
    // Two icons here, one from the next call and one from the prop make the four counted below.
    Rewards().SimpleFlyDefaultReward({Coins(5), Diamonds(5)}, {{0, 0}, {0.5f, 0}}, "here");
    Rewards().SimpleFlyDefaultReward_UpAndFadeOut({Coins(5)}, {{0, 0}}, "there");
    Rewards().SimpleFlyMergePropToAdditionalPropUnit(100101, {0, 0}, "here");
    game.Pass(0.3);
    EXPECT_EQ(icons(), 4u);
    Rewards().HideSimpleFlyRewardWithTag("here");
    // Three of the four carry the tag "here", so the one that fades out remains.
    EXPECT_EQ(Rewards().GetObject().FindAllBeneath<FlyReward>().size(), 1u);
    game.Pass(5.2);
    // Counted in the same way as the four before, so icons that were merely hidden and not handed
    // back would still show up.
    EXPECT_EQ(icons(), 0u);
}
}  // namespace
