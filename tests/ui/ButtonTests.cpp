/*
 * Checks how delayed buttons treat quick, held and abandoned taps, and that the lock behind
 * DelayButton::GetAnyDelayButtonIsPressed() comes free again. The fixture builds bare buttons
 * whose actions append to one log, feeds touches at their place on the screen and steps time by
 * hand. An action runs some time after its tap, so a test taps, lets time pass, then reads log and
 * lock. The last two tests cover a tile that takes no lock and a switch with a sliding knob.
 */
#include "tests/ui/UITest.h"

#include "engine/draw/Image.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "ui/buttons/SwitchButton.h"
#include "ui/buttons/TileDelayButton.h"

namespace {
struct Watcher : Component {
    std::function<void()> look;
    void EachFrame() override { look(); }
};

struct Buttons : UITest {
    std::string log;

    // The action keeps name as a bare pointer, so it has to outlive the button, as the string
    // literals in the tests do. Calling OnInit again on the result replaces the action given here.
    template <class T>
    T& Make(const char* name, float x) {
        SceneObject& object = SceneObject::Create(name);
        object.Add<Image>();
        object.GetTransform().SetAnchoredPosition({x, 0});
        T& button = object.Add<T>();
        button.OnInit(Always([this, name] { log += name; }));
        return button;
    }
    // Press and release fall into two frames of 1 ms, so several taps fit into the delay of a
    // button.
    void Tap(const Component& on) {
        const Vector2 place = Screen::FromWorld(on.GetTransform().GetPosition());
        Input::FeedPress(0, place);
        Frame(0.001);
        Input::FeedRelease(0, place);
        Frame(0.001);
    }
};

TEST_F(Buttons, ADoubleTapActsOnceAndHoldsUpTheOthers) {
    auto& a = Make<DelayButton>("a", -200);
    auto& b = Make<DelayButton>("b", 200);
    Tap(a);
    Tap(a);
    // This tap is dropped, not queued: after the wait the log holds just "a".
    Tap(b);
    EXPECT_EQ(log, "");
    EXPECT_TRUE(DelayButton::GetAnyDelayButtonIsPressed());
    Pass(0.1);
    EXPECT_EQ(log, "a");
    EXPECT_FALSE(DelayButton::GetAnyDelayButtonIsPressed());
    Tap(b);
    Pass(0.1);
    EXPECT_EQ(log, "ab");
}

TEST_F(Buttons, ADoubleTapOnAPricePaysOnceAtAnyFrameRate) {
    auto& price = Make<DelayButton>("price", 0);
    // An action that runs while Pointer::IsTappingOn() holds adds nothing, so the log counts
    // payments, not clicks.
    price.OnInit(Always([this] { log += Pointer::IsTappingOn() ? "" : "paid "; }));
    const Vector2 place = Screen::FromWorld(price.GetTransform().GetPosition());
    for (const double frame : {1.0 / 60, 1.0 / 30, 1.0 / 15}) {
        for (const double pause : {0.0, 0.05, 0.1, 0.2, 0.3, 0.6}) {
            log.clear();
            for (int tap = 0; tap < 2; ++tap) {
                // Unlike in Tap, press and release arrive in the same frame here.
                Input::FeedPress(0, place);
                Input::FeedRelease(0, place);
                // One frame runs even without a pause: at 1/15 s the loop ends after one frame of
                // 67 ms, at 1/30 s after two.
                for (double passed = 0; passed < 0.05 + pause; passed += frame) Frame(frame);
            }
            Pass(1);
            EXPECT_EQ(log, "paid ") << frame << " " << pause;
        }
    }
}

TEST_F(Buttons, AFingerThatHammersPaysOnlyForWhatItBeganWith) {
    auto& opener = Make<DelayButton>("opener ", -200);
    auto& price = Make<DelayButton>("price", 200);
    price.OnInit(Always([this] { log += Pointer::IsTappingOn() ? "" : "paid "; }));
    for (const double pause : {0.1, 0.2, 0.3}) {
        for (const DelayButton* first : {&opener, &price}) {
            log.clear();
            Tap(*first);
            for (int tap = 0; tap < 10; ++tap) {
                Pass(pause);
                Tap(price);
            }
            EXPECT_EQ(log, first == &price ? "paid " : "opener ") << pause;
            // After this rest the two runs differ: a series begun on the opener now lets the price
            // be paid, while one begun on the price still adds no second payment.
            Pass(0.5);
            Tap(price);
            Pass(1);
            EXPECT_EQ(log, first == &price ? "paid " : "opener paid ") << pause;
        }
    }
}

// Or the back key and the board could act between the two, on a screen that the click then changes.
TEST_F(Buttons, OtherButtonsAreBlockedUntilTheActionHasRun) {
    auto& a = Make<DelayButton>("a", 0);
    for (const double frame : {1.0 / 120, 1.0 / 60, 1.0 / 30, 0.05}) {
        log.clear();
        bool wasOpen = false;
        Tap(a);
        SceneObject& watcher = SceneObject::Create("watcher");
        // Looks from inside the frames for a moment when the lock is already free but the action
        // has yet to run. Once the log is filled, a free lock is right.
        watcher.Add<Watcher>().look = [&] {
            wasOpen |= log.empty() && !DelayButton::GetAnyDelayButtonIsPressed();
        };
        for (int i = 0; i < 10; ++i) Frame(frame);
        // look refers to wasOpen, a local of this round, so the watcher has to go before the round
        // ends.
        watcher.Destroy();
        EXPECT_EQ(log, "a");
        EXPECT_FALSE(wasOpen) << frame;
    }
}

TEST_F(Buttons, TappedButtonDoesNotFlickerBeforeItActs) {
    auto& a = Make<DelayButton>("a", 0);
    Tap(a);
    // The action itself ends this loop, so the tint is compared before each 10 ms step of the
    // wait.
    for (; log.empty(); Frame(0.01)) EXPECT_EQ(a.GetObject().Find<Graphic>()->tint, a.normalTint);
}

TEST_F(Buttons, AButtonThatItsActionSwitchesOffLooksSo) {
    auto& a = Make<DelayButton>("a", 0);
    a.OnInit(Always([&a] { a.interactable = false; }));
    Tap(a);
    Pass(0.2);
    EXPECT_EQ(a.GetObject().Find<Graphic>()->tint, a.disabledTint);
}

TEST_F(Buttons, ButtonThatVanishesAfterItsTapBlocksNoOther) {
    auto& a = Make<DelayButton>("a", 0);
    Tap(a);
    // The button goes while its click still waits, so the lock must not depend on the action being
    // run.
    a.GetObject().SetActive(false);
    Pass(0.1);
    EXPECT_FALSE(DelayButton::GetAnyDelayButtonIsPressed());
    a.GetObject().SetActive(true);
    Tap(a);
    a.GetObject().Destroy();
    Pass(0.1);
    EXPECT_FALSE(DelayButton::GetAnyDelayButtonIsPressed());
}

TEST_F(Buttons, AClickIsLostWithItsBindingAndWithItsMotion) {
    auto& a = Make<DelayButton>("a", -200);
    Tap(a);
    a.OnReset();
    EXPECT_TRUE(DelayButton::GetAnyDelayButtonIsPressed()) << "the lock keeps its time";
    Pass(0.1);
    EXPECT_EQ(log, "");
    EXPECT_FALSE(DelayButton::GetAnyDelayButtonIsPressed());
    // The capital letter tells this action from the one that Make bound.
    a.OnInit(Always([this] { log += "A"; }));
    Tap(a);
    // This loses the waiting click but leaves the binding, so the next tap works without another
    // OnInit.
    Motion::Kill(a.GetObject());
    Pass(0.1);
    EXPECT_EQ(log, "");
    Tap(a);
    Pass(0.1);
    EXPECT_EQ(log, "A") << "the button still works";
}

TEST_F(Buttons, AButtonResetJustBeforeItsClickBlocksNoOther) {
    auto& a = Make<DelayButton>("a", 0);
    // The reset comes at once, halfway through the wait, and when the click itself falls due.
    for (const float seconds : {0.0f, a.delayTime / 2, a.delayTime}) {
        Tap(a);
        GameManager::Task->AddDelayTriggerTask(seconds, On(&a, &DelayButton::OnReset));
        Pass(0.2);
        EXPECT_FALSE(DelayButton::GetAnyDelayButtonIsPressed()) << seconds;
    }
}

TEST_F(Buttons, AHeldButtonKeepsTheBoardAndTheBackKeyOutHoweverTheHoldEnds) {
    auto& a = Make<DelayButton>("a", 0);
    const Vector2 place = Screen::FromWorld(a.GetTransform().GetPosition());
    // The lock is up from the press on, before there is a click.
    const auto press = [&] {
        Input::FeedPress(0, place);
        Frame(0.001);
        EXPECT_TRUE(DelayButton::GetAnyDelayButtonIsPressed());
    };
    const auto release = [&](Vector2 at) {
        Input::FeedRelease(0, at);
        Frame(0.001);
    };
    press();
    // Let go 400 to the side, the press makes no click, and the lock is free one frame later
    // instead of after the delay.
    release(place + Vector2(400, 0));
    EXPECT_FALSE(DelayButton::GetAnyDelayButtonIsPressed()) << "let go beside it";
    press();
    a.GetObject().SetActive(false);
    release(place);
    EXPECT_FALSE(DelayButton::GetAnyDelayButtonIsPressed()) << "it vanished under the finger";
    a.GetObject().SetActive(true);
    press();
    // No release is fed this time: the lock has to come free with the finger still down.
    a.GetObject().Destroy();
    Frame(0.001);
    EXPECT_FALSE(DelayButton::GetAnyDelayButtonIsPressed()) << "it is gone";
    EXPECT_EQ(log, "");
}

TEST_F(Buttons, AFingerThatRestsOnAButtonLeavesTheOthersFree) {
    auto& a = Make<DelayButton>("a", -200);
    auto& b = Make<DelayButton>("b", 200);
    const Vector2 rest = Screen::FromWorld(a.GetTransform().GetPosition());
    Input::FeedPress(1, rest);
    Frame(0.001);
    Tap(b);
    // Finger 1 lets go while the click on b still waits, so a adds nothing.
    Input::FeedRelease(1, rest);
    Frame(0.001);
    EXPECT_TRUE(DelayButton::GetAnyDelayButtonIsPressed());
    Pass(0.1);
    EXPECT_EQ(log, "b") << "both at once are one click";

    Input::FeedPress(1, rest);
    Frame(0.001);
    Tap(b);
    Pass(0.1);
    // Now b has acted before finger 1 lets go, so a gets its own click: "b" grows by "b", then by
    // "a".
    Input::FeedRelease(1, rest);
    Pass(0.1);
    EXPECT_EQ(log, "bba");
}

TEST_F(Buttons, AnActionMaySwitchItsButtonOffForGood) {
    auto& a = Make<DelayButton>("a", 0);
    a.OnInit(On(a, [this, &a] {
        log += "once";
        a.interactable = false;
    }));
    Tap(a);
    Pass(0.1);
    Tap(a);
    Pass(0.1);
    EXPECT_EQ(log, "once");
}

TEST_F(Buttons, ATileActsAfterItsRealTimeAndHoldsUpNobody) {
    auto& tile = Make<TileDelayButton>("t", -200);
    auto& b = Make<DelayButton>("b", 200);
    // Without a delay b acts within its tap, although the tile was tapped first and still waits.
    b.delayTime = 0;
    // Scaled time stands still from here, so the tile can act only if it measures its wait in real
    // time.
    Clock::SetScale(0);
    Tap(tile);
    Tap(b);
    EXPECT_EQ(log, "b");
    Pass(0.1);
    EXPECT_EQ(log, "bt");
    Clock::SetScale(1);
}

TEST_F(Buttons, ASwitchSlidesAndWaitsForItsKnob) {
    SceneObject& object = SceneObject::Create("switch");
    auto& button = object.Add<SwitchButton>();
    button.on = &SceneObject::Create("on", &object);
    button.off = &SceneObject::Create("off", &object);
    button.body = &SceneObject::Create("knob", &object).GetTransform();
    button.SetStatus(false, true);
    EXPECT_EQ(button.body->GetLocalPosition().x, -52);
    // The status changes at once but the knob takes its time: IsOn() is already true while the
    // button stays locked until the knob reaches 52.
    button.ShowStatusChangeAnim(true, true);
    EXPECT_TRUE(button.IsOn());
    EXPECT_FALSE(button.interactable);
    Pass(0.3);
    EXPECT_EQ(button.body->GetLocalPosition().x, 52);
    EXPECT_TRUE(button.interactable);
    button.ShowStatusChangeAnim(true, true);
    EXPECT_TRUE(button.interactable) << "nothing changes";
}
}  // namespace
