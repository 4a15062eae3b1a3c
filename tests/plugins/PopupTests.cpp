/*
 * Tests popups that come up as steps of the process queue, on the map and on the board. Play
 * registers the popup's step with a second step named next behind it and runs the queue; whether
 * next has begun tells if the popup's step is over. Filters and callbacks append to `log`, so its
 * text shows what ran and in which order. The tests go through refused and failing popups, limits
 * on their number, ended events, uncollected rewards and the fetching of layouts.
 */
#include "engine/frame/Input.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "plugins/popups/CheckSingleWaveBehaviours.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "tests/framework/assets/AssetWorld.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/ui/UITest.h"

namespace {
class TestPopup : public PopupMenuForm {
public:
    FIELDS_AFTER(TestPopup, PopupMenuForm)
};
// Never gets ready, as when its picture does not come.
class FailingPopup : public PopupMenuForm {
public:
    FIELDS_AFTER(FailingPopup, PopupMenuForm)
    void OnInit(UIGroup*, const Action<>&, const Value&) override {
        throw std::runtime_error("a bad popup");
    }
};

struct ContentPopups : UITest {
    // Holds processPopUpTimes and popPackTimes, which the limits are compared with.
    struct Panel : IMapTopPanel {
    } panel;
    std::string log;

    ContentPopups() {
        Scene::Register<TestPopup, FailingPopup>();
        SceneObject::Create("player").Add<PlayerDataComponent>().TakeSlot();
    }
    Action<> Say(const char* word) {
        return Always([this, word] { log += word; });
    }
    Filter Answer(char name, bool pass) {
        // Logs its letter whenever it is asked, so a missing letter means that the filter was
        // skipped.
        return [this, name, pass] {
            log += name;
            return pass;
        };
    }
    static PopupRow Row(const char* form = "TestPopup") {
        return {.type = ProcessType::ClimbingPackPopup, .panelName = form};
    }
    // Plays the popup as a step of the queue, with another one behind it.
    template <class Popup>
    void Play(Popup& popup) {
        GameManager::Process->Register(popup.Type(), 1, Always([&] {
                                           // Chosen at compile time: map popups take the panel,
                                           // while the others have no MapTopPopup and are started
                                           // with MainBoardPopup.
                                           if constexpr (requires { popup.MapTopPopup(panel); }) {
                                               popup.MapTopPopup(panel);
                                           } else {
                                               popup.MainBoardPopup();
                                           }
                                       }));
        // Has the lower priority and does nothing to end itself, so once reached it stays the
        // current process for IsOver to find.
        GameManager::Process->Register("next", 0, Say("next "));
        GameManager::Process->ExecuteProcess();
        Pass(1);
    }
    // Whether the popup's step is over.
    bool IsOver() {
        const bool over = GameManager::Process->CurrentProcessName() == "next";
        // Clears the queue for the next Play. When the answer is false the queue stays, so the
        // popup can still be closed and asked about again.
        if (over) GameManager::Process->UnregisterAll();
        return over;
    }
    void Close(const char* form) {
        UI().HideUIForm(form);
        Pass(1);
    }
};
}  // namespace

TEST_F(ContentPopups, TheStepLastsAsLongAsThePopup) {
    PopupRow row = Row("Test");
    // Each modifier gets the result of the one before: Test, TestPop, TestPopup.
    row.assetNameModifiers = {[](const std::string& name) { return name + "Pop"; },
                              [](const std::string& name) { return name + "up"; }};
    row.filters = {Answer('a', true), Answer('b', true)};
    row.onPopupReady = Say(" ready ");
    row.onPopupShown = Always([this](UIForm& form) { log += form.UIFormName + " "; });
    GeneralMainBoardPopupBehaviour popup(row);
    Play(popup);
    EXPECT_EQ(log, "ab ready TestPopup ");
    EXPECT_FALSE(IsOver());
    Close("TestPopup");
    EXPECT_TRUE(IsOver());
}

