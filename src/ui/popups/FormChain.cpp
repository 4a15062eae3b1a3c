/*
 * Links forms through onHideCompleteAction, the action that a form runs once it has hidden. What
 * waits there is taken off one form and put on the next, so that whoever waits is called at the
 * end of the chain. When a form cannot be shown, the waiting action runs at once, so the chain
 * does not get stuck.
 */
#include "ui/popups/FormChain.h"

#include "engine/scene/SceneObject.h"
#include "framework/steps/HandOver.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/UIForm.h"

void FormChain::ShowThen(const std::string& formName, Action<> then, const Value& userData) {
    GameManager::UI->ShowUIFormWithGlobalMask(
        formName, Always([then](UIForm& next) { next.onHideCompleteAction.Append(then); }), then,
        userData);
}

void FormChain::ShowNext(const HandOver& rest, const std::string& formName, const Value& userData) {
    GameManager::UI->ShowUIFormWithGlobalMask(
        formName, Always([rest](UIForm& next) { rest.To(next.onHideCompleteAction); }),
        Always([rest] { rest.Run(); }), userData);
}

void FormChain::ShowAfter(UIForm& first, const std::string& formName) {
    // Taken off first; otherwise those who wait would run when `first` closes, before the next
    // form is up.
    const HandOver rest(first.onHideCompleteAction.Take());
    first.onHideCompleteAction.Append(Always([=] { ShowNext(rest, formName); }));
}

void FormChain::CloseWithScreenOf(const Component& part, UIForm& form) {
    UIForm* screen = part.GetObject().FindAbove<UIForm>();
    if (!screen) return;
    // Tied to the form's own showing: if it has hidden before the screen ends, `form` is not
    // touched.
    screen->Showing().AtEnd(On(form.Showing(), [&form] {
        if (GameManager::UI) GameManager::UI->HideUIForm(&form);
    }));
}

Action<> FormChain::TakeWaiting(UIForm& form) {
    return Always([waiting = HandOver(form.onHideCompleteAction.Take())] { waiting.Run(); });
}
