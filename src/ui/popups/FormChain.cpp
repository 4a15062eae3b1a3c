#include "ui/popups/FormChain.h"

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

Action<> FormChain::TakeWaiting(UIForm& form) {
    return Always([waiting = HandOver(form.onHideCompleteAction.Take())] { waiting.Run(); });
}
