/*
 * Runs the settings menu. OnInit binds each button to its action, and OnShow fills in the name,
 * the switches and the account; OnReveal repeats this for the name and the account, which a form
 * on top may have changed. A press on a switch changes the stored setting first, and ShowSwitches
 * then draws all five from what is stored, so the buttons keep no truth of their own. The account
 * buttons follow PlayerLoginModel, the links follow the installation's settings.
 */
#include "map/MapSettingMenuPanel.h"

#include "account/AccountScreens.h"
#include "account/HeadPortraitPanel.h"
#include "account/LanguageMenu.h"
#include "account/NotificationScreens.h"
#include "ads/AdsComponent.h"
#include "engine/draw/Text.h"
#include "engine/frame/Device.h"
#include "engine/frame/Engine.h"
#include "engine/services/Ads.h"
#include "engine/services/Services.h"
#include "engine/ui/TextField.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/Settings.h"
#include "player/PlayerDataComponent.h"
#include "services/account/PlayerLoginModel.h"
#include "services/account/SupportMail.h"
#include "services/notifications/NotificationComponent.h"
#include "services/notifications/NotificationModel.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/bars/HeadPortrait.h"
#include "ui/buttons/SwitchButton.h"

FIELDS_OF_AFTER(MapSettingMenuPanel, PopupMenuForm, Close_Btn, BG_Btn, headPortrait,
                HeadPortraitRedPoint_Obj, PlayerName_Input, IDText, ChangeHeadPortrait_Btn,
                ChangeName_Btn, copyIDButton, Music_Btn, Audio_Btn, Shake_Btn, Notification_Btn,
                Hint_Btn, Language_Btn, SaveData_Btn, FacebookSignOut_Btn, GoogleSignOut_Btn,
                AppleSignOut_Btn, saveProgressRewardRoot, Email_Btn, Service_Btn, Policy_Btn,
                PrivacyOptionsBtn, Version_Text)

namespace {
// The limit is applied by the text field while typing; Rename takes the name as it comes.
constexpr int LongestName = 12;

PlayerDataComponent& Player() {
    return *GameManager::PlayerData;
}

// Muting also stops the track, so switching the music on again has to start the area's music anew
// and not just lift the mute.
void FlipMusic() {
    const bool muted = !Player().GetMusicMuted();
    Player().SetMusicMuted(muted);
    SoundExtension::MuteMusic(muted);
    if (muted) return SoundExtension::StopMusic();
    SoundExtension::PlayAreaMusic();
}

// Here the mute is enough: there is no track to stop or to start again, as there is with the
// music.
void FlipAudio() {
    Player().SetAudioMuted(!Player().GetAudioMuted());
    SoundExtension::MuteAudio(Player().GetAudioMuted());
}

// Empty when the installation has no web site, or one that is not safe to visit.
std::string PageAddress(const std::string& page) {
    const std::string site = Settings::Get("web.site");
    // The test wants the scheme in small letters, and a missing setting that reads as empty fails
    // it too. The caller takes an empty address as a sign to hide its button.
    if (!site.starts_with("https://")) return "";
    // The slash is added only where the site does not end in one, so both ways of writing the
    // setting give a single slash before the page.
    return site + (site.ends_with('/') ? "" : "/") + page;
}

void ShowPrivacyOptions() {
    Services::Get().consent->ShowPrivacyOptions([](const ServiceAnswer& answer) {
        if (answer.IsDone()) return Log::Warning("Privacy form opened successfully.");
        Log::Error("Failed to show consent privacy form with error: {0}", answer.error);
    });
}

void Offer(DelayButton& button, bool isOffered, Action<> action) {
    // A hidden button gets its action as well, so visibility alone decides whether it is offered.
    button.GetObject().SetActive(isOffered);
    button.OnInit(std::move(action));
}
}  // namespace

void MapSettingMenuPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // OnRelease unsubscribes with the same object and method, so the two lines have to change
    // together.
    GameManager::Event->Subscribe<CommonEventArgs>(On(this, &MapSettingMenuPanel::OnCommonEvent));
    Close_Btn->OnInit(On(this, [this] { HideThisForm(); }));
    BG_Btn->OnInit(On(this, [this] { HideThisForm(); }));
    Language_Btn->OnInit([] { GameManager::UI->ShowUIFormWithGlobalMask<LanguageMenu>(); });
    Version_Text->SetText("v " + Device::AppVersion());
    BindPlayer();
    BindSwitches();
    BindAccount();
    BindLinks();
    // Without the device's permission the stored choice is set to muted, so that it agrees with
    // what the device allows before ShowSwitches reads it.
    if (!GameManager::Notification->IsPermitted())
        NotificationModel::Instance().SetNotificationMuted(true);
    PopupMenuForm::OnInit(group, ready, userData);
}

