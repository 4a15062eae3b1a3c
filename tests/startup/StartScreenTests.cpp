/*
 * Opens the screens of the start one at a time in a running game and checks how they end. A screen
 * is opened, time is let pass with Pass or Until, and then its state or the actions registered on
 * it are read. Downloads are played by firing their events. Splash art, tips and pending works are
 * checked without a game.
 */
#include <gtest/gtest.h>

#include "engine/draw/Text.h"
#include "engine/ui/Button.h"
#include "framework/assets/downloads/DownloadEvents.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "startup/PendingWorks.h"
#include "startup/downloads/DownloadConfirmCancelPopup.h"
#include "startup/downloads/DownloadFailedPopup.h"
#include "startup/downloads/DownloadProgressMenu.h"
#include "startup/loading/DTLoadingTipsData.h"
#include "startup/loading/LoadingMenu.h"
#include "startup/loading/MergeLoadingPanel.h"
#include "startup/loading/MergeLoadingPanel_ChangeArea.h"
#include "startup/loading/SplashArt.h"
#include "startup/loading/SplashLoadingMenuManager.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveSettings.h"
#include "tests/harness/Screens.h"

namespace {
struct StartScreens : testing::Test {
    GameRun game;
    Living hearer;
    static GameUIComponent& UI() { return *GameManager::UI; }
};

TEST(SplashArtTest, FollowsTheDateAndTheLanguage) {
    // Each season is tried at its edges: Thanksgiving art runs from 26 November to the last minute
    // of 10 December, Christmas art starts at the midnight after, and by New Year's Day it is
    // gone.
    const std::pair<DateTime, const char*> days[] = {
        {DateTime::Of(2026, 11, 25, 23, 59), "Murmel-vale"},
        {DateTime::Of(2026, 11, 26), "Murmel-vale_Thanksgiving2026"},
        {DateTime::Of(2026, 12, 10, 23, 59), "Murmel-vale_Thanksgiving2026"},
        {DateTime::Of(2026, 12, 11), "Murmel-vale_Christmas2026"},
        {DateTime::Of(2027, 1, 1), "Murmel-vale"}};
    for (auto& [day, address] : days)
        EXPECT_EQ(SplashArt::BackgroundAddress(day), address) << day.ToIso();
    EXPECT_EQ(SplashArt::LogoAddress(Language::PortuguesePortugal), "logo_pt");
    EXPECT_EQ(SplashArt::LogoAddress(Language::PortugueseBrazil), "Normal_Logo");
}

TEST(LoadingTips, NeverComeTwiceInARow) {
    DTLoadingTipsData tips;
    EXPECT_EQ(tips.GetARandomLine(-1), nullptr);
    tips.loadingTipsData = {{1, "a"}, {2, "b"}, {3, "c"}};
    std::set<int> seen;
    // No tip has the ID -1, so the first draw is free. Afterwards two of the three remain for each
    // draw, and fifty draws make it practically certain that all three are seen.
    for (int i = 0, last = -1; i < 50; ++i) {
        const int next = tips.GetARandomLine(last)->ID;
        EXPECT_NE(next, last);
        seen.insert(last = next);
    }
    EXPECT_EQ(seen.size(), 3u);
}

TEST_F(StartScreens, TheSplashsBarArrivesAtWhateverItIsToldToShow) {
    ExpectError("invalid target value");
    auto& splash = Screens::Open<SplashLoadingMenuManager>(game);
    game.Pass(1);
    EXPECT_FLOAT_EQ(splash.slider->GetValue(), 0.03f);
    // The tiny step from 0.31 to 0.3101 must also count as unfinished at first and then arrive. A
    // target of 1.5 ends at 100%, and the later 0.5 is ignored.
    for (float target : {0.31f, 0.3101f, 0.9f, 1.5f}) {
        splash.SetTargetValue(target);
        EXPECT_FALSE(splash.CheckSliderAnimComplete());
        EXPECT_TRUE(game.Until([&] { return splash.CheckSliderAnimComplete(); }, 4)) << target;
    }
    EXPECT_EQ(splash.percentageText->GetText(), "100%");
    splash.SetTargetValue(0.5f);
    EXPECT_EQ(splash.GetTargetValue(), 1) << "it never goes back";
}

TEST_F(StartScreens, TheSplashOffersToWriteToSupportOnlyWithAMailbox) {
    const auto isOffered = [&] {
        const auto& splash = Screens::Open<SplashLoadingMenuManager>(game);
        const bool isShown = splash.supportBtn->GetObject().IsActiveSelf();
        UI().HideUIForm("SplashLoadingMenuManager");
        game.Pass(1);
        return isShown;
    };
    EXPECT_FALSE(isOffered());
    const GiveSettings mailbox("support.mail = help@example.org");
    EXPECT_TRUE(isOffered());
}

TEST_F(StartScreens, TheWaitingSignGoesByItself) {
    // A wish for one second lasts about three, one for ten is kept. The two looks come 0.7 and 0.3
    // seconds before the full time, counted from the return of Open.
    for (auto [wanted, real] : {std::pair(1.0f, 3), std::pair(10.0f, 10)}) {
        bool told = false;
        Screens::Open<LoadingMenu>(game, wanted).SetTimeOutAction(On(&hearer, [&] {
            told = true;
        }));
        game.Pass(real - 0.7);
        EXPECT_TRUE(UI().IsShown<LoadingMenu>());
        game.Pass(0.4);
        EXPECT_FALSE(UI().IsShown<LoadingMenu>());
        EXPECT_TRUE(told);
    }
}

// Runs the cover twice: once until what it covers is ready, once for a screen that never gets
// ready, where the cover has to give up within 25 seconds.
template <class Cover>
void CheckCover(GameRun& game) {
    Living hearer;
    bool isReady = false, isClosed = false;
    const auto open = [&]() -> Cover& {
        auto& cover = Screens::Open<Cover>(game);
        game.Pass(2);
        // Reset after the cover has closed, so that the registration itself has to set it.
        isClosed = false;
        cover.RegisterOnCoverComplete(On(&hearer, [&] { isClosed = true; }));
        EXPECT_TRUE(isClosed) << "registered when it was closed already";
        cover.RegisterCheckFinishAction(On(&hearer, [&](bool& ready) { ready = isReady; }));
        return cover;
    };
    const auto isGone = [] { return !GameManager::UI->IsShown<Cover>(); };
    open();
    game.Pass(5);
    // Neither five seconds nor the back button opens the cover while the check still answers
    // false.
    game.Back();
    EXPECT_FALSE(isGone());
    isReady = true;
    EXPECT_TRUE(game.Until(isGone, 3));

    isReady = false;
    open();
    EXPECT_TRUE(game.Until(isGone, 25)) << "what it covers never gets ready";
    EXPECT_FALSE(Screens::IsMasked());
}
TEST_F(StartScreens, CoversOpenWhenTheScreenBeneathIsReadyOrNeverWillBe) {
    ExpectError("what MergeLoadingPanel covers does not get ready");
    ExpectError("what MergeLoadingPanel_ChangeArea covers does not get");
    CheckCover<MergeLoadingPanel>(game);
    CheckCover<MergeLoadingPanel_ChangeArea>(game);
}

TEST_F(StartScreens, ADownloadTellsItsSizeAndHowFarItIs) {
    // 5,767,168 bytes divided by 1,048,576 are 5.5; a single byte rounds to nothing.
    EXPECT_EQ(DownloadConfirmCancelPopup::Megabytes(5'767'168), "5.50");
    EXPECT_EQ(DownloadConfirmCancelPopup::Megabytes(1), "0.00");

    bool isDone = false;
    const std::vector<std::string> assets{"one", "two"};
    UI().ShowUIForm<DownloadProgressMenu>(
        On(&hearer,
           [&](DownloadProgressMenu& menu) {
               menu.RegisterOnDownloadSuccess(On(&hearer, [&] { isDone = true; }));
           }),
        {}, assets);
    game.Pass(0.5);
    const auto& menu = *UI().GetUIForm<DownloadProgressMenu>();
    const auto tell = [&](auto event) {
        GameManager::Event->Fire(event);
        game.Pass(0.5);
    };
    tell(DownloadUpdateEventArgs{1, "one", 0, 0.2f, {}});
    tell(DownloadUpdateEventArgs{2, "two", 0, 0.7f, {}});
    tell(DownloadUpdateEventArgs{3, "a stranger", 0, 1, {}});
    // The mean of the menu's own two assets, (0.2 + 0.7) / 2; the stranger's full progress is left
    // out.
    EXPECT_EQ(menu.progressText->GetText(), "45.00%");
    tell(DownloadSuccessEventArgs{1, "one", {}});
    tell(DownloadSuccessEventArgs{3, "a stranger", {}});
    // Two successes have come by now, but the stranger's does not count, so the menu still waits
    // for its second asset.
    EXPECT_FALSE(isDone);
    tell(DownloadSuccessEventArgs{2, "two", {}});
    EXPECT_TRUE(isDone);
    EXPECT_FALSE(UI().IsShown<DownloadProgressMenu>());
}

// The asset asked for is one the game already has, so success comes without a download event being
// fired.
TEST_F(StartScreens, ADownloadOfWhatIsHereAlreadyEndsAtOnce) {
    bool isDone = false;
    UI().ShowUIForm<DownloadProgressMenu>(
        On(&hearer,
           [&](DownloadProgressMenu& menu) {
               menu.RegisterOnDownloadSuccess(On(&hearer, [&] { isDone = true; }));
           }),
        {}, std::vector<std::string>{"DownloadFailedPopup"});
    game.Pass(1);
    EXPECT_TRUE(isDone);
    EXPECT_FALSE(UI().IsShown<DownloadProgressMenu>());
}

TEST_F(StartScreens, AFailedDownloadEndsInAnExplanation) {
    Screens::Open<DownloadProgressMenu>(game, std::vector<std::string>{"one"});
    GameManager::Event->Fire(DownloadFailureEventArgs{1, "one", "no network", {}});
    EXPECT_TRUE(game.Until([] { return UI().IsShown<DownloadFailedPopup>(); }));
    EXPECT_FALSE(UI().IsShown<DownloadProgressMenu>());
}

TEST_F(StartScreens, ANeededAssetThatNobodyKnowsFails) {
    // Both actions append, so a second call or one of each would show in the text.
    std::string outcome;
    UI().ShowUIForm<CriticalResourceDownloadProgressMenu>(
        On(&hearer,
           [&](CriticalResourceDownloadProgressMenu& form) {
               form.RegisterOnDownloadSuccessOrFail(On(&hearer, [&] { outcome += "success"; }),
                                                    On(&hearer, [&] { outcome += "failure"; }));
           }),
        {}, std::string("known nowhere"));
    game.Pass(5);
    EXPECT_EQ(outcome, "failure");
}

TEST(PendingWorksTest, EachEndsOnceDroppedOrTooLong) {
    Log::SetLogHelper(std::make_unique<DefaultLogHelper>());
    ExpectError("endless does not end; the start goes on");
    PendingWorks works;
    // With nothing begun, everything counts as done.
    EXPECT_EQ(works.DonePart(), 1);
    // Calling the action ends the work, as does letting go of its last copy. Told twice it still
    // counts once, 1 of 4; the dropped one makes it 2 of 4.
    const Action<> told = works.Begin("told");
    Action<> dropped = works.Begin("dropped");
    const Action<> endless = works.Begin("endless");
    const Action<> late = works.Begin("late");
    EXPECT_EQ(works.PendingCount(), 4);
    told();
    told();
    EXPECT_FLOAT_EQ(works.DonePart(), 0.25f);
    dropped = nullptr;
    EXPECT_FLOAT_EQ(works.DonePart(), 0.5f);
    // One second short of the limit, late can still end by itself; endless is ended by the second
    // that fills the limit.
    works.Update(PendingWorks::LongestWork - 1);
    late();
    EXPECT_EQ(works.PendingCount(), 1);
    works.Update(1);
    EXPECT_EQ(works.PendingCount(), 0);
}
}  // namespace
