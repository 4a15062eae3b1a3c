// The settings, behind the map's gear: who the player is, five switches that act at once, and the
// ways to the language, the account and the maker. A link whose address the installation does not
// know (see Settings.h) is not shown.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class HeadPortrait;
class SwitchButton;
class Text;
class TextField;
struct CommonEventArgs;

class MapSettingMenuPanel : public PopupMenuForm {
public:
    Ref<DelayButton> Close_Btn, BG_Btn;
    // The player
    Ref<HeadPortrait> headPortrait;
    Ref<SceneObject> HeadPortraitRedPoint_Obj;
    Ref<TextField> PlayerName_Input;
    Ref<Text> IDText;
    Ref<DelayButton> ChangeHeadPortrait_Btn, ChangeName_Btn, copyIDButton;
    // The game
    Ref<SwitchButton> Music_Btn, Audio_Btn, Shake_Btn, Notification_Btn, Hint_Btn;
    Ref<DelayButton> Language_Btn;
    // The account: one of the four is shown.
    Ref<DelayButton> SaveData_Btn, FacebookSignOut_Btn, GoogleSignOut_Btn, AppleSignOut_Btn;
    Ref<SceneObject> saveProgressRewardRoot;
    // The maker
    Ref<DelayButton> Email_Btn, Service_Btn, Policy_Btn, PrivacyOptionsBtn;
    Ref<Text> Version_Text;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnReveal() override;
    void OnRelease() override;
    void OnKidButtonClick();
    static std::string Reverse(const std::string& text);

private:
    void BindPlayer();
    void BindSwitches();
    void BindAccount();
    void BindLinks();

    void OnCommonEvent(const CommonEventArgs& args);
    void ChangeHeadPortrait();
    void RefreshRedPoint();
    void Rename(const std::string& name);

    void ShowSwitches();
    void OnNotificationClicked();
    void SetNotifications(bool on);

    void ShowAccount();
};
