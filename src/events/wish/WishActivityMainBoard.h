// The wish board. A step opens as soon as its prop lies free; the prop goes by way of the statue.
#pragma once

#include <span>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/scene/BoardLock.h"
#include "events/kit/scene/EventHints.h"
#include "events/kit/scene/StageBar.h"
#include "events/kit/scene/StagedMainBoard.h"
#include "events/kit/screens/OfEvent.h"
#include "events/wish/WishActivityModel.h"
#include "guide/GuideStep.h"
#include "ui/GlobalMaskReason.h"

class PropLogic;
class RewardPreviewer;
class SceneObject;
class WishActivityStatue;

class WishActivityMainBoard : public OfEvent<WishActivityModel, StagedMainBoard> {
public:
    Ref<WishActivityStatue> statue;
    HAS_FIELDS

    static std::span<const GuideStep> GuideRows();

protected:
    void OnBoardOpened() override;
    bool Proceed() override;
    void OnMainPropGot(int propID) override;
    void OnMoved(bool isFinal) override;
    void OfferGuide() override;
};

class WishActivityBoardLock : public BoardLock {
protected:
    GlobalMaskReason UnlockMask() const override {
        return GlobalMaskReason::WishActivityUnlockAnim;
    }
    void Deliver(PropLogic& prop) override;
    // Also before the boost was announced.
    bool LeadsToBoost() const override { return Staged().Boost().ActivityBoostAvailable(); }
    void OnStepOpened(int step) override { Event().Report("Unlock", {{"TargetID", step}}); }
};

// Beside the score it shows the current stage's chest, and on a tap what is in it.
class WishActivityStageProgressBar : public StageBar {
public:
    Ref<RewardPreviewer> rewardPreviewer;
    Ref<SceneObject> allClearMark;
    std::vector<Ref<Image>> chests;  // one for each stage
    HAS_FIELDS

    Image* CompletedChest() const override { return CompletedOf(chests); }

    void OnInit() override;
    void OnRelease() override;

protected:
    void ShowStage() override;
    void OnClaimed() override { RefreshRewardPreviewer(); }

private:
    void RefreshRewardPreviewer();
};

class WishActivityWeakHintManager : public EventHints {
public:
    void CheckWeakHint() override;
};
