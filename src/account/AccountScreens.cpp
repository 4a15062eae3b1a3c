/*
 * Leads the player from signing in to the comparison of saves, and from the bound account to
 * signing out. A sign-in ends in FailSaveDataPanel or, after a reward the first time, in
 * SuccessSaveDataPanel, whose exits all run CompareSaves. The bound account's panel starts the
 * same comparison and opens the questions about signing out and deletion. Slow work runs inside
 * Waiting::During, and its answer has to call Waiting::End. Each OnInit sets up its own controls
 * first and calls PopupMenuForm::OnInit last.
 */
#include "account/AccountScreens.h"

#include "account/DeleteAccountScreens.h"
#include "account/Waiting.h"
#include "engine/scene/SceneObject.h"
#include "player/fronts/CloudSaveFront.h"
#include "rewards/RewardManager.h"
#include "services/account/PlayerLoginModel.h"
#include "services/language/LocalizedText.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(SignInPanel, PopupMenuForm, Close_Btn, Google_Btn, FaceBook_Btn, Apple_Btn,
                ParentRect, InfoRoot_HasReward, InfoRoot_NoReward)
FIELDS_OF_AFTER(SuccessSaveDataPanel, PopupMenuForm, Close_btn, Continue_Btn, titleText)
FIELDS_OF_AFTER(FailSaveDataPanel, PopupMenuForm, Close_Btn, Play_Btn)
FIELDS_OF_AFTER(ConnectAccountPanel, PopupMenuForm, Tittle_Text, GameSync_Btn, Quit_Btn,
                DeleteAccount_Btn, Close_Btn, Content_Text)
FIELDS_OF_AFTER(SaveYourDataPanel, PopupMenuForm, titleText, Close_Btn, Yes_Btn, No_Btn,
                LogOutType_Text)

namespace {
constexpr float FrameHeight = 746, LoginButtonHeight = 140;
constexpr float SignInSeconds = 10;
constexpr int BindingReward = 20;  // diamonds

// Compares the two saves with the player, and then closes SuccessSaveDataPanel if that is open.
constexpr auto CompareSaves = [] {
    // It captures no panel, so several panels can share it and it may finish after they are gone.
    // The success panel is looked up when the answer comes, because ConnectAccountPanel starts
    // this without it.
    Waiting::During([] {
        CloudSaveFront::Get().SyncWithPlayer([] {
            if (GameManager::UI->IsShown<SuccessSaveDataPanel>())
                GameManager::UI->GetUIForm<SuccessSaveDataPanel>()->HideThisForm();
            Waiting::End();
        });
    });
};

// Used as part of text keys: for a login named Google, the title's key is "Settings.Google".
std::string LoginName() {
    return EnumName(PlayerLoginModel::Instance().GetLoginSdkName());
}
}  // namespace

void SignInPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    Close_Btn->OnInit(On(this, [this] { HideThisForm(); }));
    float height = FrameHeight;
    for (const auto& [button, type] :
         {std::pair(Google_Btn, LoginType::Google), std::pair(FaceBook_Btn, LoginType::Facebook),
          std::pair(Apple_Btn, LoginType::Apple)}) {
        const bool offered = GameManager::Firebase->IsCurrentPlatformSupported(type);
        button->GetObject().SetActive(offered);
        // The type is copied into the action, which outlives this loop. Buttons that are not
        // offered are set up as well, but stay hidden.
        button->OnInit(On(this, [this, type = type] { SignIn(type); }));
        if (offered) height += LoginButtonHeight;
    }
    // With two providers offered the frame is 746 + 2 * 140 = 1026 high.
    ParentRect->SetHeight(height);
    const bool claimed = PlayerLoginModel::Instance().GetHasClaimedAccountBindingReward();
    // Exactly one of the two texts shows: the promise of a reward until it is claimed, the plain
    // one afterwards.
    InfoRoot_HasReward->GetObject().SetActive(!claimed);
    InfoRoot_NoReward->GetObject().SetActive(claimed);
    PopupMenuForm::OnInit(group, ready, userData);
}

