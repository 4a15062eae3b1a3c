/*
 * Plays through the popups, the shared screen mask and the choice of screen when energy runs out.
 * Tests open forms through UI(), let time go by with Pass or Frame and then ask what is shown, how
 * dark the screen is or what was logged. Actions made by Say append to the fixture's log, so its
 * text gives both the order and the number of calls. Loading, entering and leaving take frames,
 * which is why a form is fetched or judged only after time has passed.
 */
#include "tests/ui/UITest.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Text.h"
#include "engine/frame/Device.h"
#include "engine/motion/Particles.h"
#include "framework/core/Singleton.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/fronts/OfferFronts.h"
#include "player/fronts/TutorialFront.h"
#include "services/experiments/ABTestModel.h"
#include "services/language/LocalizedText.h"
#include "tables/items/MergeItemData.h"
#include "tests/harness/Darkness.h"
#include "tests/harness/ExpectedErrors.h"
#include "ui/BlackBgManager.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/FlowForms.h"
#include "ui/popups/GeneralConfirmPopup.h"

namespace {
struct Popups : UITest {
    std::string log;
    // The action keeps the fixture and the bare pointer, not a copy of the text, so pass string
    // literals, and let no such action run after the fixture is gone.
    Action<> Say(const char* word) {
        return Always([this, word] { log += word; });
    }
    // Half a second lets the popup finish leaving, since an action may run only after that.
    void Press(const Ref<DelayButton>& button) {
        button->Press();
        Pass(0.5);
    }
};

TEST_F(Popups, TheChosenActionRunsOnceWhenThePopupIsGone) {
    // The action throws on purpose. The error has to be announced before it happens, and the popup
    // must still work in its next use.
    ExpectError("confirmed action: a bad action");
    UI().ShowUIFormWithGlobalMask<GeneralConfirmCancelPopup>(
        Always([this](GeneralConfirmCancelPopup& popup) {
            // The action itself looks whether the popup is still shown, so the log reads "early"
            // instead of "confirm" if it runs too soon. It logs before it throws, so the call is
            // counted in spite of the error.
            popup.SetInfo("Title", "Content", Always([this] {
                              log +=
                                  UI().IsShown<GeneralConfirmCancelPopup>() ? "early" : "confirm";
                              throw std::runtime_error("a bad action");
                          }),
                          Say("cancel"), Say("close"));
        }));
    Pass(0.6);
    auto& popup = *UI().GetUIForm<GeneralConfirmCancelPopup>();
    EXPECT_EQ(popup.titleLocalize->MainTranslation(), "Title");
    Press(popup.confirmButton);
    EXPECT_EQ(log, "confirm");

    // The same popup, used again without actions, runs none of an earlier use.
    UI().ShowUIForm<GeneralConfirmCancelPopup>(
        Always([](GeneralConfirmCancelPopup& shown) { shown.SetInfo("", "", {}); }));
    Pass(0.6);
    EXPECT_EQ(popup.titleLocalize->MainTranslation(), "Title") << "an empty term changes nothing";
    Press(popup.cancelButton);
    // An action left from the first use would have made this "confirmcancel".
    EXPECT_EQ(log, "confirm");
    EXPECT_FALSE(UI().IsShown<GeneralConfirmCancelPopup>());
}

TEST_F(Popups, AConfirmPopupCanStayAndActAgain) {
    UI().ShowUIForm<GeneralConfirmPopup>(Always([this](GeneralConfirmPopup& popup) {
        popup.SetInfo("", "", Say("x"), Say("close"));
        // This has to outlast a press but not the showing: two presses log "xx" with the form
        // still open, while a later showing has its close button back.
        popup.HideCloseBtnAndSetConfirmBtnNotHideForm();
    }));
    Pass(0.6);
    auto& popup = *UI().GetUIForm<GeneralConfirmPopup>();
    Press(popup.confirmButton);
    Press(popup.confirmButton);
    EXPECT_EQ(log, "xx");
    EXPECT_TRUE(UI().IsShown<GeneralConfirmPopup>());
    UI().HideUIForm<GeneralConfirmPopup>();
    UI().ShowUIForm<GeneralConfirmPopup>();
    EXPECT_TRUE(popup.closeButton->GetObject().IsActive()) << "the next use can be closed again";
}

// Two forms without behaviour of their own. They are separate types because the UI finds forms by
// type, and a test has to register them with the scene before it shows them.
struct Lower : PopupMenuForm {};
struct Upper : PopupMenuForm {};

TEST_F(Popups, CoveredPopupIsHiddenAndEntersAgain) {
    Scene::Register<Lower, Upper>();
    UI().ShowUIForm<Lower>();
    Pass(0.6);
    UI().ShowUIForm<Upper>();
    Pass(0.6);
    EXPECT_FALSE(UI().IsShown<Lower>());
    UI().GetUIForm<Upper>()->HideThisForm(Say("closed"));
    // Leaving takes between 0.2 and 0.4 seconds. Halfway the form still stands and the mask holds
    // touches back; the callback, the free mask and the lower form come only at the end.
    Pass(0.2);
    EXPECT_TRUE(UI().IsShown<Upper>());
    EXPECT_EQ(UI().PrintGlobalMaskState(), "PopUpHideAnim ");
    Pass(0.2);
    EXPECT_EQ(log, "closed");
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
    EXPECT_TRUE(UI().IsShown<Lower>());
    // A scale below 1 shows that the lower popup is in the middle of its entrance again, not
    // simply switched on.
    EXPECT_LT(UI().GetUIForm<Lower>()->cachedTransform->GetScale().x, 1);
}

TEST_F(Popups, TheScreenStaysDarkFromOnePopupToTheNextAndIsBrightAfterTheLast) {
    Scene::Register<Lower, Upper>();
    // Looks at every one of 52 frames, because a flash of brightness may last for a single frame.
    // Darkness has to stay between 0.59 and 0.65.
    const auto expectDark = [this](const char* when) {
        for (double passed = 0; passed < 0.8; passed += 1.0 / 64) {
            Frame();
            EXPECT_NEAR(DarknessOfScreen(), 0.62f, 0.03f) << when << ' ' << passed;
        }
    };
    UI().ShowUIForm<Lower>();
    Pass(0.6);
    UI().ShowUIForm<Upper>();
    expectDark("one opens over another");
    UI().GetUIForm<Upper>()->HideThisForm();
    expectDark("the upper one closes");
    UI().ShowUIForm<Upper>();
    Pass(0.6);
    UI().HideUIForm<Upper>();
    expectDark("it is hidden at once");
    // The lower popup came back when the upper one was hidden. Now it goes too, and one frame
    // passes with no popup before the next opens; the darkness has to bridge that gap.
    UI().HideUIForm<Lower>();
    Frame();
    UI().ShowUIForm<Upper>();
    expectDark("one comes after another");

    UI().GetUIForm<Upper>()->HideThisForm();
    Pass(0.4);
    // Exactly 0, not nearly: after the last popup no remainder of the shade may stay, whether it
    // left with its animation or was hidden at once, as below.
    EXPECT_EQ(DarknessOfScreen(), 0);
    UI().ShowUIForm<Lower>();
    Pass(0.6);
    UI().HideUIForm<Lower>();
    Pass(0.3);
    EXPECT_EQ(DarknessOfScreen(), 0);
}

TEST_F(Popups, SparklesOfACoveredPopupDoNotPlayAgainWhenItComesBack) {
    Scene::Register<Lower, Upper>();
    UI().ShowUIForm<Lower>();
    Pass(0.6);
    SceneObject& panel = UI().GetUIForm<Lower>()->cachedTransform->GetObject();
    auto& sparkles = SceneObject::Create("sparkles", &panel).Add<Particles>();
    auto& glow = SceneObject::Create("glow", &panel).Add<Particles>();
    // Looping is the one difference set between the two. An endless effect has to go on when its
    // popup returns, while a single burst would look like a second reward.
    glow.loops = true;
    UI().ShowUIForm<Upper>();
    Pass(0.6);
    UI().HideUIForm<Upper>();
    Pass(0.1);
    // Stops the test here if the popup is not back, since the state of its particles would then
    // prove nothing.
    ASSERT_TRUE(UI().IsShown<Lower>());
    EXPECT_FALSE(sparkles.IsPlaying());
    EXPECT_TRUE(glow.IsPlaying());
}

TEST_F(Popups, DestroyedPopupUncoversTheNextOne) {
    Scene::Register<Lower, Upper>();
    UI().ShowUIForm<Lower>();
    UI().ShowUIForm<Upper>();
    Pass(0.1);
    EXPECT_FALSE(UI().IsShown<Lower>());
    // Goes around the usual hiding, as when something else removes the object. The UI has a single
    // frame to notice it and uncover the lower form.
    UI().GetUIForm<Upper>()->GetObject().Destroy();
    Frame();
    EXPECT_TRUE(UI().IsShown<Lower>());
}

TEST_F(Popups, TheMaskCoversTheWholeScreen) {
    UI().ShowGlobalMaskPanel(GlobalMaskReason::Common);
    Frame();
    // One pixel inside two opposite corners of the 1080 by 1920 screen. The mask has to be the
    // first graphic there, or touches would reach what lies under it.
    for (const Vector2 corner : {Vector2(1, 1), Vector2(1079, 1919)}) {
        const auto touched = Scene::GraphicsAt(corner);
        ASSERT_FALSE(touched.empty());
        EXPECT_EQ(touched[0]->GetName(), "globalMask");
    }
}

TEST_F(Popups, ABackdropThatFadesOutComesBackAtOnce) {
    SceneObject& object = SceneObject::Create("backdrop");
    auto& backdrop = object.Add<BlackBgManager>();
    backdrop.clickButton = &object.Add<Button>();
    object.SetActive(false);
    backdrop.OnShow(0.2f, true, 0.8f);
    Pass(0.1);
    EXPECT_TRUE(backdrop.IsShowing());
    backdrop.OnHide(0.2f, Say("hides"));
    // No frame has passed since OnHide, so its callback runs at the start of the fade and not at
    // its end. The button is dead from the same moment.
    EXPECT_EQ(log, "hides");
    EXPECT_FALSE(backdrop.clickButton->interactable);
    Pass(0.1);
    // Comes in the middle of the 0.2 second fade. The full 0.8 has to be there at once, and the
    // half second that follows would reveal an old fade that still dims or switches off the
    // object.
    backdrop.OnShow(0.2f, true, 0.8f);
    EXPECT_FLOAT_EQ(object.Find<Image>()->GetAlpha(), 0.8f);
    Pass(0.5);
    EXPECT_TRUE(object.IsActive());
    EXPECT_FLOAT_EQ(object.Find<Image>()->GetAlpha(), 0.8f);
    backdrop.OnHide(0.2f);
    Pass(0.3);
    EXPECT_FALSE(object.IsActive());
}

TEST_F(Popups, MaskReasonsAreASet) {
    UI().ShowGlobalMaskPanel(GlobalMaskReason::OpenUIForm);
    UI().ShowGlobalMaskPanel(GlobalMaskReason::Guide_5_1);
    UI().ShowGlobalMaskPanel(GlobalMaskReason::OpenUIForm);
    EXPECT_EQ(UI().PrintGlobalMaskState(), "OpenUIForm Guide_5_1 ");
    // One hide undoes two shows of the same reason, since reasons are not counted. Hiding
    // PackAnim, which was not set, changes nothing, and Guide_5_1 alone keeps the mask up.
    UI().HideGlobalMaskPanel(GlobalMaskReason::OpenUIForm);
    UI().HideGlobalMaskPanel(GlobalMaskReason::PackAnim);
    EXPECT_TRUE(UI().GlobalMaskPanelIsShown());
    { const MaskToken token(GlobalMaskReason::Guide_5_1); }
    // The token takes its reason away when its scope ends, even though an earlier call had set the
    // same one.
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
}

struct TabletScreen : UITest {
    TabletScreen() : UITest({1536, 2048}) {}
};
TEST_F(TabletScreen, HasAFrameAtItsSides) {
    Frame();
    EXPECT_TRUE(UI().IsShown("FuzzyBoundary"));
    // The frame belongs to the screen's shape and not to a feature, so hiding all forms has to
    // leave it standing.
    UI().HideAllUIForm();
    EXPECT_TRUE(UI().IsShown("FuzzyBoundary"));
}
TEST_F(Popups, APhoneScreenIsNotFramed) {
    Frame();
    EXPECT_FALSE(UI().IsShown("FuzzyBoundary"));
}

// Stands in for the day's records. The test sets the fields directly, and triggering the pack is
// remembered, so the next question finds the offer used up.
struct Today : BehaviourRecords, Singleton<Today> {
    int bought = 0, endlessIndex = 0;
    bool triggered = false, endlessUsed = false;
    int GetTodayBuyEnergyTimes() const override { return bought; }
    bool GetTodayHaveTriggerMoreEnergyPack() const override { return triggered; }
    void TriggerMoreEnergyPack(std::int64_t) override { triggered = true; }
    bool GetTodayUseEndlessRewardPanel() const override { return endlessUsed; }
    int GetTodayEndlessEnergyRewardIndex() const override { return endlessIndex; }
};
struct Endless : EndlessEnergyFront, Singleton<Endless> {
    // With rewards up to 3, index 2 still has one to come, while index 3 would need a fourth.
    bool HasReward(int id) const override { return id <= 3; }
};
struct Tutorial : TutorialFront, Singleton<Tutorial> {
    int shown = 0;
    bool finished = true;
    bool GetTargetGuideIsFinished(int) const override { return finished; }
    // Counts the requests, since a tutorial opens no form here that could be looked for.
    bool CheckAndShow(MergeGuideType, const GuideTargets&) override {
        ++shown;
        return true;
    }
};

TEST_F(Popups, ALackOfEnergyIsAnsweredByTheFittingScreen) {
    BehaviourRecords::Install<Today>();
    EndlessEnergyFront::Install<Endless>();
    TutorialFront::Install<Tutorial>();
    SceneObject::Create("player").Add<PlayerDataComponent>().TakeSlot();
    // Tells which screen a lack of energy brings. It looks before the next frame, when a form may
    // still be loading, and joins the names, so two answers at once would show as one longer text.
    const auto answer = [this](bool fromBar) -> std::string {
        const int before = Tutorial::Instance().shown;
        UI().ShowNoEnergyMenu(fromBar, false);
        std::string asked = Tutorial::Instance().shown > before ? "tutorial" : "";
        for (const char* form : {"MergeNoEnergyMenu", "MoreEnergyPackPopUp", "EndlessEnergyMenu"})
            if (UI().GetManager().IsLoadingUIForm(form) || UI().IsShown(form)) asked += form;
        Frame();
        UI().HideAllUIForm();
        UI().ReleaseAllRecycledUIForm();  // so that the next one is loaded again
        return asked;
    };
    Today& today = Today::Instance();
    EXPECT_EQ(answer(false), "MergeNoEnergyMenu");
    // The tutorial stays unfinished from here to the end, so a later answer other than "tutorial"
    // shows what takes precedence over it.
    Tutorial::Instance().finished = false;
    EXPECT_EQ(answer(false), "tutorial");
    EXPECT_EQ(answer(true), "MergeNoEnergyMenu");

    today.bought = 4;
    EXPECT_EQ(answer(true), "MergeNoEnergyMenu") << "the bar's button makes no offer";
    ABTestModel::Instance().Data.lowerEnergyDiaPrice_20260409 = 2;
    EXPECT_EQ(answer(false), "tutorial") << "cheap energy asks for one purchase more";
    // Four purchases are enough at 1 but not at 2. The offer then comes before the tutorial, and
    // giving it sets triggered, which is why the same question has another answer next time.
    ABTestModel::Instance().Data.lowerEnergyDiaPrice_20260409 = 1;
    EXPECT_EQ(answer(false), "MoreEnergyPackPopUp");
    EXPECT_EQ(answer(false), "tutorial") << "one offer a day";

    today.endlessUsed = true;
    today.endlessIndex = 2;
    EXPECT_EQ(answer(false), "EndlessEnergyMenu");
    // Once the endless rewards are in use, running out of them leads to the plain menu, although
    // the tutorial is still unfinished.
    today.endlessIndex = 3;
    EXPECT_EQ(answer(false), "MergeNoEnergyMenu");
}

TEST_F(Popups, AssetsAreOfferedForDownloadOnlyWhenTheyAreMissing) {
    ExpectError("PopUpDownloadTargetAssetList GetDownloadSize failed: an");
    UI().PopUpDownloadTargetAssetList({"GeneralConfirmPopup"}, Say("ready"));
    // Nothing has to be fetched, so the action runs within the call, without a frame.
    EXPECT_EQ(log, "ready");
    UI().PopUpDownloadTargetAssetList({"AreaThatNobodyKnows"}, Say("never"));
    // An unknown name keeps the mask up until its size request has failed, one frame later. The
    // mask has to go then, or the game would take no more touches.
    EXPECT_TRUE(UI().GlobalMaskPanelIsShown());
    Frame();
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
    Device::PretendNetwork(false);
    // Without a network even an asset that was ready above is refused: the action is dropped and
    // the failure popup is loaded instead.
    UI().PopUpDownloadTargetAssetList({"GeneralConfirmPopup"}, Say("never"));
    Device::StopPretending();
    EXPECT_EQ(log, "ready");
    EXPECT_TRUE(UI().GetManager().IsLoadingUIForm("DownloadFailedPopup"));
}
}  // namespace
