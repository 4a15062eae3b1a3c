/*
 * Pins down the life of a form: the order of its hooks, what covering and hiding do to it, how its
 * group stacks it, and when it is reused or destroyed. The forms under test wrap real base classes
 * and write each hook into one shared text. A test does something, runs a frame and compares that
 * text, so a hook that comes too often, too late or in another order shows up. The other tests
 * count callbacks and frames or ask the managers directly.
 */
#include "tests/harness/ExpectedErrors.h"
#include "tests/ui/UITest.h"
#include "ui/forms/SystemScreens.h"
#include "ui/forms/UIGroup.h"

namespace {
// Shared by the talking forms, so that the hooks of two forms appear in the order in which they
// really ran.
std::string told;

// Says each hook as it runs, with the first letter of its class.
template <class Base>
struct Talking : Base {
    // typeid(*this) gives the class of the whole object, not Talking, so Window writes "W.init".
    // The forms of one test need different first letters to be told apart.
    void Say(const char* hook) {
        if (!told.empty()) told += ' ';
        told += ShortTypeName(typeid(*this))[0];
        told += hook;
    }
    // Like the other hooks, this speaks before it calls Base, so a hook that Base sets off is
    // written after its cause.
    void OnInit(UIGroup* group, const Action<>& ready, const Value& data) override {
        Say(".init");
        Base::OnInit(group, ready, data);
    }
    void OnReset() override { Say(".reset"), Base::OnReset(); }
    void OnShowInit() override { Say(".showInit"), Base::OnShowInit(); }
    void OnShow(const ShowAction& shown, const Value& data) override {
        // OnShow can run while the object is still inactive, and such a call is marked as unseen.
        Say(this->GetObject().IsActive() ? ".show" : ".show(unseen)");
        Base::OnShow(shown, data);
    }
    void OnHide(const Action<>& hidden, const Value& data) override {
        Say(".hide");
        Base::OnHide(hidden, data);
    }
    void OnPause() override { Say(".pause"), Base::OnPause(); }
    void OnResume() override { Say(".resume"), Base::OnResume(); }
    void OnCover() override { Say(".cover"), Base::OnCover(); }
    void OnReveal() override { Say(".reveal"), Base::OnReveal(); }
    void OnRelease() override { Say(".release"), Base::OnRelease(); }
};
struct Plain : Talking<UIForm> {};
struct AScreen : Talking<CenterForm> {};
struct BScreen : Talking<CenterForm> {};
struct Window : Talking<PopupMenuForm> {};
struct Dialog : Talking<PopupMenuForm> {};

struct FormLife : UITest {
    FormLife() {
        Scene::Register<Plain, AScreen, BScreen, Window, Dialog>();
        told.clear();
    }
    // Returns what was told during work and the one frame after it. Earlier hooks are wiped first,
    // and what takes more than a frame is missing.
    std::string After(auto work) {
        told.clear();
        work();
        Frame();
        return told;
    }
};

TEST_F(FormLife, HooksRunInTheirOrderThroughShowHideAndReuse) {
    const auto show = [&] { UI().ShowUIForm<Plain>(); };
    const auto hide = [&] { UI().HideUIForm<Plain>(); };
    EXPECT_EQ(After(show), "P.init P.showInit P.reveal P.show");
    EXPECT_EQ(After(hide), "P.release P.hide P.cover P.pause");
    // The hidden form was kept and is used again: reset and resume come before the hooks of a
    // first show.
    EXPECT_EQ(After(show), "P.reset P.resume P.init P.showInit P.reveal P.show");
    // No hide comes between the two shows. The form is reset in place and gets one more resume.
    EXPECT_EQ(After(show), "P.reset P.resume P.resume P.init P.showInit P.reveal P.show")
        << "shown while it is shown";
}

TEST_F(FormLife, AScreenThatIsCoveredIsHiddenAndComesBack) {
    After([&] { UI().ShowUIForm<AScreen>(); });
    int hidden = 0;
    UI().GetUIForm<AScreen>()->onHideCompleteAction.Append(Always([&hidden] { ++hidden; }));
    // The new screen is shown before the old one is covered and hidden, and gets a second show
    // afterwards.
    EXPECT_EQ(After([&] { UI().ShowUIForm<BScreen>(); }),
              "B.init B.showInit B.reveal B.show A.cover A.hide A.reset B.show");
    EXPECT_EQ(hidden, 1);
    EXPECT_FALSE(UI().IsShown<AScreen>());
    // The screen beneath comes back with reveal and show but without init, as it was not set up
    // anew.
    EXPECT_EQ(After([&] { UI().HideUIForm<BScreen>(); }),
              "B.release B.hide B.reset B.cover B.hide B.reset B.pause A.reveal A.show");
    EXPECT_TRUE(UI().IsShown<AScreen>());
    // The hide action ran once, when the screen was covered. Coming back does not run it again.
    EXPECT_EQ(hidden, 1);
}

TEST_F(FormLife, APopupEntersFromOutOfSightAndIsShownOnce) {
    int shown = 0;
    // OnShow runs twice, first unseen and then active, yet the callback of the caller is counted
    // once.
    EXPECT_EQ(After([&] { UI().ShowUIForm<Window>(Always([&shown](Window&) { ++shown; })); }),
              "W.init W.showInit W.reveal W.show(unseen) W.show");
    EXPECT_EQ(shown, 1);
    Window& window = *UI().GetUIForm<Window>();
    // One frame in, the popup is still near the small size from which it grows to exactly 1.
    EXPECT_NEAR(window.cachedTransform->GetScale().x, 0.7f, 0.05f);
    Pass(0.5);
    EXPECT_EQ(window.cachedTransform->GetScale().x, 1);
}

TEST_F(FormLife, APopupBeneathAnotherIsCoveredAndEntersAgain) {
    After([&] { UI().ShowUIForm<Window>(); });
    EXPECT_EQ(After([&] { UI().ShowUIForm<Dialog>(); }),
              "D.init D.showInit D.reveal D.show(unseen) W.cover D.show");
    // The popup beneath enters from out of sight again; its second, visible show falls outside
    // this frame.
    EXPECT_EQ(After([&] { UI().HideUIForm<Dialog>(); }),
              "D.release D.hide D.reset D.cover D.pause W.reveal W.show(unseen)");
}

TEST_F(FormLife, TheMasksOfACoveredPopupLeaveTheTouchesToTheOneAbove) {
    After([] { UI().ShowUIForm<Window>(); });
    FormShowing& showing = UI().GetUIForm<Window>()->Showing();
    // The mask is still held when the dialog opens above, but as long as the window is covered it
    // does not count.
    showing.Mask(GlobalMaskReason::PackAnim);
    After([] { UI().ShowUIForm<Dialog>(); });
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
    // A mask set while the form is covered waits as well.
    showing.Mask(GlobalMaskReason::BlackFridayAnim);
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());

