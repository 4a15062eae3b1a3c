/*
 * Keeps the touch mask and the tablet frame in step with the forms' calls: each is switched on
 * before the base class reports it shown, and off before the base class reports it hidden.
 */
#include "ui/forms/SystemScreens.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(GlobalMaskPanel, UIForm, blackBG)

void GlobalMaskPanel::OnShow(const ShowAction& shown, const Value& userData) {
    // Moved to the end at each show, as other forms may have been added beside it since.
    GetObject().SetLastSibling();
    GetObject().SetActive(true);
    UIForm::OnShow(shown, userData);
}

void GlobalMaskPanel::OnHide(const Action<>& hidden, const Value& userData) {
    GetObject().SetActive(false);
    UIForm::OnHide(hidden, userData);
}

void GlobalMaskPanel::OnClose() {
    GameManager::UI->HideUIForm(this);
    UIForm::OnClose();
}

void GlobalMaskPanel::OnRelease() {
    UIForm::OnRelease();
    // Routines and click handlers go with the release, so that none of them acts on a mask that is
    // no longer in use.
    StopRoutines();
    blackBG->Unbind();
    blackBG->onClick.Clear();
}

void FuzzyBoundary::OnShow(const ShowAction& shown, const Value& userData) {
    GetObject().SetActive(true);
    UIForm::OnShow(shown, userData);
}

void FuzzyBoundary::OnHide(const Action<>& hidden, const Value& userData) {
    GetObject().SetActive(false);
    UIForm::OnHide(hidden, userData);
}

void FuzzyBoundary::OnDepthChanged(int uiGroupDepth, int depth) {
    GetObject().SetLastSibling();
    UIForm::OnDepthChanged(uiGroupDepth, depth);
}
