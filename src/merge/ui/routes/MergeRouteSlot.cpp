/*
 * Sets up one prop's slot and answers its taps. OnSpawn decides whether the prop is shown or stays
 * a question mark, and puts the marks, highlight, price and custom action back to their defaults.
 * The setters therefore have to come after OnSpawn, or their effect is lost. Some state is kept in
 * the scene objects themselves: HasInfoBadge and SetHighLightArrowVisibility read whether an image
 * is active.
 */
#include "merge/ui/routes/MergeRouteSlot.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/bottombar/RoutePage.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(MergeRouteSlot, clickButton, propImage, normalBg, unknownBg, selectedMark, infoImage,
          inStorageMark, highlightImage, arrowImage, highlightArrowGO, numRoot, numText,
          buyWithDiaBtn, diaPrice)

namespace {
// Counts from the board's cached result, and gives 0 when there is no props manager, when it is
// not the main board's, or before it is initialized. OnSpawn then hides the number.
int CountOnMainBoard(int propId) {
    PropsManager* input = PropsManager::Instance.Get();
    const bool isThere =
        input && input->mergeType == MergeComponentType::MainBoard_1 && input->IsInitialized();
    return isThere ? input->GetTotalPropNumFromCacheResult(propId) : 0;
}
}  // namespace

void MergeRouteSlot::OnSpawn(int id, Look look) {
    propId = id;
    customClickAction = nullptr;
    // A negative id, such as PropFacts::Undiscovered, gets no badge. Unless it is selected, the
    // slot then depends on the player's record alone.
    const bool hasBadge = look.showInfoImage && id >= 0;
    const bool isKnown =
        look.isSelected || hasBadge || GameManager::PlayerData->CheckPropHasGenerated(id);

    normalBg->SetActive(isKnown);
    unknownBg->SetActive(!isKnown);
    propImage->GetObject().SetActive(isKnown);
    if (isKnown) propImage->Show(id);
    // A question mark cannot be tapped, so a tap does not give away what the prop is.
    clickButton->interactable = isKnown;
    clickButton->OnInit(On(this, &MergeRouteSlot::OnClick));

    SetSelectState(look.isSelected);
    arrowImage->SetActive(look.isShowArrow);
    infoImage->SetActive(hasBadge);
    // The count is taken only on request; otherwise it is 0, and that hides the number as well.
    const int count = look.showNumText ? CountOnMainBoard(id) : 0;
    numRoot->SetActive(count > 0);
    numText->SetText(std::to_string(count));

    highlightImage->GetObject().SetActive(false);
    SetInStorageMarkVisibility(false);
    SetHighLightArrowVisibility(false);
    ShowPrice({});
}

bool MergeRouteSlot::HasInfoBadge() const {
    return infoImage->IsActiveSelf();
}

void MergeRouteSlot::OnClick() {
    // The action may set this slot up anew.
    if (const Action<> custom = customClickAction) return custom();
    // The prop's page stays shut while a tutorial step is running; a custom action is not held
    // back by this.
    if (!TutorialFront::Get().HasCurrentStep()) RoutePage::Open(propId);
}

void MergeRouteSlot::SetSelectState(bool isSelected) {
    selectedMark->SetActive(isSelected);
}

void MergeRouteSlot::SetHighlightToYellow() {
    highlightImage->GetObject().SetActive(true);
    highlightImage->SetColour({1, 216 / 255.0f, 0, 1});
}

void MergeRouteSlot::SetHighlightToBlue() {
    highlightImage->GetObject().SetActive(true);
    highlightImage->SetColour({55 / 255.0f, 163 / 255.0f, 238 / 255.0f, 1});
}

void MergeRouteSlot::SetInStorageMarkVisibility(bool shown) {
    inStorageMark->SetActive(shown);
}

void MergeRouteSlot::SetHighLightArrowVisibility(bool shown) {
    // The highlight lies over the plain arrow, so a slot without an arrow ignores the request.
    // OnSpawn must have set arrowImage before this is asked.
    highlightArrowGO->SetActive(shown && arrowImage->IsActiveSelf());
}

void MergeRouteSlot::ShowPrice(std::optional<int> diamonds) {
    buyWithDiaBtn->GetObject().SetActive(diamonds.has_value());
    if (diamonds) diaPrice->SetText(std::to_string(*diamonds));
}
