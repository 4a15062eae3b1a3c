/*
 * Plays through the account, rating and update screens with their real layouts. The fixture copies
 * the layouts into a folder of its own, starts the services and offers helpers that open a form,
 * press a button and let frames pass. Most steps wait a second after a press, so that forms can
 * come and go before the test looks. Failures and silence of the services are scripted within the
 * tests.
 */
#include <unistd.h>

#include "account/AccountScreens.h"
#include "account/DeleteAccountScreens.h"
#include "account/EvaluationScreens.h"
#include "account/ForceUpdatePanel.h"
#include "account/SyncAccountScreens.h"
#include "engine/draw/Text.h"
#include "engine/frame/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/TextField.h"
#include "player/fronts/CloudSaveFront.h"
#include "services/account/PlayerLoginModel.h"
#include "services/language/LocalizedText.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveSettings.h"
#include "tests/services/ServicesTest.h"
#include "ui/buttons/DelayButton.h"

namespace {
// A cloud that does what a test says.
struct Cloud : CloudSaveFront {
    static Cloud& Instance() {
        static Cloud cloud;
        return cloud;
    }
    bool deletes = false;
    // Answers within the call, so a caller gets the result before DeleteCopy returns.
    void DeleteCopy(Action<bool> answer) override { answer(deletes); }
};

// With the screens as designers laid them out.
struct ScreenTest : ServicesTest {
    ScreenTest() {
        namespace fs = std::filesystem;
        // The process id keeps test processes that run side by side out of each other's folder.
        assets = fs::temp_directory_path() / ("screens" + std::to_string(getpid()));
        fs::create_directories(assets);
        // The path is relative, so the tests have to be started from the folder that holds
        // content.
        fs::copy("content/layouts", assets / "layout");
        Start();
        Connect();
    }
    template <class T>
    T& Open() {
        GameManager::UI->ShowUIForm<T>();
        Pass(1);
        EXPECT_TRUE(GameManager::UI->IsShown<T>());
        return *GameManager::UI->GetUIForm<T>();
    }
    template <class T>
    static bool IsShown() {
        return GameManager::UI->IsShown<T>();
    }
    void Press(const Ref<DelayButton>& button) {
        button->Press();
        Pass(1);
    }
    void Pass(double seconds) {
        // 1/64 is exact in binary, so a second is 64 frames and no rounding adds another.
        for (double passed = 0; passed < seconds; passed += 1.0 / 64) Frame();
    }
    void Back() {
        Input::FeedBackKey();
        Pass(1);
    }
};

TEST_F(ScreenTest, TheFirstBindingIsRewarded) {
    // Belongs to the sign-in that is made to fail at the end of the test.
    ExpectError("Firebase Auth Task Error the test wants it");
    const int diamonds = GameManager::PlayerData->GetDiamondNum();
    Press(Open<SignInPanel>().Google_Btn);
    EXPECT_FALSE(IsShown<SignInPanel>());
    // The panel waits for the reward, so the test gives it up to 20 seconds and stops as soon as
    // it is there.
    for (int i = 0; i < 20 && !IsShown<SuccessSaveDataPanel>(); ++i) Pass(1);
    EXPECT_TRUE(IsShown<SuccessSaveDataPanel>()) << "once the reward has been collected";
    EXPECT_EQ(GameManager::PlayerData->GetDiamondNum(), diamonds + 20);
    GameManager::Firebase->SignOut();
    Press(Open<SignInPanel>().Google_Btn);
    EXPECT_TRUE(PlayerLoginModel::Instance().IsBound());
    // Still 20 more than at the start: binding a second time brings nothing.
    EXPECT_EQ(GameManager::PlayerData->GetDiamondNum(), diamonds + 20);

    GameManager::Firebase->SignOut();
    script.Fail("signIn.SignIn");
    Press(Open<SignInPanel>().Google_Btn);
    EXPECT_TRUE(IsShown<FailSaveDataPanel>());
    // A failed sign-in has to lift the mask as well, or the player could touch nothing any more.
    EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
}

TEST_F(ScreenTest, AnAccountIsDeletedWholeOrNotAtAll) {
    CloudSaveFront::Install<Cloud>();
    Preferences::SetText("kept", "yes");
    PlayerLoginModel::Instance().GetGUIDShort();
    auto& sure = Open<SureDeleteAccountPanel>();
    // The button depends on the text: a leading space with a small letter is refused, "Confirm" is
    // accepted.
    sure.Claim_InputField->SetText(" confirm");
    EXPECT_FALSE(sure.Ok_Btn->GetObject().IsActive());
    sure.Claim_InputField->SetText("Confirm");
    EXPECT_TRUE(sure.Ok_Btn->GetObject().IsActive());
    Press(sure.Ok_Btn);
    const auto& last = *GameManager::UI->GetUIForm<DeleteAccountContinuePanel>();
    Press(last.Continue_Btn);
    // The cloud has refused, so the device keeps its data too and the game goes on.
    EXPECT_FALSE(App::IsQuitting());
    EXPECT_EQ(store->GetText("kept"), "yes");

    Cloud::Instance().deletes = true;
    // Pressed directly, because Press would let a second pass and the save below must fall into
    // the same frame.
    last.Continue_Btn->Press();
    PlayerLoginModel::Instance().SaveToLocal();  // something else is saved in the same frame
    for (int i = 0; i < 5; ++i) Frame();
    // The instance is static and outlives the test, so its answer is put back.
    Cloud::Instance().deletes = false;
    EXPECT_TRUE(App::IsQuitting());
    EXPECT_FALSE(store->Has("kept"));
    // Even the login data, saved again after the press, must not survive.
    EXPECT_FALSE(store->Has("MP.PlayerLoginData"));
}

TEST_F(ScreenTest, HoweverTheChoiceOfSavesIsClosedTheNextPopupComes) {
    enum class Way { Button, BackKey, OwnSave };
    for (const Way way : {Way::Button, Way::BackKey, Way::OwnSave}) {
        bool nextCame = false, used = false;
        GameManager::Process->Register(ProcessType::SyncData, 1, On(&hearer, [&] {
                                           // The step does not end itself here. Closing the panel
                                           // has to do it, or the step registered with 0 would
                                           // never get its turn.
                                           GameManager::UI->ShowUIForm<SyncAccountDataPanel>();
                                       }));
        GameManager::Process->Register(ProcessType::ShowRate, 0, On(&hearer, [&] {
                                           nextCame = true;
                                           GameManager::Process->EndProcess(ProcessType::ShowRate);
                                       }));
        GameManager::Process->ExecuteProcess();
        Pass(1);
        auto& panel = *GameManager::UI->GetUIForm<SyncAccountDataPanel>();
        panel.SetControlls({}, {}, {}, On(&hearer, [&] { used = true; }));
        EXPECT_FALSE(nextCame);
        if (way == Way::Button) Press(panel.closeButton);
        if (way == Way::BackKey) Back();
        if (way == Way::OwnSave) {
            Press(panel.localDataItem->useThisDataButton);
            auto& question = *GameManager::UI->GetUIForm<SyncAccountConfirmPanel>();
            // The grey button still stands a second after the press and is gone three seconds
            // later; the choice can be confirmed after that.
            EXPECT_TRUE(question.grayButton->GetObject().IsActive());
            Pass(3);
            EXPECT_FALSE(question.grayButton->GetObject().IsActive());
            Press(question.dataItem->useThisDataButton);
            Pass(1);
        }
        EXPECT_TRUE(nextCame);
        // The action is called for the own save and not when the panel is merely closed.
        EXPECT_EQ(used, way == Way::OwnSave);
    }
}

TEST_F(ScreenTest, StarsLeadToTheRatingSheetOrToSupport) {
    // Empties the list, so that the comparison at the end sees just the events of this test.
    NewEvents();
    auto& menu = Open<EvaluationMenu>();
    EXPECT_FALSE(menu.rateButton->GetObject().IsActive());
    // Index 3 is the fourth star, which leads to support; the fifth, further down, leads to the
    // platform's rating sheet.
    Press(menu.Star_Btns[3]);
    Device::PretendNetwork(false);
    Press(menu.rateButton);
    EXPECT_TRUE(IsShown<EvaluationMenu>());
    Device::PretendNetwork(true);
    Press(menu.rateButton);
    EXPECT_FALSE(IsShown<EvaluationMenu>());
    EXPECT_FALSE(IsShown<EvaluationContactUsMenu>()) << "there is no mailbox to write to";

    const GiveSettings mailbox("support.mail = help@example.org");
    Press(Open<EvaluationMenu>().Star_Btns[3]);
    Press(menu.rateButton);
    Pass(1);
    EXPECT_TRUE(IsShown<EvaluationContactUsMenu>());

    script.Hold("reviews.Request");  // the platform never answers
    Press(Open<EvaluationMenu>().Star_Btns[4]);
    Press(menu.rateButton);
    EXPECT_TRUE(GameManager::UI->GlobalMaskPanelIsShown());
    // The mask is up a second after the press and gone nine seconds later, though no answer has
    // come: the wait has a limit.
    Pass(9);
    EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
    EXPECT_FALSE(IsShown<EvaluationMenu>());
    // The menu was opened three times and stars were pressed three times, yet each event is
    // reported once.
    EXPECT_THAT(NewEvents(), testing::ElementsAre("Rate_Menu_Show", "Rate_Stars"));
}

TEST_F(ScreenTest, EachLookOfTextsHasItsStyle) {
    for (const EnumEntry& each : MaterialPresetNameEntries) {
        if (each.value == 0) continue;
        auto& text = SceneObject::Create(each.name).Add<LocalizedText>();
        // Starts out invisible, so an alpha of 1 can come from the preset alone.
        text.Target().SetColour({0, 0, 0, 0});
        text.SetMaterialPreset(static_cast<MaterialPresetName>(each.value));
        EXPECT_EQ(text.Target().GetAlpha(), 1) << each.name;
    }
}

TEST_F(ScreenTest, AForcedUpdateCannotBeClosed) {
    auto& panel = Open<ForceUpdatePanel>();
    panel.HideCloseButton();
    // The back key is bound to the close button: while that is hidden the key does nothing,
    // afterwards it closes the panel.
    Back();
    EXPECT_TRUE(IsShown<ForceUpdatePanel>());
    panel.ShowCloseButton();
    Back();
    EXPECT_FALSE(IsShown<ForceUpdatePanel>());
}
}  // namespace