// The answer goes to a static method and needs nothing from this panel, which may be closed by
// then.
void SignInPanel::SignIn(LoginType type) {
    Waiting::During(Always([type] {
                        GameManager::Firebase->Signin(
                            type, Always([](bool success) { OnSignedIn(success); }));
                    }),
                    SignInSeconds);
}

void SignInPanel::OnSignedIn(bool success) {
    const auto endWaiting = Always([] { Waiting::End(); });
    // A failure leaves SignInPanel open beneath the message, so the player can try again. The
    // waiting ends in the callbacks of opening that message.
    if (!success)
        return GameManager::UI->ShowUIFormWithGlobalMask<FailSaveDataPanel>(endWaiting, endWaiting);
    GameManager::UI->HideUIForm<SignInPanel>();
    Waiting::End();
    const Action<> goOn = [] { GameManager::UI->ShowUIFormWithGlobalMask<SuccessSaveDataPanel>(); };
    if (PlayerLoginModel::Instance().GetHasClaimedAccountBindingReward()) return goOn();
    // Marked as claimed before the diamonds are added, so a later sign-in turns off at the check
    // above and cannot earn them twice. The success panel then waits for the reward panel, through
    // goOn.
    PlayerLoginModel::Instance().SetHasClaimedAccountBindingRewardTrue();
    RewardManager& rewards = RewardManager::Instance();
    rewards.AddNeedGetReward(MergeItemData::DiamondItemData(BindingReward), "BindAccount");
    rewards.ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, true, goOn);
}

void SuccessSaveDataPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    titleText->SetTerm("Settings." + LoginName());
    Close_btn->OnInit(CompareSaves);
    Continue_Btn->OnInit(CompareSaves);
    PopupMenuForm::OnInit(group, ready, userData);
}

// Escape takes the same way as both buttons: the panel stays until the comparison calls back, and
// is closed there.
void SuccessSaveDataPanel::OnEscapeBtnClicked() {
    CompareSaves();
}

void FailSaveDataPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    const auto close = On(this, [this] { HideThisForm(); });
    Close_Btn->OnInit(close);
    Play_Btn->OnInit(close);
    PopupMenuForm::OnInit(group, ready, userData);
}

// The name is read once, while the panel is set up. GameSync_Btn leaves the panel open, and so
// does Quit_Btn, which signs nobody out but opens the question.
void ConnectAccountPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    Tittle_Text->SetTerm("Settings." + LoginName());
    Content_Text->SetParameterValue("0", LoginName());
    GameSync_Btn->OnInit(CompareSaves);
    Quit_Btn->OnInit([] { GameManager::UI->ShowUIFormWithGlobalMask<SaveYourDataPanel>(); });
    DeleteAccount_Btn->OnInit(
        [] { GameManager::UI->ShowUIFormWithGlobalMask<DeleteAccountPanel>(); });
    Close_Btn->OnInit(On(this, [this] { HideThisForm(); }));
    PopupMenuForm::OnInit(group, ready, userData);
}

void SaveYourDataPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    titleText->SetTerm("Settings." + LoginName());
    // The whole sentence is the key, question mark included, so each login name needs its own
    // entry, such as "Settings.Log out from Google?".
    LogOutType_Text->SetTerm("Settings.Log out from " + LoginName() + "?");
    const auto close = On(this, [this] { HideThisForm(); });
    Close_Btn->OnInit(close);
    No_Btn->OnInit(close);
    // ConnectAccountPanel lies beneath and names the account just left, so it is closed together
    // with this question.
    Yes_Btn->OnInit(On(this, [this] {
        GameManager::Firebase->SignOut();
        GameManager::UI->HideUIForm(this);
        GameManager::UI->HideUIForm<ConnectAccountPanel>();
    }));
    PopupMenuForm::OnInit(group, ready, userData);
}
