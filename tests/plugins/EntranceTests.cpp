/*
 * Tests event entrances through their whole life: loading, hiding, reopening, changing skin and
 * release, on the map, beside the board and as the usual button with a countdown. The fake
 * controls write their calls into one string and the fake panel counts its open loading marks, so
 * a test can compare what happened and in which order. An entrance loads over time; tests
 * therefore let time pass after TryInitObject, or leave it out on purpose to catch the entrance
 * halfway.
 */
#include "framework/core/TimeUtil.h"
#include "framework/events/GameEvents.h"
#include "plugins/entrances/GeneralMainBoardRightEntranceBehaviour.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/ui/UITest.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

namespace {
// A global, because the entrances create the controls themselves; the fixture empties it before
// each test.
std::string happened;

class RaceEntrance : public GeneralBehaviourControl {
public:
    FIELDS(RaceEntrance)
    void OnInit() override { happened += "init "; }
    void OnReopen() override { happened += "reopen "; }
    void OnRelease() override { happened += "release "; }
    // Says yes to each flight, so a false from StartFlyObject comes from the entrance.
    bool OnFlyObject() override { return true; }
};
// Differs in OnInit only; its reopen and release are logged like those of its base.
class RaceEntrance_Easter : public RaceEntrance {
public:
    FIELDS(RaceEntrance_Easter)
    void OnInit() override { happened += "easter "; }
};
// An asset that somebody forgot to finish.
class BareEntrance : public Component {
public:
    FIELDS(BareEntrance)
};
class Panel : public Component, public IMapTopPanel {
public:
    void AddLoading() override { ++loading; }
    void RemoveLoading() override { --loading; }
    int loading = 0;
};

struct Entrances : UITest {
    Panel& panel = SceneObject::Create("panel").Add<Panel>();
    SceneObject& column = SceneObject::Create("column", &panel.GetObject());
    bool isRunning = true;
    bool isEaster = false;
    int changes = 0;
    // Filter and name modifier read the flags when they are called, so a flipped flag counts from
    // the next TryInitObject or TurboPackStatusChange on.
    GeneralMapTopEntranceBehaviour entrance{
        MapEntranceRow{.assetName = "RaceEntrance",
                       .commonEventTypeToListen = {CommonEventType::TurboPackStatusChange},
                       .filters = {[this] { return isRunning; }},
                       .assetNameModifiers = {[this](const std::string& name) {
                           return isEaster ? name + "_Easter" : name;
                       }}}};

    Entrances() {
        happened.clear();
        Scene::Register<RaceEntrance, RaceEntrance_Easter, BareEntrance>();
        GameManager::Event->Subscribe<MapTopEntranceNumberChangeEventArgs>(
            Always([this](const MapTopEntranceNumberChangeEventArgs&) { ++changes; }));
    }
    void Happens(CommonEventType type) {
        GameManager::Event->Fire(type);
        Pass(0.1);
    }
};
}  // namespace

TEST_F(Entrances, ComeAndGoWithTheirEvent) {
    entrance.OnInit(panel, column);
    entrance.TryInitObject(false);
    // A second call while the first still loads must add neither a loading mark nor a second
    // button.
    entrance.TryInitObject(false);
    EXPECT_EQ(panel.loading, 1);
    EXPECT_FALSE(entrance.Active());
    Pass(0.1);
    EXPECT_EQ(happened, "init ");
    EXPECT_TRUE(entrance.Active());
    EXPECT_EQ(panel.loading, 0);
    EXPECT_EQ(changes, 0);

    isRunning = false;
    // The row does not listen to EnterGuide, so the entrance stays although its filter already
    // fails.
    Happens(CommonEventType::EnterGuide);
    EXPECT_TRUE(entrance.Active());
    Happens(CommonEventType::TurboPackStatusChange);
    EXPECT_FALSE(entrance.Active());
    EXPECT_EQ(changes, 1);
    isRunning = true;
    // The hidden object is used again: reopen instead of a second init, and still one child.
    Happens(CommonEventType::TurboPackStatusChange);
    EXPECT_EQ(happened, "init reopen ");
    EXPECT_EQ(column.ChildCount(), 1);

    // Another name means another asset: the old control is released before the new one is
    // initialised.
    isEaster = true;
    Happens(CommonEventType::TurboPackStatusChange);
    EXPECT_EQ(happened, "init reopen release easter ");
    EXPECT_EQ(column.ChildCount(), 1);
    EXPECT_EQ(changes, 2);
}

// The map is left and entered again, also while the entrance still loads: there is one button, and
// nothing of the earlier ones stays.
TEST_F(Entrances, ThereIsOneButtonAfterEachReturnToTheMap) {
    // With 0.0 the release comes while the entrance loads, with 0.1 after it has appeared. The
    // event fired after OnRelease must not bring it back.
    for (double wait : {0.0, 0.1, 0.0, 0.1}) {
        entrance.OnInit(panel, column);
        entrance.TryInitObject(false);
        Pass(wait);
        entrance.OnRelease();
        EXPECT_EQ(panel.loading, 0);
        Happens(CommonEventType::TurboPackStatusChange);
        EXPECT_EQ(column.ChildCount(), 0);
    }
    entrance.OnInit(panel, column);
    // Only here is the argument true, and only this arrival is counted in `changes`.
    entrance.TryInitObject(true);
    Pass(0.1);
    EXPECT_EQ(column.ChildCount(), 1);
    EXPECT_EQ(changes, 1);
    entrance.StartFlyObject();
    entrance.OnUpdate(0, 0);
}

