// Deleting an account takes three confirmations, since everything is gone afterwards.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class TextField;

class DeleteAccountPanel : public PopupMenuForm {
public:
    Ref<DelayButton> Close_Btn, Continue_Btn;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
};

// The player types a word.
class SureDeleteAccountPanel : public PopupMenuForm {
public:
    Ref<DelayButton> Close_Btn, Ok_Btn;
    Ref<Transform> Ok_Gray_Obj;
    Ref<TextField> Claim_InputField;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;

private:
    void Check(const std::string& typed);
};

// Deletes the cloud's copy, then all that this device keeps, and ends the game. Where the cloud's
// copy cannot be deleted nothing is.
class DeleteAccountContinuePanel : public PopupMenuForm {
public:
    Ref<DelayButton> Close_Btn, Continue_Btn;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;

private:
    static void OnDeleted(bool success);
};