// Nothing may leave the step open: the map would be dead to touch.
TEST_F(ContentPopups, TheStepEndsWhenThePopupDoesNotComeUp) {
    ExpectError("FailingPopup: a bad popup");
    PopupRow refused = Row();
    // The second filter refuses, so the third is not asked and no c appears in the log.
    refused.filters = {Answer('a', true), Answer('b', false), Answer('c', true)};
    PopupRow bad = Row();
    bad.filters = {[]() -> bool { throw std::runtime_error("a bad filter"); }};
    for (auto& row : {refused, bad, Row("FailingPopup"), Row("NobodyKnowsThisForm")}) {
        GeneralMapTopPopupBehaviour popup(row);
        Play(popup);
        EXPECT_TRUE(IsOver()) << row.panelName;
        EXPECT_FALSE(UI().GlobalMaskPanelIsShown()) << row.panelName;
        EXPECT_FALSE(UI().IsShown("TestPopup"));
    }
    // Four rows, four times next; only the refused row has filters that log.
    EXPECT_EQ(log, "abnext next next next ");

    // Somebody takes the popup away while it is still on its way.
    GeneralMapTopPopupBehaviour popup(Row());
    GameManager::Process->Register(popup.Type(), 1, Always([&] {
                                       popup.MapTopPopup(panel);
                                       // Hides the form in the same call that asked for it, before
                                       // it can appear. No next is registered, so an ended step
                                       // leaves the count at 0.
                                       UI().HideUIForm("TestPopup");
                                   }));
    GameManager::Process->ExecuteProcess();
    Pass(1);
    EXPECT_EQ(GameManager::Process->Count(), 0);
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
}

TEST_F(ContentPopups, FewComeUpOnOneReturnToTheMap) {
    PopupRow row = Row();
    row.isPack = true;
    // Both limits are 2: the third round asks filter a, skips b and goes on, so the log begins
    // with "an", the n being that of next.
    row.maxPackPopupLimit = row.maxPopupLimit = 2;
    row.filters = {Answer('a', true), Answer('b', true)};
    GeneralMapTopPopupBehaviour pack(row);
    for (bool comesUp : {true, true, false}) {
        log.clear();
        Play(pack);
        EXPECT_EQ(UI().IsShown("TestPopup"), comesUp);
        // The first filter may begin the event: it is asked in any case.
        EXPECT_EQ(log.substr(0, 2), comesUp ? "ab" : "an");
        Close("TestPopup");
        EXPECT_TRUE(IsOver());
    }
    EXPECT_EQ(panel.popPackTimes, 2);

    // Without limits in the row even 99 earlier popups do not matter. Only processPopUpTimes
    // rises, as the row is no pack.
    panel.processPopUpTimes = panel.popPackTimes = 99;  // a returning player
    GeneralMapTopPopupBehaviour always(Row());
    Play(always);
    EXPECT_TRUE(UI().IsShown("TestPopup"));
    EXPECT_EQ(panel.processPopUpTimes, 100);
    EXPECT_EQ(panel.popPackTimes, 99);
}

TEST_F(ContentPopups, AnOfferTakesNoTapThatWasMeantForTheMap) {
    SceneObject& price = SceneObject::Create("price");
    auto& relay = price.Add<PointerRelay>();
    relay.click.Add(Always([](PointerEvent&) {}));
    PopupRow row = Row();
    row.isPack = true;
    GeneralMapTopPopupBehaviour pack(row);
    GameManager::Process->Register(pack.Type(), 1, Always([&] { pack.MapTopPopup(panel); }));
    GameManager::Process->ExecuteProcess();
    // The same tap twice: at once after the popup was started, then a second later, when
    // IsTappingOn must be false.
    for (const bool isTooEarly : {true, false}) {
        Input::FeedPress(0, {540, 500});
        Frame();
        Input::FeedRelease(0, {540, 500});
        Frame();
        Pointer::Click(price);
        EXPECT_EQ(Pointer::IsTappingOn(), isTooEarly);
        Pass(1);
    }
    Close("TestPopup");
}