    showing.Unmask(GlobalMaskReason::PackAnim);
    UI().HideUIForm<Dialog>();
    // The reason lifted under cover is gone, and the one set under cover takes effect as the
    // window returns.
    EXPECT_EQ(UI().PrintGlobalMaskState(), "BlackFridayAnim ");
    showing.Unmask(GlobalMaskReason::BlackFridayAnim);
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
}

struct Slow : UIForm {
    // Static, as the test sets it without holding the form.
    static inline bool ready = false;
    bool CheckInitComplete() override { return ready; }
};

TEST_F(FormLife, AFormIsShownOnceItIsReady) {
    Scene::Register<Slow>();
    int shown = 0;
    UI().ShowUIForm<Slow>(Always([&shown](Slow&) { ++shown; }));
    Pass(0.1);
    EXPECT_FALSE(UI().IsShown<Slow>());
    Slow::ready = true;
    // One frame after it is ready the form is shown; no new call is needed.
    Frame();
    EXPECT_TRUE(UI().IsShown<Slow>());
    Pass(0.1);
    EXPECT_EQ(shown, 1);
}

TEST_F(FormLife, WhatBelongsToAShowingEndsWithIt) {
    UI().ShowUIForm<Plain>();
    Frame();
    Plain& form = *UI().GetUIForm<Plain>();
    std::string log;
    // Due in the next frame, but the showing ends before one runs, so "late " never gets into the
    // log.
    GameManager::Task->AddDelayTriggerTask(0, On(form.Showing(), [&log] { log += "late "; }));
    form.Showing().Mask(GlobalMaskReason::PackAnim);
    // The tween would run for 5 s. Owned by the showing, it is stopped by the hide.
    const Tween tween = form.Showing().Own(Motion::Scale(form, 2, 5));
    form.Showing().AtEnd(Always([&log] { log += "end "; }));
    form.SetHideAction(Always([&log] { log += "release "; }));
    form.onHideCompleteAction.Append(Always([&log] { log += "hidden "; }));
    EXPECT_TRUE(UI().GlobalMaskPanelIsShown());

    UI().HideUIForm<Plain>(Always([&log] { log += "last "; }));
    // No frame has run since the hide: tween and mask end within the call itself.
    EXPECT_FALSE(tween.IsRunning());
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
    Pass(0.1);
    // A second showing must not set off what was tied to the first, so the log stays as it was.
    UI().ShowUIForm<Plain>();
    UI().HideUIForm<Plain>();
    EXPECT_EQ(log, "release end hidden last ");
}

