/*
 * Wires the buttons of four small forms that offer to quit the game or merely close. The three
 * that derive from PopupMenuForm get their background and entrance from it, while TopSureQuitPanel
 * is a plain UIForm and brings its own bounce and its own handling of the dimming. Each OnInit
 * binds the buttons before it calls its base.
 */
#include "ui/popups/QuitScreens.h"

#include "engine/draw/Image.h"
#include "engine/frame/Engine.h"
#include "engine/motion/Sequence.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"

FIELDS_OF_AFTER(TopSureQuitPanel, UIForm, Close_Btn, Quit_Btn, Root_Parent)
FIELDS_OF_AFTER(SureQuitPanel, PopupMenuForm, Close_Btn, Quit_Btn)
FIELDS_OF_AFTER(QuitGameManager, PopupMenuForm, quitButton, closeButton)
FIELDS_OF_AFTER(NetworkLostPanel, PopupMenuForm, Close_Btn, Claim_Btn)

void TopSureQuitPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    Close_Btn->OnInit(On(this, [this] { GameManager::UI->HideUIForm(this); }));
    Quit_Btn->OnInit([] { App::Quit(); });
    UIForm::OnInit(group, ready, userData);
}

void TopSureQuitPanel::OnShow(const ShowAction& shown, const Value& userData) {
    Motion::Kill(*Root_Parent);
    // A bounce cut off midway may have left another scale. The new one goes through 1.03 and 0.99
    // back to 1 in 0.32 seconds.
    Root_Parent->SetScale(1);
    Sequence(*Root_Parent)
        .Append(Motion::Scale(*Root_Parent, 1.03f, 0.12f))
        .Append(Motion::Scale(*Root_Parent, 0.99f, 0.1f))
        .Append(Motion::Scale(*Root_Parent, 1, 0.1f));
    UIForm::OnShow(shown, userData);
}

void TopSureQuitPanel::OnHide(const Action<>& hidden, const Value& userData) {
    if (const auto* dim = GetObject().FindBeneath<Image>()) Dusk::Leave(Dusk::DarknessOf(*dim));
    UIForm::OnHide(hidden, userData);
}

void SureQuitPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    Close_Btn->OnInit(On(this, [this] { HideThisForm(); }));
    Quit_Btn->OnInit([] { App::Quit(); });
    PopupMenuForm::OnInit(group, ready, userData);
}

void QuitGameManager::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    quitButton->Bind([] { App::Quit(); });
    closeButton->Bind(On(this, &QuitGameManager::OnClose));
    PopupMenuForm::OnInit(group, ready, userData);
}

void NetworkLostPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // Goes straight to the manager, so the panel leaves without the fade of HideThisForm; both
    // buttons do the same.
    const auto hide = On(this, [this] { GameManager::UI->HideUIForm(this); });
    Close_Btn->OnInit(hide);
    Claim_Btn->OnInit(hide);
    PopupMenuForm::OnInit(group, ready, userData);
}
