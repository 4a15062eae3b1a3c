/*
 * Lets the player turn merging in the storage on and off. The setting lives in MergeModel: the
 * toggle flips it there and ShowSwitch reads it back, so the form keeps no copy that could differ.
 * OnInit binds the buttons, and OnShowInit picks the description and may start a tutorial step at
 * the toggle.
 */
#include "merge/ui/confirm/AutoMergeMenu.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/scene/SceneObject.h"
#include "merge/board/model/MergeModel.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(AutoMergeMenu, PopupMenuForm, closeButton, toggleButton, descriptionImage,
                generatorStorageDescriptionImage, descriptionLocale, offRootCanvasGroup,
                onRootCanvasGroup)

void AutoMergeMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    closeButton->OnInit(On(this, &AutoMergeMenu::OnClose));
    toggleButton->OnInit(On(this, [this] {
        MergeModel& model = MergeModel::Instance();
        model.SetStorageAutoMerge(!model.GetStorageAutoMerge());
        ShowSwitch();
    }));
    // Shows the stored setting from the start, before anyone has touched the toggle.
    ShowSwitch();
    PopupMenuForm::OnInit(group, ready, userData);
}

void AutoMergeMenu::OnShowInit() {
    PopupMenuForm::OnShowInit();
    // Picture and text follow the same flag, and just one of the two pictures shows.
    const bool storesGenerators = MergeModel::Instance().IsGeneratorStorageEnabled();
    generatorStorageDescriptionImage->SetActive(storesGenerators);
    descriptionImage->SetActive(!storesGenerators);
    descriptionLocale->SetTerm(storesGenerators ? "UI.AutoMerge.Content.New"
                                                : "UI.AutoMerge.Content");
    TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_44_3,
                                      {.at = &toggleButton->GetTransform()});
}

void AutoMergeMenu::ShowSwitch() {
    const bool isOn = MergeModel::Instance().GetStorageAutoMerge();
    // Only the alpha changes: on gives 1 and 0, off gives 0 and 1. Both objects stay active.
    onRootCanvasGroup->alpha = isOn ? 1 : 0;
    offRootCanvasGroup->alpha = isOn ? 0 : 1;
}
