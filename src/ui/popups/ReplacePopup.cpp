/*
 * Chains two popups, handing what waits on the first to the second.
 */
#include "ui/popups/ReplacePopup.h"

#include "framework/steps/HandOver.h"
#include "ui/GameUIComponent.h"
#include "ui/popups/Dusk.h"

void ReplacePopup(PopupMenuForm& popup, const std::string& next, ShowAction shown,
                  const Value& userData) {
    // Taken before the popup closes, or its own hide would run them.
    const HandOver waiting(popup.onHideCompleteAction.Take());
    const auto takeOver = Always([=](UIForm& form) {
        waiting.To(form.onHideCompleteAction);
        shown(form);
    });
    // Comes before HideThisForm, which asks Dusk whether a popup is awaited.
    Dusk::AwaitAfter(popup);
    popup.HideThisForm(Always([=] {
        GameManager::UI->ShowUIFormWithGlobalMask(next, takeOver, Always([=] { waiting.Run(); }),
                                                  userData);
    }));
}
