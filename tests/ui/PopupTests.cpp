#include "tests/ui/UITest.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Text.h"
#include "engine/frame/Device.h"
#include "engine/services/Analytics.h"
#include "engine/services/CrashReports.h"
#include "engine/services/Services.h"
#include "player/PlayerDataComponent.h"
#include "services/experiments/ABTestModel.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/PopupFlows.h"
#include "ui/UIExtension.h"
#include "ui/UIFront.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/GeneralConfirmPopup.h"

namespace {
struct Popups : UITest {
    std::string log;
    Action<> Say(const char* word) {
        return Always([this, word] { log += word; });
    }
    void Press(const Ref<DelayButton>& button) {
        button->Press();
        Pass(0.5);
    }
};

TEST_F(Popups, TheChosenActionRunsOnceWhenThePopupIsGone) {
    UI().ShowUIFormWithGlobalMask<GeneralConfirmCancelPopup>(
        Always([this](GeneralConfirmCancelPopup& popup) {
            popup.SetInfo("Title", "Content", Always([this] {
                              log += UI().IsShown<GeneralConfirmCancelPopup>() ? "early" : "confirm";
                              throw std::runtime_error("a bad action");
                          }),
                          Say("cancel"), Say("close"));
        }));
    Pass(0.6);
    auto& popup = *UI().GetUIForm<GeneralConfirmCancelPopup>();
    EXPECT_EQ(popup.titleLocalize->GetText(), "Title");
    Press(popup.confirmButton);
    EXPECT_EQ(log, "confirm");

    // The same popup, used again without actions, runs none of an earlier use.
    UI().ShowUIForm<GeneralConfirmCancelPopup>(
        Always([](GeneralConfirmCancelPopup& shown) { shown.SetInfo("", "", {}); }));
    Pass(0.6);
    EXPECT_EQ(popup.titleLocalize->GetText(), "Title") << "an empty term changes nothing";
    Press(popup.cancelButton);
    EXPECT_EQ(log, "confirm");
    EXPECT_FALSE(UI().IsShown<GeneralConfirmCancelPopup>());
}

TEST_F(Popups, AConfirmPopupCanStayAndActAgain) {
    UI().ShowUIForm<GeneralConfirmPopup>(Always([this](GeneralConfirmPopup& popup) {
        popup.SetInfo("", "", Say("x"), Say("close"));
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

struct Lower : PopupMenuForm {};
struct Upper : PopupMenuForm {};

TEST_F(Popups, OneBehindAnotherIsUnseenAndEntersAgain) {
    Scene::Register<Lower, Upper>();
    UI().ShowUIForm<Lower>();
    Pass(0.6);
    UI().ShowUIForm<Upper>();
    Pass(0.6);
    EXPECT_FALSE(UI().IsShown<Lower>());
    UI().GetUIForm<Upper>()->HideThisForm(Say("closed"));
    Pass(0.2);
    EXPECT_TRUE(UI().IsShown<Upper>());
    EXPECT_EQ(UI().PrintGlobalMaskState(), "PopUpHideAnim ");
    Pass(0.2);
    EXPECT_EQ(log, "closed");
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
    EXPECT_TRUE(UI().IsShown<Lower>());
    EXPECT_LT(UI().GetUIForm<Lower>()->cachedTransform->GetScale().x, 1);
}

TEST_F(Popups, MaskReasonsAreASet) {
    UI().ShowGlobalMaskPanel(GlobalMaskReason::OpenUIForm);
    UI().ShowGlobalMaskPanel(GlobalMaskReason::Guide_5_1);
    UI().ShowGlobalMaskPanel(GlobalMaskReason::OpenUIForm);
    EXPECT_EQ(UI().PrintGlobalMaskState(), "OpenUIForm Guide_5_1 ");
    UI().HideGlobalMaskPanel(GlobalMaskReason::OpenUIForm);
    UI().HideGlobalMaskPanel(GlobalMaskReason::PackAnim);
    EXPECT_TRUE(UI().GlobalMaskPanelIsShown());
    { const MaskToken token(GlobalMaskReason::Guide_5_1); }
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
}

struct TabletScreen : UITest {
    TabletScreen() : UITest({1536, 2048}) {}
};
TEST_F(TabletScreen, IsFramed) {
    Frame();
    EXPECT_TRUE(UI().IsShown("FuzzyBoundary"));
    UI().HideAllUIForm();
    EXPECT_TRUE(UI().IsShown("FuzzyBoundary"));
}
TEST_F(Popups, APhoneScreenIsNotFramed) {
    Frame();
    EXPECT_FALSE(UI().IsShown("FuzzyBoundary"));
}

struct WeakHintMenu : UIForm, IWeakHintForm {
    static inline std::string log;
    void SetHintText(const std::string& content, Vector2 place, const UIExtension::Texts& args) override {
        log += Format("{0}/{1} at {2} {3} ", content, args.size(), RoundHalfEven(place.x), RoundHalfEven(place.y));
    }
    void SetWeakHintSpriteExtra(const std::string& sprite) override { log += "[" + sprite + "]"; }
    void ShowHint() override { log += "!"; }
};

TEST_F(Popups, AHintFloatsWhereThePlayerTapped) {
    Scene::Register<WeakHintMenu>();
    WeakHintMenu::log.clear();
    UIExtension::ShowWeakHint("Merge.BoardFull", {0, 0}, {"3"});
    Frame();
    EXPECT_EQ(WeakHintMenu::log, "Merge.BoardFull/1 at 540 960 []!");
    WeakHintMenu::log.clear();
    UIExtension::ShowWeakHint("Merge.BackpackFull");
    EXPECT_EQ(WeakHintMenu::log, "Merge.BackpackFull/0 at 0 288 []!");
}

// Which screen answers a lack of energy.
struct Front : UIFront {
    static inline int purchases;
    static inline bool triggered, endlessUsed, endlessLeft;
    static inline std::set<std::int32_t> finished;
    static inline std::string log;
    int EnergyPurchases() const override { return purchases; }
    bool IsMoreEnergyPackTriggered() const override { return triggered; }
    void TriggerMoreEnergyPack() override { triggered = true; }
    bool HasUsedEndlessEnergy() const override { return endlessUsed; }
    bool HasNextEndlessEnergy() const override { return endlessLeft; }
    bool IsGuideFinished(std::int32_t id) const override { return finished.count(id) > 0; }
    void FinishGuide(std::int32_t id) override { finished.insert(id); }
    void ShowEnergyTutorial() override { log += "tutorial "; }
};
// The outside services hear which screens open, and what analytics is told.
struct Reports : CrashReportClient {
    void SetKey(const std::string&, const std::string&) override {}
    void Log(const std::string& line) override {
        constexpr std::string_view open = "OpenUIForm ";
        if (line.starts_with(open)) Front::log += line.substr(open.size()) + " ";
    }
    void SetUserId(const std::string&) override {}
    void Report(const std::string&) override {}
};
struct Events : AnalyticsClient {
    void Log(const std::string& event, const Json::Object&) override { Front::log += event + " "; }
    void SetUserId(const std::string&) override {}
    void SetConsent(ConsentKind, bool) override {}
};

TEST_F(Popups, ALackOfEnergyIsAnsweredByTheFittingScreen) {
    UIFront::Install(std::make_unique<Front>());
    Services::Get().crashReports = std::make_shared<Reports>();
    const auto answer = [](bool fromBar) {
        Front::log.clear();
        UI().ShowNoEnergyMenu(fromBar, false);
        return Front::log;
    };
    Front::finished = {};
    Front::purchases = 4;
    int& experiment = ABTestModel::Instance().Data.lowerEnergyDiaPrice_20260409;
    experiment = 2;
    Front::triggered = Front::endlessUsed = Front::endlessLeft = false;
    EXPECT_EQ(answer(false), "tutorial ");
    EXPECT_EQ(answer(true), "MergeNoEnergyMenu ");
    experiment = 0;
    EXPECT_EQ(answer(true), "MergeNoEnergyMenu ") << "the bar's button sells no offer";
    EXPECT_EQ(answer(false), "MoreEnergyPackPopUp ");
    EXPECT_EQ(answer(false), "tutorial ") << "one offer a day";
    Front::endlessUsed = true;
    EXPECT_EQ(answer(false), "MergeNoEnergyMenu ");
    Front::endlessLeft = true;
    EXPECT_EQ(answer(false), "EndlessEnergyMenu ");

    SceneObject::Create("player").Add<PlayerDataComponent>().TakeSlot();
    SceneObject::Create("analytics").Add<FirebaseComponent>().TakeSlot();
    GameManager::Firebase->InitFirebaseApp();
    Pass(0.1);
    Services::Get().analytics = std::make_shared<Events>();
    Front::finished = {300010};
    for (const char* told : {"Energy_Not_Enough Energy_Not_Enough_FirstTime EndlessEnergyMenu ",
                             "Energy_Not_Enough EndlessEnergyMenu "}) {
        Front::log.clear();
        UI().ShowNoEnergyMenu(true, true);
        EXPECT_EQ(Front::log, told);
    }
}

TEST_F(Popups, AssetsAreOfferedForDownloadOnlyWhenTheyAreMissing) {
    Services::Get().crashReports = std::make_shared<Reports>();
    Front::log.clear();
    UI().PopUpDownloadTargetAssetList({"GeneralConfirmPopup"}, Say("ready"));
    EXPECT_EQ(log, "ready");
    UI().PopUpDownloadTargetAssetList({"AreaThatNobodyKnows"}, Say("never"));
    EXPECT_TRUE(UI().GlobalMaskPanelIsShown());
    Frame();
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
    Device::PretendNetwork(false);
    UI().PopUpDownloadTargetAssetList({"GeneralConfirmPopup"}, Say("never"));
    Device::StopPretending();
    EXPECT_EQ(log, "ready");
    EXPECT_EQ(Front::log, "DownloadFailedPopup ");
}
}  // namespace
