// A special slot has opened and brings the highest generator of its chain. Showing this popup
// recycles what that makes useless; the popup tells of it in two parts: which generators gave way,
// and what the player has for it.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class Text;

class MergeStorageAutoRecyclePanel : public PopupMenuForm {
public:
    Ref<DelayButton> fullScreenClicker;
    Ref<Transform> container;  // of both parts

    // Each list is a grid whose first child is the sample of its slots.
    Ref<SceneObject> recycleLowLevelGeneratorRoot;
    Ref<SceneObject> recycleLowLevelGeneratorSlotList, upgradedMaxLevelGeneratorSlotList;

    Ref<SceneObject> storeMaxLevelGeneratorRoot, storeMaxLevelGeneratorSlotList;
    Ref<SceneObject> recyclePropRoot, recyclePropSlotList, energyRoot, accelerateCardRoot;
    Ref<Text> energyNumText, accelerateCardNumText;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnHide(const Action<>& hidden, const Value& userData) override;
    void OnRelease() override;

private:
    void ActivatePart(bool second);
    void OnClick();

    bool part2 = false;
};