TEST_F(FormLife, HiddenFormsAreDestroyedOneByOneTheOldestFirst) {
    UI().GetManager().SetAutoReleaseInterval(1);
    UI().ShowUIForm<AScreen>();
    UI().ShowUIForm<Plain>();
    UI().OnInit();  // the mask form waits too, and stays
    Frame();
    // A Ref turns false once its form is destroyed, which ends the loops below; 200 frames is the
    // limit if that does not happen.
    const Ref<UIForm> first = UI().GetUIForm<Plain>(), second = UI().GetUIForm<AScreen>();
    // Plain is hidden first and so is the oldest, although it was shown last.
    UI().HideUIForm<Plain>();
    UI().HideUIForm<AScreen>();
    int frames = 0;
    while (first && frames < 200) Frame(), ++frames;
    EXPECT_NEAR(frames, 52, 1);
    // The second form goes a whole interval after the first, 52 frames again, and not in the same
    // sweep.
    for (frames = 0; second && frames < 200; ++frames) Frame();
    EXPECT_EQ(frames, 52);
    Pass(3);
    UI().ReleaseAllRecycledUIForm();
    told.clear();
    // No frame runs before the check, so a form that had to be loaded anew could not be shown yet.
    UI().ShowUIForm<GlobalMaskPanel>();
    EXPECT_TRUE(UI().IsShown<GlobalMaskPanel>()) << "at once: it was never destroyed";
}

TEST_F(FormLife, ASkinChangesTheAssetOfAForm) {
    UI().ShowUIForm<Plain>();
    Frame();
    UI().HideUIForm<Plain>();
    GameUtility::SetTypeNameSuffix("Plain", "_Winter");
    // The suffix makes this Plain_Winter, so the waiting form named Plain does not fit and another
    // is loaded.
    UI().ShowUIForm<Plain>();
    Frame();
    EXPECT_EQ(UI().GetUIForm<Plain>()->UIFormName, "Plain_Winter") << "not the one that waits";
    UI().RefreshUIByFirebaseLogin();
    EXPECT_TRUE(UI().IsShown<Plain>());
    GameUtility::SetTypeNameSuffix("Plain", "");
    EXPECT_FALSE(UI().HasUIForm<Plain>());
}

TEST_F(FormLife, GroupsStackTheirForms) {
    for (const char* name : {"AScreen", "BScreen", "Plain"}) {
        UI().ShowUIForm(name);
        Frame();
    }
    // All three forms share this group. The first one opened lies at depth 0, the last one at
    // depth 2 is current.
    UIGroup& group = *UI().GetUIGroup(UIFormType::CenterUI);
    EXPECT_EQ(group.CurrentUIForm(), UI().GetUIForm<Plain>());
    EXPECT_EQ(UI().GetUIForm<Plain>()->DepthInUIGroup(), 2);
    EXPECT_EQ(UI().GetUIForm<AScreen>()->DepthInUIGroup(), 0);
    EXPECT_GT(UI().GetUIForm<BScreen>()->GetObject().SiblingIndex(),
              UI().GetUIForm<AScreen>()->GetObject().SiblingIndex());
    // Goes from the top down. Only the top form is covered now, since the two beneath it already
    // were.
    EXPECT_EQ(After([&] { group.SetPause(true); }), "P.cover P.pause B.pause A.pause");
    // Also from the top down, and only the top form is revealed.
    EXPECT_EQ(After([&] { group.SetPause(false); }), "P.resume P.reveal B.resume A.resume");
}

struct Frieze : Talking<UIForm> {
    // Puts the form into the group whose forms do not cover each other; Hint inherits this.
    Frieze() { UIType = UIFormType::GeneralUI; }
};
struct Hint : Frieze {};

TEST_F(FormLife, AStaticGroupShowsAllItsFormsUntilItIsCovered) {
    Scene::Register<Frieze, Hint>();
    After([] { UI().ShowUIForm<Frieze>(); });
    // Opening Hint tells Frieze nothing, whereas a screen in the center group would be covered.
    EXPECT_EQ(After([] { UI().ShowUIForm<Hint>(); }), "H.init H.showInit H.reveal H.show");
    UIGroup& group = *UI().GetUIGroup(UIFormType::GeneralUI);
    EXPECT_EQ(After([&] { group.SetCover(true); }), "H.cover F.cover");
    EXPECT_EQ(After([&] { group.SetCover(false); }), "H.reveal F.reveal");
}

TEST_F(FormLife, AFormThatOughtToBeThereIsMissedInTheLog) {
    UIManager& manager = UI().GetManager();
    const auto isInGroup = [&](UIFormType type) {
        return manager.HasUIForm<Window>(manager.GetUIGroup(type)->GroupName());
    };
    UI().ShowUIForm<Window>();
    Frame();
    // Read while the window is shown, to have the group at hand after it has left it.
    const UIFormType type = UI().GetUIForm<Window>()->GetUIGroup()->Layer();
    EXPECT_TRUE(isInGroup(type));
    bool isHidden = false;
    manager.HideUIForm<Window>("Window", Always([&] { isHidden = true; }));
    // The callback has run within the call. The flag is put back for the second try.
    EXPECT_TRUE(std::exchange(isHidden, false));
    EXPECT_FALSE(isInGroup(type));
    // Hiding what is already hidden logs this error and does not call back, so the error has to be
    // announced beforehand.
    ExpectError("UI Form Window is null.");
    manager.HideUIForm<Window>("Window", Always([&] { isHidden = true; }));
    EXPECT_FALSE(isHidden);
    EXPECT_FALSE(manager.HasUIForm<Window>("NoSuchGroup"));
    EXPECT_THROW(manager.HasUIForm<Window>(""), std::runtime_error);
}
}  // namespace
