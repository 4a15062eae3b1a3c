// Whatever goes wrong with a screen, the player can go on: no mask stays up and no step of the
// popup queue stays open, unless a screen is there that can be closed.
#include "tests/ui/UITest.h"

#include "engine/motion/Tween.h"
#include "tests/harness/ExpectedErrors.h"
#include "ui/buttons/DelayButton.h"

namespace {
// A popup whose hooks can be told to fail or to interfere.
struct TroublePopup : PopupMenuForm {
    // Static, because the manager makes the popup: a test has to choose the trouble before there
    // is an instance to tell.
    static inline std::string trouble;
    // Compares the whole text, so "fails in OnShow" leaves OnShowInit alone. The hooks call this
    // before their base version: a failure skips the base, while after a hide the base still runs,
    // on a form that is already being hidden.
    void Meet(const char* hook) {
        if (trouble == std::string("fails in ") + hook) throw std::runtime_error(trouble);
        if (trouble == std::string("hides in ") + hook) GameManager::UI->HideUIForm(this);
    }
    // Asked anew while the form waits, so a test can end the wait by changing trouble.
    bool CheckInitComplete() override { return trouble != "never ready"; }
    void OnInit(UIGroup* group, const Action<>& ready, const Value& data) override {
        Meet("OnInit");
        PopupMenuForm::OnInit(group, ready, data);
    }
    void OnShowInit() override { Meet("OnShowInit"), PopupMenuForm::OnShowInit(); }
    void OnReveal() override { Meet("OnReveal"), PopupMenuForm::OnReveal(); }
    void OnShow(const ShowAction& shown, const Value& data) override {
        Meet("OnShow");
        PopupMenuForm::OnShow(shown, data);
    }
    void OnRelease() override { Meet("OnRelease"), PopupMenuForm::OnRelease(); }
    void OnHide(const Action<>& hidden, const Value& data) override {
        Meet("OnHide");
        PopupMenuForm::OnHide(hidden, data);
    }
};
// A form whose type has no group to go into, for the row "no such group".
struct LostForm : UIForm {
    LostForm() { UIType = UIFormType::None; }
};
// Can be created by name like a form but is no UIForm, for the row "not a form".
struct NoForm : Component {};

// The popup has to exist: the result of GetUIForm is dereferenced unchecked.
TroublePopup& Popup() {
    return *GameManager::UI->GetUIForm<TroublePopup>();
}

struct BelowPopup : PopupMenuForm {};

std::string outcome;  // which action ran at each show

// As features open a popup for a step: masked, and the step ends when the popup is hidden.
void OpenForStep(const std::string& step, const std::string& form) {
    GameManager::Process->Register(
        step, 1, Always([=] {
            // Copies of the callback share this one lease, and the shown form takes it over. If
            // the show comes to nothing, the lease goes with the last copy of the callback, and
            // the queue is expected to end up empty then too.
            const auto lease = std::make_shared<StepLease>(GameManager::Process->Lease(step));
            GameManager::UI->ShowUIFormWithGlobalMask(
                form, Always([lease](UIForm& shown) {
                    outcome += "shown ";
                    // Ties the end of the step to the end of the hide, so the next step does not
                    // start while the popup is still closing.
                    shown.onHideCompleteAction.Append(std::move(*lease).WhenHidden());
                }),
                Always([] { outcome += "failed "; }));
        }));
    GameManager::Process->ExecuteProcess();
}

// One row of the table: go brings the trouble about, and outcome is the exact text the callbacks
// of OpenForStep have to leave. An empty outcome means that neither callback ran. As go is a plain
// function pointer, its lambdas cannot capture.
struct Way {
    const char* name;
    const char* outcome;
    void (*go)(UITest& test);
};

void Trouble(UITest& test, const char* trouble) {
    TroublePopup::trouble = trouble;
    OpenForStep("step", "TroublePopup");
    // A popup that is never ready is given up at some point, and 11 s is long enough to see
    // "failed ". The rows that use Shown instead wait 1 s and meet the popup still getting ready.
    test.Pass(TroublePopup::trouble == "never ready" ? 11 : 1);
}
// Leaves trouble as it is, so a row can set it first. With "never ready" the popup is then loaded
// but not shown.
void Shown(UITest& test) {
    OpenForStep("step", "TroublePopup");
    test.Pass(1);
}
// Returns 0.1 s into the hide, with the popup still on its way out, so that the rows can disturb
// it there.
void Closing(UITest& test) {
    Shown(test);
    Popup().HideThisForm();
    test.Pass(0.1);
}

// The rows only cause the trouble. The test body lets another second pass and does the common
// checks, so a row may stop in the middle of a load or a hide.
const Way ways[] = {
    {"unknown asset", "failed ", [](UITest&) { OpenForStep("step", "Nobody"); }},
    {"no name", "", [](UITest&) { OpenForStep("step", ""); }},
    {"not a form", "failed ", [](UITest&) { OpenForStep("step", "NoForm"); }},
    {"no such group", "failed ", [](UITest&) { OpenForStep("step", "LostForm"); }},
    {"fails in OnInit", "failed ", [](UITest& test) { Trouble(test, "fails in OnInit"); }},
    {"fails in OnShowInit", "failed ", [](UITest& test) { Trouble(test, "fails in OnShowInit"); }},
    {"fails in OnReveal", "shown ", [](UITest& test) { Trouble(test, "fails in OnReveal"); }},
    {"fails in OnShow", "failed ", [](UITest& test) { Trouble(test, "fails in OnShow"); }},
    {"never ready", "failed ", [](UITest& test) { Trouble(test, "never ready"); }},
    {"hides in OnInit", "", [](UITest& test) { Trouble(test, "hides in OnInit"); }},
    {"hides in OnShowInit", "", [](UITest& test) { Trouble(test, "hides in OnShowInit"); }},
    {"hides in OnShow", "", [](UITest& test) { Trouble(test, "hides in OnShow"); }},
    {"hiding fails in OnRelease", "shown released ",
     [](UITest& test) {
         // The hook fails later, in the hide below, and the action set next has to run all the
         // same.
         Trouble(test, "fails in OnRelease");
         Popup().SetHideAction(Always([] { outcome += "released "; }));
         GameManager::UI->HideUIForm(&Popup());
     }},
    {"hiding fails in OnHide", "shown ",
     [](UITest& test) {
         Trouble(test, "fails in OnHide");
         Popup().HideThisForm();
     }},
    {"shown twice at once", "shown ",
     [](UITest&) {
         // No frame runs between the two calls, so the second request meets the first one still
         // loading.
         OpenForStep("step", "TroublePopup");
         GameManager::UI->ShowUIFormWithGlobalMask("TroublePopup");
     }},
    {"hidden while loading", "",
     [](UITest&) {
         OpenForStep("step", "TroublePopup");
         GameManager::UI->HideUIForm("TroublePopup");
     }},
    {"hidden and shown while loading", "shown ",
     [](UITest&) {
         // The hide cancels the first request without a callback, so the single "shown " belongs
         // to the second step.
         OpenForStep("step", "TroublePopup");
         GameManager::UI->HideUIForm("TroublePopup");
         OpenForStep("second", "TroublePopup");
     }},
    {"hidden while it gets ready", "",
     [](UITest& test) {
         TroublePopup::trouble = "never ready";
         Shown(test);
         GameManager::UI->HideUIForm("TroublePopup");
     }},
    {"shown again while it gets ready", "",
     [](UITest& test) {
         TroublePopup::trouble = "never ready";
         Shown(test);
         // Lets the popup get ready for the second request, which has no callbacks. The outcome
         // stays empty, so those of the first request are gone.
         TroublePopup::trouble.clear();
         GameManager::UI->ShowUIFormWithGlobalMask("TroublePopup");
     }},
    {"another language while it gets ready", "",
     [](UITest& test) {
         TroublePopup::trouble = "never ready";
         Shown(test);
         GameManager::UI->OnReset();
         GameManager::UI->OnInit();
     }},
    {"its caller is gone", "",
     [](UITest&) {
         // The caller dies when this function returns, before a frame has run, so the callback
         // bound to it must not be called.
         const auto caller = std::make_unique<Living>();
         GameManager::UI->ShowUIFormWithGlobalMask("TroublePopup",
                                                   On(caller.get(), [](UIForm&) { FAIL(); }));
     }},
    {"its caller fails when it is shown", "",
     [](UITest&) {
         GameManager::UI->ShowUIFormWithGlobalMask(
             "TroublePopup", Always([](UIForm&) { throw std::runtime_error("a bad caller"); }));
     }},
    {"its caller fails when it failed", "",
     [](UITest&) {
         GameManager::UI->ShowUIFormWithGlobalMask(
             "Nobody", {}, Always([] { throw std::runtime_error("a bad caller"); }));
     }},
    {"the queue is cleared while it loads", "shown ",
     [](UITest&) {
         // The popup still appears, and hiding it later ends a step that the queue no longer
         // knows.
         OpenForStep("step", "TroublePopup");
         GameManager::Process->Clear();
     }},
    {"waiting forms are destroyed before a short step", "",
     [](UITest&) {
         GameManager::UI->ReleaseAllRecycledUIForm();
         GameManager::Process->Register("step", 1,
                                        Always([] { GameManager::Process->EndProcess("step"); }));
         // The step ends itself inside its own action, before ExecuteProcess has returned.
         GameManager::Process->ExecuteProcess();
     }},
    {"destroyed while it gets ready", "",
     [](UITest& test) {
         TroublePopup::trouble = "never ready";
         Shown(test);
         Popup().GetObject().Destroy();
     }},
    {"covered while it gets ready", "shown ",
     [](UITest& test) {
         TroublePopup::trouble = "never ready";
         Shown(test);
         GameManager::UI->ShowUIFormWithGlobalMask("GeneralConfirmPopup");
         test.Pass(1);
         // The popup becomes ready while the other one covers it, and its caller still has to hear
         // of it once.
         TroublePopup::trouble.clear();
         test.Pass(1);
         GameManager::UI->HideUIForm("GeneralConfirmPopup");
     }},
    {"destroyed while it is shown", "shown ",
     [](UITest& test) {
         Shown(test);
         Popup().GetObject().Destroy();
     }},
    {"another player signs in while it is shown", "shown ",
     [](UITest& test) {
         Shown(test);
         GameManager::UI->RefreshUIByFirebaseLogin();
     }},
    {"closed twice", "shown ",
     [](UITest& test) {
         Closing(test);
         Popup().HideThisForm();
     }},
    {"hidden by others while it closes", "shown ",
     [](UITest& test) {
         Closing(test);
         GameManager::UI->HideAllUIForm();
     }},
    {"destroyed while it closes", "shown ",
     [](UITest& test) {
         Closing(test);
         Popup().GetObject().Destroy();
     }},
    {"its fade is stopped", "shown ",
     [](UITest& test) {
         Closing(test);
         // The hide has to finish without its fade, or the step would stay open.
         Motion::Kill(Popup().GetObject());
     }},
    {"tasks are cleared while it closes", "shown ",
     [](UITest& test) {
         Closing(test);
         // With the 0.1 s from Closing this is 0.32 s after the hide began.
         test.Pass(0.22);
         GameManager::Task->ClearAllDelayTriggerTasks();
     }},
    {"shown again while it closes", "shown ",
     [](UITest& test) {
         Closing(test);
         GameManager::UI->ShowUIFormWithGlobalMask("TroublePopup");
         test.Pass(1);
         EXPECT_TRUE(GameManager::UI->IsShown("TroublePopup"));
     }},
    {"the next step shows the same popup", "shown shown ",
     [](UITest& test) {
         Shown(test);
         OpenForStep("second", "TroublePopup");
         // Hiding the popup ends the first step, and a second later the same popup is up again for
         // the second one, hence "shown " twice.
         GameManager::UI->HideUIForm(&Popup());
         test.Pass(1);
         EXPECT_TRUE(GameManager::UI->IsShown("TroublePopup"));
         EXPECT_EQ(GameManager::Process->CurrentProcessName(), "second");
     }},
    {"tasks are cleared while a button waits", "",
     [](UITest&) {
         auto& button = SceneObject::Create("button").Add<DelayButton>();
         PointerEvent event;
         // The click is handed over directly, without a touch, and the lock it takes has to come
         // free although the waiting task is cleared.
         button.PointerClick(event);
         EXPECT_TRUE(DelayButton::GetAnyDelayButtonIsPressed());
         GameManager::Task->ClearAllDelayTriggerTasks();
     }},
};

// Puts BelowPopup up before each row, so the trouble happens above another popup. trouble and
// outcome outlive a test, so both are cleared before the first form is made.
struct NoDeadScreen : UITest, testing::WithParamInterface<Way> {
    NoDeadScreen() {
        Scene::Register<TroublePopup, BelowPopup, LostForm, NoForm>();
        TroublePopup::trouble.clear();
        outcome.clear();
        // Forms that are destroyed let go of all they hold, which would hide a fault.
        UI().GetManager().SetAutoReleaseInterval(1000);
        UI().OnInit();
        UI().ShowUIForm<BelowPopup>();
        Frame();
    }
    // Asks for the mask in three ways, by its reasons, its panel and its form, since one could be
    // left behind without the others, and then for the lock of the buttons.
    static void ExpectFree(const char* when) {
        EXPECT_EQ(UI().PrintGlobalMaskState(), "") << when;
        EXPECT_FALSE(UI().GlobalMaskPanelIsShown()) << when;
        EXPECT_FALSE(UI().IsShown("GlobalMaskPanel")) << when;
        EXPECT_FALSE(DelayButton::GetAnyDelayButtonIsPressed()) << when;
    }
};

TEST_P(NoDeadScreen, TouchesAndQueueAreFreeAfterTheTrouble) {
    AllowErrors("");  // each trouble has its own
    GetParam().go(*this);
    Pass(1);
    ExpectFree("after the trouble");
    // Compared before the popup is closed and shown again below, as the later show adds to
    // outcome.
    EXPECT_EQ(outcome, GetParam().outcome);
    // A popup may be left open as long as it can be closed. The trouble is cleared first, so that
    // its hooks do not fail again in this hide.
    if (UI().IsShown("TroublePopup")) {
        TroublePopup::trouble.clear();
        Popup().HideThisForm();
        Pass(1);
        ExpectFree("after closing what was left");
    }
    // HideAllUIForm takes the popup beneath along.
    EXPECT_TRUE(UI().IsShown<BelowPopup>() || !UI().GetUIForm<BelowPopup>());
    // A step that was not ended would still be counted here, and the message names it.
    EXPECT_EQ(GameManager::Process->Count(), 0) << GameManager::Process->CurrentProcessName();

    // And the popup can be shown as ever.
    TroublePopup::trouble.clear();
    Shown(*this);
    ASSERT_TRUE(UI().IsShown("TroublePopup"));
    EXPECT_TRUE(Popup().IsAvailable());
    ExpectFree("with the popup shown");
}
INSTANTIATE_TEST_SUITE_P(Ways, NoDeadScreen, testing::ValuesIn(ways),
                         [](const testing::TestParamInfo<Way>& info) {
                             // Test names may hold only letters, digits and underscores and have
                             // to be unique, so a new row needs a name of its own without other
                             // signs.
                             std::string name = info.param.name;
                             std::replace(name.begin(), name.end(), ' ', '_');
                             return name;
                         });
}  // namespace
