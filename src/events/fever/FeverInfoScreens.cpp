/*
 * Fills the fever's two information popups from FeverModeManager: one text while the panel's own
 * challenge runs, another otherwise, and a countdown to the current deadline. The state given to
 * the constructor tells the two panels apart.
 */
#include "events/fever/FeverInfoScreens.h"

#include "events/fever/FeverModeManager.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(FeverInfoPanel, Popup, confirmBtn, info1_Challenge, info2_Period)

bool FeverInfoPanel::IsChallenge() const {
    return FeverModeManager::Instance().RecentFeverMode() == challenge;
}

void FeverInfoPanel::OnOpen(const Value&) {
    Bind(confirmBtn, &FeverInfoPanel::OnCloseClicked);
    info1_Challenge->GetObject().SetActive(IsChallenge());
    info2_Period->SetActive(!IsChallenge());
    // Set even when the text is hidden; it does no harm to the other one.
    info1_Challenge->SetParameterValue(
        "0", std::to_string(FeverModeManager::Record().targetEnergyConsumToEnterFeverMode));
    CountDownTo(FeverModeManager::Instance().GetDeadline());
}

void FeverModeInfoPanel::OnShowInit() {
    using enum MergeGuideType;
    FeverInfoPanel::OnShowInit();
    Bind(infoButton, On(this, [this] {
             // Pressing the button counts as having followed the hint, whether or not there is a
             // tutorial to show.
             TutorialFront::Get().Finish(MergeGuide_51_1);
             if (tutorial) tutorial->Show();
         }));
    TutorialFront& guide = TutorialFront::Get();
    // Must come before the check below, which offers the second hint only once the first is
    // finished.
    guide.Finish(MergeGuide_51_0);
    if (infoButton && IsChallenge() && guide.IsFinished(MergeGuide_51_0))
        guide.CheckAndShow(MergeGuide_51_1,
                           {.at = &infoButton->GetTransform(), .owner = &Showing()});
}