void MapSettingMenuPanel::OnShow(const ShowAction& shown, const Value& userData) {
    PlayerName_Input->SetText(Player().GetPlayerName());
    ShowSwitches();
    ShowAccount();
    PopupMenuForm::OnShow(shown, userData);
}

// A sign-in may have brought a name, too.
void MapSettingMenuPanel::OnReveal() {
    PlayerName_Input->SetText(Player().GetPlayerName());
    // The switches are not redrawn here. That happens after a press and when App::focused fires.
    ShowAccount();
    PopupMenuForm::OnReveal();
}

void MapSettingMenuPanel::OnRelease() {
    GameManager::Event->Unsubscribe<CommonEventArgs>(On(this, &MapSettingMenuPanel::OnCommonEvent));
    // The counterpart of Initialize in BindPlayer.
    headPortrait->Release();
    PopupMenuForm::OnRelease();
}

void MapSettingMenuPanel::OnKidButtonClick() {
    // Stored before the ads are told, since the next line reads the new value back.
    Player().SetKidMode(!Player().GetKidMode());
    GameManager::Ads->SetChildDirectedTreatment(Player().GetKidMode());
}

// Goes from the end to the start and appends one whole UTF-8 letter at a time. For an "a" followed
// by "é", the bytes 61 c3 a9, begin moves to 2, finds the following byte a9 and steps on to 1,
// where c3 starts the letter. Those two bytes are appended, then 61, which gives "éa". An empty
// text gives an empty one. Combining marks are letters of their own here and do not stay with
// their base.
std::string MapSettingMenuPanel::Reverse(const std::string& text) {
    std::string reversed;
    for (std::size_t end = text.size(), begin = end; begin > 0; end = begin) {
        do --begin;
        while (begin > 0 && (text[begin] & 0xc0) == 0x80);  // a letter of several bytes stays whole
        reversed.append(text, begin, end - begin);
    }
    return reversed;
}

// ---- The player

void MapSettingMenuPanel::BindPlayer() {
    headPortrait->Initialize();
    RefreshRedPoint();
    ChangeHeadPortrait_Btn->OnInit(On(this, &MapSettingMenuPanel::ChangeHeadPortrait));

    PlayerName_Input->characterLimit = LongestName;
    // Cleared first, so that another OnInit on the same form does not leave Rename registered
    // twice and one edit counted twice.
    PlayerName_Input->onEndEdit.Clear();
    PlayerName_Input->onEndEdit.Add(On(this, &MapSettingMenuPanel::Rename));
    ChangeName_Btn->OnInit(On(this, [this] { PlayerName_Input->Focus(); }));

    IDText->SetText("ID:" + PlayerLoginModel::Instance().GetGUIDShort());
    copyIDButton->OnInit([] {
        Device::SetClipboard(PlayerLoginModel::Instance().GetGUIDShort());
        UIExtension::ShowWeakHint("Setting.CopyToClipboard");
    });
}

void MapSettingMenuPanel::OnCommonEvent(const CommonEventArgs& args) {
    if (args.Type == CommonEventType::ChangeHeadPortrait) headPortrait->Refresh();
}

// Opening the portraits counts as having seen them, so the red point goes at once. It is read
// again when that panel has closed, in case the flag has changed there.
void MapSettingMenuPanel::ChangeHeadPortrait() {
    GameManager::UI->ShowUIFormWithGlobalMask<HeadPortraitPanel>(On(this, [this](UIForm& panel) {
        panel.onHideCompleteAction.Append(On(this, &MapSettingMenuPanel::RefreshRedPoint));
    }));
    Player().SetIsShowHeadPortraitRedPoint(false);
    RefreshRedPoint();
}

void MapSettingMenuPanel::RefreshRedPoint() {
    HeadPortraitRedPoint_Obj->SetActive(Player().GetIsShowHeadPortraitRedPoint());
}

void MapSettingMenuPanel::Rename(const std::string& name) {
    // An emptied field is not a new name: the stored one is put back, and nothing is recorded.
    if (name.empty()) return PlayerName_Input->SetText(Player().GetPlayerName());
    Player().RecordSetPlayerName();
    Player().SetPlayerName(name);
}

// ---- Switches

