// With every feature awake, a player comes to the map on many days. However the popups are left,
// and when none of them can be shown, each step of the queue ends.
#include <set>

#include "framework/steps/ProcessComponent.h"
#include "game/GameLists.h"
#include "map/MapTopPanelManager.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Screens.h"
#include "tests/offers/OfferTest.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/FormFaults.h"

namespace {
constexpr int Days = 28, VisitsADay = 3;

// NeverShown leaves no popup at all: it makes the listed forms fail to open, so the queue has to
// get past steps whose popup does not come.
enum class Way { BackKey, CloseButton, HiddenByCode, NeverShown };

struct EnterMapSteps : OfferTest, testing::WithParamInterface<Way> {
    // The faults are static and outlive a test. A failed ASSERT leaves the test body before it
    // lifts them, so they are lifted here as well.
    ~EnterMapSteps() override { FormFaults::FailAlways({}); }

    // Leaves whatever the queue shows.
    void LeaveAll() {
        // The limit of 200 rounds lets a stuck queue reach the assertion on its count instead of
        // looping forever.
        for (int tries = 0; tries < 200 && GameManager::Process->Count() > 0; ++tries) {
            game.Pass(1);
            const Ref<UIForm> top = Visitor::TopForm();
            if (GameRun::OpenStep().empty() || !top || top.Get() == MapTopPanelManager::Find())
                continue;
            steps.insert(GameRun::OpenStep());
            visitor.WaitForTouch();
            // The form may go while the visitor waits, so it is left only if it is still the one
            // on top.
            if (top && Visitor::TopForm() == top.Get()) Leave(*top);
        }
    }
    void Leave(UIForm& form) {
        if (GetParam() == Way::HiddenByCode) return GameManager::UI->HideUIForm(&form);
        // Some have no such way out, and are answered as a player would.
        const Ref<UIForm> left(&form);
        if (GetParam() == Way::CloseButton) {
            visitor.Tap("closeButton");
        } else {
            game.Back();
        }
        game.Pass(1);
        if (left && Visitor::TopForm() == left.Get()) visitor.Settle();
    }

    std::set<std::string> steps;
};

TEST_P(EnterMapSteps, EachOneEnds) {
    visitor.BecomePlayer(16, 12);
    PlayerBehaviorModel::Instance().RecordPlayerReachLv5TimeStamp();
    GameManager::PlayerData->UseDiamond(GameManager::PlayerData->GetDiamondNum());
    game.WakeAtNextStart(Features::Choice::Everything());
    for (int day = 0; day < Days; ++day) {
        // Day 0 is 4 May 2026 at 13:00, day 27 is 31 May.
        visitor.ComeBackAt(DateTime::Of(2026, 5, 4, 13).AddDays(day));
        if (GetParam() == Way::NeverShown) {
            AllowErrors("");
            std::set<std::string> popups;
            for (const auto& each : Features::Lists().classes)
                popups.insert(ShortTypeName(*each.kind->type));
            // The rounds below call the map's own panel through Find() without a check, so that
            // panel must still open.
            for (const char* home : {"MapTopPanelManager", "MapDecorationBGPanel"})
                popups.erase(home);
            FormFaults::FailAlways(popups);
        }
        for (int visit = 0; visit < VisitsADay; ++visit) {
            // The first round of a day empties what coming back has queued, the next two what
            // RegisterEnterMapProcess queued at the end of the round before.
            LeaveAll();
            ASSERT_EQ(GameManager::Process->Count(), 0)
                << "day " << day << ": " << GameManager::Process->CurrentProcessName();
            visitor.Settle();
            ASSERT_FALSE(Screens::IsMasked());
            MapTopPanelManager::Find()->ResetProcessPopTimes();
            MapTopPanelManager::Find()->RegisterEnterMapProcess();
        }
        FormFaults::FailAlways({});
    }
    // Counting distinct steps proves that popups really came up. With NeverShown there is little
    // to count, so that way is left out.
    if (GetParam() != Way::NeverShown) EXPECT_GE(steps.size(), 15u);
}
INSTANTIATE_TEST_SUITE_P(Ways, EnterMapSteps,
                         testing::Values(Way::BackKey, Way::CloseButton, Way::HiddenByCode,
                                         Way::NeverShown));
}  // namespace
