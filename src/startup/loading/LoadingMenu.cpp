/*
 * Shows a turning sign that fades in, and hides it when a delay has passed. OnInit fixes the delay
 * and clears the time-out action, so an action set before it is lost. OnShow starts the motions
 * and the timer, and OnTimeOut runs the action before it hides the form.
 */
#include "startup/loading/LoadingMenu.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "framework/steps/TaskComponent.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr float ShortestWait = 3;
}

FIELDS_OF_AFTER(LoadingMenu, UIForm, loadingTip, blackBG)

void LoadingMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // Shorter waits are raised to 3 seconds: user data of 1 gives 3, while 10 stays 10.
    delayTime = std::max(userData.Or(ShortestWait), ShortestWait);
    timeOutAction = nullptr;
    UIForm::OnInit(group, ready, userData);
}

void LoadingMenu::OnShow(const ShowAction& shown, const Value& userData) {
    GetObject().SetLastSibling();
    loadingTip->SetRotation(0);
    Showing().Own(Motion::Rotate(*loadingTip, -360, 2, Turn::Full).Ease(Ease::Linear).Loops(-1));
    // An answer that comes at once must not make the screen blink.
    GroupAlpha& whole = GetObject().FindOrAdd<GroupAlpha>();
    // With the quadratic ease the sign is still faint half-way: after 0.125 seconds the alpha is
    // 0.25.
    whole.alpha = 0;
    Showing().Own(Motion::Fade(whole, 1, 0.25f).Ease(Ease::InQuad));
    GetObject().SetActive(true);
    GameManager::Task->AddDelayTriggerTask(delayTime, On(Showing(), [this] { OnTimeOut(); }));
    UIForm::OnShow(shown, userData);
}

void LoadingMenu::OnTimeOut() {
    // The action is taken out of its field before it runs, so it runs once at most.
    Safely("loading time-out", std::exchange(timeOutAction, nullptr));
    GameManager::UI->HideUIForm(this);
}

void LoadingMenu::OnHide(const Action<>& hidden, const Value& userData) {
    GetObject().SetActive(false);
    UIForm::OnHide(hidden, userData);
}

void LoadingMenu::OnClose() {
    GameManager::UI->HideUIForm(this);
    UIForm::OnClose();
}
