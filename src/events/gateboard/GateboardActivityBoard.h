// The screen of the gate board. Its grid has the size of the stage; an open gate draws all props into
// a vortex, and behind a white flash the next stage's board takes their place.
#pragma once

#include "events/gateboard/GateboardActivityManager.h"
#include "events/kit/edition/EditionBoardScreen.h"
#include "events/kit/edition/EditionPropGenerator.h"

class GateboardActivityProgressBar;
class GateboardCollectionEntrance;
class Image;
class SmallBoardActivityExtraEntranceHolder;

class GateboardActivityBoard : public OfEdition<EditionBoardScreen, GateboardActivityManager> {
public:
    Ref<GateboardActivityProgressBar> progressBar;
    Ref<GateboardCollectionEntrance> collectionEntrance;
    Ref<SmallBoardActivityExtraEntranceHolder> smallBoardActivityExtraEntranceHolder;
    Ref<Image> vortextEffectTransBack, vortexTopWhiteImg;
    Ref<Transform> propsVortexRoot, gatePropInVortexRoot, vortexParticle;
    HAS_FIELDS

    static void AddGuideSteps();

    // The player has confirmed the open gate.
    void AnimateVortexProp();
    bool InVortexAnim() const { return inVortexAnim; }

    bool IsAnimating() const override { return inVortexAnim; }
    void TryPopPack() override;
    void OnShowInit() override;

private:
    bool CanOpen() override;
    void OnBoardOpened() override;
    void OnBoardClosing() override;
    void OnCommonEvent(const CommonEventArgs& event) override;
    bool CanLeave() const override;
    void OnTimeOver() override;

    void ShapeGridForStage();
    void CheckGateGuide();
    void PopUpPassSoon();
    void FlashIntoNextStage();
    void HideVortex();
    void FinishVortex();

    bool ignoreEndlessTreasurePopup = false;  // during the first visit of an edition
    bool inVortexAnim = false;
    bool isTimeOver = false;  // the end came during the vortex
};

// Props of the chain come onto the first free square.
class GateboardNewPropGenerator : public EditionPropGenerator {
    bool SeeksItsChain(const MergeItemData& item) const override { return item.IsMergeProp(); }
};

// An open gate comes before all other hints.
class GateboardActivityWeakHintManager : public EditionWeakHintManager {
    void CheckWeakHint() override;
};
