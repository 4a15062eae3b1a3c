/*
 * Tells the player to earn more stars, in one of two wordings, and swaps itself for the merge
 * board when the button is tapped.
 */
#include "map/menus/EarnMoreStarPanel.h"

#include "merge/ui/board/MergeMainBoard.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(EarnMoreStarPanel, Popup, Continue_Btn, earnMoreStarInfoText, earnMoreStarVerGOs,
                notEnoughStarVerGOs, guideFingerObject | MayBeMissing)

void EarnMoreStarPanel::OnOpen(const Value& userData) {
    // A missing number reads as 0 and shows the earnMoreStar parts; 3 shows the notEnoughStar
    // parts with 3 in the text.
    const int missing = userData.Or(0);
    for (auto& part : earnMoreStarVerGOs) part->SetActive(missing < 1);
    for (auto& part : notEnoughStarVerGOs) part->SetActive(missing >= 1);
    if (missing >= 1) earnMoreStarInfoText->SetParameterValue("value", std::to_string(missing));
    Bind(Continue_Btn, On(Showing(), [this] {
             GameManager::UI->HideUIForm(this);
             GameManager::UI->ShowUIFormWithGlobalMask<MergeMainBoard>();
         }));
}

void EarnMoreStarPanel::OnRelease() {
    if (guideFingerObject) guideFingerObject->Destroy();
    Popup::OnRelease();
}
