// Small questions and messages of the game as a whole.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class Button;
class DelayButton;

// Asks whether to quit; the back key opens and closes it. Popups wait behind it.
class TopSureQuitPanel : public UIForm {
public:
    Ref<DelayButton> Close_Btn, Quit_Btn;
    Ref<Transform> Root_Parent;  // bounces in
    HAS_FIELDS
    TopSureQuitPanel() { UIType = UIFormType::PopupUI; }
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnHide(const Action<>& hidden, const Value& userData) override;
};

class SureQuitPanel : public PopupMenuForm {
public:
    Ref<DelayButton> Close_Btn, Quit_Btn;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
};

class QuitGameManager : public PopupMenuForm {
public:
    Ref<Button> quitButton, closeButton;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnClose() override { HideThisForm(); }
};

class NetworkLostPanel : public PopupMenuForm {
public:
    Ref<DelayButton> Close_Btn, Claim_Btn;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
};
