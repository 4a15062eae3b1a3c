// Presents a generator or an instrument that the player has for the first time, and what it makes.
// It is opened with the prop's id.
#pragma once

#include <vector>

#include "merge/ui/routes/GrowingPopup.h"

class DelayButton;
class LocalizedText;
class PropIcon;
class PropShelf;
struct MergePropData;

class MergeNewGeneratorMenu : public GrowingPopup, public ICustomOnEscapeBtnClicked {
public:
    Ref<SceneObject> newGeneratorTitleGO, newInstrumentTitleGO;
    Ref<SceneObject> propRoot;
    Ref<PropIcon> tagetGeneratorImage;
    Ref<LocalizedText> targetGeneratorNameText;
    std::vector<Ref<SceneObject>> starFilledList;
    Ref<SceneObject> efficiencyUpRoot;
    Ref<Transform> greenUpArrow, rays;
    Ref<PropShelf> canProduceAreaRoot, useItToProduceAreaRoot;
    Ref<DelayButton> closeBtn, confirmBtn;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShowInit() override;
    void OnPopUpAnimCompleted() override;
    void OnEscapeBtnClicked() override { Close(); }

private:
    void Present(const MergePropData& prop);
    void ShowRank(int rank);
    void Close();

    int propId = 0;
};
