// Shows the chapter that is being dressed, and leads through the purchase of a step:
//
//   confirmation, before and after, chat story, payment, the change, bubbles, the chapter's chest
//
// All but the payment may be missing or fail; the main panel's buttons come back in any case.
#pragma once

#include "engine/assets/Assets.h"
#include "framework/util/LoadGate.h"
#include "ui/forms/UIForm.h"

class UIDressUpArea;
struct DressUpStepData;

class MurmelDressUpPanel : public UIForm {
public:
    Ref<SceneObject> decorationAreaRoot;
    HAS_FIELDS

    MurmelDressUpPanel() { UIType = UIFormType::BgUI; }
    void OnDressUpClicked();
    UIDressUpArea* GetArea() const;  // null when it could not be loaded

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    bool CheckInitComplete() override { return loads.IsOpen(); }
    void OnRelease() override;

private:
    void ChangeDressUpArea();
    // Goes on with that part of the purchase, for as long as the panel is shown.
    Action<> Then(void (MurmelDressUpPanel::*part)());
    void OnConfirmMenuConfirmed();
    void CheckStoryStepDialogue();
    void ConsumeCoinAndDressUp();
    void TellBubbles();
    void CheckChapter();

    AssetRequest shownArea, comingArea;
    LoadGate loads;
    const DressUpStepData* stepDataCache = nullptr;
    MaskToken animMask;
};
