// Each popup of the map's own table of steps (map/top/EnterMapSteps.cpp) is made due and left in
// every way. The popups that features plug in are met by tests/map/EnterMapStepTests.cpp and by
// their lives.
#include <gtest/gtest.h>

#include "account/cloud/CloudDocument.h"
#include "account/cloud/FirebaseServiceUtil.h"
#include "engine/services/Services.h"
#include "engine/services/SignIn.h"
#include "engine/services/Stores.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/ProcessComponent.h"
#include "map/decoration/DecorationModel.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "services/remote/FirebaseComponent.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/lives/LifeRun.h"
#include "ui/forms/FormFaults.h"

namespace {
using enum ProcessType;

// Brings a life to the point where one step of the map's queue is due, leaves that step's popup in
// some way and expects the queue to run out. A case names the step, the life and what prepares it.
// Each way of leaving begins a LifeRun of its own, so none meets what another left behind. Meet
// notes the name of the popup it found, and MissThePopup needs that name to let the form fail, so
// it comes last. Two smaller suites share the check of the queue: one counts how often a pack
// comes, the other follows a lesson.
struct StepCase {
    ProcessType step;
    const char* life;
    // Ends with a start of the game at which the step is due. None: it is when the life begins.
    void (*makeDue)(LifeRun&, const Life&) = nullptr;
};

void SpendAllDiamonds(LifeRun& run, const Life&) {
    // What shows at the beginning is answered first, so that a change it makes to the purse is in
    // the balance read below.
    run.visitor.Settle();
    GameManager::PlayerData->UseDiamond(GameManager::PlayerData->GetDiamondNum());
    run.game.Restart();
}

void TakeTheFirstPack(LifeRun& run, const Life&) {
    run.visitor.Settle();
    GameManager::PlayerData->RecordWelcomPackEverBought();
    run.game.Restart();
}

void TakeTheFirstPackAndSpendAll(LifeRun& run, const Life& life) {
    // Both helpers settle and restart, so the game starts twice: the diamonds are spent in the
    // visit after the first restart, and the step is due at the second.
    TakeTheFirstPack(run, life);
    SpendAllDiamonds(run, life);
}

// Its opening menu would start a round by itself.
void LeaveBeforeTheRound(LifeRun& run, const Life& life) {
    run.visitor.SettleUntil("RaceActivityV2OverallMenu");
    // The end is read without a check, so this serves only a life that has one.
    run.visitor.ComeBackAt(life.end->AddSeconds(60));
}

// Plays the first station alone and returns a minute after the end: an end at 16:00 means a return
// at 16:01. The life needs a station and an end.
void AnnounceAndMissIt(LifeRun& run, const Life& life) {
    run.Play(life.stations.front().play);
    run.visitor.ComeBackAt(life.end->AddSeconds(60));
}

void ReachTheFourthWave(LifeRun& run, const Life&) {
    run.visitor.Settle();
    GameManager::PlayerData->SetOrderSingleWaveRewardIndexAndProgress(4, 0);
    run.game.Restart();
    // The services are asked for again after the restart, so that the refusal reaches those of the
    // game now running, before the caller lets time pass.
    run.game.GetServices().notifications->permission = NotificationClient::Permission::Denied;
}

void FinishTheFirstArea(LifeRun& run, const Life&) {
    run.visitor.Settle();
    // Marks the steps directly, without paying for them. The area's reward is left as it is; the
    // lesson's test below marks it as fetched by itself.
    for (const DecorateItem* step : DecorationModel::StepsOf(1))
        DecorationModel::Instance().SetDecorationType(step->ID, DecorationState::Decorated);
    run.game.Restart();
}

// The cloud's copy is fetched as the player comes back from the board, since a restart would lose it.
void PlayOnAnotherDevice(LifeRun& run, const Life&) {
    run.visitor.GoToBoard();
    GameManager::Firebase->Signin(LoginType::Google, {});
    run.game.Pass(0.2);
    // The cloud's copy must look newer than the player's own: at a present stamp of 1000000 it
    // carries 1005000.
    const std::int64_t later = TimeUtil::GetRecentTimeStampInSeconds() + 5000;
    Services::Get().documents->Write("AllUsers/player", CloudDocument::Make(later), {});
    // The write gets time to arrive before the fetch reads the same document.
    run.game.Pass(0.1);
    FirebaseServiceUtil::Instance().FetchAtStart({});
    run.game.Pass(0.1);
    run.game.Back();
}

// Each step may stand here once, since its name becomes the name of the test. A life may serve
// several: WelcomePack has four rows, which differ in whether the first pack is taken and the
// diamonds are spent.
const StepCase Cases[] = {
    {CheckPleaseEnableNotificationMenu, "MapDecoration", ReachTheFourthWave},
    {CheckDecorationAreaCompleteReward, "MapDecoration", FinishTheFirstArea},
    {CheckSeasonalPack_NoDia, "SeasonalPack", SpendAllDiamonds},
    {CheckWelcomePack_NoDia, "WelcomePack", SpendAllDiamonds},
    {CheckWelcomePackPart2_NoDia, "WelcomePack", TakeTheFirstPackAndSpendAll},
    {CheckSeasonalPack, "SeasonalPack"},
    {CheckWelcomePackPart2, "WelcomePack", TakeTheFirstPack},
    {CheckWelcomePackFirstTime, "WelcomePack"},
    {AdsActvitiy, "AdPass"},
    {DailySignIn, "SignIn"},
    {ShowRaceActivityEndMenu, "Race", LeaveBeforeTheRound},
    {ShowSmallBoardActivityOpenMenu, "SmallBoard"},
    {ShowSmallBoardActivityEndMenu, "SmallBoard", AnnounceAndMissIt},
    {ShowTaskPassOpenMenu, "TaskPass"},
    {ShowTaskPassEndMenu, "TaskPass", AnnounceAndMissIt},
    {SyncData, "MapDecoration", PlayOnAnotherDevice},
};

struct EnterMapRows : testing::TestWithParam<StepCase> {
    using Leave = void (*)(Visitor&, UIForm&);

