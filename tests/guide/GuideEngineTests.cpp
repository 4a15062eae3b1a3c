/*
 * Checks the tutorial engine with a small table of made-up steps in place of real lessons: when a
 * step may start, what it blocks, how it ends, and when it is stored or given up. The fixture adds
 * the table, empties the board and turns a real button into a click counter. A test then offers a
 * step, lets the layer settle, touches the screen and reads the tutorial, the layer and the
 * counters. Settling matters, since a tap before the tip stands is not taken. A few tests go round
 * the steps and check the focus hole, idle hints and story records directly.
 */
#include "engine/draw/DrawOrder.h"
#include "engine/frame/Screen.h"
#include "guide/hints/ActivityWeakHintManager.h"
#include "player/behaviour/GuideModel.h"
#include "tests/guide/GuideTest.h"
#include "tests/harness/Darkness.h"
#include "tests/harness/Screens.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/GeneralConfirmPopup.h"

namespace {
using namespace Guide;
// Reserved ids, which no feature plays.
constexpr auto Read = MergeGuideType::OpenShell_A1_G1_S0,
               Press = MergeGuideType::OpenShell_A1_G1_S1,
               Pair = MergeGuideType::OpenShell_A1_G1_S2,
               Bridged = MergeGuideType::OpenShell_A1_G1_S3,
               Look = MergeGuideType::GateboardGuide_A2_G1_S4,
               Fading = MergeGuideType::GateboardGuide_A2_G1_S2;
// Two of these merge into Flatbread + 1, which is 101582.
constexpr int Flatbread = 101581;
constexpr const char* Term = "Guide.TapToContinue";

// Read leads to Press and is not stored by itself; Press stores both at its end, so a chain broken
// off halfway begins again from Read. Look and Bridged both lead to Pair, the first through a
// moving focus hole, the second through a touch mask. Pair looks for its targets on the board, so
// it is refused when no pair lies there.
const GuideStep Rows[] = {
    {.id = Read,
     .tip = TapToContinue(Term),
     .focus = Over(Area, 10, 10),
     .waits = Waits::Everything,
     .ends = Ends::OnTapAnywhere,
     .stored = Stored::Never,
     .next = Press},
    {.id = Press,
     .tip = {Term},
     .lift = At,
     .finger = Finger::Tap,
     .ends = Ends::OnClick,
     .alsoStores = {Read}},
    MergeStep(Pair, Term, [](GuideTargets& targets) { return FindPair(targets, Flatbread); }),
    {.id = Look,
     .tip = TapToContinue(Term),
     .focus = Over(Area, 10, 10),
     .waits = Waits::Everything,
     .ends = Ends::OnTapAnywhere,
     .next = Pair},
    {.id = Bridged, .next = Pair, .bridge = {GlobalMaskReason::Guide_5_1}},
    {.id = Fading, .fadesOut = true},
};

// The callbacks are tied to owner, which a test can retire to see what a step does when the one
// who offered it is gone.
struct GuideEngine : GuideTest {
    Ref<DelayButton> button;
    Living owner;
    int clicks = 0, chainsFinished = 0;

