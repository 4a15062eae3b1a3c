// The life of a bubble: it counts down, and is bought or bursts.
#include "merge/inventory/BubbleManager.h"
#include "player/fronts/TutorialFront.h"
#include "services/experiments/ABTestModel.h"
#include "tests/merge/props/PropTest.h"

namespace {
// Keeps the finished steps in the order in which they come, so that a test can compare the whole
// course.
struct Tutorial : TutorialFront, Singleton<Tutorial> {
    void Finish(MergeGuideType step) override { finished.push_back(step); }
    std::vector<MergeGuideType> finished;
};

struct PropsInBubbles : PropTest {
    static constexpr int Coin = 100500;

    PropsInBubbles() {
        // A burst leaves this prop, so it must be in the table before the board begins.
        props.mergePropData.push_back(Prop(Coin, 50, 1, PropType::CollectaleProp_9));
        Begin();
    }
    // Two frames run before a test gets the bubble, so that it is in place and counting.
    Ref<PropLogic> Blow(bool forTutorial = false) {
        const Ref<PropLogic> bubble =
            Board().GenerateBubbleProp({.propId = 103, .square = &At(1, 1)}, forTutorial, 0);
        Frame();
        Frame();
        return bubble;
    }
    static std::string State() {
        return Text() + (PropAt(1, 1) && PropAt(1, 1)->isInBubble ? " in a bubble" : "");
    }
    static int Cards() { return GameManager::PlayerData->GetAccelerateItem(); }
};

TEST_F(PropsInBubbles, BurstAfterAMinuteUnlessThePlayerIsDeciding) {
    const Ref<PropLogic> bubble = Blow();
    Frame(57);
    Settle();
    EXPECT_EQ(State(), "103 at 1,1 in a bubble");
    // The flag holds the bubble beyond its minute: 57 and 30 s make 87.
    bubble->tempCannotBreak = true;
    Frame(30);
    Settle();
    EXPECT_EQ(State(), "103 at 1,1 in a bubble");
    bubble->tempCannotBreak = false;
    Frame();
    // The bubble is overdue already. Breaking it as well must not pay twice: one coin prop is
    // left, and no card is added.
    bubble->BreakTheBubble();
    const int cards = Cards();
    Settle();
    EXPECT_EQ(State(), "100500 at 1,1");
    EXPECT_EQ(Cards(), cards);
}

TEST_F(PropsInBubbles, BurstAfterAMinuteAlsoWhenTheClockIsSetBack) {
    Blow();
    // By its saved end the bubble would now last thirty days more. It must still burst after a
    // minute of play.
    clock->SetUtc(clock->Utc().AddDays(-30));
    Frame();
    Frame(61);
    Settle();
    EXPECT_EQ(State(), "100500 at 1,1");
}

TEST_F(PropsInBubbles, CountdownOfABubblePausesDuringAnAd) {
    const Ref<PropLogic> bubble = Blow();
    const std::int64_t end = bubble->bubbleBreakTimeStampInSeconds;
    Board().FreezeAllBubbleCountDown();
    Frame(7.4);
    Board().ResumeAllBubbleCountDown();
    Frame();
    Board().ReloadPropSavedData();  // the game has the focus again
    // The pause of 7.4 s is added in whole seconds, rounded up to 8. The new end must be saved as
    // well, or the reload would bring the old one back.
    EXPECT_EQ(bubble->bubbleBreakTimeStampInSeconds, end + 8);
}

TEST_F(PropsInBubbles, TutorialsBubbleLeavesItsPropWhenItBursts) {
    TutorialFront::Install<Tutorial>();
    Blow(true);
    Frame(61);
    Settle();
    // The prop itself stays, where another bubble would leave a coin.
    EXPECT_EQ(State(), "103 at 1,1");
    EXPECT_EQ(Tutorial::Instance().finished,
              (std::vector{MergeGuideType::MergeGuide_36_1, MergeGuideType::MergeGuide_36_2}));
    EXPECT_TRUE(PropAt(1, 1)->IsSelected());
}

TEST_F(PropsInBubbles, OneThatIsBoughtWaitsForItsBoardToBeLiveAgain) {
    Blow()->BuyTheBubble();
    // While the board isn't live the purchase is not carried out, yet the bubble doesn't burst
    // either, though 100 s pass.
    Touches().isMainBoardPropsManager = false;
    Frame(100);
    Settle();
    EXPECT_EQ(State(), "103 at 1,1 in a bubble");
    Touches().isMainBoardPropsManager = true;
    Settle();
    EXPECT_EQ(State(), "103 at 1,1");
}

TEST_F(PropsInBubbles, OneThatIsBoughtOutlivesTheEndOfTheGame) {
    Blow()->BuyTheBubble();
    Frame();
    // The hour passes without a frame. When the board begins again, the purchase must count before
    // the minute that has run out.
    clock->Advance(3600);
    Begin();
    Settle();
    EXPECT_EQ(State(), "103 at 1,1");
}

TEST_F(PropsInBubbles, ABreakBeneathAnotherBoardIsUndone) {
    const Ref<PropLogic> bubble = Blow();
    bubble->BreakTheBubble();
    // The board is covered before the break is done, which cancels it. The prop can then be moved,
    // still in its bubble.
    Touches().isMainBoardPropsManager = false;
    Settle();
    Touches().isMainBoardPropsManager = true;
    Drag(PointOf(1, 1), PointOf(2, 2));
    EXPECT_EQ(Text(), "103 at 2,2");
    EXPECT_TRUE(bubble->isInBubble);
}

TEST_F(PropsInBubbles, LeaveACardOnceTheCoinsOfTheHourAreGiven) {
    // The loop below uses up the coins that bubbles may give. The square is then left empty and a
    // card is added instead.
    BubbleManager& limits = BubbleManager::Instance();
    while (limits.BreakBubbleCanCreateCoin()) limits.RecordCoinCreatedFromBubble();
    const int cards = Cards();
    Blow()->BreakTheBubble();
    Settle();
    EXPECT_EQ(State(), "");
    EXPECT_EQ(Cards(), cards + 1);
}

TEST_F(PropsInBubbles, LeaveCardsOrEnergyButNoCoinInThePurchaseScheme) {
    ABTestModel::Instance().Data.playerIsIAPScheme = 1;
    const int cards = Cards(), energy = GameManager::PlayerData->GetEnergy();
    // The outcome is drawn by chance, so many bubbles are broken and the limits are wide: 90 to
    // 230 cards and 1 to 39 energy. The square must be empty each time, as the next bubble goes
    // there.
    for (int i = 0; i < 200; ++i) {
        Blow()->BreakTheBubble();
        for (int frame = 0; frame < 3; ++frame) Frame(0.15);
        ASSERT_EQ(State(), "");
    }
    EXPECT_NEAR(Cards() - cards, 160, 70);
    EXPECT_NEAR(GameManager::PlayerData->GetEnergy() - energy, 20, 19);
}
}  // namespace