    static void MakeDue(LifeRun& run, const Life& life) {
        if (GetParam().makeDue) GetParam().makeDue(run, life);
    }

    // What a way leaves standing (not every popup has each) is answered as a player would.
    void Meet(const char* way, Leave leave) {
        SCOPED_TRACE(way);
        LifeRun run(life);
        MakeDue(run, life);
        popup.clear();
        // Set after the preparation, so popups met while preparing do not count. Only the first
        // form shown while the tested step is open is left in the given way; for others the answer
        // is false, which hands them back to the visitor.
        run.visitor.useScreen = [&](UIForm& form) {
            if (!popup.empty() || GameRun::OpenStep() != EnumName(GetParam().step)) return false;
            // Noted before the form is left, as it may be gone afterwards.
            popup = form.UIFormName;
            leave(run.visitor, form);
            return true;
        };
        ExpectTheQueueRunsOut(run);
        EXPECT_NE(popup, "") << "the step showed nothing";
    }

    void MissThePopup() {
        SCOPED_TRACE("never shown");
        LifeRun run(life);
        MakeDue(run, life);
        FormFaults::FailOnce({popup});
        ExpectTheQueueRunsOut(run);
        // A fault still waiting would mean that nobody asked for the form, and that the run had
        // proved nothing about its failure.
        EXPECT_FALSE(FormFaults::TakeFault(popup)) << popup << " was not asked for";
    }

    // Static, because the other suites call it without this fixture. An empty queue is not enough:
    // a mask left behind would still block touches.
    static void ExpectTheQueueRunsOut(LifeRun& run) {
        run.game.Pass(1);
        run.visitor.Settle();
        EXPECT_EQ(GameManager::Process->Count(), 0) << GameRun::OpenStep();
        EXPECT_FALSE(Screens::IsMasked());
    }

