// Binding the save to an account, so that it is kept in the cloud as well: signing in, what came of
// it, the bound account, and signing out.
#pragma once

#include "services/account/LoginType.h"
#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class LocalizedText;

// A button for each provider that this device has. The first binding is rewarded.
class SignInPanel : public PopupMenuForm {
public:
    Ref<DelayButton> Close_Btn, Google_Btn, FaceBook_Btn, Apple_Btn;
    Ref<Transform> ParentRect;  // the frame; grows with each login button
    Ref<Transform> InfoRoot_HasReward, InfoRoot_NoReward;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;

private:
    void SignIn(LoginType type);
    static void OnSignedIn(bool success);
};

// However it is left, the comparison with the cloud's save comes next.
class SuccessSaveDataPanel : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> Close_btn, Continue_Btn;
    Ref<LocalizedText> titleText;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnEscapeBtnClicked() override;
};

class FailSaveDataPanel : public PopupMenuForm {
public:
    Ref<DelayButton> Close_Btn, Play_Btn;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
};

// The bound account.
class ConnectAccountPanel : public PopupMenuForm {
public:
    Ref<LocalizedText> Tittle_Text, Content_Text;
    Ref<DelayButton> GameSync_Btn, Quit_Btn, DeleteAccount_Btn, Close_Btn;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
};

// Asks whether to sign out.
class SaveYourDataPanel : public PopupMenuForm {
public:
    Ref<LocalizedText> titleText, LogOutType_Text;
    Ref<DelayButton> Close_Btn, Yes_Btn, No_Btn;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
};
