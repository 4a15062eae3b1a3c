/*
 * Fills the popup for a new generator or instrument, and leads the tutorial through it. OnInit
 * looks the prop up, fills both shelves and the presentation, and then fits the panel to the
 * result. OnShowInit may mask the input, and OnPopUpAnimCompleted lifts that mask and lets the
 * finger point at the confirm button. Both buttons and escape end in Close, which hands over to
 * the tutorial once the form is hidden.
 */
#include "merge/ui/routes/MergeNewGeneratorMenu.h"

#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/MergeComponent.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/routes/PropFacts.h"
#include "merge/ui/routes/PropShelf.h"
#include "merge/ui/routes/RouteLessons.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(MergeNewGeneratorMenu, GrowingPopup, newGeneratorTitleGO, newInstrumentTitleGO,
                propRoot, tagetGeneratorImage, targetGeneratorNameText, starFilledList,
                efficiencyUpRoot, greenUpArrow, rays, canProduceAreaRoot, useItToProduceAreaRoot,
                closeBtn, confirmBtn)

void MergeNewGeneratorMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    for (auto& button : {closeBtn, confirmBtn})
        button->OnInit(On(this, &MergeNewGeneratorMenu::Close));
    propId = userData.Or(0);
    // A missing id is logged, but the popup still opens, with the prop's part and both shelves
    // hidden.
    if (propId == 0) Log::Error("MergeRouteMenu propId is not set");
    const MergePropData* prop = propId ? TableOf<DTMergePropData>()->GetDataRow(propId) : nullptr;

    propRoot->SetActive(prop);
    // A prop of the default type gets an empty list here, which hides the shelf of products.
    const bool gives = prop && prop->propType != PropType::DefaultProp_1;
    canProduceAreaRoot->Show(gives ? PropFacts::Products(*prop) : std::vector<int>());
    useItToProduceAreaRoot->Show(prop ? PropFacts::Dishes(*prop) : std::vector<int>());
    if (prop) Present(*prop);
    // Must follow the shelves and Present, since what they show or hide decides the height of the
    // column.
    FitPanel();
    PopupMenuForm::OnInit(group, ready, userData);
}

void MergeNewGeneratorMenu::Present(const MergePropData& prop) {
    newGeneratorTitleGO->SetActive(!prop.IsCookingInstrument());
    newInstrumentTitleGO->SetActive(prop.IsCookingInstrument());
    GameManager::Merge->SetPropNameToTextLocalize(*targetGeneratorNameText, prop);
    tagetGeneratorImage->Show(prop.ID);
    ShowRank(GameManager::Merge->GetPropRank(prop.ID));
    // Ends a turn that is still running before an endless one starts, so that two do not drive the
    // same transform.
    Motion::Kill(*rays);
    Showing().Own(
        Motion::Rotate(*rays, -360, 24, Turn::Full).Relative().Ease(Ease::Linear).Loops(-1));
}

void MergeNewGeneratorMenu::ShowRank(int rank) {
    const int stars = PropFacts::Stars(rank);
    // With 3 stars the entries 0 to 2 are lit and the rest are dark, so a reused popup keeps none
    // from before.
    for (int i = 0; i < std::ssize(starFilledList); ++i) starFilledList[i]->SetActive(i < stars);
    efficiencyUpRoot->SetActive(stars > 1);
    Motion::Kill(*greenUpArrow);
    if (stars == 1) return;
    // The yoyo runs between this start and its target, from -10 to 10 and back, half a second each
    // way. The start is set anew because a killed tween leaves the arrow wherever it was.
    greenUpArrow->SetLocalPosition({greenUpArrow->GetLocalPosition().x, -10});
    Showing().Own(
        Motion::MoveLocalY(*greenUpArrow, 10, 0.5f).Ease(Ease::InOutSine).Loops(-1, Loop::Yoyo));
}

void MergeNewGeneratorMenu::OnShowInit() {
    PopupMenuForm::OnShowInit();
    SoundExtension::PlayAudio("SFX_NewGeneratorMenuPopUp");
    // The player shall not close it before the finger is there.
    if (RouteLessons::MayPointAtConfirm()) Showing().Mask(GlobalMaskReason::NewGenerator);
    RouteLessons::OnGeneratorPresented(propId);
}

void MergeNewGeneratorMenu::OnPopUpAnimCompleted() {
    Showing().Unmask(GlobalMaskReason::NewGenerator);
    RouteLessons::PointAtConfirm(propId, confirmBtn->GetTransform());
}

void MergeNewGeneratorMenu::Close() {
    RouteLessons::HideConfirmFinger();
    // The id is copied into the callback, so that it does not read the form after the hiding.
    HideThisForm(Always([id = propId] { RouteLessons::AfterPresentation(id); }));
}