    const Life& life = *Life::Find(GetParam().life);
    std::string popup;
};

TEST_P(EnterMapRows, EndsWhicheverWayItsPopupIsLeft) {
    Meet("back key", [](Visitor& visitor, UIForm&) { visitor.game.Back(); });
    // Without a popup's name the last way could not let anything fail, and the other ways would
    // only repeat the same trouble.
    if (HasFailure()) return;
    Meet("close button", [](Visitor& visitor, UIForm&) { visitor.Tap("closeButton"); });
    Meet("hidden by code", [](Visitor&, UIForm& form) { GameManager::UI->HideUIForm(&form); });
    MissThePopup();
}
INSTANTIATE_TEST_SUITE_P(Of, EnterMapRows, testing::ValuesIn(Cases),
                         [](auto& info) { return std::string(EnumName(info.param.step)); });

// Two steps lead to each of these packs. A player who is low on diamonds is due for both.
struct PackCase {
    const char* popup;
    const char* life;
    void (*makeDue)(LifeRun&, const Life&) = nullptr;
};

struct PacksOfTwoSteps : testing::TestWithParam<PackCase> {};

TEST_P(PacksOfTwoSteps, ComeOnceInAVisitOfAPlayerWithoutDiamonds) {
    const PackCase& pack = GetParam();
    // The result is used without a check, so a case must name a life that exists.
    const Life& life = *Life::Find(pack.life);
    LifeRun run(life);
    if (pack.makeDue) pack.makeDue(run, life);
    // No restart follows. The life has just begun, or its preparation has just restarted it, so
    // the purse is emptied before the check below lets time pass.
    GameManager::PlayerData->UseDiamond(GameManager::PlayerData->GetDiamondNum());
    int times = 0;
    run.visitor.useScreen = [&](UIForm& form) {
        // Adds one for the pack and nothing for other forms, which are closed with the back key as
        // well. Two at the end would mean that both steps showed the pack, zero that neither did.
        times += form.UIFormName == pack.popup;
        run.game.Back();
        return true;
    };
    EnterMapRows::ExpectTheQueueRunsOut(run);
    EXPECT_EQ(times, 1);
}
INSTANTIATE_TEST_SUITE_P(Of, PacksOfTwoSteps,
                         testing::Values(PackCase{"WelcomePackPopupMenu", "WelcomePack"},
                                         PackCase{"WelcomePackPart2PopupMenu", "WelcomePack",
                                                  TakeTheFirstPack},
                                         PackCase{"SeasonalPackPopup_Normal", "SeasonalPack"}),
                         [](auto& info) { return std::string(info.param.popup); });

// This step shows no popup but a lesson, and the question about notifications waits for another
// visit.
struct GuideCheck : testing::TestWithParam<const char*> {};

TEST_P(GuideCheck, HoldsTheQueueUntilItsLessonIsOverAlsoWhenItsScreenFails) {
    const Life& life = *Life::Find("MapDecoration");
    LifeRun run(life);
    ReachTheFourthWave(run, life);
    FinishTheFirstArea(run, life);
    // With the first area's reward marked as fetched and the second area as the present one, the
    // reward does not stand in the lesson's way.
    DecorationModel::Instance().SetTargetAreaGetReward(1, true);
    DecorationModel::Instance().SetDecorationAreaID(2);
    run.game.WakeAtNextStart({.names = {"Map", "Story", "Guide"}});
    run.game.Restart();
    // Both parts of the lesson are set back to their start, and the next restart lets the queue
    // find them unfinished.
    for (const MergeGuideType step :
         {MergeGuideType::MergeGuide_StoryReview_41_0, MergeGuideType::MergeGuide_StoryReview_41_1})
        TutorialFront::Get().RestartTargetGuide(static_cast<int>(step));
    run.game.Restart();
    ASSERT_TRUE(run.game.Until(
        [] { return GameRun::OpenStep() == EnumName(ProcessType::MapTopPanelCheckGuide); }));
    EXPECT_TRUE(TutorialFront::Get().IsIn(MergeGuideType::MergeGuide_StoryReview_41_0));
    // Set only once the step is open, so that the fault meets the lesson's screens and not an
    // earlier one. The case "none" is the run in which no screen fails.
    FormFaults::FailOnce({GetParam()});
    EnterMapRows::ExpectTheQueueRunsOut(run);
    // The fourth wave and the refused permission would make this question due, so its absence
    // shows that it gave way to the lesson.
    EXPECT_FALSE(run.HasShown("PleaseEnableNotificationMenu"));
}
INSTANTIATE_TEST_SUITE_P(With, GuideCheck,
                         testing::Values("none", "DecorationViewPanel", "StoryReviewPanel"));
}  // namespace
