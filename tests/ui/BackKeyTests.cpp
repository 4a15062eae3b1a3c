/*
 * Presses the back key over different stacks of forms and compares which are still shown. Each
 * case is a line of words: Prepare turns them one by one into open forms or circumstances such as
 * a running tutorial, the test feeds the key, and Shown lists what is left. The small forms below
 * each stand for one way of reacting: closing, staying as a guide, acting on their own, being
 * passed over or throwing.
 */
#include "tests/ui/UITest.h"

#include "engine/frame/Input.h"
#include "engine/ui/TextField.h"
#include "framework/core/Singleton.h"
#include "player/fronts/TutorialFront.h"
#include "tests/harness/ExpectedErrors.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/UIGroup.h"
#include "ui/fronts/RewardFront.h"
#include "ui/popups/QuitScreens.h"

namespace {
struct HouseScreen : CenterForm {};
struct GuideScreen : CenterForm {
    // Guide forms are not closed by the key. A guide screen brings up the quit panel instead,
    // while over a guide popup nothing happens.
    GuideScreen() { IsGuide = true; }
};
struct OwnWayScreen : CenterForm, ICustomOnEscapeBtnClicked {
    // The form handles the key itself and is not closed by it, so both it and the shop are shown
    // afterwards.
    void OnEscapeBtnClicked() override { GameManager::UI->ShowUIForm("ShopPopup"); }
};
struct UpperScreen : CenterAboveForm {};
struct ShopPopup : PopupMenuForm {};
struct GuidePopup : PopupMenuForm {
    GuidePopup() { IsGuide = true; }
};
struct OwnWayPopup : PopupMenuForm, ICustomOnEscapeBtnClicked {
    void OnEscapeBtnClicked() override { GameManager::UI->ShowUIForm<ShopPopup>(); }
};
struct SeenPopup : PopupMenuForm {
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override {
        PopupMenuForm::OnUpdate(elapseSeconds, realElapseSeconds);
        // Set again in each update, after the base class has done its work. The key passes over
        // such a popup and closes the screen beneath it.
        isAvailable = false;
    }
};
struct LoadingPopup : PopupMenuForm {
    // Never finishes loading, so the form would stay in its waiting state for the whole test.
    bool CheckInitComplete() override { return false; }
};
struct BrokenPopup : PopupMenuForm, ICustomOnEscapeBtnClicked {
    // The exception must not escape from the key handling: the popup is gone afterwards and the
    // quit panel is shown.
    void OnEscapeBtnClicked() override { throw std::runtime_error("broken"); }
};

struct Tutorial : TutorialFront, Singleton<Tutorial> {
    bool runs = false;
    MergeGuideType CurrentStep() const override {
        return runs ? MergeGuideType::MergeGuide_2_1 : MergeGuideType::None;
    }
};
struct Rewards : RewardFront, Singleton<Rewards> {
    bool busy = false;
    bool IsBusy() const override { return busy; }
};

// Words: forms that are shown before and after the key, and what else is the case.
struct Case {
    // The order counts, as the last form named is opened last.
    const char* before;
    // Names stand in the fixed order of Shown, not in the order of opening; written otherwise, a
    // case would fail.
    const char* after;
};
// An empty screen asks whether to quit, and the key closes that question again. Otherwise a single
// form goes: a popup before the upper screen, that before the screen below. Mask, waiting button,
// typing, tutorial and reward each hold the key back. The quit panel still closes during a reward,
// but not during a tutorial.
const Case cases[] = {
    {"", "TopSureQuitPanel"},
    {"TopSureQuitPanel", ""},
    {"HouseScreen", ""},
    {"GuideScreen", "GuideScreen TopSureQuitPanel"},
    {"HouseScreen ShopPopup", "HouseScreen"},
    {"HouseScreen UpperScreen", "HouseScreen"},
    {"HouseScreen UpperScreen ShopPopup", "HouseScreen UpperScreen"},
    {"HouseScreen GuidePopup", "HouseScreen GuidePopup"},
    {"HouseScreen ShopPopup TopSureQuitPanel", "HouseScreen ShopPopup"},
    {"HouseScreen OwnWayPopup", "HouseScreen ShopPopup"},
    {"HouseScreen SeenPopup", "SeenPopup"},
    {"HouseScreen LoadingPopup uncovered", "HouseScreen"},
    {"HouseScreen BrokenPopup", "HouseScreen TopSureQuitPanel"},
    {"HouseScreen LoadingMenu", "HouseScreen LoadingMenu"},
    {"HouseScreen MergeLoadingPanel", "HouseScreen MergeLoadingPanel"},
    {"GuideScreen ShopPopup", "GuideScreen"},
    {"OwnWayScreen", "OwnWayScreen ShopPopup"},
    {"HouseScreen OwnWayPopup ShopPopup", "HouseScreen OwnWayPopup"},
    {"HouseScreen ShopPopup mask", "HouseScreen ShopPopup"},
    {"HouseScreen ShopPopup button", "HouseScreen ShopPopup"},
    {"HouseScreen ShopPopup typing", "HouseScreen ShopPopup"},
    {"HouseScreen ShopPopup tutorial", "HouseScreen ShopPopup"},
    {"HouseScreen ShopPopup reward", "HouseScreen ShopPopup"},
    {"TopSureQuitPanel reward", ""},
    {"TopSureQuitPanel tutorial", "TopSureQuitPanel"},
};

struct BackKey : UITest, testing::WithParamInterface<Case> {
    BackKey() {
        // Forms are opened by their names, so each class has to be registered before Prepare runs.
        Scene::Register<HouseScreen, GuideScreen, OwnWayScreen, UpperScreen, ShopPopup, GuidePopup,
                        OwnWayPopup, SeenPopup, LoadingPopup, BrokenPopup>();
        TutorialFront::Install<Tutorial>();
        RewardFront::Install<Rewards>();
    }
    void Prepare(const std::string& word) {
        if (word == "mask") return UI().ShowGlobalMaskPanel(GlobalMaskReason::Common);
        if (word == "tutorial") return void(Tutorial::Instance().runs = true);
        if (word == "reward") return void(Rewards::Instance().busy = true);
        // Refreshes the popup group once more after the forms are open; the loading popup is then
        // closed by the key.
        if (word == "uncovered") return UI().GetUIGroup(UIFormType::PopupUI)->Refresh();
        if (word == "typing") return SceneObject::Create("name").Add<TextField>().Focus();
        if (word == "button") {
            auto& button = SceneObject::Create("button").Add<DelayButton>();
            // Set before the click, so that the button is still waiting when the key arrives.
            button.delayTime = 5;
            PointerEvent event;
            return button.PointerClick(event);
        }
        // Any other word is taken as the name of a form. A frame follows so that it is open before
        // the next word is handled.
        UI().ShowUIForm(word);
        Frame();
    }
    static std::string Shown() {
        // Only the names in this list are seen. A new form has to be added here, or it could stay
        // open unnoticed.
        std::string names;
        for (const char* name :
             {"HouseScreen", "GuideScreen", "OwnWayScreen", "UpperScreen", "ShopPopup",
              "GuidePopup", "OwnWayPopup", "SeenPopup", "LoadingPopup", "BrokenPopup",
              "LoadingMenu", "MergeLoadingPanel", "TopSureQuitPanel"})
            if (UI().IsShown(name)) names += (names.empty() ? "" : " ") + std::string(name);
        return names;
    }
};

TEST_P(BackKey, ClosesWhatLiesOnTop) {
    // Only the popup that throws causes this error, so it is allowed for all cases and not
    // demanded.
    AllowErrors("back key: broken");
    std::istringstream words(GetParam().before);
    for (std::string word; words >> word;) Prepare(word);
    Input::FeedBackKey();
    // Both signals arrive in the same frame and must count as one press: with a shop over the
    // house only the shop may close. The second frame would reveal a press that is handled twice.
    Input::FeedKey(27);
    Frame();
    Frame();
    EXPECT_EQ(Shown(), GetParam().after);
}
INSTANTIATE_TEST_SUITE_P(Cases, BackKey, testing::ValuesIn(cases));
}  // namespace