TEST_F(Entrances, NothingFliesIntoAHiddenEntrance) {
    entrance.OnInit(panel, column);
    EXPECT_FALSE(entrance.StartFlyObject());
    for (const bool isShown : {true, false, true}) {
        isRunning = isShown;
        entrance.TryInitObject(false);
        Pass(0.1);
        EXPECT_EQ(entrance.StartFlyObject(), isShown);
    }
}

TEST_F(Entrances, AnEventThatEndsWhileItsEntranceLoadsHasNone) {
    entrance.OnInit(panel, column);
    entrance.TryInitObject(false);
    isRunning = false;
    // The filter fails now, so this call has to drop the load that is under way and its loading
    // mark.
    entrance.TryInitObject(false);
    Pass(0.1);
    EXPECT_EQ(column.ChildCount(), 0);
    EXPECT_EQ(panel.loading, 0);
}

TEST_F(Entrances, ASkinThatFailsLeavesNothingAndTheOldOneComesBack) {
    ExpectError("BareEntrance must contain a GeneralBehaviourControl");
    std::string skin = "RaceEntrance";
    // The modifier ignores the name it gets and returns `skin`, captured by reference, so each
    // round below chooses its asset by a plain assignment.
    GeneralMapTopEntranceBehaviour race{
        MapEntranceRow{.assetNameModifiers = {[&skin](const std::string&) { return skin; }}}};
    race.OnInit(panel, column);
    for (auto [name, buttons] :
         {std::pair{"RaceEntrance", 1}, {"BareEntrance", 0}, {"RaceEntrance", 1}}) {
        skin = name;
        race.TryInitObject(false);
        Pass(0.1);
        // Has to work in the round without a control too.
        race.OnUpdate(0, 0);
        EXPECT_EQ(column.ChildCount(), buttons) << name;
        EXPECT_EQ(race.Active(), buttons == 1) << name;
        EXPECT_EQ(panel.loading, 0);
    }
}

TEST_F(Entrances, EntranceBesideTheBoardFollowsItsEvent) {
    ExpectError("BareEntrance must contain a GeneralBehaviourControl");
    GeneralMainBoardRightEntranceBehaviour race("RaceEntrance", false,
                                                {[this] { return isRunning; }});
    GeneralMainBoardRightEntranceBehaviour bare("BareEntrance", false, {});
    // Here OnInit already starts the load.
    race.OnInit(column);
    bare.OnInit(column);
    Pass(0.1);
    EXPECT_EQ(column.ChildCount(), 1) << "one without a control is taken away";
    isRunning = false;
    // This kind hides its object and keeps it, so child 0 can still be asked.
    race.TryInitObject();
    EXPECT_FALSE(column.GetChild(0).IsActive());
    isRunning = true;
    race.TryInitObject();
    EXPECT_TRUE(column.GetChild(0).IsActive());
    race.OnRelease();
    EXPECT_EQ(happened, "init reopen release ");
    EXPECT_EQ(column.ChildCount(), 0);
}

TEST_F(Entrances, TheUsualButtonOpensItsPopupAndLeavesWhenTheTimeIsUp) {
    AssetRequest request = Assets::InstantiateNow("GeneralMapTopEntrance", &column);
    auto& button = *request.GetObject()->Find<GeneralMapTopEntrance>();
    button.countDownTimer = &SceneObject::Create("time", &button.GetObject()).Add<CountdownTimer>();
    button.popUpPanelName = "GeneralConfirmPopup";
    button.endTime = TimeUtil::GetRecentTimeStampInSeconds() + 5;
    button.OnInit();
    button.button->Press();
    Pass(1);
    EXPECT_TRUE(UI().IsShown("GeneralConfirmPopup"));
    // Calls OnUpdate by hand, as no entrance behaviour drives this button. After Pass(1), wait(3)
    // reaches second 4 of 5 and wait(2) second 6.
    const auto wait = [&](double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.25) {
            Frame(0.25);
            button.OnUpdate(0.25f, 0.25f);
        }
    };
    wait(3);
    EXPECT_TRUE(button.GetObject().IsActive());
    wait(2);
    EXPECT_FALSE(button.GetObject().IsActive());
    EXPECT_EQ(changes, 1);

    // The next run of the event begins, after the countdown was stopped for the word "Finished".
    button.countDownTimer->OnReset();
    button.endTime = TimeUtil::GetRecentTimeStampInSeconds() + 5;
    button.GetObject().SetActive(true);
    // Reopening must not pile up announcements: `changes` goes from 1 to 2, not to 4.
    for (int menusClosed = 0; menusClosed < 3; ++menusClosed) button.OnReopen();
    wait(6);
    EXPECT_FALSE(button.GetObject().IsActive());
    EXPECT_EQ(changes, 2) << "each end is told once";
    button.OnRelease();
}

TEST(EntranceFilter, HoldsAfterItsBeginUpToItsEnd) {
    Clock::Start(std::make_shared<HandClock>(DateTime::FromUnixSeconds(1'000'000'101)));
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // The begin itself is outside and the end inside: now > begin and now <= end.
    EXPECT_FALSE(EntranceFilterFactory::TimeIsAvailable(now, now + 9));
    EXPECT_TRUE(EntranceFilterFactory::TimeIsAvailable(now - 1, now));
    EXPECT_FALSE(EntranceFilterFactory::GetTimeFilter(now - 9, now - 1)());
}