void MapSettingMenuPanel::BindSwitches() {
    // The flip is a plain function pointer, so a flip can capture nothing and has to reach the
    // data through Player(). ShowSwitches comes after it because it draws what the flip has
    // stored.
    const auto bind = [this](SwitchButton& button, void (*flip)()) {
        button.Bind(On(this, [this, flip] {
            flip();
            ShowSwitches();
        }));
    };
    bind(*Music_Btn, FlipMusic);
    bind(*Audio_Btn, FlipAudio);
    bind(*Shake_Btn, [] { Player().SetShakeMuted(!Player().GetShakeMuted()); });
    bind(*Hint_Btn, [] { Player().SetIsHintDisabled(!Player().GetIsHintDisabled()); });
    // Bound on its own, since this press may first have to send the player to another form and
    // wait for its end.
    Notification_Btn->Bind(On(this, &MapSettingMenuPanel::OnNotificationClicked));
    // The device's settings may have switched reminders on.
    App::focused.Add(On(Showing(), [this](bool) { ShowSwitches(); }));
}

void MapSettingMenuPanel::ShowSwitches() {
    // What is stored says muted or disabled while the button shows on, hence the negation in each
    // line.
    Music_Btn->SetStatus(!Player().GetMusicMuted(), false);
    Audio_Btn->SetStatus(!Player().GetAudioMuted(), false);
    Shake_Btn->SetStatus(!Player().GetShakeMuted(), false);
    Hint_Btn->SetStatus(!Player().GetIsHintDisabled(), false);
    Notification_Btn->SetStatus(!NotificationModel::Instance().IsMuted(), false);
}

// Without the device's permission the way leads through its own settings.
void MapSettingMenuPanel::OnNotificationClicked() {
    // The muted state now is the wanted "on" next: muted gives true and opens the reminders, not
    // muted gives false and closes them.
    if (GameManager::Notification->IsPermitted())
        return SetNotifications(NotificationModel::Instance().IsMuted());
    // Runs when the popup has closed. If permission was given meanwhile, reminders go on, as the
    // press had asked; if not, everything stays as it was.
    const Action<> lookAgain = On(this, [this] {
        if (GameManager::Notification->IsPermitted()) SetNotifications(true);
    });
    GameManager::UI->ShowUIFormWithGlobalMask<JumpToAndroidSettingMenu>(
        Always([lookAgain](UIForm& popup) { popup.onHideCompleteAction.Append(lookAgain); }));
}

void MapSettingMenuPanel::SetNotifications(bool on) {
    // Stored first, because the scheduling and the switches below are to act on the new choice.
    NotificationModel::Instance().SetNotificationMuted(!on);
    GameManager::Notification->RefreshScheduling();
    ShowSwitches();
    UIExtension::ShowWeakHint(on ? "WeakHint.NotificationOpened" : "WeakHint.NotificationClosed");
}

// ---- The account and the maker

void MapSettingMenuPanel::BindAccount() {
    SaveData_Btn->OnInit([] { GameManager::UI->ShowUIFormWithGlobalMask<SignInPanel>(); });
    // This menu is hidden from the callback that receives the new panel, not at the press. All
    // three sign-out buttons lead to that same panel.
    const auto makeRoom = On(this, [this](UIForm&) { GameManager::UI->HideUIForm(this); });
    for (auto& button : {FacebookSignOut_Btn, GoogleSignOut_Btn, AppleSignOut_Btn})
        button->OnInit(Always([makeRoom] {
            GameManager::UI->ShowUIFormWithGlobalMask<ConnectAccountPanel>(makeRoom);
        }));
}

void MapSettingMenuPanel::ShowAccount() {
    const PlayerLoginModel& login = PlayerLoginModel::Instance();
    // An account that is not bound counts as None whatever sign-in name is still kept, so the
    // button for saving progress is offered.
    const LoginType type = login.IsBound() ? login.GetLoginSdkName() : LoginType::None;
    SaveData_Btn->GetObject().SetActive(type == LoginType::None);
    FacebookSignOut_Btn->GetObject().SetActive(type == LoginType::Facebook);
    GoogleSignOut_Btn->GetObject().SetActive(type == LoginType::Google);
    AppleSignOut_Btn->GetObject().SetActive(type == LoginType::Apple);
    // Depends on the claim alone, not on which of the buttons above is shown.
    saveProgressRewardRoot->SetActive(!login.GetHasClaimedAccountBindingReward());
}

void MapSettingMenuPanel::BindLinks() {
    const auto link = [](DelayButton& button, const std::string& address) {
        // The address is copied into the action, since the string given to link is gone by the
        // time of the press.
        Offer(button, !address.empty(), Always([address] { Device::OpenUrl(address); }));
    };
    link(*Service_Btn, PageAddress("TermsOfUse.html"));
    link(*Policy_Btn, PageAddress("PrivacyPolicy.html"));
    Offer(*Email_Btn, SupportMail::IsOffered(), [] { SupportMail::Open(); });
    // Asked once, while binding: a later change in the answer shows after the next OnInit.
    Offer(*PrivacyOptionsBtn, Services::Get().consent->IsPrivacyOptionsRequired(),
          [] { ShowPrivacyOptions(); });
}