    GuideEngine() {
        GuideSteps::Add(Rows);
        ClearBoard();
        button = Form().quitButton;
        button->OnInit(On(owner, [this] { ++clicks; }));
    }
    // Gives every step the same targets: At is the button and Area is the square 2,2. A row picks
    // the ones it needs. Returns whether the step has started.
    bool Offer(MergeGuideType step) {
        return Tutorial().CheckAndShow(step,
                                       {.at = &button->GetTransform(),
                                        .area = &At(2, 2).GetTransform(),
                                        .owner = &owner,
                                        .onFinished = On(owner, [this] { ++chainsFinished; })});
    }
    // The short pause lets the click arrive before the test reads the counters.
    void TapButton() {
        game.TapOn(button->GetObject());
        game.Pass(0.2);
    }
};

TEST_F(GuideEngine, AChainKeepsTheLayerUpAndIsStoredAtItsEnd) {
    ASSERT_TRUE(Offer(Read));
    EXPECT_FALSE(Offer(Press)) << "one step at a time";
    // Finishing a step that is not the current one changes nothing; Read must still be running
    // below.
    Tutorial().Finish(Press);
    TapButton();  // before the tip stands
    EXPECT_TRUE(Tutorial().IsIn(Read));
    Settle();
    // The two y axes run opposite ways: a point at y = 400 belongs to a hole centred at 560, and y
    // = 960 to one at 0.
    EXPECT_NEAR(Layer().bg->GetFocusHole(0).Center().y, 960 - PointOf(2, 2).y, 1);

    game.Tap({100, 100});
    // The wait also ends if the layer goes down, so a gap between the two steps fails the next
    // line instead of being waited over.
    EXPECT_TRUE(game.Until([] { return !Layer().IsActive() || Tutorial().IsIn(Press); }));
    EXPECT_TRUE(Layer().tipBox->IsActive());
    EXPECT_FALSE(Tutorial().IsFinished(Read));
    Settle();
    // Neither the back key nor a tap beside the button may end Press or reach the button.
    game.Back();
    game.Tap({100, 100});
    EXPECT_EQ(clicks, 0);

    // The first tap ends Press, the second is an ordinary click with the layer gone. Hence two
    // clicks but one finished chain.
    TapButton();
    TapButton();
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(chainsFinished, 1);
    EXPECT_FALSE(Layer().IsActive());
    // The lifted button must lose its own draw order, or it would go on being drawn above its
    // neighbours.
    EXPECT_FALSE(button->GetObject().Find<DrawOrder>());
    Restart();
    EXPECT_TRUE(Tutorial().IsFinished(Read) && Tutorial().IsFinished(Press));
}

TEST_F(GuideEngine, AMergeStepLetsOnlyItsPairBeDragged) {
    Put(Flatbread, 1, 1, MainBoard::Web);
    Put(Flatbread, 2, 2, MainBoard::Web);
    EXPECT_FALSE(Offer(Pair)) << "neither can be moved";
    // A free prop makes a pair with a webbed one, and the finger has to start from the free one.
    Put(Flatbread, 5, 5);
    Put(101580, 7, 0);
    ASSERT_TRUE(Offer(Pair));
    Settle();
    EXPECT_EQ(Layer().finger->GetStart(), At(5, 5).GetTransform().GetPosition());

    const std::string before = Text();
    DragSquare(7, 0, 7, 1);
    // Even the right prop may not be dropped on an empty square, only on its partner.
    DragSquare(5, 5, 6, 6);
    EXPECT_EQ(Text(), before);
    DragSquare(5, 5, 2, 2);
    EXPECT_EQ(PropAt(2, 2)->propId, Flatbread + 1);
}

TEST_F(GuideEngine, TheScreenStaysDarkWhileTheHoleMovesToTheNextStep) {
    Put(Flatbread, 5, 5);
    Put(Flatbread, 6, 5);
    ASSERT_TRUE(Offer(Look));
    Settle();
    // Despite its name, brightest keeps the lowest alpha of the cover, the moment when the screen
    // was least dark. A frame without the layer counts as 0.
    float brightest = Layer().bg->GetAlpha(), highest = 0;
    EXPECT_EQ(brightest, MergeGuideBase::UnfocusedAlpha);
    game.afterFrame = [&] {
        brightest = std::min(brightest, Layer().IsActive() ? Layer().bg->GetAlpha() : 0);
        highest = std::max(highest, Layer().bg->GetFocusHole(0).height);
    };
    game.Tap({100, 100});
    Settle();
    // The callback refers to locals of this test, so it has to go before they do.
    game.afterFrame = nullptr;
    EXPECT_TRUE(Tutorial().IsIn(Pair));
    EXPECT_EQ(brightest, MergeGuideBase::UnfocusedAlpha);
    const Rect hole = Layer().bg->GetFocusHole(0);
    // One hole spans both squares, so its centre is the mean: points at y = 1000 and 1100 give 960
    // - 1050 = -90.
    EXPECT_NEAR(hole.Center().y, 960 - (PointOf(5, 5).y + PointOf(6, 5).y) / 2, 1);
    EXPECT_LE(highest, hole.height + 1) << "it glides, and does not close in from afar";
}

TEST_F(GuideEngine, OnlyAStepThatEndsWithATapAnywhereSaysTapToContinue) {
    // Reads the table instead of playing the steps, so rows added later are checked too.
    for (const GuideStep* step : GuideSteps::All())
        if (step->tip.isClickToContinue)
            EXPECT_EQ(step->ends, Ends::OnTapAnywhere) << EnumName(step->id);
}

TEST_F(GuideEngine, AStepWhoseTargetOrOwnerGoesIsLeftUnstored) {
    EXPECT_FALSE(Tutorial().CheckAndShow(Press)) << "nothing to press";
    ASSERT_TRUE(Offer(Press));
    button->GetObject().SetActive(false);
    game.Pass(2);
    EXPECT_FALSE(Tutorial().HasCurrentStep());

    button->GetObject().SetActive(true);
    Transform& place = button->GetObject().GetParent()->GetTransform();
    // Here the target is the button's parent, which stays active when the button in it is hidden.
    // The step has to notice the button itself.
    ASSERT_TRUE(Tutorial().CheckAndShow(Press, {.at = &place}));
    Settle();
    button->GetObject().SetActive(false);
    game.Pass(2);
    EXPECT_FALSE(Tutorial().HasCurrentStep()) << "its place alone is still there";

    button->GetObject().SetActive(true);
    ASSERT_TRUE(Offer(Press));
    Settle();
    // Once the finger has asked for a press, a button that stops taking it ends the step. One that
    // is not ready at the start is waited for, as the next test shows.
    button->interactable = false;
    game.Pass(2);
    EXPECT_FALSE(Tutorial().HasCurrentStep());

    button->interactable = true;
    ASSERT_TRUE(Offer(Press));
    owner.Retire();
    Settle();
    EXPECT_FALSE(Tutorial().HasCurrentStep() || Layer().IsActive() || Screens::IsMasked());
    EXPECT_FALSE(Layer().finger->IsShown()) << "the finger that waited for the tip";
    EXPECT_FALSE(Tutorial().IsFinished(Press));
}

TEST_F(GuideEngine, TheFingerAsksForAPressOnceTheButtonTakesIt) {
    button->interactable = false;
    ASSERT_TRUE(Offer(Press));
    game.Pass(1.2);
    ASSERT_TRUE(Tutorial().IsIn(Press));
    EXPECT_FALSE(Layer().finger->IsShown());
    button->interactable = true;
    game.Pass(0.2);
    EXPECT_TRUE(Layer().finger->IsShown());
    TapButton();
    EXPECT_TRUE(Tutorial().IsFinished(Press));
}

TEST_F(GuideEngine, AStepIsLeftUnstoredWhenAPropThatItAsksForVanishes) {
    Put(Flatbread, 5, 5);
    Put(Flatbread, 6, 6);
    ASSERT_TRUE(Offer(Pair));
    Settle();
    EXPECT_TRUE(Tutorial().IsIn(Pair));
    // Prop 0 empties the square, and the flatbread that is left has no partner.
    Put(0, 6, 6);
    game.Pass(2);
    EXPECT_FALSE(Tutorial().HasCurrentStep() || Layer().IsActive());
    EXPECT_FALSE(Tutorial().IsFinished(Pair));
}

TEST_F(GuideEngine, TheLayerStepsAsideForAPopup) {
    ASSERT_TRUE(Offer(Press));
    Settle();
    auto& popup = Screens::Open<GeneralConfirmPopup>(game);
    // Longer than the two seconds within which a lost target ends a step, so this shows that a
    // popup merely pauses it.
    game.Pass(3);
    EXPECT_FALSE(Layer().bg->IsActive());
    popup.HideThisForm();
    Settle();
    EXPECT_TRUE(Layer().bg->IsActive());
    TapButton();
    EXPECT_TRUE(Tutorial().IsFinished(Press));
}

TEST_F(GuideEngine, AStepsDarknessFadesAfterItAndAPopupTakesItOver) {
    // Clears the record of Press first, since a finished step would not be offered again. Leaves
    // the cover in mid-fade, 0.05 seconds after the end.
    const auto finishStep = [this] {
        Tutorial().RestartTargetGuide(static_cast<int>(Press));
        ASSERT_TRUE(Offer(Press));
        Settle();
        EXPECT_NEAR(DarknessOfScreen(), 0.5f, 0.01f);
        Tutorial().Finish(Press);
        game.Pass(0.05);
        EXPECT_GT(DarknessOfScreen(), 0.2f);
    };
    finishStep();
    const int before = clicks;
    game.TapOn(button->GetObject());
    game.Pass(0.3);
    EXPECT_EQ(clicks, before + 1) << "it takes no touches while it fades";
    EXPECT_EQ(DarknessOfScreen(), 0);

    finishStep();
    GameManager::UI->ShowUIForm<GeneralConfirmPopup>();
    ASSERT_TRUE(game.Until([] { return GameManager::UI->IsShown<GeneralConfirmPopup>(); }));
    EXPECT_FALSE(Layer().IsActive()) << "its hole would be seen on the popup";
    // Thirty frames are half a second, long enough to catch a bright flash while the darkness
    // passes from the layer to the popup.
    for (int frame = 0; frame < 30; ++frame) {
        EXPECT_GT(DarknessOfScreen(), 0.2f);
        game.Pass(1.0 / 60);
    }
}

TEST_F(GuideEngine, TouchesStayBlockedBetweenTwoStepsForThreeSecondsAtMost) {
    // Plays Bridged afresh and tells whether its mask is up right after its end.
    const auto cross = [this] {
        Tutorial().RestartTargetGuide(static_cast<int>(Bridged));
        Offer(Bridged);
        Tutorial().Finish(Bridged);
        return Screens::IsMasked();
    };
    EXPECT_TRUE(cross());
    // The board is empty, so Pair is refused, and the mask must fall at once instead of waiting
    // out its time.
    EXPECT_FALSE(Offer(Pair));
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_TRUE(cross());
    game.Pass(3.1);
    EXPECT_FALSE(Screens::IsMasked());
    // With the next step already done there is nothing to bridge, so no mask goes up.
    Tutorial().MarkFinished(Pair);
    EXPECT_FALSE(cross());
}

TEST_F(GuideEngine, AMaskThatFadesOutLetsTouchesThroughAtItsEnd) {
    ASSERT_TRUE(Offer(Fading));
    Tutorial().Finish(Fading);
    game.TapOn(button->GetObject());
    EXPECT_EQ(clicks, 0);
    game.Pass(0.6);
    EXPECT_FALSE(Layer().IsActive());
    TapButton();
    EXPECT_EQ(clicks, 1);
}

TEST_F(GuideEngine, AFocusHoleShrinksOntoAMovingTarget) {
    Transform& target = SceneObject::Create("target").GetTransform();
    target.SetSize({200, 100});
    MergeGuideBg& bg = *Layer().bg;
    EXPECT_FALSE(bg.SetVisualTargetArea({}, MergeGuideBg::Effect::Focus, 20));
    bg.SetVisualTargetArea(GuideTargetArea::FromRect(&target, {10, 10}),
                           MergeGuideBg::Effect::Focus, 20);
    // The target is 200 wide with 10 added on each side, so the hole ends at 220. It starts 1000
    // wider, at 1220.
    EXPECT_NEAR(bg.GetFocusHole(0).width, 1220, 0.1);
    target.SetLocalPosition({300, 0});
    game.Pass(0.6);
    // The hole follows the target to x = 300: half of 220 to the left is 190, and the height is
    // 100 + 20 = 120.
    EXPECT_NEAR(bg.GetFocusHole(0).x, 190, 0.1);
    EXPECT_NEAR(bg.GetFocusHole(0).height, 120, 0.1);
    target.GetObject().Destroy();
    EXPECT_EQ(bg.GetFocusHole(0).width, 0);
}

// Candidates come in order of preference. The test puts down only the second, so the hint must
// pass over the missing 101580.
struct BreadHints : ActivityWeakHintManager {
    void CheckWeakHint() override {
        ShowFirst({GameManager::Merge->FindFirstPropByPropID(101580),
                   {GameManager::Merge->FindFirstPropByPropID(Flatbread), NeedsRoom}});
    }
};

TEST_F(GuideEngine, AnEventsIdleHintComesAfterAPauseAndGoesAtATouch) {
    auto& hints = SceneObject::Create("hints").Add<BreadHints>();
    hints.weakHintFinger = Assets::InstantiateNow("MergeGuideWeakHintFinger", &hints.GetObject())
                               .GetObject()
                               ->Find<MergeGuideWeakHintFinger>();
    Put(Flatbread, 3, 3);
    // A touch starts the pause afresh. The hint may not stand after 1.3 seconds but must after
    // 1.7.
    game.Tap(PointOf(0, 0));
    game.Pass(1.3);
    EXPECT_FALSE(hints.IsWeakHintShown());
    game.Pass(0.4);
    ASSERT_TRUE(hints.IsWeakHintShown());
    EXPECT_LT((GameRun::PointOf(hints.weakHintFinger->GetObject()) - PointOf(3, 3)).Length(), 2);
    game.Tap(PointOf(0, 0));
    EXPECT_FALSE(hints.IsWeakHintShown());
}

TEST(GuideRecords, StoriesAreStoredWhileTheTutorialSleeps) {
    GameRun game(PlayTest::OnTheMap());
    GameManager::PlayerData->SetTargetStoryIDFinished(20010);
    game.Restart();
    EXPECT_TRUE(GameManager::PlayerData->GetTargetStoryIsFinished(20010));
    EXPECT_FALSE(GameManager::PlayerData->GetTargetStoryIsFinished(20020));
    // Stories and guide steps are recorded apart, so a story must not mark the guide step with the
    // same number.
    EXPECT_FALSE(GuideModel::Instance().GetTargetGuideIsFinished(20010));
}
}  // namespace
