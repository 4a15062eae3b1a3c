/*
 * Lets the button open the panel that the subclass names, but only once GetAnimFinished() is true.
 */
#include "events/kit/draws/WheelTutorial.h"

#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(WheelTutorial, ActivityTutorialBase, probabilityButton)

void WheelTutorial::OnShow() {
    probabilityButton->OnInit(On(this, [this] {
        if (GetAnimFinished()) GameManager::UI->ShowUIFormWithGlobalMask(ProbabilityPanelName());
    }));
}