TEST_F(ContentPopups, AnEndIsNewsForHalfAnHourAndForTwoDaysToThoseWithRewards) {
    struct Case {
        int secondsAgo, rewards;
        bool comesUp;
    };
    // Both borders are exclusive: without rewards 1799 seconds still count and 1800 (30 * 60) do
    // not; with one reward the border is 172,800 (48 * 3600).
    for (const Case& at : {Case{1799, 0, true}, Case{1800, 0, false}, Case{5 * 3600, 1, true},
                           Case{172'799, 1, true}, Case{172'800, 1, false}}) {
        log.clear();
        panel.processPopUpTimes = 99;
        const std::int64_t end = TimeUtil::GetRecentTimeStampInSeconds() - at.secondsAgo;
        EXCVStyleEndMapTopPopupBehaviour popup(Row(),
                                               {.getActivityEndTimeStamp = [=] { return end; },
                                                .getRewardToClaimCount = [=] { return at.rewards; },
                                                .onSilentEnd = Say("silent ")});
        Play(popup);
        EXPECT_EQ(UI().IsShown("TestPopup"), at.comesUp) << at.secondsAgo;
        // A shown popup keeps its step open, so next is not logged yet; otherwise onSilentEnd runs
        // before the step ends.
        EXPECT_EQ(log, at.comesUp ? "" : "silent next ");
        Close("TestPopup");
        EXPECT_TRUE(IsOver());
    }
}

TEST_F(ContentPopups, RewardsThatWereNotCollectedAreHandedToTheirPanel) {
    UnclaimedRewardRow row{
        .type = ProcessType::ClimbingPackPopup,
        .availableRewardHandler = [] { return std::vector{MergeItemData::EnergyItemData(5)}; },
        .source = "Parrot",
        .onPopupHide = Say("hidden ")};
    GeneralUnclaimRewardPanelPopup onMap(row);
    Play(onMap);
    // Read while the panel is still open: the 5 energy arrive only when it closes.
    const int energy = GameManager::PlayerData->GetEnergy();
    Close("UnclaimedRewardPanel");
    EXPECT_EQ(GameManager::PlayerData->GetEnergy(), energy + 5);
    // On the map the queue goes on while the panel is open; on the board, further down, it waits
    // until the panel is hidden.
    EXPECT_EQ(log, "next hidden ");
    EXPECT_TRUE(IsOver());
    EXPECT_EQ(panel.popPackTimes, 1);

    log.clear();
    MainBoardlUnclaimRewardPanelPopup onBoard(row);
    Play(onBoard);
    Close("UnclaimedRewardPanel");
    EXPECT_EQ(log, "hidden next ");
}

namespace {
struct Waves : OrderWaveChecks {
    static Waves& Instance() {
        static Waves waves;
        return waves;
    }
    bool CheckOrderSingleWaveReward() override { return isDue; }
    bool isDue = false;
};
}  // namespace

TEST_F(ContentPopups, TheBoardGoesOnUnlessAnOrderWaveIsStillDue) {
    OrderWaveChecks::Install<Waves>();
    CheckSingleWaveReissueBehaviour waves;
    Play(waves);
    EXPECT_TRUE(IsOver());
    Waves::Instance().isDue = true;
    Play(waves);
    EXPECT_FALSE(IsOver()) << "the presentation of the reward ends the step";
    // The instance is static and would hand the flag on to later tests.
    Waves::Instance().isDue = false;
}

TEST_F(AssetWorld, WhatAPopupNeedsIsFetchedForTheNextTime) {
    Offer("layout/FarPopup.xml", "<Node/>");
    Start();
    EXPECT_FALSE(IsReadyOrOnItsWay("FarPopup", false));
    Frames(20);
    // The first call, with false, has fetched nothing in 20 frames. This one still answers no but
    // starts the fetch, which the last call finds done.
    EXPECT_FALSE(IsReadyOrOnItsWay("FarPopup", true));
    Frames(20);
    EXPECT_TRUE(IsReadyOrOnItsWay("FarPopup", true));
}
