/*
 * Asks three times before an account is deleted, the second time for a typed word, each panel
 * giving way to the next through GoOn. The last one deletes the cloud's copy first; only when that
 * succeeds are the preferences on the device wiped, as the program's last work before it quits.
 */
#include "account/DeleteAccountScreens.h"

#include "account/Waiting.h"
#include "engine/frame/Engine.h"
#include "engine/scene/SceneObject.h"
#include "engine/services/Preferences.h"
#include "engine/ui/TextField.h"
#include "player/fronts/CloudSaveFront.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(DeleteAccountPanel, PopupMenuForm, Close_Btn, Continue_Btn)
FIELDS_OF_AFTER(SureDeleteAccountPanel, PopupMenuForm, Close_Btn, Ok_Btn, Ok_Gray_Obj,
                Claim_InputField)
FIELDS_OF_AFTER(DeleteAccountContinuePanel, PopupMenuForm, Close_Btn, Continue_Btn)

namespace {
// Must stay in lower case, since IsWord lowers only what was typed.
constexpr std::string_view Word = "confirm";

// "Confirm" and "CONFIRM" pass; "confirm " with a space does not, because both lengths must agree.
// Only the letters A to Z are lowered, whatever the locale.
bool IsWord(const std::string& typed) {
    return std::equal(typed.begin(), typed.end(), Word.begin(), Word.end(), [](char a, char b) {
        return (a >= 'A' && a <= 'Z' ? static_cast<char>(a - 'A' + 'a') : a) == b;
    });
}

// The next question takes the place of this one.
template <class Next>
Action<> GoOn(PopupMenuForm& from) {
    // The old panel is hidden in the callback that receives the new one, so it stays in place
    // until then.
    return On(from, [&from] {
        GameManager::UI->ShowUIFormWithGlobalMask<Next>(
            On(from, [&from](Next&) { GameManager::UI->HideUIForm(&from); }));
    });
}
}  // namespace

void DeleteAccountPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    Close_Btn->OnInit(On(this, [this] { HideThisForm(); }));
    Continue_Btn->OnInit(GoOn<SureDeleteAccountPanel>(*this));
    PopupMenuForm::OnInit(group, ready, userData);
}

void SureDeleteAccountPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // OnInit may run again on the same panel: old handlers go first, or they would pile up. The
    // text is emptied while none listens, so Check is called by hand below.
    Claim_InputField->onChange.Clear();
    Claim_InputField->SetText("");
    Claim_InputField->onChange.Add(On(this, &SureDeleteAccountPanel::Check));
    Check("");
    Close_Btn->OnInit(On(this, [this] { HideThisForm(); }));
    Ok_Btn->OnInit(GoOn<DeleteAccountContinuePanel>(*this));
    PopupMenuForm::OnInit(group, ready, userData);
}

void SureDeleteAccountPanel::Check(const std::string& typed) {
    Ok_Btn->GetObject().SetActive(IsWord(typed));
    Ok_Gray_Obj->GetObject().SetActive(!IsWord(typed));
}

void DeleteAccountContinuePanel::OnInit(UIGroup* group, const Action<>& ready,
                                        const Value& userData) {
    Close_Btn->OnInit(On(this, [this] { HideThisForm(); }));
    Continue_Btn->OnInit([] {
        Waiting::During(
            [] { CloudSaveFront::Get().DeleteCopy([](bool success) { OnDeleted(success); }); });
    });
    PopupMenuForm::OnInit(group, ready, userData);
}

void DeleteAccountContinuePanel::OnDeleted(bool success) {
    Waiting::End();
    // The device's own data is still untouched here, so the player can go on or try again.
    if (!success) return UIExtension::ShowWeakHint("WeakHint.AccountNotDeleted");
    // In place of saving, so that nothing is written after it.
    App::SetLastWork([] {
        Preferences::DeleteAll();
        Preferences::Save();
    });
    // Comes after SetLastWork, so that the wipe is in place when the program ends.
    App::Quit();
}
