/*
 * Links forms through their hide actions, so that a waiting step can be passed along a chain.
 */
#include "events/kit/draws/FormChain.h"

#include "framework/steps/StepLease.h"
#include "ui/GameUIComponent.h"
#include "ui/UIForm.h"

void FormChain::ShowThen(const std::string& formName, Action<> then, const Value& userData) {
    GameManager::UI->ShowUIFormWithGlobalMask(
        formName, Always([then](UIForm& next) { next.onHideCompleteAction.Append(then); }), then,
        userData);
}

Action<> FormChain::TakeWaiting(UIForm& form) {
    return Always([waiting = HandOver(form.onHideCompleteAction.Take())] { waiting.Run(); });
}
