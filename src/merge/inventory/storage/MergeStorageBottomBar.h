// The bar under the storage's board: what the selected prop is, what a stored instrument does, and
// selling. A sale can be taken back until something else is selected.
#pragma once

#include "ui/forms/UIForm.h"

class DelayButton;
class LocalizedText;
class MergeStorageProp;
class MergeStorageSquare;
class PropIcon;
class Text;
struct StoredInstrument;

class MergeStorageBottomBar : public UIForm {
public:
    Ref<LocalizedText> clickTipText;  // while nothing is selected

    // Picture and name; beside them stands one of the four areas.
    Ref<SceneObject> propRoot;
    Ref<PropIcon> propImage;
    Ref<LocalizedText> propNameText;
    Ref<DelayButton> infoButton;

    Ref<SceneObject> propDescribeArea, leftTimesAreaRoot;
    Ref<LocalizedText> propDescribeText;
    Ref<DelayButton> sellButton, deleteButton;
    Ref<Text> salePriceText, leftTimesText;

    Ref<SceneObject> cancelSaleArea, soldRootInCancel, deleteRootInCancel;
    Ref<Text> soldPriceText;
    Ref<DelayButton> cancelButton;

    Ref<SceneObject> instrumentArea, instrumentProcessingInfo, instrumentFinishedInfo;
    Ref<SceneObject> instrumentArea_ReadyToCook, materialRow, cannotCookParent, productRoot;
    Ref<PropIcon> productImage;

    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

private:
    void RefreshDescribeArea();
    void ShowArea(const SceneObject* area);
    void Describe(const MergeStorageProp& prop);
    void ShowInstrument(const StoredInstrument& instrument);

    void OnSellButtonClick();
    void OnCancelButtonClick();
    void CompleteSale();

    // Its view goes with the page, whether the sale is completed or not.
    struct Sale {
        int propId = 0;  // 0: none can be taken back
        Ref<MergeStorageProp> prop;
        Ref<MergeStorageSquare> lastSquare;
    } sale;
};
