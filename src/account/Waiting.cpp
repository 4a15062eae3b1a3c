/*
 * Shows the loading form under the global mask while some work runs, until End hides it.
 */
#include "account/Waiting.h"

#include "startup/loading/LoadingMenu.h"
#include "ui/GameUIComponent.h"

void Waiting::During(Action<> work, float seconds) {
    // Zero or negative seconds hand over an empty value.
    const Value userData = seconds > 0 ? Value(seconds) : Value();
    GameManager::UI->ShowUIFormWithGlobalMask<LoadingMenu>(Always([work](UIForm&) { work(); }),
                                                           work, userData);
}

void Waiting::End() {
    GameManager::UI->HideUIForm<LoadingMenu>();
}
